/*
 * Packs named things into one file and reads them back: a table in front says how long each thing
 * is, and the bytes follow in the same order. Opening maps a file or holds given bytes, and both
 * ways end in the same reading of the table, which checks lengths before it makes views into those
 * bytes. Entries don't copy their bytes, which last no longer than the bundle. A document is
 * unpacked when it is asked for, anew each time.
 */
#include "engine/content/BundleFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <cstring>

namespace Engine {

namespace {

// The file: this mark, the table's length in 8 bytes, the table as CBOR, then all bytes in the table's order.
// A document is CBOR too, packed by zlib behind its plain length in 8 bytes.
constexpr char mark[] = "KLVXPAK1";
constexpr std::size_t markLength = 8, headLength = 16;

/// Stops at lists in lists without end, which would take all of the stack.
struct Depth : nlohmann::json_sax<Json> {
    int depth = 0;
    // The hundred-and-first level returns false, which ends the parse and makes it fail.
    bool Deeper() { return ++depth <= 100; }
    bool Higher() { return --depth, true; }
    bool null() override { return true; }
    bool boolean(bool) override { return true; }
    bool number_integer(number_integer_t) override { return true; }
    bool number_unsigned(number_unsigned_t) override { return true; }
    bool number_float(number_float_t, const string_t&) override { return true; }
    bool string(string_t&) override { return true; }
    bool binary(binary_t&) override { return true; }
    bool start_object(std::size_t) override { return Deeper(); }
    bool key(string_t&) override { return true; }
    bool end_object() override { return Higher(); }
    bool start_array(std::size_t) override { return Deeper(); }
    bool end_array() override { return Higher(); }
    bool parse_error(std::size_t, const std::string&, const Json::exception&) override { return false; }
};

Json FromCbor(BundleFile::Bytes bytes) {
    Depth depth;
    // The first pass builds no tree and finds damage or too deep nesting; the second builds the
    // document, whose levels are by then known to be few enough.
    if (!Json::sax_parse(bytes.begin(), bytes.end(), &depth, Json::input_format_t::cbor)) throw ReadError("damaged");
    return Json::from_cbor(bytes.begin(), bytes.end());
}

void PutLength(std::string& out, std::uint64_t length) {
    // Lowest byte first, whatever the device: 300 becomes 44, 1 and six zeros.
    for (int i = 0; i < 8; ++i) out.push_back(char(length >> 8 * i));
}
std::uint64_t GetLength(BundleFile::Bytes from) {
    std::uint64_t length = 0;
    for (int i = 0; i < 8; ++i) length |= std::uint64_t(from[i]) << 8 * i;
    return length;
}

}

BundleFile::Thing BundleFile::Thing::Of(std::string name, std::string kind, const Json& document) {
    auto plain = Json::to_cbor(document);
    Thing thing{std::move(name), std::move(kind), document.value("type", Json()), {}};
    PutLength(thing.bytes, plain.size());
    uLongf length = compressBound(plain.size());
    // Room for the worst case at first; zlib then sets the length to what it used, and the rest is
    // cut off.
    thing.bytes.resize(8 + length);
    compress2(reinterpret_cast<Bytef*>(thing.bytes.data()) + 8, &length, plain.data(), plain.size(), 9);
    thing.bytes.resize(8 + length);
    return thing;
}

std::string BundleFile::Write(const std::vector<Thing>& things) {
    Json table = Json::array();
    // Sizes but no offsets are stored, so the bytes must be written in the order of these rows.
    for (auto& thing : things) table.push_back({thing.name, thing.kind, thing.bytes.size(), thing.options});
    auto packedTable = Json::to_cbor(table);
    std::string out = mark;
    PutLength(out, packedTable.size());
    out.append(packedTable.begin(), packedTable.end());
    for (auto& thing : things) out += thing.bytes;
    return out;
}

std::unique_ptr<BundleFile> BundleFile::Open(const std::string& path) {
    std::unique_ptr<BundleFile> file(new BundleFile);
    int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts {};
    if (descriptor < 0 || fstat(descriptor, &facts) != 0 || facts.st_size == 0) {
        if (descriptor >= 0) close(descriptor);
        throw ReadError("can't read " + path);
    }
    // Mapped, not read: the device keeps in memory only what is in use.
    void* mapped = mmap(nullptr, facts.st_size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    close(descriptor);
    if (mapped == MAP_FAILED) throw ReadError("can't read " + path);
    // Set before the table is read, so that the destructor unmaps the file if that throws.
    file->_mapped = mapped;
    file->_all = {static_cast<const std::uint8_t*>(mapped), std::size_t(facts.st_size)};
    file->ReadTable();
    return file;
}

std::unique_ptr<BundleFile> BundleFile::Read(std::string bytes) {
    std::unique_ptr<BundleFile> file(new BundleFile);
    // Moved in before the view is taken, as a short string may keep its bytes inside the object,
    // and moving it afterwards would leave the view behind.
    file->_held = std::move(bytes);
    file->_all = {reinterpret_cast<const std::uint8_t*>(file->_held.data()), file->_held.size()};
    file->ReadTable();
    return file;
}

BundleFile::~BundleFile() {
    if (_mapped) munmap(_mapped, _all.size());
}

void BundleFile::ReadTable() {
    if (_all.size() < headLength || std::memcmp(_all.data(), mark, markLength) != 0)
        throw ReadError("this is no bundle");
    std::size_t length = GetLength(_all.subspan(markLength)), at = headLength;
    // Compared with what is left, as adding a huge length to the offset could wrap round and pass.
    if (length > _all.size() - at) throw ReadError("the bundle's table is cut off");
    try {
        Json table = FromCbor(_all.subspan(at, length));
        at += length;
        for (auto& row : table) {
            std::size_t size = row.at(2);
            if (size > _all.size() - at) throw ReadError("the bundle is cut off");
            _entries.push_back({row.at(0), row.at(1), row.at(3), _all.subspan(at, size)});
            at += size;
        }
    } catch (const Json::exception& error) {
        throw ReadError(std::string("the bundle's table is damaged: ") + error.what());
    }
}

Json BundleFile::Entry::Document() const {
    // An entry of 100 bytes may claim at most 111099 plain bytes by the test below; one too short
    // to hold a length counts as 0 and fails there too.
    std::uint64_t length = bytes.size() < 8 ? 0 : GetLength(bytes);
    // Zlib packs a thousandfold at most, which keeps a damaged length from asking for all memory.
    if (length == 0 || length / 1100 > bytes.size()) throw ReadError("damaged");
    std::vector<std::uint8_t> plain(length);
    uLongf got = length;
    // Longer contents don't fit and fail in zlib; shorter ones are caught by comparing the length.
    if (uncompress(plain.data(), &got, bytes.data() + 8, bytes.size() - 8) != Z_OK || got != length)
        throw ReadError("damaged");
    try {
        return FromCbor(plain);
    } catch (const Json::exception& error) {
        throw ReadError(error.what());
    }
}

}
