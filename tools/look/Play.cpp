/*
 * Reads plays, text files with one action a line, and performs them on a Child. Read turns a file
 * into numbered lines, Perform goes through them and handles repeated blocks, and Act finds the
 * pattern in Lines that fits a line and calls its function. Everything a line works with is in the
 * Stage, which lives for one run of the play. Run performs a file once for each form of the screen
 * and collects the pictures in a sheet; Follow performs single lines that come from another
 * process. Trouble travels as PlayError, with the file and line added on the way up.
 */
#include "tools/look/Play.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <span>

#include "engine/drawing/Screen.h"
#include "engine/log/Errors.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "framework/session/BuildGameList.h"
#include "framework/session/GameSession.h"
#include "online/records/Activity.h"
#include "tools/look/Answering.h"
#include "tools/look/Cost.h"
#include "tools/look/Sheet.h"

using namespace Engine;

namespace {

/// What a line may use.
struct Stage {
    Child child;
    std::string pictures, name;
    /// What the names of pictures end in while the screen has another form.
    std::string ending = {};
    // Counts pictures that the play gives no name; they are called by this number.
    int taken = 0;
    /// None in a friend's app.
    Sheet* sheet = nullptr;
};
using Words = std::smatch;

/// In a line's pattern, TEXT is a text in quotes, NUMBER a number, REQUEST a method and path, FRIEND "a friend" or
/// "friend 2", VALUES a list in brackets, FINGER "with finger 2" or nothing, TIMES "once", "3 times" or nothing, and
/// PLACE `"Ball"`, `640, 360` or `by 0, 100`.
struct Line {
    const char* pattern;
    // A plain function pointer, so the functions in the table can capture nothing and get all they
    // need from the stage.
    void (*act)(Stage&, const Words&);
};

// Declared ahead because the table below calls it for "do", while it needs the table itself by way
// of Act.
void Perform(Stage& stage, const std::string& file, const std::string& first, const std::string& second);

School::Json ReadJson(const std::string& text) {
    // With false as its last argument, parse reports bad text through is_discarded instead of an
    // exception, so the message can show the text.
    auto json = School::Json::parse(text, nullptr, false);
    if (json.is_discarded()) throw PlayError("this is no JSON: " + text);
    return json;
}

/// "friend 2" is the second, "the friend" the first.
int FriendIn(const Words& words) { return words[1].matched ? std::stoi(words[1]) : 1; }
School::Json ValuesIn(const std::ssub_match& word) {
    // The brackets of VALUES are left out of the group, so "2, true" becomes the list [2, true].
    // Without any, the list is empty.
    return word.matched ? ReadJson("[" + std::string(word) + "]") : School::Json::array();
}

int Finger(const std::ssub_match& word) { return word.matched ? std::stoi(word) : 1; }
/// The place that begins at this word; `from` is where the finger is.
Vec2 PlaceIn(Stage& stage, const Words& words, std::size_t at, std::optional<Vec2> from = {}) {
    // PLACE has four groups, counted from `at`: the name, the word "by", and the two numbers.
    // Either the name or the numbers have matched.
    if (words[at].matched) return stage.child.PlaceOf(words[at]);
    Vec2 units(std::stof(words[at + 2]), std::stof(words[at + 3]));
    if (!words[at + 1].matched) return stage.child.PlaceAt(units);
    if (!from) throw PlayError("\"by\" is for a finger that holds something");
    // Units become pixels by way of PlaceAt. Taking away the place of 0, 0 leaves the bare
    // distance, whatever place on the screen the units start from.
    return *from + stage.child.PlaceAt(units) - stage.child.PlaceAt({0, 0});
}

/// By its id, without the way through the hub; alone unless told with whom.
void StartGame(const std::string& id, const std::string& subject, const std::string& scope) {
    auto game = Kelvex::GamesFramework::BuildGameList::Find(id);
    if (!game) throw PlayError("there is no game " + id);
    auto activity = std::make_shared<Activities::TrainingActivity>();
    activity->id = "training:" + subject;
    activity->type = "training";
    activity->subject = subject;
    // Set before the game is loaded, so that the game finds its activity from the start.
    Activities::Activity::SetCurrent(activity);
    Kelvex::GamesFramework::Manager::GameSession::LoadGame(game, subject, scope);
}

DateTime ReadDate(const std::string& text) {
    auto date = DateTime::Read(text, false);
    if (!date) throw PlayError("this is no date: " + text);
    return *date;
}

School::Order OrderFor(const Words& words, std::size_t timesAt) {
    School::Order order;
    order.which = words[1];
    // stoi stops at the first character that is no digit, so "3 times" gives 3. When TIMES is left
    // out, the order keeps its own default.
    if (words[timesAt].matched) order.times = words[timesAt] == "once" ? 1 : std::stoi(words[timesAt]);
    return order;
}

/// What scenes change for themselves is as it was before any of them.
void ExpectUsualWorld() {
    // A fresh Rules holds the usual values, so a changed default needs no change here. The usual
    // step, in contrast, is written down below.
    const Physics::Rules usual;
    auto& now = Physics::Now();
    constexpr float usualStep = 0.02f;
    if (now.gravity != usual.gravity) throw PlayError("gravity is " + std::to_string(now.gravity.y));
    if (now.rounds != usual.rounds || now.ignored != usual.ignored) throw PlayError("things push each other otherwise");
    if (Time::FixedStep() != usualStep) throw PlayError("a fixed step takes " + std::to_string(Time::FixedStep()));
    if (Time::Scale() != 1) throw PlayError("time runs at " + std::to_string(Time::Scale()));
}

// The first pattern that fits the whole line wins, so a special line must stand above a general
// one: "friend: vanish" comes before "friend: (.*)", which would send the word to the friend's
// app. Groups are counted after the capital words are replaced: PLACE brings four and FRIEND,
// TEXT, NUMBER, REQUEST, VALUES, FINGER and TIMES one each. A change to a pattern can therefore
// shift the numbers that its function uses.
const Line Lines[] = {
    {"do TEXT(?: with TEXT(?: and TEXT)?)?", [](Stage& s, const Words& w) { Perform(s, w[1], w[2], w[3]); }},
    {"expect the error TEXT", [](Stage&, const Words& w) { Log::ExpectError(w[1]); }},
    {"open the app", [](Stage& s, const Words&) { s.child.Open(); }},
    {"open the app again", [](Stage& s, const Words&) { s.child.OpenAgain(); }},
    {"open TEXT", [](Stage& s, const Words& w) { s.child.Open(w[1]); }},
    {"there is nothing to tell", [](Stage& s, const Words&) { s.child.HaveNothingToTell(); }},
    {"go to scene TEXT", [](Stage& s, const Words& w) { s.child.GoTo(w[1]); }},
    {"start the game TEXT(?: in TEXT)?(?: with TEXT)?",
     [](Stage&, const Words& w) { StartGame(w[1], w[2].matched ? std::string(w[2]) : "maths", w[3].matched ? std::string(w[3]) : "single"); }},
    {"tell what a frame costs",
     [](Stage& s, const Words&) { std::printf("%s: %s\n", s.name.c_str(), Cost::Of(s.child).ToText().c_str()); }},
    {"a frame has at most (\\d+) triangles",
     [](Stage& s, const Words& w) {
         // Kept, so that the message tells the same measurement that was compared.
         auto cost = Cost::Of(s.child);
         if (cost.triangles > std::stol(w[1])) throw PlayError("that is too much: " + cost.ToText());
     }},
    {"wait NUMBER seconds?", [](Stage& s, const Words& w) { s.child.Wait(std::stod(w[1])); }},
    {"wait to see TEXT", [](Stage& s, const Words& w) { s.child.WaitToSee(w[1]); }},
    {"wait NUMBER seconds? to see TEXT", [](Stage& s, const Words& w) { s.child.WaitToSee(w[2], std::stod(w[1])); }},
    {"see TEXT", [](Stage& s, const Words& w) { s.child.ExpectToSee(w[1]); }},
    {"see TEXT in TEXT", [](Stage& s, const Words& w) { s.child.ExpectToSeeIn(w[1], w[2]); }},
    {"don't see TEXT", [](Stage& s, const Words& w) { s.child.ExpectNotToSee(w[1]); }},
    {"the world is as usual", [](Stage&, const Words&) { ExpectUsualWorld(); }},
    {"be in scene TEXT",
     [](Stage& s, const Words& w) {
         if (s.child.SceneName() != w[1]) throw PlayError("the scene is " + s.child.SceneName());
     }},
    {"press TEXT", [](Stage& s, const Words& w) { s.child.Press(w[1]); }},
    {"press TEXT if it is there", [](Stage& s, const Words& w) { s.child.PressIfThere(w[1]); }},
    {"press key (\\S+)", [](Stage& s, const Words& w) { s.child.PressKey(w[1]); }},
    {"hold key (\\S+)", [](Stage& s, const Words& w) { s.child.TheHands().HoldKey(w[1]); }},
    {"let key (\\S+) go", [](Stage& s, const Words& w) { s.child.TheHands().LetKeyGo(w[1]); }},
    {"tap(?: at)? PLACE FINGER",
     [](Stage& s, const Words& w) { s.child.TheHands().Tap(Finger(w[5]), PlaceIn(s, w, 1)); }},
    {"hold(?: at)? PLACE FINGER",
     [](Stage& s, const Words& w) { s.child.TheHands().Hold(Finger(w[5]), PlaceIn(s, w, 1)); }},
    {"pull(?: to)? PLACE(?: in NUMBER seconds?)? FINGER",
     [](Stage& s, const Words& w) {
         auto& hands = s.child.TheHands();
         int finger = Finger(w[6]);
         // PLACE takes groups 1 to 4, so the seconds are group 5 and the finger is 6. PlaceOf
         // throws if the finger holds nothing, which is why "by" has a starting place here.
         hands.Pull(finger, PlaceIn(s, w, 1, hands.PlaceOf(finger)), w[5].matched ? std::stod(w[5]) : 0.3);
     }},
    {"let go FINGER", [](Stage& s, const Words& w) { s.child.TheHands().LetGo(Finger(w[1])); }},
    {"type TEXT into TEXT", [](Stage& s, const Words& w) { s.child.Type(w[1], w[2]); }},
    {"answer right", [](Stage& s, const Words&) { Answering::Right(s.child); }},
    {"answer right if asked", [](Stage& s, const Words&) { Answering::RightIfAsked(s.child); }},
    {"answer wrong", [](Stage& s, const Words&) { Answering::Wrong(s.child); }},
    {"answer TEXT", [](Stage& s, const Words& w) { Answering::With(s.child, w[1]); }},
    {"drag TEXT to TEXT", [](Stage& s, const Words& w) { s.child.Drag(w[1], w[2]); }},
    {"it is a school morning", [](Stage& s, const Words&) { s.child.SetDate({2026, 6, 10, 10}); }},
    {"it is after school", [](Stage& s, const Words&) { s.child.SetDate({2026, 6, 10, 18}); }},
    {"it is (\\d{4}-\\d\\d-\\d\\d(?: \\d\\d:\\d\\d)?)", [](Stage& s, const Words& w) { s.child.SetDate(ReadDate(w[1])); }},
    {"chance is (\\d+)", [](Stage& s, const Words& w) { s.child.SetChance(std::stoi(w[1])); }},
    // Before the app is opened.
    {"the device is a Chromebook", [](Stage& s, const Words&) { s.child.TheHardware().isChromebook = true; }},
    {"the device is offline", [](Stage& s, const Words&) { s.child.SetOnline(false); }},
    {"the device is online", [](Stage& s, const Words&) { s.child.SetOnline(true); }},
    {"hold a card with TEXT before the camera(?:, turned by NUMBER degrees)?(, mirrored)?",
     [](Stage& s, const Words& w) {
         auto& hardware = s.child.TheHardware();
         hardware.card = w[1];
         // Whatever the line does not mention is set back, so a card held up later does not
         // inherit the turn or mirroring of the one before.
         hardware.turned = w[2].matched ? std::stof(w[2]) : 0;
         hardware.mirrored = w[3].matched;
     }},
    {"take the card away", [](Stage& s, const Words&) { s.child.TheHardware().card.clear(); }},
    {"the camera is refused", [](Stage& s, const Words&) { s.child.TheHardware().camera = Engine::CameraPermission::RefusedForGood; }},
    {"allow the camera in the settings",
     [](Stage& s, const Words&) {
         // Changed before the app comes back, so that it finds the new permission on its return.
         s.child.TheHardware().camera = Engine::CameraPermission::Granted;
         s.child.ComeBack();
     }},
    {"come back to the app", [](Stage& s, const Words&) { s.child.ComeBack(); }},
    {"the app store says (\\{.*\\})(?: after NUMBER seconds)?",
     [](Stage& s, const Words& w) {
         s.child.TheHardware().age = w[1];
         s.child.TheHardware().ageDelay = w[2].matched ? std::stod(w[2]) : 0;
     }},
    {"the app store never answers", [](Stage& s, const Words&) { s.child.TheHardware().ageDelay = -1; }},
    {"turn the device", [](Stage& s, const Words&) { s.child.Turn(); }},
    {"the screen is (\\d+) by (\\d+)",
     [](Stage& s, const Words& w) {
         Screen::Now().Resize({std::stoi(w[1]), std::stoi(w[2])});
         // Gives the app some frames to lay itself out for the new size before the next line looks
         // at it.
         s.child.Wait(0.1);
     }},
    {"take a picture(?: called TEXT)?",
     [](Stage& s, const Words& w) {
         // A name from the play needs the ending of the form, or the second form would overwrite
         // the picture of the first. Without one, the name of the stage already has that ending:
         // the second picture of a play "race" in a form without an ending is "race-2".
         auto name = w[1].matched ? std::string(w[1]) + s.ending : s.name + "-" + std::to_string(++s.taken);
         auto file = s.pictures + "/" + name + ".png";
         s.child.TakePicture(file);
         // A friend's app has no sheet, so its picture is only saved.
         if (s.sheet) s.sheet->Add(file);
     }},
    {"friend(?: ([123]))?: vanish", [](Stage& s, const Words& w) { s.child.TheFriends().Vanish(FriendIn(w)); }},
    {"friend(?: ([123]))?: (.*)", [](Stage& s, const Words& w) { s.child.TheFriends().Lead(FriendIn(w), w[2]); }},
    {"FRIEND joins", [](Stage& s, const Words& w) { s.child.TheFriends().Join(FriendIn(w)); }},
    {"FRIEND leaves", [](Stage& s, const Words& w) { s.child.TheFriends().Leave(FriendIn(w)); }},
    {"FRIEND calls TEXT(?: VALUES)? on TEXT",
     [](Stage& s, const Words& w) { s.child.TheFriends().Call(FriendIn(w), w[2], ValuesIn(w[3]), w[4]); }},
    {"FRIEND streams VALUES on TEXT",
     [](Stage& s, const Words& w) { s.child.TheFriends().Stream(FriendIn(w), ValuesIn(w[2]), w[3]); }},
    {"FRIEND makes TEXT(?: VALUES)?",
     [](Stage& s, const Words& w) { s.child.TheFriends().Make(FriendIn(w), w[2], ValuesIn(w[3])); }},
    {"FRIEND tells (\\d+) VALUES",
     [](Stage& s, const Words& w) { s.child.TheFriends().Tell(FriendIn(w), std::stoi(w[2]), ValuesIn(w[3])); }},
    {"FRIEND's line goes silent",
     [](Stage& s, const Words& w) { s.child.TheFriends().LineOf(FriendIn(w)).silent = true; }},
    {"FRIEND's line breaks", [](Stage& s, const Words& w) { s.child.TheFriends().Cut(FriendIn(w)); }},
    {"the child's line goes silent", [](Stage& s, const Words&) { s.child.TheFriends().LineOf(0).silent = true; }},
    {"(?:FRIEND|the child)'s line takes NUMBER seconds?",
     [](Stage& s, const Words& w) {
         // For the child the group of FRIEND stays empty, which FriendIn would take for friend 1.
         // So the text of the line decides.
         auto& line = s.child.TheFriends().LineOf(std::string(w[0]).starts_with("the child") ? 0 : FriendIn(w));
         // The same delay goes both ways, so a question and its answer take twice the number
         // given.
         line.up = line.down = std::stod(w[2]);
     }},
    {"the child's line breaks", [](Stage& s, const Words&) { s.child.TheFriends().Cut(0); }},
    {"the rooms are closed", [](Stage& s, const Words&) { s.child.TheFriends().Refuse(true); }},
    {"the rooms are full", [](Stage& s, const Words&) { s.child.TheFriends().SetMostPlayers(0); }},
    {"the rooms are open", [](Stage& s, const Words&) { s.child.TheFriends().Refuse(false), s.child.TheFriends().SetMostPlayers(20'000); }},
    {"expect REQUEST(?: with (\\{.*\\}))?",
     [](Stage& s, const Words& w) { s.child.ExpectRequest(w[1], w[2].matched ? ReadJson(w[2]) : School::Json()); }},
    {"expect no REQUEST",
     [](Stage& s, const Words& w) {
         if (s.child.FindRequest(w[1])) throw PlayError("the app did send " + std::string(w[1]));
     }},
    {"expect no request of anybody signed in",
     [](Stage& s, const Words&) {
         // Looks through everything in the log since it was last cleared, so "forget all requests"
         // marks where the watch begins.
         for (auto& request : s.child.TheSchool().Log())
             if (auto cookies = request.headers.find("Cookie"); cookies != request.headers.end() && cookies->second.find("_kelvex=") != std::string::npos)
                 throw PlayError("the app did send " + request.method + " " + request.path);
     }},
    {"forget all requests", [](Stage& s, const Words&) { s.child.TheSchool().ClearLog(); }},
    {"school fails REQUEST with NUMBER TIMES",
     [](Stage& s, const Words& w) {
         auto order = OrderFor(w, 3);
         order.status = std::stoi(w[2]);
         s.child.TheSchool().Obey(order);
     }},
    {"school fails REQUEST with NUMBER and ([{<].*)",
     [](Stage& s, const Words& w) {
         // Here the rest of the line is the body, starting with { or <, so this form has no place
         // for TIMES.
         School::Order order{.which = w[1], .status = std::stoi(w[2]), .body = std::string(w[3])};
         s.child.TheSchool().Obey(order);
     }},
    {"school delays REQUEST by NUMBER seconds? TIMES",
     [](Stage& s, const Words& w) {
         auto order = OrderFor(w, 3);
         order.delay = std::stod(w[2]);
         s.child.TheSchool().Obey(order);
     }},
    {"school never answers REQUEST TIMES",
     [](Stage& s, const Words& w) {
         auto order = OrderFor(w, 2);
         // The negative delay marks an order to stay silent, as with ageDelay above.
         order.delay = -1;
         s.child.TheSchool().Obey(order);
     }},
    {"school answers REQUEST with (.*)",
     [](Stage& s, const Words& w) { s.child.TheSchool().Obey({.which = w[1], .body = std::string(w[2])}); }},
    {"school changes REQUEST with (\\{.*\\})",
     [](Stage& s, const Words& w) { s.child.TheSchool().Obey({.which = w[1], .change = ReadJson(w[2])}); }},
    {"school is itself again", [](Stage& s, const Words&) { s.child.TheSchool().ForgetOrders(); }},
};

// Writes out the capital words of a pattern. "wait NUMBER seconds?" becomes "wait ([0-9.]+)
// seconds?", which fits "wait 2 seconds" and "wait 0.5 seconds".
std::regex PatternOf(std::string pattern) {
    // FINGER and TIMES are replaced together with the space before them, as that space is part of
    // what may be left out; otherwise "let go" alone would not fit. No meaning may contain its own
    // word, or the replacing below would not end.
    for (auto [word, meaning] : {std::pair{"TEXT", "\"([^\"]*)\""}, {"NUMBER", "([0-9.]+)"},
                                 {"REQUEST", "((?:GET|POST|PUT|PATCH|DELETE) \\S+)"},
                                 {"FRIEND", "(?:an? |the )?friend(?: ([123]))?"}, {"VALUES", "\\((.*)\\)"},
                                 {" FINGER", "(?: with finger ([1-9]))?"}, {" TIMES", "(?: (once|\\d+ times))?"},
                                 {"PLACE", "(?:\"([^\"]*)\"|(by )?(-?[0-9.]+), ?(-?[0-9.]+))"}})
        for (std::size_t at; (at = pattern.find(word)) != pattern.npos;) pattern.replace(at, std::strlen(word), meaning);
    return std::regex(pattern);
}

/// Does one line, which also fails by errors in the log.
void Act(Stage& stage, const std::string& line) {
    // Built at the first line and kept, since compiling this many expressions again for each line
    // would be slow.
    static const auto patterns = [] {
        std::vector<std::regex> all;
        // The order is that of Lines, so one index serves for both.
        for (auto& known : Lines) all.push_back(PatternOf(known.pattern));
        return all;
    }();
    std::smatch words;
    for (std::size_t i = 0; i < patterns.size(); ++i)
        if (std::regex_match(line, words, patterns[i])) {
            Lines[i].act(stage, words);
            // The action may have gone through and still left an error in the log. Looking after
            // each line ties the error to the line that brought it.
            for (auto& error : Log::TakeErrors()) throw PlayError("in the log: " + error);
            return;
        }
    throw PlayError("nobody understands this line");
}

struct ScriptLine {
    int number;
    // Counts characters, so a tab is worth as much as one space.
    std::size_t indent;
    std::string text;
};
using Script = std::vector<ScriptLine>;

/// Without comments and empty lines.
Script Read(const std::string& file) {
    std::ifstream text(file);
    if (!text) throw PlayError(file + ": there is no such play");
    Script script;
    std::string line;
    // Counts skipped lines too, so that the numbers in messages are those of the file.
    for (int number = 1; std::getline(text, line); ++number) {
        // The carriage return is cut off at the end as well, so files with Windows line endings
        // read the same.
        auto from = line.find_first_not_of(" \t"), to = line.find_last_not_of(" \t\r");
        if (from != line.npos && line[from] != '#') script.push_back({number, from, line.substr(from, to - from + 1)});
    }
    return script;
}

// Performs lines in order and calls itself for the block below a repeat. Each line is one step, so
// a failure ends the whole play at that point.
void Perform(Stage& stage, const std::string& file, std::span<const ScriptLine> lines) {
    static const std::regex repeat("repeat until see \"([^\"]*)\"");
    constexpr int mostRounds = 500;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        auto& line = lines[i];
        // What is indented below a line belongs to it.
        std::size_t end = i + 1;
        while (end < lines.size() && lines[end].indent > line.indent) ++end;
        // Everything up to the next line that is indented no deeper. For a repeat at index 2 with
        // three deeper lines, end is 6 and the block is 3 to 5.
        auto block = lines.subspan(i + 1, end - i - 1);
        // Never returns. A failure within shared steps passes through here once for the steps and
        // again for the "do" line that called them, so the message shows the way there.
        auto fail = [&](const std::string& what) {
            throw PlayError(file + ":" + std::to_string(line.number) + ": " + line.text + "\n  " + what);
        };
        std::smatch words;
        // Handled here and not in the table, because the functions there see one line and no
        // block.
        if (std::regex_match(line.text, words, repeat)) {
            if (block.empty()) fail("the lines to repeat are indented below it");
            int rounds = 0;
            // Looks before each round, so the block is not performed at all if the text is there
            // already. An error inside it keeps its own line number, as this call is outside the
            // try below.
            for (; !stage.child.Sees(words[1]) && rounds < mostRounds; ++rounds) Perform(stage, file, block);
            if (rounds == mostRounds) fail("it did not appear in " + std::to_string(rounds) + " rounds");
            // The loop adds one, which leads to the first line after the block.
            i = end - 1;
            continue;
        }
        if (!block.empty()) fail("nothing can be indented below this line");
        try {
            Act(stage, line.text);
        } catch (const std::exception& error) {
            // Turns whatever an action throws, such as a number that stoi cannot read, into a
            // PlayError, the one kind that Run takes a picture for.
            fail(error.what());
        }
    }
}

/// The steps that plays share lie in plays/steps/; {1} and {2} in them stand for the given texts.
void Perform(Stage& stage, const std::string& steps, const std::string& first, const std::string& second) {
    // Relative, so the program has to run from the folder that holds plays.
    auto file = "plays/steps/" + steps + ".steps";
    // Read anew for each "do", because the texts are put straight into the lines and differ from
    // call to call.
    auto script = Read(file);
    for (auto& line : script)
        for (auto [place, text] : {std::pair{"{1}", first}, {"{2}", second}})
            for (std::size_t at; (at = line.text.find(place)) != line.text.npos;) line.text.replace(at, 3, text);
    Perform(stage, file, script);
}

}

// The friend's counterpart of Run: lines come one at a time from the play through the leader,
// without a file, forms or a sheet. The stage stays the same until the play ends, so a line finds
// the app as the last one left it.
void Play::Follow(Leader& leader, const std::string& pictureFolder) {
    Child::Start start;
    start.leader = &leader;
    Stage stage{.child = Child(start), .pictures = pictureFolder, .name = "friend"};
    Log::BeginErrorWatch();
    // What Act throws is caught in the leader and sent back, so it fails the play and not this
    // process.
    leader.Follow([&](const std::string& line) { Act(stage, line); });
}

// Performs the whole play anew for each form, with a new child each time, and stops at the first
// form that fails.
void Play::Run(const std::string& file, const std::string& pictureFolder) {
    auto script = Read(file);
    // This first line is a setting and not an action; nothing in the table fits it, so it is taken
    // out before the play begins.
    bool bothWays = !script.empty() && script.front().text == "play lying and upright";
    if (bothWays) script.erase(script.begin());
    std::string name = std::filesystem::path(file).stem();
    // Shared by all forms, so that their pictures end up side by side in one file.
    Sheet sheet;
    for (auto& form : Form::All(bothWays)) {
        Log::BeginErrorWatch();
        {
            // The braces around this part close the app before the log is looked at below, so
            // errors made while closing count too.
            Child::Start start;
            start.screen = form.screen;
            // The school is there before the app is opened, so that it can be told what to do.
            Stage stage{.child = Child(start), .pictures = pictureFolder, .name = name + form.ending, .ending = form.ending, .sheet = &sheet};
            try {
                Perform(stage, file, script);
            } catch (const PlayError& error) {
                // Shows what the child saw at the failure, which is possible because the stage
                // still exists here.
                std::string picture = pictureFolder + "/" + stage.name + "-failed.png";
                try {
                    stage.child.TakePicture(picture);
                    sheet.Add(picture);
                    sheet.Save(pictureFolder + "/" + name + "-sheet.png");
                } catch (const std::exception&) {
                    // The picture is only a help. If it or the sheet cannot be saved, the error of
                    // the play must still get out, and not this one.
                    picture = "none";
                }
                throw PlayError(std::string(error.what()) + "\n  picture: " + picture);
            }
        }
        // Act has dealt with errors of the lines, so what is found here came after the last one.
        for (auto& error : Log::TakeErrors()) throw PlayError(file + ": at the end: in the log: " + error);
        // "expect the error" only announces an error; whether it ever came is settled here, at the
        // end of the form.
        for (auto& error : Log::EndErrorWatch()) throw PlayError(file + ": this error did not come: " + error);
    }
    sheet.Save(pictureFolder + "/" + name + "-sheet.png");
}
