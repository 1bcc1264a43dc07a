/*
 * Packs the content folders into bundle files and remembers enough of each to skip it next time.
 * PackContent reads the memory, then makes one Packing a round, whose constructor takes over fresh
 * folders and packs the others into memory only. A round without faults is written out by Write,
 * and its result becomes the new memory; a round with faults is dropped, and the next one does
 * without the folders at fault. What is known of each folder lies in _done, which IsFresh reads
 * back in the next run, so both must agree on its fields.
 */
#include "tools/pack/Packer.h"

#include <filesystem>
#include <fstream>

#include "engine/random/Digest.h"
#include "tools/pack/Documents.h"
#include "tools/pack/Photographer.h"

namespace fs = std::filesystem;

namespace Pack {

using namespace Engine;

namespace {

/// An app that runs keeps the old file until it closes it.
void WriteIfChanged(const fs::path& path, const std::string& bytes) {
    if (fs::exists(path) && ReadWhole(path) == bytes) return;
    fs::create_directories(path.parent_path());
    // The new file lies in the same folder, so the rename stays within one file system and
    // replaces the old file in one step. The process number keeps two packers from writing the
    // same one.
    auto fresh = path.string() + "." + std::to_string(getpid());
    std::ofstream(fresh, std::ios::binary) << bytes;
    fs::rename(fresh, path);
}

/// The build's own values for the record: settings that are no part of the content.
const std::vector<std::pair<const char*, const char*>> settings = {
    {"BestScoresSecret", "KELVEX_BEST_SCORES_SECRET"}, {"GameSessionSecret", "KELVEX_GAME_SESSION_SECRET"},
    {"AssetBucket", "KELVEX_ASSET_BUCKET"},            {"VersionName", "KELVEX_VERSION_NAME"},
    {"VersionNumber", "KELVEX_VERSION_NUMBER"},        {"IapStore", "KELVEX_IAP_STORE"},
};

/// Other when this program or a setting has changed since, so that everything must be packed anew.
std::string StampOfProgram() {
    fs::path program = "/proc/self/exe";
    auto stamp = std::to_string(fs::file_size(program)) + " " +
                 std::to_string(fs::last_write_time(program).time_since_epoch().count());
    // A variable that is not set adds nothing, while one set to an empty text still adds its
    // field, so the two give different stamps.
    for (auto [field, variable] : settings)
        if (const char* value = std::getenv(variable)) stamp += std::string(" ") + field + "=" + value;
    return Sha256(stamp);
}

/// Packs what has changed since the last time.
class Packing {
public:
    // The memory is kept by reference and must outlive this object. Sounds of all changed folders
    // are gathered before the first folder is packed, so that MakeAhead gets them in one go.
    Packing(const std::string& from, const std::string& to, const std::set<std::string>& without, Media& media,
            Faults& faults, const Json& last)
        : _to(to), _last(last), _sources(from, faults, last.value("summaries", Json::object()), without),
          _classes((fs::path(from).parent_path() / "games").string()), _expander(_sources, _classes, faults),
          _documents(_sources, _classes, _expander, media, faults),
          _photographer(_sources, _documents, to + "/cache", faults) {
        std::vector<std::string> changed;
        std::vector<const Node*> sounds;
        for (auto& folder : _sources.Folders()) {
            if (IsFresh(folder)) {
                _done[folder] = _last["folders"][folder];
                continue;
            }
            changed.push_back(folder);
            for (auto* declared : _sources.In(folder))
                if (declared->kind == "sound") sounds.push_back(&declared->node);
        }
        media.MakeAhead(sounds);
        for (auto& folder : changed) PackFolder(folder);
    }

    std::string FolderOf(const std::string& file) const { return _sources.FolderOf({&file}); }

    /// Writes what was packed and takes away what nothing describes any more. Gives what to remember.
    Json Write() {
        if (!_sources.Texts().empty())
            _written["app/texts.bundle"] = BundleFile::Write({{"Texts", "texts", nullptr, _sources.TextTable()}});
        // The bundles must be on disk before PutRecord runs, since that opens them from there.
        for (auto& [file, bytes] : _written) WriteIfChanged(_to / file, bytes);
        auto record = Record();
        WriteIfChanged(_to / "bundles.json", record.dump(2));

        // Fresh folders count here too, as their entries in _done still list their files. A bundle
        // whose hash changed has a new name, so its old file is in no list and goes.
        std::set<fs::path> all{_to / "app/texts.bundle"};
        for (auto& [folder, done] : _done.items())
            for (auto& file : done["files"]) all.insert(_to / file.get<std::string>());
        for (auto& folder : {_to / "app", _to / "bundles"})
            if (fs::is_directory(folder))
                for (auto& file : FilesIn(folder))
                    if (!all.contains(file)) fs::remove(file);
        // Bundles of fresh folders are visited as well: the record can change through another
        // folder while the one that holds the description stays as it was.
        for (auto& file : all)
            if (file.parent_path().filename() == "app" && fs::exists(file)) PutRecord(file, record);
        return {{"program", _last["program"]}, {"summaries", _sources.Summaries()}, {"folders", _done}};
    }

private:
    /// Whether a folder, and all that was found for it elsewhere, is as it was.
    bool IsFresh(const std::string& folder) const {
        auto& known = _last["folders"];
        if (!known.contains(folder)) return false;
        std::vector<std::string> used{folder};
        // The list grows while it is walked, hence the index instead of an iterator. Each folder
        // brings those it used last time, so a change anywhere down the chain counts: if a used b
        // and b used c, a new stamp of c makes a stale. A folder already listed isn't added again,
        // which ends circles.
        for (std::size_t i = 0; i < used.size(); ++i) {
            auto& now = _sources.Summaries();
            if (!known.contains(used[i]) || !now.contains(used[i]) ||
                now[used[i]]["stamp"] != _last["summaries"][used[i]]["stamp"])
                return false;
            for (auto& next : known[used[i]]["uses"])
                if (std::find(used.begin(), used.end(), next) == used.end()) used.push_back(next);
        }
        auto& was = known[folder];
        for (auto& term : was["terms"])
            if (!_sources.Texts().contains(term)) return false;
        // PackFolder stored two answers for each class, first for false and then for true, so
        // index and flag must match. A list that gained or lost a name makes the folder stale even
        // when no folder it used has changed.
        for (auto& [className, names] : was["lists"].items())
            for (bool builtIn : {false, true})
                if (names[builtIn ? 1 : 0] != Json(_sources.AllOf(className, folder, builtIn))) return false;
        return std::all_of(was["files"].begin(), was["files"].end(),
                           [&](auto& file) { return fs::exists(_to / file.template get<std::string>()); });
    }

    void PackFolder(const std::string& folder) {
        // At most two parcels, one for what ships with the app and one for what is fetched.
        // Neither exists until something goes into it, so a folder may give one file, two or none.
        std::map<bool, Parcel> parcels;
        for (auto* declared : _sources.In(folder)) {
            auto& parcel = parcels[declared->builtIn];
            parcel.folder = folder;
            parcel.builtIn = declared->builtIn;
            if (!Photographer::IsWanted(*declared)) _documents.Pack(*declared, parcel);
            else if (auto picture = _photographer.Take(*declared)) parcel.things.push_back(std::move(*picture));
        }
        Json done = {{"files", Json::array()}, {"terms", Json::array()}, {"lists", Json::object()}, {"scenes", Json::object()}};
        for (auto* declared : _sources.In(folder))
            if (declared->kind == "scene") done["scenes"][declared->name] = declared->builtIn ? "" : folder;
        for (auto& [builtIn, parcel] : parcels) {
            auto bytes = BundleFile::Write(parcel.things);
            // The name carries the first 8 characters of the 32 kept: a hash that starts with
            // 0a1b2c3d makes folder farm into bundles/farm-0a1b2c3d.bundle. Built-in bundles keep
            // a plain name.
            auto hash = Sha256(bytes).substr(0, 32);
            auto name = builtIn ? folder + ".bundle" : folder + "-" + hash.substr(0, 8) + ".bundle";
            auto file = (builtIn ? "app/" : "bundles/") + name;
            done["files"].push_back(file);
            for (auto& term : parcel.terms) done["terms"].push_back(term);
            for (auto& list : parcel.lists)
                done["lists"][list] = Json::array({_sources.AllOf(list, folder, false), _sources.AllOf(list, folder, true)});
            if (!builtIn) {
                done["record"] = {{"Name", folder}, {"FingerprintedName", name}, {"CRC", std::to_string(Crc32(bytes))}, {"Hash", hash}};
                done["needs"] = parcel.needs;
            }
            // Moved last, as the hash and the checksum above still need the bytes.
            _written[file] = std::move(bytes);
        }
        done["uses"] = _sources.UsedBy(folder);
        _done[folder] = std::move(done);
    }

    /// All bundles that the app may fetch, each with those that it needs, through others too.
    Json Record() const {
        Json record = Json::array();
        for (auto& folder : _sources.Folders()) {
            if (!_done[folder].contains("record")) continue;
            std::vector<std::string> all;
            // Goes depth first, with the list of results also telling what was visited, so circles
            // end. If a needs b, and b needs c and a, then a gets b and c, but not itself.
            auto collect = [&](auto& self, const std::string& name) -> void {
                for (std::string next : _done[name]["needs"])
                    if (next != folder && std::find(all.begin(), all.end(), next) == all.end()) {
                        all.push_back(next);
                        self(self, next);
                    }
            };
            collect(collect, folder);
            record.push_back(_done[folder]["record"]);
            record.back()["Dependencies"] = all;
        }
        return record;
    }

    /// Completes the description of this build, when it lies in that bundle.
    void PutRecord(const fs::path& path, const Json& record) const {
        auto bundle = BundleFile::Open(path);
        std::vector<BundleFile::Thing> things;
        bool isThere = false;
        for (auto& entry : bundle->Entries()) {
            // Everything is copied, since a bundle is written anew as a whole; only the
            // description is then swapped for its completed form. Without one the file isn't
            // touched.
            things.push_back({entry.name, entry.kind, entry.options, {entry.bytes.begin(), entry.bytes.end()}});
            if (entry.kind != "data" || entry.name != "BuildData") continue;
            auto document = entry.Document();
            document["fields"]["BundleMetadata"] = record;
            // All scenes, each with the bundle that holds it; the empty text for those that ship with the app.
            document["fields"]["Scenes"] = Json::object();
            for (auto& done : _done) document["fields"]["Scenes"].update(done["scenes"]);
            // A variable that is not set leaves the field as the content has it.
            for (auto [field, variable] : settings)
                if (const char* value = std::getenv(variable)) document["fields"][field] = value;
            things.back() = BundleFile::Thing::Of(entry.name, entry.kind, document);
            isThere = true;
        }
        if (isThere) WriteIfChanged(path, BundleFile::Write(things));
    }

    fs::path _to;
    const Json& _last;
    // Members are made in the order they stand here, and each of the next four is given some of
    // those before it, so this order must stay.
    Sources _sources;
    Classes _classes;
    Expander _expander;
    Documents _documents;
    Photographer _photographer;
    /// What is remembered of each folder.
    Json _done = Json::object();
    std::map<std::string, std::string> _written;
};

Json ReadMemory(const fs::path& file) {
    Json memory = Json::object();
    try {
        if (fs::exists(file)) memory = Json::from_cbor(ReadWhole(file));
    } catch (const Json::exception&) {
        // Half written: everything is packed anew.
    }
    auto program = StampOfProgram();
    // Memory of another program, or none, is replaced by an empty one with the same three members,
    // which Packing reads without asking whether they exist.
    if (!memory.is_object() || memory.value("program", "") != program)
        memory = {{"program", program}, {"summaries", Json::object()}, {"folders", Json::object()}};
    return memory;
}

}

std::string PackContent(const std::string& from, const std::string& to) {
    auto memory = fs::path(to) / "cache/memory";
    auto last = ReadMemory(memory);
    std::string all;
    // What is at fault is left out, then what needs it, until the rest packs well.
    for (std::set<std::string> without;;) {
        // Each round starts with new faults, since old ones would make it fail again.
        Faults faults;
        Media media(from, to + "/cache", faults);
        Packing packing(from, to, without, media, faults, last);
        if (faults.IsEmpty()) {
            auto bytes = Json::to_cbor(packing.Write());
            // Saved only after all bundles are written: when stopped before that, the old memory
            // stays and the changed folders are packed again.
            WriteIfChanged(memory, {bytes.begin(), bytes.end()});
            return all;
        }
        std::string left;
        for (auto& file : faults.Files()) {
            auto folder = packing.FolderOf(file);
            // A fault that belongs to no folder can't be left out, so it ends the run before
            // anything is written by Write.
            if (folder.empty()) return faults.Text();
            if (without.insert(folder).second) left += " " + folder;
        }
        // Only the first round gives its faults in full. If a is at fault and b needs it, the
        // second round fails on b, which is then just named as left out.
        all += all.empty() ? faults.Text() : "Left out, since they need these:" + left + "\n";
    }
}

}
