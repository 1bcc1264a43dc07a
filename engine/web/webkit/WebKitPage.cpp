/*
 * Shows web pages through WPE WebKit and hands their pictures and events to a listener. Poll runs
 * GLib's default context, from which WebKit calls the static functions below; these turn its
 * signals into calls of the listener. Taps, scrolling and typing go the other way, as input events
 * for the backend. The browser's view can outlive the page, so the two share a Surface whose
 * pointer to the page is cleared first when the page ends.
 */
#include <jsc/jsc.h>
#include <wayland-server.h>
#include <wpe/fdo.h>
#include <wpe/unstable/fdo-shm.h>
#include <wpe/webkit.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/web/WebPage.h"

namespace Engine {

namespace {

/// WebKit without a window: each picture comes in shared memory.
class WebKitPage : public IWebPage {
public:
    // The listener is kept by reference and must outlive the page; the schemes are copied.
    WebKitPage(Listener& listener, const Options& options) : _listener(listener), _schemes(options.schemes) {
        // Tried once per process. After a failure the value stays false, and later pages throw as
        // well.
        static const bool ready = wpe_loader_init("libWPEBackend-fdo-1.0.so") && wpe_fdo_initialize_shm();
        if (!ready) throw std::runtime_error("no place to draw web pages");
        // Only the slot for shared memory is filled. The table is static because exporters go on
        // using it after the constructor has returned.
        static wpe_view_backend_exportable_fdo_client client{nullptr, nullptr, Painted, nullptr, nullptr};
        _surface->exporter =
            wpe_view_backend_exportable_fdo_create(&client, _surface, uint32_t(options.width), uint32_t(options.height));
        _backend = wpe_view_backend_exportable_fdo_get_view_backend(_surface->exporter);
        // A reference of its own keeps the context alive when ContextOf lets go of it for the next
        // visit.
        _context = WEBKIT_WEB_CONTEXT(g_object_ref(ContextOf(options.visit)));
        // From here on the surface belongs to WebKit, which calls the function below when it is
        // done with the backend. The page must not delete it.
        auto* backend = webkit_web_view_backend_new(
            _backend, [](void* surface) {
                wpe_view_backend_exportable_fdo_destroy(static_cast<Surface*>(surface)->exporter);
                delete static_cast<Surface*>(surface);
            },
            _surface);
        _view = webkit_web_view_new_with_context(backend, _context);
        auto* settings = webkit_web_view_get_settings(_view);
        webkit_settings_set_allow_file_access_from_file_urls(settings, FALSE);
        webkit_settings_set_media_playback_requires_user_gesture(settings, FALSE);
        webkit_settings_set_enable_developer_extras(settings, options.debugging);
        g_signal_connect(_view, "load-changed", G_CALLBACK(LoadChanged), this);
        g_signal_connect(_view, "load-failed", G_CALLBACK(LoadFailed), this);
        g_signal_connect(_view, "decide-policy", G_CALLBACK(Decide), this);
        g_signal_connect(_view, "close", G_CALLBACK(Closing), this);
    }
    // An unanswered question keeps the browser's view alive past the unref below. So the surface
    // forgets the page, the question is cancelled and the signals are cut off before the
    // references go; otherwise a late picture or answer would reach a page that is gone.
    ~WebKitPage() override {
        _surface->page = nullptr;
        g_cancellable_cancel(_ending);
        g_object_unref(_ending);
        g_signal_handlers_disconnect_by_data(_view, this);
        g_object_unref(_view);
        g_object_unref(_context);
    }

    // Handles what is waiting and returns without blocking when there is no more. The context is
    // shared, so polling one page moves the others along too.
    void Poll() override {
        // A page that never rests must not hold up the frame.
        for (int i = 0; i < 100 && g_main_context_iteration(nullptr, FALSE); ++i) {}
    }
    void Load(const std::string& address) override { webkit_web_view_load_uri(_view, address.c_str()); }
    void Reload() override { webkit_web_view_reload(_view); }
    void Resize(int width, int height) override {
        wpe_view_backend_dispatch_set_size(_backend, uint32_t(width), uint32_t(height));
    }
    // Zooming changes innerWidth, by which Measure divides, so a measurement holds only for the
    // zoom and size at which it was taken.
    void SetZoom(double zoom) override { webkit_web_view_set_zoom_level(_view, zoom); }
    // Asks how many times wider than the view the page wants to be; the answer comes later,
    // through Measured. A page without a viewport tag whose content is 900 wide gives 980 / 400 =
    // 2.45 in a view of 400. For "width=device-width" the pattern finds no digits, wanted becomes
    // 0 and the content alone decides.
    void Measure() override {
        // A page that says nothing of small screens was made for 980 pixels.
        constexpr const char* width = R"((() => {
            const said = document.querySelector('meta[name=viewport]');
            const wanted = said ? parseInt((/width\s*=\s*(\d+)/.exec(said.content) || [])[1]) || 0 : 980;
            return Math.max(document.documentElement.scrollWidth, wanted) / innerWidth;
        })())";
        webkit_web_view_run_javascript(_view, width, _ending, Measured, this);
    }
    std::string UserAgent() const override { return webkit_settings_get_user_agent(webkit_web_view_get_settings(_view)); }
    void SetUserAgent(const std::string& agent) override {
        webkit_settings_set_user_agent(webkit_web_view_get_settings(_view), agent.c_str());
    }
    // The age of -1 makes it a cookie for the session, and "/" sends it to all paths of the host.
    // It goes into the data of the view's context, which pages of the same visit share. Nobody
    // waits for the result, so a failure goes unnoticed.
    void SetCookie(const std::string& host, const std::string& name, const std::string& value) override {
        auto* cookies = webkit_website_data_manager_get_cookie_manager(webkit_web_view_get_website_data_manager(_view));
        auto* cookie = soup_cookie_new(name.c_str(), value.c_str(), host.c_str(), "/", -1);
        webkit_cookie_manager_add_cookie(cookies, cookie, nullptr, nullptr, nullptr);
        soup_cookie_free(cookie);
    }

    // The pointer has to be moved there first, then the button goes down and up.
    void Click(int x, int y) override {
        Point(wpe_input_pointer_event_type_motion, x, y, 0, 0);
        Point(wpe_input_pointer_event_type_button, x, y, 1, 1);
        Point(wpe_input_pointer_event_type_button, x, y, 1, 0);
    }
    void Scroll(int x, int y, double right, double down) override {
        wpe_input_axis_2d_event event{};
        // The 2D flag tells the receiver that base is the start of a larger event, so that it
        // reads both axes behind it.
        event.base.type = wpe_input_axis_event_type(wpe_input_axis_event_type_mask_2d |
                                                    wpe_input_axis_event_type_motion_smooth);
        event.base.time = Now();
        event.base.x = x;
        event.base.y = y;
        // The axes count the other way: 30 down is sent as -30.
        event.x_axis = -right;
        event.y_axis = -down;
        wpe_view_backend_dispatch_axis_event(_backend, &event.base);
    }
    // Each letter is a key pressed and let go at once. No modifiers are sent, as a capital letter
    // has a key code of its own.
    void Type(char32_t letter) override {
        constexpr std::uint32_t returnKey = 0xff0d, backspaceKey = 0xff08;
        std::uint32_t key = letter == '\r' || letter == '\n' ? returnKey
                            : letter == '\b'                 ? backspaceKey
                                                             : wpe_unicode_to_key_code(letter);
        for (bool down : {true, false}) {
            wpe_input_keyboard_event event{Now(), key, 0, down, 0};
            wpe_view_backend_dispatch_keyboard_event(_backend, &event);
        }
    }

private:
    /// What the browser paints on. It lasts as long as the browser's view, which goes on after the page's end until all
    /// that was asked of it is answered.
    struct Surface {
        // Null once the page has ended.
        WebKitPage* page;
        wpe_view_backend_exportable_fdo* exporter = nullptr;
    };

    // One context serves all pages of a visit and keeps its data in memory only. When the number
    // changes from 1 to 2, the exchange returns 1, the old context is let go and a new one is
    // made. Going back to 1 later makes a fresh one, too. The caller gets no reference of its own.
    static WebKitWebContext* ContextOf(int visit) {
        static WebKitWebContext* context = nullptr;
        static int current = 0;
        if (context && std::exchange(current, visit) == visit) return context;
        // Open pages of the visit before keep theirs.
        if (context) g_object_unref(context);
        current = visit;
        return context = webkit_web_context_new_ephemeral();
    }

    // Milliseconds, which start again from 0 after about 49 days.
    static std::uint32_t Now() { return std::uint32_t(g_get_monotonic_time() / 1000); }

    void Point(wpe_input_pointer_event_type type, int x, int y, std::uint32_t button, std::uint32_t state) {
        wpe_input_pointer_event event{type, Now(), x, y, button, state, 0};
        wpe_view_backend_dispatch_pointer_event(_backend, &event);
    }

    static void Measured(GObject* view, GAsyncResult* answer, void* self) {
        GError* error = nullptr;
        // A cancelled question ends up here with an error. Then self may be gone already, so it is
        // touched only when there is a result.
        auto* result = webkit_web_view_run_javascript_finish(WEBKIT_WEB_VIEW(view), answer, &error);
        if (result) {
            double width = jsc_value_to_double(webkit_javascript_result_get_js_value(result));
            webkit_javascript_result_unref(result);
            // Also drops NaN, and the infinity that a view of width 0 gives.
            if (width > 0 && width < 100) static_cast<WebKitPage*>(self)->_listener.OnMeasured(width);
        } else {
            // The page may have ended meanwhile.
            g_error_free(error);
        }
    }

    static void Painted(void* on, wpe_fdo_shm_exported_buffer* buffer) {
        auto& surface = *static_cast<Surface*>(on);
        if (surface.page) {
            auto* memory = wpe_fdo_shm_exported_buffer_get_shm_buffer(buffer);
            wl_shm_buffer_begin_access(memory);
            // The memory may be read only until the access ends, so the listener must be done with
            // it when it returns. Rows lie a stride apart, which can be more than their pixels
            // need.
            surface.page->_listener.OnPainted(static_cast<const std::uint8_t*>(wl_shm_buffer_get_data(memory)),
                                              wl_shm_buffer_get_width(memory), wl_shm_buffer_get_height(memory),
                                              wl_shm_buffer_get_stride(memory));
            wl_shm_buffer_end_access(memory);
        }
        // Done without a page as well: the browser needs its buffer back and waits for the end of
        // this frame before it goes on painting.
        wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(surface.exporter, buffer);
        wpe_view_backend_exportable_fdo_dispatch_frame_complete(surface.exporter);
    }
    /// A server in trouble sends bare data or a page that says so, from which nothing leads on. A form that is shown again
    /// for what was typed into it comes with a status of its own.
    static bool IsPage(WebKitWebView* view) {
        auto* resource = webkit_web_view_get_main_resource(view);
        auto* response = resource ? webkit_web_resource_get_response(resource) : nullptr;
        // Without a response the load counts as fine. A 404 or 500 is refused below, while 401,
        // 422 and 429 pass.
        auto status = response ? webkit_uri_response_get_status_code(response) : 200;
        if (status >= 400 && status != 401 && status != 422 && status != 429) return false;
        const char* kind = response ? webkit_uri_response_get_mime_type(response) : nullptr;
        // Accepts "text/html" and "application/xhtml+xml" but not "application/json"; a missing
        // type passes.
        return !kind || std::string_view(kind).find("html") != std::string_view::npos;
    }
    static void LoadChanged(WebKitWebView* view, WebKitLoadEvent event, WebKitPage* page) {
        const char* address = webkit_web_view_get_uri(view);
        if (event == WEBKIT_LOAD_STARTED || event == WEBKIT_LOAD_REDIRECTED)
            page->_listener.OnStarted(address ? address : "");
        // The kind of answer is known only now. A refused one is told as a failure with code 0,
        // and OnFinished still follows.
        if (event == WEBKIT_LOAD_COMMITTED) {
            if (IsPage(view)) page->_listener.OnShown(address ? address : "");
            else page->_listener.OnFailed(0, "this is no page");
        }
        if (event == WEBKIT_LOAD_FINISHED) page->_listener.OnFinished();
    }
    static gboolean LoadFailed(WebKitWebView*, WebKitLoadEvent, const char*, GError* error, WebKitPage* page) {
        // Following one of the app's own links, or another page, ends a load too.
        if (g_error_matches(error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED) ||
            g_error_matches(error, WEBKIT_POLICY_ERROR, WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE))
            return TRUE;
        page->_listener.OnFailed(error->code, error->message);
        // TRUE keeps WebKit from showing an error page of its own.
        return TRUE;
    }
    static gboolean Decide(WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
                           WebKitPage* page) {
        // FALSE leaves the decision to WebKit, here for new windows and responses.
        if (type != WEBKIT_POLICY_DECISION_TYPE_NAVIGATION_ACTION) return FALSE;
        auto* action =
            webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
        std::string address = webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
        auto& schemes = page->_schemes;
        if (std::find(schemes.begin(), schemes.end(), address.substr(0, address.find(':'))) == schemes.end()) return FALSE;
        // Ignoring the link ends its load with a policy error, which LoadFailed passes over.
        webkit_policy_decision_ignore(decision);
        page->_listener.OnLink(address);
        return TRUE;
    }
    static void Closing(WebKitWebView*, WebKitPage* page) { page->_listener.OnWantsToClose(); }

    Listener& _listener;
    std::vector<std::string> _schemes;
    // Made before the constructor's body runs, because the exporter is created with it.
    Surface* _surface = new Surface{this};
    // Belongs to the exporter, so the page never frees it.
    wpe_view_backend* _backend = nullptr;
    WebKitWebContext* _context = nullptr;
    WebKitWebView* _view = nullptr;
    /// Ends what is still asked of the page when it goes.
    GCancellable* _ending = g_cancellable_new();
};

}

// The plain C name lets it be looked up by name. The caller owns the page, and the constructor's
// exception passes through.
extern "C" IWebPage* MakeWebPage(IWebPage::Listener& listener, const IWebPage::Options& options) {
    return new WebKitPage(listener, options);
}

}
