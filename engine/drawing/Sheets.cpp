#include "engine/drawing/Sheets.h"

#include <map>
#include <string_view>

#include "engine/base/ProcessWide.h"

namespace Engine::Sheets {

namespace {

constexpr int side = 2048, largest = 320;
/// Round each picture its own edge goes on, so that neighbours stay out of its smaller copies.
constexpr int margin = 8;

/// The sheet being filled: in rows from the bottom, as high as their highest picture.
struct Sheet {
    std::weak_ptr<Texture> texture;
    Int2 next{0};
    int rowHeight = 0;
};
ProcessWide<Sheet> current;

/// Where a picture lies. Nothing is ever put over it, so that it can be used again while its sheet lasts.
struct Spot {
    std::weak_ptr<Texture> texture;
    Rect area;
};
/// By the sizes and contents of the pictures' files.
using Key = std::pair<std::size_t, std::size_t>;
ProcessWide<std::map<Key, Spot>> spots;

Key KeyOf(std::span<const std::uint8_t> file) {
    return {file.size(), std::hash<std::string_view>()({reinterpret_cast<const char*>(file.data()), file.size()})};
}

Picture WithMargin(const Picture& from) {
    Int2 size = from.Size();
    Picture wide(size + 2 * margin);
    for (int y = 0; y < wide.Size().y; ++y) {
        const auto* row = from.Row(std::clamp(y - margin, 0, size.y - 1));
        for (int x = 0; x < wide.Size().x; ++x)
            std::copy_n(row + std::clamp(x - margin, 0, size.x - 1) * 4, 4, wide.Row(y) + x * 4);
    }
    return wide;
}

}

Sprite Place(std::span<const std::uint8_t> file) {
    Int2 size = Picture::SizeOf(file);
    if (size.x > largest || size.y > largest) return Sprite(Texture::FromFile(file));
    Key key = KeyOf(file);
    if (auto spot = spots->find(key); spot != spots->end())
        if (auto texture = spot->second.texture.lock()) {
            Sprite sprite(texture);
            sprite.area = spot->second.area;
            return sprite;
        }
    Int2 room = size + 2 * margin;
    auto& sheet = *current;
    auto texture = sheet.texture.lock();
    if (texture && sheet.next.x + room.x > side) {
        sheet.next = {0, sheet.next.y + sheet.rowHeight};
        sheet.rowHeight = 0;
    }
    if (!texture || sheet.next.y + room.y > side) {
        texture = Texture::MakeEmpty({side, side});
        sheet = {texture};
        std::erase_if(*spots, [](const auto& spot) { return spot.second.texture.expired(); });
    }
    texture->UploadPacked(sheet.next, [packed = std::vector(file.begin(), file.end())] {
        return WithMargin(Picture::Decode(packed));
    });
    Sprite sprite(texture);
    sprite.area = {float(sheet.next.x + margin), float(sheet.next.y + margin), float(size.x), float(size.y)};
    (*spots)[key] = {texture, sprite.area};
    sheet.next.x += room.x;
    sheet.rowHeight = std::max(sheet.rowHeight, room.y);
    return sprite;
}

}
