/*
 * Builds the platform services for a desktop run: purchases, sign-ins, permissions and alerts are
 * answered on the spot without a real service, ads fail, and events, reports and notifications go
 * to the log. Answers are not given inside the call that asks for them. They are put into one
 * CallbackQueue that the services share, and arrive when that queue is run. The store and the
 * accounts keep their state in the preferences.
 */
#include "platform/base/Log.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Device.h"
#include "platform/services/Http.h"
#include "platform/services/Preferences.h"

#include <cstdlib>

#include <SDL_cpuinfo.h>
#include <SDL_locale.h>
#include <SDL_misc.h>

namespace platform {
namespace {

// Joins the decimal texts of two random numbers, so the length varies.
std::string UniqueName() {
    Random random;
    return std::to_string(random.Bits()) + std::to_string(random.Bits());
}

class DesktopSystem : public System {
 public:
    explicit DesktopSystem(const DesktopSettings& settings)
        : _quit(settings.quit), _version(settings.version), _isScripted(settings.isScripted) {}

    int MemoryMegabytes() override { return SDL_GetSystemRAM(); }
    std::string Language() override {
        // SDL allocates the list and leaves it to the caller to free with SDL_free. It is null on
        // failure and ends with an entry whose language is null; both cases give an empty text
        // here. The first entry is the preferred one.
        const std::unique_ptr<SDL_Locale, void (*)(void*)> languages(SDL_GetPreferredLocales(), SDL_free);
        return languages && languages->language ? languages->language : "";
    }
    std::string ApplicationVersion() override { return _version; }
    bool OpenUrl(std::string_view address) override {
        // SDL_OpenURL hands an address of whatever scheme to the system, so the check has to come
        // first.
        if (!IsHttpUrl(address)) {
            LogWarning("refused to open \"" + std::string(address) + "\"");
            return false;
        }
        Log("open " + std::string(address));
        // A scripted run reports success without opening a browser. SDL_OpenURL returns 0 on
        // success.
        return _isScripted || SDL_OpenURL(std::string(address).c_str()) == 0;
    }
    void Quit() override { _quit(); }

 private:
    std::function<void()> _quit;
    std::string _version;
    bool _isScripted;
};

class DesktopPermissions : public Permissions {
 public:
    explicit DesktopPermissions(CallbackQueue& answers) : _callbacks(answers) {}

    Status Check(std::string_view) override { return Status::Granted; }
    bool ShouldExplain(std::string_view) override { return false; }
    void Request(const std::vector<std::string>& permissions) override {
        // Answers one `true` for each requested permission. The vector is made now, as
        // `permissions` may be gone when the queue runs. The callback holds `this`, so the service
        // must still exist by then; the same goes for the other services that use the queue.
        _callbacks.Add(
            [this, granted = std::vector<bool>(permissions.size(), true)] { Answered.Raise(granted); });
    }
    void OpenSettings() override {}

 private:
    CallbackQueue& _callbacks;
};

/// Alerts are only logged, so each is confirmed.
class DesktopAlerts : public Alerts {
 public:
    explicit DesktopAlerts(CallbackQueue& answers) : _callbacks(answers) {}

    void Show(const Alert& alert) override {
        Log("alert " + alert.id + ": " + alert.title + ": " + alert.message);
        _callbacks.Add([this] { Answered.Raise(true); });
    }

 private:
    CallbackQueue& _callbacks;
};

// Shows nothing when the delay is over and remembers no codes, so Cancel logs the same line for a
// code that was not scheduled.
class DesktopNotifications : public Notifications {
 public:
    void Schedule(int code, double delay, std::string_view title, std::string_view text) override {
        Log(FillText("notification {0} in {1} s: {2}: {3}", code, delay, title, text));
    }
    void Cancel(int code) override { Log(FillText("notification {0} is cancelled", code)); }
    void CancelAll() override { Log("all notifications are cancelled"); }
};

/// Sells what the product list names: {"coins_small": {"price": 1.99, "currency": "EUR"}}. Unconfirmed
/// purchases are kept in the preferences.
class DesktopStore : public Store {
 public:
    DesktopStore(CallbackQueue& answers, Preferences& preferences)
        : _callbacks(answers), _preferences(preferences) {}

    // Reads the products at once, but Find hides them until the queued callback has set _isReady.
    // An entry whose value is not a node is still sold, at price 0 in EUR.
    void Start(const NodePtr& products) override {
        for (const JsonEntry& entry : *products) {
            Product product{std::string(entry.Key()), 0, "", "EUR"};
            if (entry.Value().GetKind() == JsonValue::Kind::Node) {
                const NodePtr details = entry.Value().AsNode();
                if (const JsonValue* price = details->Find("price")) product.price = price->AsDouble();
                if (const JsonValue* currency = details->Find("currency"))
                    product.currency = currency->AsText();
            }
            product.priceText = ToText(product.price) + " " + product.currency;
            _products.push_back(std::move(product));
        }
        // Ready comes before the old purchases, so a listener can prepare for them. Purchases that
        // were not confirmed in an earlier run are delivered again here.
        _callbacks.Add([this] {
            _isReady = true;
            Ready.Raise();
            // Held in a local while it is walked. A Bought listener that calls Confirm makes that
            // method parse and save a list of its own, so this one does not change under the loop.
            const NodePtr unconfirmed = Unconfirmed();
            for (const JsonEntry& entry : *unconfirmed) DeliverPurchase(entry);
        });
    }

    // Returns null for an unknown product and for one asked for before the store is ready. The
    // pointer leads into _products, so it holds until Start adds to that list.
    const Product* Find(std::string_view id) override {
        for (const Product& product : _products) {
            if (_isReady && product.id == id) return &product;
        }
        return nullptr;
    }

    void Buy(std::string_view id, std::string_view payload) override {
        if (!Find(id)) {
            // The id is copied into the callback, since a string_view may not outlast the call.
            _callbacks.Add([this, id = std::string(id)] { Refused.Raise(id, "not for sale"); });
            return;
        }
        // The receipt is JSON text inside JSON text: "receipt" holds a written node whose
        // "Payload" is again a written node with "product" and "account". A reader has to parse
        // twice to get to the account.
        const NodePtr proof = JsonNode::Make();
        proof->Set("product", id);
        proof->Set("account", payload);
        const NodePtr receipt = JsonNode::Make();
        receipt->Set("Payload", WriteJson(proof));
        const NodePtr purchase = JsonNode::Make();
        purchase->Set("product", id);
        purchase->Set("receipt", WriteJson(receipt));

        const std::string order = UniqueName();
        const NodePtr unconfirmed = Unconfirmed();
        unconfirmed->Set(order, purchase);
        // Saved before the delivery is queued. If the program ends in between, the next Start
        // delivers the purchase.
        SaveUnconfirmed(unconfirmed);
        Log(FillText("the store gives out {0} without taking money", id));
        _callbacks.Add([this, unconfirmed, order] {
            for (const JsonEntry& entry : *unconfirmed) {
                // The list also holds older unconfirmed orders, which a new purchase must not
                // deliver again.
                if (entry.Key() == order) DeliverPurchase(entry);
            }
        });
    }

    // Until this is called the order stays in the preferences and Start delivers it again, so a
    // receiver has to expect the same order more than once.
    void Confirm(std::string_view order) override {
        const NodePtr unconfirmed = Unconfirmed();
        unconfirmed->Remove(order);
        SaveUnconfirmed(unconfirmed);
    }

 private:
    static constexpr const char* Key = "store_unconfirmed";

    // Parses a new node at each call, so a change counts only after SaveUnconfirmed. The result is
    // not null: a missing entry, unreadable text or JSON that is no node gives an empty list. The
    // next save then replaces the unreadable text.
    NodePtr Unconfirmed() const {
        try {
            if (NodePtr purchases = ParseJson(_preferences.GetString(Key, "{}")).AsNode()) return purchases;
        } catch (const JsonError& error) {
            LogWarning(std::string("the store has lost its unconfirmed purchases: ") + error.what());
        }
        return JsonNode::Make();
    }
    void SaveUnconfirmed(const NodePtr& unconfirmed) {
        _preferences.SetString(Key, WriteJson(unconfirmed));
        _preferences.Flush();
    }
    // An entry that is no node, or that lacks a text for "product" or "receipt", is logged and
    // skipped. It is not removed from the preferences.
    void DeliverPurchase(const JsonEntry& entry) {
        const NodePtr purchase =
            entry.Value().GetKind() == JsonValue::Kind::Node ? entry.Value().AsNode() : nullptr;
        const auto text = [&](const char* key) {
            const JsonValue* value = purchase ? purchase->Find(key) : nullptr;
            return std::string(value && value->GetKind() == JsonValue::Kind::Text ? value->AsText() : "");
        };
        const std::string product = text("product"), receipt = text("receipt");
        if (product.empty() || receipt.empty()) {
            LogWarning("the store skips a damaged purchase, order " + std::string(entry.Key()));
            return;
        }
        Bought.Raise({product, std::string(entry.Key()), receipt});
    }

    CallbackQueue& _callbacks;
    Preferences& _preferences;
    std::vector<Product> _products;
    bool _isReady = false;
};

// Serves both as video ads and as interstitials. Show still answers, with Failed, so a caller that
// waits for `done` can go on.
class NoVideoAds : public VideoAds {
 public:
    explicit NoVideoAds(CallbackQueue& answers) : _callbacks(answers) {}

    bool IsSupported() override { return false; }
    void Start(std::string_view) override {}
    bool IsReady(std::string_view) override { return false; }
    void Show(std::string_view, std::function<void(Outcome)> done) override {
        _callbacks.Add([done = std::move(done)] { done(Outcome::Failed); });
    }

 private:
    CallbackQueue& _callbacks;
};

/// Signs in once, without a password, and remembers that in the preferences.
class DesktopAccount : public Account {
 public:
    // The name is the prefix of the three keys, as in "social_account_id", and keeps accounts in
    // the same preferences apart.
    DesktopAccount(CallbackQueue& answers, Preferences& preferences, const std::string& name)
        : _callbacks(answers),
          _preferences(preferences),
          _idKey(name + "_id"),
          _secretKey(name + "_secret"),
          _signedInKey(name + "_signed_in") {}

    void Start(std::function<void(bool)> done) override {
        _callbacks.Add([this, done = std::move(done)] {
            _isReady = true;
            done(true);
        });
    }
    bool IsReady() override { return _isReady; }
    void SignIn(bool isSilent, std::function<void(bool)> done) override {
        // A silent sign-in changes nothing and reports whether the player is still signed in. The
        // other kind makes an id and a secret if there is no id yet, and otherwise goes on with
        // the old ones.
        if (!isSilent) {
            if (Id().empty()) {
                _preferences.SetString(_idKey, UniqueName().substr(0, 16));
                _preferences.SetString(_secretKey, UniqueName());
            }
            SetSignedIn(true);
        }
        // The state is read when the queue runs, so a SignOut made in between is answered with
        // false.
        _callbacks.Add([this, done = std::move(done)] { done(IsSignedIn()); });
    }
    // Id and secret stay in the preferences, so the next sign-in returns to the same account.
    void SignOut() override { SetSignedIn(false); }
    bool IsSignedIn() override { return _preferences.GetInt(_signedInKey) != 0; }
    std::string Id() override { return _preferences.GetString(_idKey); }
    std::string Name() override {
        const char* user = std::getenv("USER");
        return user ? user : "player";
    }
    void RequestCredential(std::function<void(int, const std::string&)> done) override {
        // Answers 0 with the stored secret, or 1 with an empty text when nobody is signed in at
        // the time the queue runs.
        _callbacks.Add([this, done = std::move(done)] {
            IsSignedIn() ? done(0, _preferences.GetString(_secretKey)) : done(1, "");
        });
    }
    void RequestProfile(std::function<void(const NodePtr&)> done) override {
        // Filled at the time of the call, unlike the credential. Before the first sign-in the id
        // is empty.
        const NodePtr profile = JsonNode::Make();
        profile->Set("id", Id());
        profile->Set("first_name", Name());
        _callbacks.Add([profile, done = std::move(done)] { done(profile); });
    }

 private:
    void SetSignedIn(bool isSignedIn) {
        _preferences.SetInt(_signedInKey, isSignedIn);
        _preferences.Flush();
    }

    CallbackQueue& _callbacks;
    Preferences& _preferences;
    std::string _idKey;
    std::string _secretKey;
    std::string _signedInKey;
    bool _isReady = false;
};

class LoggedEvents : public EventService {
 public:
    explicit LoggedEvents(std::string name) : _name(std::move(name)) {}

    void Start(const NodePtr&) override {}
    void SetUser(std::string_view) override {}
    void Send(std::string_view event, const NodePtr& values) override {
        Log(FillText("{0}: {1} {2}", _name, event, WriteJson(values)));
    }

 private:
    std::string _name;
};

class LoggedReports : public ErrorReports {
 public:
    void Report(std::string_view name, std::string_view message) override {
        LogWarning(FillText("report {0}: {1}", name, message));
    }
};

}  // namespace

Device MakeDesktopDevice(DesktopSettings settings) {
    Device device;
    device.answers = std::make_unique<CallbackQueue>();
    // The queue must exist before the services that take a reference to it. It lives on the heap,
    // so its address stays the same when the device is moved to the caller.
    CallbackQueue& answers = *device.answers;
    // The store and both accounts keep a reference to the preferences, which therefore have to
    // outlive the device.
    Preferences& preferences = settings.preferences;
    device.system = std::make_unique<DesktopSystem>(settings);
    device.permissions = std::make_unique<DesktopPermissions>(answers);
    device.alerts = std::make_unique<DesktopAlerts>(answers);
    device.notifications = std::make_unique<DesktopNotifications>();
    device.store = std::make_unique<DesktopStore>(answers, preferences);
    device.videos = std::make_unique<NoVideoAds>(answers);
    device.interstitials = std::make_unique<NoVideoAds>(answers);
    device.platformAccount = std::make_unique<DesktopAccount>(answers, preferences, "platform_account");
    device.socialAccount = std::make_unique<DesktopAccount>(answers, preferences, "social_account");
    device.analytics = std::make_unique<LoggedEvents>("analytics");
    device.attribution = std::make_unique<LoggedEvents>("attribution");
    device.socialEvents = std::make_unique<LoggedEvents>("social events");
    device.errorReports = std::make_unique<LoggedReports>();
    return device;
}

}  // namespace platform
