#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace Engine {

/// Texts that nobody else may read, by name, in the device's own secret store. Where no store runs they are kept
/// while the app runs and `Lasting` says so. They are never logged and never in a plain file.
class Secrets {
public:
    static Secrets& Now();
    /// For tests: from now on this one serves.
    static void Use(std::unique_ptr<Secrets> secrets);
    virtual ~Secrets() = default;

    virtual bool Lasting() const { return false; }
    virtual std::optional<std::string> Get(const std::string& name);
    /// Committed when the call returns.
    virtual void Set(const std::string& name, const std::string& text) { _kept[name] = text; }

private:
    std::map<std::string, std::string> _kept;
};

}
