#include "engine/web/WebView.h"

#include <dlfcn.h>

#include <filesystem>
#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"
#include "engine/http/Http.h"
#include "engine/http/Url.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/text/Utf16.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/web/WebPage.h"

namespace Engine {

namespace {

struct Cookie {
    std::string address, name, value;
};
ProcessWide<std::vector<Cookie>> cookies;
/// Each has a number of its own, also after the engine's end: the browser does not end with it.
struct Visit {
    Visit() : number(++last) {}
    int number;
    static inline int last = 0;
};
ProcessWide<Visit> visit;

/// Loads the browser's library, which stays until the app ends.
WebPageMaker Library() {
    static const auto make = [] {
        auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "web-page.so";
        void* library = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
        if (!library) Log::Fault(std::string("There is no browser for web pages: ") + dlerror());
        return library ? reinterpret_cast<WebPageMaker>(dlsym(library, "MakeWebPage")) : nullptr;
    }();
    return make;
}

WebMessage ReadMessage(const std::string& link) {
    WebMessage message;
    auto colon = link.find(':'), query = std::min(link.find('?'), link.size());
    message.scheme = link.substr(0, colon);
    auto path = link.substr(colon + 1, query - colon - 1);
    auto from = path.find_first_not_of('/'), to = path.find_last_not_of('/');
    if (from != path.npos) message.path = UnescapeUrl(path.substr(from, to - from + 1));
    if (auto url = Url::Parse("http://x/" + link.substr(query)))
        for (auto& [name, value] : url->query) message.arguments[name] = value;
    return message;
}

/// Scheme, host and port.
std::string Origin(const std::string& address) {
    auto host = address.find("://");
    return host == address.npos ? address : address.substr(0, std::min(address.find_first_of("/?#", host + 3), address.size()));
}

}

/// The page with what the view knows of it.
class WebView::Page : public IWebPage::Listener {
public:
    explicit Page(WebView& view) : _view(view) {
        size = Wanted();
        if (auto make = Library()) web.reset(make(*this, {size.x, size.y, view.schemes, view.debugging, visit->number}));
        if (!web) return;
        ZoomAsUsual();
        for (auto& cookie : *cookies) Give(cookie);
    }
    void Give(const Cookie& cookie) {
        if (auto url = Url::Parse(Http::RealAddress(cookie.address))) web->SetCookie(url->host, cookie.name, cookie.value);
    }

    void Load(const std::string& address) {
        // Stand-ins of hosts are not for the listeners to see.
        auto sent = Http::RealAddress(address);
        _sentOrigin = Origin(sent);
        _origin = Origin(address);
        _isFinished = false;
        _pollsToWait = 5000;
        web->Load(sent);
    }
    void Reload() {
        _isFinished = false;
        _pollsToWait = 5000;
        if (_failed.empty()) web->Reload();
        else web->Load(_failed);
    }
    void Poll() {
        web->Poll();
        // Where tests drive time, it waits for the page as it does for other answers, and for its last touches.
        for (int i = 0; i < 5000 && _pollsToWait > 0 && Time::IsDriven(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            web->Poll();
            --_pollsToWait;
        }
    }
    /// It was touched or typed into: a test waits for what comes of it.
    void Expect() { _pollsToWait = std::max(_pollsToWait, 1000); }
    void Zoom(float to) {
        web->SetZoom(_zoom = std::clamp(to, 0.25f, 8.0f));
        Expect();
    }
    /// Letters as large as in the device's own browser, on small screens too.
    void ZoomAsUsual() {
        constexpr float lettersMadeFor = 160;
        float onScreen = std::max(1.0f, Screen::Now().Dpi() / lettersMadeFor);
        Zoom(Detail() * std::max(1.0f, onScreen / CanvasScale()));
    }
    /// Two fingers that part make the page larger.
    void Pinch(const std::vector<Touch>& fingers) {
        float apart = fingers.size() < 2 ? 0 : glm::distance(fingers[0].position, fingers[1].position), before = std::exchange(_apart, apart);
        if (apart > 0 && before > 0 && apart != before) Zoom(_zoom * apart / before);
    }
    /// Takes on the view's size.
    void Resize() {
        auto to = Wanted();
        if (to == size || _view.Area().width < 1 || _view.Area().height < 1) return;
        size = to;
        web->Resize(to.x, to.y);
        ZoomAsUsual();
        if (_view.overview) web->Measure();
    }
    /// A point of the view's rectangle, on the page and from its upper left corner.
    Vec2 At(Vec2 point) const { return Vec2(point.x - _view.Area().x, _view.Area().Top() - point.y) * Detail(); }
    /// The page's pixels for each unit of the interface. It is as sharp as the screen, but no phone can paint more than so much.
    float Detail() const { return std::min(CanvasScale(), 1.5f); }

    void OnStarted(const std::string& address) override {
        _asked = address;
        _isFinished = false;
        _pollsToWait = 5000;
        if (_view.spinner) _view.spinner->SetActive(true);
        Tell([&] { _view.onPageStarted(Real(address)); });
    }
    void OnShown(const std::string& address) override {
        _failed.clear();
        ZoomAsUsual();
        Tell([&] { _view.onPageShown(Real(address)); });
    }
    void OnFinished() override {
        _isFinished = true;
        _pollsToWait = std::min(_pollsToWait, 500);
        if (_view.spinner) _view.spinner->SetActive(false);
        if (_view.overview) web->Measure();
    }
    void OnMeasured(double width) override {
        if (width > 1.01) Zoom(_zoom / float(width));
    }
    void OnFailed(int code, const std::string& error) override {
        _failed = _asked;
        Tell([&] { _view.onPageError(code, error); });
    }
    void OnLink(const std::string& address) override {
        Tell([&] { _view.onMessage(ReadMessage(address)); });
    }
    void OnWantsToClose() override {
        if (_view.mayClose && _view.mayClose()) _view.Object().SetActive(false);
    }
    void OnPainted(const std::uint8_t* pixels, int width, int height, int stride) override {
        if (_isFinished) _pollsToWait = std::min(_pollsToWait, 50);
        Picture picture({width, height});
        for (int y = 0; y < height; ++y) {
            auto* to = picture.Row(height - 1 - y);
            auto* from = pixels + std::size_t(y) * std::size_t(stride);
            for (int x = 0; x < width; ++x, to += 4, from += 4) {
                to[0] = from[2];
                to[1] = from[1];
                to[2] = from[0];
                to[3] = 255;
            }
        }
        if (_texture && _texture->Size() == picture.Size()) return _texture->Upload({0, 0}, picture);
        _texture = Texture::Make(std::move(picture), false);
        _view.texture = _texture;
    }

    std::unique_ptr<IWebPage> web;
    Int2 size{0};

private:
    float CanvasScale() const {
        auto canvas = _view.Box().OnCanvas();
        return canvas ? std::max(canvas->ScaleFactor(), 0.1f) : 1;
    }
    Int2 Wanted() const { return Int2(glm::max(glm::round(_view.Area().Size() * Detail()), Vec2(1))); }
    /// The browser that calls here knows no exceptions.
    void Tell(const std::function<void()>& call) { Guard("a web page", &_view, call); }
    std::string Real(const std::string& address) const {
        return address.starts_with(_sentOrigin) ? _origin + address.substr(_sentOrigin.size()) : address;
    }

    WebView& _view;
    std::shared_ptr<Texture> _texture;
    std::string _origin, _sentOrigin;
    /// The last address that was asked for, and the one that failed.
    std::string _asked, _failed;
    float _zoom = 1;
    /// How far two fingers are from each other; 0 while there are fewer.
    float _apart = 0;
    /// How long a test still waits for the page: until it is there, then for its last touches.
    int _pollsToWait = 0;
    bool _isFinished = true;
};

/// Null where there is no browser.
WebView::Page* WebView::Opened() {
    if (!_page) _page = std::make_shared<Page>(*this);
    return _page->web ? _page.get() : nullptr;
}

void WebView::Load(const std::string& address) {
    if (auto* page = Opened()) page->Load(address);
    else onPageError(0, "no browser");
}
void WebView::Reload() {
    if (auto* page = Opened()) page->Reload();
}
std::string WebView::UserAgent() {
    auto* page = Opened();
    return page ? page->web->UserAgent() : "";
}
void WebView::SetUserAgent(const std::string& agent) {
    if (auto* page = Opened()) page->web->SetUserAgent(agent);
}
void WebView::SetCookie(const std::string& address, const std::string& name, const std::string& value) {
    std::erase_if(*cookies, [&](auto& old) { return old.address == address && old.name == name; });
    cookies->push_back({address, name, value});
    for (auto& view : World::Now().FindAll<WebView>())
        if (view->_page && view->_page->web) view->_page->Give(cookies->back());
}
void WebView::ForgetCookies() {
    cookies->clear();
    *visit = Visit();
}

void WebView::OnFrame() {
    if (!_page || !_page->web) return;
    // A listener may close the view.
    auto page = _page;
    page->Resize();
    page->Pinch(Input::Touches());
    if (Pointers::Selected() == &Object())
        for (char32_t letter : ToCodePoints(Input::TypedText())) {
            page->web->Type(letter);
            page->Expect();
        }
    page->Poll();
}

void WebView::OnDestroyed() { _page.reset(); }

void WebView::OnPointerClick(PointerEvent& event) {
    auto point = Box().PointFromScreen(event.position);
    if (!point || !_page || !_page->web) return;
    Pointers::Select(&Object());
    auto at = Int2(_page->At(*point));
    _page->web->Click(at.x, at.y);
    _page->Expect();
}

void WebView::OnPointerDrag(PointerEvent& event) {
    auto point = Box().PointFromScreen(event.position), before = Box().PointFromScreen(event.position - event.movement);
    if (!point || !before || !_page || !_page->web) return;
    auto at = _page->At(*point), moved = at - _page->At(*before);
    _page->web->Scroll(int(at.x), int(at.y), -moved.x, -moved.y);
}

REGISTER_TYPE(WebView)

}
