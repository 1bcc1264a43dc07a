/*
 * Runs the app inside the play and acts on it as someone with eyes and a finger would. Begin sets
 * screen, device, chance and clock, makes the machine, then gives it a network, a secret store and
 * a camera. Methods that act find their target among the visible texts or by object name, work
 * through the hands or the input, and let frames pass. Frame leads to PassForAll in the play
 * itself and to the leader in a friend's app; PassForAll hears the school's answers before time
 * moves on. A failed expectation becomes a PlayError, and Complain adds what the screen shows. The
 * app has to be open before anything is looked for or pressed.
 */
#include "tools/look/Child.h"

#include <filesystem>

#include "core/collections/RandomExtension.h"
#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/content/Library.h"
#include "engine/device/Device.h"
#include "engine/device/QrCode.h"
#include "engine/device/Turning.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/log/Log.h"
#include "engine/network/Client.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Secrets.h"
#include "engine/time/DateTime.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

using namespace Engine;
namespace RandomExtension = Kelvex::GamesFramework::Utils::RandomExtension;
namespace fs = std::filesystem;

// The object must have a Rectangle, since it is used unchecked. On an overlay canvas the corners
// already count in pixels. Elsewhere the canvas's view takes the middle to clip space, and
// dividing by w gives -1 to 1, which becomes 0 to 1 and then pixels: 0 on a screen 1280 wide gives
// 640.
Vec2 MiddleOf(const SceneObject& object) {
    auto* rect = Rectangle::Of(object);
    auto corners = rect->WorldCorners();
    Vec3 middle = (corners[0] + corners[2]) * 0.5f;
    auto canvas = object.FindInParents<Canvas>(Also::Inactive);
    if (!canvas || canvas->Root().place == CanvasPlace::Overlay) return Vec2(middle);
    Vec4 seen = canvas->View() * Vec4(middle, 1);
    return (Vec2(seen) / seen.w * 0.5f + 0.5f) * Vec2(Screen::Now().Size());
}

namespace {

constexpr double frame = 1.0 / Machine::framesPerSecond;

/// The secret store of the child's device; it lasts from one opening of the app to the next.
class SecretStore : public Secrets {
public:
    explicit SecretStore(std::map<std::string, std::string>& kept) : _kept(kept) {}
    bool Lasting() const override { return true; }
    std::optional<std::string> Get(const std::string& name) override {
        auto found = _kept.find(name);
        return found == _kept.end() ? std::nullopt : std::optional(found->second);
    }
    void Set(const std::string& name, const std::string& text) override { _kept[name] = text; }

private:
    // Belongs to the Child. A new store is made at each start, but the entries outlive it until
    // Open clears them.
    std::map<std::string, std::string>& _kept;
};

/// One camera that sees the card in the child's hand.
class OneCamera : public Cameras {
public:
    explicit OneCamera(std::shared_ptr<Child::Hardware> hardware) : _hardware(std::move(hardware)) {}
    bool IsAllowed() const override { return _hardware->camera == CameraPermission::Granted; }
    void Ask(Callback<CameraPermission> onAnswer) override { onAnswer(_hardware->camera); }
    std::vector<CameraInfo> List() const override { return {{"Camera", true}}; }
    std::unique_ptr<CameraFeed> Open(const std::string&) override { return std::make_unique<Feed>(_hardware); }

private:
    struct Feed : CameraFeed {
        explicit Feed(std::shared_ptr<Child::Hardware> h) : hardware(std::move(h)) {}
        const Picture* NewPicture() override {
            auto seen = std::tuple(hardware->card, hardware->turned, hardware->mirrored);
            // As long as the card's text, turn and mirroring are the same, the picture from before
            // is handed out again. The pointer leads into the feed, so it must not be kept longer
            // than the feed lives.
            if (!picture.IsEmpty() && seen == drawn) return &picture;
            drawn = seen;
            picture = Picture({640, 480}, {.62f, .7f, .82f, 1});
            if (hardware->card.empty()) return &picture;
            auto card = MakeQrCode(hardware->card, 300);
            float angle = glm::radians(hardware->turned), c = std::cos(angle), s = std::sin(angle);
            for (int y = 0; y < 480; ++y)
                for (int x = 0; x < 640; ++x) {
                    // Goes backwards from each pixel of the picture to the spot on the card that
                    // it shows, so that a turned card has no holes. The picture's middle (320,
                    // 240) falls on the card's middle (150, 150). An unturned, unmirrored card
                    // fills x from 170 to 469 and y from 90 to 389; pixels beyond the card keep
                    // the background.
                    float right = hardware->mirrored ? 320 - float(x) : float(x) - 320, up = float(y) - 240;
                    Int2 at(int(150 + c * right + s * up), int(150 - s * right + c * up));
                    if (at.x >= 0 && at.y >= 0 && at.x < 300 && at.y < 300) picture.Set(x, y, card.At(at.x, at.y));
                }
            return &picture;
        }
        std::shared_ptr<Child::Hardware> hardware;
        Picture picture;
        /// What the picture shows.
        std::tuple<std::string, float, bool> drawn;
    };
    // Shared with the Child, so that a card or a permission changed during play reaches the app
    // that is already running.
    std::shared_ptr<Child::Hardware> _hardware;
};

/// A phone with an app store.
class Phone : public Device {
public:
    explicit Phone(std::shared_ptr<Child::Hardware> hardware) : _hardware(std::move(hardware)) {}
    bool HasAppStore() const override { return true; }
    bool IsNetworkReachable() const override { return _hardware->hasNetwork; }
    bool IsChromebook() const override { return _hardware->isChromebook; }
    void AskAgeSignals(bool, int, Callback<const std::string&> onAnswer) override {
        if (_hardware->ageDelay < 0) return;
        // The answer is copied when the app asks; changing the age during the delay no longer
        // alters it.
        Animate::Call(float(_hardware->ageDelay), [onAnswer, answer = _hardware->age] { onAnswer(answer); }, true);
    }

private:
    std::shared_ptr<Child::Hardware> _hardware;
};

/// Without tags and line breaks, as a child reads it.
std::string Plain(const std::string& text) {
    // "<b>Hi</b>", a line break and "Sam" become "Hi Sam". A ">" outside a tag stays, as in "3 >
    // 2", while a "<" that is not closed swallows the rest of the text.
    std::string plain;
    bool tag = false;
    for (char c : text) {
        if (c == '<') tag = true;
        else if (c == '>' && tag) tag = false;
        else if (!tag) plain += c == '\n' ? ' ' : c;
    }
    return plain;
}

// A text counts by its middle, so one that is cut off at the edge may still be seen. Opacity is
// checked for each group above it on its own, not multiplied. Something lying over the text is not
// noticed here; Pressable looks for that.
bool IsOnScreen(const Text& text) {
    if (!text.IsLive() || text.Object().IsDoomed() || text.GetColour().a <= 0.01f) return false;
    for (auto* object = &text.Object(); object; object = object->Parent().Get())
        if (auto* rect = Rectangle::Of(*object); rect && rect->group && rect->group->opacity <= 0.01f) return false;
    auto middle = MiddleOf(text.Object());
    auto size = Screen::Now().Size();
    return middle.x >= 0 && middle.y >= 0 && middle.x <= float(size.x) && middle.y <= float(size.y);
}

std::vector<Ref<Text>> VisibleTexts() {
    auto all = World::Now().FindAll<Text>();
    std::erase_if(all, [](auto& text) { return text->GetText().empty() || !IsOnScreen(*text); });
    return all;
}

}

Int2 Child::UsualScreen() {
    Int2 size(1280, 720);
    // A value with a width alone, such as "2400", leaves the height at 720, because sscanf stops
    // where the pattern no longer fits.
    if (const char* wanted = std::getenv("SCREEN")) std::sscanf(wanted, "%dx%d", &size.x, &size.y);
    return size;
}

Child::Child(Start start) : _start(std::move(start)) {
    static int count = 0;
    // Process number and count keep apart the folders of several children, in one process or in
    // many. What an earlier process with the same number left behind is removed before use.
    _dataFolder = (fs::temp_directory_path() / ("kelvex-play-" + std::to_string(getpid()) + "-" + std::to_string(++count))).string();
    fs::remove_all(_dataFolder);
    if (_start.content.empty()) _start.content = Assets::BesideProgram();
    // In a friend's app no school is opened, so _school stays empty. The leader gets two functions
    // instead, one to hear answers and one to run a frame, and both must cope with an app that is
    // not open.
    if (_start.leader)
        _start.leader->SetApp([this] { HearAnswers(); }, [this](double seconds) { if (_machine) _machine->Frame(seconds); });
    else OpenSchool();
}

Child::~Child() {
    // Friends and app go before the school that answers them. The error code keeps a folder that
    // can't be removed from throwing out of the destructor.
    _friends.SendHome();
    _machine.reset();
    _school.reset();
    std::error_code ignored;
    fs::remove_all(_dataFolder, ignored);
}

void Child::Open() {
    // The first opening finds everything fresh and goes straight to Begin. Later ones close the
    // app before its data folder is deleted, and also empty the secrets and take the card away.
    // Date, network and camera permission stay as the play has set them.
    if (std::exchange(_wasOpen, true)) {
        _machine.reset();
        if (_school) {
            _friends.SendHome();
            // What the school was told to do still holds.
            auto orders = _school->Orders();
            OpenSchool();
            for (auto& order : orders) _school->Obey(order);
        }
        fs::remove_all(_dataFolder);
        _secrets.clear();
        _hardware->card.clear();
    }
    Begin();
}

// A text with "://" in it is taken for a link, anything else for a scene. The choice stays in
// _start for later openings, and the other of the two keeps its former value.
void Child::Open(const std::string& sceneOrLink) {
    (sceneOrLink.find("://") == sceneOrLink.npos ? _start.scene : _start.link) = sceneOrLink;
    Open();
}

// A running app gets the new time at once. Begin sets this same date again, so an opening starts
// from it however long the one before was played.
void Child::SetDate(DateTime now) {
    _date = now;
    if (_machine) DateTime::SetUniversalNow(now.ToUniversal());
}

void Child::SetOnline(bool online) {
    // Kept even while the app is closed; Begin passes it on at the next start.
    _hardware->hasNetwork = online;
    if (!_machine) return;
    int port = _start.leader ? _start.leader->SchoolPort() : _school->Port();
    // No host has a name as long as this.
    Http::MapHost("*", online ? "127.0.0.1:" + std::to_string(port) : std::string(64, 'x'));
}

// Closes and starts the app as on the same device: data folder, secrets and school stay, unlike
// with Open.
void Child::OpenAgain() {
    _machine.reset();
    Begin();
}

void Child::OpenSchool() {
    _school = std::make_unique<School::Server>(_start.content);
    // A friend may be there first.
    _school->SetClock(0, _date.ToUniversal());
}

void Child::Begin() {
    Screen::Now().Resize(_start.screen);
    Device::Use(std::make_unique<Phone>(_hardware));
    _hands.Rest();
    // Both generators are seeded before the machine is made, so that what chance decides during
    // the start also comes out the same for the same number.
    Random::Seed(_start.chance);
    RandomExtension::SeedSharedGenerator(_start.chance);
    Time::Drive(true);
    DateTime::SetUniversalNow(_date.ToUniversal());
    _machine = std::make_unique<Machine>(Setup{.firstScene = _start.scene,
                                               .link = _start.link,
                                               .contentFolder = _start.content,
                                               .dataFolder = _dataFolder,
                                               .screen = _start.screen,
                                               .driven = true});
    if (!Scenes::Has(_start.scene)) Complain("there is no scene called " + _start.scene);
    SetOnline(_hardware->hasNetwork);
    // From here on requests wait until HearAnswers sends them one after the other.
    Http::HoldBack();
    // A friend's app reaches the others through its leader, while the play itself brings its app
    // to the friends.
    if (_start.leader) Network::Client::Now().DialBy([this](auto&) { return _start.leader->Dial(); });
    else _friends.TakeApp();
    Secrets::Use(std::make_unique<SecretStore>(_secrets));
    Cameras::Use(std::make_unique<OneCamera>(_hardware));
    // One frame runs before the caller looks, and it counts in _played like any other.
    Frame(frame);
}

School::Server& Child::TheSchool() const {
    if (!_school) throw PlayError("only the play itself can ask the school");
    return *_school;
}

void Child::Frame(double seconds) {
    if (!_machine) Complain("the app is not open");
    _played += seconds;
    // A friend's app does not run its machine here. The leader has the time pass, and the frame
    // comes through the function given to SetApp in the constructor.
    if (_start.leader) _start.leader->Pass(seconds);
    else PassForAll(seconds);
}

// For the play itself, as the school's clock is set here and a friend's app has no school. The
// child's own app may be closed while friends play on; the school's clock then stands still.
void Child::PassForAll(double seconds) {
    HearAnswers();
    _friends.HearAnswers();
    _friends.BeginFrame(seconds);
    if (_machine) _machine->Frame(seconds);
    _friends.EndFrame();
    if (_machine) _school->SetClock(Time::RealSeconds(), DateTime::UniversalNow());
}

/// Time goes on once all requests are answered that the school lets not wait. Each is sent when the one before is done
/// with: else chance would say which the school hears first.
void Child::HearAnswers() {
    using namespace std::chrono;
    constexpr auto patience = minutes(1);
    if (!_machine) return;
    // How many requests the school is holding back on purpose. With 3 outstanding and 2 of them
    // held back, the loop below waits for one; at 2 and 2 time may go on, or else a held answer
    // would stop the app forever.
    auto waiting = [this] { return _start.leader ? _start.leader->WaitingAtSchool() : _school->Waiting(_school->Port()); };
    auto answerDue = [this] { return _start.leader ? _start.leader->AnswerDue() : _school->AnswerDue(_school->Port()); };
    do {
        // Real time, since the app's own stands still meanwhile. The minute starts anew with each
        // round, and when it is over this is logged and the play goes on.
        auto begin = steady_clock::now();
        while (Http::Outstanding() && Http::Outstanding() > waiting()) {
            if (steady_clock::now() > begin + patience) return Log::Error("The school does not answer");
            std::this_thread::sleep_for(microseconds(100));
        }
    } while (answerDue() || Http::SendNext());
}

void Child::GoTo(const std::string& scene) {
    // A scene that is not known yet may lie in a bundle, so that is opened before giving up.
    if (!Scenes::Has(scene)) OpenBundleOf(scene);
    if (!Scenes::Has(scene)) throw PlayError("there is no scene " + scene);
    Scenes::Load(scene);
    Wait(0.1);
}

void Child::Wait(double seconds) {
    // Two and a half frames' time runs as two whole frames and a half one. The small bound keeps
    // what rounding leaves over from becoming one more frame, and zero or less runs none.
    for (double left = seconds; left > 1e-6; left -= frame) Frame(std::min(frame, left));
}

// A part of a text is enough: "Sam" is seen in "Hello Sam".
bool Child::Sees(const std::string& text) const {
    for (auto& seen : VisibleTexts())
        if (Plain(seen->GetText()).find(text) != std::string::npos) return true;
    return false;
}

void Child::WaitToSee(const std::string& text, double atMost) {
    // Looks before it counts the time, so a text that is already there costs no frame, and the
    // last frame is still looked at.
    for (double left = atMost; !Sees(text); left -= frame) {
        if (left <= 0) Complain("\"" + text + "\" did not appear within " + std::to_string(int(atMost)) + " seconds");
        Frame(frame);
    }
}

void Child::ExpectToSee(const std::string& text) {
    if (!Sees(text)) Complain("\"" + text + "\" is not on the screen");
}
void Child::ExpectNotToSee(const std::string& text) {
    if (Sees(text)) Complain("\"" + text + "\" is on the screen");
}

// Unlike ExpectToSee this wants the whole text, and it does not ask whether the text is visible.
// The others found there go into the complaint.
void Child::ExpectToSeeIn(const std::string& text, const std::string& object) {
    auto place = World::Now().Find(object);
    std::string found;
    if (place)
        for (auto& seen : place->FindAllBelow<Text>()) {
            if (Plain(seen->GetText()) == text) return;
            found += " \"" + Plain(seen->GetText()) + "\"";
        }
    Complain("\"" + text + "\" is not in \"" + object + "\", but" + found);
}

std::vector<std::string> Child::Texts() const {
    auto seen = VisibleTexts();
    // Pixels count from below, so the greater y comes first. Texts at the same height keep the
    // order in which they were found.
    std::stable_sort(seen.begin(), seen.end(), [](auto& a, auto& b) { return MiddleOf(a->Object()).y > MiddleOf(b->Object()).y; });
    std::vector<std::string> texts;
    for (auto& text : seen) texts.push_back(Plain(text->GetText()));
    return texts;
}

std::string Child::SceneName() const { return Scenes::ActiveName(); }

void Child::Complain(const std::string& what) const {
    std::string message = what;
    // Without a machine there is no scene to describe, so the message stands alone.
    if (_machine) {
        message += "; scene " + SceneName() + " shows:";
        for (auto& text : Texts()) message += "\n    " + text;
    }
    throw PlayError(message);
}

/// The object that a finger on this text or name would press.
SceneObject& Child::Pressable(const std::string& name) const {
    SceneObject* covered = nullptr;
    // Climbs from a text or picture to the nearest object that takes a click or a touch; null if
    // there is none up to the root.
    auto handler = [](SceneObject* object) {
        for (; object; object = object->Parent().Get())
            if (object->Find<IPointerClick>() || object->Find<IPointerDown>()) return object;
        return object;
    };
    auto reachable = [&](SceneObject* wanted) {
        auto hit = Ui::ElementsAt(MiddleOf(*wanted));
        // Compares what would take the tap, not what lies on top. A button's own label in front of
        // it is therefore no obstacle, but another window is.
        if (!hit.empty() && handler(hit.front()) == wanted) return true;
        covered = wanted;
        return false;
    };
    // In the order they are tried: whole texts, then texts that contain the name, then the object
    // of that name. For "Play" a button "Play" thus comes before "Play again", and the second is
    // taken if the first is covered.
    std::vector<SceneObject*> candidates;
    for (bool exact : {true, false})
        for (auto& text : VisibleTexts()) {
            auto shown = Plain(text->GetText());
            if (exact ? shown == name : shown.find(name) != shown.npos)
                if (auto* object = handler(&text->Object())) candidates.push_back(object);
        }
    if (auto object = World::Now().Find(name); object && Rectangle::Of(*object))
        if (auto* pressed = handler(object.Get())) candidates.push_back(pressed);
    for (auto* candidate : candidates)
        if (reachable(candidate)) return *candidate;
    if (covered) Complain("\"" + name + "\" can't be pressed: something lies over it");
    Complain("there is nothing to press called \"" + name + "\"");
}

bool Child::CanPress(const std::string& name) const {
    try {
        Pressable(name);
        return true;
    } catch (const PlayError&) {
        return false;
    }
}

void Child::ScrollTo(const std::string& name) {
    if (CanPress(name)) return;
    for (auto& list : World::Now().FindAll<ScrollView>()) {
        // Frames pass while searching, and a list may be gone by the time its turn comes.
        if (!list) continue;
        Vec2 before = list->NormalisedPosition();
        constexpr int stops = 16;
        for (int axis : {0, 1})
            // Meanwhile the app may go on to another scene.
            for (int i = 0; i <= stops && list && (axis ? list->vertical : list->horizontal); ++i) {
                // Goes from 1 to 0 in sixteenths, so 17 places on each axis that the list can
                // scroll. The frame after each step lets the app follow before the button is
                // looked for. When it is found, the list stays there.
                list->SetNormalisedPosition(axis, 1 - float(i) / stops);
                Frame(frame);
                if (CanPress(name)) return;
            }
        // Nothing was found in this list, so it goes back to where the child had left it.
        if (list) list->SetNormalisedPosition(before);
    }
    Frame(frame);
}

void Child::Press(const std::string& button) {
    ScrollTo(button);
    LookAndTap(button);
}

// Neither scrolls nor complains; a button further down a list counts as not there.
void Child::PressIfThere(const std::string& button) {
    if (CanPress(button)) LookAndTap(button);
}

void Child::LookAndTap(const std::string& button) {
    constexpr float near = 100;
    constexpr double look = 0.4;
    auto& found = Pressable(button);
    // What has come to lie under the finger is read first; the app would take it for the second tap of two.
    if (_pressed.Get() != &found && glm::distance(MiddleOf(found), _pressedAt) < near) Wait(look);
    // Looked up anew, since during the wait the button may have moved or gone, and the reference
    // from before with it.
    _pressed = Pressable(button);
    _pressedAt = MiddleOf(*_pressed);
    Tap(_pressedAt);
}

void Child::Type(const std::string& text, const std::string& field) {
    Press(field);
    // What stood there is marked first, so that it goes.
    for (auto [key, isDown] : {std::pair{Key::Home, true}, {Key::Home, false}, {Key::LeftShift, true}, {Key::End, true},
                               {Key::End, false}, {Key::LeftShift, false}}) {
        // A frame for each change, so that the app sees Shift go down before End and come up after
        // it.
        Input::FeedKey(key, isDown);
        Frame(frame);
    }
    Input::FeedText(text);
    Frame(frame);
}

void Child::HaveNothingToTell() {
    // A friend's app asks the same school.
    if (!_school) return;
    // These are to be refused before the app first asks, which is why SignIn starts with this. The
    // orders also hold after another Open, which hands them to the new school.
    for (auto* news : {"GET /api/notifications/*", "GET /api/learner_rewards/*", "GET /api/pets/rewards/unclaimed", "GET /api/students/rewards"})
        TheSchool().Obey({.which = news, .status = 404});
}

void Child::SignIn(const std::string& name, const std::string& password) {
    HaveNothingToTell();
    WaitToSee("Sign in");
    Press("Sign in");
    Type(name, "User name");
    Type(password, "Password");
    Press("Let's go!");
}

void Child::ComeHome() {
    Open("start");
    SignIn("sa12", "apple");
    WaitToSee("No thanks");
    Press("No thanks");
    WaitToSee("City");
}

void Child::EnterLobby(const std::string& scene, int place) {
    GoTo(scene);
    auto& client = Network::Client::Now();
    // The place is set through the network client, without a tap.
    client.Set(client.Me(), "slot", place);
    WaitToSee("Who will play");
    Wait(1);
}

void Child::Drag(const std::string& from, const std::string& to, double seconds) {
    // Both places are looked up before the finger goes down, so a missing one complains with
    // nothing held, and the goal stays where it was when the drag began.
    Vec2 start = PlaceOf(from), end = PlaceOf(to);
    _hands.Hold(1, start);
    _hands.Pull(1, end, seconds);
    _hands.LetGo(1);
}

Vec2 Child::PlaceOf(const std::string& name) const {
    auto object = World::Now().Find(name);
    // An object's name goes before a text, and here the whole text must match.
    if (!object)
        for (auto& text : VisibleTexts())
            if (Plain(text->GetText()) == name) return MiddleOf(text->Object());
    if (!object) Complain("there is nothing called \"" + name + "\"");
    if (Rectangle::Of(*object)) return MiddleOf(*object);
    auto renderer = object->FindBelow<Renderer>();
    auto camera = Camera::Main();
    // Flat games have one of their own for what is played with.
    for (auto* other : Camera::Live())
        if (!other->target && camera && !camera->layers.Has(object->Layer()) && other->layers.Has(object->Layer())) camera = other;
    if (!camera) Complain("no camera sees \"" + name + "\"");
    // The middle of what is drawn, as an object's position may lie at its edge or foot. Without a
    // renderer the position has to do.
    Vec3 place = camera->WorldToScreen(renderer ? renderer->WorldBounds().centre : object->Position());
    auto size = Vec2(Screen::Now().Size());
    // A negative z lies behind the camera, where x and y could still look like a place on the
    // screen.
    if (place.z < 0 || place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y)
        Complain("\"" + name + "\" is not on the screen");
    return place;
}

Vec2 Child::PlaceAt(Vec2 units) const {
    auto size = Vec2(Screen::Now().Size());
    Vec2 place = units * Canvas::PixelsAUnit();
    // Turns the count from above into one from below: with 2 pixels a unit on a screen 720 high,
    // (100, 50) becomes (200, 620).
    return {place.x, size.y - place.y};
}

void Child::ComeBack() {
    TellAppFocus(false);
    // A frame between the two, so that the app lives through the time without focus.
    Frame(frame);
    TellAppFocus(true);
    Frame(frame);
}

void Child::Turn() {
    Turning::Hold(Turning::Held() == WayUp::Portrait ? WayUp::LandscapeLeft : WayUp::Portrait);
    // Kept so that the next opening starts with the device held the same way.
    _start.screen = Screen::Now().Size();
    Frame(frame);
    Frame(frame);
}

void Child::TakePicture(const std::string& file) {
    // No frame runs and no time passes. Laying out first brings changes since the last frame into
    // the picture.
    Ui::LayoutAll();
    Drawing::RenderFrame();
    if (fs::path(file).has_parent_path()) fs::create_directories(fs::path(file).parent_path());
    Screen::Now().Capture().Save(file);
}

const School::Entry* Child::FindRequest(const std::string& which, const School::Json& fields) const {
    // A copy that the Child keeps, because the result points into it. The next call replaces it,
    // and the earlier pointer is then no longer valid.
    _log = TheSchool().Log();
    for (auto entry = _log.rbegin(); entry != _log.rend(); ++entry) {
        if (!School::IsMeant(which, entry->method + " " + entry->path)) continue;
        // A body that can't be read, or is no object, counts as one without fields instead of
        // throwing. The query is then laid over it and wins where both have the same name.
        auto sent = School::Json::parse(entry->body, nullptr, false);
        if (!sent.is_object()) sent = School::Json::object();
        for (auto& [name, value] : entry->query) sent[name] = value;
        bool same = true;
        for (auto& [path, value] : fields.items()) {
            const School::Json* at = &sent;
            std::string_view rest = path;
            // Follows a path by its dots: "pet.name" looks up "pet", then "name" inside it. A
            // missing step or one that is no object ends in null, and the request does not match.
            while (at && !rest.empty()) {
                auto dot = std::min(rest.find('.'), rest.size());
                auto found = at->is_object() ? at->find(std::string(rest.substr(0, dot))) : at->end();
                at = found == at->end() ? nullptr : &*found;
                rest.remove_prefix(std::min(dot + 1, rest.size()));
            }
            // A number also matches its text, as values in a query come as text: 5 fits both 5 and
            // "5". The other way round, "5" does not fit the number 5.
            same &= at && (*at == value || (at->is_string() && value.is_number() && *at == value.dump()));
        }
        if (same) return &*entry;
    }
    return nullptr;
}

void Child::ExpectRequest(const std::string& which, const School::Json& fields) {
    // Looks once, without letting time pass. It also fills _log, from which the complaint lists
    // what was sent, with bodies cut at 200 characters.
    if (FindRequest(which, fields)) return;
    std::string sent;
    for (auto& entry : _log) sent += "\n    " + entry.method + " " + entry.path + " " + entry.body.substr(0, 200);
    Complain("no request " + which + (fields.empty() ? "" : " with " + fields.dump()) + " was sent, but" + sent);
}
