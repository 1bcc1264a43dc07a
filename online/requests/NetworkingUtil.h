#pragma once
#include "engine/describe/Kinds.h"
#include "online/requests/Request.h"

namespace Engine {
class AudioClip;
class Texture;
}

/// The ways into the network: typed requests in three families, which differ in what an error callback gets.
///
///     NetworkingUtil::Get(url, OnSuccess<CoinsResponse>({this, &Purse::Show}), onError, headers);
///
/// Bodies are JSON text. A reply of type text is handed on unchanged.
namespace Networking {

/// Errors as status code and error text. Answers are read strictly: one that does not fit counts as a failure.
struct Plain {
    static constexpr const char* name = "plain";
    static constexpr bool strict = true;
    using Error = OnError;
    static void Report(const Error& error, const Engine::HttpReply& reply) { error(reply.status, reply.error); }
};
/// The same and the answer's body. Answers are read leniently: what does not fit keeps its default, and an
/// unreadable answer gives an empty record.
struct Detailed {
    static constexpr const char* name = "detailed";
    static constexpr bool strict = false;
    using Error = OnErrorDetailed;
    static void Report(const Error& error, const Engine::HttpReply& reply) {
        error(reply.status, reply.error, reply.body);
    }
};
/// The whole failed answer.
struct Raw {
    static constexpr const char* name = "raw";
    static constexpr bool strict = false;
    using Error = Engine::Callback<const Engine::HttpReply&>;
    static void Report(const Error& error, const Engine::HttpReply& reply) { error(reply); }
};

/// What answers hold, read off the main thread; they throw when it is something else.
std::shared_ptr<void> ReadPicture(const std::string& body);
std::shared_ptr<void> ReadAudio(const std::string& body);
std::shared_ptr<Engine::Texture> MakeTexture(const std::shared_ptr<void>& picture);
/// The fields as a web page's form sends them.
std::string WriteForm(const Headers& fields);

/// Tells the caller of an answer that it can't read what it got: a failure like any other, though the status is good.
void ReportUnreadable(const OnError& error, const std::string& body);
void ReportUnreadable(const OnErrorDetailed& error, const std::string& body);

/// Reads a body; false, with a log line, when it can't be read.
bool ReadStrict(const std::string& body, void* record, const Engine::Kind& kind, std::string& error);
bool ReadTolerant(const std::string& body, void* record, const Engine::Kind& kind);
/// Reads a list; a single object counts as a list of one.
bool ReadArray(const std::string& body, void* list, const Engine::Kind& kind);
/// Reads one member of an object.
bool ReadMember(const std::string& body, const char* member, void* record, const Engine::Kind& kind);

template <class Family>
class Facade {
public:
    using Error = typename Family::Error;
    using Ref = std::shared_ptr<IRequest>;

    template <class T>
    static Ref Get(const std::string& url, OnSuccess<T> onSuccess, Error onError, Headers headers) {
        return Send<T>({.url = url, .headers = std::move(headers)}, std::move(onSuccess), std::move(onError));
    }
    template <class T>
    static Ref Delete(const std::string& url, OnSuccess<T> onSuccess, Error onError, Headers headers) {
        return Send<T>({.url = url, .method = "DELETE", .headers = std::move(headers)}, std::move(onSuccess),
                       std::move(onError));
    }
    template <class T>
    static Ref Post(const std::string& url, std::string data, OnSuccess<T> onSuccess, Error onError, Headers headers,
                    int timeout) {
        return SendData({.url = url, .method = "POST", .body = std::move(data), .timeout = timeout}, std::move(onSuccess),
                        std::move(onError), std::move(headers));
    }
    /// Nobody hears what becomes of it, and it lets all others go first.
    static void Post(const std::string& url, std::string data, Headers headers) {
        SendData({.url = url, .method = "POST", .body = std::move(data), .timeout = 3, .canWait = true}, OnText(), Error(),
                 std::move(headers));
    }
    template <class T>
    static Ref PutJson(const std::string& url, std::string data, OnSuccess<T> onSuccess, Error onError,
                       Headers headers) {
        return SendData({.url = url, .method = "PUT", .body = std::move(data), .timeout = 3}, std::move(onSuccess),
                        std::move(onError), std::move(headers));
    }
    template <class T>
    static Ref PatchJson(const std::string& url, std::string data, OnSuccess<T> onSuccess, Error onError,
                         Headers headers) {
        return SendData({.url = url, .method = "PATCH", .body = std::move(data), .timeout = 3}, std::move(onSuccess),
                        std::move(onError), std::move(headers));
    }

    /// Pictures and sounds come without the app's headers. What can't be decoded counts as a failure.
    static Ref DownloadTexture(const std::string& url, Engine::Callback<std::shared_ptr<Engine::Texture>> onSuccess,
                               Error onError) {
        return Download("texture", {.url = url, .decode = ReadPicture}, std::move(onError),
                        [onSuccess](const Engine::HttpReply& reply) { onSuccess(MakeTexture(reply.decoded)); });
    }
    static Ref DownloadAudio(const std::string& url, Engine::Callback<std::shared_ptr<Engine::AudioClip>> onSuccess,
                             Error onError) {
        return Download("audio", {.url = url, .decode = ReadAudio}, std::move(onError),
                        [onSuccess](const Engine::HttpReply& reply) {
                            onSuccess(std::static_pointer_cast<Engine::AudioClip>(reply.decoded));
                        });
    }
    /// A form of named fields, as a web page sends it.
    static Ref PostForm(const std::string& url, const Headers& form, OnText onSuccess, Error onError, Headers headers) {
        headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
        return Send<std::string>({.url = url, .method = "POST", .headers = std::move(headers), .body = WriteForm(form)},
                                 std::move(onSuccess), std::move(onError));
    }

private:
    static Ref Download(const char* what, Engine::HttpRequest request, Error onError, Request::OnReply onSuccess) {
        auto family = std::string(Family::name) + " " + what;
        return Request::Send(family.c_str(), std::move(request), std::move(onSuccess),
                             [onError](const Engine::HttpReply& reply) { Family::Report(onError, reply); });
    }

    template <class T>
    static Ref SendData(Engine::HttpRequest request, OnSuccess<T> onSuccess, Error onError, Headers headers) {
        std::erase_if(headers, [](auto& header) { return header.first == "Accept" || header.first == "Content-Type"; });
        headers.emplace_back("Accept", "application/json");
        headers.emplace_back("Content-Type", "application/json");
        request.headers = std::move(headers);
        return Send<T>(std::move(request), std::move(onSuccess), std::move(onError));
    }

    template <class T>
    static Ref Send(Engine::HttpRequest request, OnSuccess<T> onSuccess, Error onError) {
        return Request::Send(
            Family::name, std::move(request),
            [onSuccess, onError](const Engine::HttpReply& reply) { HandOn<T>(reply, onSuccess, onError); },
            [onError](const Engine::HttpReply& reply) { Family::Report(onError, reply); });
    }

    template <class T>
    static void HandOn(const Engine::HttpReply& reply, const OnSuccess<T>& onSuccess, const Error& onError) {
        if (!onSuccess) return;
        if constexpr (std::is_same_v<T, std::string>) {
            onSuccess(reply.body);
        } else {
            T record{};
            auto& kind = Engine::KindOf<T>();
            if constexpr (Family::strict) {
                auto failed = reply;
                if (!ReadStrict(reply.body, &record, kind, failed.error)) return Family::Report(onError, failed);
            } else {
                ReadTolerant(reply.body, &record, kind);
            }
            onSuccess(record);
        }
    }
};

using NetworkingUtil = Facade<Plain>;
using NetworkingUtilDetailed = Facade<Detailed>;
using NetworkingUtilDetailedMax = Facade<Raw>;

}
