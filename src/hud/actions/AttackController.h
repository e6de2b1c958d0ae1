#pragma once

#include "battle/targeting/TargetHandle.h"
#include "hud/HudButton.h"
#include "platform/base/Subscriptions.h"

namespace platform {
class Animator;
class Image;
class Sprite;
}  // namespace platform

namespace game {

class BattleController;
class CharacterModel;
class DurabilityInventoryStack;
class EntityAction;
class EntityActions;
class GameManager;
class IEnemyTargetController;
class IInventoryCell;
class IInventoryStack;

struct AttackContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> IconSprite;
    Handle<Image> DurabilitySprite;  ///< filled by the weapon's durability
    const Sprite* DefaultIconSprite = nullptr;
    Handle<platform::Animator> Animator;
};

/// The attack button. While it is held the player's character follows the enemy in view into weapon range
/// and attacks over and over; without an enemy it strikes the air. It mirrors itself into the character
/// states "attack_pressed" and "has_target", which held attacks such as the bow's watch.
class AttackController final : public HudButton {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnEnable() override { SetAnimatorState(); }
    void OnDisable() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    /// Available: lights the button up while an enemy is in view. It can be pressed either way.
    void Avalable(bool state);

    AttackContainer Container;

 private:
    void Release();
    void CreateAttackAction();
    void MakeAttackAction(CharacterModel* target);
    void FollowActionOnCompleted(EntityAction& action);
    void AttackActionOnCompleted() { _currentAttackAction = nullptr; }
    void ActionsOnChanged(EntityActions& actions, EntityAction& head);
    void OnVisionChange(IEnemyTargetController* target);
    void SetAnimatorState();

    void OnStackAdded(IInventoryCell& cell, IInventoryStack& stack);
    void OnWeaponDurabilityChanged(DurabilityInventoryStack& stack, int, int durability);
    void DetachWeapon();
    void ResetIcon();

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Handle<CharacterModel> _characterModel;  // empty before Init and after Dispose
    bool _pressed = false;
    bool _isAvalable = false;
    float _attackCooldown = 0;                  // seconds
    Handle<EntityAction> _currentAttackAction;  // the follow or attack that this button queued
    TargetHandle<IEnemyTargetController> _currentTarget;
    Subscriptions _weaponSubscriptions;
};

}  // namespace game
