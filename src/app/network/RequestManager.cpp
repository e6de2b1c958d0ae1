/*
 * Drives HTTP requests from the frame update: immediate ones in parallel, queued ones one at a
 * time. OnUpdate first adds a ping if one is due, then starts and polls both groups, and last
 * advances the clock that measures the queue's delays. A ping is an ordinary immediate request
 * whose callbacks, GetTs and CheckFail, publish the server time and the connection state through
 * events. Init must run before updates have any effect, and SetTsUrl before pings are sent.
 */
#include "app/network/RequestManager.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <charconv>

namespace game {
namespace {

constexpr double TimeUpdate = 3;    // seconds between pings
constexpr double MaxPingTime = 10;  // timeout; a silent connection must be noticed within minutes
constexpr int MaxCountFail = 6;     // in a row, before the game counts as offline
// This covers delays of up to 1 second; a first request with a longer delay waits for the rest.
constexpr double MaxDeltaTime = 1;  // the first queued request need not wait

/// 0 unless the text is an integer, optionally surrounded by whitespace.
int64_t ParseTs(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    // For text that is all blanks the search gives npos, which min cuts to the text's size; in the
    // next line npos + 1 wraps to 0 and keeps the text empty.
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text = text.substr(0, text.find_last_not_of(blanks) + 1);
    int64_t ts = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), ts);
    // "12x" stops before its end and a number too large for int64_t sets an error, so both give 0.
    return error == std::errc() && end == text.data() + text.size() ? ts : 0;
}

}  // namespace

void RequestManager::Init(GameManager& manager) {
    _services = &manager.Services();
    _hasNetwork = true;
    _countFail = 0;
    _isRuning = false;
    _deltaTime = MaxDeltaTime;
    _inited = true;
}

void RequestManager::Dispose() {
    // OnUpdate now returns at once, so requests still held here are neither polled nor called
    // back.
    _inited = _isRuning = false;
    StopRoutines();
}

void RequestManager::OnUpdate() {
    if (!_inited) return;
    const double elapsed = Time().delta;
    if (_isRuning && !_networkCheckSending) Ping(elapsed);
    UpdateImmediate();
    UpdateQueue();
    _deltaTime += elapsed;
}

void RequestManager::Start(Request& request) {
    // If Load throws, the request keeps a null transfer, and the next CheckLoaded lets it finish
    // with "lost_connection".
    Guarded("starting a request", [&] { request.Load(*_services->http); });
}

/// Callbacks may send new requests, which wait for the next frame.
void RequestManager::UpdateImmediate() {
    for (auto& request : std::exchange(_request, {})) {
        Start(*request);
        _requestLoading.push_back(std::move(request));
    }
    const auto loads = [](const std::unique_ptr<Request>& request) { return !request->CheckLoaded(); };
    // The stable order makes requests that finish in the same frame call back in the order they
    // were started, whichever was answered first.
    const auto finished = std::ranges::stable_partition(_requestLoading, loads);
    const std::vector<std::unique_ptr<Request>> loaded(std::move_iterator(finished.begin()),
                                                       std::move_iterator(finished.end()));
    // Finished requests leave the list before their callbacks run, so each reports once even if a
    // callback throws.
    _requestLoading.erase(finished.begin(), finished.end());
    for (const auto& request : loaded) request->CallFinish();
}

void RequestManager::UpdateQueue() {
    // This start check comes before the poll below, so after one request ends the next starts in a
    // later frame at the earliest, even with a delay of 0.
    if (!_currentRequestLoading && !_queue.empty() && _deltaTime >= _queue.front()->MaxTime()) {
        _currentRequestLoading = std::move(_queue.front());
        _queue.pop_front();
        Start(*_currentRequestLoading);
    }
    if (!_currentRequestLoading || !_currentRequestLoading->CheckLoaded()) return;
    // Moving the request out first means that HasSaveRequest no longer counts a finished upload
    // when its own callback asks.
    const auto loaded = std::move(_currentRequestLoading);
    _deltaTime = 0;
    loaded->CallFinish();
}

void RequestManager::SendGetRequest(float time, const std::string& url, const std::string& requestId,
                                    const Parameters& parameters, Callback callback, Callback callbackError,
                                    bool isQueue) {
    AddRequest(std::make_unique<GetRequest>(time, url, requestId, parameters, std::move(callback),
                                            std::move(callbackError)),
               isQueue);
}

void RequestManager::SendPostRequest(float time, const std::string& url, const std::string& requestId,
                                     const Parameters& parameters, Callback callback, Callback callbackError,
                                     bool isQueue) {
    AddRequest(std::make_unique<PostRequest>(time, url, requestId, parameters, std::move(callback),
                                             std::move(callbackError)),
               isQueue);
}

void RequestManager::SendGetDownloadRequest(float time, const std::string& url, const std::string& requestId,
                                            const Parameters& parameters, Callback callback,
                                            Callback callbackError, bool isQueue) {
    AddRequest(std::make_unique<GetDownloadRequest>(time, url, requestId, parameters, std::move(callback),
                                                    std::move(callbackError)),
               isQueue);
}

void RequestManager::SendGetDownloadBytesRequest(float time, const std::string& url,
                                                 Request::BytesCallback callback, Callback callbackError,
                                                 bool isQueue) {
    AddRequest(
        std::make_unique<GetDownloadByteRequest>(time, url, std::move(callback), std::move(callbackError)),
        isQueue);
}

void RequestManager::AddRequest(std::unique_ptr<Request> request, bool isQueue) {
    if (isQueue) {
        _queue.push_back(std::move(request));
    } else {
        _request.push_back(std::move(request));
    }
}

void RequestManager::ClearSaveRequest() {
    // Dropped requests are destroyed without running either callback. An upload that is already
    // running is not touched.
    std::erase_if(_queue, [](const auto& request) { return request->RequestId() == "/set"; });
}

bool RequestManager::HasSaveRequest() const {
    // The null check is for _currentRequestLoading, which is empty between requests.
    const auto isSave = [](const auto& request) { return request && request->RequestId() == "/set"; };
    return isSave(_currentRequestLoading) || std::ranges::any_of(_queue, isSave);
}

void RequestManager::SetTsUrl(std::vector<std::string> addresses) {
    _pingUrl = std::move(addresses);
    _currentUrl = 0;
    _isRuning = !_pingUrl.empty();
    // Makes the first ping due in the next update instead of 3 seconds later.
    _time = TimeUpdate;
}

void RequestManager::Ping(double elapsed) {
    if (_time >= TimeUpdate) {
        _time = 0;
        // OnUpdate skips Ping while this is set, so pings never overlap and _time stands still
        // until the answer is in.
        _networkCheckSending = true;
        auto ping = std::make_unique<GetRequest>(
            0, _pingUrl[_currentUrl], "", Parameters(), [this](const std::string& reply) { GetTs(reply); },
            [this](const std::string& error) { CheckFail(error); });
        ping->SetMaxTimeOut(MaxPingTime);
        AddRequest(std::move(ping), false);
    }
    _time += elapsed;
}

void RequestManager::GetTs(const std::string& reply) {
    // This also runs after a failed ping, with empty text. Clearing the flag before the early
    // return is what lets the next ping go out.
    _networkCheckSending = false;
    const int64_t ts = ParseTs(reply);
    if (ts <= 0) return;
    _serverTs = ts;
    OnUpdateServerTs.Raise(static_cast<double>(ts));
}

void RequestManager::CheckFail(const std::string& error) {
    // Called after each ping, also a successful one. An empty error proves contact, even if the
    // reply was not a usable time.
    if (error.empty()) return ClearConnection();
    // With two addresses the index goes 0, 1, 0; a success leaves it where it is.
    _currentUrl = (_currentUrl + 1) % _pingUrl.size();
    ++_countFail;
    // Six failures in a row still count as online; the seventh goes offline.
    if (_countFail > MaxCountFail) SetNetwork(false);
}

void RequestManager::ClearConnection() {
    _countFail = 0;
    SetNetwork(true);
}

void RequestManager::SetNetwork(bool hasNetwork) {
    // Listeners hear about changes only, so further failures while offline raise nothing.
    if (_hasNetwork == hasNetwork) return;
    _hasNetwork = hasNetwork;
    HasConnectionChange.Raise(hasNetwork);
}

double RequestManager::GetLocalTs() const { return _services->deviceClock(); }

}  // namespace game
