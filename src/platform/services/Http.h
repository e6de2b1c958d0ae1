#pragma once

#include "platform/scene/Routine.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// What is asked of a server: a GET, or the POST of a form.
struct HttpRequest {
    std::string address;  ///< http or https
    std::vector<std::pair<std::string, std::string>> form{};
    bool isPost = false;
    double timeout = 60;  ///< seconds for the whole transfer
};

/// One request under way, or its outcome. Shared by who asked, who may drop it, and the client, which fills
/// it in. A routine can wait for it.
class HttpTransfer : public Operation {
 public:
    bool IsDone() const override { return _done; }
    /// The share received; 0 while the length is unknown.
    float Progress() const override;
    size_t Received() const { return _body.size(); }
    /// Seconds since the last byte came.
    double IdleSeconds() const { return _idleSeconds; }

    /// Whatever the server sent, text or not; also that of an answer such as "404 Not Found".
    const std::string& Body() const { return _body; }
    /// 200, 404 …; 0 without an answer.
    int Status() const { return _status; }
    /// No complete answer came: no connection, a time-out, a broken line.
    bool IsNetworkError() const { return _done && _networkError; }
    /// Why it was lost, or the status when that tells of a failure; else empty.
    const std::string& Error() const { return _error; }

    /// Ends it without an outcome: it never becomes done.
    void Cancel() { _cancelled = true; }
    bool IsCancelled() const { return _cancelled; }

 protected:
    void Finish(int status);
    void Fail(std::string error);

    std::string _body;
    double _length = 0;  // 0: unknown
    double _idleSeconds = 0;

 private:
    std::string _error;
    int _status = 0;
    bool _done = false;
    bool _networkError = false;
    bool _cancelled = false;
};

/// The way to the network. The game owns one and calls Update once a frame; nothing happens in between.
class Http {
 public:
    virtual ~Http() = default;

    virtual std::shared_ptr<HttpTransfer> Start(HttpRequest request) = 0;
    /// Moves all transfers on. Time-outs count these seconds, not the wall clock: a scripted run has its own
    /// time.
    virtual void Update(double elapsed) = 0;
    /// Blocks until the running transfers are done, for scripted runs. A server that stays silent is waited
    /// for only briefly, once per transfer.
    virtual void WaitForResponses() {}
    virtual bool IsBusy() const { return false; }
};

std::unique_ptr<Http> MakeHttp();

/// True for an address that begins with http:// or https:// and holds nothing that ends it early.
bool IsHttpUrl(std::string_view address);

}  // namespace platform
