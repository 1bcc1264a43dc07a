/*
 * Maps the app's file names to paths in one data folder and reads, writes, lists and deletes
 * there. Each function that takes a file name sends it through `PathOf` first and treats a refused
 * name like a missing file or a failed write. Errors of the file system don't leave as exceptions
 * where an error code or a catch takes them up.
 */
#include "engine/storage/Files.h"

#include <filesystem>
#include <fstream>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"

namespace Engine::Files {

namespace fs = std::filesystem;

namespace {

ProcessWide<std::string> folder;

/// None for a name that is empty, absolute or leads out of the folder.
std::optional<fs::path> PathOf(const std::string& name) {
    // Normalised first, so that "a/../b" passes as "b" while "a/../../b" shows its leading "..".
    fs::path relative = fs::path(name).lexically_normal();
    if (name.empty() || relative.is_absolute() || relative.begin()->string() == "..") {
        Log::Error("No file of the app can be called '" + name + "'");
        return {};
    }
    return fs::path(DataFolder()) / relative;
}

}

void SetDataFolder(const std::string& path) { *folder = path; }

std::string DataFolder() {
    // An empty text means that no folder was set.
    if (!folder->empty()) return *folder;
    const char* home = std::getenv("HOME");
    return (fs::path(home ? home : ".") / ".local/share/kelvex").string();
}

std::optional<std::string> Read(const std::string& name) {
    auto path = PathOf(name);
    if (!path) return {};
    std::ifstream file(*path, std::ios::binary);
    if (!file) return {};
    try {
        // The iterators go straight to the stream's buffer, so a failed read arrives as an
        // exception and not as a state of `file`. A folder, which can be opened, ends up here too.
        return std::string(std::istreambuf_iterator<char>(file), {});
    } catch (const std::ios_base::failure& error) {
        // Where the device's memory is worn out, the app does without.
        Log::Fault("'" + name + "' can't be read: " + error.what());
        return {};
    }
}

bool Write(const std::string& name, std::string_view bytes) {
    auto path = PathOf(name);
    if (!path) return false;
    std::error_code error;
    fs::create_directories(path->parent_path(), error);
    // In the same folder as the target, so that the rename stays within one file system and swaps
    // the files in one step.
    fs::path fresh = path->string() + ".new";
    {
        std::ofstream file(fresh, std::ios::binary | std::ios::trunc);
        file.write(bytes.data(), std::streamsize(bytes.size()));
        // Closing writes out what is still buffered; only then does the state of `file` tell
        // whether all of it went through.
        file.close();
        if (!file) error = std::make_error_code(std::errc::no_space_on_device);
    }
    if (!error) fs::rename(fresh, *path, error);
    if (!error) return true;
    Log::Fault("'" + name + "' can't be written: " + error.message());
    std::error_code ignored;
    fs::remove(fresh, ignored);
    return false;
}

bool Exists(const std::string& name) {
    auto path = PathOf(name);
    std::error_code ignored;
    return path && fs::is_regular_file(*path, ignored);
}

void Delete(const std::string& name) {
    std::error_code ignored;
    if (auto path = PathOf(name)) fs::remove(*path, ignored);
}

std::vector<std::string> List(const std::string& name) {
    std::vector<std::string> names;
    std::error_code ignored;
    if (auto path = PathOf(name))
        for (auto& entry : fs::directory_iterator(*path, ignored))
            if (entry.is_regular_file(ignored)) names.push_back(entry.path().filename().string());
    // A directory lists its entries in no particular order.
    std::sort(names.begin(), names.end());
    return names;
}

}
