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

// What the device and the services behind it offer to the game, one small interface each. Answers come in a
// later frame, in `Device::Update`. A test sets them (tests/support/TestDevice.h).

class System {
 public:
    virtual ~System() = default;
    virtual int MemoryMegabytes() = 0;
    /// Of the device, not of the game: "en", "ru"; empty when unknown.
    virtual std::string Language() = 0;
    virtual std::string ApplicationVersion() = 0;
    /// Shows a page in the player's browser. False for anything but a web address.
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

/// A message of the device itself, above the game.
class Alerts {
 public:
    struct Alert {
        std::string id;
        std::string title;
        std::string message;
        std::string confirm;  ///< label of the button
        std::string cancel;   ///< empty: there is only the other one
    };

    virtual ~Alerts() = default;
    virtual void Show(const Alert& alert) = 0;

    Event<bool> Answered;
};

/// Messages that the device shows while the game does not run.
class Notifications {
 public:
    virtual ~Notifications() = default;
    virtual void Schedule(int code, double delay, std::string_view title, std::string_view text) = 0;
    virtual void Cancel(int code) = 0;
    virtual void CancelAll() = 0;
};

/// Sells products for money. A purchase stays with the store until it is confirmed: one that the game did not
/// get to deliver is handed over again after the next start.
class Store {
 public:
    struct Product {
        std::string id;
        double price = 0;
        std::string priceText;  ///< as the player reads it, with its currency
        std::string currency;   ///< "EUR"
    };
    struct Purchase {
        std::string product;
        std::string order;
        std::string receipt;  ///< JSON; its "Payload" proves the purchase to the server
    };

    virtual ~Store() = default;
    /// `products`: ids as keys; what stands behind them is for the store. Ends in Ready or NotReady.
    virtual void Start(const NodePtr& products) = 0;
    /// Null for what is not sold, and before the store is ready.
    virtual const Product* Find(std::string_view id) = 0;
    /// Ends in Bought or Refused. The store keeps `payload`, the player's account, with the purchase.
    virtual void Buy(std::string_view id, std::string_view payload) = 0;
    virtual void Confirm(std::string_view order) = 0;

    Event<> Ready;
    Event<const std::string&> NotReady;  ///< the reason
    Event<const Purchase&> Bought;
    Event<const std::string&, const std::string&> Refused;  ///< product and reason
};

/// Shows advertising films that the player is rewarded for.
class VideoAds {
 public:
    enum class Outcome { Failed, Skipped, Finished };

    virtual ~VideoAds() = default;
    virtual bool IsSupported() = 0;
    virtual void Start(std::string_view key) = 0;
    virtual bool IsReady(std::string_view placement) = 0;
    virtual void Show(std::string_view placement, std::function<void(Outcome)> done) = 0;

    /// What the service tells while it works, in its own words.
    Event<const std::string&> Message;
};

/// An account of the player with somebody else, by which his progress is found again on another device.
class Account {
 public:
    virtual ~Account() = default;
    virtual void Start(std::function<void(bool isReady)> done) = 0;
    virtual bool IsReady() = 0;
    /// Silent: only if that needs no question to the player.
    virtual void SignIn(bool isSilent, std::function<void(bool isSignedIn)> done) = 0;
    virtual void SignOut() = 0;
    virtual bool IsSignedIn() = 0;
    virtual std::string Id() = 0;
    virtual std::string Name() = 0;
    /// What proves the account to our server, with 0 or -1 when that worked. Never to be logged.
    virtual void RequestCredential(std::function<void(int status, const std::string& credential)> done) = 0;
    /// Name and picture; none when that failed.
    virtual void RequestProfile(std::function<void(const NodePtr& profile)> done) = 0;
};

/// Counts what players do.
class EventService {
 public:
    virtual ~EventService() = default;
    /// `settings`: keys and ids. Never to be logged.
    virtual void Start(const NodePtr& settings) = 0;
    virtual void SetUser(std::string_view id) = 0;
    virtual void Send(std::string_view event, const NodePtr& values) = 0;
};

/// Tells the makers of the game what went wrong at a player's.
class ErrorReports {
 public:
    virtual ~ErrorReports() = default;
    virtual void Report(std::string_view name, std::string_view message) = 0;
};

/// Answers that wait for the next frame.
class CallbackQueue {
 public:
    void Add(std::function<void()> answer) { _waiting.push_back(std::move(answer)); }
    void Deliver();

 private:
    std::vector<std::function<void()>> _waiting;
};

/// Everything above in one place. The application owns it.
struct Device {
    std::unique_ptr<CallbackQueue> answers;  // first: the others answer through it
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
