#pragma once

#include "platform/base/Event.h"
#include "platform/json/Json.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Preferences;

// The device and online services, one small interface each. Callbacks run in a later frame, in
// `Device::Update`. Tests use the fakes of tests/support/TestDevice.h.

class System {
 public:
    virtual ~System() = default;
    virtual int MemoryMegabytes() = 0;
    /// Of the device, not of the game: "en", "ru"; empty when unknown.
    virtual std::string Language() = 0;
    virtual std::string ApplicationVersion() = 0;
    /// Opens the player's browser. False for anything but an HTTP URL.
    virtual bool OpenUrl(std::string_view address) = 0;
    virtual void Quit() = 0;
};

class Permissions {
 public:
    enum class Status { Granted, Denied, Unsupported };

    virtual ~Permissions() = default;
    virtual Status Check(std::string_view permission) = 0;
    /// The player refused before and may be asked again, with a reason.
    virtual bool ShouldExplain(std::string_view permission) = 0;
    virtual void Request(const std::vector<std::string>& permissions) = 0;
    virtual void OpenSettings() = 0;

    /// In the order of the request: granted or not.
    Event<const std::vector<bool>&> Answered;
};

/// Native message boxes.
class Alerts {
 public:
    struct Alert {
        std::string id;
        std::string title;
        std::string message;
        std::string confirm;  ///< label of the button
        std::string cancel;   ///< empty: no cancel button
    };

    virtual ~Alerts() = default;
    virtual void Show(const Alert& alert) = 0;

    Event<bool> Answered;
};

/// Local notifications, shown while the game is not running.
class Notifications {
 public:
    virtual ~Notifications() = default;
    virtual void Schedule(int code, double delay, std::string_view title, std::string_view text) = 0;
    virtual void Cancel(int code) = 0;
    virtual void CancelAll() = 0;
};

/// In-app purchases. An unconfirmed purchase is delivered again after the next start.
class Store {
 public:
    struct Product {
        std::string id;
        double price = 0;
        std::string priceText;  ///< localised, with its currency
        std::string currency;   ///< "EUR"
    };
    struct Purchase {
        std::string product;
        std::string order;
        std::string receipt;  ///< JSON; its "Payload" proves the purchase to the server
    };

    virtual ~Store() = default;
    /// `products` has the ids as keys, with store-specific values. Raises Ready or NotReady.
    virtual void Start(const NodePtr& products) = 0;
    /// Null for what is not sold, and before the store is ready.
    virtual const Product* Find(std::string_view id) = 0;
    /// Raises Bought or Refused. The store keeps `payload`, the player's account, with the purchase.
    virtual void Buy(std::string_view id, std::string_view payload) = 0;
    virtual void Confirm(std::string_view order) = 0;

    Event<> Ready;
    Event<const std::string&> NotReady;  ///< the reason
    Event<const Purchase&> Bought;
    Event<const std::string&, const std::string&> Refused;  ///< product and reason
};

/// Rewarded and interstitial video ads.
class VideoAds {
 public:
    enum class Outcome { Failed, Skipped, Finished };

    virtual ~VideoAds() = default;
    virtual bool IsSupported() = 0;
    virtual void Start(std::string_view key) = 0;
    virtual bool IsReady(std::string_view placement) = 0;
    virtual void Show(std::string_view placement, std::function<void(Outcome)> done) = 0;
    /// Starts loading the next ad, where the network does not do so by itself.
    virtual void Preload() {}

    /// Diagnostic messages of the ad service.
    Event<const std::string&> Message;
};

/// A third-party sign-in provider, by which progress is restored on another device.
class Account {
 public:
    virtual ~Account() = default;
    virtual void Start(std::function<void(bool isReady)> done) = 0;
    virtual bool IsReady() = 0;
    /// A silent sign-in never prompts the player.
    virtual void SignIn(bool isSilent, std::function<void(bool isSignedIn)> done) = 0;
    virtual void SignOut() = 0;
    virtual bool IsSignedIn() = 0;
    virtual std::string Id() = 0;
    virtual std::string Name() = 0;
    /// The token that proves the account to our server; status 0 or -1 is success. Never log it.
    virtual void RequestCredential(std::function<void(int status, const std::string& credential)> done) = 0;
    /// The profile with name and avatar; null on failure.
    virtual void RequestProfile(std::function<void(const NodePtr& profile)> done) = 0;
};

/// An analytics or attribution service.
class EventService {
 public:
    virtual ~EventService() = default;
    /// `settings`: keys and ids. Never to be logged.
    virtual void Start(const NodePtr& settings) = 0;
    virtual void SetUser(std::string_view id) = 0;
    virtual void Send(std::string_view event, const NodePtr& values) = 0;

    /// An attribution service has found out which campaign led to the install.
    Event<const NodePtr&> ConversionData;
};

/// Remote error reporting.
class ErrorReports {
 public:
    virtual ~ErrorReports() = default;
    virtual void Report(std::string_view name, std::string_view message) = 0;
};

/// Callbacks deferred to the next frame.
class CallbackQueue {
 public:
    void Add(std::function<void()> answer) { _waiting.push_back(std::move(answer)); }
    void Deliver();

 private:
    std::vector<std::function<void()>> _waiting;
};

/// All services. Owned by Application.
struct Device {
    std::unique_ptr<CallbackQueue> answers;  // declared first: the services hold references to it
    std::unique_ptr<System> system;
    std::unique_ptr<Permissions> permissions;
    std::unique_ptr<Alerts> alerts;
    std::unique_ptr<Notifications> notifications;
    std::unique_ptr<Store> store;
    std::unique_ptr<VideoAds> videos;
    std::unique_ptr<VideoAds> interstitials;
    std::unique_ptr<Account> platformAccount;
    std::unique_ptr<Account> socialAccount;
    std::unique_ptr<EventService> analytics;
    std::unique_ptr<EventService> attribution;
    std::unique_ptr<EventService> socialEvents;
    std::unique_ptr<ErrorReports> errorReports;

    /// Once a frame.
    void Update() { answers->Deliver(); }
};

struct DesktopSettings {
    Preferences& preferences;  ///< keeps accounts and purchases
    std::function<void()> quit;
    std::string version;
    bool isScripted = false;  ///< opens no browser
};

/// A desktop grants every permission, writes notifications, alerts, events and reports to the log, and has no
/// advertising. Its store hands out the products without taking money, and its accounts are known to this
/// computer only.
Device MakeDesktopDevice(DesktopSettings settings);

}  // namespace platform
