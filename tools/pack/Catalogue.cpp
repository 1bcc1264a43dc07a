/*
 * Searches the emoji and the free sounds for a word and prints the names that contain it. The
 * pictures found are also drawn into a grid by Put and saved as one sheet, while sounds are listed
 * with their files, even when no picture fits.
 */
#include "tools/pack/Catalogue.h"

#include <filesystem>
#include <iostream>

#include "engine/drawing/Picture.h"
#include "tools/pack/Media.h"
#include "tools/pack/Sounds.h"
#include "tools/pack/Sources.h"

namespace Pack {

using namespace Engine;

namespace {
constexpr int across = 8, side = 128, gap = 12;

void Put(const Picture& picture, Int2 corner, Picture& sheet) {
    // Width and height are scaled apart, so a picture that is not square is stretched. From one
    // 512 wide, x = 10 takes column 40.
    Vec2 scale = Vec2(picture.Size()) / float(side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            auto colour = picture.At(int(float(x) * scale.x), int(float(y) * scale.y)), ground = sheet.At(corner.x + x, corner.y + y);
            auto mix = [&](float over, float under) { return std::lerp(under, over, colour.a); };
            sheet.Set(corner.x + x, corner.y + y, {mix(colour.r, ground.r), mix(colour.g, ground.g), mix(colour.b, ground.b), 1});
        }
}
}

void Find(const std::string& word, const std::string& sheet) {
    std::vector<std::pair<std::string, std::string>> pictures;
    for (auto& [name, file] : EmojiFiles("."))
        // The same in other skin colours tells nothing new.
        if (name.find(word) != name.npos && name.find(" + ") == name.npos) pictures.emplace_back(name, file);
    // Rounds up: nine pictures need (9 + 7) / 8 = 2 rows.
    int rows = (int(pictures.size()) + across - 1) / across;
    Picture all({across * (side + gap) + gap, std::max(rows, 1) * (side + gap) + gap}, {.75f, .82f, .9f, 1});
    for (int i = 0; i < int(pictures.size()); ++i) {
        auto& [name, file] = pictures[std::size_t(i)];
        auto bytes = ReadWhole(file);
        // Rows count from below, so the first one gets the greatest height: of nine pictures, the
        // first lies at 152 and the last at 12.
        Put(Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}),
            {gap + i % across * (side + gap), gap + (rows - 1 - i / across) * (side + gap)}, all);
        // The printed line breaks where the sheet does.
        std::cout << (i % across ? ", " : i ? "\n" : "") << "emoji/" << name;
    }
    if (!pictures.empty()) {
        std::filesystem::create_directories(std::filesystem::path(sheet).parent_path());
        all.Save(sheet);
        std::cout << "\n" << sheet << " shows them, row by row\n";
    }
    for (auto& [name, file] : FreeSamples())
        if (name.find(word) != name.npos) std::cout << "sound " << name << ": " << file << "\n";
}

}
