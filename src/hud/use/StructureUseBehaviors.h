#pragma once

#include "design/Namespace.h"
#include "hud/use/UseBehaviorBase.h"

namespace game {

class BattleController;
class CharacterModel;
class CollectionStructureController;
class GameManager;
class GradeDescription;
class IInventoryCell;

// The use behaviours of the structures of a base.

/// "chest"
class UseChestBehavior final : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 private:
    void Action() override;
};

/// "workbench"
class UseWorkbenchBehavior final : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 private:
    void Action() override;
};

/// "collection": a building project. A finished one opens no dialog.
class UseCollectionBehavior : public UseStructureBehaviorBase {
 public:
    using UseStructureBehaviorBase::UseStructureBehaviorBase;

 protected:
    void Action() override;
    void OpenCollection(CollectionStructureController& structure);
};

/// "dino_incubator_collection": the nest, whose dialog also opens when it is finished.
class UseDinoIncubatorCollectionBehavior final : public UseCollectionBehavior {
 public:
    using UseCollectionBehavior::UseCollectionBehavior;

 private:
    void Action() override;
};

/// "wall": one blow of a siege. A held button strikes again only while the character has a tool for it.
class UseWallBehavior final : public UseBehaviorBase {
 public:
    UseWallBehavior(GameManager& manager, BattleController& battleController, CharacterModel& characterModel);

 private:
    void Action() override;
    /// The first cell with a tool that breaks this grade, the equipment first; null when there is none.
    IInventoryCell* FindTool(const GradeDescription& grade) const;
};

}  // namespace game
