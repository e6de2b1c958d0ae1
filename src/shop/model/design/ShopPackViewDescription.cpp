/*
 * Reads the offers of the shop and decides which of them get a card. The factory picks a variant
 * by name, the shared constructor reads the common keys, and a variant adds at most a few of its
 * own. Optional rules stay null when absent, so code here tests them before use, while the unlock
 * requirement is dereferenced directly. The logics are owned by the description and handed out as
 * plain pointers.
 */
#include "shop/model/design/ShopPackViewDescription.h"

#include "design/Factory.h"
#include "rules/Rule.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {

// Adds nothing to its base but a type of its own. Unlike the standard pack, it does not run
// CheckObservable on its unlock requirement.
class ShopPackSmallViewDescription final : public ShopPackWithPriceStatesViewDescription {
 public:
    using ShopPackWithPriceStatesViewDescription::ShopPackWithPriceStatesViewDescription;
};

/// A filler card.
class ShopPackEmptyViewDescription final : public ShopPackViewDescription {
 public:
    // Written out because the base constructor is protected, and an inherited constructor would
    // keep that access and be out of the factory's reach.
    ShopPackEmptyViewDescription(const std::string& id, const NodePtr& node)
        : ShopPackViewDescription(id, node) {}
};

/// One link of a chain of packs that are bought in order. No section of the design data holds one.
struct ShopPackInChainViewDescription {
    explicit ShopPackInChainViewDescription(const NodePtr& node)
        : PackId(Raw::GetString(node, "id", "")),
          BoughtRequirement(BuildRule<IRequirement>(node, "bought_requirment")) {}

    std::string PackId;
    std::unique_ptr<const IRequirement> BoughtRequirement;
};

}  // namespace

std::optional<ShopRibbon> ShopRibbon::Read(const NodePtr& node, std::string_view key) {
    // A missing key means no ribbon, whereas a ribbon that merely lacks "state" still exists, with
    // state 0. Ribbon() relies on this to fall back from the marked ribbon to the normal one.
    if (!node->Contains(key)) return std::nullopt;
    const NodePtr ribbon = Raw::GetNode(node, key);
    return ShopRibbon{Raw::GetInt(ribbon, "state", 0), Raw::GetTerm(ribbon, "text_id")};
}

ShopPackViewDescription::ShopPackViewDescription(const std::string& id, const NodePtr& node)
    : TypedDescription(id, node),
      _name(Raw::GetTerm(node, "name")),
      _description(Raw::GetTerm(node, "description")),
      _dialogDescription(Raw::GetTerm(node, "dialog_description")),
      _dialogDescriptionArgs(Raw::GetStringList(node, "dialog_description_args")),
      _blockDialogWhenNotAvailable(Raw::GetBool(node, "block_dialog_when_not_available", false)),
      _section(Raw::GetId(node, "section", "shop_view.*.sections")),
      _logics(BuildTypedDictionaryDescription<ShopPackLogicViewDescription>(Raw::TryGetNode(node, "logics"))),
      _excludeLogicsForDialog(Raw::GetStringList(node, "exclude_logics_for_dialog")),
      _lockDescription(Raw::GetTerm(node, "lock_description")),
      _payment(TryBuildRule<game::PaymentDescription>(node, "payment")),
      _tags(Raw::GetStringList(node, "tags")),
      _template(Raw::GetTemplate(node, "prefab")),
      _overReward(TryBuildRule<IReward>(node, "over_reward")),
      _markRibbon(ShopRibbon::Read(node, "mark_ribbon")),
      _unlockRequirement(BuildRule<IRequirement>(node, "unlock_requirement")),
      _ribbon(ShopRibbon::Read(node, "ribbon")),
      _profit(Raw::GetStringList(node, "profit")),
      _size(Raw::GetInt(node, "size", 1)),
      _dialogType(Raw::GetString(node, "dialog_type", "")),
      _isHideWhenNotAvailable(Raw::GetBool(node, "hide_when_not_available", false)),
      _hideRequirement(TryBuildRule<IRequirement>(node, "hide_requirement")),
      _imageSprite(Raw::GetSprite(node, "image_sprite")),
      _imageMaterial(Raw::GetString(node, "image_material", "")),
      _resultTerm(Raw::GetTerm(node, "result_term")),
      _framedItems(Raw::GetStringList(node, "framed_items")) {}

// The pointers stay owned by this description and must not outlive it. The vector is a new one on
// each call, so the caller may change it.
std::vector<const ShopPackLogicViewDescription*> ShopPackViewDescription::Logics() const {
    std::vector<const ShopPackLogicViewDescription*> logics;
    for (const auto& [id, logic] : _logics) logics.push_back(logic.get());
    return logics;
}

std::vector<const ShopPackLogicViewDescription*> ShopPackViewDescription::DialogLogics() const {
    auto logics = Logics();
    // Works on the copy from Logics(), so the pack's own logics stay whole. With logics a, b, c
    // and the exclusion list {b, x}, the dialog gets a and c; the unknown x has no effect.
    std::erase_if(logics,
                  [this](const auto* it) { return std::ranges::count(_excludeLogicsForDialog, it->Id()); });
    return logics;
}

bool ShopPackViewDescription::IsPackCanBeBuild(const Player& player) const {
    // Tested first so that it overrules everything below: a pack hidden by this rule gets no card
    // even while it is locked.
    if (_hideRequirement && _hideRequirement->Check(&player)) return false;
    // Without a payment there is no availability to test, and the test below also assumes a
    // non-null payment.
    if (!_payment || !_isHideWhenNotAvailable) return true;
    // Only an unlocked pack that cannot be bought is dropped. If the payment is unavailable and
    // the unlock requirement passes, the result is false; if the unlock requirement fails, it is
    // true and the card appears as locked.
    return _payment->IsAvailable(player) || !_unlockRequirement->Check(&player);
}

ShopPackWithPriceStatesViewDescription::ShopPackWithPriceStatesViewDescription(const std::string& id,
                                                                               const NodePtr& node)
    : ShopPackViewDescription(id, node), _priceMultiplier(Raw::GetFloat(node, "price_multiplier", 0)) {}

ShopPackTimeBoostViewDescription::ShopPackTimeBoostViewDescription(const std::string& id, const NodePtr& node)
    : ShopPackViewDescription(id, node), _resource(Raw::GetId(node, "resource", "resources")) {}

void RegisterShopPackViewDescription(FactoryBuilder& factory) {
    factory.AddVariant<ShopPackViewDescription, ShopPackStandardViewDescription>("standard");
    factory.AddVariant<ShopPackViewDescription, ShopPackSmallViewDescription>("small");
    factory.AddVariant<ShopPackViewDescription, ShopPackTimeBoostViewDescription>("time_boost");
    factory.AddVariant<ShopPackViewDescription, ShopPackEmptyViewDescription>("empty");
}

}  // namespace game
