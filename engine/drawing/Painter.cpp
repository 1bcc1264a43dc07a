/*
 * Gathers what callers paint as corners, triangle indices and plate looks, groups them into steps
 * that one draw call each can handle, and sends them to the device late. Alongside, each call
 * leaves a stroke, its pixel area and a fingerprint, and comparing these with the strokes of the
 * last picture tells which part of the target needs new paint. A picture runs from Begin over the
 * painting calls and perhaps WouldRepeat to End or Drop; pieces standing in a scene use Mark,
 * PaintInScene and then Drop instead. The methods share one Work, whose lists stay filled until
 * Clear empties them.
 */
#include "engine/drawing/Painter.h"

#include "engine/drawing/Fingerprint.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/InterfaceShaders.h"
#include "engine/drawing/Screen.h"

namespace Engine {

namespace {

using Bytes = std::array<std::uint8_t, 4>;

/// A colour as the shaders take it: multiplied by its alpha.
Bytes Pack(Colour c, float opacity) {
    // The half added makes the cut to a whole number round to the nearest: 0.5 gives 127.5 + 0.5 =
    // 128. Clamping comes first because a float outside the byte's range has no defined
    // conversion.
    auto byte = [](float part) { return std::uint8_t(glm::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    c.a *= opacity;
    return {byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)};
}

struct Vertex {
    // Kept with its w, undivided, so that planes seen in perspective are interpolated properly.
    Vec4 at;
    /// In the texture, or from the plate's centre.
    Vec2 place;
    Bytes colour;
    /// Its texture among those of the step, and eight times the plate's number.
    float kind;
};
// Values of a corner's kind: 0 to 3 name a texture slot of the step, 4 none, 5 a plate. All stay
// below 8, so a plate's number fits on top as a multiple of 8: plate 3 gives 5 + 24 = 29.
constexpr int mostTextures = 4, noTexture = 4, isPlate = 5;

/// What a plate looks like, as InterfaceShaders.h reads it from a texture.
struct Look {
    // The order of the fields is the layout of the texels, four floats each: half, radius and lip
    // fill the first, rim to shadowDown the second, the softness the third, and the six colours
    // the rest. Moving a field means changing the shader too.
    Vec2 half;
    float radius, lip;
    float rim, frame, ring, shadowDown;
    Vec4 shadowSoftness;
    Vec4 top, base, lipColour, frameColour, ringColour, shadowColour;
    static constexpr int texels = 9, inARow = 64;
};
// The looks are uploaded and fingerprinted as raw memory, so there must be no padding between the
// fields.
static_assert(sizeof(Look) == Look::texels * sizeof(Vec4));

// A rectangle in whole pixels, counted from the lower left as glScissor does. Cutting boxes that
// don't meet gives a negative width or height, which counts as empty and stays so under further
// cuts.
struct Box {
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Box&) const = default;
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    Box Cut(const Box& by) const {
        int left = std::max(x, by.x), low = std::max(y, by.y);
        return {left, low, std::min(x + width, by.x + by.width) - left, std::min(y + height, by.y + by.height) - low};
    }
    Box With(const Box& other) const {
        // An empty box must not take part, or its position, often 0, 0, would stretch the result
        // to the target's corner.
        if (IsEmpty()) return other;
        if (other.IsEmpty()) return *this;
        int left = std::min(x, other.x), low = std::min(y, other.y);
        return {left, low, std::max(x + width, other.x + other.width) - left, std::max(y + height, other.y + other.height) - low};
    }
};

// Set as uniforms before a draw call, so a change of it forces a new step.
struct Effect {
    Vec4 tint{1};
    float grey = 0;
    bool operator==(const Effect&) const = default;
};

}

/// What is to be painted, gathered until it is sent to the device in one go.
struct Painter::Work {
    // One draw call: `count` indices from `first` on, with the textures, clip and effect that they
    // share. Texture slots fill from the front, and the references keep the textures alive until
    // the call is made.
    struct Step {
        std::array<AssetRef<Texture>, mostTextures> textures;
        Box clip;
        Effect effect;
        std::uint32_t first, count;
    };
    /// What one call paints: where it shows, and by what one can tell whether it is the same again.
    struct Stroke {
        Box area;
        // Fingerprint of the corners, the indices or look, the effect, the clip and the texture.
        std::uint64_t print;
        bool operator==(const Stroke&) const = default;
    };

    Gl::Program program{"for the interface", Shaders::interfaceVertex, Shaders::interfaceFragment};
    Gl::Program blur{"for the ground behind panels", Shaders::blurVertex, Shaders::blurFragment};
    int tint = program.At("tint"), grey = program.At("grey");
    Gl::Stream stream;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Look> plates;
    /// Holds the plates' looks for the shader.
    unsigned looks = 0;
    int looksHeight = 0;
    std::vector<Step> steps;
    std::vector<Stroke> strokes;
    std::vector<Box> clips;
    Effect effect;
    Mat4 toView{1};
    Int2 size{1};
    // Emptied when it is called, so while it is set nothing of this picture has reached the
    // target.
    std::function<void()> prepare;
    /// What the target shows since the last end, and its size: 0 when something was painted before that end.
    std::vector<Stroke> shown;
    Int2 shownSize{0};
    /// The part of the target that is no longer as it was, when the rest can stay.
    std::optional<Box> changed;
    /// Whether something of the present picture was painted before its end.
    bool begun = false, hidesAll = false, marked = false, sent = false;
    // Weak, so that the copy goes when its user lets go of it; it is kept merely to recognise it
    // in Picture.
    std::weak_ptr<Engine::Texture> blurred;

    // Sampler numbers belong to the program and are set once: pictures on units 0 to 3, looks on
    // unit 4. glUniform1i acts on the program in use, hence Use before it.
    Work() {
        stream.Make<Vertex>({{4, GL_FLOAT, offsetof(Vertex, at)},
                             {2, GL_FLOAT, offsetof(Vertex, place)},
                             {4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour)},
                             {1, GL_FLOAT, offsetof(Vertex, kind)}});
        program.Use();
        constexpr const char* names[] = {"picture0", "picture1", "picture2", "picture3", "looks"};
        for (int i = 0; i < 5; ++i) glUniform1i(program.At(names[i]), i);
    }
    ~Work() { glDeleteTextures(1, &looks); }

    // The last clip is enough, since PushClip has already cut it with those below.
    Box Clip() const { return clips.empty() ? Box{0, 0, size.x, size.y} : clips.back(); }

    /// Adds so many indices to the last step, or begins a new one when it can't draw them too. Returns the texture's
    /// place in it.
    int Extend(const AssetRef<Texture>& texture, std::size_t count) {
        // Must be called before the indices themselves are appended, because a new step takes the
        // present number of indices as its start.
        Box clip = Clip();
        // Finds the texture's slot or takes the first free one, and gives -1 when four others hold
        // them all. With A and B in place, B gives 1, and C is stored and gives 2.
        auto place = [&] {
            if (!texture) return noTexture;
            auto& list = steps.back().textures;
            for (int i = 0; i < mostTextures; ++i) {
                if (!list[i]) list[i] = texture;
                if (list[i] == texture) return i;
            }
            return -1;
        };
        // Taking the mark back here makes the first call after Mark open a new step, so that no
        // step reaches across a mark.
        bool fits = !steps.empty() && !std::exchange(marked, false) && steps.back().clip == clip &&
                    steps.back().effect == effect;
        int found = fits ? place() : -1;
        if (found < 0) {
            steps.push_back({{}, clip, effect, std::uint32_t(indices.size()), 0});
            found = place();
        }
        steps.back().count += std::uint32_t(count);
        return found;
    }

    void SendLooks() {
        if (plates.empty()) return;
        // Rounded up to full rows and padded, as the upload below reads whole rows: 65 plates make
        // 2 rows and 128 looks.
        int rows = (int(plates.size()) + Look::inARow - 1) / Look::inARow;
        plates.resize(std::size_t(rows) * Look::inARow);
        constexpr int width = Look::inARow * Look::texels;
        glActiveTexture(GL_TEXTURE4);
        // The texture is replaced only when it is too low, so it grows to the largest need and
        // then stays. Nearest filtering keeps the numbers of neighbouring texels from being mixed.
        if (rows > looksHeight) {
            glDeleteTextures(1, &looks);
            looks = Gl::MakeTexture({width, looksHeight = rows}, GL_RGBA32F, GL_RGBA, GL_FLOAT);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        }
        glBindTexture(GL_TEXTURE_2D, looks);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, rows, GL_RGBA, GL_FLOAT, plates.data());
        glActiveTexture(GL_TEXTURE0);
    }

    /// Whether this rectangle covers the whole target.
    bool Covers(const Rect& area) const {
        if (!clips.empty()) return false;
        // Then each corner lies beyond one of the target's.
        constexpr float nearly = 1e-4f;
        int beyond = 0;
        for (Vec2 corner : {Vec2(area.x, area.y), Vec2(area.Right(), area.y), Vec2(area.x, area.Top()), Vec2(area.Right(), area.Top())}) {
            Vec4 at = toView * Vec4(corner, 0, 1);
            if (at.w <= 0 || std::min(std::abs(at.x), std::abs(at.y)) < at.w * (1 - nearly)) return false;
            // One bit for each quarter of the view: a corner at the upper right sets bit 3, at the
            // lower left bit 0. The sum is 15 only if the four corners lie in four different
            // quarters, so quarter turns and mirroring pass as well.
            beyond |= 1 << ((at.x > 0) + 2 * (at.y > 0));
        }
        return beyond == 15;
    }

    /// Forgets what waits below something that hides it all.
    void Hide() {
        Clear();
        hidesAll = true;
    }

    /// The pixels that these corners reach, of those that are painted on now.
    Box AreaOf(std::span<const Vertex> corners) const {
        Vec2 low(1e9f), high(-1e9f);
        for (auto& corner : corners) {
            // Behind the eye the division would put the point on the wrong side, so the whole clip
            // is assumed to be reached.
            if (corner.at.w <= 0) return Clip();
            Vec2 pixel = (Vec2(corner.at) / corner.at.w * 0.5f + 0.5f) * Vec2(size);
            low = glm::min(low, pixel), high = glm::max(high, pixel);
        }
        // Far points are limited before they become integers, since a float too large for an int
        // has no defined conversion. Floor and ceil then widen the box to whole pixels.
        constexpr float far = 1e5f;
        Int2 from = glm::floor(glm::clamp(low, -far, far)), to = glm::ceil(glm::clamp(high, -far, far));
        return Box{from.x, from.y, to.x - from.x, to.y - from.y}.Cut(Clip());
    }

    /// Takes the corners from `first` on as a stroke, or drops them when nobody would see them.
    bool AddStroke(std::uint32_t first, const Engine::Texture* texture, const void* more, std::size_t bytes) {
        std::span<const Vertex> corners = std::span(vertices).subspan(first);
        Box area = AreaOf(corners);
        // On false the corners are gone again, so the caller must add no indices, plate or step
        // for them.
        if (area.IsEmpty()) return vertices.resize(first), false;
        Fingerprint print;
        // The kind is left out: it depends on slots and on plates painted earlier, and would make
        // an unchanged stroke look new.
        for (auto& corner : corners) print.Add(corner.at), print.Add(corner.place), print.Add(corner.colour);
        print.Add(more, bytes);
        print.Add(effect), print.Add(Clip()), print.Add(texture);
        // The same texture with new contents must count as a change, which its address alone
        // wouldn't show.
        if (texture) print.Add(texture->Revision());
        strokes.push_back({area, print.Value()});
        return true;
    }

    /// Where the new picture differs from the one that is shown.
    Box Difference() const {
        // After a picture that was partly painted early, shownSize is 0, so the whole target
        // counts as changed.
        if (size != shownSize) return {0, 0, size.x, size.y};
        std::span<const Stroke> now = strokes, before = shown;
        // Equal strokes are stripped from both ends, so one that was put in or taken out doesn't
        // make all later ones differ: A B C becoming A X B C leaves X alone.
        while (!now.empty() && !before.empty() && now.back() == before.back())
            now = now.first(now.size() - 1), before = before.first(before.size() - 1);
        while (!now.empty() && !before.empty() && now.front() == before.front()) now = now.subspan(1), before = before.subspan(1);
        // With equal numbers left, strokes are compared in pairs; otherwise they have no partners
        // and all that remain count. Old areas are joined in as well as new ones, because what has
        // vanished must be painted over.
        bool isSameList = now.size() == before.size();
        Box all;
        for (std::size_t i = 0; i < std::max(now.size(), before.size()); ++i) {
            if (isSameList && now[i] == before[i]) continue;
            if (i < now.size()) all = all.With(now[i].area);
            if (i < before.size()) all = all.With(before[i].area);
        }
        return all;
    }

    // The steps' ranges are included, so the same strokes divided differently by marks give
    // another value.
    std::uint64_t Print() const {
        Fingerprint print;
        print.Add(size);
        for (auto& stroke : strokes) print.Add(stroke.print);
        for (auto& step : steps) print.Add(step.first), print.Add(step.count);
        return print.Value();
    }

    void Clear() {
        // The next Run must upload anew. `shown` is left alone, as it describes the target and not
        // what waits.
        sent = false;
        steps.clear(), strokes.clear(), vertices.clear(), indices.clear(), plates.clear();
    }

    /// Only on that part of the target, if any is named.
    void Paint(const std::optional<Box>& part = {}) {
        begun = true;
        // The scissor is set before `prepare` so that its clearing and drawing stay within the
        // part too; pixels outside keep the last picture.
        if (part) glEnable(GL_SCISSOR_TEST), glScissor(part->x, part->y, part->width, part->height);
        // Emptied before it is called, so it runs at most once after each Begin.
        if (prepare) std::exchange(prepare, nullptr)();
        glDisable(GL_SCISSOR_TEST);
        if (steps.empty()) return;
        if (part)
            for (auto& step : steps) step.clip = step.clip.Cut(*part);
        // Switched off here and not in Run, so that PaintInScene can still be hidden by the
        // scene's depth.
        glDisable(GL_DEPTH_TEST);
        Run(steps, {0, 0});
        Clear();
    }

    void Run(std::span<const Step> some, Int2 corner) {
        // Textures may be sent to the device here, which must not disturb what is drawn.
        for (auto& step : some)
            for (auto& texture : step.textures)
                if (texture) texture->Handle();
        // Uploaded once for all runs until Clear, so several PaintInScene calls share one upload.
        if (!std::exchange(sent, true)) SendLooks(), stream.Fill(vertices, indices);
        stream.Use();
        program.Use();
        glActiveTexture(GL_TEXTURE4);
        glBindTexture(GL_TEXTURE_2D, looks);
        glDisable(GL_CULL_FACE);
        glEnable(GL_BLEND);
        // The colours are already multiplied by their alpha, so the source counts fully.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glEnable(GL_SCISSOR_TEST);
        for (auto& step : some) {
            // glScissor refuses negative sizes, which an empty clip may have.
            if (step.clip.IsEmpty()) continue;
            for (int i = 0; i < mostTextures; ++i)
                if (step.textures[i]) {
                    glActiveTexture(GLenum(GL_TEXTURE0 + i));
                    glBindTexture(GL_TEXTURE_2D, step.textures[i]->Handle());
                }
            glUniform4fv(tint, 1, &step.effect.tint.x);
            glUniform1f(grey, step.effect.grey);
            glScissor(corner.x + step.clip.x, corner.y + step.clip.y, step.clip.width, step.clip.height);
            // The offset is in bytes, at 4 for an index.
            glDrawElements(GL_TRIANGLES, int(step.count), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(std::size_t(step.first) * 4));
        }
        glActiveTexture(GL_TEXTURE0);
        glDisable(GL_SCISSOR_TEST);
        glDisable(GL_BLEND);
        glBindVertexArray(0);
    }
};

Painter::Painter() {
    // Has to come first: making Work already builds programs and sets uniforms, which needs the
    // device.
    Screen::Now().Ready();
    _work = std::make_unique<Work>();
}

Painter::~Painter() = default;

// Resets the state of painting but not the lists; End or Drop must have emptied those. SetUnits
// comes last because it reads the new size.
void Painter::Begin(Int2 size, std::function<void()> prepare) {
    _work->size = size;
    _work->prepare = std::move(prepare);
    _work->begun = _work->hidesAll = false;
    _work->changed.reset();
    _work->clips.clear();
    _work->effect = {};
    _opacity = 1;
    SetUnits(Mat4(1));
}

bool Painter::HidesAll() const { return _work->hidesAll; }

/// Who asks has left everything below as it was: then the end paints only where something is new.
bool Painter::WouldRepeat() const {
    if (_work->begun) return false;
    _work->changed = _work->Difference();
    return _work->changed->IsEmpty();
}

void Painter::End() {
    auto& work = *_work;
    auto part = work.changed && !work.changed->IsEmpty() ? work.changed : std::nullopt;
    // Both lines must precede Paint, which sets `begun` and clears the strokes. If something was
    // painted early, its strokes are already lost and the list is incomplete, so size 0 keeps it
    // from being compared.
    work.shownSize = work.begun ? Int2(0) : work.size;
    work.shown = std::exchange(work.strokes, {});
    work.Paint(part);
}

void Painter::Drop() { _work->Clear(); }

// Gives the number of steps so far, which serves as a bound for PaintInScene.
std::size_t Painter::Mark() {
    _work->marked = true;
    return _work->steps.size();
}

// Paints the steps from `from` up to but without `to`, and leaves them waiting, so they can be
// painted again until Drop.
void Painter::PaintInScene(std::size_t from, std::size_t to, Int2 corner) {
    // A little nearer than the wall that it hangs on.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1, -8);
    _work->Run(std::span(_work->steps).subspan(from, to - from), corner);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

std::uint64_t Painter::Print() const { return _work->Print(); }

void Painter::SetUnits(const Mat4& toPixels) {
    Vec2 size = _work->size;
    Mat4 view(1);
    // Takes 0 to size onto -1 to 1: in a width of 800, x = 400 becomes 400 * 2 / 800 - 1 = 0.
    // Depth is flattened to 0, so that a turned piece isn't cut off by the near or far plane.
    view[0][0] = 2 / size.x, view[1][1] = 2 / size.y, view[3] = {-1, -1, 0, 1};
    view[2][2] = 0;
    _work->toView = view * toPixels;
}

void Painter::SetUnitsInView(const Mat4& toView) { _work->toView = toView; }
const Mat4& Painter::View() const { return _work->toView; }

Vec2 Painter::PixelOf(Vec2 point) const {
    Vec4 seen = _work->toView * Vec4(point, 0, 1);
    // The lower bound on w avoids a division by zero for points level with the eye or behind it.
    return (Vec2(seen) / std::max(seen.w, 1e-5f) * 0.5f + 0.5f) * Vec2(_work->size);
}

// A turned area is clipped to the upright box round its corners, as the scissor knows no other
// shape. Edges are rounded to the nearest pixel, so two areas that share an edge at 10.4 both end
// at 10. An empty result is pushed too, so that each PopClip finds its partner.
void Painter::PushClip(const Rect& area) {
    Vec2 low(1e9f), high(-1e9f), size = _work->size;
    for (Vec2 corner : {Vec2(area.x, area.y), Vec2(area.Right(), area.y), Vec2(area.x, area.Top()),
                        Vec2(area.Right(), area.Top())}) {
        Vec2 pixel = PixelOf(corner);
        low = glm::min(low, pixel), high = glm::max(high, pixel);
    }
    Int2 from = glm::round(glm::clamp(low, Vec2(0), size)), to = glm::round(glm::clamp(high, Vec2(0), size));
    _work->clips.push_back(Box{from.x, from.y, to.x - from.x, to.y - from.y}.Cut(_work->Clip()));
}

void Painter::PopClip() {
    if (!_work->clips.empty()) _work->clips.pop_back();
}

void Painter::SetMaterial(const AssetRef<Material>& material) {
    _work->effect = {};
    if (!material) return;
    Colour tint = material->ColourOf("_Color");
    // The fourth part of the tint carries the brightness; the alpha of the material's colour is
    // not used.
    _work->effect = {{tint.r, tint.g, tint.b, material->Number("_BrightnessAmount", 1)},
                     material->Number("_EffectAmount")};
}

void Painter::Triangles(const AssetRef<Texture>& texture, std::span<const PaintVertex> vertices,
                        std::span<const std::uint32_t> indices) {
    if (vertices.empty() || indices.empty()) return;
    auto& work = *_work;
    // The caller's indices count from 0 for each call, so they are shifted by the corners that
    // already wait.
    auto first = std::uint32_t(work.vertices.size());
    for (auto& v : vertices)
        work.vertices.push_back({work.toView * Vec4(v.at, 0, 1), v.uv, Pack(v.colour, _opacity), 0});
    if (!work.AddStroke(first, texture.get(), indices.data(), indices.size_bytes())) return;
    // The slot is known only now, so the corners get their kind afterwards. A stroke that was
    // dropped never gets here and takes no slot.
    auto kind = float(work.Extend(texture, indices.size()));
    for (auto& vertex : std::span(work.vertices).subspan(first)) vertex.kind = kind;
    for (std::uint32_t index : indices) work.indices.push_back(first + index);
}

void Painter::Picture(const AssetRef<Texture>& texture, const Rect& area, Colour tint, const Rect& part) {
    PaintVertex corners[] = {{{area.x, area.y}, {part.x, part.y}, tint},
                             {{area.Right(), area.y}, {part.Right(), part.y}, tint},
                             {{area.Right(), area.Top()}, {part.Right(), part.Top()}, tint},
                             {{area.x, area.Top()}, {part.x, part.Top()}, tint}};
    // Two things count as opaque: the blurred copy, and a plain colour as long as nothing has been
    // painted yet. If one covers the target at full alpha, what waits below is forgotten before
    // its own corners are added.
    bool isOpaque = texture ? texture == _work->blurred.lock() : _work->prepare != nullptr;
    if (isOpaque && tint.a * _opacity >= 1 && _work->Covers(area)) _work->Hide();
    constexpr std::uint32_t order[] = {0, 1, 2, 0, 2, 3};
    Triangles(texture, corners, order);
}

void Painter::Picture(const Sprite& sprite, const Rect& area, Colour tint, float borderScale) {
    Rect part = sprite.Coordinates();
    if (sprite.border == Vec4(0)) return Picture(sprite.texture, area, tint, part);
    // Four lines each way; the borders shrink together where there is too little room.
    Vec4 texels = sprite.border / Vec4(sprite.texture->Size(), sprite.texture->Size());
    // Left, lower, right and upper border, in this order. If they need more than the area has,
    // both sides shrink by the same factor: 20 and 40 in a width of 30 become 10 and 20, with
    // nothing between them.
    Vec4 edge = sprite.border * borderScale;
    float sides = edge.x + edge.z, ends = edge.y + edge.w;
    if (sides > area.width) edge.x *= area.width / sides, edge.z *= area.width / sides;
    if (ends > area.height) edge.y *= area.height / ends, edge.w *= area.height / ends;
    float x[] = {area.x, area.x + edge.x, area.Right() - edge.z, area.Right()};
    float y[] = {area.y, area.y + edge.y, area.Top() - edge.w, area.Top()};
    float u[] = {part.x, part.x + texels.x, part.Right() - texels.z, part.Right()};
    float v[] = {part.y, part.y + texels.y, part.Top() - texels.w, part.Top()};
    std::array<PaintVertex, 16> vertices;
    std::vector<std::uint32_t> order;
    for (std::uint32_t row = 0; row < 4; ++row)
        for (std::uint32_t column = 0; column < 4; ++column) {
            std::uint32_t i = row * 4 + column;
            vertices[i] = {{x[column], y[row]}, {u[column], v[row]}, tint};
            // Two triangles for each of the nine fields; the corner above i is i + 4, so the first
            // field uses 0, 1, 5 and 4.
            if (row < 3 && column < 3) order.insert(order.end(), {i, i + 1, i + 5, i, i + 5, i + 4});
        }
    Triangles(sprite.texture, vertices, order);
}

void Painter::Plain(const Rect& area, Colour colour) { Picture(nullptr, area, colour); }

namespace {
/// A rectangle of a plate through which nothing shines; empty when it has none.
Rect OpaqueFace(const Rect& area, const PlateStyle& style) {
    if (style.top.a < 1 || style.base.a < 1) return {};
    // A round corner comes no nearer than 1 - 0.707, about 0.293 of its radius, to both edges on
    // its diagonal, so an inset of 0.3 clears it: 7.2 for a radius of 24. A frame that shines
    // through is left out as well.
    float edge = std::max(0.3f * style.radius, style.frameColour.a < 1 ? style.frame : 0);
    return {area.x + edge, area.y + style.lip + edge, area.width - 2 * edge, area.height - style.lip - 2 * edge};
}
}

void Painter::Plate(const Rect& area, const PlateStyle& style) {
    if (area.width <= 0 || area.height <= 0) return;
    auto& work = *_work;
    Vec2 half = area.Size() * 0.5f, centre = area.Centre();
    bool shaded = style.shadow.a > 0;
    // How far the drawn rectangle reaches past the plate, with one unit to spare. The shadow is
    // shifted down, so the lower side may need more: softness 10, down 6 and ring 2 give 11 around
    // and 17 below.
    float around = std::max(style.ring, shaded ? style.shadowSoftness : 0) + 1;
    float below = std::max(around, shaded ? style.shadowSoftness + style.shadowDown + 1 : 0);
    auto colour = [&](Colour c) {
        c.a *= _opacity;
        return Vec4(c.r * c.a, c.g * c.a, c.b * c.a, c.a);
    };
    // Must happen before the numbers of corners and plates are read, because Hide empties both
    // lists.
    if (work.prepare && _opacity >= 1 && work.Covers(OpaqueFace(area, style))) work.Hide();
    auto first = std::uint32_t(work.vertices.size());
    auto kind = float(isPlate + 8 * work.plates.size());
    for (Vec2 corner : {Vec2(-half.x - around, -half.y - below), Vec2(half.x + around, -half.y - below),
                        Vec2(half.x + around, half.y + around), Vec2(-half.x - around, half.y + around)})
        work.vertices.push_back({work.toView * Vec4(centre + corner, 0, 1), corner, Bytes{}, kind});
    // In the order of Look's fields. Opacity goes into the colours here, as the corners carry none
    // for a plate, and so it reaches the fingerprint too.
    Look look{half, style.radius, style.lip, style.rim, style.frame, style.ring, style.shadowDown,
              Vec4(style.shadowSoftness), colour(style.top), colour(style.base), colour(style.lipColour),
              colour(style.frameColour), colour(style.ringColour), colour(style.shadow)};
    if (!work.AddStroke(first, nullptr, &look, sizeof look)) return;
    // Added only once the stroke is kept, so that its place in the list is the number already
    // written into the corners.
    work.plates.push_back(look);
    // Without a texture it takes no slot and fits into any step with the same clip and effect,
    // between pictures and letters.
    work.Extend(nullptr, 6);
    for (std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) work.indices.push_back(first + index);
}

std::shared_ptr<Texture> Painter::BlurredCopy() {
    auto& work = *_work;
    // What waits must be on the target before it can be copied. This also leaves the scissor test
    // off, which would otherwise limit the blits.
    work.Paint();
    Gl::ReturnToTarget back;
    int from = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &from);
    // Halved twice, so that no pixel is passed over.
    Int2 sizes[] = {work.size, glm::max(work.size / 2, 1), glm::max(work.size / 4, 1)};
    std::shared_ptr<Texture> copies[3];
    Gl::Surface surfaces[3];
    for (int i = 0; i < 3; ++i) {
        // The first has half the size, the other two a quarter each, to be blurred to and fro.
        copies[i] = Texture::Make(Engine::Picture(sizes[std::min(i + 1, 2)]), false);
        surfaces[i].Make(copies[i]->Size(), copies[i]->Handle());
    }
    for (int i = 0; i < 2; ++i) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, i == 0 ? unsigned(from) : surfaces[0].Handle());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, surfaces[i].Handle());
        glBlitFramebuffer(0, 0, sizes[i].x, sizes[i].y, 0, 0, sizes[i + 1].x, sizes[i + 1].y,
                          GL_COLOR_BUFFER_BIT, GL_LINEAR);
    }
    work.blur.Use();
    glDisable(GL_BLEND);
    work.stream.Use();
    // Even passes blur across from copy 1 into 2, odd ones upwards from 2 into 1, so the number of
    // passes must be even for the result to end in copy 1. Each pair spreads wider, by 1, 1.7 and
    // 2.8 texels.
    for (int pass = 0; pass < 6; ++pass) {
        int source = pass % 2 ? 2 : 1;
        surfaces[3 - source].Use();
        glBindTexture(GL_TEXTURE_2D, copies[source]->Handle());
        Vec2 step = (pass < 2 ? 1.0f : pass < 4 ? 1.7f : 2.8f) / Vec2(sizes[2]);
        glUniform2f(work.blur.At("along"), source == 1 ? step.x : 0, source == 1 ? 0 : step.y);
        // Only in the last pass, or the whitening would add up.
        glUniform1f(work.blur.At("white"), pass == 5 ? 0.16f : 0);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    glBindVertexArray(0);
    work.blurred = copies[1];
    return copies[1];
}

}
