/*
 * Plays the app by chance, seed by seed, and reports where it throws, grows slow, hangs or leaves
 * a child stuck. A play first learns what a healthy school answers, then enters a scene, acts at
 * random and at last puts things right to see whether a way on remains. Steps run through one
 * wrapper that times them, takes the logged errors and keeps the latest steps for the report. The
 * dice decide what happens, so the order in which they are thrown is part of what a seed means. To
 * play many seeds, a parent process forks one process for each play and judges it by how it ends.
 */
#include "tools/look/RandomPlayer.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "engine/device/Device.h"
#include "engine/device/Turning.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Screen.h"
#include "engine/input/PointerHooks.h"
#include "engine/json/JsonText.h"
#include "engine/log/Errors.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextInput.h"
#include "framework/session/BuildGameList.h"
#include "online/device/location/LocationVerification.h"
#include "tools/look/Answering.h"

using namespace Engine;
using School::Json;

namespace {

using Clock = std::chrono::steady_clock;

/// How long the app itself has worked: neither a busy machine nor a school that takes its time counts.
double SecondsOfWork() {
    // This clock counts the processor time of the calling thread alone, so sleeping or waiting
    // adds nothing, and neither does work done on other threads.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// What children type, and what nobody should.
const char* const Texts[] = {"sa12", "apple", "mia", "moon", "ada@okafor.example", "rainbow7", "", " ", "0", "-1", "{0}",
                             "{0:n99999}", "%s%n", "<b>", "<size=99999>a", "</color>", "<sprite=9>", "\b\b\b", "\r", "\t",
                             "\xff\xfe", "😀👨‍👩", "שלום", "e\xcc\x81\xcc\x81\xcc\x81", "'; drop table", "\"\\", "ŵŷ", "a@b.c"};
/// None leads to a server that does not exist: developers' builds would stay there.
const char* const Links[] = {"", "kelvex3d://", "kelvex3d://x?scene=showroom", "https://www.kelvex.example/qr?token=x", "http://", "x",
                             "https://evil.example/user/auth/clever?code=1", "kelvex3d://x?host=www.kelvex.example",
                             "kelvex3d://x?scene=vovez"};

/// One value somewhere in the tree.
Json* Somewhere(Json& tree, Dice& dice) {
    // Goes one level deeper with a chance of three in four and stops early at a plain value or an
    // empty container. The root itself may come back. The pointer leads into the tree, so it holds
    // only until the container around it changes.
    Json* at = &tree;
    while (at->is_structured() && !at->empty() && dice(4)) {
        auto next = at->begin();
        std::advance(next, dice(int(at->size())));
        at = &*next;
    }
    return at;
}

// Among the values are the edges of number types: the largest signed and unsigned 64-bit numbers,
// the smallest signed 32-bit one and a double close to the largest. Throws 0 to 14 have cases of
// their own, and 15 falls to the default.
Json WrongValue(Dice& dice) {
    switch (dice(16)) {
        case 0: return nullptr;
        case 1: return "";
        case 2: return -1;
        case 3: return 1e308;
        case 4: return Json::array();
        case 5: return Json::object();
        case 6: return true;
        case 7: return std::string(70000, 'w');
        case 8: return 9223372036854775807;
        case 9: return Json::array({nullptr, 1, "a", Json::array()});
        case 10: return "<size=9999><b>\xf0\x9f\x98\x80";
        case 11: return "{0} {1} {";
        case 12: return std::uint64_t(-1);
        case 13: return -2147483648LL;
        case 14: return Json::array({Json::object(), Json::object()});
        default: return "2026-99-99T99:99:99Z";
    }
}

/// What may come of an answer on its way.
std::string Spoil(const std::string& answer, Dice& dice) {
    // With false as its last argument, parse gives a discarded value instead of throwing. Then
    // only the ways 0 to 2 can be thrown, which work on the bare text; the others need a tree.
    auto tree = Json::parse(answer, nullptr, false);
    int how = dice(tree.is_discarded() ? 3 : 9);
    std::string spoilt = answer;
    // The added 1 lets the cut fall anywhere from nothing to the full length, so now and then the
    // answer arrives whole.
    if (how == 0) return spoilt.substr(0, std::size_t(dice(int(spoilt.size()) + 1)));
    if (how == 1) {
        // Overwrites one to eight bytes, perhaps the same one twice. The check for empty text
        // keeps the dice from being asked for a place where there is none.
        for (int i = dice(8) + 1; i > 0 && !spoilt.empty(); --i) spoilt[std::size_t(dice(int(spoilt.size())))] = char(dice(256));
        return spoilt;
    }
    if (how == 2) return dice(2) ? "<html><body>Please sign in to the network</body></html>" : "";
    // Spoils one to four places. The place is sought anew each round, since the round before may
    // have removed what an older pointer led to. Ways 3 to 5 need a fitting kind of value; where
    // it does not fit, and for 6 to 8, a wrong value takes its place.
    for (int i = dice(4) + 1; i > 0; --i) {
        auto* value = Somewhere(tree, dice);
        if (how == 3 && value->is_array() && !value->empty()) {
            // A copy, because the array may move its storage as it grows, and a reference to its
            // front would then lead nowhere. An array of 3 ends with 1503 entries.
            auto one = value->front();
            for (int n = 0; n < 1500; ++n) value->push_back(one);
        } else if (how == 4 && value->is_structured()) {
            value->clear();
        } else if (how == 5 && value->is_object() && !value->empty()) {
            auto gone = value->begin();
            std::advance(gone, dice(int(value->size())));
            value->erase(gone);
        } else {
            *value = WrongValue(dice);
        }
    }
    return Engine::WriteJson(tree);
}

}

/// All but the tiles of games, where nothing can be done.
std::vector<std::string> AllScenes() {
    std::vector<std::string> scenes;
    std::error_code missing;
    for (auto& file : std::filesystem::directory_iterator(Assets::BesideProgram() + "/app", missing)) {
        if (file.path().extension() != ".bundle") continue;
        auto bundle = BundleFile::Open(file.path());
        for (auto& entry : bundle->Entries())
            if (entry.kind == "scene" && !entry.name.ends_with("-picture")) scenes.push_back(entry.name);
    }
    // Folders are read in no promised order, so sorting is what lets a seed pick the same scene
    // each time. It must also come before unique, which only drops equal neighbours.
    std::sort(scenes.begin(), scenes.end());
    scenes.erase(std::unique(scenes.begin(), scenes.end()), scenes.end());
    return scenes;
}

// The child lives only as long as this call, and _child points at it, so the steps that use it
// must run from here. Learning comes before the first action because Misbehave draws on the
// learned answers.
void RandomPlayer::Play(int actions) {
    Child::Start start;
    // The app's own chance hangs on the seed too, otherwise the same actions could meet a
    // different game when the seed is played again.
    start.chance = int(_seed);
    if (_dice(3) == 0) start.screen = {720, 1600};
    Child child(start);
    _child = &child;
    Log::BeginErrorWatch();
    Learn();
    Enter();
    // Note prints _played as the number of the action. After the loop it equals the wanted count,
    // so a fault found in Recover shows as action 150 when 150 were asked for.
    for (_played = 0; _played < actions; ++_played) Act();
    Recover();
    Log::EndErrorWatch();
}

// Runs one step under an alarm, then compares the work it took with the time that was played and
// picks up the exceptions logged meanwhile. A PlayError just ends the step early, so an action may
// try to press what is not there.
template <class Action>
void RandomPlayer::Do(const std::string& what, const Action& action) {
    // Both are seconds, but of different clocks: the alarm runs on real time, while slow is
    // measured in work beyond the time played. A step that plays 2 seconds and works for 11 is 9
    // too long and gets noted.
    constexpr int hangs = 90, slow = 8;
    _last.push_back(what);
    if (_last.size() > 12) _last.erase(_last.begin());
    if (std::getenv("TRACE")) std::fprintf(stderr, "## %d %s\n", _played, what.c_str());
    // Ends the process when the app never comes back.
    alarm(hangs);
    double before = SecondsOfWork(), playedBefore = _child->Played();
    try {
        action();
    } catch (const PlayError&) {
        // There was nothing to press.
    }
    // A process has only one alarm. A Do inside the action of another would switch off the outer
    // one here, so steps must follow one another and not nest.
    alarm(0);
    // A second of play may take a second of work, which is little where sanitizers watch.
    double took = SecondsOfWork() - before - (_child->Played() - playedBefore);
    // Under driven time the app waits for web pages.
    if (took > slow && _child->SceneName() != "showroom-web")
        Note("SLOW", what.substr(0, 40) + " took " + std::to_string(int(took)) + " s too long in scene " + _child->SceneName());
    // The app may complain about the school as much as it likes.
    for (auto& error : Log::TakeErrors())
        if (error.starts_with("exception")) Note("ERROR", error);
}

// Counts each fault by its kind and full text but prints it only the first time. Since the text of
// a slow step holds its seconds, the same step with 9 and with 12 seconds makes two faults.
void RandomPlayer::Note(const std::string& kind, const std::string& what) {
    if (++_faults[kind + " " + what] > 1) return;
    std::printf("%s [seed %u, scene %s, action %d] %s\n    after:", kind.c_str(), _seed, _scene.c_str(), _played, what.substr(0, 400).c_str());
    for (auto& one : _last) std::printf(" %s;", one.substr(0, 90).c_str());
    std::printf("\n");
    // The alarm may kill the process in a later step, and lines still waiting in the buffer would
    // be lost with it.
    std::fflush(stdout);
}

/// The answers of a healthy school, to be spoilt later.
void RandomPlayer::Learn() {
    // Plays the way home once for each of two users. If a step fails, the rest of that visit is
    // skipped, but what the school has answered by then is still kept. Answers are stored by
    // method and path, so a later one replaces an earlier one for the same request.
    for (auto [name, password] : {std::pair{"sa12", "apple"}, {"ada@okafor.example", "rainbow7"}}) {
        _child->Open("start");
        try {
            _child->SignIn(name, password);
            _child->WaitToSee("My family", 4);
            _child->Press("My family");
            _child->Wait(2);
        } catch (const PlayError&) {
        }
        for (auto& entry : _child->TheSchool().Log())
            if (entry.status == 200) _answers[entry.method + " " + entry.path] = entry.answer;
    }
}

/// A game asks its questions only of who is signed in: most times Sam is.
void RandomPlayer::Enter() {
    bool isGame = bool(Kelvex::GamesFramework::BuildGameList::FindByScene(_scene));
    // One time in four a game is opened directly, without the way through home, so that it also
    // meets a player it does not expect.
    if (!isGame || _dice(4) == 0) return Do("open " + _scene, [&] { _child->Open(_scene); });
    Do("play " + _scene, [&] {
        _child->ComeHome();
        _child->GoTo(_scene);
    });
    if (_dice(3) == 0) PlayToTheEnd();
}

/// So that it also goes wrong where the results are shown: up to there only the child plays badly.
void RandomPlayer::PlayToTheEnd() {
    // Counted in played time, not real time. The loop ends sooner when the scene changes or "Go
    // on" appears.
    constexpr double atMost = 300;
    double until = _child->Played() + atMost;
    while (_child->Played() < until && _child->SceneName() == _scene && !_child->Sees("Go on"))
        Do("play on", [&] {
            // This wait moves the played time on; without it the limit above might not be reached.
            _child->Wait(0.5);
            for (auto* onward : {"Play on", "Okay", "Play"}) _child->PressIfThere(onward);
            Answering::RightIfAsked(*_child);
            auto& hands = _child->TheHands();
            if (_dice(2)) return hands.Tap(1, Target());
            hands.Hold(1, Target());
            hands.Pull(1, Target(), 0.5);
            hands.LetGo(1);
        });
}

// Asks for the size each time, because the screen may have been resized or turned since. On 1280
// by 720, two parts of 0.5 give 640, 360.
Vec2 RandomPlayer::Pixel() {
    auto size = Screen::Now().Size();
    return {_dice.Part() * float(size.x), _dice.Part() * float(size.y)};
}

/// The middles of all that takes presses.
std::vector<Vec2> RandomPlayer::Targets() const {
    // The search yields interfaces, so the cast leads back to the component and its object; what
    // has no rectangle has no middle and is left out. A part that takes both clicks and downs is
    // listed twice and so is hit more often.
    std::vector<Vec2> places;
    auto add = [&](auto& all) {
        for (auto& one : all)
            if (auto* part = dynamic_cast<Component*>(one.Get()); part && Rectangle::Of(part->Object()))
                places.push_back(MiddleOf(part->Object()));
    };
    // The results need names of their own, since add takes a plain reference, which cannot bind to
    // a temporary.
    auto clicks = World::Now().FindAll<IPointerClick>();
    auto downs = World::Now().FindAll<IPointerDown>();
    add(clicks);
    add(downs);
    return places;
}

// One time in eight, or when nothing takes presses, any pixel will do. The empty list is checked
// first so that the dice never choose from nothing.
Vec2 RandomPlayer::Target() {
    auto places = Targets();
    return places.empty() || _dice(8) == 0 ? Pixel() : _dice.Of(places);
}

void RandomPlayer::Misbehave() {
    School::Order order;
    auto known = _answers.begin();
    std::advance(known, _dice(int(_answers.size())));
    // Four times in five the order concerns one request whose answer was learned, otherwise all of
    // them.
    order.which = _dice(5) ? known->first : "*";
    order.times = _dice(3) ? _dice(4) + 1 : -1;
    static const int codes[] = {400, 401, 403, 404, 422, 429, 500, 502, 503, 204, 302};
    // One throw in five sets a status and one a delay of 0.1 to 20 seconds; the other three spoil
    // the answer. For "*" there is no single answer to spoil, so a status of 500 stands in. Spoil
    // works on a copy, and the learned answers stay healthy.
    switch (_dice(5)) {
        case 0: order.status = _dice.Of(codes); break;
        case 1: order.delay = 0.1 + _dice(200) * 0.1; break;
        default:
            if (order.which == "*") order.status = 500;
            else order.body = Spoil(known->second, _dice);
    }
    Do("school " + order.which + " " + (order.status ? std::to_string(*order.status) : "") + " delay " +
           std::to_string(order.delay) + " " + order.body.value_or("").substr(0, 60),
       [&] { _child->TheSchool().Obey(order); });
}

/// So that the play also gets behind the sign-in.
void RandomPlayer::SignIn() {
    _child->TheSchool().ForgetOrders();
    // The network and the school are put right first, or the sign-in would mostly fail for reasons
    // that earlier actions left behind.
    _child->SetOnline(_online = true);
    bool parent = _dice(3) == 0;
    Do(parent ? "sign in as Ada" : "sign in as Sam", [&] {
        if (_dice(2)) _child->OpenAgain();
        _child->SignIn(parent ? "ada@okafor.example" : "sa12", parent ? "rainbow7" : "apple");
        _child->Wait(_dice(3));
        // If the button is not there, the PlayError ends in Do, and the step counts as done.
        if (_dice(2)) _child->Press("Yes please!");
    });
}

// One throw of 0 to 99 picks the action. The limits below are upper bounds tested in rising order,
// and each branch returns: 45 in 100 are taps, the next 7 fingers, the next 6 drags. Moving a
// limit changes the share of its neighbour too, and an added or removed throw changes what old
// seeds play.
void RandomPlayer::Act() {
    if (!_online && _dice(6) == 0) _child->SetOnline(_online = true);
    if (_dice(45) == 0) return SignIn();
    // Who only guesses sees little of a game.
    if (_dice(6) == 0) return Do("answer", [&] { Answering::RightIfAsked(*_child); });
    auto place = Target();
    auto at = " " + std::to_string(int(place.x)) + "," + std::to_string(int(place.y));
    int choice = _dice(100);
    if (choice < 45) return Do("tap" + at, [&] { _child->Tap(place); });
    if (choice < 52) {
        // Several fingers, which come and go as they like.
        static const TouchPhase phases[] = {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Stationary, TouchPhase::Ended,
                                            TouchPhase::Cancelled};
        return Do("fingers", [&] {
            for (int i = _dice(12) + 1; i > 0; --i) {
                // One touch in four lands far out on purpose: on a width of 1280 the place runs
                // from -500 to 3340.
                Input::FeedTouch({_dice(4), _dice.Of(phases), _dice(4) ? Target() : Pixel() * 3.0f - 500.0f});
                if (_dice(2)) _child->Wait(0.03);
            }
            // Lifts the four fingers, also those that never came down, so that none stays on the
            // glass into the next action.
            for (int finger = 0; finger < 4; ++finger) Input::FeedTouch({finger, TouchPhase::Ended, Pixel()});
            _child->Wait(0.03);
        });
    }
    if (choice < 58)
        return Do("drag" + at, [&] {
            Vec2 to = _dice(2) ? Target() : Pixel();
            Input::FeedTouch({0, TouchPhase::Began, place});
            // Eight equal moves with a little time before each, so that the app sees a path and
            // not a jump. From 100 to 500 the finger passes 150, 200 and so on up to 500.
            for (int i = 1; i <= 8; ++i) {
                _child->Wait(0.03);
                Input::FeedTouch({0, TouchPhase::Moved, place + (to - place) * (float(i) / 8)});
            }
            Input::FeedTouch({0, TouchPhase::Ended, to});
            _child->Wait(0.06);
        });
    if (choice < 68) {
        std::string text = _dice(12) ? _dice.Of(Texts) : std::string(std::size_t(_dice(3000)), 'm');
        return Do("type " + text, [&] {
            auto fields = World::Now().FindAll<TextInput>();
            // Two times in three a field is tapped first, if there is one; otherwise the text goes
            // wherever typing happens to lead just then.
            if (!fields.empty() && _dice(3)) _child->Tap(MiddleOf(_dice.Of(fields)->Object()));
            Input::FeedText(text);
            _child->Wait(0.06);
        });
    }
    if (choice < 72) {
        static const Key keys[] = {Key::Backspace, Key::Return, Key::Escape, Key::Space, Key::Delete, Key::Up, Key::Down,
                                   Key::Left, Key::Right, Key::Home, Key::End, Key::LeftShift, Key::A, Key::D, Key::O, Key::R};
        Key key = _dice.Of(keys);
        return Do("key " + std::to_string(int(key)), [&] {
            Input::FeedKey(key, true);
            _child->Wait(_dice(2) ? 0.03 : 1);
            // One time in five the key is not let go and stays held during the actions that
            // follow.
            if (_dice(5)) Input::FeedKey(key, false);
            _child->Wait(0.03);
        });
    }
    if (choice < 76) return Do("turn", [&] {
            Turning::Hold(WayUp(_dice(4)));
            _child->Wait(0.1);
        });
    if (choice < 77) {
        static const Int2 sizes[] = {{320, 200}, {2400, 1080}, {1280, 720}, {768, 1024}, {1, 1}, {3000, 100}, {720, 1280}};
        // Half of the sizes differ from the present one by -20 to 19 in each direction. The next
        // line keeps both sides at 1 or more, which a shrinking tiny screen would otherwise fall
        // below.
        auto size = _dice(2) ? _dice.Of(sizes) : Screen::Now().Size() + Int2(_dice(40) - 20, _dice(40) - 20);
        size = {std::max(size.x, 1), std::max(size.y, 1)};
        return Do("resize " + std::to_string(size.x), [&] {
            Screen::Now().Resize(size);
            _child->Wait(0.1);
            // A screen one pixel wide only has to be survived: it goes straight back to 1280 by
            // 720, as nothing could be hit on it. Other sizes stay for the actions that follow.
            if (size.x > 1) return;
            Screen::Now().Resize({1280, 720});
            _child->Wait(0.1);
        });
    }
    // The name is chosen before the action flips _online, so it tells where the network is going.
    if (choice < 80) return Do(_online ? "network away" : "network back", [&] { _child->SetOnline(_online = !_online); });
    if (choice < 83)
        return Do("background", [&] {
            TellAppFocus(false);
            if (_dice(2)) TellAppPause(true);
            if (_dice(2)) _child->Wait(_dice(10) * 0.3);
            // Told even when no pause came before, so the app also meets a return without a
            // leaving. The focus stays away one time in five.
            TellAppPause(false);
            if (_dice(5)) TellAppFocus(true);
        });
    if (choice < 92) return Misbehave();
    if (choice < 94) return Do("school is itself again", [&] { _child->TheSchool().ForgetOrders(); });
    if (choice < 97) return Do("wait", [&] { _child->Wait(_dice.Part() * 8); });
    if (choice < 98) {
        std::string link = _dice.Of(Links);
        return Do("link " + link, [&] {
            Device::Now().ReceiveLink(link);
            _child->Wait(0.2);
        });
    }
    if (choice < 99) return Do("draw", [&] { Ui::LayoutAll(); Drawing::RenderFrame(); });
    Do("open again", [&] { _child->OpenAgain(); });
}

/// Once all is well again, a child must find a way on.
void RandomPlayer::Recover() {
    // Takes back what the random actions may have left behind, before anything is judged.
    // Otherwise a lost network or a finger still down could pass for a stuck app.
    _child->TheSchool().ForgetOrders();
    _child->SetOnline(_online = true);
    for (int finger = 0; finger < 4; ++finger) Input::FeedTouch({finger, TouchPhase::Ended, {0, 0}});
    TellAppPause(false);
    TellAppFocus(true);
    Screen::Now().Resize({1280, 720});
    // Longer than the longest delay Misbehave orders, 20 seconds, so that late answers can still
    // arrive.
    Do("recover", [&] { _child->Wait(40); });
    // Where the school wants nobody to play, only another place helps.
    auto refusals = World::Now().FindAll<LocationVerifierPopup>();
    if (std::ranges::any_of(refusals, [](auto& refusal) { return !refusal->Object().template FindBelow<Button>(); }))
        Do("go elsewhere", [&] { _child->OpenAgain(); _child->Wait(10); });
    // Taken after the waiting and a possible reopening, so that only what the taps below change
    // counts as a way on.
    auto before = _child->Texts();
    std::string scene = _child->SceneName();
    bool moved = false;
    // Each in turn, since most may lie below a message.
    auto places = Targets();
    // Makes at least 60 taps unless something changes sooner. With 12 targets, each is tapped once
    // and the other 48 go to targets thrown anew, which may hit what appeared in the meantime. A
    // new scene or any changed text is enough.
    for (std::size_t i = 0; i < std::max<std::size_t>(places.size(), 60) && !moved; ++i) {
        Do("recovery tap", [&] { _child->Tap(i < places.size() ? places[i] : Target()); _child->Wait(0.5); });
        moved = _child->SceneName() != scene || _child->Texts() != before;
    }
    // A showroom may have nothing to press, and at the picnic one can only eat.
    if (!moved && !scene.starts_with("showroom") && scene != "picnic") {
        std::string shown;
        for (auto& text : _child->Texts()) shown += text.substr(0, 30) + " / ";
        Note("STUCK", "scene " + scene + " shows " + shown);
        _child->TakePicture("build/pictures/stuck-" + std::to_string(_seed) + ".png");
    }
}

// Without a scene the seed chooses one: of 5 scenes, seed 17 takes the one at index 2. So a seed
// repeats its play only while the list of scenes stays the same. True means that no fault was
// noted.
bool PlaySeed(unsigned seed, std::string scene) {
    constexpr int actions = 150;
    auto scenes = AllScenes();
    if (scene.empty()) scene = scenes[seed % scenes.size()];
    RandomPlayer player(seed, scene);
    player.Play(actions);
    return player.Faults() == 0;
}

// The parent only starts processes and waits for them; the playing happens in the forks, so a
// crash or a hang ends one play and not the whole run. True means that none counted as failed.
bool PlayAtRandom(double seconds) {
    // Sanitizers end with 1.
    constexpr int faulty = 3;
    std::filesystem::create_directories("build/random");
    auto until = Clock::now() + std::chrono::duration<double>(seconds);
    // Half of the processor's threads, but at least one, as hardware_concurrency may also answer
    // 0.
    std::size_t together = std::max(1u, std::thread::hardware_concurrency() / 2);
    std::random_device chance;
    std::map<pid_t, unsigned> playing;
    // What fails is played once more: only what fails again, crashes or hangs is sure to be the app's fault.
    std::vector<unsigned> again;
    // Seeds that had their second try. They are not tried a third time and do not count again as
    // played.
    std::set<unsigned> repeated;
    int played = 0, failed = 0;
    // Once the time is up no new seeds begin, but running plays are awaited and repeats still get
    // their turn.
    while (Clock::now() < until || !playing.empty() || !again.empty()) {
        if ((Clock::now() < until || !again.empty()) && playing.size() < together) {
            unsigned seed = chance() % 1000000;
            if (!again.empty()) {
                seed = again.back();
                again.pop_back();
                repeated.insert(seed);
            }
            // A fork copies what is still in the buffer, and both processes would then print it.
            std::fflush(stdout);
            if (auto process = fork()) {
                playing[process] = seed;
            } else {
                auto log = "build/random/" + std::to_string(seed) + ".log";
                // Only stderr goes to the seed's log; the faults that Note prints still reach the
                // common output. Exit code 2 differs from faulty, so a log that cannot be opened
                // counts as a crash.
                if (!std::freopen(log.c_str(), "w", stderr)) _exit(2);
                bool good = PlaySeed(seed);
                // _exit does not write out the buffers, so this must come before it.
                std::fflush(stdout);
                _exit(good ? 0 : faulty);
            }
            continue;
        }
        int status = 0;
        // Reached only when the places are full or nothing is left to start, so blocking here
        // costs no time.
        auto ended = playing.find(wait(&status));
        if (ended == playing.end()) continue;
        auto log = "build/random/" + std::to_string(ended->second) + ".log";
        played += !repeated.contains(ended->second);
        if (status) {
            // Only a first ending with code 3 earns a repeat and is not yet counted as failed. A
            // second one is, and so is a crash or a hang at once.
            bool failing = WIFEXITED(status) && WEXITSTATUS(status) == faulty;
            if (failing && !repeated.contains(ended->second)) again.push_back(ended->second);
            else ++failed;
            // SIGALRM comes from the alarm set in Do and so means a hang. Other signals and exit
            // codes, such as the 1 of sanitizers, count as a crash.
            const char* how = failing ? "failed" : !WIFEXITED(status) && WTERMSIG(status) == SIGALRM ? "hung" : "crashed";
            std::printf("Seed %u %s; to play it again: ./look --seed %u. Its log: %s\n", ended->second, how, ended->second, log.c_str());
        } else {
            // Logs stay only for plays that ended badly. A repeat writes to the same name, so a
            // seed that does well the second time leaves none.
            std::filesystem::remove(log);
        }
        playing.erase(ended);
    }
    std::printf("%d random plays, %d failed\n", played, failed);
    return !failed;
}
