/*
 * Turns rewards and reward results into flat lists of entries that the shop can draw. Of looks up
 * an info class by the reward's type, and that class fills its list in the constructor. Wrapping
 * rewards call Of again for what they contain, so a nested tree ends as one list in the order of
 * its parts. Ids are resolved through the design tables, and amounts stay numbers until
 * GetFormattedAmount picks a formatter by key.
 */
#include "shop/ui/rewards/RewardInfo.h"

#include "design/References.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/text/FillText.h"
#include "rules/rewards/LogicRewards.h"
#include "rules/rewards/RandomRewards.h"
#include "rules/rewards/ResourceRewards.h"
#include "shop/model/design/ShopViewTables.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"
#include "world/rules/PlayerRewards.h"

namespace game {

namespace {

class AmountFormatter : public IAmountFormatter {
 public:
    explicit AmountFormatter(double amount) : _amount(amount) {}

 protected:
    const double _amount;
};

struct SimpleAmountFormatter final : AmountFormatter {
    using AmountFormatter::AmountFormatter;
    std::string GetFormattedAmount() const override { return ToText(_amount); }
};

struct TimeAmountFormatter final : AmountFormatter {
    using AmountFormatter::AmountFormatter;
    std::string GetFormattedAmount() const override { return TextHelper::ParsTime(_amount); }
};

/// Base of both families. Each class fills the list in its constructor.
template <class Family, class Entry>
class InfoList : public Family {
 public:
    const std::vector<Entry>& GetInfo() const final { return _entries; }

 protected:
    // Goes back through the factory for the child, which makes the expansion recursive. Family::Of
    // returns a list of its own, so its entries can be moved out. A child of an unregistered type
    // adds nothing.
    void Expand(const auto& child) {
        for (Entry& entry : Family::Of(child)) _entries.push_back(std::move(entry));
    }
    // An id without a view is skipped, so the list can be shorter than the reward. The view also
    // names the formatter, which lets one resource show as a count and another as a time.
    void AddResource(const std::string& id, double amount) {
        if (const ResourceViewDescription* view =
                References::Instance().ResourceViewDescriptions().Find(id)) {
            _entries.push_back(SingleRewardInfo{
                {id, view->Icon(), amount, view->Name(), view->Description(), view->Material()},
                true,
                view->AmountFormatter()});
        }
    }
    void AddItem(const std::string& id, double amount) {
        if (const InventoryStackView* view = References::Instance().InventoryStackViews().Find(id)) {
            // No formatter is named, so the amount of an item is shown by the "simple" one. The
            // entry is built as SingleRewardInfo for both families and must convert to the entry
            // type of each.
            _entries.push_back(
                SingleRewardInfo{{id, view->Sprite(), amount, view->Name(), view->Description()}});
        }
    }

 private:
    std::vector<Entry> _entries;
};

using RewardInfo = InfoList<IRewardInfo, SingleRewardInfo>;
using RewardResultInfo = InfoList<IRewardResultInfo, SingleRewardResultInfo>;

template <class T>
const T& As(const auto& reward) {
    // A cast by reference: if a type key is registered for the wrong info class, this throws
    // std::bad_cast and does not give a null.
    return dynamic_cast<const T&>(reward);
}

struct CompositeRewardInfo final : RewardInfo {
    explicit CompositeRewardInfo(const IReward& reward) {
        for (const auto& part : As<CompositeReward>(reward).Rewards()) Expand(*part);
    }
};

struct ExternalRewardInfo final : RewardInfo {
    explicit ExternalRewardInfo(const IReward& reward) {
        const std::string& id = As<ExternalReward>(reward).RewardId();
        // The reward holds only an id; its content comes from the shared table, and an unknown id
        // gives an empty list.
        if (const RewardContainer* shared = References::Instance().Rewards().Find(id))
            Expand(shared->Reward());
    }
};

struct StaticResourceRewardInfo final : RewardInfo {
    explicit StaticResourceRewardInfo(const IReward& reward) {
        const auto& resource = As<StaticResourceReward>(reward);
        AddResource(resource.ResourceId(), resource.Amount());
    }
};

struct CooldownStaticResourceRewardInfo final : RewardInfo {
    explicit CooldownStaticResourceRewardInfo(const IReward& reward) {
        const auto& cooldown = As<CooldownStaticResourceReward>(reward);
        // The period stands in the place of the amount, so the resource's view has to name a
        // formatter that suits a duration.
        AddResource(cooldown.ResourceId(), cooldown.Period());
    }
};

struct ShopInboxRewardInfo final : RewardInfo {
    explicit ShopInboxRewardInfo(const IReward& reward) {
        const auto& delivery = As<ShopInboxReward>(reward);
        AddItem(delivery.StackId(), delivery.Amount());
    }
};

struct RequirementRewardInfo final : RewardInfo {
    explicit RequirementRewardInfo(const IReward& reward) {
        const auto& guarded = As<RequirementReward>(reward);
        // Checked for the current player when the list is built. If the requirement is not met
        // nothing is listed, and a list made earlier does not follow later changes.
        if (guarded.Requirement().Check(&Player::Current())) Expand(guarded.Reward());
    }
};

struct RequirementElseRewardInfo final : RewardInfo {
    explicit RequirementElseRewardInfo(const IReward& reward) {
        const auto& choice = As<RequirementElseReward>(reward);
        // Exactly one branch is listed, chosen for the current player at this moment.
        Expand(choice.Requirement().Check(&Player::Current()) ? choice.Reward() : choice.ElseReward());
    }
};

struct ProbabilityRewardInfo final : RewardInfo {
    // Lists what may drop, without its chance.
    explicit ProbabilityRewardInfo(const IReward& reward) { Expand(As<ProbabilityReward>(reward).Reward()); }
};

struct RandomWeightRewardInfo : RewardInfo {
    explicit RandomWeightRewardInfo(const IReward& reward) {
        // Lists the content of each entry, whatever its weight: entries weighted 1 and 99 both
        // appear, in their stored order.
        for (const WeightReward& entry : As<WeightedReward>(reward).Rewards()) Expand(entry.Reward());
    }
};

// Uses the inherited constructor, so a reward of this type must also be a WeightedReward.
struct PandoraBoxRandomRewardInfo final : RandomWeightRewardInfo {
    using RandomWeightRewardInfo::RandomWeightRewardInfo;
};

// Registered so that the type is known; the list stays empty.
struct EmptyRewardInfo final : RewardInfo {
    explicit EmptyRewardInfo(const IReward&) {}
};

struct CompositeRewardResultInfo final : RewardResultInfo {
    explicit CompositeRewardResultInfo(const IRewardResult& result) {
        for (const auto& part : As<CompositeRewardResult>(result).RewardResults()) Expand(*part);
    }
};

struct StaticResourceRewardResultInfo final : RewardResultInfo {
    explicit StaticResourceRewardResultInfo(const IRewardResult& result) {
        const auto& resource = As<StaticResourceRewardResult>(result);
        AddResource(resource.ResourceId(), resource.Amount());
    }
};

struct ShopInboxStackRewardResultInfo final : RewardResultInfo {
    explicit ShopInboxStackRewardResultInfo(const IRewardResult& result) {
        const auto& delivery = As<ShopInboxRewardResult>(result);
        AddItem(delivery.ItemId(), delivery.Amount());
    }
};

}  // namespace

std::string SingleRewardInfo::GetFormattedAmount() const {
    // An entry without a format falls back to "simple", which gives the plain number, while "time"
    // passes the same number through ParsTime.
    const std::string key = AmountFormat.empty() ? "simple" : AmountFormat;
    return FactoryManager::Factory().Build<IAmountFormatter>(key, Amount)->GetFormattedAmount();
}

std::vector<SingleRewardInfo> IRewardInfo::Of(const IReward& reward) {
    const FactoryBuilder& factory = FactoryManager::Factory();
    // An unregistered type is treated as having nothing to show, not as an error. Callers such as
    // the money pack table therefore have to expect an empty list.
    if (!factory.Contains<IRewardInfo>(reward.Type())) return {};
    // GetInfo gives a reference into the object built here, so the list is returned by value.
    return factory.Build<IRewardInfo>(reward.Type(), reward)->GetInfo();
}

std::vector<SingleRewardResultInfo> IRewardResultInfo::Of(const IRewardResult& result) {
    const FactoryBuilder& factory = FactoryManager::Factory();
    if (!factory.Contains<IRewardResultInfo>(result.Type())) return {};
    return factory.Build<IRewardResultInfo>(result.Type(), result)->GetInfo();
}

// Each key must equal what Type() returns for the reward, since Of searches by it. A new reward
// type stays invisible in these lists until it has a line here.
void RegisterRewardInfos(FactoryBuilder& factory) {
    factory.AddVariant<IAmountFormatter, SimpleAmountFormatter>("simple");
    factory.AddVariant<IAmountFormatter, TimeAmountFormatter>("time");

    factory.AddVariant<IRewardInfo, CompositeRewardInfo>("composite");
    factory.AddVariant<IRewardInfo, ExternalRewardInfo>("external");
    factory.AddVariant<IRewardInfo, StaticResourceRewardInfo>("static_resource");
    factory.AddVariant<IRewardInfo, CooldownStaticResourceRewardInfo>("cooldown_static_resource");
    factory.AddVariant<IRewardInfo, ShopInboxRewardInfo>("shop_inbox");
    factory.AddVariant<IRewardInfo, RequirementRewardInfo>("requirement");
    factory.AddVariant<IRewardInfo, RequirementElseRewardInfo>("requirement_else");
    factory.AddVariant<IRewardInfo, ProbabilityRewardInfo>("probability");
    factory.AddVariant<IRewardInfo, RandomWeightRewardInfo>("weight");
    factory.AddVariant<IRewardInfo, PandoraBoxRandomRewardInfo>("pandora_box_random");
    factory.AddVariant<IRewardInfo, EmptyRewardInfo>("empty");

    // Results are looked up under their own interface, so they can use the same keys as the
    // rewards above.
    factory.AddVariant<IRewardResultInfo, CompositeRewardResultInfo>("composite");
    factory.AddVariant<IRewardResultInfo, StaticResourceRewardResultInfo>("static_resource");
    factory.AddVariant<IRewardResultInfo, ShopInboxStackRewardResultInfo>("shop_inbox");
}

}  // namespace game
