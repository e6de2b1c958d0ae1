/*
 * Stands in for the services of a device. The test sets public fields to choose an outcome and
 * reads others to see what was asked. A call whose result comes later puts it into the one
 * CallbackQueue that the fakes share, so the caller returns first and hears the result when the
 * queue is run. TestDevice places the fakes in a platform::Device, which owns them, and keeps
 * references of their own types for the test.
 */
#pragma once

#include "platform/services/Device.h"

#include <map>
#include <optional>

namespace test {

struct TestSystem : platform::System {
    int memory = 4000;
    std::string language = "en";
    std::vector<std::string> opened;
    bool hasQuit = false;

    int MemoryMegabytes() override { return memory; }
    std::string Language() override { return language; }
    std::string ApplicationVersion() override { return "test"; }
    // The comma notes the address and then returns true, so opening succeeds each time.
    bool OpenUrl(std::string_view address) override { return opened.emplace_back(address), true; }
    // Only noted; the test program goes on running.
    void Quit() override { hasQuit = true; }
};

struct TestPermissions : platform::Permissions {
    explicit TestPermissions(platform::CallbackQueue& answers) : answers(answers) {}
    platform::CallbackQueue& answers;
    Status status = Status::Granted;
    Status afterRequest = Status::Granted;
    bool explains = false;
    std::vector<std::string> requested;
    int settingsOpened = 0;

    Status Check(std::string_view) override { return status; }
    bool ShouldExplain(std::string_view) override { return explains; }
    // Until the queue runs, Check still gives the old status. All permissions share one result:
    // three of them, granted, are answered with three times true.
    void Request(const std::vector<std::string>& permissions) override {
        requested = permissions;
        answers.Add([this] {
            status = afterRequest;
            Answered.Raise(std::vector<bool>(requested.size(), status == Status::Granted));
        });
    }
    void OpenSettings() override { ++settingsOpened; }
};

struct TestAlerts : platform::Alerts {
    explicit TestAlerts(platform::CallbackQueue& answers) : answers(answers) {}
    platform::CallbackQueue& answers;
    std::vector<Alert> shown;
    std::optional<bool> answer = true;  ///< none: the test raises Answered itself

    void Show(const Alert& alert) override {
        shown.push_back(alert);
        // The answer is copied now, so changing it later affects only the next alert.
        if (answer) answers.Add([this, said = *answer] { Answered.Raise(said); });
    }
};

struct TestNotifications : platform::Notifications {
    struct Scheduled {
        double delay;
        std::string title;
        std::string text;
    };
    std::map<int, Scheduled> scheduled;
    int cancelledAll = 0;

    void Schedule(int code, double delay, std::string_view title, std::string_view text) override {
        // A second notification with the same code replaces the first.
        scheduled[code] = {delay, std::string(title), std::string(text)};
    }
    void Cancel(int code) override { scheduled.erase(code); }
    void CancelAll() override {
        scheduled.clear();
        ++cancelledAll;
    }
};

// A shop with a memory: a sold purchase stays in unconfirmed until Confirm names its order, and
// each Start raises Bought for it again. That lets a test play a purchase that was interrupted
// before it was confirmed.
struct TestStore : platform::Store {
    explicit TestStore(platform::CallbackQueue& answers) : answers(answers) {}
    platform::CallbackQueue& answers;
    std::vector<Product> products;
    bool opens = true;
    bool sells = true;
    bool isReady = false;
    std::vector<std::string> bought;     ///< product ids
    std::vector<std::string> payloads;   ///< one for each of them
    std::vector<std::string> confirmed;  ///< orders
    std::vector<Purchase> unconfirmed;   ///< handed over again at the next start

    void Start(const platform::NodePtr& wanted) override {
        // Products set by the test are kept. Otherwise each wanted key becomes a product at the
        // same price of 1.5.
        if (products.empty()) {
            for (const platform::JsonEntry& entry : *wanted) {
                products.push_back({std::string(entry.Key()), 1.5, "1.50 €", "EUR"});
            }
        }
        answers.Add([this] {
            isReady = opens;
            opens ? Ready.Raise() : NotReady.Raise("closed");
            // Goes through a copy, because a listener may call Confirm, which erases from
            // unconfirmed during the loop.
            for (const Purchase& purchase : std::vector(unconfirmed)) Bought.Raise(purchase);
        });
    }
    // Null until the store is ready, even for a known product. The pointer leads into products and
    // holds only while that list is unchanged.
    const Product* Find(std::string_view id) override {
        for (const Product& product : products) {
            if (isReady && product.id == id) return &product;
        }
        return nullptr;
    }
    /// The order is "order-1" for the first purchase, and so on.
    void Buy(std::string_view id, std::string_view payload) override {
        bought.emplace_back(id);
        payloads.emplace_back(payload);
        // Counts refused attempts too: after one refusal, the first sale is "order-2".
        const std::string order = "order-" + std::to_string(bought.size());
        const Purchase purchase = {std::string(id), order, R"({"Payload":"proof"})"};
        if (sells) unconfirmed.push_back(purchase);
        // The outcome is fixed at the time of the call, so a later change of sells does not touch
        // a purchase on its way.
        answers.Add([this, purchase, isSold = sells] {
            isSold ? Bought.Raise(purchase) : Refused.Raise(purchase.product, "cancelled");
        });
    }
    void Confirm(std::string_view order) override {
        confirmed.emplace_back(order);
        // An order that is not waiting is still noted in confirmed, and nothing is erased.
        std::erase_if(unconfirmed, [&](const Purchase& purchase) { return purchase.order == order; });
    }
};

struct TestVideos : platform::VideoAds {
    explicit TestVideos(platform::CallbackQueue& answers) : answers(answers) {}
    platform::CallbackQueue& answers;
    bool isSupported = true;
    bool isReady = true;
    std::optional<Outcome> outcome = Outcome::Finished;  ///< none: it goes on playing
    std::vector<std::string> shown;

    bool IsSupported() override { return isSupported; }
    void Start(std::string_view) override {}
    bool IsReady(std::string_view) override { return isReady; }
    void Show(std::string_view placement, std::function<void(Outcome)> done) override {
        shown.emplace_back(placement);
        // Without an outcome, done is dropped and the caller hears nothing more.
        if (outcome) answers.Add([done = std::move(done), how = *outcome] { done(how); });
    }
};

struct TestAccount : platform::Account {
    explicit TestAccount(platform::CallbackQueue& answers) : answers(answers) {}
    platform::CallbackQueue& answers;
    bool starts = true;
    bool isReady = false;
    bool isSignedIn = false;
    bool signsInSilently = false;
    bool signsInWhenAsked = true;
    std::string id = "account-1";
    std::string name = "Ila";
    int credentialStatus = 0;
    platform::NodePtr profile = platform::JsonNode::Make();

    void Start(std::function<void(bool)> done) override {
        // Sets isReady and reports the same value, so IsReady is already right when the caller
        // hears of it.
        answers.Add([this, done = std::move(done)] { done(isReady = starts); });
    }
    bool IsReady() override { return isReady; }
    void SignIn(bool isSilent, std::function<void(bool)> done) override {
        answers.Add([this, isSilent, done = std::move(done)] {
            // By default the silent attempt fails and the asked one succeeds, which is a player's
            // first sign-in. A failed attempt also ends an earlier sign-in.
            isSignedIn = isSilent ? signsInSilently : signsInWhenAsked;
            done(isSignedIn);
        });
    }
    void SignOut() override { isSignedIn = false; }
    bool IsSignedIn() override { return isSignedIn; }
    // The id and the name are empty while nobody is signed in, whatever the fields hold.
    std::string Id() override { return isSignedIn ? id : ""; }
    std::string Name() override { return isSignedIn ? name : ""; }
    void RequestCredential(std::function<void(int, const std::string&)> done) override {
        // The status is read when the queue runs, so the test can still change it after the
        // request.
        answers.Add([this, done = std::move(done)] { done(credentialStatus, "credential"); });
    }
    void RequestProfile(std::function<void(const platform::NodePtr&)> done) override {
        answers.Add([this, done = std::move(done)] { done(profile); });
    }
};

struct TestEvents : platform::EventService {
    std::string user;
    std::vector<std::string> sent;  ///< the event and its values: ads {"action":"full"}

    void Start(const platform::NodePtr&) override {}
    void SetUser(std::string_view id) override { user = id; }
    void Send(std::string_view event, const platform::NodePtr& values) override {
        sent.push_back(std::string(event) + " " + platform::WriteJson(values));
    }
};

struct TestReports : platform::ErrorReports {
    std::vector<std::string> names;

    // Keeps the name alone; the second argument is dropped.
    void Report(std::string_view name, std::string_view) override { names.emplace_back(name); }
};

/// A device that answers as the test says and remembers what was asked of it.
///
///     test::TestDevice device;
///     device.store.sells = false;
///     … the game uses device.device, and gets its answers in …
///     device.device.Update();
class TestDevice {
 public:
    // Must come before the references below, whose initialisers store the fakes in it.
    platform::Device device;

 private:
    // Takes the reference before the pointer moves into the device's slot of the base type. Moving
    // a unique_ptr leaves the object where it is, so the reference stays good as long as the slot
    // keeps it.
    template <class T, class Base, class... Args>
    T& Add(std::unique_ptr<Base>& place, Args&... args) {
        auto made = std::make_unique<T>(args...);
        T& added = *made;
        place = std::move(made);
        return added;
    }

 public:
    // Made first, as most of the fakes below are given this queue.
    platform::CallbackQueue& answers = Add<platform::CallbackQueue>(device.answers);
    TestSystem& system = Add<TestSystem>(device.system);
    TestPermissions& permissions = Add<TestPermissions>(device.permissions, answers);
    TestAlerts& alerts = Add<TestAlerts>(device.alerts, answers);
    TestNotifications& notifications = Add<TestNotifications>(device.notifications);
    TestStore& store = Add<TestStore>(device.store, answers);
    TestVideos& videos = Add<TestVideos>(device.videos, answers);
    // The same class as videos but an object of its own, so one can be ready while the other is
    // not.
    TestVideos& interstitials = Add<TestVideos>(device.interstitials, answers);
    TestAccount& platformAccount = Add<TestAccount>(device.platformAccount, answers);
    TestAccount& socialAccount = Add<TestAccount>(device.socialAccount, answers);
    TestEvents& analytics = Add<TestEvents>(device.analytics);
    TestEvents& attribution = Add<TestEvents>(device.attribution);
    TestEvents& socialEvents = Add<TestEvents>(device.socialEvents);
    TestReports& errorReports = Add<TestReports>(device.errorReports);
};

}  // namespace test
