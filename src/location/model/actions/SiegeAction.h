#pragma once

#include "location/model/actions/ToolActions.h"

namespace game {

class GradeableBuilding;
class IInventoryCell;
class IInventoryStack;

/// One blow against a wall. Cancelled when the tool leaves its cell before the blow.
class SiegeAction : public ToolAction {
 public:
    /// `cell` holds the tool.
    SiegeAction(CharacterModel& character, GradeableBuilding& building, std::unique_ptr<ITool> tool,
                IInventoryCell& cell);
    ~SiegeAction() override;

    /// At the blow, with whether the building is destroyed. Removing it is up to the handler.
    Event<bool, ITool&> OnDamaged;

    /// Null once it has been removed.
    GradeableBuilding* Building() const;

    void Init() override;
    void Update(double deltaTime) override;

 private:
    void Strike(GradeableBuilding& building);
    void OnToolCellChanged(IInventoryCell& cell, IInventoryStack& stack);
    void CallCompleted() override;
    void OnClear() override { Detach(); }
    void Detach();

    Handle<GradeableBuilding> _building;
    Handle<IInventoryCell> _cell;
    bool _damaged = false;
};

}  // namespace game
