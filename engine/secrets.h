// Credentials: in the desktop's keyring where there is one, otherwise only in memory. Never in a file of
// the app, and never in its log. By hand a secret is set with
// `secret-tool store --label=NAME application tallycove key KEY`.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Secrets {
public:
    // False when the secret will be gone after a restart.
    bool set(std::string_view key, std::string_view secret);
    std::optional<std::string> get(std::string_view key) const;
    void clear(std::string_view key);

private:
    // Also what was asked of the keyring: it may take its time.
    mutable std::map<std::string, std::optional<std::string>, std::less<>> known_;
};
Secrets& secrets();

}  // namespace engine
