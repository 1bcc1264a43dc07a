/*
 * Runs the full-screen web view: it creates it, sends it to the start address and reacts to its
 * events. A page start sets the waiting clock and diverts blocked addresses to a fallback page; a
 * shown page stops the clock and settles whether the page belongs to the product. Errors and
 * overlong waits both end in OnErrorReceived, which swaps the web view for the error page.
 * Messages from pages can hand over a session, lead back to the hub or ask for the root page, and
 * the first two are refused unless the page is the product's own.
 */
#include "online/web/WebViewController.h"

#include "core/build/BuildData.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/http/Url.h"
#include "engine/json/JsonText.h"
#include "engine/language/Patterns.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "online/config/Deployment.h"
#include "online/config/GlobalConfiguration.h"
#include "online/web/HubEntry.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::GamesFramework::App {

using ::Common::AuthenticationParameters;
using ::Common::User;

namespace {

constexpr const char* fallbackPage = "/en/Kelvex_On_Tablets";
constexpr const char* productToken = "ZentuKelvexApp";
// In seconds of real time, so a paused or slowed game clock does not stretch the wait.
constexpr double longestWait = 30;

struct State {
    Event<> loggedInApp;
    bool openFamilyManagementScreen = false;
};
ProcessWide<State> state;

// Keeps the source text beside the compiled pattern so that the log can name the expression that
// matched. `text` must stay declared before `pattern`, which is built from it. The prefix lets a
// dot match line breaks too.
struct Expression {
    std::string text;
    Pattern pattern;
    explicit Expression(std::string expression) : text(std::move(expression)), pattern("(?s)" + text) {}
};

// Makes the regular expression take the text literally, so the dots in a host name match dots and
// nothing else.
std::string Quoted(const std::string& text) { return "\\Q" + text + "\\E"; }

/// Matched against the whole address.
const std::vector<Expression>& BlockedAbsoluteUrls() {
    // Built on the first call and then kept, so a later change of the deployment would not reach
    // the list.
    static const std::vector<Expression> all = [] {
        auto& deployment = Deployment::Current();
        std::string allowed = ".*" + Quoted(deployment.domain);
        // Store pages have no ".*" in front, so an address must begin with one of them to pass as
        // a store page.
        for (auto& page : deployment.storePages) allowed += "|" + Quoted(page);
        return std::vector{Expression("^(?!" + allowed + ")"),
                           Expression("^https?://" + Quoted("www." + deployment.domain + "/parent/subscriptions/new")),
                           Expression(".*/teacher/training_course_certificates.*")};
    }();
    return all;
}

/// Matched against the address from its path on.
const std::vector<Expression>& BlockedRelativeUrls() {
    static const std::vector<Expression> all = {
        Expression("^/student/avatar"),          Expression("^/browser_check.*"),
        Expression("^/teacher/student_upload.*"), Expression("^/parent/subscriptions/new.*"),
        Expression("^/en/Pricing.*"),            Expression("^/en/Parent_pricing.*")};
    return all;
}

/// Path and query.
std::string FromPath(const std::string& address) {
    auto host = address.find("://");
    if (host == address.npos) return "";
    auto path = address.find_first_of("/?#", host + 3);
    return path == address.npos ? "/" : address.substr(path, address.find('#', path) - path);
}

}

Event<>& WebViewController::LoggedInApp() { return state->loggedInApp; }
bool& WebViewController::OpenFamilyManagementScreen() { return state->openFamilyManagementScreen; }

void WebViewController::OnStarted() {
    CreateWebView();
    _retryButton->onClick.Add({this, &WebViewController::Reload});
}

void WebViewController::CreateWebView() {
    auto& object = SceneObject::Create("WebViewObject", &Object());
    object.MoveToFirst();
    _webView = Ref<WebView>(&object.Add<WebView>());
    _webView->Box().Fill();
    _webView->schemes = {"game", "gameselector", "vovez"};
    _webView->debugging = GlobalConfiguration::Now().UseWebViewDebugMode;
    _webView->overview = true;
    _webView->spinner = _spinner;
    _webView->onMessage.Add({this, &WebViewController::OnReceivedMessage});
    _webView->onPageError.Add({this, &WebViewController::OnErrorReceived});
    _webView->onPageStarted.Add({this, &WebViewController::OnLoadBegin});
    _webView->onPageShown.Add({this, &WebViewController::OnPageShown});
    // Handlers and user agent are set before the first Navigate, so the first page already reports
    // its events and is requested with the app's product token.
    _webView->SetUserAgent(UserAgent());
    Log::Info("[WebViewController]: CreateWebView - " + UrlForLog(GetStartUrl()));
    Navigate(GetStartUrl());
    _webView->Show(0);
}

std::string WebViewController::GetStartUrl() {
    auto& wanted = WebviewConfiguration::Instance().Uri;
    // An empty address means that nobody asked for a particular page.
    return wanted.empty() ? GlobalConfiguration::Now().BaseUrl : wanted;
}

std::string WebViewController::DeviceModel() { return " device/" + Device::Now().Name(); }

std::string WebViewController::UserAgent() const {
    auto agent = _webView->UserAgent();
    // An agent that already has the token comes back unchanged, so repeated calls do not append
    // the device and version twice.
    if (agent.find(productToken) != agent.npos) return agent;
    return agent + DeviceModel() + " " + productToken + "/" + BuildData::Current().VersionName;
}

void WebViewController::NavigateToRoot() { Navigate(GlobalConfiguration::Now().BaseUrl); }

void WebViewController::Reload() {
    // The error page is put away first, so the web view is visible again while the page loads.
    ShowPage(true);
    _webView->Reload();
}

void WebViewController::Leave() { Scenes::Load(User::Current() ? "vovez" : "mobile-login"); }

/// Either the page or the message that it can't be loaded.
void WebViewController::ShowPage(bool shown) {
    _errorPage->SetActive(!shown);
    if (shown) _webView->Show();
    else _webView->Hide();
}

bool WebViewController::IsBlocked(const std::string& address) {
    // The bare address that leads back to the hub contains no product domain and would otherwise
    // match the first expression.
    if (address == "vovez://") return false;
    for (auto& [text, pattern] : BlockedAbsoluteUrls())
        if (pattern.IsIn(address)) {
            Log::Info("[WebView] URL " + UrlForLog(address) + " is blocked by expression " + text);
            return true;
        }
    auto relative = FromPath(address);
    return std::any_of(BlockedRelativeUrls().begin(), BlockedRelativeUrls().end(),
                       [&](auto& expression) { return expression.pattern.IsIn(relative); });
}

void WebViewController::OnLoadBegin(std::string address) {
    _awaitedSince = Time::RealSeconds();
    auto fallback = GlobalConfiguration::Now().BaseUrl + fallbackPage;
    // The fallback is exempt from the check; if it were blocked itself, it would be sent to itself
    // over and over. The clock set above keeps running for the page that replaces this one.
    if (address != fallback && IsBlocked(address)) return Navigate(fallback);
    if (address.find("/user/auth/clever") != address.npos || address.find("/user/sign_in") != address.npos)
        LoggedInApp()();
}

void WebViewController::OnPageShown(std::string address) {
    _awaitedSince = -1;
    // Query and fragment are cut off before parsing, as only the host matters here. An address
    // that can't be parsed counts as foreign.
    auto url = Url::Parse(address.substr(0, address.find_first_of("?#")));
    _isOwnPage = url && Deployment::Current().Owns(url->host);
    if (_wayBack) _wayBack->SetActive(!_isOwnPage);
    // It may come after all.
    if (_errorPage->IsActive()) ShowPage(true);
}

void WebViewController::OnErrorReceived(int, std::string) {
    // Stops the clock, so OnFrame reports one overlong wait once and not on each further frame.
    _awaitedSince = -1;
    if (_spinner) _spinner->SetActive(false);
    ShowPage(false);
}

void WebViewController::OnFrame() {
    if (_awaitedSince >= 0 && Time::RealSeconds() - _awaitedSince > longestWait) OnErrorReceived(0, "no answer");
}

void WebViewController::OnReceivedMessage(const WebMessage& message) {
    bool isHandOver = message.scheme == "gameselector", leadsBack = message.scheme == "vovez";
    if ((isHandOver || leadsBack) && !_isOwnPage)
        return Log::Warning("[WebView] A page of another site wanted to sign somebody in");
    if ((isHandOver || leadsBack) && _spinner) _spinner->SetActive(true);
    if (isHandOver) {
        // The arguments are written out as JSON and read back as typed parameters. If that fails,
        // the error page appears and no sign-in is started.
        AuthenticationParameters session;
        try {
            session = StrictJson::Read<AuthenticationParameters>(StrictJson::Write(message.arguments));
        } catch (const ReadError& error) {
            return OnErrorReceived(0, error.what());
        }
        HubEntry::Load(*this, session, "Retry", {this, [this] { onSignedIn(); }});
    } else if (leadsBack) {
        // Set before the hub loads, so that it can be read there.
        OpenFamilyManagementScreen() = true;
        // Whoever signed out stays so.
        if (User::Current()) HubEntry::Load(*this, *AuthenticationParameters::LastAuthenticationParameters(), "Retry");
        else Leave();
    } else if (message.path == "retry_load") {
        NavigateToRoot();
    }
}

REGISTER_TYPE(WebViewController)

}
