/*
 * Builds a request's address, starts its transfer through Http and turns the outcome into
 * callbacks. Load sets _transfer, CheckLoaded polls it, and CallFinish reports once polling has
 * returned true. A null _transfer stands for a lost connection throughout: it counts as finished
 * and as failed.
 */
#include "app/network/Request.h"

#include "platform/base/Event.h"
#include "platform/services/Http.h"

#include <limits>

namespace game {
namespace {

constexpr double IdleTimeout = 30;  // seconds without data in either direction

}  // namespace

// Members are initialised in declaration order, so _url reads requestId before _requestId moves it
// away.
Request::Request(double maxTime, const std::string& url, std::string requestId, const Parameters& query,
                 Callback callback, Callback callbackError)
    : _url(url + requestId),
      _requestId(std::move(requestId)),
      _maxTime(maxTime),
      _callback(std::move(callback)),
      _callbackError(std::move(callbackError)) {
    // The pairs a=1 and b=2 append "?a=1&b=2"; an empty query appends nothing.
    char before = '?';
    for (const auto& [key, value] : query) {
        _url += before + key + '=' + value;
        before = '&';
    }
}

/// One silent server must not hold up the queue.
bool Request::CheckLoaded() {
    if (!_transfer || _transfer->IsDone()) return true;
    if (_transfer->IdleSeconds() < IdleTimeout) return false;
    _transfer->Cancel();
    // Without a transfer, GetError gives "lost_connection" and a partly received body is not
    // delivered.
    _transfer = nullptr;
    return true;
}

// The HTTP status is ignored here, so a 404 with a body arrives as a normal reply.
bool Request::HasFailed() const { return !_transfer || _transfer->IsNetworkError(); }

std::string Request::GetResponce() const { return HasFailed() ? "" : _transfer->Body(); }

std::string Request::GetError() const {
    if (!_transfer) return "lost_connection";
    return HasFailed() ? _transfer->Error() : "";
}

void Request::CallFinish() {
    if (_callback) Guarded("a reply callback", [&] { _callback(GetResponce()); });
    CallError();
}

void Request::CallError() {
    if (_callbackError) Guarded("an error callback", [&] { _callbackError(GetError()); });
}

void GetRequest::Load(Http& http) { _transfer = http.Start({.address = _url, .timeout = _maxTimeOut}); }

PostRequest::PostRequest(double maxTime, const std::string& url, std::string requestId, Parameters form,
                         Callback callback, Callback callbackError)
    : Request(maxTime, url, std::move(requestId), {}, std::move(callback), std::move(callbackError)),
      _form(std::move(form)) {}

void PostRequest::Load(Http& http) {
    _transfer = http.Start({.address = _url, .form = _form, .isPost = true, .timeout = _maxTimeOut});
}

void GetDownloadRequest::Load(Http& http) {
    // The idle check in CheckLoaded still ends a download that stalls.
    _transfer = http.Start({.address = _url, .timeout = std::numeric_limits<double>::infinity()});
}

// An HTTP error status also leaves an error text, which makes this stricter than the base check.
bool GetDownloadRequest::HasFailed() const { return !_transfer || !_transfer->Error().empty(); }

GetDownloadByteRequest::GetDownloadByteRequest(double maxTime, const std::string& url, BytesCallback callback,
                                               Callback callbackError)
    : GetDownloadRequest(maxTime, url, "", {}, nullptr, std::move(callbackError)),
      _callbackBytes(std::move(callback)) {}

void GetDownloadByteRequest::CallFinish() {
    if (_callbackBytes) {
        // The pointer leads into the transfer's own body, so a callback must copy bytes it wants
        // to keep.
        Guarded("a download callback", [&] { _callbackBytes(HasFailed() ? nullptr : &_transfer->Body()); });
    }
    CallError();
}

}  // namespace game
