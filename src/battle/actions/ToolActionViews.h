/*
 * Declares the views for one use of a tool, on a resource or on a wall. The shared base holds the
 * swing and the break report; the two final classes add what their own action's event brings.
 */
#pragma once

#include "battle/actions/ActionView.h"

namespace game {

class GatheringAction;
class IRewardResult;
class ITool;
class SiegeAction;

/// One swing with a tool.
class ToolActionView : public ActionViewBase {
 public:
    using ActionViewBase::ActionViewBase;

 protected:
    static constexpr std::string_view ToolWasBroken = "notify_tool_broken";

    void StartSwing(const ITool& tool, bool takeTool);
    // The notice is optional, the break sound is not.
    void ReportBrokenTool(bool withNotice);
};

class GatheringActionView final : public CharacterActionViewBase<GatheringAction, ToolActionView> {
 public:
    GatheringActionView(GameManager& manager, BattleController& battleController,
                        CharacterController& character, EntityAction& action);

 private:
    void OnStart() override;
    // Handles the action's event of the same name; rewardResult may be null, tool is a reference
    // and must exist.
    void OnGathered(const IRewardResult* rewardResult, ITool& tool);
};

/// A blow against a wall.
class SiegeActionView final : public CharacterActionViewBase<SiegeAction, ToolActionView> {
 public:
    SiegeActionView(GameManager& manager, BattleController& battleController, CharacterController& character,
                    EntityAction& action);

 private:
    void OnStart() override;
    void OnDamaged(bool destroyed, ITool& tool);
    void DestroyWall();
};

}  // namespace game
