#pragma once
#include <functional>
#include <map>
#include <memory>

#include "engine/input/PointerHooks.h"
#include "engine/ui/Image.h"

namespace Engine {

/// A link of one of the app's own schemes: a page's way to tell the app something.
struct WebMessage {
    std::string scheme, path;
    std::map<std::string, std::string> arguments;
};

/// A page of the web on the interface. It takes taps, drags and typed text.
///
///     view.schemes = {"game"};                  // <a href="game://retry?level=2"> comes as a message
///     view.onMessage.Add({this, &Lobby::OnMessage});
///     view.Load("https://www.school.example/pets");
///
/// It may play media without a tap and never reads files. In development builds pages come from the hosts' stand-ins,
/// too, and are still told by their real addresses.
class WebView : public RawImage, public IPointerClick, public IPointerDrag {
public:
    /// Set before the first page.
    std::vector<std::string> schemes;
    bool debugging = false;
    /// Whether a page that is wider than the view begins so small that all of it is seen.
    bool overview = false;
    /// Shown while a page loads.
    Ref<SceneObject> spinner;

    /// A page is on its way; it is told again when the page sends on to another address.
    Event<std::string> onPageStarted;
    /// The page has taken the place of the one before.
    Event<std::string> onPageShown;
    /// Code and text.
    Event<int, std::string> onPageError;
    Event<const WebMessage&> onMessage;
    /// Asked when the page wants to close itself; without an answer it stays.
    std::function<bool()> mayClose;

    void Load(const std::string& address);
    /// The page that is shown, or the one that could not be loaded.
    void Reload();
    /// Fades in or out over real seconds.
    void Show(float seconds = 0.4f) { CrossFade({1, 1, 1, 1}, seconds); }
    void Hide(float seconds = 0.4f) { CrossFade({1, 1, 1, 0}, seconds); }
    std::string UserAgent();
    void SetUserAgent(const std::string& agent);
    /// Every page of the address' host gets it, in this view and in those opened later.
    static void SetCookie(const std::string& address, const std::string& name, const std::string& value);
    /// Until then all views share what sites keep; those opened from now on know nothing of it.
    static void ForgetCookies();

    void OnFrame() override;
    void OnDestroyed() override;
    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDrag(PointerEvent& event) override;

private:
    class Page;
    Page* Opened();
    std::shared_ptr<Page> _page;
    DESCRIBE(WebView, (RawImage), schemes, debugging, overview, spinner, onPageStarted, onPageShown, onPageError, Load, Reload)
};

}
