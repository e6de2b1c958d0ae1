#include "builder/scene/structures/WorkbenchStructureController.h"

#include "app/AudioViews.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "design/References.h"
#include "platform/base/random/Random.h"

#include <vector>

namespace game {

IWorkbench& WorkbenchStructureController::Workbench() const { return _workbenchFurniture->Workbench(); }

void WorkbenchStructureController::OnAttach() {
    _workbenchFurniture = &dynamic_cast<WorkbenchFurnitureBuilding&>(*Building());
    Resume();
    _subscriptions.Add<&WorkbenchStructureController::WorkbenchOnStarted>(Workbench().Started, this);
    _subscriptions.Add<&WorkbenchStructureController::WorkbenchOnStoped>(Workbench().Stoped, this);
}

void WorkbenchStructureController::Dispose() {
    StopRoutines();
    UsableStructure::Dispose();
}

void WorkbenchStructureController::Resume() {
    Workbench().Update();
    IsBusy() ? StartFx() : StopFx();
}

bool WorkbenchStructureController::IsBusy() const { return Workbench().Working(); }

void WorkbenchStructureController::WorkbenchOnStoped() {
    if (!IsBusy()) StopFx();
}

void WorkbenchStructureController::StartFx() {
    _effects.SetWorking(*Container, true);
    if (_updateRoutine.IsDone()) _updateRoutine = StartRoutine(UpdateWorkbench());
}

void WorkbenchStructureController::StopFx() {
    _effects.SetWorking(*Container, false);
    std::exchange(_updateRoutine, {}).Stop();
}

/// Waits first: whatever starts the work has just updated the model.
Routine WorkbenchStructureController::UpdateWorkbench() {
    for (;;) {
        co_await Seconds{1};
        Workbench().Update();
        OnUpdateWorkbench();
    }
}

/// A working bench has no fuel for a moment: right after the start, and between two fuel items.
bool FuelWorkbenchStructureController::IsBusy() const {
    const auto& workbench = dynamic_cast<const FuelWorkbench&>(Workbench());
    return workbench.Fuel() > 0 || workbench.Working();
}

void FuelWorkbenchStructureController::StartFx() {
    WorkbenchStructureController::StartFx();
    if (_fireRoutine.IsDone()) _fireRoutine = StartRoutine(FireSoundPlay());
}

void FuelWorkbenchStructureController::StopFx() {
    WorkbenchStructureController::StopFx();
    _fireRoutine.Stop();
}

Routine FuelWorkbenchStructureController::FireSoundPlay() {
    std::vector<std::string_view> takes{"sounds_other_fire"};
    // The others vary it, and design data need not have them.
    for (const std::string_view take :
         {"sounds_other_fire_2", "sounds_other_fire_3", "sounds_other_fire_4"}) {
        if (Manager().References().AudioViews().Contains(take)) takes.push_back(take);
    }
    // Not the shared stream: a fire must not change how a seeded fight goes.
    static Random random(0);
    for (size_t take = 0;;) {
        // Never the same take twice in a row, or a fire would be heard to repeat itself.
        take = (take + static_cast<size_t>(random.Int(1, std::ssize(takes)))) % takes.size();
        Manager().SoundManager->PlaySound(takes[take], Object(), true, false);
        co_await Seconds{Manager().References().AudioViews()[takes[take]].Length()};
    }
}

}  // namespace game
