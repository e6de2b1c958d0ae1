/*
 * Answers which grade views a foundation or wall shows now and next, and when a wall can be used.
 * OnAttach stores the model as a gradeable building, and the other methods read it from there.
 */
#include "builder/scene/structures/BuildingStructureControllers.h"

#include "app/GameManager.h"
#include "app/save/LocationsManager.h"
#include "builder/model/GradeableBuilding.h"
#include "builder/model/StructureViews.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationModel.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "world/player/Player.h"

namespace game {

void BuildingStructureController::OnAttach() {
    _gradeableBuilding = &dynamic_cast<game::GradeableBuilding&>(*Building());
}

// Null has two meanings here: a draft without a model, or a building already at its top grade.
const StructureView* BuildingStructureController::GetNextStructureView() const {
    const GradeDescription* next = _gradeableBuilding ? _gradeableBuilding->NextGradeDescription() : nullptr;
    return next ? &Manager().References().GradesViews()[next->Id()] : nullptr;
}

const StructureView* BuildingStructureController::GetCurrentStructureView() const {
    if (!_gradeableBuilding) return nullptr;
    return &Manager().References().GradesViews()[_gradeableBuilding->CurrentGradeDescription().Id()];
}

// Replaces the inherited test for a model, so the null check on GradeableBuilding is what rules
// out drafts. With no current location the answer is no.
bool WallStructureController::CheckUse() const {
    const LocationModel* location = Manager().LocationsManager->Current();
    return location &&
           location->Description().Id() != Manager().Player()->GlobalMapMovement().HomeLocationId() &&
           GradeableBuilding() && GradeableBuilding()->Health() > 0;
}

// Targets the use collider instead of the container's general collider, which the base class would
// return.
Collider* WallStructureController::Collider() const { return Container->UseCollider.Get(); }

}  // namespace game
