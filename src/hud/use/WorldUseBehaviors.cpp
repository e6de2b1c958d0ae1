/*
 * Carries out the use of crates, resources, corpses, traders and vehicles once the button has
 * picked the behaviour. Crates and vehicles go through an unlock process: InnerInit supplies what
 * is unlocked, its sound and its progress bar settings, and OnUnlockComplete opens the dialog.
 * Conveyor crates, corpses and traders open theirs directly from Action, while a resource is
 * checked for tool and inventory room and then queues a gathering action.
 */
#include "hud/use/WorldUseBehaviors.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityActions.h"
#include "actors/actions/movement/Steering.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "actors/tools/ToolFinder.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "battle/BattleController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "battle/vehicles/TransportController.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/progress/UnlockModel.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"
#include "location/model/actions/ToolActions.h"
#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "rules/IRequirement.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModel.h"
#include "transport/TransportViews.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

UseProcessBehaviour::Process UseLootObjectBehavior::InnerInit() {
    const auto& chest = Target<LocationChestController>();
    LootObjectModel& loot = *chest.LootModel();
    const LootObjectView& view = _manager.References().LootObjectViews()[loot.Id()];
    FaceTowards(_characterModel, loot.Position());
    // The view lists one unlock sound per prefab variant, so it needs an entry for the index of
    // this chest.
    return {loot, *chest.LootEntity(), view.UnlockSounds().at(chest.PrefabIndex()),
            view.LootProgressBarScale(), view.LootProgressBarOffset()};
}

void UseLootObjectBehavior::OnUnlockComplete() { OpenLootObject(Target<LocationChestController>()); }

void UseConveyorBehavior::Action() {
    auto& chest = Target<LocationChestController>();
    FaceTowards(_characterModel, chest.LootModel()->Position());
    OpenLootObject(chest);
}

UseResourceBehavior::UseResourceBehavior(GameManager& manager, BattleController& battleController,
                                         CharacterModel& characterModel)
    : UseBehaviorBase(manager, battleController, characterModel) {
    // Keeps UseController from ending the hold after a successful start, so holding the button
    // gathers unit after unit.
    IsSinglTap = false;
}

bool UseResourceBehavior::Check(IUseTargetController* currentTarget) {
    // Has to stay ahead of CheckTool: whatever the character was doing is dropped first, so a new
    // gathering starts from an emptied queue.
    _characterModel.Actions().Clear();
    return CheckTool(currentTarget);
}

bool UseResourceBehavior::CheckTool(IUseTargetController* currentTarget) {
    if (!currentTarget) return false;
    const auto& controller = dynamic_cast<LocationResourceController&>(*currentTarget);
    const ResourceObjectModel& resource = *controller.ResourceModel();
    const IToolFinder& toolFinder = resource.ToolFinder();
    const bool hasTool = toolFinder.CheckTool(_characterModel);
    // The requirement is evaluated only when the tool is there. Past this line, hasTool therefore
    // tells the reason: true means the inventory has no room, false means the tool is missing.
    // With both problems at once, only the missing tool is reported.
    if (hasTool && resource.InventoryRequirement().Check(&_characterModel)) return true;

    CharacterController& view = _battleController.PlayerView();
    view.AnimatorController().SetTool("");
    view.UpdateCurrentWeapon(false);
    if (hasTool) {
        Complain(TextHelper::Translate("ui_notify_inventory_is_full"));
    } else {
        ComplainOfMissingTool(controller.ResourceView().Tool());
    }
    return false;
}

void UseResourceBehavior::Action() {
    const auto& controller = Target<LocationResourceController>();
    if (!controller.CheckUse()) return;  // somebody else took the last unit during the walk
    Enqueue(MakeOwned<GatheringAction>(_characterModel, *_manager.Player(), *controller.ResourceModel()));
}

void UseCharacterBehavior::Action() {
    // Remembered beyond this call because OnInventoryHide needs the searched corpse when the
    // inventory closes; until a first search the handle is empty.
    _lootController = &Target<UseMarckController>();
    FaceTarget();
    const CharacterModel& corpse = *_lootController->CharacterModel();
    const AvatarViewDescription& view = _lootController->Controller().AvatarView();
    // A localized view name or the name of a player's character is shown as it is. In the other
    // cases the name is a translation key and goes through Translate.
    const bool isProperName = view.NameIsLocalized() || corpse.IsPlayerCreated();
    OpenLoot(corpse.Inventories(), view.LootIcon(),
             isProperName ? corpse.Name() : TextHelper::Translate(corpse.Name()), "character");
    PlaySound(view.LootSound());
}

void UseCharacterBehavior::OnInventoryHide() {
    if (_lootController) _lootController->Controller().CallOnUseless();
    UseStructureBehaviorBase::OnInventoryHide();
}

void UseTraderBehavior::Action() {
    FaceTarget();
    OpenDialog("trade");
}

UseProcessBehaviour::Process UseTransportBehavior::InnerInit() {
    TransportModel& vehicle = Target<TransportController>().TransportModel();
    const TransportView& view = _manager.References().TransportViews()[vehicle.Description().Id()];
    FaceTarget();
    return {vehicle, vehicle, view.UnlockSound(), view.LootProgressBarScale(), view.LootProgressBarOffset()};
}

bool UseTransportBehavior::CheckComplete(const UnlockModel& unlockModel) const {
    // The player's own vehicle counts as unlocked whatever its unlock model says; for a stranger's
    // vehicle the base class decides.
    return UseProcessBehaviour::CheckComplete(unlockModel) || Target<TransportController>().IsSelf();
}

void UseTransportBehavior::OnStartUnlock() {
    LocationModel& location = _battleController.Location();
    // This is the id of the single vehicle, which is also the key of its placement in the location
    // description. InnerInit looks up the view by the id of the vehicle's description instead, so
    // the two must not be swapped.
    const std::string& placementId = Target<TransportController>().TransportModel().Id();
    location.SetTrigger(&GameContext::Current(), location.Description().Transports()[placementId].TriggerId(),
                        true);
}

void UseTransportBehavior::OnUnlockComplete() {
    const auto& vehicle = Target<TransportController>();
    PlayClickSound(_manager);
    // The dialog receives a pointer to the model, not a copy, so the model must stay alive for as
    // long as the dialog uses it.
    OpenDialog("transport", {{"transport_model", &vehicle.TransportModel()}, {"is_self", vehicle.IsSelf()}});
}

}  // namespace game
