/*
 * Runs the toggles and the panel on a real canvas with a small table in two languages. The first
 * test follows the sign-in toggle from being absent to changing language, offer and preference;
 * the second opens and closes a panel to see that the language is restored.
 */
#include "online/localisation/LocaleToggles.h"

#include "engine/ui/tests/UiFixture.h"
#include "online/config/GlobalConfiguration.h"
#include "online/localisation/KelvexLocalizationManager.h"

using namespace Kelvex::Localization;

namespace {

struct LocaleTogglesTest : UiTest {
    Toggle* toggle;

    void SetUp() override {
        UiTest::SetUp();
        toggle = &With<Toggle>("Toggle", *canvas, {100, 50});
        Language::Now().Import("Key,en-GB,cy\nOffer/English,Play in English,Chwarae yn Saesneg\nOffer/Welsh,Play in Welsh,Chwarae yn Gymraeg\n");
    }
    std::string Current() { return Language::Now().Current(); }
};

TEST_F(LocaleTogglesTest, TheSignInScreenOffersTheOtherLanguage) {
    With<Text>("Offer", *canvas, {200, 50});
    With<Image>("Flag", *canvas, {50, 50});
    Json fields = {{"toggle", "Toggle"}, {"text", "Offer"}, {"flagImage", "Flag"},
                   {"englishData", {{"message", "Offer/English"}}}, {"welshData", {{"message", "Offer/Welsh"}}}};
    // The setting is still off here, so the component destroys its own object.
    With<WelshLocaleToggle>("NotOffered", *canvas, {1, 1}, fields);
    Frame();
    EXPECT_FALSE(World::Now().Find("NotOffered"));

    Kelvex::GamesFramework::App::GlobalConfiguration::Now().WelshLanguageToggle = true;
    With<WelshLocaleToggle>("Offered", *canvas, {1, 1}, fields);
    Frame();
    auto offer = [] { return World::Now().Find("Offer")->Find<Text>()->GetText(); };
    EXPECT_TRUE(toggle->Value());
    EXPECT_EQ(offer(), "Play in Welsh");
    toggle->SetValue(false);
    EXPECT_EQ(Current(), "cy");
    // The offer is now the English one, but its text comes from the "cy" column, because the
    // language has already changed.
    EXPECT_EQ(offer(), "Chwarae yn Saesneg");
    EXPECT_EQ(KelvexLocalizationManager::GetPreferredAppLanguage(), "cy");
}

TEST_F(LocaleTogglesTest, APanelLeavesTheLanguageAsItWas) {
    With<TempEnglishLocaleToggle>("Choice", *canvas, {1, 1}, {{"toggle", "Toggle"}});
    auto& panel = With<KelvexLocalizablePanel>("Panel", *canvas, {100, 100}, {{"toggle", "Choice"}}).Object();
    // The panel may already have hidden the toggle, so the search has to include inactive objects.
    auto& choice = *canvas->FindBelow<TempEnglishLocaleToggle>(Also::Inactive);
    Frame();
    EXPECT_FALSE(choice.Object().IsActive());
    // The panel notes the language only on being enabled, so it is closed before the language
    // changes and opened again afterwards.
    panel.SetActive(false);

    // The learner's language, whatever was chosen for signing in.
    Language::Now().SwitchTo("cy");
    panel.SetActive(true);
    Frame();
    EXPECT_TRUE(choice.Object().IsActive());
    EXPECT_EQ(Current(), "cy");
    // The panel had set the toggle to off, so this is a real change and reaches OnChanged.
    choice.SetIsOn(true);
    EXPECT_EQ(Current(), "en-GB");
    panel.SetActive(false);
    EXPECT_EQ(Current(), "cy");
}

}
