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
struct HttpRequest;
}  // namespace platform

namespace game {

/// One question to a server. The request manager starts it, asks once a frame whether it is finished, and
/// lets it tell its sender.
class Request {
 public:
    /// In the order in which they are sent.
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    using Callback = std::function<void(const std::string& text)>;
    /// Null after a failure.
    using BytesCallback = std::function<void(const std::string* bytes)>;

    virtual ~Request() = default;

    virtual void Load(Http& http) = 0;
    virtual bool CheckLoaded(double deltaTime);
    /// What came; empty after a failure.
    virtual std::string GetResponce() const;
    /// Empty after a success.
    virtual std::string GetError() const;
    /// Tells the sender: first the reply, then the error, one of which is empty. Each is told once, whatever
    /// the other one does.
    virtual void CallFinish();

    const std::string& RequestId() const { return _requestId; }
    /// Seconds that must lie between the request before it in the queue and this one.
    double MaxTime() const { return _maxTime; }

 protected:
    Request(double maxTime, const std::string& url, std::string requestId, Callback callback,
            Callback callbackError);

    void Start(Http& http, HttpRequest request);
    /// True when there is no reply to speak of.
    virtual bool HasFailed() const;

    std::string _url;
    std::shared_ptr<HttpTransfer> _transfer;
    Callback _callbackError;

 private:
    std::string _requestId;
    double _maxTime;
    Callback _callback;
};

/// A question whose answer counts whatever status it has: servers tell their errors in the text.
class GetRequest : public Request {
 public:
    GetRequest(double maxTime, const std::string& url, std::string requestId, const Parameters& parameters,
               Callback callback, Callback callbackError);
    void Load(Http& http) override;
};

/// The same with a form.
class PostRequest : public Request {
 public:
    PostRequest(double maxTime, const std::string& url, std::string requestId, Parameters parameters,
                Callback callback, Callback callbackError);
    void Load(Http& http) override;

 private:
    Parameters _parameters;
};

/// A file from somewhere. A status that tells of an error is a failure, and so is a silence of half a minute;
/// apart from that it may take as long as it needs.
class GetDownloadRequest : public Request {
 public:
    GetDownloadRequest(double maxTime, const std::string& url, std::string requestId,
                       const Parameters& parameters, Callback callback, Callback callbackError);
    void Load(Http& http) override;
    bool CheckLoaded(double deltaTime) override;
    std::string GetError() const override;

 protected:
    bool HasFailed() const override;

 private:
    bool _isTimeOut = false;
};

/// The same for what is no text.
class GetDownloadByteRequest : public GetDownloadRequest {
 public:
    GetDownloadByteRequest(double maxTime, const std::string& url, BytesCallback callback,
                           Callback callbackError);
    void CallFinish() override;

 private:
    BytesCallback _callbackBytes;
};

}  // namespace game
