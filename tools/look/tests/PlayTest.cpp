/*
 * Tests the language of plays by running short ones against scenes made in code. Mirror writes the
 * input, date and luck that it finds in each frame into its text, which the lines of a play then
 * check. Fault runs such a play and hands back the message of its error, or nothing, so that a
 * test can also ask for a certain failure. Asker does the same for the order of answers from the
 * school.
 */
#include "tools/look/Play.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "core/collections/RandomExtension.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/log/Errors.h"
#include "engine/log/Log.h"
#include "engine/random/Random.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

using namespace Engine;
namespace RandomExtension = Kelvex::GamesFramework::Utils::RandomExtension;

namespace {

/// Shows what is done to it: "2 fingers at 100,200 300,400 · Up · 3 taps · 24 December", and breaks on demand.
class Mirror : public Component {
public:
    using Needs = Companions<Canvas, Text>;
    void OnFrame() override {
        std::string shown = std::to_string(Input::Touches().size()) + " fingers at";
        for (auto& touch : Input::Touches()) {
            shown += " " + std::to_string(int(touch.position.x)) + "," + std::to_string(int(touch.position.y));
            // A finger that was dragged counts as well when it lifts, not just a quick tap.
            _taps += touch.phase == TouchPhase::Ended;
        }
        for (auto [key, name] : {std::pair{Key::Up, "Up"}, {Key::A, "A"}, {Key::Space, "Space"}})
            if (Input::KeyIsDown(key)) shown += std::string(" and ") + name;
        // Typed text adds up over the frames, so keys pressed one after another can be checked
        // together at the end.
        _typed += Input::TypedText();
        auto now = DateTime::Now();
        shown += ", " + std::to_string(_taps) + " taps, typed " + _typed + ", day " + std::to_string(now.Day()) + "." +
                 std::to_string(now.Month()) + " at " + std::to_string(now.Hour()) + ", luck " + std::to_string(_luck);
        Object().Find<Text>()->SetText(shown);
        // The two keys fail in different ways: x throws out of the frame, y just writes an error
        // to the log.
        if (Input::KeyWentDown(Key('x'))) throw std::runtime_error("the mirror broke");
        if (Input::KeyWentDown(Key('y'))) Log::Error("The mirror is dirty");
    }

private:
    // One generator gives the thousands and the other the last three digits: 412 and 87 make
    // 412087. A change in either shows. Both are drawn when the component is made, so a play must
    // set its chance before it opens the scene.
    int _taps = 0, _luck = Random::Int(0, 1000) * 1000 + RandomExtension::SharedGenerator().Below(1000);
    std::string _typed;
    DESCRIBE(Mirror, (Component))
};
REGISTER_TYPE(Mirror)

/// A scene with nothing but this component.
template <class T>
void Provide(const char* name) {
    Scenes::Provide(name, [] {
        std::vector<std::unique_ptr<SceneObject>> roots;
        // The object has this name whatever the component is; a play taps it by that name.
        roots.push_back(SceneObject::Make("Mirror"));
        roots.back()->Add<T>();
        return roots;
    });
}

/// What is wrong with this play; nothing when it goes well.
std::string Fault(const std::string& lines) {
    // Other exceptions than PlayError pass through and fail the test by themselves.
    Provide<Mirror>("mirror");
    auto file = testing::TempDir() + "/mirror.play";
    std::ofstream(file) << lines;
    try {
        Play::Run(file, testing::TempDir());
        return "";
    } catch (const PlayError& error) {
        return error.what();
    }
}

// Heights in a play run against those of the input, and the two add up to 720 here: 620 shows as
// 100, and pulling by -100 makes that 200. The comma in "typed a 7," belongs to the text after it
// and proves that nothing more was typed.
TEST(Play, HandsDoWhatTheLinesSay) {
    EXPECT_EQ(Fault(R"(open "mirror"
hold at 100, 620
hold 300, 420 with finger 2
see "2 fingers at 100,100 300,300"
pull by 50, -100
see "150,200 300,300"
let go with finger 2
see "1 fingers at 150,200"
let go
hold key Up
wait 1 second
hold key a
see "and Up and A"
let key Up go
don't see "Up"
let key a go
press key Space
press key 7
see "typed a 7,"
repeat until see "5 taps"
    tap "Mirror"
see "0 fingers"
it is 2026-12-24 10:30
wait 1 second
see "day 24.12 at 10")"), "");
}

TEST(Play, ChanceFallsAlikeEachTime) {
    auto luck = [](std::string first) {
        // The mirror shows no question mark, so this play fails on purpose and its message brings
        // the shown text along.
        auto fault = Fault(first + "\nopen \"mirror\"\nsee \"?\"");
        // Twelve characters hold "luck " and up to seven digits. Without the word in the message,
        // substr throws and the test fails.
        return fault.substr(fault.find("luck"), 12);
    };
    EXPECT_EQ(luck(""), luck(""));
    EXPECT_NE(luck(""), luck("chance is 7"));
}

/// Asks the school much at once, and shows which answers came in which frame.
class Asker : public Component {
public:
    using Needs = Companions<Canvas, Text>;
    void OnStarted() override {
        for (char name = 'a'; name < 'j'; ++name)
            Http::Send({.url = std::string("https://school.example/") + name}, [this, name](auto&) { _heard += name; });
    }
    void OnFrame() override {
        // A full stop closes the answers of one frame. Frames without an answer add nothing, so
        // the stops do not measure time.
        if (!_heard.empty()) _shown += std::exchange(_heard, "") + ".";
        Object().Find<Text>()->SetText(_shown);
    }

private:
    std::string _heard, _shown;
    DESCRIBE(Asker, (Component))
};
REGISTER_TYPE(Asker)

TEST(Play, AnswersComeInOrder) {
    // Although the delay of b is named first, a and b come last and in the order in which they
    // were asked.
    Provide<Asker>("asker");
    EXPECT_EQ(Fault(R"(school delays GET /b by 1 second
school delays GET /a by 1 second
open "asker"
wait 2 seconds
see "cdef.ghi.ab.")"), "");
}

TEST(Play, ErrorsInTheLogFailIt) {
    struct {
        const char *lines, *fault;
    } cases[] = {
        {"press key x", "mirror.play:2: press key x\n  in the log: exception: the mirror broke"},
        {"press key y", "The mirror is dirty"},
        {"expect the error \"broke\"\npress key x", ""},
        {"expect the error \"broke\"\npress key y", "The mirror is dirty"},
        {"expect the error \"broke\"", "this error did not come: broke"},
        {"sing a song", "nobody understands this line"},
        {"repeat until see \"a\"", "indented"},
    };
    for (auto& one : cases) {
        // The opening line comes first, so the line under test is the second, as the first case
        // expects in "mirror.play:2". An empty fault means that the play must go well.
        auto fault = Fault("open \"mirror\"\n" + std::string(one.lines));
        EXPECT_TRUE(*one.fault ? fault.find(one.fault) != fault.npos : fault.empty()) << one.lines << "\n" << fault;
    }
}

}
