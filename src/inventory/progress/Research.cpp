/*
 * Keeps the bought and discovered state of researches and mirrors it into live nodes for saving. A
 * change to a `Research` raises its specific event, then its `Changed`, which `Researches` passes
 * on as its own `Changed`. `Init` and `ClearAll` run over the whole table and raise that event
 * once more at the end, so listeners can be called several times for one operation.
 */
#include "inventory/progress/Research.h"

#include "rules/IRequirementObserver.h"
#include "rules/Rule.h"

#include <algorithm>

namespace game {
namespace {

// Unlike `Research::CheckClear`, this looks at whether the research is bought and leaves
// `Requirement` out. `ClearAll` and `Researches::CheckClear` share it, so the forecast and the
// action agree.
bool IsClearable(const Research& research, const IEntity* entity) {
    return research.IsBought() && !research.Description().StartRequirement().Check(entity);
}

}  // namespace

ResearchDescription::ResearchDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _startRequirement(BuildRule<IRequirement>(node, "start_requirement")),
      _requirement(BuildRule<IRequirement>(node, "requirement")),
      _price(BuildRule<IPrice>(node, "price")),
      _clearReward(BuildRule<IReward>(node, "clear_reward")),
      _needDiscover(Raw::GetBool(node, "discover", false)) {
    CheckObservable(*_requirement);
}

Research::Research(const ResearchDescription& description, const NodePtr& save)
    : _description(description),
      _isBought(_rawData, "is_bought", Raw::GetBool(save, "is_bought", false)),
      _discovered(!description.NeedDiscover() || Raw::GetBool(save, "discovered", false)) {
    // The key is written only when true. Loading reads a missing key as false, so an undiscovered
    // research needs no entry.
    if (_discovered) _rawData.Set("discovered", true);
}

void Research::Discover() {
    _discovered = true;
    _rawData.Set("discovered", true);
    OnDiscover.Raise(*this);
    Changed.Raise(*this);
}

bool Research::Check(const IEntity* player) const {
    return !_isBought && _description.Requirement().Check(player) && _description.Price().Check(player);
}

void Research::Buy(IEntity* player) {
    // The flag changes before the price is paid, so code that reacts to the payment already sees
    // the research as bought.
    _isBought = true;
    _description.Price().Pay(player);
    OnBuy.Raise(*this);
    Changed.Raise(*this);
}

bool Research::CheckClear(const IEntity* player) const {
    return !_description.StartRequirement().Check(player) && _description.Requirement().Check(player);
}

void Research::Clear(IEntity* entity) {
    _isBought = false;
    _description.ClearReward().Award(entity);
    OnClear.Raise(*this);
    Changed.Raise(*this);
}

Researches::Researches(const Descriptions<ResearchDescription>& descriptions, const NodePtr& save) {
    const NodePtr saved = Raw::TryGetNode(save, "researches");
    LiveNode rawResearches(descriptions.Size());
    for (const auto& [id, description] : descriptions) {
        auto research = std::make_unique<Research>(*description, Raw::TryGetNode(saved, id));
        // The handler is bound to this object's address, so a `Researches` must stay where it was
        // built. Subscribing and embedding come before the move below, which empties the local
        // pointer.
        research->Changed.Add<&Researches::OnResearchChanged>(this);
        rawResearches.Embed(id, *research);
        _researches.Add(id, std::move(research));
    }
    _rawData.Set("researches", rawResearches);
}

void Researches::Init(IEntity* player) {
    for (const auto& [id, research] : _researches) {
        AtPlace("researches", id, [&] {
            // `Buy` charges the price without testing it, and nothing here asks whether the
            // research is already bought. A second `Init` would therefore pay again.
            if (research->Description().StartRequirement().Check(player)) research->Buy(player);
        });
    }
    Changed.Raise(*this);
}

void Researches::ClearAll(IEntity* entity) {
    for (const auto& [id, research] : _researches) {
        if (IsClearable(*research, entity)) research->Clear(entity);
    }
    Changed.Raise(*this);
}

bool Researches::CheckClear(const IEntity* entity) const {
    return std::ranges::any_of(_researches, [&](const auto& it) { return IsClearable(*it.item, entity); });
}

}  // namespace game
