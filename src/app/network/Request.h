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

/// One question to a server. The request manager starts it, asks once a frame whether it is finished, and
/// lets it tell its sender.
class Request {
 public:
    /// In the order in which they are sent.
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    using Callback = std::function<void(const std::string& text)>;
    /// Null after a failure.
    using BytesCallback = std::function<void(const std::string* bytes)>;

    /// `maxTime`: seconds that must lie between the request before it in the queue and this one. The id is
    /// the path behind the address. The query is sent as it is written here.
    Request(double maxTime, const std::string& url, std::string requestId, const Parameters& query,
            Callback callback, Callback callbackError);
    virtual ~Request() = default;

    virtual void Load(Http& http) = 0;
    virtual bool CheckLoaded();
    /// What came; empty after a failure.
    std::string GetResponce() const;
    /// Empty after a success.
    std::string GetError() const;
    /// Tells the sender: first the reply, then the error, one of which is empty. An error in the one does not
    /// keep the other from being told.
    virtual void CallFinish();

    const std::string& RequestId() const { return _requestId; }
    double MaxTime() const { return _maxTime; }
    /// Seconds for the whole transfer; downloads have a rule of their own.
    void SetMaxTimeOut(double seconds) { _maxTimeOut = seconds; }

 protected:
    /// Asked once it is finished.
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

/// A question whose answer counts whatever status it has: our servers tell their errors in the text.
class GetRequest : public Request {
 public:
    using Request::Request;
    void Load(Http& http) override;
};

/// The same with a form.
class PostRequest : public Request {
 public:
    PostRequest(double maxTime, const std::string& url, std::string requestId, Parameters form,
                Callback callback, Callback callbackError);
    void Load(Http& http) override;

 private:
    Parameters _form;
};

/// A file from somewhere. A status that tells of an error is a failure, and so is a silence of half a minute;
/// apart from that it may take as long as it needs.
class GetDownloadRequest : public Request {
 public:
    using Request::Request;
    void Load(Http& http) override;
    bool CheckLoaded() override;

 protected:
    bool HasFailed() const override;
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
