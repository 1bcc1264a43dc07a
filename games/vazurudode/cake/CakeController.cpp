/*
 * Keeps each device's view of the shared cake: its model, the toppings added and those to be
 * matched. An order spawns a template by name and builds the list to match, while SetCakeModel
 * takes in the model. The view's owner compares the added toppings with that list and, when they
 * suffice, calls CompleteCurrentCake on all devices. There the cake is delivered, the score raised
 * and the table cleared for the next order.
 */
#include "games/vazurudode/cake/CakeController.h"

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "framework/game/Kit.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/cake/Spawners.h"
#include "games/vazurudode/toppings/ToppingDragController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeController)

void CakeController::OnCreated() {
    _networkView = Object().Find<Network::NetworkView>();
    _cakeShopGame = World::Now().Find<CakeBakersGame>();
    _toppingDragController = World::Now().Find<ToppingDragController>(Also::Inactive);
}

CakeBakersGame& CakeController::Game() const { return *_cakeShopGame; }

// An order

void CakeController::InitializeCake(const AssetRef<CakeData>& cakeData) {
    InstantiateCake(cakeData);
    SetupToppingsToMatch();
}

void CakeController::InstantiateCake(const AssetRef<CakeData>& cakeData) {
    IsInitialized = true;
    _cakeData = cakeData;
    _toppingsData.clear();
    CakeSpawner::SpawnCakeTemplate(cakeData->Model()->Name(), Object().Position(), Object().Rotation());
}

void CakeController::SetupToppingsToMatch() {
    // A topping listed more than once gets a single entry: A, B, B makes two entries, and the
    // second B raises B's Amount by one.
    for (auto& topping : _cakeShopGame->CurrentCake->ToppingsToMatch()) {
        auto known = std::ranges::find(_toppingsToMatch, topping, &ToppingMatch::ToppingData);
        if (known == _toppingsToMatch.end()) _toppingsToMatch.push_back({topping});
        else ++known->Amount;
    }
}

void CakeController::DeletePreviousCake() {
    IsInitialized = false;
    if (_cakeModel && _networkView->IsMine()) TakeAway(_cakeModel->Object());
    ClearToppings(_networkView->IsMine());
    ForgetCake();
}

void CakeController::ClearLocalToppings() {
    ClearToppings(false);
    ForgetCake();
}

void CakeController::ClearToppings(bool forAll) {
    _toppingsData.clear();
    _toppingsToMatch.clear();
    for (int i = 0; i < _toppingsAnchor->ChildCount(); ++i) {
        auto& topping = _toppingsAnchor->Child(i);
        // Doomed objects can still be among the children; they need no second removal.
        if (topping.IsDoomed()) continue;
        topping.SetActive(false);
        if (forAll) TakeAway(topping);
    }
}

void CakeController::ForgetCake() {
    if (_cakeModel) _cakeModel->Object().SetActive(false);
    // Null marks the table as empty: CakeNumber then gives 0, and no topping is added or checked
    // until a model is set again.
    _cakeModel = nullptr;
}

void CakeController::Deliver() {
    _sfxAudioSource->PlayOneShot(_cakeCompletedSFX);
    _confetti->Restart();
    // The parts move to an object of their own because CreateNewCake, right after this, hides the
    // model and the toppings. Under the new parent they stay visible for the second the flight
    // takes.
    auto& done = SceneObject::Create("Delivered");
    done.SetPosition(Object().Position());
    auto& cake = _cakeModel->Object();
    while (cake.ChildCount()) cake.Child(0).SetParent(&done);
    for (int i = 0; i < _toppingsAnchor->ChildCount(); ++i)
        if (auto& topping = _toppingsAnchor->Child(i); topping.IsActive() && topping.ChildCount()) topping.Child(0).SetParent(&done);
    for (auto& collider : done.FindAllBelow<Collider>()) collider->SetOn(false);
    Animate::Position(done, _customer->Position(), 1, {.easing = Easing::OutCubic});
    Animate::Scale(done, Vec3(0.05f), 1, {.easing = Easing::Linear, .onComplete = {&done, [&done] { Destroy(done); }}});
}

void CakeController::TakeAway(SceneObject& made) {
    made.SetActive(false);
    if (_networkView->IsMine()) _networkView->Connection().Shared().Destroy(made);
}

// The cake on the table

int CakeController::CakeNumber() const { return _cakeModel ? _cakeModel->Object().Find<Network::NetworkView>()->number : 0; }

// Judges the sender of the call, not this device. On an empty table the sender does not matter;
// with a cake there, only the master may replace it. A model without cake data is refused either
// way.
bool CakeController::MayOrder(const CakeModel& cake) const {
    if (!cake.CakeData()) return false;
    if (!_cakeModel || _networkView->Sender() == _networkView->Connection().Master()) return true;
    Log::Warning("[CakeBakers] Only the master orders a cake while there is one");
    return false;
}

void CakeController::SetCakeModel(CakeModel& model) {
    // Has to come before the assignment, since it hides and drops whatever _cakeModel refers to.
    if (_cakeModel) ClearLocalToppings();
    _cakeModel = model;
    // Remembered so that IsFromMaster still accepts this sender's calls for the cake after another
    // device has become master.
    _orderedBy = _networkView->Sender();
}

void CakeController::SetCakeRepresentation(const AssetRef<Sprite>& representation) {
    _representation->SetSprite(representation);
    // Ends a slide still under way, so that two sequences do not move the card at once. The new
    // one takes two seconds: 0.5 out to -650, 0.5 waiting, 1 back to 0.
    _cardMoves.Stop();
    auto slide = [card = _orderBackground](float x, float seconds) {
        return Animate::Value(*card, &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, Vec2(x, card->AnchoredPosition().y), seconds);
    };
    _cardMoves = Sequence()
                     .Append([=] { return slide(-650, 0.5f); })
                     .Interval(0.5f)
                     .Append([=] { return slide(0, 1); })
                     .Start(*_orderBackground);
}

void CakeController::SetCakeColor(Colour colour) {
    if (_cakeModel) _cakeModel->ColorRenderCollision(_renderIndexPosition, colour);
}

// Toppings

void CakeController::HandleLogicBeforeAddition(const CakeCollision& cakeCollision) {
    int index = cakeCollision.GetIndexPositionToRender();
    // The owner sends the index to all devices, any other device keeps it to itself. SetCakeColor
    // paints at this index, so it has to be known before the colour comes.
    if (_networkView->IsMine()) _networkView->Call(Network::To::All, "SetLatestCollisionPoint", {index});
    else _renderIndexPosition = index;
}

void CakeController::HandleLogicAfterAddition() {
    _toppingDragController->UnHoldTopping();
    _cakeShopGame->AskForQuestion();
}

void CakeController::AddToppingToCake(const AssetRef<ToppingData>& toppingData) {
    // The list grows on whichever device this runs, but only the view's owner judges it, so that
    // the end of a cake is announced from one place.
    _toppingsData.push_back(toppingData);
    if (_networkView->IsMine()) CheckToppingsInCake();
}

void CakeController::AddRandomToppingToCake() {
    // The bot's timer also fires between two cakes or when the model takes no more toppings; that
    // turn passes with nothing added.
    if (!_cakeModel || !_cakeModel->IsAvailableToSpawnTopping()) return;
    auto topping = _cakeShopGame->GameConfiguration().GetRandomToppingData();
    if (topping->IsColouring()) {
        _renderIndexPosition = _cakeModel->GetRandomCakeCollision()->GetIndexPositionToRender();
        SetCakeColor(topping->Color());
    } else {
        ToppingSpawner::SpawnToppingTemplate(topping->Template()->Name(), _cakeModel->GetRandomSpawnPoint()->Position(), {1, 0, 0, 0});
    }
}

AssetRef<ToppingData> CakeController::Missing() const {
    if (!_cakeModel) return nullptr;
    // Works on a copy and strikes out one entry for each topping on the cake, so repeats count: if
    // A, B, B are wanted and A, B are there, one B is left. Unwanted toppings strike out nothing.
    auto missing = _cakeModel->CakeData()->ToppingsToMatch();
    for (auto& topping : _toppingsData)
        if (auto found = std::ranges::find(missing, topping); found != missing.end()) missing.erase(found);
    return missing.empty() ? nullptr : missing.front();
}

void CakeController::TakeOver() {
    // Where another device ordered the cake, there is no list to match yet, so it is rebuilt from
    // the model on the table before the first check.
    _cakeData = _cakeShopGame->CurrentCake = _cakeModel->CakeData();
    SetupToppingsToMatch();
    IsInitialized = true;
}

void CakeController::CheckToppingsInCake() {
    if (!_cakeModel) return;
    if (!IsInitialized) TakeOver();
    for (auto& topping : _toppingsData) {
        auto wanted = std::ranges::find_if(_toppingsToMatch, [&](auto& match) { return match.ToppingData->name == topping->name; });
        if (wanted != _toppingsToMatch.end()) ++wanted->Current;
    }
    // Extra or unwanted toppings do not stop a cake from being done, as each entry only needs at
    // least its Amount.
    bool isDone = std::ranges::all_of(_toppingsToMatch, [](auto& match) { return match.Current >= match.Amount; });
    // Each check counts the whole topping list anew. Without this reset, a single A seen by two
    // checks would count as two.
    for (auto& match : _toppingsToMatch) match.Current = 0;
    if (isDone) _networkView->Call(Network::To::All, "CompleteCurrentCake", {_cakeData->Score(), int(_cakeData->ToppingsToMatch().size())});
}

// Called by the master

bool CakeController::IsFromMaster(const char* call) const {
    auto sender = _networkView->Sender();
    // A call without a sender is refused first, so an empty sender can't match an _orderedBy that
    // was never set.
    if (sender && (sender == _networkView->Connection().Master() || sender == _orderedBy)) return true;
    Log::Warning(std::string("[CakeBakers] Dropped ") + call + " from somebody who does not decide it");
    return false;
}

void CakeController::SetLatestCollisionPoint(int index) {
    if (IsFromMaster("SetLatestCollisionPoint")) _renderIndexPosition = index;
}

void CakeController::CompleteCurrentCake(int cakeScore, int toppingsAdded) {
    if (!IsFromMaster("CompleteCurrentCake")) return;
    // With no cake on the table this is null, and the test below ends the call before Score is
    // read.
    auto cake = _cakeModel ? _cakeModel->CakeData() : nullptr;
    if (!cake || cakeScore != cake->Score() || toppingsAdded != int(cake->ToppingsToMatch().size()))
        return Log::Warning("[CakeBakers] Dropped the end of a cake that is not on the table");
    // A master whose time is up still decides for those who play on.
    if (Object().IsActiveInScene()) Deliver();
    _cakeShopGame->IncreaseInGameScore(cakeScore, toppingsAdded);
    // Comes last because it clears the table, and Deliver still needs the model and its toppings.
    _cakeShopGame->CreateNewCake();
}

}
