#pragma once
#include "engine/object/World.h"
#include "engine/ui/Button.h"
#include "engine/web/WebView.h"

namespace Kelvex::GamesFramework::App {
using namespace Engine;

/// Shows the product's web site on the whole screen, and nothing else of the web. Its pages can sign a child in and lead
/// back to the hub.
class WebViewController : public Component {
public:
    /// None outside the scene "app".
    static Ref<WebViewController> Instance() { return World::Now().Find<WebViewController>(); }
    /// Raised when a page starts that signs somebody in.
    static Event<>& LoggedInApp();
    /// Set when a page led back to the hub; whoever shows a family clears it.
    static bool& OpenFamilyManagementScreen();
    /// A page has signed somebody in.
    Event<> onSignedIn;

    void Navigate(const std::string& address) { _webView->Load(address); }
    void NavigateToRoot();
    void Reload();
    /// Back into the app, for when no page comes.
    void Leave();

    /// What the link or button asked for that led here.
    static std::string GetStartUrl();
    static std::string DeviceModel();
    std::string UserAgent() const;
    /// Whether the app does not show a page, and sends to another one instead.
    static bool IsBlocked(const std::string& address);

    void OnStarted() override;
    void OnFrame() override;

private:
    void CreateWebView();
    void OnLoadBegin(std::string address);
    void OnPageShown(std::string address);
    void OnErrorReceived(int code, std::string text);
    void OnReceivedMessage(const WebMessage& message);
    void ShowPage(bool shown);

    Ref<SceneObject> _errorPage, _spinner;
    /// The way back from pages of others, which have no link into the app.
    Ref<SceneObject> _wayBack;
    Ref<Button> _retryButton;
    Ref<WebView> _webView;
    /// Whether the page that is shown is the product's: only such pages are listened to.
    bool _isOwnPage = false;
    /// Since when a page is awaited; below 0 when none is.
    double _awaitedSince = -1;
    DESCRIBE(WebViewController, (Component), _errorPage, _spinner, _retryButton, _wayBack, onSignedIn, Navigate,
             NavigateToRoot, Reload, Leave)
};

}
