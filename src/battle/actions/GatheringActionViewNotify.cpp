/*
 * Turns the result of a gathered reward into notices on the screen. ShowGatheringNotify looks up
 * the result's type in the factory, builds the matching notice object, shows it and drops it at
 * once. A composite result calls the same function for its parts, so nested results take the same
 * path. RegisterGatheringNotifies has to run before the first lookup, or the types count as having
 * no notice.
 */
#include "battle/actions/GatheringActionViewNotify.h"

#include "app/scenes/IUiController.h"
#include "design/Factory.h"
#include "design/References.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Localisation.h"
#include "rules/rewards/RewardResult.h"

namespace game {

namespace {

// Holds references only, so an object must not outlive the call that builds it.
template <class T>
class GatheringActionViewNotify : public IGatheringActionViewNotify {
 public:
    // The cast to a reference throws std::bad_cast if a type name is registered for a class that
    // does not fit its result.
    GatheringActionViewNotify(const IRewardResult& rewardResult, const References& references,
                              IUiController& ui)
        : _rewardResult(dynamic_cast<const T&>(rewardResult)), _references(references), _ui(ui) {}

 protected:
    const T& _rewardResult;
    const References& _references;
    IUiController& _ui;
};

class CompositeGatheringActionViewNotify final : public GatheringActionViewNotify<CompositeRewardResult> {
 public:
    using GatheringActionViewNotify::GatheringActionViewNotify;

    void Show() const override {
        // Parts go through the lookup one by one, so a part without a notice is passed over and
        // the rest still show.
        for (const auto& result : _rewardResult.RewardResults())
            ShowGatheringNotify(*result, _references, _ui);
    }
};

class LimitedInventoryStackActionViewNotify final
    : public GatheringActionViewNotify<LimitedInventoryStackRewardResult> {
 public:
    using GatheringActionViewNotify::GatheringActionViewNotify;

    void Show() const override {
        const Localisation& texts = Localisation::Instance();
        const std::string name =
            texts.Translate(_references.InventoryStackViews()[_rewardResult.StackId()].Name());
        const int rest = _rewardResult.RestAmount();
        // RestAmount is the share that did not fit. Of 10 with a rest of 3, one notice reports 7
        // added and a second reports 3 left over; with a rest of 10 only the second appears.
        const int added = _rewardResult.AddAmount() - rest;
        if (added >= 1) _ui.FollowNotify(FillText("+ {0} {1}", added, name), NotifyHudType::Neutral, false);
        if (rest >= 1) {
            const std::string format = texts.Translate("inventory_stack_action_view_notify_inventory_full");
            // The translated text must take the name as {0} and the amount as {1}, the reverse of
            // the notice above.
            _ui.FollowNotify(FillText(format, name, rest), NotifyHudType::Bad, false);
        }
    }
};

/// Only a failed roll has this type; a successful one has that of its inner reward.
class ProbabilityInventoryStackActionViewNotify final : public GatheringActionViewNotify<RewardResult> {
 public:
    using GatheringActionViewNotify::GatheringActionViewNotify;

    void Show() const override {}
};

}  // namespace

void ShowGatheringNotify(const IRewardResult& rewardResult, const References& references, IUiController& ui) {
    const FactoryBuilder& factory = FactoryManager::Factory();
    // Asked before building, so that Build is called only for registered types.
    if (!factory.Contains<IGatheringActionViewNotify>(rewardResult.Type())) return;
    factory.Build<IGatheringActionViewNotify>(rewardResult.Type(), rewardResult, references, ui)->Show();
}

void RegisterGatheringNotifies(FactoryBuilder& factory) {
    using Family = IGatheringActionViewNotify;
    factory.AddVariant<Family, CompositeGatheringActionViewNotify>("composite");
    factory.AddVariant<Family, LimitedInventoryStackActionViewNotify>("limited_inventory_stack");
    // Shares the class above, so results of this type must also derive from
    // LimitedInventoryStackRewardResult.
    factory.AddVariant<Family, LimitedInventoryStackActionViewNotify>("entity_limited_inventory_stack");
    factory.AddVariant<Family, ProbabilityInventoryStackActionViewNotify>("probability");
}

}  // namespace game
