#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

/// A page of the web, painted into memory. The browser behind it is large and few runs need it, so it lies in a library
/// of its own, which a WebView loads with its first page.
class IWebPage {
public:
    /// Hears of the page while it is polled.
    class Listener {
    public:
        /// A page is on its way, or was sent on to another address.
        virtual void OnStarted(const std::string& address) = 0;
        /// From now on this one is shown.
        virtual void OnShown(const std::string& address) = 0;
        virtual void OnFinished() = 0;
        virtual void OnFailed(int code, const std::string& error) = 0;
        /// A link of one of the app's own schemes was followed.
        virtual void OnLink(const std::string& address) = 0;
        virtual void OnWantsToClose() = 0;
        /// The answer to `Measure`.
        virtual void OnMeasured(double width) = 0;
        /// Rows from the top down; blue, green, red and alpha.
        virtual void OnPainted(const std::uint8_t* pixels, int width, int height, int stride) = 0;

    protected:
        ~Listener() = default;
    };
    struct Options {
        int width = 0, height = 0;
        std::vector<std::string> schemes;
        bool debugging = false;
        /// Pages of one visit share what sites keep in the browser. It lies in memory and goes with the next visit.
        int visit = 0;
    };

    virtual ~IWebPage() = default;
    virtual void Poll() = 0;
    virtual void Load(const std::string& address) = 0;
    virtual void Reload() = 0;
    virtual void Resize(int width, int height) = 0;
    virtual void SetZoom(double zoom) = 0;
    /// Tells the listener how wide the page wants to be, in parts of the view.
    virtual void Measure() = 0;
    virtual std::string UserAgent() const = 0;
    virtual void SetUserAgent(const std::string& agent) = 0;
    virtual void SetCookie(const std::string& host, const std::string& name, const std::string& value) = 0;
    /// From the upper left corner.
    virtual void Click(int x, int y) = 0;
    virtual void Scroll(int x, int y, double right, double down) = 0;
    virtual void Type(char32_t letter) = 0;
};

/// What the library offers, by the name "MakeWebPage".
using WebPageMaker = IWebPage* (*)(IWebPage::Listener&, const IWebPage::Options&);

}
