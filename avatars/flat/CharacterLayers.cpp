/*
 * Holds two fixed tables that place each skin layer and each kind of clothes on the square. Each
 * is built by a lambda at the first call and then shared as a constant. The skin table is written
 * out for ordinary heads, and the entries for large foreheads are derived from it through
 * CharacterSkin::HairCategory, so both follow the same mapping that CharacterDownload uses for its
 * keys.
 */
#include "avatars/flat/CharacterLayers.h"

namespace Kelvex::GamesFramework::Characters {

using Engine::Vec2;

const std::map<SkinCategory, SkinLayerBox>& SkinLayer::Layers() {
    static const auto layers = [] {
        using enum SkinCategory;
        // Masks and overlays of the same hair share a position and a scale, so that they cover
        // each other exactly.
        constexpr Vec2 headFront{280, 876}, headBack{747, 148}, longFront{262, 605}, longBack{817, 605}, underside{765, 420};
        constexpr float head = 0.8f, longHair = 0.6f;
        constexpr bool mask = true, flipped = true;
        std::map<SkinCategory, SkinLayerBox> all{
            {Body, {{0, 0}, 1, 10}},
            {FaceExpression, {headFront, head, 3}},
            {HeadFront, {headFront, head, 4}},
            {HeadBack, {headBack, head, 7, false, flipped}},
            {HairShortFrontMask, {headFront, head, 2, mask}},
            {HairShortFrontOverlay, {headFront, head, 1}},
            {HairShortBackMask, {headBack, head, 6, mask, flipped}},
            {HairShortBackOverlay, {headBack, head, 5, false, flipped}},
            {HairShortFrontBackMask, {headFront, head, 12, mask}},
            {HairShortFrontBackOverlay, {headFront, head, 11}},
            {HairLongFrontMask, {longFront, longHair, 2, mask}},
            {HairLongFrontOverlay, {longFront, longHair, 1}},
            {HairLongBackMask, {longBack, longHair, 9, mask}},
            {HairLongBackOverlay, {longBack, longHair, 8}},
            {HairLongUndersideMask, {underside, longHair, 5, mask, flipped}},
            {HairLongUndersideOverlay, {underside, longHair, 6, false, flipped}},
            {HairShortBackMaskLoadingPreview, {headFront, head, 9, mask}},
            {HairShortBackOverlayLoadingPreview, {headFront, head, 8}},
            {HairLongBackMaskLoadingPreview, {longFront, longHair, 9, mask}},
            {HairLongBackOverlayLoadingPreview, {longFront, longHair, 8}}};
        // Over a large forehead hair lies higher.
        CharacterSkin large(SkinColour::White, Gender::Male, 2, Characters::FaceExpression::Happy, {});
        // Walks a copy, because the loop adds to `all`. Layers that HairCategory leaves alone,
        // such as Body and the face, are skipped; the twenty entries above gain sixteen twins.
        // Only the head shape of `large` matters here.
        for (auto [layer, box] : std::map(all)) {
            auto twin = large.HairCategory(layer);
            if (twin == layer) continue;
            // Short hair moves by 8 and long hair by 3: HairShortFrontMask goes from 876 to 884,
            // HairLongFrontMask from 605 to 608. A flipped layer is upside down, so it moves the
            // other way: HairShortBackMask goes from 148 to 140.
            box.Position.y += box.Scale == longHair ? 3 : box.IsFlipped ? -8 : 8;
            // With 12 and 11 this hair lies behind the body, which has 10. With 5 and 6 it comes
            // before the body but stays behind the front of the head, which has 4.
            if (twin == HairShortFrontBackMaskLongHead) box.Order = 5;
            if (twin == HairShortFrontBackOverlayLongHead) box.Order = 6;
            all[twin] = box;
        }
        return all;
    }();
    return layers;
}

const std::map<ClothesSubcategory, ClothesLayer>& ClothesLayer::Layers() {
    static const auto layers = [] {
        using enum ClothesSubcategory;
        struct Box {
            Vec2 front, back;
        };
        constexpr Box arms{{0, 629}, {304, 3}}, head{{274, 881}, {582, 4}}, legs{{202, 237}, {518, 325}}, all{{0, 230}, {307, 3}};
        // Offsets count from the corner of the body region, and both sides get the same order. The
        // front of Socks lies at {202, 237} + {76, 6} = {278, 243}, the back at {518, 325} + {67,
        // 252} = {585, 577}.
        auto layer = [](const Box& box, int order, float front, float back, Vec2 frontOffset, Vec2 backOffset) {
            return ClothesLayer{{box.front + frontOffset, front, order}, {box.back + backOffset, back, order}};
        };
        // Kinds may share an order, as Socks and Tights do with 3, and Shorts, Skirts and
        // BaggyTrousers with 7; the number then does not settle which lies on top.
        std::map<ClothesSubcategory, ClothesLayer> made{
            {Wristwear, layer(arms, 1, 1, 1, {0, 0}, {0, 0})},
            {Earwear, layer(head, 2, .96f, .97f, {28, 11}, {28, 63})},
            {Socks, layer(legs, 3, 1.23f, 1.23f, {76, 6}, {67, 252})},
            {Tights, layer(legs, 3, 1.24f, 1.24f, {76, 6}, {68, 46})},
            {Shoes, layer(legs, 4, 1.09f, 1.1f, {70, 3}, {61, 346})},
            {TightTrousers, layer(legs, 5, 1.29f, 1.3f, {63, 69}, {53, 3})},
            {Boots, layer(legs, 6, 1.29f, 1.27f, {68, 5}, {61, 263})},
            {Shorts, layer(legs, 7, 1.06f, 1.04f, {72, 219}, {64, 0})},
            {Skirts, layer(legs, 7, 1.26f, 1.26f, {57, 68}, {48, 0})},
            {BaggyTrousers, layer(legs, 7, 1.23f, 1.23f, {55, 69}, {47, 0})},
            {Tops, layer(arms, 8, .92f, .93f, {83, 24}, {86, 147})},
            {FormalWear, layer(all, 9, .9f, .89f, {82, 77}, {84, 144})},
            {Belts, layer(all, 10, .98f, 1.04f, {299, 422}, {299, 318})},
            {Cardigans, layer(arms, 11, .92f, .92f, {84, 26}, {87, 147})},
            {Jackets, layer(arms, 12, .92f, .91f, {81, 26}, {82, 136})},
            {LongCoats, layer(all, 13, .93f, .93f, {84, 259}, {84, 135})},
            {Eyewear, layer(head, 14, 1.29f, 1.27f, {37, 41}, {35, 62})},
            {Headwear, layer(head, 15, .74f, .74f, {0, 0}, {0, 0})},
            {Outfits, layer(all, 16, .9f, .89f, {82, 77}, {84, 144})}};
        // What hangs behind the ears lies below the skin.
        made.at(Earwear).Back.LayerOrder = -2;
        return made;
    }();
    return layers;
}

}
