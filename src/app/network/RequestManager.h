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

/// The game's only way to the network. Immediate requests all start in the next frame and run side by side;
/// queued ones run one after the other, each some seconds after the end of the one before. Every request
/// calls back with its reply and then with its error, one of which is empty. Nothing is tried again here:
/// that is for the sender to know.
///
/// Once it has addresses for it, the manager also asks the server for its time every three seconds, which
/// tells whether there is a network at all.
class RequestManager : public ManagerBase, public IDownloads {
 public:
    using Parameters = Request::Parameters;
    using Callback = Request::Callback;

    void Init(GameManager& manager) override;
    void Dispose() override;
    void OnUpdate() override;

    // `time`: seconds after the end of the request before it, when queued. The request id is the path behind
    // the address.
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
    /// Takes the saves that still wait out of the queue: a newer one, or a purchase, is about to be sent.
    void ClearSaveRequest();

    /// Begins to ask for the server's time.
    void SetTsUrl(std::vector<std::string> addresses);
    bool HasNetwork() const { return _hasNetwork; }
    /// Questions for the time that failed in a row.
    int CountFail() const { return _countFail; }
    /// What the server said last; 0 before that.
    int64_t ServerTs() const { return _serverTs; }
    Event<double> OnUpdateServerTs;
    Event<bool> HasConnectionChange;

    /// The clock of the device, which the player can set: good for the length of a pause, never for rules.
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
    double _time = 0;  // since the last question for the time
    bool _networkCheckSending = false;
    bool _isRuning = false;
    bool _hasNetwork = true;
    int _countFail = 0;
    int64_t _serverTs = 0;
};

}  // namespace game
