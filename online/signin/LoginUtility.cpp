#include "online/signin/LoginUtility.h"

#include "core/build/BuildData.h"
#include "engine/base/ProcessWide.h"
#include "engine/http/Http.h"
#include "engine/http/Url.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/time/DateTime.h"
#include "engine/web/WebView.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/requests/Cookies.h"
#include "online/user/User.h"

namespace Kelvex::Login {

using Common::User;
using GamesFramework::App::GlobalConfiguration;

namespace {

constexpr const char* sessionCookie = "_kelvex";

/// Byte for byte what the site's form would send.
std::string Body(const Credentials& credentials, LoginType type) {
    static constexpr const char* names[] = {"standard_login",        "saved_login", "qr_code",
                                            "parent_login_as_child", "guest",       "qr_code_deep_linking"};
    Engine::Json body = {{"user",
                          {{"login", credentials.username.value_or("")},
                           {"password", credentials.password.value_or("")},
                           {"login_scope", credentials.schoolCode.value_or("")}}},
                         {"login_type", names[int(type)]}};
    return body.dump(-1, ' ', false, Engine::Json::error_handler_t::replace);
}

struct SessionAnswer {
    std::optional<int> user_id;
    std::string locale;
    DESCRIBE(SessionAnswer, (), user_id, locale)
};
REGISTER_TYPE(SessionAnswer)

/// One sign-in, from its page to the loaded user. It has a cookie jar of its own, so that no other call takes its
/// anti-forgery cookie away. Whatever goes wrong reaches the error action, once.
class Attempt : public std::enable_shared_from_this<Attempt> {
public:
    Credentials credentials;
    LoginType type = LoginType::standard_login;
    std::vector<LoginUtility::OnSignedIn> onSuccess;
    LoginUtility::OnError onError;
    bool wasLetIn = false;

    /// Nobody is signed in by it any more, not even half.
    void End() {
        if (std::exchange(_ended, true) || !_user || User::Current() != _user) return;
        User::Unload();
        Engine::WebView::ForgetCookies();
    }

    void Start(const std::string& page) {
        _request.url = GlobalConfiguration::Now().BaseUrl + page;
        _request.headers = {{"User-Agent", LoginUtility::UserAgent()}};
        // Page and account each: a slow school lets children in too, and a silent one keeps nobody waiting for long.
        _request.timeout = 8;
        Send(&Attempt::PageArrived);
    }

private:
    void Send(void (Attempt::*arrived)(const Engine::HttpReply&)) {
        _request.jar = _jar;
        Engine::Http::Send(_request, [self = shared_from_this(), arrived](const Engine::HttpReply& reply) {
            if (!self->_ended) (self.get()->*arrived)(reply);
        });
    }

    void PageArrived(const Engine::HttpReply& page) {
        if (!page.Succeeded()) return Fail(page.status, page.error);
        _request.method = "POST";
        _request.url = GlobalConfiguration::Now().BaseUrl + "/api/user/sessions";
        _request.body = Body(credentials, type);
        _request.headers = {
            {"X-XSRF-TOKEN", Networking::ExtractCookie(page.Header("Set-Cookie").value_or(""), "XSRF-TOKEN")},
            {"User-Agent", LoginUtility::UserAgent()},
            {"Accept", "application/json"},
            {"Content-Type", "application/json"}};
        Send(&Attempt::AccountAnswered);
    }

    void AccountAnswered(const Engine::HttpReply& reply) {
        if (!reply.Succeeded()) {
            Engine::Log::Error(reply.error + " : " + reply.url);
            auto text = "Text: " + reply.body + " Error: " + reply.error;
            Engine::Log::Info("combinedTextAndError: " + text);
            return Fail(reply.status, text);
        }
        auto cookies = reply.Header("Set-Cookie").value_or("");
        Networking::KeepXsrfToken(cookies);
        auto session = Engine::TolerantJson::Read<SessionAnswer>(reply.body);
        if (!session || !session->user_id) return Fail(reply.status, "The server's answer to the sign-in holds no user");

        Common::AuthenticationParameters parameters;
        parameters.cookieName = sessionCookie;
        parameters.cookieValue = Networking::ExtractCookie(cookies, sessionCookie);
        parameters.userId = *session->user_id;
        parameters.locale = session->locale.empty() ? "en-GB" : session->locale;
        wasLetIn = true;
        // Web pages opened later run in the same session, and in no earlier one.
        Engine::WebView::ForgetCookies();
        auto& site = GlobalConfiguration::Now();
        for (auto& address : {site.BaseUrl, site.CityPageUrl(), site.PetsPageUrl()})
            Engine::WebView::SetCookie(address, sessionCookie, parameters.cookieValue);
        User::Load(
            parameters,
            [self = shared_from_this()] {
                if (std::exchange(self->_ended, true)) return;
                for (auto& action : self->onSuccess) action(self->credentials);
            },
            {}, [self = shared_from_this()](int code, const std::string& text) { self->Fail(code, text); });
        _user = User::Current();
    }

    void Fail(int status, const std::string& text) {
        if (_ended) return;
        End();
        onError(status, text);
    }

    Engine::HttpRequest _request;
    std::shared_ptr<Engine::CookieJar> _jar = std::make_shared<Engine::CookieJar>();
    /// Whom it is signing in.
    std::shared_ptr<User> _user;
    bool _ended = false;
};

Engine::ProcessWide<std::shared_ptr<Attempt>> last;

void Begin(std::string page, Credentials credentials, LoginType type,
           std::vector<LoginUtility::OnSignedIn> onSuccess, LoginUtility::OnError onError) {
    LoginUtility::GiveUp();
    auto attempt = *last = std::make_shared<Attempt>();
    attempt->credentials = std::move(credentials);
    attempt->type = type;
    attempt->onSuccess = std::move(onSuccess);
    attempt->onError = std::move(onError);
    attempt->Start(page);
}

}

void LoginUtility::Login(const Credentials& credentials, LoginType type, OnSignedIn onSuccess, OnError onError) {
    Login(credentials, type, std::vector{std::move(onSuccess)}, std::move(onError));
}

void LoginUtility::Login(const Credentials& credentials, LoginType type, std::vector<OnSignedIn> onSuccess,
                         OnError onError) {
    Begin("/user/sign_in", credentials, type, std::move(onSuccess), std::move(onError));
}

void LoginUtility::GuestLogin(OnSignedIn onSuccess, OnError onError) {
    Begin("/guest/sign_in", {}, LoginType::guest, {std::move(onSuccess)}, std::move(onError));
}

void LoginUtility::GiveUp() {
    if (*last) (*last)->End();
}

std::optional<std::string> LoginUtility::GetLastUsername() {
    return *last ? (*last)->credentials.username : std::nullopt;
}

bool LoginUtility::WasNameOrPasswordWrong(int code) {
    return code >= 400 && code < 500 && *last && !(*last)->wasLetIn && (*last)->type != LoginType::guest;
}

bool LoginUtility::OutsideSchoolHours() {
    auto now = Engine::DateTime::Now();
    bool weekend = now.DayOfWeek() == 0 || now.DayOfWeek() == 6;
    return weekend || now.Hour() < 9 || now.Hour() >= 17;
}

bool LoginUtility::ShouldShowSaveCredentialsQuestionScreen() {
    auto user = User::Current();
    return user && user->UserType == Common::UserType::Student && OutsideSchoolHours() &&
           CredentialsUtility::CanRemember();
}

std::string LoginUtility::UserAgent() { return "ZentuKelvexApp/" + BuildData::Current().VersionName; }

}
