/*
 * Runs a context-sensitive use button: it shows what a press would do and, while held, starts that
 * use. Vision events from the target checker lead to Refresh, which sets icon and animator from
 * the last reported target and the need for relief. A press fixes its own target for the whole
 * hold, and OnFrame passes that to the behaviour registered under its tag. Behaviours answer
 * through events that record the current action, note a dialog or refresh the button.
 */
#include "hud/use/UseController.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityAction.h"
#include "actors/actions/EntityActions.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "battle/targeting/TargetCheckerController.h"
#include "builder/model/StructureViews.h"
#include "builder/scene/structures/BuildingStructureControllers.h"
#include "hud/use/NeedUseBehaviors.h"
#include "hud/use/StructureUseBehaviors.h"
#include "hud/use/WorldUseBehaviors.h"
#include "location/model/ObjectViews.h"
#include "location/scene/objects/ITargetController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/animation/Animator.h"
#include "platform/animation/AnimatorId.h"
#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/resources/ConsumableResource.h"

namespace game {

void UseContainer::Read(Fields& fields) {
    RootTransform = fields.Object();
    fields.Need("icon", IconSprite);
    fields.Need("defaultSprite", DefaultSprite);
    fields.Get("dropSprite", DropSprite);
    fields.Need("workbenchSprite", WorkbenchSprite);
    fields.Need("traderSprite", TraderSprite);
    fields.Need("wallSprite", C4Sprite);
    fields.Need("reliefSprite", DefecateSprite);
    fields.Need("washSprite", CleanlinessSprite);
    fields.Need("animator", Animator);
}

// The subscriptions come first because the move leaves the local owner empty. Add a tag only once:
// emplace keeps an existing entry, so a second behaviour under the same tag would be lost.
template <class Behavior>
void UseController::AddBehavior(const char* tag) {
    Owned<UseBehaviorBase> behavior = MakeOwned<Behavior>(*_manager, *_battleController, *_characterModel);
    _subscriptions.Add<&UseController::OnDialogOpened>(behavior->OnDialogOpened, this);
    _subscriptions.Add<&UseController::OnSetCurrentAction>(behavior->OnSetCurrentAction, this);
    _subscriptions.Add<&UseController::Refresh>(behavior->OnComplete, this);
    _useBehaviors.emplace(tag, std::move(behavior));
}

void UseController::Init(GameManager& manager, BattleController& battleController) {
    _manager = &manager;
    _battleController = &battleController;
    _characterModel = &battleController.Character();
    _subscriptions.Add<&UseController::ActionsOnChanged>(_characterModel->Actions().Changed, this);
    _subscriptions.Add<&UseController::OnVisionChange>(
        battleController.PlayerView().UseTargetChecker().OnVisionChange, this);

    AddBehavior<UseLootObjectBehavior>("loot");
    AddBehavior<UseChestBehavior>("chest");
    AddBehavior<UseConveyorBehavior>("conveyor");
    AddBehavior<UseResourceBehavior>("resource");
    AddBehavior<UseCharacterBehavior>("character");
    AddBehavior<UseCharacterBehavior>("player");
    AddBehavior<UseWorkbenchBehavior>("workbench");
    AddBehavior<UseCollectionBehavior>("collection");
    AddBehavior<UseDinoIncubatorCollectionBehavior>("dino_incubator_collection");
    AddBehavior<UseTraderBehavior>("trader");
    AddBehavior<UseWallBehavior>("wall");
    AddBehavior<UseDefecateBehavior>("defecate");
    AddBehavior<UseCleanlinessBehavior>("cleanliness");
    AddBehavior<UseTransportBehavior>("transport");

    // Refresh reads both values, so they have to be in place before the OnVisionChange call at the
    // end.
    _defecateResource = &Need(*_characterModel, "defecate");
    _defecateCritical = _characterModel->StatsCritical().at("defecate");
    _subscriptions.Add<&UseController::Refresh>(_defecateResource->Changed, this);
    OnVisionChange(nullptr);
}

void UseController::Dispose() {
    // Comes before the behaviours are disposed of, so that nothing they raise while shutting down
    // reaches this controller.
    _subscriptions.Clear();
    for (const auto& [tag, behavior] : _useBehaviors) behavior->Dispose();
    _useBehaviors.clear();
    _characterModel = nullptr;
    _pressed = false;
}

void UseController::OnEnable() {
    _pressed = _lastPressed = false;
    // Refresh sets a trigger only when a flag changes, so a button that was hidden has to be given
    // its present state again here.
    SetAnimatorState();
}

void UseController::OnDisable() {
    HudButton::OnDisable();
    _pressed = _lastPressed = false;
}

void UseController::OnPointerDown(PointerEvent&) {
    if (!_characterModel) return;
    if (_pressed != _lastPressed) PlayClickSound(*_manager);
    _pressed = _lastPressed = _isActive;
    ShowPressed(*UseContainer.RootTransform, true);
    // Kept apart from _lastTarget, which follows the vision events during the hold, so a held
    // press does not slide over to another object.
    _currentTarget = _battleController->PlayerView().UseTargetChecker().CurrentTarget();
}

void UseController::OnPointerUp(PointerEvent&) {
    ShowPressed(*UseContainer.RootTransform, false);
    _pressed = _lastPressed = false;
}

void UseController::OnFrame() {
    // _pressed is tested before the character is dereferenced: a press does not set it before
    // Init, and Dispose clears it, which keeps IsBusy away from the empty handle.
    if (!_currentAction && _pressed && !_lootDialogOpened && !IsBusy(*_characterModel)) CreateAction();
}

void UseController::CreateAction() {
    IUseTargetController* target = _currentTarget.Get();
    // A full resource outranks the target. Below that the target goes first, and relief is the
    // fallback when there is no target or it cannot be used now.
    if (!IsFull(*_defecateResource) && target && target->CheckUse()) {
        const UseBehaviorBase* behavior = BehaviorInvoke(target->ControllerTag());
        // A refusal ends the hold just as a single tap does; otherwise a gatherer with a full
        // inventory would get the same complaint again and again while holding.
        if (!behavior || behavior->IsSinglTap) _pressed = false;
    } else if (NeedsRelief()) {
        InvokeDefecate();
    }
}

void UseController::InvokeDefecate() {
    BehaviorInvoke("defecate");
    _pressed = false;
}

UseBehaviorBase* UseController::BehaviorInvoke(std::string_view key) {
    const auto found = _useBehaviors.find(key);
    if (found == _useBehaviors.end()) {
        LogError("no use behaviour has the tag \"" + std::string(key) + "\"");
        return nullptr;
    }
    UseBehaviorBase& behavior = *found->second;
    // Check may do more than test, as UseResourceBehavior shows by clearing the action queue, so
    // call it only when about to create the action.
    if (!behavior.Check(_currentTarget.Get())) return nullptr;
    behavior.CreateAction(_currentTarget.Get());
    _battleController->PlayerView().SetStealthState(false);
    return &behavior;
}

bool UseController::NeedsRelief() const {
    // With a critical value of 80, an amount of 79 gives false and 80 gives true; a full resource
    // gives true whatever the critical value.
    return IsFull(*_defecateResource) || _defecateResource->Amount() >= _defecateCritical;
}

void UseController::OnVisionChange(IUseTargetController* target) {
    _lastTarget = target;
    Refresh();
}

void UseController::Refresh() {
    IUseTargetController* target = _lastTarget.Get();
    const bool isUrgent = IsFull(*_defecateResource), isActive = target || NeedsRelief();
    if (target && !isUrgent) {
        SetIcon(*UseContainer.IconSprite, IconFor(*target));
    } else {
        SetIcon(*UseContainer.IconSprite,
                isActive ? UseContainer.DefecateSprite : UseContainer.DefaultSprite);
    }
    // Going straight from a trader to a workbench changes the icon but neither flag, so the
    // animation is not triggered again. The same holds for small changes of the resource.
    if (isActive == _isActive && isUrgent == _isUrgent) return;
    _isActive = isActive;
    _isUrgent = isUrgent;
    SetAnimatorState();
}

const Sprite* UseController::IconFor(IUseTargetController& target) const {
    const std::string& tag = target.ControllerTag();
    if (tag == "workbench" || tag == "collection" || tag == "dino_incubator_collection")
        return UseContainer.WorkbenchSprite;
    if (tag == "trader") return UseContainer.TraderSprite;
    if (tag == "cleanliness") return UseContainer.CleanlinessSprite;
    if (tag == "wall") {
        // The cast relies on the tag: a controller of another class that carries "wall" would
        // throw std::bad_cast.
        const std::string& tool =
            dynamic_cast<WallStructureController&>(target).StructureView().DestructToolIcon();
        return tool.empty() ? UseContainer.C4Sprite : _manager->LoadManager->GetSprite(tool);
    }
    if (tag == "resource") {
        return _manager->LoadManager->GetSprite(
            dynamic_cast<LocationResourceController&>(target).ResourceView().UseIcon());
    }
    return UseContainer.DefaultSprite;
}

void UseController::SetAnimatorState() {
    // A trigger stays set while the HUD is hidden, so only the latest may remain.
    for (const char* stale : {"Show", "ShowRed", "Hide"})
        UseContainer.Animator->ResetTrigger(AnimatorId(stale));
    UseContainer.Animator->SetTrigger(AnimatorId(!_isActive ? "Hide" : _isUrgent ? "ShowRed" : "Show"));
}

void UseController::ActionsOnChanged(EntityActions&, EntityAction& head) {
    // Another action at the head means the button's own is no longer current; clearing it lets a
    // continuing hold make the next one in OnFrame.
    if (_currentAction != &head) _currentAction = nullptr;
}

void UseController::OnSetCurrentAction(EntityAction& action) { _currentAction = &action; }

}  // namespace game
