#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "games/haircut/cutting/HairCutter.h"

namespace Kelvex::Games::Haircut {

class HaircutSegment;
class OvercuttingController;

/// One flag a point of a guide: whether some stroke has touched it.
struct ActiveBool {
    std::vector<bool> boolList;
};
struct ActiveBoolList {
    std::vector<ActiveBool> list;
};

/// The customer's hair. A finger that is drawn across it cuts it; when the finger lifts, the stroke is compared with the
/// guides.
class CuttingController : public HairCutter {
public:
    /// How near a stroke must come to each point of a guide.
    static constexpr float tolerance = 0.5f;
    /// Seconds until a child who doesn't cut is told to.
    static constexpr float patience = 10;

    void GenerateHairCutMesh() override;
    void UpdateParticleColour(Colour colour);

    void OnFrame() override;

protected:
    const HairOutline::Points& OutlineOf(const HairCutData& haircut) const override;
    void UpdateBaseMesh() override;
    void AddCutPoint(Vec2 point) override;
    void EndCut() override;

private:
    Vec2 Pointer() const;
    void BeginStroke(Vec2 point);
    /// The finger takes the scissors along.
    void TakeScissors(bool taken);
    /// The finger has moved on; however quick it was, no lock of hair is left out.
    void MoveTo(Vec2 point);
    void Pass(Vec2 point);
    /// The finger is lifted, or something opens over the game.
    void OnMouseButtonUp();
    void CompleteCut();
    void LetFall(const HairOutline::Points& piece);
    void CheckIfCutCorrect();
    /// Adds the stroke to what others have touched; whether some guide is all touched now.
    bool TouchGuides(const HairOutline::Points& stroke);
    void FinishGuide(std::size_t guide);
    void Prompt();
    /// What the picture covers, cut or not.
    Rect PictureArea() const;

    Ref<AudioSource> cuttingAudio;
    Ref<HaircutSegment> segmentTemplate;
    /// Lies on each point of a cut while it is being made.
    Ref<SceneObject> markerTemplate;
    Ref<ParticleSystem> cuttingParticles;
    Ref<OvercuttingController> overcuttingController;
    /// How much what falls spins.
    float torque = 5;

    ActiveBoolList listOfBools;
    std::vector<Ref<SceneObject>> pointInstances;
    /// The whole stroke, from press to release.
    HairOutline::Points evaluationCutPoints;
    Vec2 lastEvaluationPosition{0}, _pointer{0};
    float cuttingIdleTimer = 0;
    /// A finger is down that was put on the scene.
    bool _isDrawing = false;
    /// This haircut has lost some hair already.
    bool _wasCut = false;
    DESCRIBE(CuttingController, (HairCutter), cuttingAudio, segmentTemplate, markerTemplate, cuttingParticles, overcuttingController, torque)
};

}
