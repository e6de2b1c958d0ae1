#pragma once

#include "platform/scene/Routine.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// A GET, or the POST of a URL-encoded form.
struct HttpRequest {
    std::string address;  ///< http or https
    std::vector<std::pair<std::string, std::string>> form{};
    bool isPost = false;
    double timeout = 60;  ///< seconds for the whole transfer
};

/// A running request or its result, shared by the caller and the client. A routine can await it.
class HttpTransfer : public Operation {
 public:
    bool IsDone() const override { return _done; }
    /// The fraction received; 0 while the length is unknown.
    float Progress() const override;
    size_t Received() const { return _body.size(); }
    /// Since the last byte sent or received.
    double IdleSeconds() const { return _idleSeconds; }

    /// The raw response body, also of an error status.
    const std::string& Body() const { return _body; }
    /// The HTTP status; 0 without a response.
    int Status() const { return _status; }
    /// No complete response: no connection, a timeout or a dropped connection.
    bool IsNetworkError() const { return _done && _networkError; }
    /// The network error, or a message for a status of 400 and above; otherwise empty.
    const std::string& Error() const { return _error; }

    /// Aborts it; it never becomes done.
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

/// The HTTP client (libcurl's multi interface). Transfers advance only in Update, which is called once a
/// frame.
class Http {
 public:
    virtual ~Http() = default;

    virtual std::shared_ptr<HttpTransfer> Start(HttpRequest request) = 0;
    /// Timeouts count `elapsed`, not the wall clock, since a scripted run has its own time.
    virtual void Update(double elapsed) = 0;
    /// Blocks until the running transfers are done, for scripted runs; for no transfer longer than
    /// `patience`, in seconds of real time.
    virtual void WaitForResponses([[maybe_unused]] double patience) {}
    virtual bool IsBusy() const { return false; }
};

std::unique_ptr<Http> MakeHttp();

/// True for an HTTP or HTTPS URL without spaces or control characters.
bool IsHttpUrl(std::string_view address);

}  // namespace platform
