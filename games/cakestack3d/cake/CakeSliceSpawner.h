/*
 * Holds the templates, places and chances that slices are made from. All three sizes go through
 * CreateSliceObject, but only thin ones are decorated and use the stored spawn point, while the
 * caller places the bigger ones. OnStarted has to run before the first thin slice, as it fills the
 * decorations.
 */
#pragma once
#include "engine/camera/Camera.h"
#include "games/cakestack3d/cake/CakeSlice.h"
#include "games/cakestack3d/room/ScreenBorders2D.h"

namespace Kelvex::Games::CakeStack3D {

/// Makes slices. Thin ones come in from above, and never three alike after each other.
class CakeSliceSpawner : public Component {
public:
    CakeSlice& SpawnThinSlice();
    CakeSlice& SpawnMediumSlice(Vec3 position, Quat rotation) { return CreateSliceObject(MediumSliceTemplate, position, rotation); }
    CakeSlice& SpawnLargeSlice(Vec3 position, Quat rotation) { return CreateSliceObject(LargeSliceTemplate, position, rotation); }

    void OnStarted() override;

private:
    /// How the thin slices of one kind look in this game.
    struct Decoration {
        // At most one is set, for ChooseDecorations picks one or the other.
        bool bits = false, neapolitan = false;
    };

    void ChooseDecorations();
    void MatchScreen();
    void ChooseNextThinVariation();
    CakeSlice& CreateSliceObject(const Ref<CakeSlice>& original, Vec3 position, Quat rotation);

    Ref<ScreenBorders2D> ScreenBounds;
    Ref<Camera> GameCamera;
    Ref<InputWrapper> Input;
    // In parts of the view: the middle of its upper edge.
    Vec2 CakeSpawnViewportPoint{0.5f, 1};
    float CakeZDepth = 0;
    Ref<CakeStack> ParentStack;
    Ref<Collider> CakePlateCollider;
    std::vector<Ref<CakeSlice>> ThinSliceTemplates;
    Ref<CakeSlice> MediumSliceTemplate, LargeSliceTemplate;
    // Drawn once for a kind, not for each slice.
    float RaisinsProbability = 0.3f;

    // One for each thin template, under the same index.
    std::vector<Decoration> _decorations;
    Vec3 _boundsMin{0}, _boundsMax{0}, _thinSliceSpawnPoint{0};
    // As both start at 0, the first thin slice is of kind 0, and the second is not if there are
    // others.
    int _lastSpawnedVariation = 0, _queuedVariation = 0;
    DESCRIBE(CakeSliceSpawner, (Component), ScreenBounds, GameCamera, Input, CakeSpawnViewportPoint, CakeZDepth, ParentStack, CakePlateCollider,
             ThinSliceTemplates, MediumSliceTemplate, LargeSliceTemplate, RaisinsProbability)
};

}
