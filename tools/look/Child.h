#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/device/Cameras.h"
#include "engine/frame/Machine.h"
#include "engine/time/DateTime.h"
#include "school/School.h"
#include "tools/look/Friends.h"
#include "tools/look/Hands.h"

namespace Engine {
class SceneObject;
}

/// What went otherwise than a play or test expected, with what was on the screen.
class PlayError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The pixel in the middle of an element of the interface.
Engine::Vec2 MiddleOf(const Engine::SceneObject& element);

/// Plays the app as a child does: sees texts, presses buttons, types, drags, waits. Time passes only here, so that
/// minutes of play take seconds and come out the same every time. A school of its own answers the app.
///
///     Child child;
///     child.Open();
///     child.Press("Sign in");
///     child.Type("sam", "User name");
///     child.WaitToSee("Hello Sam");
class Child {
public:
    static Engine::Int2 UsualScreen();
    struct Start {
        std::string scene = "start", link;
        /// In pixels; `SCREEN=2400x1080` before a command changes it.
        Engine::Int2 screen = UsualScreen();
        /// Of all that the app leaves to chance.
        int chance = 1;
        /// Where the packed content lies; empty for the build's own.
        std::string content;
        /// Set in the process of a friend's app: who leads it. The school is then that of the play.
        Leader* leader = nullptr;
    };
    Child() : Child(Start()) {}
    explicit Child(Start start);
    ~Child();

    /// Starts the app, after school: on a device that has never seen it, or once more on the same device.
    void Open();
    void Open(const std::string& sceneOrLink);
    void OpenAgain();
    /// Takes the open app to a scene, without the way that leads there.
    void GoTo(const std::string& scene);

    void Wait(double seconds);
    /// How much time has passed for the app, over all starts.
    double Played() const { return _played; }
    void WaitToSee(const std::string& text, double atMost = 20);
    bool Sees(const std::string& text) const;
    void ExpectToSee(const std::string& text);
    void ExpectNotToSee(const std::string& text);
    /// The whole text, on or below the object of that name.
    void ExpectToSeeIn(const std::string& text, const std::string& object);
    /// The texts on the screen, from top to bottom.
    std::vector<std::string> Texts() const;
    std::string SceneName() const;

    /// Taps the button with this text, or of this name.
    void Press(const std::string& button);
    void PressIfThere(const std::string& button);
    void Tap(Engine::Vec2 pixel) { _hands.Tap(1, pixel); }
    Hands& TheHands() { return _hands; }
    /// Where the picture shows an element of the interface or a thing of the scene, in pixels from the lower left corner.
    Engine::Vec2 PlaceOf(const std::string& name) const;
    /// The same for a point in units of the interface from the upper left corner, as one counts on a picture.
    Engine::Vec2 PlaceAt(Engine::Vec2 units) const;
    /// In place of what stands there.
    void Type(const std::string& text, const std::string& field);
    /// The home screen goes straight to what is to be done.
    void HaveNothingToTell();
    /// From the first screen on, with nothing to tell; what the school asks next is up to the caller.
    void SignIn(const std::string& name, const std::string& password);
    /// Opens the app and signs in as Sam, up to the home screen.
    void ComeHome();
    /// Into a game together, up to the question who will play. The place is one of the room's, from 0.
    void EnterLobby(const std::string& scene, int place = 0);
    void PressKey(const std::string& key) { _hands.PressKey(key); }
    void Drag(const std::string& from, const std::string& to, double seconds = 0.5);
    /// Turns the device on its side and back.
    void Turn();
    void TakePicture(const std::string& file);

    /// Local time, also for the next openings of the app. It is after school on an ordinary day unless this is called:
    /// nothing shall depend on the day of the test.
    void SetDate(Engine::DateTime now);
    /// Another number makes chance fall otherwise, from the next opening on.
    void SetChance(int chance) { _start.chance = chance; }

    /// Without a network no address is found.
    void SetOnline(bool online);

    /// What the child's device is asked for, and what it says.
    struct Hardware {
        /// The text of the card before the camera, how far the card is turned, and whether the picture is mirrored.
        std::string card;
        float turned = 0;
        bool mirrored = false;
        Engine::CameraPermission camera = Engine::CameraPermission::Granted;
        bool hasNetwork = true;
        /// With keys and a mouse; else it is a phone or a tablet.
        bool isChromebook = false;
        /// What the app store tells of its user's age, after how many seconds; below 0 never.
        std::string age = R"({"status": "SUCCESS", "userStatus": 0})";
        double ageDelay = 0;
    };
    Hardware& TheHardware() { return *_hardware; }
    /// Looks at something else on the device, such as its settings, and comes back.
    void ComeBack();

    Friends& TheFriends() { return _friends; }

    /// Lets time pass for the app, if it is open, and for all friends. First each of them hears what the school answers.
    void PassForAll(double seconds);

    School::Server& TheSchool() const;
    /// Whether a request came in whose fields are as given; "POST /api/user/sessions".
    const School::Entry* FindRequest(const std::string& which, const School::Json& fields = {}) const;
    void ExpectRequest(const std::string& which, const School::Json& fields = {});

private:
    void OpenSchool();
    void Begin();
    bool CanPress(const std::string& name) const;
    void LookAndTap(const std::string& button);
    /// Looks through the lists on the screen until it can be pressed.
    void ScrollTo(const std::string& name);
    void Frame(double seconds);
    void HearAnswers();
    [[noreturn]] void Complain(const std::string& what) const;
    Engine::SceneObject& Pressable(const std::string& name) const;

    Start _start;
    std::string _dataFolder;
    std::unique_ptr<School::Server> _school;
    Friends _friends{*this};
    Hands _hands{*this};
    std::unique_ptr<Engine::Machine> _machine;
    bool _wasOpen = false;
    double _played = 0;
    /// The last button, and where it was.
    Engine::Ref<Engine::SceneObject> _pressed;
    Engine::Vec2 _pressedAt{0};
    Engine::DateTime _date{2026, 6, 10, 18};
    /// What the device's secret store holds.
    std::map<std::string, std::string> _secrets;
    std::shared_ptr<Hardware> _hardware = std::make_shared<Hardware>();
    mutable std::vector<School::Entry> _log;
};
