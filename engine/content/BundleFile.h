#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/describe/Kind.h"

namespace Engine {

/// A packed file of content: a table of what is in it, then the bytes of each. The packer writes it, the app
/// reads from it what it needs.
class BundleFile {
public:
    using Bytes = std::span<const std::uint8_t>;
    /// "scene", "template" and "data" are described by Json, and the options of data name its class; other kinds
    /// are files that a loader understands.
    struct Thing {
        std::string name, kind;
        Json options;
        std::string bytes;
        static Thing Of(std::string name, std::string kind, const Json& document);
    };
    static std::string Write(const std::vector<Thing>& things);

    /// Throws a ReadError for what is no whole bundle.
    static std::unique_ptr<BundleFile> Open(const std::string& path);
    static std::unique_ptr<BundleFile> Read(std::string bytes);
    ~BundleFile();

    struct Entry {
        std::string name, kind;
        Json options;
        Bytes bytes;
        Json Document() const;
    };
    const std::vector<Entry>& Entries() const { return _entries; }

private:
    BundleFile() = default;
    void ReadTable();

    Bytes _all;
    std::string _held;
    void* _mapped = nullptr;
    std::vector<Entry> _entries;
};

}
