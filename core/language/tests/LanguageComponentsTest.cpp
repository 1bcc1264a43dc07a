/*
 * Runs the components and the item names against a small table in English and Welsh. Make builds a
 * component on an object that is switched off, so its fields are set before the test switches it
 * on and OnEnabled does its work. The fixture clears the process-wide values around each test, so
 * a language chosen in one does not reach the next.
 */
#include "core/language/LanguageComponents.h"

#include <gtest/gtest.h>

#include "core/language/ItemAssetExtensions.h"
#include "core/outlets/Outlets.h"
#include "engine/object/tests/SetFields.h"
#include "engine/base/ProcessWide.h"

using namespace Engine;
using namespace Kelvex::Localization;
using Core::ItemAssets::ItemAssetExtensions;

namespace {

struct LanguageComponentsTest : testing::Test {
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        World::Now().OpenEmpty("test");
        Language::Now().Import(
            "Key,en-GB,cy\nHelp/Start,{0} the ball,{0} y bêl\nCommon/Tap,Tap,Tapio\nCommon/Click,Click,Clicio\n"
            "Items/hat,hat,het\nItems/socks,socks,sanau\n");
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    template <class T>
    T& Make(const Json& fields) {
        auto& object = SceneObject::Create("Maker");
        // Off before the component is added, or OnEnabled could run while the fields are still
        // empty.
        object.SetActive(false);
        auto& component = object.Add<T>();
        SetFields(component, fields);
        return component;
    }
};

TEST_F(LanguageComponentsTest, ActsInSomeLanguagesOnly) {
    // Welsh is listed as the language to stay silent in.
    auto& invoker = Make<LocaleInvoker>({{"invokeCases", "WhenEnabled"}, {"invokeIfInLocalesList", false}, {"locales", {"Welsh"}}});
    int calls = 0;
    invoker.onInvoke.Add([&] { ++calls; });
    auto enable = [&] {
        // Switched off first, so that switching on is a change each time and OnEnabled runs again.
        invoker.Object().SetActive(false);
        invoker.Object().SetActive(true);
        return calls;
    };
    EXPECT_EQ(enable(), 1);
    EXPECT_EQ(enable(), 2);
    Language::Now().SwitchTo("cy");
    EXPECT_EQ(enable(), 2);
    // Invoke does not ask for the language, so the count goes from 2 to 3 even in Welsh.
    invoker.Invoke();
    EXPECT_EQ(calls, 3);
}

TEST_F(LanguageComponentsTest, TextsAreFilledWhenTheyAreShown) {
    auto& label = SceneObject::Create("Label").Add<Text>();
    auto& message = Make<LocalizedMessageText>(
        {{"text", "Label"}, {"messageFormat", {{"localizedMessage", "Help/Start"}}}, {"arguments", {"Hit"}}});
    message.Object().SetActive(true);
    EXPECT_EQ(label.GetText(), "Hit the ball");

    auto& gesture = Make<Common::Components::PlatformTextLocaliser>(
        {{"text", "Label"}, {"messageFormat", "Help/Start"}, {"isMobilePlatformArg", "Common/Tap"}, {"isNotMobilePlatformArg", "Common/Click"}});
    gesture.Object().SetActive(true);
    // The detector has to take the test run for a mobile platform for this to hold.
    EXPECT_EQ(label.GetText(), "Tap the ball");
}

TEST_F(LanguageComponentsTest, ItemsAreCalledByTheirTranslatedNames) {
    struct Item : Core::ItemAssets::IItemAsset {
        std::string name;
        bool isPlural = false;
        std::string Name() const override { return name; }
        std::string SpreadsheetTab() const override { return "Items"; }
        std::string DisplayName() const override { return ItemAssetExtensions::GetDisplayName(*this); }
        bool IsPlural() const override { return isPlural; }
    } hat, socks, unknown;
    hat.name = "hat", socks.name = "socks", unknown.name = "wig";
    socks.isPlural = true;
    EXPECT_EQ(ItemAssetExtensions::DisplayNameWithIndefiniteArticle(hat), "a hat");
    EXPECT_EQ(ItemAssetExtensions::DisplayNameWithIndefiniteArticle(socks), "socks");
    EXPECT_FALSE(ItemAssetExtensions::HasLocalisationKey(unknown));
    Language::Now().SwitchTo("cy");
    // Welsh has no indefinite article, so the name stands alone.
    EXPECT_EQ(ItemAssetExtensions::DisplayNameWithIndefiniteArticle(hat), "het");
    EXPECT_EQ(ItemAssetExtensions::EnglishDisplayName(hat), "hat");
    // Shows that the switch to English ended with the call.
    EXPECT_EQ(hat.DisplayName(), "het");
}

}
