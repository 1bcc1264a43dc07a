#pragma once
#include <string>

#include "engine/describe/Kind.h"

namespace Engine {

/// Small values that outlive the app, shared by all who use the device. They are saved when the app quits or is
/// paused, and by `Save`; a reader gives the value to take when there is none.
///
///     Preferences::Now().SetFloat("MusicVolume", -6);
class Preferences {
public:
    static Preferences& Now();
    /// Whether anybody has read or written one yet.
    static bool InUse();
    Preferences();
    ~Preferences();

    int GetInt(const std::string& key, int otherwise = 0) const;
    float GetFloat(const std::string& key, float otherwise = 0) const;
    std::string GetText(const std::string& key, const std::string& otherwise = "") const;
    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetText(const std::string& key, const std::string& value);
    bool Has(const std::string& key) const { return _values.contains(key); }
    void Delete(const std::string& key);
    void Save();

private:
    void Set(const std::string& key, Json value);
    Json _values = Json::object();
    bool _changed = false;
};

}
