#pragma once

#include "design/Namespace.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace platform {
class Http;
class HttpTransfer;
}  // namespace platform

namespace game {

/// One HTTP request. RequestManager starts it, polls it every frame and runs its callbacks.
class Request {
 public:
    /// In the order in which they are sent.
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    using Callback = std::function<void(const std::string& text)>;
    /// Null after a failure.
    using BytesCallback = std::function<void(const std::string* bytes)>;

    /// `maxTime`: minimum seconds between the end of the previous queued request and this one. The id is the
    /// path appended to the URL. The query is not escaped.
    Request(double maxTime, const std::string& url, std::string requestId, const Parameters& query,
            Callback callback, Callback callbackError);
    virtual ~Request() = default;

    virtual void Load(Http& http) = 0;
    /// Fails the request after 30 s in which no byte was sent or received.
    virtual bool CheckLoaded();
    /// The response body (GetResponse); empty after a failure.
    std::string GetResponce() const;
    /// Empty after a success.
    std::string GetError() const;
    /// Runs the reply callback, then the error callback; one of the two texts is empty. An exception in the
    /// first does not skip the second.
    virtual void CallFinish();

    const std::string& RequestId() const { return _requestId; }
    double MaxTime() const { return _maxTime; }
    /// Timeout of the whole transfer. Downloads have none.
    void SetMaxTimeOut(double seconds) { _maxTimeOut = seconds; }

 protected:
    /// Valid once the request has finished.
    virtual bool HasFailed() const;
    void CallError();

    std::string _url;
    double _maxTimeOut = 300;                 // a game server may be busy with a large save
    std::shared_ptr<HttpTransfer> _transfer;  // none: the connection was lost

 private:
    std::string _requestId;
    double _maxTime;
    Callback _callback;
    Callback _callbackError;
};

/// A GET that accepts any HTTP status: the game servers report errors in the body.
class GetRequest : public Request {
 public:
    using Request::Request;
    void Load(Http& http) override;
};

/// A form POST that accepts any HTTP status.
class PostRequest : public Request {
 public:
    PostRequest(double maxTime, const std::string& url, std::string requestId, Parameters form,
                Callback callback, Callback callbackError);
    void Load(Http& http) override;

 private:
    Parameters _form;
};

/// A file download. It fails on an HTTP error status and has no overall timeout.
class GetDownloadRequest : public Request {
 public:
    using Request::Request;
    void Load(Http& http) override;

 protected:
    bool HasFailed() const override;
};

/// A binary download.
class GetDownloadByteRequest : public GetDownloadRequest {
 public:
    GetDownloadByteRequest(double maxTime, const std::string& url, BytesCallback callback,
                           Callback callbackError);
    void CallFinish() override;

 private:
    BytesCallback _callbackBytes;
};

}  // namespace game
