// The URIs that drive the app: protocol, host and parameters, read and changed by name.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

// Nothing is decoded, trimmed or lower-cased; the last of a repeated parameter wins. A value written as
// {k=v,...} is there whole, and each pair also under "NAME_k": params={carType=red} gives "params_carType".
class Url {
public:
    explicit Url(std::string_view uri);

    const std::string& getUri() const { return uri_; }  // with every change made since
    const std::string& getProtocol() const { return protocol_; }
    const std::string& getHostname() const { return hostname_; }
    std::string getParam(std::string_view name) const;  // empty when absent

    // Replace the parameter's value, or append it.
    bool addParam(std::string_view name, std::string_view value);
    bool addParam(std::string_view name, int value);
    bool addParam(std::string_view name, float value);
    // Becomes `text` without this item, if it holds the item.
    bool removeParam(std::string_view text, std::string_view name, std::string_view value);

    static std::string getParam(std::string_view uri, std::string_view name);
    static std::string updateParam(std::string_view uri, std::string_view name, std::string_view value);

private:
    void readParams(std::string_view query);
    void readNestedParams(const std::string& name, std::string value);

    std::string uri_, protocol_, hostname_;
    std::map<std::string, std::string, std::less<>> params_;
};

}  // namespace WhApp::Common
