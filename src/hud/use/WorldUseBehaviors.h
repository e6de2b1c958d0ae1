#pragma once

#include "design/Namespace.h"
#include "hud/use/UseBehaviorBase.h"
#include "platform/base/Life.h"

namespace game {

class BattleController;
class CharacterModel;
class GameManager;
class IUseTargetController;
class UnlockModel;
class UseMarckController;

// The use behaviours of what a location holds.

/// "loot": a crate, after its unlock.
class UseLootObjectBehavior final : public UseProcessBehaviour {
 public:
    using UseProcessBehaviour::UseProcessBehaviour;

 private:
    Process InnerInit() override;
    void OnUnlockComplete() override;
};

/// "conveyor": a crate that opens at once, locked or not.
class UseConveyorBehavior final : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 private:
    void Action() override;
};

/// "resource": gathers one unit of a tree, rock or plant.
class UseResourceBehavior final : public UseBehaviorBase {
 public:
    UseResourceBehavior(GameManager& manager, BattleController& battleController,
                        CharacterModel& characterModel);
    /// Clears the character's action queue, even when the check then fails.
    bool Check(IUseTargetController* currentTarget) override;

 private:
    bool CheckTool(IUseTargetController* currentTarget);
    void Action() override;
};

/// "character" and "player": searches a corpse.
class UseCharacterBehavior final : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 private:
    void Action() override;
    void OnInventoryHide() override;

    Handle<UseMarckController> _lootController;
};

/// "trader"
class UseTraderBehavior final : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 private:
    void Action() override;
};

/// "transport": a vehicle; a stranger's has to be unlocked first.
class UseTransportBehavior final : public UseProcessBehaviour {
 public:
    using UseProcessBehaviour::UseProcessBehaviour;

 private:
    Process InnerInit() override;
    bool CheckComplete(const UnlockModel& unlockModel) const override;
    void OnStartUnlock() override;
    void OnUnlockComplete() override;
};

}  // namespace game
