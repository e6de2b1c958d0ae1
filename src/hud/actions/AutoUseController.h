#pragma once

#include "actors/actions/EntityAction.h"
#include "hud/HudButton.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Image;
}  // namespace platform

namespace game {

class BattleController;
class CharacterModel;
class EntityActions;
class GameManager;
class IEnemyTargetController;
class LocationResourceController;
class ResourceObjectModel;
class RotateAnimation;

struct AutoUseContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> ActiveIcon;
    Handle<Image> InactiveIcon;
    Handle<game::RotateAnimation> RotateAnimation;
};

/// The button of the automatic mode, in which the idle character attacks the enemy in view, or else walks to
/// the nearest resource and gathers it. Any action from elsewhere switches the mode off.
class AutoUseController final : public HudButton {
 public:
    void Read(Fields& fields) override { UseContainer.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    /// Called by the main panel every frame.
    void CallUpdate();
    bool IsActive() const { return _selected; }
    void SetButtonActive(bool isActive);

    AutoUseContainer UseContainer;

 private:
    /// True when it queued something.
    bool CreateAttackAction();
    void MakeAttackAction(CharacterModel* target);
    void CreateGatheringAction();
    void CreateActionMine(ResourceObjectModel& resource);
    void Enqueue(Owned<EntityAction> action);
    void Complain(std::string_view term);

    void AttackActionOnCompleted() { _currentAction = nullptr; }
    void FollowActionOnCompleted(EntityAction& action);
    void ActionOnCompleted();
    void ActionsOnChanged(EntityActions& actions, EntityAction& head);
    void OnVisionChanged(IEnemyTargetController* target);
    void OnUiSelectionChanged();
    void DefecateResourceOnChanged();

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Handle<CharacterModel> _characterModel;  // empty before Init and after Dispose
    bool _selected = false;
    Handle<EntityAction> _currentAction;
    Handle<LocationResourceController> _resourceController;  // of the last search
    std::vector<std::string> _resourceKinds;
    std::vector<ResourceObjectModel*> _ignoreResource;  // found unreachable
    std::string_view _lastComplaint;                    // since the last action; empty for none
    Handle<CharacterModel> _lastTarget;  // could not be reached; passed over until the next attack
};

}  // namespace game
