/*
 * Tests the packer from content files to opened bundles, and the sound functions by themselves.
 * The first part registers small classes that the YAML in the tests can name. The fixture writes
 * content into a temporary folder, packs it, hands back the faults as text and opens the resulting
 * scenes in the engine, where the tests look at the objects. Many tests pack several times in the
 * same folder, because what is kept from the run before is part of what they check. World, Library
 * and Screen are shared by the process, so each test has to leave them as it found them.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Library.h"
#include "engine/describe/Type.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Sprite.h"
#include "engine/language/Language.h"
#include "engine/network/NetworkView.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "tools/pack/Packer.h"
#include "tools/pack/Sounds.h"

namespace Pack {
namespace {

using namespace Engine;
namespace fs = std::filesystem;

class PackedSong : public DataAsset {
public:
    // Tells the songs apart, so that a test sees which asset a reference has reached.
    std::string words;
    DESCRIBE(PackedSong, (), words)
};
REGISTER_TYPE(PackedSong)

class PackedBook : public DataAsset {
public:
    // Written as {all: PackedSong} in one test, which has to gather the songs instead of naming
    // them.
    std::vector<AssetRef<PackedSong>> songs;
    DESCRIBE(PackedBook, (), songs)
};
REGISTER_TYPE(PackedBook)

struct PackedPrint {
    // {all: pictures, as: picture} makes one print for each picture and puts its name into this
    // field.
    AssetRef<Sprite> picture;
    DESCRIBE(PackedPrint, (), picture)
};
REGISTER_TYPE(PackedPrint)

class PackedAlbum : public DataAsset {
public:
    std::vector<PackedPrint> prints;
    DESCRIBE(PackedAlbum, (), prints)
};
REGISTER_TYPE(PackedAlbum)

struct PackedVerse {
    // A whole number, so that a word in its place can be reported.
    int lines = 0;
    AssetRef<PackedSong> song;
    DESCRIBE(PackedVerse, (), lines, song)
};
REGISTER_TYPE(PackedVerse)

class PackedBird : public Component {
public:
    float speed = 1;
    std::string call;
    // Points to a component but is written as the name of the object that carries it.
    Ref<PackedBird> friendly;
    Ref<SceneObject> egg;
    // Takes the name of an asset or the asset itself, described on the spot.
    AssetRef<PackedSong> song;
    std::vector<PackedVerse> verses;
    LocalisedText title;
    Event<> onSung;
    void Sing() {}
    // Has a parameter, so that a wire can carry a value, as in Otto.Fly(3).
    void Fly(float) {}
    DESCRIBE(PackedBird, (Component), speed, call, friendly, egg, song, verses, title, onSung, Sing, Fly)
};
REGISTER_TYPE(PackedBird)

/// Two games and the framework may each have a class of the same name.
struct PackedBall : Component {
    int bounces = 0;
    DESCRIBE(PackedBall, (Component), bounces)
};
REGISTER_TYPE(PackedBall)
namespace Games::Golf {
struct PackedBall : Component {
    // Each of the three balls has a field of another name, so content that gets the wrong class
    // fails on its field.
    int strokes = 0;
    DESCRIBE(PackedBall, (Component), strokes)
};
REGISTER_TYPE(PackedBall)
}
namespace Games::Pool {
struct PackedBall : Component {
    int number = 0;
    DESCRIBE(PackedBall, (Component), number)
};
REGISTER_TYPE(PackedBall)
/// Bears the game's name but stands in the kit of all games.
struct PackedCue : Component {
    DESCRIBE(PackedCue, (Component))
};
REGISTER_TYPE(PackedCue)
}

struct PackTest : testing::Test {
    // The process number keeps tests that run at the same time in different processes apart.
    // Within one process all tests share the folder, hence its removal at the end.
    fs::path folder = fs::temp_directory_path() / ("pack" + std::to_string(getpid()));
    ~PackTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
        fs::remove_all(folder);
    }
    void Write(const std::string& file, const std::string& text) {
        // Makes the folders on the way, so a test can name birds/Birds.yaml straight away. Writing
        // to the same name again replaces the text.
        fs::create_directories((folder / "content" / file).parent_path());
        std::ofstream(folder / "content" / file) << text;
    }
    // Gives back the faults, so an empty text means success. The out folder stays between calls,
    // and with it what the packer remembers.
    std::string Pack() {
        // The pictures are looked for from the content folder upwards.
        std::error_code ignored;
        // Climbs from the working directory to the first folder with node_modules and stops at the
        // root if there is none. The test folder must exist by now, which Write sees to.
        for (auto at = fs::current_path(); at.has_relative_path(); at = at.parent_path())
            if (fs::exists(at / "node_modules")) {
                // On a second call the link is there already; the error code keeps that from
                // throwing.
                fs::create_directory_symlink(at / "node_modules", folder / "node_modules", ignored);
                break;
            }
        return PackContent(folder / "content", folder / "out");
    }
    /// The packed scene, opened.
    Scene& Open(const std::string& bundle) {
        // The file name has more behind the bundle's name, so only its beginning is compared.
        // Bundles in one test should therefore not begin with each other's names, and the scene to
        // open must be called like the bundle.
        for (auto& file : fs::directory_iterator(folder / "out" / "bundles"))
            if (file.path().filename().string().starts_with(bundle))
                Library::Now().Open(bundle, BundleFile::Open(file.path()));
        Scenes::OpenFirst(bundle);
        return World::Now().ActiveScene();
    }
};

TEST_F(PackTest, LaysTemplatesAndChangesTogether) {
    // A Bird has options that lead to fields further inside, a slot that takes in the children
    // given to it, and references by name. Robin is a Bird with changes, so the scene below goes
    // through two levels of templates.
    std::string birds = R"(
templates:
  Bird:
    options: {call: PackedBird.call, nest: Nest.at, sings: Feathers.PackedBird.onSung}
    slot: Nest
    PackedBird: {speed: 2, friendly: Feathers, egg: Bird}
    children:
      - name: Nest
      - name: Feathers
        PackedBird: {friendly: Bird}
  Robin:
    use: Bird
    call: tick
)";
    Write("birds/Birds.yaml", birds + "    Qqqq: 3\n");
    EXPECT_EQ(Pack(), folder.string() + "/content/birds/Birds.yaml:14: error: there is no component Qqqq\n");
    Write("birds/Birds.yaml", birds + "    set: {Feathers.PackedBird.speed: 5}\n");
    Write("wood/Wood.yaml", R"(
scene: wood
objects:
  - name: Anna
    use: birds/Robin
    at: [1, 2, 3]
    nest: {position: [0, 1, 0], turn: 90}
    sings: [Otto.Fly(3), Tree/Leaf.SetActive(false)]
    PackedBird: {song: Aria, verses: [{lines: 4, song: {PackedSong: {words: la}}}], egg: Egg}
    children: [{name: Egg}]
  - name: Otto
    use: birds/Bird
    on: {x: 1}
    children: [{name: Chick, use: birds/Robin}, {name: Robin}]
    set: {Robin: {at: [0, 0, 7]}}
  - name: Tree
    active: false
    children:
      - name: Leaf
        each: [[0, 1, 0], {name: Big leaf, tag: Green}]
  - repeat: {times: 3, step: [2, 0, 0]}
    at: [1, 0, 0]
    name: Stone
assets:
  Aria: {PackedSong: {words: tralala}}
)");
    // The wrong word is left in for one run to see that it is reported for the object using the
    // template, then it is cut out and the same scene is packed.
    EXPECT_EQ(Pack(), folder.string() + "/content/wood/Wood.yaml:13: error: Otto does not know the word 'on'; did you mean at?\n");
    auto text = [&] {
        std::ifstream file(folder / "content/wood/Wood.yaml");
        return std::string(std::istreambuf_iterator<char>(file), {});
    }();
    // 15 is the length of that line with its four spaces and its line break.
    text.erase(text.find("    on: {x: 1}\n"), 15);
    Write("wood/Wood.yaml", text);
    ASSERT_EQ(Pack(), "");

    auto& wood = Open("wood");
    // Anna, Otto, Tree and the three Stones.
    ASSERT_EQ(wood.RootCount(), 6);
    auto& anna = wood.Root(0);
    auto bird = anna.Find<PackedBird>(), beak = anna.Child("Feathers")->Find<PackedBird>();
    EXPECT_EQ(anna.Name(), "Anna");
    EXPECT_EQ(anna.Position(), Vec3(1, 2, 3));
    EXPECT_EQ(bird->speed, 2);
    // Robin's `call` is an option of Bird and ends up in PackedBird.call. The speed of 2 is Bird's
    // own, while Robin's `set` reaches only the one in Feathers.
    EXPECT_EQ(bird->call, "tick");
    EXPECT_EQ(beak->speed, 5);
    // Each finds the nearest of that name, its template's own name included.
    EXPECT_EQ(bird->friendly, beak);
    EXPECT_EQ(beak->friendly, bird);
    // Anna was given Egg as her own child, but the template's slot puts it below Nest.
    EXPECT_EQ(bird->egg, anna.Child("Nest/Egg"));
    EXPECT_EQ(anna.Child("Nest")->LocalPosition(), Vec3(0, 1, 0));
    EXPECT_NEAR(anna.Child("Nest")->LocalEuler().y, 90, 0.001f);
    // The option `sings` leads to the bird in Feathers, so both wires hang there and not on Anna
    // herself.
    EXPECT_EQ(beak->onSung.Wires().size(), 2u);
    EXPECT_EQ(bird->song->words, "tralala");
    ASSERT_EQ(bird->verses.size(), 1u);
    // This song has no name in the content; it stands inside the verse.
    EXPECT_EQ(bird->verses[0].song->words, "la");
    // Otto changes nothing about the egg, so the name Bird from the template still means the
    // object made from it, Otto himself.
    EXPECT_EQ(wood.Root(1).Find<PackedBird>()->egg, &wood.Root(1));
    // What is called so is meant before what is only made from such a template.
    EXPECT_EQ(wood.Root(1).Child("Nest/Robin")->LocalPosition(), Vec3(0, 0, 7));
    EXPECT_FALSE(wood.Root(2).IsActive());
    // A bare list in `each` is a place and leaves the name Leaf; a map can change the name and the
    // tag too.
    EXPECT_EQ(wood.Root(2).Child(0).LocalPosition(), Vec3(0, 1, 0));
    EXPECT_EQ(wood.Root(2).Child("Big leaf")->Tag(), "Green");
    // The third Stone: it starts at 1 and takes two steps of 2, so 1 + 2 * 2 = 5.
    EXPECT_EQ(wood.Root(5).Position(), Vec3(5, 0, 0));
}

// One view sits in a child of Start and two come from a repeat. They are counted after templates
// and repeats have been laid out, from 1 on, without gaps.
TEST_F(PackTest, CountsTheNetworkViewsOfAScene) {
    Write("race/Race.yaml", R"(
templates:
  Car: {NetworkView: {early: true}}
scene: race
objects:
  - {name: Start, children: [{use: Car}]}
  - {use: Car, repeat: {times: 2, step: [1, 0, 0]}}
)");
    ASSERT_EQ(Pack(), "");
    Open("race");
    std::vector<int> numbers;
    for (auto& view : World::Now().FindAll<Network::NetworkView>()) numbers.push_back(view->number);
    EXPECT_EQ(numbers, (std::vector{1, 2, 3}));
}

TEST_F(PackTest, TakesPicturesOfScenesAndTemplatesAndKeepsThem) {
    // The same content with only the ball's colour open, so that a second packing differs in
    // nothing else. The Print in the scene shows the picture toy, so toy has to be taken before
    // tile.
    auto content = [](const char* colour) {
        return std::string(R"(
templates:
  Ball: {Shape: {kind: ball, radius: .5, colour: )") + colour + R"(, gloss: 0}, PackedBird: {speed: 2}}
scene: toys
objects:
  - {name: Camera, at: [0, 0, -3], Camera: {ground: colour, colour: 0000FF}}
  - {use: Ball}
  - {name: Interface, Canvas: {}, children: [{name: Cover, PackedBird: {}}]}
  - {name: Print, at: [0, 0, -1], SpriteRenderer: {sprite: toy, height: .2}}
pictures:
  tile: {of: toys, size: [40, 30]}
  toy: {of: Ball, size: [50, 50]}
)";
    };
    auto picture = [&](const char* name) {
        auto sprite = Library::Now().Find(std::string("toys/") + name, typeid(Sprite));
        auto& found = dynamic_cast<const Sprite&>(*sprite);
        // It may share its texture with others.
        auto sheet = found.texture->Read();
        // Cuts the sprite's area out of its sheet, so that the checks below can count from the
        // picture's own corner.
        Picture own(Int2(found.Size()));
        for (int y = 0; y < own.Size().y; ++y)
            for (int x = 0; x < own.Size().x; ++x)
                own.Set(x, y, sheet.At(int(found.area.x) + x, int(found.area.y) + y));
        return own;
    };
    // Name and time of writing of each photo in the cache; two equal maps mean that none was
    // added, removed or written again.
    auto photos = [&] {
        std::map<std::string, fs::file_time_type> all;
        for (auto& file : fs::directory_iterator(folder / "out" / "cache"))
            if (file.path().filename().string().starts_with("photo-")) all.emplace(file.path(), file.last_write_time());
        return all;
    };
    Write("toys/Toys.yaml", content("FF2020"));
    ASSERT_EQ(Pack(), "");
    Open("toys");
    auto tile = picture("tile"), toy = picture("toy");
    EXPECT_EQ(tile.Size(), Int2(40, 30));
    // The corner shows only the camera's blue ground, while the middle, 20 of 40 and 15 of 30, is
    // covered by the red ball on the print.
    EXPECT_GT(tile.At(1, 1).b, 0.9f);
    EXPECT_GT(tile.At(20, 15).r, 0.7f);
    EXPECT_LT(tile.At(20, 15).b, 0.6f) << "the print in it shows";
    // A template is photographed alone and keeps a transparent ground, unlike a scene with its
    // camera.
    EXPECT_EQ(toy.At(1, 1).a, 0);
    EXPECT_GT(toy.At(25, 25).r, 0.7f);
    EXPECT_GT(toy.At(25, 12).a, 0.5f) << "it fills the picture";

    auto first = photos();
    ASSERT_EQ(Pack(), "");
    EXPECT_EQ(photos(), first) << "nothing is taken anew";
    Write("toys/Toys.yaml", content("20FF20"));
    ASSERT_EQ(Pack(), "");
    // Two old photos and two new ones. The scene had to be taken again too, because it shows the
    // ball, and the old ones stay in the cache.
    EXPECT_EQ(photos().size(), 4u);
    // Replaces the whole content; "toyz" is close to the scene's name, which has to be suggested.
    Write("toys/Toys.yaml", "pictures: {tile: {of: toyz}}\nscene: toys\nobjects: [{name: Nothing}]");
    EXPECT_NE(Pack().find("no scene or template toyz; did you mean toys?"), std::string::npos);
}

// Checks the places first as they are packed, then how the `portrait` changes come and go when the
// screen is turned.
TEST_F(PackTest, PlacesRectanglesByWords) {
    Write("sign/Sign.yaml", R"(
scene: sign
objects:
  - name: Screen
    Canvas: {}
    Rectangle: {sizeDelta: [1280, 720]}
    children:
      - {name: Corner, at: {anchor: top-right, margin: 28, size: [200, 88]}}
      - {name: Middle of itself, at: {anchor: top-right, margin: [0, 0, 28, 20], size: [200, 80], pivot: [0.5, 0.5]}}
      - {name: Edge, at: {anchor: stretch-bottom, margin: [10, 5, 30, 0], height: 40}}
      - {name: Whole, at: {anchor: stretch, margin: 20}}
      - {name: Plain, at: [30, -10]}
      - name: Turning
        at: {anchor: left, size: [400, 300]}
        GridGroup: {columns: 4}
        portrait: {at: {anchor: bottom, margin: 20}, GridGroup: {columns: 2, spacing: [8, 8]}}
      - {name: Lying only, portrait: {active: false}}
      - {name: Sign, use: Sign, portrait: {hint: 3, set: {Hint: {at: {offset: [0, 9], scale: 2}}}}}
      - {name: Upright only, active: false, portrait: {active: true}}
      - name: Row
        HorizontalGroup: {}
        children: [{name: Stone, at: {width: 50}}]
  - name: Car
    at: {position: [1, 0, 2], turn: 90}
    PackedBird: {speed: 5}
    portrait: {at: [3, 0, 4], PackedBird: {speed: 7}}
templates:
  Sign: {options: {hint: Hint.GridGroup.columns}, children: [{name: Hint, GridGroup: {columns: 1}}]}
)");
    ASSERT_EQ(Pack(), "");
    auto& screen = Open("sign").Root(0);
    // Reckoned for 1280 by 720 as left, bottom, width and height. Corner: 1280 - 28 - 200 = 1052
    // and 720 - 28 - 88 = 604. Four margins run left, bottom, right, top, so Edge is 1280 - 10 -
    // 30 = 1240 wide. Plain is a square of 100 around a point 30 right of the middle and 10 below
    // it: 640 + 30 - 50 = 620 and 360 - 10 - 50 = 300.
    struct {
        std::string name;
        Rect area;
    } cases[] = {{"Corner", {1052, 604, 200, 88}},
                 {"Middle of itself", {1052, 620, 200, 80}},
                 {"Edge", {10, 5, 1240, 40}},
                 {"Whole", {20, 20, 1240, 680}},
                 {"Plain", {620, 300, 100, 100}}};
    Vec2 whole = Rectangle::Of(screen)->Size();
    for (auto& [name, area] : cases) {
        auto& rect = *Rectangle::Of(*screen.Child(name));
        // The corners follow from the anchors as shares of the parent plus the offsets, which
        // holds for fixed and for stretched rectangles alike.
        Vec2 low = rect.AnchorMin() * whole + rect.OffsetMin(), high = rect.AnchorMax() * whole + rect.OffsetMax();
        // The screen may have another size than the scene was made for.
        Vec2 grown = whole - Vec2(1280, 720);
        // An edge moves with its anchor: one at 1 goes along with all of the growth, one at 0
        // stays, one at 0.5 takes half.
        Vec2 expectedLow = Vec2(area.x, area.y) + rect.AnchorMin() * grown;
        Vec2 expectedHigh = Vec2(area.Right(), area.Top()) + rect.AnchorMax() * grown;
        EXPECT_NEAR(glm::distance(low, expectedLow) + glm::distance(high, expectedHigh), 0, 0.01f) << name;
    }
    // Inside a group the place is the group's affair, so a width becomes a wish to the layout. The
    // height was not given and stays at -1.
    EXPECT_EQ(screen.Child("Row/Stone")->Find<LayoutElement>()->preferredWidth, 50);
    EXPECT_EQ(screen.Child("Row/Stone")->Find<LayoutElement>()->preferredHeight, -1);

    // The screen belongs to the whole process, so its size is put back at the end.
    auto usual = Screen::Now().Size();
    auto turning = screen.Child("Turning"), lying = screen.Child("Lying only");
    // Upright, lying, upright again: the changes have to be taken back completely and then made
    // once more.
    for (Int2 size : {Int2(720, 1280), Int2(1280, 720), Int2(720, 1280)}) {
        Screen::Now().Resize(size);
        // The new size has to be laid out before anything is read from the rectangles.
        Ui::LayoutAll();
        bool upright = size.x < size.y;
        // `left` anchors at (0, 0.5) and `bottom` at (0.5, 0). The margin of 20 exists only
        // upright.
        EXPECT_EQ(Rectangle::Of(*turning)->AnchorMin(), upright ? Vec2(0.5f, 0) : Vec2(0, 0.5f));
        EXPECT_EQ(Rectangle::Of(*turning)->AnchoredPosition(), upright ? Vec2(0, 20) : Vec2(0, 0));
        // The portrait place names no size, so the one from the usual place goes on.
        EXPECT_EQ(Rectangle::Of(*turning)->SizeDelta(), Vec2(400, 300));
        EXPECT_EQ(turning->Find<GridGroup>()->columns, upright ? 2 : 4);
        // Spacing is written only for portrait; lying it has to fall back to the value of the
        // class.
        EXPECT_EQ(turning->Find<GridGroup>()->spacing, upright ? Vec2(8) : Vec2(0));
        EXPECT_EQ(lying->IsActive(), !upright);
        EXPECT_EQ(screen.Child("Upright only")->IsActive(), upright);
        auto hint = screen.Child("Sign/Hint");
        // Reached through the template's option, and the two checks after it through `set`, both
        // from within `portrait`.
        EXPECT_EQ(hint->Find<GridGroup>()->columns, upright ? 3 : 1);
        EXPECT_EQ(Rectangle::Of(*hint)->AnchoredPosition(), Vec2(0, upright ? 9 : 0));
        EXPECT_EQ(hint->LocalScale(), Vec3(upright ? 2 : 1));
        auto car = World::Now().Find("Car");
        // Car has no rectangle, so `portrait` has to work for a place in the world as well. It
        // gives only a position there, and the turn of 90 remains.
        EXPECT_EQ(car->Position(), upright ? Vec3(3, 0, 4) : Vec3(1, 0, 2));
        EXPECT_NEAR(car->Euler().y, 90, 0.01f);
        EXPECT_EQ(car->Find<PackedBird>()->speed, upright ? 7 : 5);
    }
    Screen::Now().Resize(usual);
}

TEST_F(PackTest, NamesEveryFaultWithItsPlaceAndTheNearestName) {
    Write("farm/Farm.yaml", R"(scene: farm
objects:
  - name: Hen
    use: Chiken
    PackedBrid: {}
    PackedBird:
      sped: 3
      speed: fast
      friendly: Cok
      song: Arya
      verses: [{lines: many}, {line: 3}]
      onSung: [Cock.Singg, Cock.Fly(high)]
      title: Buttons/Oky
  - name: Cock
    PackedBird: {egg: Hen, song: Hat}
    at: {postion: [1, 2, 3]}
template: {}
templates: {Chicken: {use: Chicken}}
assets: {Aria: {PackedSogn: {}}}
pictures: {Hat: top hatt}
texts: {Buttons: {Okay: Okay}}
sounds: {Cluck: {tune: {marimba: H4}}, Round: {repeats: true, tune: {marimba: C5 D5, flute: "C5:1.5"}}}
)");
    // Faults in places that need more than a field's type: layouts, repeats, portrait changes,
    // states, options and templates within templates.
    Write("yard/Yard.yaml", R"(scene: yard
objects:
  - {name: Row, ContentFitter: {horizontal: 99}}
  - {name: Post, each: 5}
  - {name: Gate, repeat: {times: 0, step: [1, 0, 0]}}
  - {name: Coop, portrait: {PackedBird: {speed: 2}}}
  - {name: Note, LocalizedMessageText: {messageFormat: {localizedMessage: Buttons/Okey}}}
assets: {Walk: {StateMachine: {layers: [{states: [{name: Stand, transitions: [{to: Stond}]}]}]}}}
templates:
  Sign: {options: {text: Labl.Text.text}, children: [{name: Label}]}
  Egg: {PackedBird: {}}
  Nest: {children: [{name: Left, use: Egg}, {name: Right, use: Egg}]}
  Full: {use: Nest, set: {Egg.PackedBird.speed: 2}}
  Both: {Image: {}, Text: {text: "1"}}
)");
    auto faults = Pack();
    // Looked up one by one, so their order and any further faults don't matter. With the line
    // break at the end each message has to match to its last letter.
    for (std::string fault :
         {":4: error: there is no template Chiken; did you mean Chicken?", ":5: error: there is no component PackedBrid; did you mean PackedBird?",
          ":7: error: PackedBird has no field sped; did you mean speed?", ":8: error: speed: expected number, found \"fast\"",
          ":9: error: friendly: no object or template is called 'Cok'; did you mean Cock?",
          ":10: error: song: there is no asset Arya; did you mean Aria?", ":11: error: lines: expected whole number, found \"many\"",
          ":11: error: PackedVerse has no field line; did you mean lines?",
          ":12: error: onSung: 'Cock' has no operation Singg; did you mean Sing?", ":16: error: at: there is no postion; did you mean position?",
          ":13: error: title: there is no text Buttons/Oky; did you mean Buttons/Okay?",
          ":15: error: song: Hat is a picture, which does not fit here", ":17: error: there is no heading 'template'; did you mean templates?",
          ":18: error: Chicken uses itself", ":19: error: there is no kind of asset called PackedSogn; did you mean PackedSong?",
          ":20: error: there is no picture top hatt; did you mean top hat?", ":22: error: there is no note 'H4'; write C4, F#5 or Bb3",
          ":22: error: marimba plays 2 beats, flute 1.5: they would not go round together"})
        EXPECT_NE(faults.find("Farm.yaml" + fault + "\n"), faults.npos) << fault << "\n" << faults;
    // Without the line break only the beginning has to match, so a list of allowed words may
    // follow.
    for (std::string fault :
         {":3: error: horizontal: expected one of", ":4: error: each: expected a list", ":5: error: times: expected 1 to 10000",
          ":6: error: portrait: Coop has no PackedBird", ":7: error: messageFormat: there is no text Buttons/Okey",
          ":8: error: Walk: there is no state Stond; did you mean Stand?",
          ":10: error: the option text: there is no Labl inside; did you mean Label?",
          ":13: error: Egg could be Left or Right inside Nest: say which by its own name",
          ":14: error: Both has two graphics, Image and Text, and would show only one: put the other on a child"})
        EXPECT_NE(faults.find("Yard.yaml" + fault), faults.npos) << fault << "\n" << faults;
    // Both folders are broken, so there is nothing to write.
    EXPECT_FALSE(fs::exists(folder / "out/bundles"));
}

// A sine on one channel at the usual rate, beginning at zero. The count is cut to a whole number:
// 0.002 seconds make 88 values, not 88.2.
Samples Tone(float pitch, float seconds, float peak) {
    Samples samples;
    for (int i = 0; i < int(seconds * float(samples.rate)); ++i)
        samples.values.push_back(peak * std::sin(2 * 3.14159265f * pitch * float(i) / float(samples.rate)));
    return samples;
}

TEST_F(PackTest, SoundsSeemEquallyLoudAndNoneIsDistorted) {
    // The reference of the scale: a full tone of 1 kHz. A tone of 30 Hz with the same peak has to
    // come out at least 5 decibels lower, since the ear counts and not the height of the wave.
    EXPECT_NEAR(Tone(1000, 1, 1).Loudness(), -3, 0.1f);
    EXPECT_LT(Tone(30, 1, 1).Loudness(), -8) << "hardly to be heard";
    // One very quiet, one short and high, one low: after SetLoudness all three must measure the
    // same.
    for (auto sound : {Tone(1000, 2, 0.02f), Tone(3000, 0.3f, 0.9f), Tone(200, 1, 0.5f)}) {
        sound.SetLoudness(-18);
        EXPECT_NEAR(sound.Loudness(), -18, 0.1f);
    }
    // Two waves are too short to seem as loud as -18 without distortion. The peak therefore stops
    // near 0.95 and the loudness asked for is not reached.
    auto click = Tone(1000, 0.002f, 0.3f);
    click.SetLoudness(-18);
    EXPECT_NEAR(*std::max_element(click.values.begin(), click.values.end()), 0.95f, 0.01f);
}

TEST_F(PackTest, WhatBeginsSoftlyIsHeardAtOnceWithoutAClick) {
    auto swell = Tone(1000, 1, 1);
    // Grows evenly from nothing to full within one second, so the time cut off also tells the
    // height at which the cut was made.
    for (std::size_t i = 0; i < swell.values.size(); ++i) swell.values[i] *= float(i) / float(swell.values.size());
    swell.TrimStart();
    // A quarter of a second is gone, so the sound now starts where the swell had reached about
    // 0.25.
    EXPECT_NEAR(swell.Seconds(), 0.75f, 0.01f);
    // Cut at that height the wave could begin with a jump, heard as a click, so the first values
    // must still be near zero. Within 10 milliseconds it has to be back above 0.2.
    EXPECT_LT(std::abs(swell.values[1]), 0.01f);
    swell.KeepSeconds(0, 0.01f);
    EXPECT_GT(swell.Peak(), 0.2f);
    // A knock keeps its beginning.
    auto knock = Tone(1000, 0.1f, 1), whole = knock;
    // It is loud from the first wave on, so not a single value may change.
    knock.TrimStart();
    EXPECT_EQ(knock.values, whole.values);
}

TEST_F(PackTest, TheSameSoundIsAlwaysTheSameFile) {
    auto tone = Tone(440, 3, 0.5f);
    // An Ogg stream carries a serial number, so two files are equal only if that is the same each
    // time as well.
    auto file = tone.WriteOgg();
    EXPECT_EQ(file, tone.WriteOgg());
    // Unpacking must give back exactly 3 * 44100 = 132300 values, without any padding at the ends.
    EXPECT_EQ(Engine::AudioClip::Read("tone", file)->Unpack().size(), tone.values.size());
}

TEST_F(PackTest, WhatGoesRoundHasNoSeam) {
    auto drone = Tone(101, 1.5f, 0.5f);
    // Makes the end quiet on purpose, so that the overlap has to cover a sound that dies away.
    drone.FadeOut(0.2f);
    drone.CloseRound();
    // The last third, half a second, is laid over the beginning, which leaves 1.5 - 0.5 = 1
    // second.
    EXPECT_NEAR(drone.Seconds(), 1, 0.01f);
    // When it goes round, the first value follows the last, so the two must nearly meet.
    EXPECT_NEAR(drone.values.front(), drone.values.back(), 0.02f);
    auto start = drone;
    start.KeepSeconds(0, 0.05f);
    EXPECT_GT(start.Peak(), 0.3f) << "no gap either";
}

TEST_F(PackTest, LooksUpNamesInTheOwnFolderFirst) {
    for (std::string game : {"golf", "pool"}) {
        // Only PackedBall gets a source file under a game here. PackedCue gets none, and wood can
        // name it below without putting Pool in front.
        fs::create_directories(folder / "games" / game);
        std::ofstream(folder / "games" / game / "PackedBall.cpp") << "REGISTER_TYPE(PackedBall)";
    }
    Write("core/Folder.yaml", "built-in: true\ntemplates: {ErrorScreen: {tag: core}}");
    // Four uses of names: a template of its own, a name that core has too, that of core by its
    // full name, and a reference that has to follow the same order as `use`.
    Write("golf/Golf.yaml", R"(
built-in: true
templates: {ErrorScreen: {tag: golf}, Ball: {PackedBall: {strokes: 1}}}
scene: golf
objects: [{use: Ball}, {use: ErrorScreen}, {use: core/ErrorScreen}, {name: Tree, PackedBird: {egg: ErrorScreen}}]
)");
    // The folder is called neither like its scene nor like its game, yet its ball must be Pool's,
    // the only one with a number.
    Write("pool-table/Pool.yaml", "templates: {Ball: {PackedBall: {number: 8}}}\nscene: pool\nobjects: [{use: Ball}]");
    // Without this line green would stand for a game of its own and its ball would have no
    // strokes.
    Write("green/Folder.yaml", "game: golf");
    Write("green/Green.yaml", "scene: green\nobjects: [{PackedBall: {strokes: 7}}]");
    // Outside a game the plain name means the framework's class; a game's class needs the game in
    // front.
    Write("wood/Wood.yaml", "scene: wood\nobjects: [{PackedBall: {bounces: 2}}, {Pool.PackedBall: {number: 3}}, {PackedCue: {}}]");
    ASSERT_EQ(Pack(), "");

    Assets::Open(folder / "out");
    // Seen from no folder, the short name gives the one in core, and golf's needs its folder.
    EXPECT_EQ(Assets::FindTemplate("ErrorScreen")->Tag(), "core");
    EXPECT_EQ(Assets::FindTemplate("golf/ErrorScreen")->Tag(), "golf");
    Scenes::OpenFirst("golf");
    auto& golf = World::Now().ActiveScene();
    EXPECT_EQ(golf.Root(0).Find<Games::Golf::PackedBall>()->strokes, 1);
    // Root 1 was written with the short name and is golf's own, root 2 with the folder core.
    EXPECT_EQ(golf.Root(1).Tag() + golf.Root(2).Tag(), "golfcore");
    EXPECT_EQ(golf.Root(3).Find<PackedBird>()->egg->Tag(), "golf");
    // Neither has been built into the app.
    EXPECT_TRUE(OpenBundleOf("pool", folder / "out"));
    EXPECT_TRUE(OpenBundleOf("wood", folder / "out"));
    EXPECT_FALSE(OpenBundleOf("nowhere", folder / "out"));
    Scenes::LoadBeside("pool");
    Scenes::LoadBeside("wood");
    // The scenes loaded beside come in only now, so counting earlier would miss them.
    Scenes::SwitchIfDue();
    // One from the scene pool and one from wood, which named it as Pool.PackedBall.
    EXPECT_EQ(World::Now().FindAll<Games::Pool::PackedBall>().size(), 2u);
    EXPECT_EQ(World::Now().Find<PackedBall>()->bounces, 2);
    EXPECT_TRUE(OpenBundleOf("green", folder / "out"));
    Scenes::OpenFirst("green");
    EXPECT_EQ(World::Now().ActiveScene().Root(0).Find<Games::Golf::PackedBall>()->strokes, 7);
}

TEST_F(PackTest, PacksWhatHasChangedAndLeavesOutWhatIsBroken) {
    // The names in the record in their order, each followed by a space.
    auto packed = [&] {
        std::string names;
        for (auto& facts : Json::parse(std::ifstream(folder / "out/bundles.json"))) names += facts["Name"].get<std::string>() + " ";
        return names;
    };
    // The first document of a bundle as text, or an empty text when no file of that bundle is
    // left.
    auto words = [&](const std::string& bundle) {
        for (auto& file : fs::directory_iterator(folder / "out/bundles"))
            if (file.path().filename().string().starts_with(bundle))
                return BundleFile::Open(file.path())->Entries().at(0).Document().dump();
        return std::string();
    };
    Write("birds/Birds.yaml", "templates: {Bird: {PackedBird: {call: tweet}}}");
    Write("golf/Golf.yaml", "scene: golf\nobjects: [{name: Ball}]");
    Write("wood/Wood.yaml", "scene: wood\nobjects: [{use: birds/Bird, PackedBird: {title: Wood/Title}}]");
    Write("words/Words.yaml", "texts: {Wood: {Title: The wood}}");
    ASSERT_EQ(Pack(), "");
    // The folder words offers only texts, which need no bundle.
    EXPECT_EQ(packed(), "birds golf wood ");

    // What a folder uses from elsewhere has changed, although it has not.
    Write("birds/Birds.yaml", "templates: {Bird: {PackedBird: {call: hoot}}}");
    // Only birds was written, but wood has to be packed again, because its bundle contains what it
    // took from there.
    ASSERT_EQ(Pack(), "");
    EXPECT_NE(words("wood").find("hoot"), std::string::npos);
    Write("words/Words.yaml", "texts: {Wood: {Name: The wood}}");
    // The term is gone from a folder that wood only refers to, so wood is checked anew. It drops
    // out of the record while the other two stay.
    EXPECT_NE(Pack().find("there is no text Wood/Title"), std::string::npos);
    EXPECT_EQ(packed(), "birds golf ");
    Write("words/Words.yaml", "texts: {Wood: {Title: The wood}}");

    // One that is broken takes along only those that need it.
    Write("birds/Birds.yaml", "templates: {Bird: {PackedBrid: {}}}");
    auto faults = Pack();
    EXPECT_NE(faults.find("Birds.yaml:1: error: there is no component PackedBrid"), std::string::npos) << faults;
    // The fault is reported once, where it is, and the folders that can't be packed because of it
    // are only listed.
    EXPECT_NE(faults.find("need these: wood\n"), std::string::npos) << faults;
    EXPECT_EQ(packed(), "golf ");
    // A picture of each scene of such a name: what is broken has none meanwhile.
    Write("album/Album.yaml", "assets: {All: {PackedAlbum: {prints: {all: pictures, as: picture}}}}\npictures: {'*': {of: '*-print', size: [9, 9]}}");
    // No scene ends in -print yet, so there are no pictures and the list is empty, which is no
    // fault.
    EXPECT_EQ(Pack().find("album"), std::string::npos);
    EXPECT_EQ(packed(), "album golf ");
    // Mends birds and adds the scene lark-print to it. The album has not changed, but now has one
    // picture and must be packed again.
    Write("birds/Birds.yaml", "templates: {Bird: {PackedBird: {}}}\nscene: lark-print\nobjects: [{Camera: {}}]");
    ASSERT_EQ(Pack(), "");
    EXPECT_EQ(packed(), "album birds golf wood ");
    // The ending is cut off, so the picture is called lark and belongs to the album, not to birds.
    EXPECT_NE(words("album").find(R"([{"picture":"album/lark"}])"), std::string::npos) << words("album");
    fs::remove_all(folder / "content/album");

    fs::remove_all(folder / "content/golf");
    ASSERT_EQ(Pack(), "");
    // A folder that is gone leaves the record, and its bundle file is deleted too.
    EXPECT_EQ(packed(), "birds wood ");
    EXPECT_EQ(words("golf"), "");
}

TEST_F(PackTest, WritesTheRecordWithDependencies) {
    // The song One is to be fetched, while Facts.yaml further down makes only its own asset
    // built-in. So a is both in a bundle and in the app.
    Write("a/A.yaml", "assets: {One: {PackedSong: {words: one}}}");
    Write("b/B.yaml", "assets: {Two: {PackedSong: {}}}\ntemplates: {T: {PackedBird: {song: a/One}}}");
    Write("c/C.yaml", "templates: {T: {PackedBird: {egg: b/T}}}");
    Write("d/Folder.yaml", "built-in: true\ntexts: {Buttons: {Okay: 'Okay, \"go\"', Quit: {en-GB: Quit, cy: Gadael}}}");
    Write("d/D.yaml", "assets: {Three: {PackedSong: {}}}\ntemplates: {T: {PackedBird: {song: Three}}}");
    Write("a/Facts.yaml", "built-in: true\nassets: {Facts: {PackedSong: {words: facts}}}");
    Write("d/List.yaml", "assets: {List: {PackedBook: {songs: {all: PackedSong}}}}");
    Write("e/E.yaml", "templates: {T: {PackedBird: {song: d/Three}}}");
    ASSERT_EQ(Pack(), "");
    std::ifstream file(folder / "out/bundles.json");
    Json record = Json::parse(file);
    // The bundles are a, b, c and e. All of d ships with the app and needs none.
    ASSERT_EQ(record.size(), 4u);
    EXPECT_EQ(record[2]["Name"], "c");
    // c uses only b itself, but b needs a, so the record has to name both.
    EXPECT_EQ(record[2]["Dependencies"], Json({"b", "a"}));
    // e uses only d/Three, which is in the app and need not be fetched.
    EXPECT_EQ(record[3]["Dependencies"], Json::array());
    EXPECT_EQ(record[0]["Hash"].get<std::string>().size(), 32u);
    EXPECT_TRUE(fs::exists(folder / "out/bundles" / record[0]["FingerprintedName"]));

    Assets::Open(folder / "out");
    EXPECT_TRUE(Assets::Find<PackedSong>("Three"));
    EXPECT_TRUE(Assets::Find<PackedSong>("d/Three"));
    // A list gathers what ships with the app.
    ASSERT_EQ(Assets::Find<PackedBook>("List")->songs.size(), 2u);
    EXPECT_EQ(Assets::Find<PackedBook>("List")->songs[0]->words, "facts");
    // It exists only in the bundle of a, which has not been opened.
    EXPECT_FALSE(Assets::Find<PackedSong>("One"));
    // There is no Welsh text for this term, so the English one stands in, with its comma and
    // quotes intact after the way through the table.
    EXPECT_EQ(Language::Now().Text("Buttons/Okay", "cy"), "Okay, \"go\"");
    EXPECT_EQ(Language::Now().Text("Buttons/Quit", "cy"), "Gadael");
    EXPECT_TRUE(Assets::FindTemplate("T")->Find<PackedBird>()->song);

    // What ships with the app can't count on what does not.
    Write("d/D.yaml", "templates: {T: {PackedBird: {song: a/One}}}");
    // One lies in a bundle that may not be there when the app starts, so the packer refuses the
    // reference.
    EXPECT_NE(Pack().find("D.yaml:1: error: song: a/One is not built into the app"), std::string::npos);
}

}
}
