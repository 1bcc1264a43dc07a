#pragma once
#include <optional>
#include <string>

#include "engine/content/BundleFile.h"
#include "tools/pack/Node.h"

namespace Pack {

/// The pictures that can be named as emoji/NAME, with their files. `from` is the content folder or one beside it.
std::map<std::string, std::string> EmojiFiles(const std::string& from);

/// Pictures, sounds and fonts: finds them, brings them into the app's form, and remembers the result between
/// runs, because that takes long.
class Media {
public:
    using Thing = Engine::BundleFile::Thing;

    /// `root` is the folder of all content, `cache` one of its own.
    Media(std::string root, std::string cache, Faults& faults);

    /// None, after a fault, when it can't be made. The thing still lacks its name.
    std::optional<Thing> Make(const std::string& kind, const Node& description);
    /// Makes sounds several at once, since they take longest; `Make` then finds them in the cache.
    void MakeAhead(const std::vector<const Node*>& sounds) const;
    /// From "fox face", "logo.png" or {from: panel.png, border: [20, 20, 20, 20]}.
    std::optional<Thing> Picture(const Node& description);

private:
    void CheckOption(const std::string& word, const Node& value);
    std::optional<Thing> Sound(const Node& description);
    std::optional<Thing> Font(const Node& description);
    /// The thing from the cache, or made now and put there. `source` is all that it depends on.
    std::optional<Thing> Remembered(const std::string& kind, const std::string& source, const Place& place,
                                    const std::function<Thing()>& make);
    /// A file beside the one that names it; empty when there is none.
    std::string Beside(const Node& name) const;
    std::string EmojiFile(const Node& name);

    std::string _root, _cache, _packages;
    Faults& _faults;
    /// English names of the emoji to their files.
    std::map<std::string, std::string> _emoji;
};

}
