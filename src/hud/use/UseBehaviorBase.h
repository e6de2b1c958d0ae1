#pragma once

#include "actors/actions/EntityAction.h"
#include "app/dialogs/DialogModelView.h"
#include "battle/targeting/TargetHandle.h"
#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Life.h"
#include "platform/base/Owned.h"
#include "platform/base/Subscriptions.h"
#include "platform/base/Vector.h"

#include <string>

namespace game {

class BattleController;
class CharacterModel;
class GameManager;
class IEntity;
class IUseTargetController;
class Inventories;
class LocationChestController;
class LootChestProgressBarController;
class UnlockModel;

/// Where a character stands to use a target: nine tenths of the way to the target's bounding box.
Vector3 FindUsePoint(const IUseTargetController& target, Vector3 characterPosition);
/// Near enough to act without a walk.
bool IsAtUsePoint(Vector3 characterPosition, Vector3 usePoint);

/// What the use button does to targets of one tag. The base walks the player's character to the use point;
/// subclasses act there. The use button owns one instance per tag.
class UseBehaviorBase : public Tracked {
 public:
    UseBehaviorBase(GameManager& manager, BattleController& battleController, CharacterModel& characterModel)
        : _manager(manager), _battleController(battleController), _characterModel(characterModel) {}
    virtual ~UseBehaviorBase() = default;

    virtual bool Check(IUseTargetController*) { return true; }
    /// Acts at once or after a walk; does nothing when the use point cannot be reached.
    void CreateAction(IUseTargetController* currentTarget);
    virtual void Dispose() { _subscriptions.Clear(); }

    /// Single tap: one use ends the hold of the button. Otherwise a held button repeats the use.
    bool IsSinglTap = true;
    /// With every action that the behaviour queues.
    Event<EntityAction&> OnSetCurrentAction;
    Event<bool> OnDialogOpened;
    /// A relief or a wash has ended, one way or another.
    Event<> OnComplete;

 protected:
    /// The character stands at the use point.
    virtual void Action() = 0;
    virtual Vector3 GetSourcePosition(const IUseTargetController& currentTarget) const;

    /// Null for a use without a target, and once the target is destroyed.
    IUseTargetController* CurrentTarget() const { return _currentTarget.Get(); }
    /// The target as the controller class that sets this behaviour's tag.
    template <class T>
    T& Target() const {
        return dynamic_cast<T&>(*CurrentTarget());
    }
    void FaceTarget();
    /// Initialises the action, queues it and reports it.
    EntityAction& Enqueue(Owned<EntityAction> action);
    /// A limited bad notice over the character; `text` is translated already.
    void Complain(const std::string& text);
    void ComplainOfMissingTool(const std::string& itemId);
    /// Nothing for an empty name.
    void PlaySound(const std::string& name);

    GameManager& _manager;
    BattleController& _battleController;
    CharacterModel& _characterModel;
    Subscriptions _subscriptions;

 private:
    void OnActionComplete();
    void DropWalk() { _walkSubscriptions.Clear(); }

    TargetHandle<IUseTargetController> _currentTarget;
    Subscriptions _walkSubscriptions;
};

/// Base of the behaviours that open a dialog.
class UseStructureBehaviorBase : public UseBehaviorBase {
 public:
    using UseBehaviorBase::UseBehaviorBase;

 protected:
    /// Opens the dialog and hides the HUD until it closes.
    void OpenDialog(std::string id, DialogParams::Arguments arguments = {});
    /// The dialog "loot". `title` is translated already; `source` is for analytics.
    void OpenLoot(Inventories& inventories, const std::string& icon, const std::string& title,
                  const std::string& source, DialogParams::Arguments arguments = {});
    /// Opens the lid of a location's crate, and its loot dialog.
    void OpenLootObject(LocationChestController& chest);
    virtual void OnInventoryHide();

 private:
    /// Hides the HUD until the current dialog closes.
    void InnerAction();
};

/// Base of the behaviours that first run a timed unlock, with a progress bar over the target.
class UseProcessBehaviour : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;
    void Dispose() override;

 protected:
    struct Process {
        IEntity& Entity;      ///< has the property "unlock"
        IEntity& LootEntity;  ///< for which the unlock requirement is checked
        std::string UnlockSound;
        float LootProgressBarScale;
        Vector3 LootProgressBarOffset;
    };

    void Action() final;
    /// Faces the target and describes its unlock.
    virtual Process InnerInit() = 0;
    /// True when the target opens without an unlock.
    virtual bool CheckComplete(const UnlockModel& unlockModel) const;
    virtual void OnStartUnlock() {}
    virtual void OnUnlockComplete() = 0;

 private:
    void OnUnlockingActionComplete();
    void DetachUnlockAction();
    void ProgressBarAttach(const Process& process);
    void ProgressBarDetach();

    Handle<UnlockModel> _unlockModel;
    Handle<LootChestProgressBarController> _progressBar;
    Subscriptions _unlockSubscriptions;
};

}  // namespace game
