#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class CharacterModel;
class LocationModel;
class Player;

class ITargetSelectorDescription : public ITyped {
 public:
    using Creation = std::unique_ptr<ITargetSelectorDescription>(const NodePtr& node);
};

/// Chooses the character that a behaviour hunts, tests or flees from. Owned by that behaviour, which updates
/// it before it reads the target.
class ITargetSelector {
 public:
    using Family = ITargetSelector;
    using DescriptionFamily = ITargetSelectorDescription;
    using Creation = std::unique_ptr<ITargetSelector>(const DescriptionFamily& description);

    virtual ~ITargetSelector() = default;
    /// Null when there is none.
    virtual CharacterModel* Target() const = 0;
    virtual void Update(Player& player, LocationModel& location, CharacterModel& character) = 0;
};

}  // namespace game
