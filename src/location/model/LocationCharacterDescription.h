#pragma once

#include "design/Description.h"

#include <utility>
#include <vector>

namespace game {

class CharacterModel;
class Characters;
class IAmount;
class IEntity;
class IReward;
class LocationModel;

/// A group of characters that a new location is populated with. Its id is their avatar id.
class LocationCharacterDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<LocationCharacterDescription>(const std::string& id,
                                                                   const NodePtr& node);

    LocationCharacterDescription(const std::string& id, const NodePtr& node);
    ~LocationCharacterDescription() override;

    const std::string& LocationCharacterId() const { return _locationCharacterId; }
    const IAmount& Amount() const { return *_amount; }
    const std::vector<std::string>& Parties() const { return _parties; }

    /// Creates one character of the group. The scene chooses its spawn point later.
    virtual void Generate(Characters& characters, LocationModel& location, IEntity* player,
                          int rewardSet) const;

 protected:
    CharacterModel& Create(Characters& characters, IEntity* player, int rewardSet) const;
    void JoinParties(LocationModel& location, CharacterModel& character) const;

 private:
    std::string _locationCharacterId;
    std::unique_ptr<const IAmount> _amount;
    std::vector<std::string> _parties;
    NodePtr _triggers;
};

/// A group with its own behaviour, points of interest and creation reward. It ignores "triggers".
class CustomLocationCharacterDescription : public LocationCharacterDescription {
 public:
    CustomLocationCharacterDescription(const std::string& id, const NodePtr& node);
    ~CustomLocationCharacterDescription() override;

    void Generate(Characters& characters, LocationModel& location, IEntity* player,
                  int rewardSet) const override;

 private:
    std::string _behaviour;
    std::vector<std::pair<std::string, Vector3>> _points;
    std::unique_ptr<const IReward> _reward;  // may be null
};

}  // namespace game
