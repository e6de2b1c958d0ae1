#pragma once

#include "design/Model.h"
#include "platform/json/Json.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class IEntity;
class ILocationSpawnPosition;
class IRequirement;
class IReward;

/// What a location event does when it fires: a tree of actions in the design data. Actions have no state, so
/// the description is the action.
class ILocationEventActionDescription : public ITyped {
 public:
    using Creation = std::unique_ptr<ILocationEventActionDescription>(const NodePtr& node);

    virtual void Make(IEntity& player, IEntity& location) const = 0;
};

class LocationEventActionDescription : public ILocationEventActionDescription {
 public:
    explicit LocationEventActionDescription(const NodePtr& node);
    const std::string& Type() const override { return _type; }

 protected:
    using ActionPtr = std::unique_ptr<const ILocationEventActionDescription>;

 private:
    std::string _type;
};

class CompositeLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit CompositeLocationEventActionDescription(const NodePtr& node);
    void Make(IEntity& player, IEntity& location) const override;

 private:
    std::vector<ActionPtr> _actions;
};

/// Makes one of its actions, chosen by weight.
class RandomCompositeLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit RandomCompositeLocationEventActionDescription(const NodePtr& node);
    void Make(IEntity& player, IEntity& location) const override;

 private:
    struct Entry {
        float weight;
        ActionPtr action;
    };
    std::vector<Entry> _actions;
};

class WrappedLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit WrappedLocationEventActionDescription(const NodePtr& node);
    const ILocationEventActionDescription& Action() const { return *_action; }

 private:
    ActionPtr _action;
};

class ProbabilityLocationEventActionDescription : public WrappedLocationEventActionDescription {
 public:
    explicit ProbabilityLocationEventActionDescription(const NodePtr& node);
    void Make(IEntity& player, IEntity& location) const override;

 private:
    float _probability;
};

class PlayerRequirementLocationEventActionDescription : public WrappedLocationEventActionDescription {
 public:
    explicit PlayerRequirementLocationEventActionDescription(const NodePtr& node);
    ~PlayerRequirementLocationEventActionDescription() override;
    void Make(IEntity& player, IEntity& location) const override;

 private:
    std::unique_ptr<const IRequirement> _requirement;
};

class RewardLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit RewardLocationEventActionDescription(const NodePtr& node);
    ~RewardLocationEventActionDescription() override;

 protected:
    std::unique_ptr<const IReward> _reward;
};

class PlayerRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity& player, IEntity& location) const override;
};

class PlayerCharacterRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity& player, IEntity& location) const override;
};

class LocationRewardLocationEventActionDescription : public RewardLocationEventActionDescription {
 public:
    using RewardLocationEventActionDescription::RewardLocationEventActionDescription;
    void Make(IEntity& player, IEntity& location) const override;
};

/// Spawns "amount" characters, each at a position of its own. The location must be a LocationModel.
class SpawnAvatarLocationEventActionDescription : public LocationEventActionDescription {
 public:
    explicit SpawnAvatarLocationEventActionDescription(const NodePtr& node);
    ~SpawnAvatarLocationEventActionDescription() override;

    const std::string& AvatarId() const { return _avatarId; }
    const ILocationSpawnPosition& Position() const { return *_position; }
    void Make(IEntity& player, IEntity& location) const override;

 private:
    std::string _avatarId;
    std::unique_ptr<const ILocationSpawnPosition> _position;
    float _rotation;  // degrees about the vertical axis
    std::vector<std::string> _parties;
    std::string _behaviour;  // empty for the avatar's own
    int _amount;
    std::unique_ptr<const IReward> _reward;  // for each new character; may be null
};

}  // namespace game
