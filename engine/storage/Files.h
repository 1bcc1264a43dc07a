#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Files in the app's data folder. Names are relative ("bundles/abc") and can't leave the folder. Writing replaces
/// the whole file or nothing: a full disk or a sudden end never leaves half a file.
///
///     if (auto csv = Files::Read("Texts.csv")) Import(*csv);
namespace Engine::Files {

/// Where the folder is; set once at start.
void SetDataFolder(const std::string& path);
std::string DataFolder();

std::optional<std::string> Read(const std::string& name);
/// False, with a log line, when the disk is full or the name is no good.
bool Write(const std::string& name, std::string_view bytes);
bool Exists(const std::string& name);
void Delete(const std::string& name);
/// The names of the files directly in a folder.
std::vector<std::string> List(const std::string& folder);

}
