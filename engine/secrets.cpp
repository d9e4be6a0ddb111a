/*
 * Keeps secrets in memory and, where a session bus is announced, in the desktop's keyring through
 * libsecret. `get` asks memory first and remembers misses as well, so a key stored by hand after a
 * miss is found only once the program restarts.
 */
#include "engine/secrets.h"

#include <libsecret/secret.h>

#include <cstdlib>

namespace engine {
namespace {

const SecretSchema* schema() {
    static const SecretSchema instance = [] {
        // Zeroed, because an attribute without a name ends the list.
        SecretSchema s{};
        s.name = "tallycove.Secret";
        s.flags = SECRET_SCHEMA_DONT_MATCH_NAME;  // finds what was stored by hand, too
        s.attributes[0] = {"application", SECRET_SCHEMA_ATTRIBUTE_STRING};
        s.attributes[1] = {"key", SECRET_SCHEMA_ATTRIBUTE_STRING};
        return s;
    }();
    return &instance;
}

bool hasKeyring() {
    const char* bus = std::getenv("DBUS_SESSION_BUS_ADDRESS");
    return bus && *bus;
}

}  // namespace

bool Secrets::set(std::string_view key, std::string_view secret) {
    const std::string name(key), value(secret);
    // Remembered before storing, so `get` finds it in this run even when the keyring refuses.
    known_[name] = value;
    return hasKeyring() &&
           secret_password_store_sync(schema(), SECRET_COLLECTION_DEFAULT, name.c_str(), value.c_str(), nullptr,
                                      nullptr, "application", "tallycove", "key", name.c_str(), nullptr);
}

std::optional<std::string> Secrets::get(std::string_view key) const {
    if (const auto found = known_.find(key); found != known_.end()) return found->second;
    // Makes the entry at once, still empty; if nothing is found, that is the remembered miss.
    std::optional<std::string>& value = known_[std::string(key)];
    if (!hasKeyring()) return value;
    gchar* found = secret_password_lookup_sync(schema(), nullptr, nullptr, "application", "tallycove", "key",
                                               std::string(key).c_str(), nullptr);
    if (found) value = found;
    secret_password_free(found);
    return value;
}

void Secrets::clear(std::string_view key) {
    const std::string name(key);
    // An empty entry rather than none: `get` then answers from memory and doesn't ask the keyring
    // again.
    known_[name] = std::nullopt;
    if (hasKeyring())
        secret_password_clear_sync(schema(), nullptr, nullptr, "application", "tallycove", "key", name.c_str(),
                                   nullptr);
}

Secrets& secrets() {
    static Secrets instance;
    return instance;
}

}  // namespace engine
