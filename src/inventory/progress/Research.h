#pragma once

#include "design/Description.h"
#include "design/Saved.h"
#include "platform/base/Event.h"
#include "rules/IPrice.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"

namespace game {

/// A group of recipes in the craft list.
class ResearchDescription : public Description {
 public:
    ResearchDescription(const std::string& id, const NodePtr& node);

    /// Decides whether a new profile buys the research and whether `Researches::ClearAll` keeps it.
    const IRequirement& StartRequirement() const { return *_startRequirement; }
    /// What the craft dialog shows as the condition for its recipes.
    const IRequirement& Requirement() const { return *_requirement; }
    const IPrice& Price() const { return *_price; }
    const IReward& ClearReward() const { return *_clearReward; }
    /// Hidden until it is discovered.
    bool NeedDiscover() const { return _needDiscover; }

 private:
    std::unique_ptr<const IRequirement> _startRequirement, _requirement;
    std::unique_ptr<const IPrice> _price;
    std::unique_ptr<const IReward> _clearReward;
    bool _needDiscover;
};

/// The player's state of one research. Owned by `Researches`.
class Research : public Tracked, public ILiveModel {
 public:
    Research(const ResearchDescription& description, const NodePtr& save);

    const ResearchDescription& Description() const { return _description; }
    bool IsBought() const { return _isBought; }
    bool Discovered() const { return _discovered; }

    void Discover();
    /// It can be bought now.
    bool Check(const IEntity* player) const;
    /// Checks nothing.
    void Buy(IEntity* player);
    bool CheckClear(const IEntity* player) const;
    void Clear(IEntity* entity);

    const LiveNode& Node() const override { return _rawData; }

    Event<Research&> OnBuy, OnClear, OnDiscover;
    /// Raised after each of the other three.
    Event<Research&> Changed;

 private:
    const ResearchDescription& _description;
    LiveNode _rawData{2};
    Saved<bool> _isBought;
    bool _discovered;
};

/// The "researches" of the player: one state for each research of the design data, in its order.
class Researches : public IModel, public ILiveModel {
 public:
    /// Saved states of researches that no longer exist are dropped.
    Researches(const Descriptions<ResearchDescription>& descriptions, const NodePtr& save);

    const Table<Research>& ResearchDictionary() const { return _researches; }

    /// For a new profile: buys every research whose start requirement passes.
    void Init(IEntity* player);
    /// Clears every bought research whose start requirement fails.
    void ClearAll(IEntity* entity);
    /// `ClearAll` would clear something.
    bool CheckClear(const IEntity* entity) const;

    const LiveNode& Node() const override { return _rawData; }

    Event<Researches&> Changed;

 private:
    void OnResearchChanged(Research&) { Changed.Raise(*this); }

    Table<Research> _researches;
    LiveNode _rawData{1};
};

}  // namespace game
