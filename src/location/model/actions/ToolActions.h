#pragma once

#include "actors/actions/EntityAction.h"

#include <memory>

namespace game {

class IEntity;
class IRewardResult;
class ITool;
class ResourceObjectModel;

/// One swing with a tool, which the player's controls cannot interrupt: wind-up, impact, recovery.
class ToolAction : public EntityAction {
 public:
    /// Null for a gathering that found none.
    ITool* Tool() const { return _tool.get(); }

 protected:
    ToolAction(std::string_view type, CharacterModel& character, std::unique_ptr<ITool> tool);
    ~ToolAction() override;

    /// By the tool's speed and the character's "gathering_speed_modifier".
    void ScaleTimes();

    std::unique_ptr<ITool> _tool;
    double _elapsedTime = 0;
    float _gatherStartSpeed = 0, _gatherEndingSpeed = 0;  // seconds to the impact, and from there to the end
};

/// Takes one unit out of a tree, rock or plant. Cancelled when the character has no tool for it.
class GatheringAction : public ToolAction {
 public:
    /// `player` is the profile, also when somebody else gathers.
    GatheringAction(CharacterModel& character, IEntity& player, ResourceObjectModel& resource);
    ~GatheringAction() override;

    /// On impact. The result is that of the character's reward for the last unit, null for the others.
    Event<const IRewardResult*, ITool&> OnGathered;

    /// Null once the location has dropped it.
    ResourceObjectModel* Resource() const;

    void Init() override;
    void Update(double deltaTime) override;

 private:
    void Gather(ResourceObjectModel& resource);

    IEntity& _player;
    Handle<ResourceObjectModel> _resource;
    bool _gathered = false;
};

}  // namespace game
