/*
 * Turns the movement of the finger into cuts in the hair and judges each stroke when it ends.
 * OnFrame drives it all: a press starts a stroke, MoveTo divides the way into small steps, and
 * Pass feeds each to the cutter, which reports when the finger has left the hair. CompleteCut then
 * splits the outline and lets the loose piece fall. Two lines are kept apart: cutPoints holds the
 * current cut through the hair, evaluationCutPoints the whole stroke, and only the latter is
 * compared with the guides.
 */
#include "games/haircut/cutting/CuttingController.h"

#include <numeric>

#include "engine/camera/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "games/haircut/HaircutGame.h"
#include "games/haircut/cutting/HaircutEvaluation.h"
#include "games/haircut/cutting/HaircutSegment.h"
#include "games/haircut/cutting/OvercuttingController.h"
#include "games/haircut/hair/HairCutData.h"
#include "games/haircut/hair/HaircutDisplay.h"

namespace Kelvex::Games::Haircut {

// The hair

const HairOutline::Points& CuttingController::OutlineOf(const HairCutData& haircut) const { return haircut.perimeterPointsOrdered; }

// Must run whenever the current haircut changes: TouchGuides reads listOfBools by the same numbers
// as the haircut's guides and their points.
void CuttingController::GenerateHairCutMesh() {
    HairCutter::GenerateHairCutMesh();
    _wasCut = false;
    listOfBools.list.clear();
    if (auto& haircut = gameController->currentHairCut)
        for (auto& guide : haircut->cutPoints) listOfBools.list.push_back({std::vector<bool>(guide.size())});
}

void CuttingController::UpdateBaseMesh() {
    Object().Find<MeshRenderer>()->mesh = HairOutline::MeshOf(perimeterVertices, Middle(), PictureArea());
}

// In world units. A picture 400 texels wide at 100 a unit is 4 wide; with its pivot at 0.5 and the
// hair at x = 1, it begins at x = -1.
Rect CuttingController::PictureArea() const {
    Vec2 size = sprite->Size() / sprite->texelsPerUnit, corner = Middle() - size * sprite->pivot;
    return {corner.x, corner.y, size.x, size.y};
}

void CuttingController::UpdateParticleColour(Colour colour) { cuttingParticles->colours = {colour}; }

// The finger

Vec2 CuttingController::Pointer() const { return Vec2(Camera::Main()->ScreenToWorld(Vec3(Input::PointerPosition(), 1))); }

void CuttingController::OnFrame() {
    Prompt();
    if (!MayPlay()) {
        // A stroke that is interrupted ends as if the finger had been lifted, so no scissors,
        // sound or markers are left behind.
        if (_isDrawing) OnMouseButtonUp();
        return;
    }
    Vec2 point = Pointer();
    for (auto& thing : {cuttingCursor, Ref<SceneObject>(&cuttingParticles->Object())})
        if (thing) thing->SetPosition(Vec3(point, thing->Position().z));
    if (Input::ButtonWentDown(0) && Pointers::BeganInScene()) BeginStroke(point);
    if (!_isDrawing) return;
    if (gameController->cuttingHair) MoveTo(point);
    else if (isCutting) EndCut();
    _pointer = point;
    // Comes last, so that the way covered in the frame of the release still belongs to the stroke.
    if (!Input::ButtonIsDown(0)) OnMouseButtonUp();
}

void CuttingController::BeginStroke(Vec2 point) {
    evaluationCutPoints = {point};
    lastEvaluationPosition = _pointer = point;
    _isDrawing = true;
    TakeScissors(gameController->cuttingHair);
}

void CuttingController::TakeScissors(bool taken) {
    if (cuttingCursor) cuttingCursor->SetActive(taken);
    gameController->haircutDisplay->ShowScissors(!taken);
}

void CuttingController::MoveTo(Vec2 point) {
    Vec2 from = _pointer;
    // Rounded down, so steps are not shorter than the spacing unless the whole way is: 1.1 at a
    // spacing of 0.25 gives 4 steps of 0.275, and 0.1 gives one step.
    int steps = std::max(1, int(glm::distance(from, point) / gameController->currentHairCut->distanceCutCheck));
    for (int i = 1; i <= steps && gameController->cuttingHair; ++i) Pass(glm::mix(from, point, float(i) / float(steps)));
}

void CuttingController::Pass(Vec2 point) {
    float spacing = gameController->currentHairCut->distanceCutCheck;
    // A step of exactly one spacing can measure a trifle less after rounding; the factor keeps it
    // from being skipped.
    if (Vec2 way = point - lastEvaluationPosition; glm::length(way) >= spacing * 0.999f) {
        if (cuttingCursor) cuttingCursor->SetLocalEuler(HaircutDisplay::ScissorsAlong(way));
        evaluationCutPoints.push_back(point);
        lastEvaluationPosition = point;
    }
    overcuttingController->Follow(point);
    bool wasCutting = isCutting;
    if (Draw(point, spacing)) return CompleteCut();
    // Particles and sound start at the step that enters the hair, not at each step within it.
    if (wasCutting || !isCutting) return;
    cuttingParticles->Play();
    cuttingAudio->SetOn(true);
}

void CuttingController::AddCutPoint(Vec2 point) {
    HairCutter::AddCutPoint(point);
    if (markerTemplate) pointInstances.push_back(&Copy(*markerTemplate, Vec3(point, Object().Position().z - 0.5f), Quat(1, 0, 0, 0)));
}

// Leaves cutPoints alone, because CompleteCut calls this first and splits the hair along them
// afterwards.
void CuttingController::EndCut() {
    HairCutter::EndCut();
    cuttingParticles->Stop();
    cuttingAudio->SetOn(false);
    for (auto& marker : pointInstances) Destroy(marker);
    pointInstances.clear();
}

void CuttingController::OnMouseButtonUp() {
    _isDrawing = false;
    TakeScissors(false);
    // A mere tap on whole hair is not judged: it takes a cut of at least three points, or hair
    // that has already come off.
    if (gameController->cuttingHair && (cutPoints.size() > 2 || _wasCut)) {
        // Lifted inside the hair, the cut is finished from where it stands; Split moves its end to
        // the nearest edge.
        if (isCutting) CompleteCut();
        CheckIfCutCorrect();
    }
    EndCut();
    overcuttingController->LetGo();
}

void CuttingController::CompleteCut() {
    EndCut();
    if (auto piece = CutOff(); !piece.empty()) {
        _wasCut = true;
        LetFall(piece);
    } else {
        Log::Info("Anchor point not inside either poly");
    }
    overcuttingController->CompleteCut();
}

// The mesh is built around the average of the piece's corners, and the copy is put there, so the
// piece appears just where it was cut and turns about its own middle.
void CuttingController::LetFall(const HairOutline::Points& piece) {
    Vec2 middle = std::accumulate(piece.begin(), piece.end(), Vec2(0)) / float(piece.size());
    auto& segment = Copy(segmentTemplate, Vec3(middle, Object().Position().z), Quat(1, 0, 0, 0));
    auto& renderer = *segment.Object().Find<MeshRenderer>();
    renderer.mesh = HairOutline::MeshOf(piece, middle, PictureArea());
    renderer.materials = Object().Find<MeshRenderer>()->materials;
    // Falls towards the half of the screen where the finger is: at 900 of 1600 the side is 1, at
    // 700 it is -1, and the spin turns with it.
    float side = Input::PointerPosition().x > float(Screen::Now().Size().x / 2) ? 1 : -1;
    segment.Fall({6 * side, 6, 0}, torque * side);
}

// The guides

void CuttingController::CheckIfCutCorrect() {
    auto& game = *gameController;
    auto& guides = game.currentHairCut->cutPoints;
    if (evaluationCutPoints.size() < 2 || guides.empty()) return;
    auto stroke = evaluationCutPoints;
    // Guides count from the middle of the hair, the stroke from the world's origin, so a copy of
    // the stroke is shifted.
    for (Vec2& point : stroke) point -= Middle();
    bool followed = false;
    for (std::size_t i = 0; i < guides.size(); ++i) {
        if (game.cutsCompleted[i] || !HaircutEvaluation::CheckIfHaircutCorrect(guides[i], stroke, tolerance)) continue;
        FinishGuide(i);
        followed = true;
    }
    // Touched points are collected only when the stroke followed no guide by itself. A stroke that
    // completes nothing either way counts as an overcut.
    if (!followed && !TouchGuides(stroke)) return overcuttingController->IncrementOvercuts();
    if (!game.isCutComplete && std::all_of(game.cutsCompleted.begin(), game.cutsCompleted.end(), [](bool done) { return done; })) game.OnCorrectCut();
}

bool CuttingController::TouchGuides(const HairOutline::Points& stroke) {
    auto& guides = gameController->currentHairCut->cutPoints;
    bool any = false;
    for (std::size_t i = 0; i < guides.size(); ++i) {
        auto& touched = listOfBools.list[i].boolList;
        // Flags stay set between strokes: of four points, one stroke may touch two and a later one
        // the others, and the guide is done.
        for (std::size_t k = 0; k < guides[i].size(); ++k)
            touched[k] = touched[k] || HaircutEvaluation::CheckIfHaircutCorrect({guides[i][k]}, stroke, tolerance);
        if (!std::all_of(touched.begin(), touched.end(), [](bool is) { return is; })) continue;
        FinishGuide(i);
        any = true;
    }
    return any;
}

void CuttingController::FinishGuide(std::size_t guide) {
    gameController->cutsCompleted[guide] = true;
    gameController->haircutDisplay->HideGuide(guide);
}

void CuttingController::Prompt() {
    bool waits = gameController->cuttingHair && !isCutting;
    // Counts only while cutting is allowed and no cut is under way; starting a cut sets it back to
    // 0 and hides the prompt.
    cuttingIdleTimer = waits ? cuttingIdleTimer + Time::Step() : 0;
    gameController->SetCutPromptVisibility(cuttingIdleTimer >= patience);
}

REGISTER_TYPE(CuttingController)

}
