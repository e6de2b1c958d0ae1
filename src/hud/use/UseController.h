#pragma once

#include "battle/targeting/TargetHandle.h"
#include "hud/HudButton.h"
#include "hud/use/UseBehaviorBase.h"

#include <map>
#include <string>
#include <string_view>

namespace platform {
class Animator;
class Image;
class Sprite;
}  // namespace platform

namespace game {

class BattleController;
class CharacterModel;
class ConsumableResource;
class EntityAction;
class EntityActions;
class GameManager;
class IUseTargetController;

struct UseContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> IconSprite;
    const Sprite* DefaultSprite = nullptr;
    const Sprite* DropSprite = nullptr;       ///< for templates; no code reads it
    const Sprite* WorkbenchSprite = nullptr;  ///< also for collections
    const Sprite* TraderSprite = nullptr;
    const Sprite* C4Sprite = nullptr;  ///< for a wall that names no tool
    const Sprite* DefecateSprite = nullptr;
    const Sprite* CleanlinessSprite = nullptr;
    Handle<platform::Animator> Animator;  ///< triggers "Show", "ShowRed" and "Hide"
};

/// The use button. It shows what a press would do to the nearest use target, and hands that target to the
/// behaviour of its tag. When the character urgently needs relief, it offers that instead.
class UseController final : public HudButton {
 public:
    void Read(Fields& fields) override { UseContainer.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    game::UseContainer UseContainer;

 private:
    template <class Behavior>
    void AddBehavior(const char* tag);
    void CreateAction();
    void InvokeDefecate();
    /// Null when the behaviour refuses.
    UseBehaviorBase* BehaviorInvoke(std::string_view key);
    bool NeedsRelief() const;

    void OnVisionChange(IUseTargetController* target);
    void Refresh();
    const Sprite* IconFor(IUseTargetController& target) const;
    void SetAnimatorState();

    void ActionsOnChanged(EntityActions& actions, EntityAction& head);
    void OnSetCurrentAction(EntityAction& action);
    void OnDialogOpened(bool state) { _lootDialogOpened = state; }

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Handle<CharacterModel> _characterModel;  // empty before Init and after Dispose
    Handle<ConsumableResource> _defecateResource;
    int _defecateCritical = 0;
    std::map<std::string, Owned<UseBehaviorBase>, std::less<>> _useBehaviors;  // by target tag

    bool _isActive = false;
    bool _isUrgent = false;
    bool _pressed = false;      // held, and the hold may still make an action
    bool _lastPressed = false;  // as of the last press or release
    bool _lootDialogOpened = false;
    Handle<EntityAction> _currentAction;                // while it is set, the button makes no other
    TargetHandle<IUseTargetController> _currentTarget;  // of the hold
    TargetHandle<IUseTargetController> _lastTarget;     // as last reported
};

}  // namespace game
