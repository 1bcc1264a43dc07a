/*
 * Runs the avatar editor, avatars placed in a scene and the catalogue loader inside a whole app
 * that Child opens, presses and lets run. EditorTest walks a new user through the first screens to
 * the open editor and its tests then call the editor directly, while the two plain tests open a
 * Child of their own. Pictures, saves and avatars arrive through callbacks and requests, so a Wait
 * stands between an action and the check of what came of it. Orders to the school decide how late
 * its answers come.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/editor/AvatarColourPicker.h"
#include "avatars/editor/AvatarEditor.h"
#include "avatars/editor/AvatarItemButton.h"
#include "avatars/editor/BasicGridAdapter.h"
#include "avatars/look/PlacedAvatar.h"
#include "engine/content/Library.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/log/Errors.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"
#include "school/Looks.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Avatar3D;

namespace {

/// Sam, who has no avatar yet, in the editor.
struct EditorTest : testing::Test {
    Child child;
    Ref<AvatarEditor> editor;

    // The presses follow the order of the screens, and the editor is looked up only after the last
    // of them. A failed assertion in SetUp keeps the test body from running, so the tests use
    // editor without asking again.
    void SetUp() override {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("Treasure");
        child.Press("Clothes");
        child.WaitToSee("This is you!");
        child.Wait(3);
        child.Press("Let's go!");
        editor = World::Now().Find<AvatarEditor>();
        ASSERT_TRUE(editor);
    }
    // Encoding the pixels compares two sprites by content and not by handle. A missing sprite or
    // texture gives no bytes, so two missing pictures would count as equal, and the caller has to
    // ask for its own one first.
    static std::vector<std::uint8_t> Look(const AssetRef<Sprite>& sprite) {
        return sprite && sprite->texture ? sprite->texture->Read().EncodePng() : std::vector<std::uint8_t>();
    }
};

}

TEST_F(EditorTest, EachCellEndsWithItsOwnPictureHoweverFastTheGridIsScrolled) {
    editor->SetCategory(AvatarItemCategory::Tops);
    child.Wait(0.5);
    child.Press("Shop");
    child.Wait(0.5);
    auto grid = World::Now().Find<Kelvex::ListViews::Grids::BasicGridAdapter>();
    grid->ScrollByAbstractDelta(9000);
    editor->SetCategory(AvatarItemCategory::Headwear);
    child.Wait(0.3);
    EXPECT_EQ(grid->Object().Find<ScrollView>()->Content()->AnchoredPosition().y, 0) << "other things begin at the top";
    // The deltas add up to 300, 1200, 800, 2000, 0 and 700, so the list turns back twice. With 0.1
    // seconds between them, cells change their items while earlier pictures may still be under
    // way.
    for (int fling : {300, 900, -400, 1200, -2000, 700}) {
        grid->ScrollByAbstractDelta(float(fling));
        child.Wait(0.1);
    }
    child.Wait(4);
    int seen = 0;
    Ref<AvatarItemButton> last;
    for (auto& cell : grid->Object().FindAllBelow<AvatarItemButton>()) {
        if (!cell->Item() || !cell->Item()->asset) continue;
        AssetRef<Sprite> own;
        // The callback writes to a local of this round, so the wait for it has to come before the
        // round ends.
        editor->GetItemThumbnail(*cell->Item(), [&](AssetRef<Sprite> sprite) { own = sprite; }, editor);
        child.Wait(0.4);
        auto shown = cell->Object().Below("Picture")->Find<Image>()->GetSprite();
        EXPECT_TRUE(own && Look(own) == Look(shown)) << cell->Item()->asset->name;
        ++seen;
        last = cell;
    }
    // Cells without an item are passed over, so this count keeps the loop from succeeding with
    // nothing compared. It also means that last is set for the steps below.
    EXPECT_GE(seen, 8);

    auto picture = last->Object().Below("Picture")->Find<Image>();
    auto worn = Look(picture->GetSprite());
    last->ApplyIsolatedThumbnail();
    child.Wait(0.4);
    EXPECT_NE(Look(picture->GetSprite()), worn);
    // By itself it fills the picture, and nothing of it is cut off.
    auto alone = picture->GetSprite()->texture->Read();
    // Pixels more than half opaque become points in fractions of the picture's size, so the limits
    // below hold at different resolutions.
    std::vector<Vec3> drawn;
    for (int y = 0; y < alone.Size().y; ++y)
        for (int x = 0; x < alone.Size().x; ++x)
            if (alone.At(x, y).a > 0.5f) drawn.push_back({float(x) / float(alone.Size().x), float(y) / float(alone.Size().y), 0});
    auto box = Bounds::Around(drawn);
    // The longer side has to span more than 0.85. A minimum above 0 keeps the first column and row
    // free, and in a picture 256 wide the last column, at 255/256 or about 0.996, would break the
    // upper limit.
    EXPECT_GT(std::max(box.size.x, box.size.y), 0.85f);
    EXPECT_GT(std::min(box.Min().x, box.Min().y), 0);
    EXPECT_LT(std::max(box.Max().x, box.Max().y), 0.995f);
}

TEST_F(EditorTest, TheFirstFaceIsKeptAtOnceAndIsTheSameForEverybody) {
    child.Wait(2);
    // The test itself has pressed nothing yet, so this save, which starts from version 0, comes
    // without any change by the child.
    auto first = child.FindRequest("PUT /api/avatar", {{"last_version", 0}});
    ASSERT_TRUE(first);
    EXPECT_EQ(first->status, 200);
    // Taken by value, because it is compared after the app has been opened again.
    auto model = *editor->Model();
    child.OpenAgain();
    child.WaitToSee("Who's playing?");
    child.Press("Sam");
    child.WaitToSee("Treasure");
    child.Wait(1);
    auto again = ::Common::User::Current();
    ASSERT_TRUE(again && again->AvatarModel);
    EXPECT_TRUE(again->AvatarModel->Equals(model));
    // As friends ask for it.
    AvatarModelAndVersion seen;
    ::Synchronisation::WebAPI::Get3DAvatar(
        again->Id, [&](const AvatarModelAndVersion& answer) { seen = answer; }, [](int, const std::string&, const std::string&) {});
    child.Wait(1);
    // The error callback does nothing, so a failed request shows here as missing data.
    ASSERT_TRUE(seen.avatar_data);
    EXPECT_TRUE(seen.avatar_data->Equals(model));
}

TEST_F(EditorTest, TheLastChangeIsKeptHoweverLateTheSchoolAnswers) {
    const std::string first = "FFDDBF", second = "C98B62", third = "8D5524";
    constexpr int never = -1;
    for (int delay : {2, 4, 10, never}) {
        // The order stands until ForgetOrders, except for never, where it is given for 2 times and
        // the last colour must still be kept in the end.
        child.TheSchool().Obey({.which = "PUT /api/avatar", .times = delay == never ? 2 : -1, .delay = double(delay)});
        // The rounds share one school. Ending the round of 4 seconds on third makes it differ from
        // the second that the round before left there, so a lost save cannot pass for a kept one.
        for (auto& colour : {first, delay == 4 ? third : second}) {
            editor->SetColour(*ReadColour(colour), ColourPrecedence::PrimaryColour);
            // The shortest delay is 2 seconds, so the second colour is set before a save of the
            // first can be answered.
            child.Wait(0.2);
        }
        child.Wait(30);
        child.TheSchool().ForgetOrders();
        auto kept = child.TheSchool().Look<School::Looks>([](auto& looks) { return looks.Of(101).avatar["features"]["Skin"]["colours"][0]; });
        EXPECT_EQ(kept, delay == 4 ? third : second) << delay;
        EXPECT_FALSE(AvatarSaver::Now().Unsaved()) << delay;
    }
}

TEST(PlacedAvatarTest, WhoPlaysMayComeLateOrLeaveBefore) {
    Child child;
    child.Open();
    child.SignIn("sa12", "apple");
    child.WaitToSee("Yes please!");
    auto& place = SceneObject::Create("Place").Add<PlacedAvatar>();
    int told = 0;
    place.onPlaced.Add([&] { ++told; });
    constexpr int mia = 102, noah = 104, zara = 105;
    child.TheSchool().Obey({.which = "GET /api/v2/users/102/avatar", .delay = 1});
    child.TheSchool().Obey({.which = "GET /api/v2/users/105/avatar", .delay = -1});
    // Mia's answer takes 1 second and she is removed at once. After 2 seconds it has come, and it
    // must neither place her nor call onPlaced.
    place.Show(mia);
    place.RemoveAvatar();
    child.Wait(2);
    EXPECT_FALSE(place.Avatar());
    EXPECT_EQ(told, 0);
    place.Show(mia);
    place.Show(noah);
    child.Wait(2);
    ASSERT_TRUE(place.Avatar());
    EXPECT_TRUE(place.Avatar()->HasWheelchair()) << "who came too late does not take the place of who is here";
    EXPECT_EQ(told, 1);
    // With no answer for Zara, a preset chosen by her id takes her place within 9 seconds, and
    // onPlaced is called for it too.
    place.Show(zara);
    child.Wait(9);
    EXPECT_EQ(told, 2);
    EXPECT_TRUE(place.Model().Equals(*AvatarDefaultModels::ReturnRandomAvatarModelPreset(zara))) << "as on the scoreboard";
}

TEST(AvatarCatalogueTest, IsTriedThreeTimesAndCanComeLater) {
    namespace fs = std::filesystem;
    fs::path all = Assets::BesideProgram(), some = testing::TempDir() + "/content-without-avatars";
    // Links left by an earlier run would make create_symlink throw. Removing the folder takes away
    // the links and not the files they lead to.
    fs::remove_all(some);
    fs::create_directories(some / "app");
    for (auto& file : fs::directory_iterator(all / "app"))
        if (file.path().stem() != "avatar-3d") fs::create_symlink(file, some / "app" / file.path().filename());
    fs::create_symlink(all / "bundles", some / "bundles");
    Child child({.content = some.string()});
    Log::ExpectError("Was not able to load object with name: Avatar Items Collection");
    Log::ExpectError("AvatarAssetBundleLoader: load attempt 1 of 3 failed. Retrying in 3 seconds.");
    Log::ExpectError("AvatarAssetBundleLoader: load attempt 2 of 3 failed. Retrying in 3 seconds.");
    Log::ExpectError("AvatarAssetBundleLoader: final load attempt (3 of 3) failed. Avatar collection will not be available.");
    child.Open();
    auto loader = AvatarAssetBundleLoader::Instance();
    int told = 0, placed = 0;
    loader->OnCollectionLoaded([&](const AvatarItemsCollection&) { ++told; });
    EXPECT_TRUE(loader->IsLoading);
    // Two pauses of 3 seconds lie between the three attempts, so 12 seconds reach well past the
    // last one.
    child.Wait(12);
    EXPECT_TRUE(loader->Failed && !loader->IsLoading && !loader->Collection);
    auto& nobody = SceneObject::Create("Nobody").Add<PlacedAvatar>();
    nobody.onPlaced.Add([&] { ++placed; });
    // There is no wait before the check: once loading has failed, onPlaced is called during Show
    // itself, with no avatar.
    nobody.Show(-1);
    EXPECT_TRUE(placed == 1 && !nobody.Avatar()) << "the game goes on without";

    // The content folder of this app lacks the bundle, so it is opened from the full one, and this
    // has to happen before the retry.
    Library::Now().Open("avatar-3d", BundleFile::Open((all / "app/avatar-3d.bundle").string()), true);
    loader->RetryLoad();
    auto& me = SceneObject::Create("Me").Add<PlacedAvatar>();
    // Show is not called for this one: own alone makes it place an avatar.
    me.own = true;
    child.Wait(0.5);
    EXPECT_TRUE(me.Avatar() && !loader->Failed);
    EXPECT_EQ(told, 0) << "who waited has given up";
}
