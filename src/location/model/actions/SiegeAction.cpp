/*
 * Plays one blow against a building over a number of updates. Init scales the times and subscribes
 * to the tool's cell; Update holds the character still, strikes once the wind-up is over and
 * completes after the recovery. The flag _damaged separates the two phases: before it is set a
 * change in the cell cancels the action, afterwards the recovery runs on.
 */
#include "location/model/actions/SiegeAction.h"

#include "actors/CharacterModel.h"
#include "builder/model/GradeDescription.h"
#include "builder/model/GradeableBuilding.h"
#include "inventory/IInventoryCell.h"
#include "inventory/tools/Tool.h"
#include "inventory/tools/ToolDescription.h"

namespace game {

SiegeAction::SiegeAction(CharacterModel& character, GradeableBuilding& building, std::unique_ptr<ITool> tool,
                         IInventoryCell& cell)
    : ToolAction("siege", character, std::move(tool)), _building(&building), _cell(&cell) {}

SiegeAction::~SiegeAction() = default;

GradeableBuilding* SiegeAction::Building() const { return _building.Get(); }

void SiegeAction::Init() {
    ScaleTimes();
    _cell->StackAdded.Add<&SiegeAction::OnToolCellChanged>(this);
    _cell->StackRemoved.Add<&SiegeAction::OnToolCellChanged>(this);
}

void SiegeAction::Update(double deltaTime) {
    _elapsedTime += deltaTime;
    Character().ChangeSpeed(0);
    if (_elapsedTime >= _gatherStartSpeed && !_damaged) {
        if (!_building) return Cancel();
        // The recovery counts from zero, so time past the impact is not carried over. The flag is
        // set before Strike: if using the tool changes its cell, the handler must not cancel a
        // blow that is landing.
        _elapsedTime = 0;
        _damaged = true;
        Strike(*_building);
    }
    if (_damaged && _elapsedTime >= _gatherEndingSpeed) CallCompleted();
}

// The wear on the tool comes from the list of the building's current grade, the damage from the
// tool itself. Health is read after the damage, and a value below 1 counts as destroyed.
void SiegeAction::Strike(GradeableBuilding& building) {
    const ToolDescription& tool = _tool->Description();
    const GradeDescription& grade = building.CurrentGradeDescription();
    const auto wear =
        std::ranges::find(grade.DestructTools(), tool.Id(), &std::pair<std::string, int>::first);
    if (wear == grade.DestructTools().end()) {
        Cancel();
        throw std::invalid_argument("the grade \"" + grade.Id() + "\" does not list the tool \"" + tool.Id() +
                                    "\"");
    }
    building.DamageBuilding(tool.ToolDamage());
    _tool->Use(Character(), wear->second);
    OnDamaged.Raise(building.Health() < 1, *_tool);
}

void SiegeAction::OnToolCellChanged(IInventoryCell&, IInventoryStack&) {
    if (!_damaged) Cancel();
}

void SiegeAction::CallCompleted() {
    ToolAction::CallCompleted();
    Detach();
}

void SiegeAction::Detach() {
    // The cell may be gone before the action; then there is nothing to unsubscribe from.
    if (!_cell) return;
    _cell->StackAdded.Remove<&SiegeAction::OnToolCellChanged>(this);
    _cell->StackRemoved.Remove<&SiegeAction::OnToolCellChanged>(this);
}

}  // namespace game
