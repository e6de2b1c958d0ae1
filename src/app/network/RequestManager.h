#pragma once

#include "app/ManagerBase.h"
#include "app/network/Request.h"
#include "design/IDownloads.h"
#include "platform/base/Event.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct GameServices;

/// All of the game's HTTP traffic. Immediate requests start in the next frame and run in parallel; queued
/// ones run serially, each after its delay. Every request calls back with its reply and then with its error,
/// one of which is empty. Retries are up to the caller.
///
/// After SetTsUrl it also pings the server for its time every 3 seconds, which doubles as the connectivity
/// check.
class RequestManager : public ManagerBase, public IDownloads {
 public:
    using Parameters = Request::Parameters;
    using Callback = Request::Callback;

    void Init(GameManager& manager) override;
    void Dispose() override;
    void OnUpdate() override;

    // `time`: for a queued request, the seconds after the end of the previous one. The request id is the path
    // appended to the URL.
    void SendGetRequest(float time, const std::string& url, const std::string& requestId,
                        const Parameters& parameters, Callback callback, Callback callbackError,
                        bool isQueue);
    void SendPostRequest(float time, const std::string& url, const std::string& requestId,
                         const Parameters& parameters, Callback callback, Callback callbackError,
                         bool isQueue);
    void SendGetDownloadRequest(float time, const std::string& url, const std::string& requestId,
                                const Parameters& parameters, Callback callback, Callback callbackError,
                                bool isQueue);
    void SendGetDownloadBytesRequest(float time, const std::string& url, Request::BytesCallback callback,
                                     Callback callbackError, bool isQueue) override;
    void AddRequest(std::unique_ptr<Request> request, bool isQueue);
    /// Drops the queued save uploads: a newer one, or a purchase, is about to be sent.
    void ClearSaveRequest();
    /// A save upload is queued or running.
    bool HasSaveRequest() const;

    /// Starts the ping cycle.
    void SetTsUrl(std::vector<std::string> addresses);
    bool HasNetwork() const { return _hasNetwork; }
    /// Consecutive failed pings.
    int CountFail() const { return _countFail; }
    /// The last server time received; 0 before the first.
    int64_t ServerTs() const { return _serverTs; }
    Event<double> OnUpdateServerTs;
    Event<bool> HasConnectionChange;

    /// The device clock. The player can change it, so use it to measure a pause, never for rules.
    double GetLocalTs() const;

 private:
    void Start(Request& request);
    void UpdateImmediate();
    void UpdateQueue();

    void Ping(double elapsed);
    void GetTs(const std::string& reply);
    void CheckFail(const std::string& error);
    void ClearConnection();
    void SetNetwork(bool hasNetwork);

    const GameServices* _services = nullptr;
    bool _inited = false;

    std::vector<std::unique_ptr<Request>> _request;  // immediate, not started yet
    std::vector<std::unique_ptr<Request>> _requestLoading;
    std::deque<std::unique_ptr<Request>> _queue;
    std::unique_ptr<Request> _currentRequestLoading;
    double _deltaTime = 0;  // since the last queued request ended

    std::vector<std::string> _pingUrl;
    size_t _currentUrl = 0;
    double _time = 0;  // since the last ping
    bool _networkCheckSending = false;
    bool _isRuning = false;
    bool _hasNetwork = true;
    int _countFail = 0;
    int64_t _serverTs = 0;
};

}  // namespace game
