#include "tools/pack/Packer.h"

#include <filesystem>
#include <fstream>

#include "engine/random/Digest.h"
#include "tools/pack/Documents.h"

namespace fs = std::filesystem;

namespace Pack {

using namespace Engine;

namespace {

void WriteIfChanged(const fs::path& path, const std::string& bytes) {
    if (fs::exists(path) && ReadWhole(path) == bytes) return;
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << bytes;
}

/// All bundles that one needs, through others too, each once.
void CollectNeeds(const std::map<std::string, std::set<std::string>>& needs, const std::string& name,
                  std::vector<std::string>& all) {
    for (auto& next : needs.at(name)) {
        if (std::find(all.begin(), all.end(), next) != all.end()) continue;
        all.push_back(next);
        CollectNeeds(needs, next, all);
    }
}

/// The build's own values for the record: settings that are no part of the content.
void SetFromEnvironment(Json& fields) {
    for (auto [field, variable] : {std::pair("BestScoresSecret", "KELVEX_BEST_SCORES_SECRET"),
                                   {"GameSessionSecret", "KELVEX_GAME_SESSION_SECRET"},
                                   {"AssetBucket", "KELVEX_ASSET_BUCKET"},
                                   {"VersionName", "KELVEX_VERSION_NAME"}})
        if (const char* value = std::getenv(variable)) fields[field] = value;
    if (const char* number = std::getenv("KELVEX_VERSION_NUMBER")) fields["VersionNumber"] = std::atoi(number);
}

/// All scenes, each with the bundle that holds it; the empty text for those that ship with the app.
Json ScenesOf(const Sources& sources) {
    Json scenes = Json::object();
    for (auto& declared : sources.All())
        if (declared->kind == "scene") scenes[declared->name] = declared->builtIn ? "" : declared->folder;
    return scenes;
}

}

std::string PackContent(const std::string& from, const std::string& to) {
    Faults faults;
    Sources sources(from, faults);
    Expander expander(sources, faults);
    Media media(from, to + "/cache", faults);
    Documents documents(sources, expander, media, faults);

    std::map<std::pair<std::string, bool>, Parcel> parcels;
    for (auto& declared : sources.All()) {
        auto& parcel = parcels[{declared->folder, declared->builtIn}];
        parcel.folder = declared->folder;
        parcel.builtIn = declared->builtIn;
        documents.Pack(*declared, parcel);
    }
    if (!faults.IsEmpty()) return faults.Text();
    if (!sources.Texts().empty())
        parcels[{"texts", true}] = {"texts", true, {{"Texts", "texts", nullptr, sources.TextTable()}}, {}, {}};

    std::map<std::string, std::set<std::string>> needs;
    for (auto& [key, parcel] : parcels)
        if (!parcel.builtIn) needs[parcel.folder] = parcel.needs;
    std::set<fs::path> written;
    Json record = Json::array();
    for (auto& [key, parcel] : parcels) {
        if (parcel.builtIn) continue;
        auto bytes = BundleFile::Write(parcel.things);
        auto hash = Sha256(bytes).substr(0, 32);
        auto file = parcel.folder + "-" + hash.substr(0, 8) + ".bundle";
        std::vector<std::string> all;
        CollectNeeds(needs, parcel.folder, all);
        std::erase(all, parcel.folder);
        record.push_back({{"Name", parcel.folder},
                          {"FingerprintedName", file},
                          {"CRC", std::to_string(Crc32(bytes))},
                          {"Hash", hash},
                          {"Dependencies", all}});
        WriteIfChanged(fs::path(to) / "bundles" / file, bytes);
        written.insert(fs::path(to) / "bundles" / file);
    }
    WriteIfChanged(fs::path(to) / "bundles.json", record.dump(2));

    for (auto& [key, parcel] : parcels) {
        if (!parcel.builtIn) continue;
        for (auto& thing : parcel.things)
            if (thing.kind == "data" && thing.name == "BuildData") {
                auto document = BundleFile::Read(BundleFile::Write({thing}))->Entries()[0].Document();
                document["fields"]["BundleMetadata"] = record;
                document["fields"]["Scenes"] = ScenesOf(sources);
                SetFromEnvironment(document["fields"]);
                thing = BundleFile::Thing::Of(thing.name, thing.kind, document);
            }
        auto path = fs::path(to) / "app" / (parcel.folder + ".bundle");
        WriteIfChanged(path, BundleFile::Write(parcel.things));
        written.insert(path);
    }
    // What nothing describes any more.
    for (auto* folder : {"app", "bundles"})
        if (fs::is_directory(fs::path(to) / folder))
            for (auto& file : fs::directory_iterator(fs::path(to) / folder))
                if (!written.contains(file.path())) fs::remove(file.path());
    return "";
}

}
