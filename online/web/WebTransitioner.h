#pragma once
#include <string>

#include "engine/describe/Type.h"

namespace Kelvex::GamesFramework::App {

/// The address that the in-app web view opens next.
struct WebviewConfiguration {
    std::string Uri;
    static WebviewConfiguration& Instance();
};

}

namespace Kelvex::GamesFramework::Manager {

/// Leads to pages of the web site inside the app, or back to sign-in. Its operations are wired to buttons.
class WebTransitioner : public Engine::Component {
public:
    /// After an error, or with nobody signed in, it leads to the sign-in scene instead.
    static void TransitionToWeb(const std::string& address, bool afterGettingAnError);

    void TransitionToFamilyPage();
    void TransitionToCityPage();
    void TransitionToPetsPage();
    /// "7" or "division": as the site calls the table.
    void TransitionToTablesProgress(const std::string& table);
    void TransitionToCompetitionLeaderboard();
    void TransitionToContestLeaderboard();
    /// Signs out, also on the web pages, and opens the sign-in scene.
    static void SignOut();
    void LogoutInWeb() { SignOut(); }

    DESCRIBE(WebTransitioner, (Component), TransitionToFamilyPage, TransitionToCityPage, TransitionToPetsPage,
             TransitionToTablesProgress, TransitionToCompetitionLeaderboard, TransitionToContestLeaderboard, LogoutInWeb)
};

}

namespace Login {

/// Opens addresses in the system's browser.
class UrlOpener : public Engine::Component {
public:
    void OpenUrl(const std::string& address);
    /// An address of the learning site, by its path.
    void OpenUsingBaseUrl(const std::string& tail);
    DESCRIBE(UrlOpener, (Component), OpenUrl, OpenUsingBaseUrl)
};

}
