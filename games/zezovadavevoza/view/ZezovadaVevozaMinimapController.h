#pragma once
#include "online/records/AvatarRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class Stoner;

/// One player on the minimap: a face in a ring that fills on the way, and the name.
class MinimapStoner : public Component {
public:
    /// How quickly the ring fills. It never gets full, since the way never ends.
    static constexpr float SPEED_MODIFIER = 0.05f;

    void Assign(Stoner& stoner);
    void SetFace(const AssetRef<Sprite>& face);
    void SetName(const std::string& nickname);
    void Unassign();
    bool IsAssigned() const { return bool(_stoner); }
    void OnFrame() override;

private:
    Ref<Image> _radialProgressBar, _faceImage;
    Ref<Text> _nameText;
    Ref<Stoner> _stoner;
    DESCRIBE(MinimapStoner, (Component), _radialProgressBar, _faceImage, _nameText)
};

/// Shows how far everybody has got.
class ZezovadaVevozaMinimapController : public Component {
public:
    void Add(Stoner& stoner, int playerNumber, const std::string& nickname);
    /// Has the face drawn.
    void AddHead(const Avatar3D::AvatarModel& model, int playerNumber);
    void UpdateNickname(int playerIndex, const std::string& nickname);
    void RemoveHead(int playerIndex);

private:
    void GotHead(int playerNumber, const AssetRef<Sprite>& face);
    /// None for who has no place on it.
    MinimapStoner* At(int index) const;

    /// By player index.
    std::vector<Ref<MinimapStoner>> _minimapStoners;
    DESCRIBE(ZezovadaVevozaMinimapController, (Component), _minimapStoners)
};

}
