#pragma once
#include <optional>
#include <string>

namespace Kelvex::Core {

/// Preferences of the signed-in user on this device. Without one, reads give their empty value and writes are
/// dropped.
class UserPrefs {
public:
    static void SetFloat(const std::string& key, float value);
    static void SetInt(const std::string& key, int value);
    static void SetString(const std::string& key, const std::string& value);
    static float GetFloat(const std::string& key);
    static int GetInt(const std::string& key);
    /// None without a signed-in user, the empty text for a missing key.
    static std::optional<std::string> GetString(const std::string& key);
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
};

}
