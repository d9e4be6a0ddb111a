/*
 * Cuts a URI into protocol, host and parameters once, when the object is made, and keeps the whole
 * text beside them. Later reads go to the map alone, while changes have to reach both the text and
 * the map so that the two agree. Adding edits the text in place; removing builds a new object from
 * the shortened text. The static functions do the same for a caller who has only a string.
 */
#include "common/Url.h"

#include "common/Utilities.h"

namespace WhApp::Common {

namespace {
// Pages need a tenth of that. What's longer comes from outside, and reading its parameters could take minutes.
constexpr std::size_t LongestUri = 10'000;
}  // namespace

Url::Url(std::string_view uri) : uri_(uri) {
    const std::string_view address = uri.substr(0, uri.find('?'));
    std::string_view rest = address;
    if (const auto colon = address.find(':');
        address.substr(std::min(colon, address.size())).starts_with("://") && uri.size() > colon + 3) {
        protocol_ = address.substr(0, colon);
        rest = address.substr(colon + 3);
    }
    hostname_ = rest.substr(0, rest.find_first_of(":/"));
    // The query is handed over with its "?", since the reader expects a separator at the start of
    // each item. A longer URI still gets its protocol and host, but no parameters.
    if (address.size() < uri.size() && uri.size() <= LongestUri) readParams(uri.substr(address.size()));
}

// An item without "=" takes its name up to the next "=" of a later item; some content relies on that.
void Url::readParams(std::string_view query) {
    for (std::size_t start = 0; start != query.npos;) {
        const auto next = query.find('&', start + 1);
        const auto equals = query.find('=', start + 1);
        const std::string name(query.substr(start + 1, equals == query.npos ? query.npos : equals - start - 1));
        std::string value;
        // In "?a&b=1" the first round finds "&" at 2 and "=" at 4, so it stores "a&b" with "1";
        // the second starts at that "&" and stores "b" with "1".
        if (equals == query.npos)
            value = query.substr(0, next);
        else if (next != query.npos && next > equals)
            value = query.substr(equals + 1, next - equals - 1);
        else
            value = query.substr(equals + 1);
        params_[name] = value;
        // Both braces must be in the value. An "&" between them ends the item early, and no pairs
        // are read.
        if (value.find('{') != value.npos && value.find('}') != value.npos) readNestedParams(name, value);
        start = next;
    }
}

void Url::readNestedParams(const std::string& name, std::string value) {
    value = Utilities::strRemove(value, "}");
    for (std::size_t start = value.find('{'); start != value.npos;) {
        const auto comma = value.find(',', start + 1);
        const auto equals = value.find('=', start + 1);
        if (equals == value.npos) {
            params_[name + "_" + value.substr(start + 1)] = value.substr(0, comma);
        } else {
            // For "{a=1,b=2" the comma is at 4 and "=" at 2, so one character, "1", is taken. The
            // last pair has no comma and runs to the end.
            const auto length = comma == value.npos || comma < equals ? value.npos : comma - equals - 1;
            params_[name + "_" + value.substr(start + 1, equals - start - 1)] = value.substr(equals + 1, length);
        }
        start = comma;
    }
}

std::string Url::getParam(std::string_view name) const {
    const auto found = params_.find(name);
    return found == params_.end() ? "" : found->second;
}

bool Url::addParam(std::string_view name, std::string_view value) {
    const std::string item = std::string(name) + "=";
    bool replaced = false;
    for (std::size_t at = uri_.find(item); at != uri_.npos; at = uri_.find(item, at)) {
        // Keeps a search for "a=" from changing "ba=1".
        const bool isWholeName = at > 0 && (uri_[at - 1] == '?' || uri_[at - 1] == '&');
        at += item.size();
        if (!isWholeName) continue;
        uri_.replace(at, std::min(uri_.find('&', at), uri_.size()) - at, value);
        // Going on behind the new value keeps a value that itself contains the item from being
        // replaced again and again. Repeated parameters all get the new value.
        at += value.size();
        replaced = true;
    }
    if (!replaced) uri_.append(params_.empty() ? "?" : "&").append(item).append(value);
    params_.insert_or_assign(std::string(name), std::string(value));
    return true;
}

bool Url::addParam(std::string_view name, int value) {
    return addParam(name, Utilities::itos(value));
}

bool Url::addParam(std::string_view name, float value) {
    return addParam(name, Utilities::ftos(value));
}

bool Url::removeParam(std::string_view text, std::string_view name, std::string_view value) {
    const auto found = params_.find(name);
    const auto query = text.find('?');
    // The value is compared with the one held here, but the items are taken from the given text.
    // The result is true whether or not anything was removed.
    if (found == params_.end() || found->second != value || query == text.npos) return true;
    auto items = Utilities::convertStringToListString(text.substr(query + 1), "&");
    std::erase(items, found->first + "=" + found->second);
    std::string rest(text.substr(0, query));
    if (!items.empty()) rest += "?" + Utilities::convertStringListToString(items, "&");
    *this = Url(rest);
    return true;
}

std::string Url::getParam(std::string_view uri, std::string_view name) {
    return Url(uri).getParam(name);
}

std::string Url::updateParam(std::string_view uri, std::string_view name, std::string_view value) {
    // Works on a copy; the caller's text stays as it is, and the changed URI is the result.
    Url url(uri);
    url.addParam(name, value);
    return url.getUri();
}

}  // namespace WhApp::Common
