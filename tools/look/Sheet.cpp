/*
 * Chooses the screens on which something is looked at, and lays saved pictures side by side on one
 * sheet. Add keeps file names; Save reads the files, so they must still exist by then. It shrinks
 * each one, gives it a place counted from the top left, and copies them all once the size of the
 * sheet is known.
 */
#include "tools/look/Sheet.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/drawing/Picture.h"
#include "tools/look/Child.h"

using namespace Engine;
namespace fs = std::filesystem;

std::vector<Form> Form::All(bool uprightToo) {
    auto usual = Child::UsualScreen();
    const char* wanted = std::getenv("SCREEN");
    bool all = wanted && std::string_view(wanted) == "all";
    // With SCREEN unset or "all" this is 720 by 1600; any other value gives the usual screen with
    // its sides swapped.
    Form upright{"-upright", all || !wanted ? Int2(720, 1600) : Int2(usual.y, usual.x)};
    if (all) return {{"", usual}, {"-tablet", {1024, 768}}, upright};
    if (uprightToo) return {{"", usual}, upright};
    return {{"", usual}};
}

namespace {

constexpr int width = 1920, gap = 8;

Picture Open(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    std::vector<char> bytes{std::istreambuf_iterator<char>(stream), {}};
    return Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
}

/// Each pixel is the middle of those that it stands for.
Picture Shrink(const Picture& large, float scale) {
    Int2 size = Int2(Vec2(large.Size()) * scale);
    Picture small(size);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            // At a scale of 0.25, pixel 1 stands for columns 4 to 7. The scale must stay at or
            // below 1, or a box may hold no pixel to divide by.
            Int2 from = Int2(Vec2(x, y) / scale), to = glm::min(Int2(Vec2(x + 1, y + 1) / scale), large.Size());
            Vec4 sum(0);
            for (int v = from.y; v < to.y; ++v)
                for (int u = from.x; u < to.x; ++u) {
                    auto colour = large.At(u, v);
                    // The fourth part counts the pixels; their own alpha is left out, and the
                    // result is opaque.
                    sum += Vec4(colour.r, colour.g, colour.b, 1);
                }
            small.Set(x, y, {sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, 1});
        }
    return small;
}

}

void Sheet::Add(const std::string& picture) {
    // A picture taken again moves to the end of the order.
    std::erase(_pictures, picture);
    _pictures.push_back(picture);
}

void Sheet::Save(const std::string& file) const {
    if (_pictures.size() < 2) return;
    struct Placed {
        Picture picture;
        Int2 at;
    };
    std::vector<Placed> all;
    Int2 at{0}, last{0};
    int high = 0, widest = 0;
    for (auto& name : _pictures) {
        auto picture = Open(name);
        auto size = picture.Size();
        // Four lying ones fill a row, and six upright ones.
        auto small = Shrink(picture, (float(width) / (size.x > size.y ? 4 : 6) - gap) / float(size.x));
        // A lying picture becomes about 472 wide, so a fifth would start at 1920 and opens a new
        // row. The old height must be used before it is set to 0.
        if (at.x > 0 && (size != last || at.x + small.Size().x > width)) at = {0, at.y + high + gap}, high = 0;
        last = size;
        high = std::max(high, small.Size().y);
        all.push_back({std::move(small), at});
        at.x += all.back().picture.Size().x + gap;
        widest = std::max(widest, at.x - gap);
    }
    Picture sheet({widest, at.y + high}, {1, 1, 1, 1});
    // Pictures count from below.
    for (auto& [picture, place] : all)
        for (int y = 0; y < picture.Size().y; ++y)
            std::copy_n(picture.Row(y), picture.Size().x * 4, sheet.Row(sheet.Size().y - place.y - picture.Size().y + y) + place.x * 4);
    sheet.Save(file);
    std::printf("%s shows %zu pictures, from %s to %s\n", file.c_str(), _pictures.size(), fs::path(_pictures.front()).stem().c_str(), fs::path(_pictures.back()).stem().c_str());
}
