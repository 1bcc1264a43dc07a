#pragma once
#include "engine/drawing/Material.h"
#include "engine/events/Event.h"
#include "engine/object/SceneObject.h"

/// The garden's maze: hedges in the colours of the season, gates that swing, and a white rabbit.
namespace Kelvex::Games::Labyrinth {
using namespace Engine;

enum class BiomeType { Spring, Summer, Autumn, Winter };
DESCRIBE_ENUM(BiomeType, Spring, Summer, Autumn, Winter)

/// How the garden looks in a season. What is left out stays as the templates have it.
struct BiomeSet {
    Labyrinth::BiomeType biomeType = Labyrinth::BiomeType::Spring;
    AssetRef<Material> groundMaterial, wallMaterial, cornerPieceMaterial;
    /// Has a `Sky`, and is switched on.
    Ref<SceneObject> skybox;
    /// So many things lie in a cell, from the first number up to but not including the second.
    int minFloorDecorations = 3, maxFloorDecorations = 7;
    std::vector<Ref<SceneObject>> floorDecorationTemplates;
    DESCRIBE(BiomeSet, (), biomeType, groundMaterial, wallMaterial, cornerPieceMaterial, skybox, minFloorDecorations,
             maxFloorDecorations, floorDecorationTemplates)
};

/// Knows how each season looks.
class LabyrinthBiomeManager : public Component {
public:
    static Ref<LabyrinthBiomeManager> Instance();
    /// The first of that season, or null.
    const BiomeSet* GetBiomeSet(BiomeType type) const;
    void OnCreated() override;

private:
    std::vector<BiomeSet> biomeSets;
    DESCRIBE(LabyrinthBiomeManager, (Component), biomeSets)
};

/// Tells its object once whether it stands in a certain season:
///
///     LabyrinthWinterInvoker: {onIsBiome: Snow.SetActive(true)}
class LabyrinthBiomeInvoker : public Component {
public:
    void OnIsBiome() { onIsBiome(); }
    void OnIsNotBiome() { onIsNotBiome(); }
    void Destroy() { Engine::Destroy(*this); }

private:
    Event<> onIsBiome, onIsNotBiome;
    DESCRIBE(LabyrinthBiomeInvoker, (Component), onIsBiome, onIsNotBiome)
};

class LabyrinthWinterInvoker : public LabyrinthBiomeInvoker {
    DESCRIBE(LabyrinthWinterInvoker, (LabyrinthBiomeInvoker))
};

}
