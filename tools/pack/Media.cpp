/*
 * Turns descriptions of pictures, sounds and fonts into entries for the bundle. Make passes a
 * description on by its kind; pictures and sounds are then made within Remembered, which keeps
 * each result in the cache folder under a digest of its source. MakeAhead fills that same cache
 * from several threads, so a later Make finds the sounds ready. Faults in the content are
 * gathered, and an empty optional is returned where nothing can be made.
 */
#include "tools/pack/Media.h"

#include <unicode/uchar.h>

#include <charconv>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

#include "engine/drawing/Outline.h"
#include "engine/drawing/Sprite.h"
#include "engine/random/Digest.h"
#include "tools/pack/Sounds.h"
#include "tools/pack/Sources.h"

namespace fs = std::filesystem;

namespace Pack {

using namespace Engine;

namespace {

// Halving ends at or below this: a picture 1000 high becomes 500, then 250.
constexpr int tallestPicture = 260;
/// How far a picture's outline may be off, in parts of its height.
constexpr float outlineDetail = 0.015f;

/// The folder that npm fills, here or further up.
std::string FindPackages(fs::path from) {
    for (from = fs::absolute(from); from.has_relative_path(); from = from.parent_path())
        if (fs::is_directory(from / "node_modules" / "@lobehub")) return from / "node_modules";
    return "";
}

/// "fox face" of 1f98a, "woman + skin 2 + school" of a picture made of several characters.
std::string EnglishName(const std::string& codes) {
    std::string name;
    // The codes are hexadecimal and joined by hyphens; "1f469-1f3fc" gives two parts, the second
    // being skin 2, as 1f3fc is 2 above 1f3fa.
    for (std::size_t start = 0; start < codes.size();) {
        auto end = std::min(codes.find('-', start), codes.size());
        std::uint32_t code = 0;
        std::from_chars(codes.data() + start, codes.data() + end, code, 16);
        start = end + 1;
        if (code == 0xfe0f || code == 0x200d) continue;
        char part[100] = "";
        UErrorCode error = U_ZERO_ERROR;
        u_charName(UChar32(code), U_UNICODE_CHAR_NAME, part, sizeof part, &error);
        std::string text = code >= 0x1f3fb && code <= 0x1f3ff ? "skin " + std::to_string(code - 0x1f3fa) : part;
        for (char& letter : text) letter = char(std::tolower(letter));
        name += (name.empty() ? "" : " + ") + text;
    }
    return name;
}

/// Half the size: each pixel is the mean of four, weighted by their opacity.
Engine::Picture Halve(const Engine::Picture& from) {
    // With an odd size the last row or column is left out: 5 by 5 becomes 2 by 2.
    Engine::Picture half({from.Size().x / 2, from.Size().y / 2});
    for (int y = 0; y < half.Size().y; ++y)
        for (int x = 0; x < half.Size().x; ++x) {
            Colour sum{0, 0, 0, 0};
            for (auto [dx, dy] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
                Colour c = from.At(2 * x + dx, 2 * y + dy);
                sum = {sum.r + c.r * c.a, sum.g + c.g * c.a, sum.b + c.b * c.a, sum.a + c.a};
            }
            // One opaque red pixel among three clear ones gives full red at a quarter of the
            // opacity; a plain mean would mix in colours nobody sees. Four clear ones set nothing,
            // which avoids dividing by 0.
            if (sum.a > 0) half.Set(x, y, {sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / 4});
        }
    return half;
}

/// The rows that show anything, as the area [x, y, width, height] from the lower left corner.
Json OpaqueRows(const Engine::Picture& picture) {
    auto [width, height] = std::pair(picture.Size().x, picture.Size().y);
    // A row counts as empty up to an opacity of 8 in 255, so a faint haze doesn't enlarge the
    // area. A picture with nothing in it gives a height of 0.
    auto isEmpty = [&, width = width](int y) {
        for (int x = 0; x < width; ++x)
            if (picture.Row(y)[x * 4 + 3] > 8) return false;
        return true;
    };
    int low = 0, high = height;
    while (low < high && isEmpty(low)) ++low;
    while (high > low && isEmpty(high - 1)) --high;
    return {0, low, width, high - low};
}

using Polygon = std::vector<Vec2>;

bool Contains(const Polygon& polygon, Vec2 point) {
    bool inside = false;
    for (std::size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++) {
        Vec2 a = polygon[i], b = polygon[last];
        // Counts the edges crossed to the right of the point; an odd number means inside. The
        // first test rules out level edges, which would divide by 0. A polygon without corners
        // contains nothing, so CutOut asks for an empty `cut` itself.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

/// A piece of a picture: what lies in `cut`, if that has corners, and in none of `without`. It is as large as in the whole,
/// which is 1 high, and its pivot is a point of the whole. Polygons and pivot count in parts of the rows that show anything.
Engine::Picture CutOut(const Engine::Picture& whole, const Polygon& cut, const std::vector<Polygon>& without, Vec2 pivot,
                       Json& options) {
    auto rows = OpaqueRows(whole).get<std::array<int, 4>>();
    Vec2 size(rows[2], rows[3]);
    Engine::Picture piece({rows[2], rows[3]});
    // Turned inside out at first, so the first pixel kept sets both corners, and the check after
    // the loop notices when there was none.
    Int2 low = piece.Size(), high(0);
    for (int y = 0; y < piece.Size().y; ++y)
        for (int x = 0; x < piece.Size().x; ++x) {
            constexpr int samples = 4;
            int kept = 0;
            // Sixteen points in each pixel are tested, and the opacity is lowered to the share
            // that is kept: 8 of 16 leaves half. This keeps the cut from looking jagged.
            for (int i = 0; i < samples * samples; ++i) {
                Vec2 at = (Vec2(x, y) + (Vec2(i % samples, i / samples) + 0.5f) / float(samples)) / size;
                kept += (cut.empty() || Contains(cut, at)) &&
                        std::none_of(without.begin(), without.end(), [&](auto& hole) { return Contains(hole, at); });
            }
            Colour c = whole.At(x, y + rows[1]);
            c.a *= float(kept) / (samples * samples);
            if (c.a <= 0) continue;
            piece.Set(x, y, c);
            low = glm::min(low, Int2(x, y)), high = glm::max(high, Int2(x + 1, y + 1));
        }
    if (high.x <= low.x) throw std::runtime_error("nothing of the picture is left");
    // An empty rim, so that its edges stay soft.
    Engine::Picture trimmed(high - low + 2);
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x) trimmed.Set(x - low.x + 1, y - low.y + 1, piece.At(x, y));
    // The pivot moves with the trimming, plus 1 for the rim. For 100 columns, `low` at 40 and
    // `high` at 78, the piece is 40 wide, and 0.5 becomes (50 - 40 + 1) / 40 = 0.275.
    Vec2 point = (pivot * size - Vec2(low) + 1.0f) / Vec2(trimmed.Size());
    options = {{"area", {0, 0, trimmed.Size().x, trimmed.Size().y}}, {"pivot", {point.x, point.y}}, {"texelsPerUnit", size.y}};
    return trimmed;
}

std::string TextOf(const std::vector<std::uint8_t>& bytes) { return {bytes.begin(), bytes.end()}; }

}

std::map<std::string, std::string> EmojiFiles(const std::string& from) {
    std::map<std::string, std::string> files;
    auto packages = FindPackages(from);
    if (packages.empty()) return files;
    for (auto& file : fs::directory_iterator(packages + "/@lobehub/fluent-emoji-3d/assets")) files.emplace(EnglishName(file.path().stem()), file.path());
    return files;
}

Media::Media(std::string root, std::string cache, Faults& faults)
    : _root(std::move(root)), _cache(std::move(cache)), _packages(FindPackages(_root)), _faults(faults) {
    fs::create_directories(_cache);
    if (_packages.empty()) _faults.Add({}, "the pictures are missing: run 'npm ci'");
}

std::optional<Media::Thing> Media::Make(const std::string& kind, const Node& description) {
    if (kind == "picture") return Picture(description);
    return kind == "sound" ? Sound(description) : Font(description);
}

void Media::MakeAhead(const std::vector<const Node*>& sounds) const {
    // No two write the same file.
    std::map<std::string, const Node*> different;
    for (auto* sound : sounds) different.emplace(sound->ToJson().dump(), sound);
    std::mutex mutex;
    auto work = [&] {
        // `Make` finds the same ones, and tells them.
        Faults faults;
        // Each worker has its own Media and its own faults, so that neither the list of pictures
        // nor the faults need a lock.
        Media media(_root, _cache, faults);
        // The lock is held whenever the list is looked at or shortened and let go while a sound is
        // made; the loop takes it again before it asks for the next.
        for (std::unique_lock lock(mutex); !different.empty(); lock.lock()) {
            auto next = different.extract(different.begin());
            lock.unlock();
            media.Sound(*next.mapped());
        }
    };
    // Should hardware_concurrency not know and return 0, nothing is made ahead, and Make does it
    // later. The jthreads join before the mutex and the list are gone, as they were declared after
    // them.
    std::vector<std::jthread> workers(std::min<std::size_t>(std::thread::hardware_concurrency(), different.size()));
    for (auto& worker : workers) worker = std::jthread(work);
}

std::optional<Media::Thing> Media::Remembered(const std::string& kind, const std::string& source, const Place& place,
                                              const std::function<Thing()>& make) {
    // The number changes when the packer makes something else of the same source.
    auto file = _cache + "/" + Sha256((kind == "sound" ? "7 " : "2 ") + kind + " " + source).substr(0, 32);
    // The name holds the digest of kind and source, so a changed source leads to another file and
    // the age of this one needn't be asked.
    if (fs::exists(file)) {
        try {
            auto kept = BundleFile::Open(file);
            auto& entry = kept->Entries().at(0);
            return Thing{"", kind, entry.options, {entry.bytes.begin(), entry.bytes.end()}};
        } catch (const std::exception&) {
            // A half-written one is made again.
        }
    }
    try {
        Thing thing = make();
        thing.kind = kind;
        // Reached only when `make` succeeded, so failures are not remembered and are told again in
        // the next run.
        std::ofstream(file, std::ios::binary) << BundleFile::Write({thing});
        return thing;
    } catch (const std::exception& error) {
        _faults.Add(place, error.what());
        return {};
    }
}

std::string Media::Beside(const Node& name) const {
    auto path = (fs::path(*name.place.file).parent_path() / name.Text()).string();
    // The dot keeps plain names for the packages, even if a file beside the content is called so.
    return name.Text().find('.') != std::string::npos && fs::is_regular_file(path) ? path : "";
}

std::string Media::EmojiFile(const Node& name) {
    if (_emoji.empty()) _emoji = EmojiFiles(_root);
    if (auto found = _emoji.find(name.Text()); found != _emoji.end()) return found->second;
    std::vector<std::string> names;
    std::string alike;
    for (auto& [english, file] : _emoji) {
        names.push_back(english);
        if (english.find(name.Text()) != english.npos && english.find('+') == english.npos && alike.size() < 200)
            alike += (alike.empty() ? "; there are " : ", ") + english;
    }
    _faults.Add(name.place, "there is no picture " + name.Text() + (alike.empty() ? Suggest(name.Text(), names) : alike));
    return "";
}

std::optional<Media::Thing> Media::Picture(const Node& description) {
    auto* from = description.IsMap() ? description.Find("from") : &description;
    if (!from) return _faults.Add(description.place, "expected 'from:' with the picture's name"), std::nullopt;
    auto path = Beside(*from);
    if (path.empty()) path = EmojiFile(*from);
    if (path.empty()) return {};
    auto bytes = ReadWhole(path);
    Polygon cut;
    std::vector<Polygon> without;
    Vec2 pivot(0.5f);
    std::string piece;
    // What was read goes into `piece` as text as well, since it becomes part of the source for
    // Remembered: two cuts of one picture must not share a file.
    auto read = [&](const char* word, auto& value) {
        auto* node = description.IsMap() ? description.Find(word) : nullptr;
        if (!node) return;
        try {
            KindOf<std::decay_t<decltype(value)>>().Read(node->ToJson(), &value, Reader());
            piece += word + node->ToJson().dump();
        } catch (const ReadError& error) {
            _faults.Add(node->place, std::string(word) + ": " + error.what());
        }
    };
    read("cut", cut), read("without", without);
    bool isPiece = !piece.empty();
    if (isPiece) read("pivot", pivot);
    auto made = Remembered("picture", bytes + piece, from->place, [&] {
        std::span data(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
        auto picture = Engine::Picture::Decode(data);
        // A picture that is small enough keeps its own bytes and is not encoded anew.
        Thing thing{"", "", nullptr, bytes};
        while (picture.Size().y > tallestPicture) {
            picture = Halve(picture);
            thing.bytes = TextOf(picture.EncodePng());
        }
        if (isPiece) {
            thing.bytes = TextOf(CutOut(picture, cut, without, pivot, thing.options).EncodePng());
            return thing;
        }
        Json outline = Json::array();
        // The detail is a share of the height: 200 rows allow the outline to be 3 pixels off.
        for (Vec2 corner : TraceOutline(picture, outlineDetail * float(picture.Size().y))) outline.push_back({corner.x, corner.y});
        thing.options = {{"area", OpaqueRows(picture)}, {"outline", outline}};
        return thing;
    });
    // What the designer says about it stands above what was found out.
    if (made && description.IsMap())
        for (auto& [word, value] : description.members)
            if (word != "from" && !(isPiece && (word == "cut" || word == "without" || word == "pivot"))) {
                // Laid on after Remembered, so these words are not in the cached file and can
                // change without making the picture again.
                made->options[word] = value.ToJson();
                CheckOption(word, value);
            }
    return made;
}

void Media::CheckOption(const std::string& word, const Node& value) {
    Sprite sprite;
    auto& type = *Type::Of(typeid(Sprite));
    auto* field = type.FindField(word);
    std::vector<std::string> right;
    for (auto& known : type.fields) right.push_back(known.name);
    if (!field) return _faults.Add(value.place, "pictures have no " + word + Suggest(word, right));
    try {
        field->kind->Read(value.ToJson(), field->at(&sprite), Reader());
    } catch (const ReadError& error) {
        _faults.Add(value.place, word + ": " + error.what());
    }
}

std::optional<Media::Thing> Media::Sound(const Node& description) {
    // A bare name becomes {from: name}, so both ways of writing lead to the same cached sound.
    Node plain(Node::Kind::Map, description.place);
    if (description.IsMap()) plain = description;
    else plain.members.emplace_back("from", description);
    static const std::vector<std::string> words = {"from", "tune", "tempo", "repeats", "start", "seconds", "loud"};
    for (auto& [word, value] : plain.members)
        if (std::find(words.begin(), words.end(), word) == words.end())
            _faults.Add(value.place, "sounds have no " + word + Suggest(word, words));
    auto number = [&](const char* word, float number) {
        auto* found = plain.Find(word);
        try {
            if (found) KindOf<float>().Read(found->ToJson(), &number, Reader());
        } catch (const ReadError& error) {
            _faults.Add(found->place, std::string(word) + ": " + error.what());
        }
        return number;
    };
    auto* repeats = plain.Find("repeats");
    if (repeats && !repeats->value.is_boolean()) _faults.Add(repeats->place, "repeats: expected true or false");
    bool goesRound = repeats && repeats->value == true;
    // All seem equally loud unless told otherwise; tunes that go round stay a little below.
    auto level = [&](Samples& samples) {
        constexpr float usual = 0.7f, all = -15, tunes = -18;
        // Loud 0.7 adds nothing; 0.35 adds 20 * log10(0.5), about -6, so a sound that plays once
        // goes from -15 to -21. The least value of 0.001 keeps the logarithm finite for `loud: 0`.
        samples.SetLoudness((goesRound ? tunes : all) + 20 * std::log10(std::max(number("loud", usual), 0.001f) / usual));
    };

    // The whole tune stands in the description, so its text is source enough; `tune` wins when
    // `from` is there too.
    if (auto* tune = plain.Find("tune"))
        return Remembered("sound", plain.ToJson().dump(), tune->place, [&] {
            auto samples = PlayTune(*tune, number("tempo", 120), goesRound);
            level(samples);
            // Tunes that go round are long and soft: less will do.
            return Thing{"", "", nullptr, goesRound ? samples.WriteOgg(0.1) : samples.WriteOgg()};
        });

    auto* from = plain.Find("from");
    if (!from) return _faults.Add(plain.place, "expected 'from:' or 'tune:'"), std::nullopt;
    auto path = Beside(*from);
    if (path.empty()) {
        // Made once for the whole program. MakeAhead comes here from several threads: C++ lets one
        // of them make such a static while the others wait, and later it is only read.
        static const auto samples = FreeSamples();
        auto found = samples.find(from->Text());
        if (found == samples.end()) {
            std::vector<std::string> names;
            for (auto& [name, file] : samples) names.push_back(name);
            return _faults.Add(from->place, "there is no sound " + from->Text() + Suggest(from->Text(), names)), std::nullopt;
        }
        path = found->second;
    }
    // The digest of the file's contents is added, so a file changed under the same name is made
    // again.
    return Remembered("sound", plain.ToJson().dump() + Sha256(ReadWhole(path)), from->place, [&] {
        auto samples = Samples::Read(path);
        // The order matters: `start` counts in the file as it is, `seconds` from what is left
        // after trimming, and loudness is set last, on the finished cut.
        samples.KeepSeconds(number("start", 0), 0);
        samples.TrimStart();
        samples.KeepSeconds(0, number("seconds", 0));
        // Otherwise only a sound cut to `seconds` is faded, as it may stop midway: over 0.3
        // seconds, or a third of a short one, such as 0.2 of 0.6.
        if (goesRound) samples.CloseRound();
        else if (plain.Find("seconds")) samples.FadeOut(std::min(0.3f, samples.Seconds() / 3));
        samples.TrimEnd();
        level(samples);
        return Thing{"", "", nullptr, samples.WriteOgg()};
    });
}

std::optional<Media::Thing> Media::Font(const Node& description) {
    auto path = Beside(description);
    // Not found beside the content, the text is a path within the font packages, and must end in
    // .ttf either way.
    if (path.empty()) path = _packages + "/@expo-google-fonts/" + description.Text();
    if (!path.ends_with(".ttf") || !fs::is_regular_file(path))
        return _faults.Add(description.place, "there is no font file " + description.Text()), std::nullopt;
    return Thing{"", "font", nullptr, ReadWhole(path)};
}

}
