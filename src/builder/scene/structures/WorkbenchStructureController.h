#pragma once

#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/WorkEffects.h"

namespace game {

class IWorkbench;
class WorkbenchFurnitureBuilding;

/// A workbench. While it works this plays its effects and updates the model once a second; nothing else ticks
/// a workbench.
class WorkbenchStructureController : public UsableStructure<> {
 public:
    WorkbenchStructureController() : UsableStructure("workbench") {}
    void Read(Fields& fields) override { _effects.Read(fields); }
    void Dispose() override;

    /// Null on a draft.
    WorkbenchFurnitureBuilding* WorkbenchFurniture() const { return _workbenchFurniture.Get(); }

 protected:
    IWorkbench& Workbench() const;
    void OnAttach() override;
    void OnShownAgain() override { Resume(); }
    /// Whether the effects and the updates should run.
    virtual bool IsBusy() const;
    virtual void StartFx();
    virtual void StopFx();

 private:
    /// Catches up on the time in which nothing updated the model, then shows its state.
    void Resume();
    void WorkbenchOnStarted() { StartFx(); }
    /// A fire outlasts the work, so this stops the effects only once the bench is idle.
    void WorkbenchOnStoped();
    /// After each periodic update, since fuel runs out without an event.
    void OnUpdateWorkbench() { WorkbenchOnStoped(); }
    Routine UpdateWorkbench();

    WorkbenchStructureContainer _effects;
    Handle<WorkbenchFurnitureBuilding> _workbenchFurniture;
    RoutineHandle _updateRoutine;
};

/// Its fire burns and crackles until the fuel is used up, even when there is nothing left to produce.
class FuelWorkbenchStructureController final : public WorkbenchStructureController {
 private:
    bool IsBusy() const override;
    void StartFx() override;
    void StopFx() override;
    Routine FireSoundPlay();

    RoutineHandle _fireRoutine;
};

}  // namespace game
