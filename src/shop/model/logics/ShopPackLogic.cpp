/*
 * Implements the logics that decorate the card or dialog of a pack: two countdowns, a hide test, a
 * purchase limit and a cooldown lock. A shared template keeps the typed description, the container
 * and the started and active flags, and the concrete logics supply OnInit and the reactions they
 * need. After Init, the updatable ones compare the clock with an end time on each Update, while
 * the limit is redrawn after a purchase. CallCompleted ends a logic and tells its listeners, which
 * may happen while Init is still running.
 */
#include "shop/model/logics/ShopPackLogic.h"

#include "design/GameContext.h"
#include "platform/base/text/FillText.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/ResourceRewards.h"
#include "shop/model/design/ShopPackLogicViewDescription.h"
#include "shop/model/logics/ShopLogicContainers.h"
#include "world/player/Player.h"

namespace game {

namespace {

double Now() { return GameContext::Current().TsNow().Now(); }

template <class TDescription, class TContainer>
class ShopPackLogic : public IShopPackLogic {
 public:
    // A description of the wrong type throws std::bad_cast. The container is cast as a pointer
    // instead, so a missing interface gives null and an error that names the logic.
    ShopPackLogic(const ShopPackLogicViewDescription& description, IShopLogicContainer& container)
        : _description(dynamic_cast<const TDescription&>(description)),
          _container(dynamic_cast<TContainer*>(&container)) {
        if (!_container)
            throw std::invalid_argument("this card or dialog cannot show the logic \"" + description.Id() +
                                        "\"");
    }

    void Init() final {
        // Both flags are set before OnInit because OnInit may complete the logic at once. Set
        // afterwards, they would make a finished logic active again.
        _isInited = _isActive = true;
        OnInit();
    }
    void Stop() override { _isActive = false; }
    bool IsInited() const final { return _isInited; }
    bool IsActive() const final { return _isActive; }
    const ShopPackLogicViewDescription& LogicViewDescription() const final { return _description; }

 protected:
    virtual void OnInit() = 0;
    void CallCompleted() {
        // Cleared before the event is raised, so that listeners already see this logic as ended.
        _isActive = false;
        Completed.Raise(*this);
    }

    const TDescription& _description;
    TContainer* const _container;

 private:
    bool _isInited = false;
    bool _isActive = false;
};

/// Counts down to the end of an offer, then marks it as expired.
template <class TDescription>
class CountdownLogic : public ShopPackLogic<TDescription, IShopPackExpiringContainer> {
    using Base = ShopPackLogic<TDescription, IShopPackExpiringContainer>;

 public:
    using Base::Base;

    bool IsUpdatable() const final { return true; }
    void Update() final {
        if (!this->IsActive()) return;
        // With an end at 100 and the clock at 97.5 the container gets 2.5. At 100 the offer
        // expires, which clears the active flag, so later updates return above and it expires
        // once.
        if (const double now = Now(); now < _endTs) return this->_container->SetTime(_endTs - now);
        Expire();
    }
    void Stop() final {
        Base::Stop();
        this->_container->SetTimerState(false);
    }

 private:
    virtual double FindEndTs(Player& player) const = 0;

    void OnInit() final {
        _endTs = FindEndTs(Player::Current());
        // An end that has already passed completes the logic within Init, without the timer being
        // turned on.
        Now() < _endTs ? this->_container->SetTimerState(true) : Expire();
    }
    void Expire() {
        this->_container->SetExpiredState();
        this->CallCompleted();
    }

    double _endTs = 0;
};

class ShopPackExpiringLogic final : public CountdownLogic<ShopPackExpiringLogicViewDescription> {
 public:
    using CountdownLogic::CountdownLogic;

 private:
    // The generated amount is a point in time on the clock that Now reads, not a duration.
    double FindEndTs(Player& player) const override { return _description.Amount->Generate(&player); }
};

/// Its countdown starts when the pack is first built.
class ShopPackActivateExpiringLogic final
    : public CountdownLogic<ShopPackActivateExpiringLogicViewDescription> {
 public:
    using CountdownLogic::CountdownLogic;

 private:
    double FindEndTs(Player& player) const override {
        const CooldownStaticResourceReward& reward = _description.ActivateReward();
        IResource& end = player.Resources()[reward.ResourceId()];
        // Zero means that the countdown has not begun. Awarding only then keeps the stored end
        // when the pack is built again; otherwise each opening would restart the offer.
        if (end.Amount() == 0) reward.Award(&player, nullptr);
        return end.Amount();
    }
};

class ShopPackHideLogic final
    : public ShopPackLogic<ShopPackHideLogicViewDescription, IShopPackHideContainer> {
 public:
    using ShopPackLogic::ShopPackLogic;

 private:
    // The requirement is tested once, at the start. The logic does not complete, even when it
    // hides the pack, so it stops no other logic.
    void OnInit() override {
        if (!_description.Requirement().Check(&Player::Current())) _container->Hide();
    }
};

class ShopPackLimitedLogic final
    : public ShopPackLogic<ShopPackLimitedLogicViewDescription, IShopPackLimitedContainer> {
 public:
    using ShopPackLogic::ShopPackLogic;

    void ActionMaked() override { DrawLimit(); }
    void Stop() override {
        ShopPackLogic::Stop();
        _container->HideLimit();
    }

 private:
    void OnInit() override { DrawLimit(); }
    // The resource counts purchases made, so the rest is the maximum minus the amount. With a
    // maximum of 5, 3 bought shows "2", 4 bought hides the label because a single purchase is
    // left, and 5 bought shows the sold state and completes.
    void DrawLimit() {
        auto& bought = Player::Current().Resources().Get<LimitedResource>(_description.LimitResource());
        const double left = bought.Maximum() - bought.Amount();
        if (left > 1) {
            _container->ShowLimit(ToText(left));
        } else if (left == 1) {
            _container->HideLimit();
        } else if (left <= 0) {
            _container->ShowSoldState();
            CallCompleted();
        }
    }
};

/// Locks the pack until the time that a resource holds. It keeps listening after it has completed, so the
/// next purchase locks it again.
class ShopPackCooldownResourceLogic final
    : public ShopPackLogic<ShopPackCooldownResourceLogicViewDescription, IShopPackCooldownResourceContainer> {
 public:
    using ShopPackLogic::ShopPackLogic;

    bool IsUpdatable() const override { return true; }
    void Update() override {
        // The lock flag is tested, not the active one, and it goes down in UpdateStatus, so an
        // opened lock is reported once and not on every frame.
        if (_isLocked && _resource->Amount() <= Now()) UpdateStatus();
    }
    void Stop() override {
        ShopPackLogic::Stop();
        _isLocked = false;
    }
    void Dispose() override {
        // The listener captures this logic, so it has to be removed before the logic goes away. A
        // logic that was never started has no resource and nothing to remove.
        if (_resource) _resource->AmountChanged.Remove(_subscription);
    }

 private:
    void OnInit() override {
        _resource = &Player::Current().Resources()[_description.Resource];
        _subscription =
            _resource->AmountChanged.Add(this, [this](IResource&, double, double) { UpdateStatus(); });
        UpdateStatus();
    }
    // Runs at the start, when the resource changes and when the time is up. An amount of 100 locks
    // the pack while the clock is below 100. Each unlocked result completes the logic, so it can
    // complete more than once.
    void UpdateStatus() {
        _isLocked = _resource->Amount() > Now();
        _container->SetLockActive(_isLocked, _description.LockLocalizeTerm);
        if (!_isLocked) CallCompleted();
    }

    Handle<IResource> _resource;
    int _subscription = 0;
    bool _isLocked = false;  // apart from IsActive: a lock set after the completion has to open too
};

// Puts a description and its logic under the same key. The supervisor builds the logic by the
// description's type, so differing keys would pair a logic with a description that its constructor
// cannot cast.
template <class TDescription, class TLogic>
void Add(FactoryBuilder& factory, std::string_view key) {
    factory.AddVariant<ShopPackLogicViewDescription, TDescription>(key);
    factory.AddVariant<IShopPackLogic, TLogic>(key);
}

}  // namespace

void RegisterShopPackLogics(FactoryBuilder& factory) {
    Add<ShopPackExpiringLogicViewDescription, ShopPackExpiringLogic>(factory, "expiring");
    Add<ShopPackActivateExpiringLogicViewDescription, ShopPackActivateExpiringLogic>(factory,
                                                                                     "activate_expiring");
    Add<ShopPackHideLogicViewDescription, ShopPackHideLogic>(factory, "hide");
    Add<ShopPackLimitedLogicViewDescription, ShopPackLimitedLogic>(factory, "limited");
    Add<ShopPackCooldownResourceLogicViewDescription, ShopPackCooldownResourceLogic>(factory,
                                                                                     "cooldown_resource");
}

}  // namespace game
