/*
 * Keeps named texts in the desktop's keyring through libsecret, or in memory where no keyring
 * answers. `Now` makes that choice at its first call and stays with it until `Use` or an emptying
 * of the process-wide values. The keyring class also fills the base class's map and falls back to
 * it.
 */
#include "engine/storage/Secrets.h"

#include <libsecret/secret.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"

namespace Engine {

namespace {

// The entry with a null name ends the list of attributes.
const SecretSchema schema = {"kelvex.app", SECRET_SCHEMA_NONE, {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr, {}}}};

/// The desktop's keyring.
class Keyring : public Secrets {
public:
    /// Null where no keyring answers.
    static std::unique_ptr<Secrets> Open() {
        if (!std::getenv("DBUS_SESSION_BUS_ADDRESS")) return nullptr;
        GError* error = nullptr;
        auto* service = secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, nullptr, &error);
        if (error) g_error_free(error);
        if (!service) return nullptr;
        // The service was fetched just to see whether one answers; this gives back the reference
        // that came with it.
        g_object_unref(service);
        return std::make_unique<Keyring>();
    }

    bool Lasting() const override { return true; }

    std::optional<std::string> Get(const std::string& name) override {
        GError* error = nullptr;
        char* found = secret_password_lookup_sync(&schema, nullptr, &error, "name", name.c_str(), nullptr);
        Report(error);
        // Null stands both for a missing entry and for a failed lookup, so a text set during this
        // run may still be found in memory.
        if (!found) return Secrets::Get(name);
        std::string text = found;
        secret_password_free(found);
        return text;
    }

    void Set(const std::string& name, const std::string& text) override {
        Secrets::Set(name, text);
        GError* error = nullptr;
        secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, ("Kelvex " + name).c_str(), text.c_str(),
                                   nullptr, &error, "name", name.c_str(), nullptr);
        Report(error);
    }

private:
    // Takes over the error and frees it; null means that all went well.
    static void Report(GError* error) {
        if (!error) return;
        Log::Fault(std::string("The device's secret store fails: ") + error->message);
        g_error_free(error);
    }
};

ProcessWide<std::unique_ptr<Secrets>> secrets;

}

Secrets& Secrets::Now() {
    if (!*secrets) *secrets = Keyring::Open();
    if (!*secrets) *secrets = std::make_unique<Secrets>();
    return **secrets;
}

// Destroys the one before, so references from an earlier `Now` end here. After null the next `Now`
// chooses afresh.
void Secrets::Use(std::unique_ptr<Secrets> other) { *secrets = std::move(other); }

std::optional<std::string> Secrets::Get(const std::string& name) {
    auto found = _kept.find(name);
    return found == _kept.end() ? std::nullopt : std::optional(found->second);
}

}
