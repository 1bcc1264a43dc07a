/*
 * Fetches a bundle and opens it in the Library. A request first tries the copy kept under its
 * hash, and downloads when there is none or when that copy fails its checksum. A download that
 * fits replaces the versions kept before and is opened from its file, or from memory when it has
 * none. Posted calls and HTTP callbacks carry the work on, and each holds a share of the request
 * so that it outlives its caller.
 */
#include "engine/content/Bundles.h"

#include "engine/content/Library.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Http.h"
#include "engine/log/Log.h"
#include "engine/random/Digest.h"
#include "engine/storage/Files.h"

namespace Engine {

namespace {

std::string FolderOf(const std::string& name) { return "bundles/" + name; }

class Request final : public BundleRequest, public std::enable_shared_from_this<Request> {
public:
    Request(std::string name, std::string url, std::string hash, std::uint32_t crc)
        : _name(std::move(name)), _url(std::move(url)), _crc(crc) {
        // A hash of nothing but zeros leaves _file empty, which the later steps take to mean:
        // don't keep it.
        if (hash.find_first_not_of('0') != hash.npos) _file = FolderOf(_name) + "/" + hash;
    }

    void Run() {
        // Not done in the constructor, where shared_from_this() would throw because no shared_ptr
        // owns the object yet.
        auto self = shared_from_this();
        if (!_file.empty() && Files::Exists(_file)) Inbox::Post([self] { self->TakeKept(); });
        else Download();
    }

    const std::string& Url() const override { return _url; }
    float Progress() const override { return _finished ? 1 : _progress->load(); }
    bool IsFinished() const override { return _finished; }
    Error ErrorKind() const override { return _error; }
    std::string ErrorText() const override { return _errorText; }
    std::shared_ptr<Bundle> Result() const override { return _result; }
    void Abort() override {
        _aborted = true;
        if (_cancel) _cancel();
    }

private:
    void Download() {
        _cancel = Http::Send({.url = _url, .progress = _progress},
                             [self = shared_from_this()](const HttpReply& reply) { self->TakeReply(reply); });
    }

    void TakeKept() {
        if (_aborted) return;
        if (auto bytes = Files::Read(_file); bytes && Fits(*bytes)) return Finish(std::move(*bytes));
        // What was kept has been damaged since.
        Files::Delete(_file);
        Download();
    }

    void TakeReply(const HttpReply& reply) {
        if (!reply.Succeeded()) {
            _error = reply.outcome == HttpReply::Outcome::ProtocolError ? Error::Protocol : Error::Connection;
            _errorText = reply.error;
            _finished = true;
            return;
        }
        if (!Fits(reply.body)) {
            // ErrorKind() stays None here, so only the missing Result() shows that the content was
            // refused.
            _finished = true;
            return;
        }
        if (!_file.empty()) {
            // Older versions serve nobody any more.
            Bundles::DeleteKept(_name);
            // Written after the deletion, which empties the whole folder and would take the new
            // file with it.
            Files::Write(_file, reply.body);
        }
        Finish(reply.body);
    }

    bool Fits(const std::string& bytes) const { return _crc == 0 || Crc32(bytes) == _crc; }

    void Finish(std::string bytes) {
        _finished = true;
        try {
            // BundleFile::Open gets the whole path, the Files calls only the part below the data
            // folder. When the file isn't there, even after a download, the bytes in memory are
            // used instead.
            auto kept = Files::DataFolder() + "/" + _file;
            _result = Library::Now().Open(_name, !_file.empty() && Files::Exists(_file)
                                                     ? BundleFile::Open(kept)
                                                     : BundleFile::Read(std::move(bytes)));
        } catch (const ReadError& error) {
            Log::Error("The bundle " + _name + " can't be used: " + error.what());
        }
    }

    std::string _name, _url, _file;
    std::uint32_t _crc;
    // Shared with the transfer and atomic, so that it can be written on another thread while
    // Progress() reads it.
    std::shared_ptr<std::atomic<float>> _progress = std::make_shared<std::atomic<float>>(0.0f);
    Http::Cancel _cancel;
    bool _finished = false, _aborted = false;
    Error _error = Error::None;
    std::string _errorText;
    std::shared_ptr<Bundle> _result;
};

}

namespace Bundles {

std::shared_ptr<BundleRequest> Request(const std::string& name, const std::string& url, const std::string& hash,
                                       std::uint32_t crc) {
    // Engine:: is needed because the function's own name hides the class here.
    auto request = std::make_shared<Engine::Request>(name, url, hash, crc);
    request->Run();
    return request;
}

void DeleteKept(const std::string& name) {
    for (auto& version : Files::List(FolderOf(name))) Files::Delete(FolderOf(name) + "/" + version);
}

void FreeUnused() { FreeUnusedTemplates(); }

}

}
