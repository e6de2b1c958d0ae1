/*
 * Shows tool work on screen: gathering resources and striking walls. Both actions begin in
 * OnStart, which goes through StartSwing to put the tool in the hand and start the animation. What
 * follows a hit arrives through the action's event, to which each view subscribes in its
 * constructor. The handlers report a broken tool, then show the reward or pull down the wall, and
 * finish by telling the character about the hit.
 */
#include "battle/actions/ToolActionViews.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/scenes/IUiController.h"
#include "battle/BattleController.h"
#include "battle/BuilderControllerBase.h"
#include "battle/actions/GatheringActionViewNotify.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/GradeableBuilding.h"
#include "builder/model/StructureViews.h"
#include "design/References.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"
#include "location/model/actions/SiegeAction.h"
#include "platform/services/Localisation.h"

namespace game {

// The order matters: SetTool stops the action in progress, and Gather picks its animation from the
// tool then in the hand, so Gather comes last.
void ToolActionView::StartSwing(const ITool& tool, bool takeTool) {
    const ToolDescription& description = tool.Description();
    // Also when there is none to take: the previous swing may have left its tool in the hand.
    Animator().SetTool(takeTool ? description.Id() : "");
    _character.PlayRandomSound(_manager.References().ToolsView()[description.Id()].SoundGathering());
    // The two factors multiply: a character at 1.2 with a tool at 1.5 swings at 1.8.
    Animator().SetGatherSpeed(Stat("gathering_speed_modifier") * description.SpeedModifier());
    Animator().Gather();
}

void ToolActionView::ReportBrokenTool(bool withNotice) {
    if (withNotice) {
        _battleController.UiController()->FollowNotify(Localisation::Instance().Translate(ToolWasBroken),
                                                       NotifyHudType::Bad, true);
    }
    _manager.SoundManager->PlaySound("sounds_tools_break");
}

GatheringActionView::GatheringActionView(GameManager& manager, BattleController& battleController,
                                         CharacterController& character, EntityAction& action)
    : CharacterActionViewBase(manager, battleController, character, action) {
    _subscriptions.Add<&GatheringActionView::OnGathered>(Action().OnGathered, this);
}

void GatheringActionView::OnStart() {
    const ITool* tool = Action().Tool();
    if (!tool) return;  // the action cancels itself
    const bool takeTool = _manager.References().ToolsView()[tool->Description().Id()].SetTool();
    StartSwing(*tool, takeTool);
}

// A null rewardResult means no reward notice, but the break report and the character's reaction
// still follow. Both notices are for the player's own character; the break sound is not limited to
// it.
void GatheringActionView::OnGathered(const IRewardResult* rewardResult, ITool& tool) {
    if (tool.IsBroken()) ReportBrokenTool(_character.IsPlayer());
    if (rewardResult && _character.IsPlayer()) {
        ShowGatheringNotify(*rewardResult, _manager.References(), *_battleController.UiController());
    }
    _character.ResourceGather(tool.IsBroken());
}

SiegeActionView::SiegeActionView(GameManager& manager, BattleController& battleController,
                                 CharacterController& character, EntityAction& action)
    : CharacterActionViewBase(manager, battleController, character, action) {
    _subscriptions.Add<&SiegeActionView::OnDamaged>(Action().OnDamaged, this);
}

// Unlike gathering, this has no null check, so a siege action must have its tool by the time it
// starts.
void SiegeActionView::OnStart() { StartSwing(*Action().Tool(), true); }

void SiegeActionView::OnDamaged(bool destroyed, ITool& tool) {
    if (tool.IsBroken()) ReportBrokenTool(true);
    if (destroyed) DestroyWall();
    _character.ResourceGather(tool.IsBroken());
}

void SiegeActionView::DestroyWall() {
    auto& checker = _character.UseTargetChecker();
    // The use target is dropped through the checker before the builder takes the wall down.
    if (IUseTargetController* target = checker.CurrentTarget()) checker.DestroyObject(*target);

    const GradeableBuilding& wall = *Action().Building();
    // Looked up while the wall still stands, because the key comes from its current grade; the
    // sound is played after the wall is gone.
    const StructureView& view = _manager.References().GradesViews()[wall.CurrentGradeDescription().Id()];
    _battleController.BuilderController->DestroyWall(wall);
    _character.PlayRandomSound(view.DestroySound());
}

}  // namespace game
