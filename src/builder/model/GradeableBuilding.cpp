/*
 * Keeps the health of a foundation or wall in step with its grade, writes only the grade to the
 * save, and raises Changed after either is modified.
 */
#include "builder/model/GradeableBuilding.h"

#include <algorithm>

namespace game {

// The health is read through _description and _grade, so both must stay declared before _health.
GradeableBuilding::GradeableBuilding(const std::string& id, const IGradeableBuildingDescription& description,
                                     const NodePtr& save)
    : Building(id, save),
      _description(description),
      _grade(_rawData, "grade", RawNodeExtension::GetInt(save, "grade", 0)),
      _health(CurrentGradeDescription().Health()) {}

const GradeDescription* GradeableBuilding::NextGradeDescription() const {
    return _grade + 1 < std::ssize(_description.Grades()) ? &_description.GradeAt(_grade + 1) : nullptr;
}

void GradeableBuilding::SetGrade(int gradeIndex) {
    // GradeAt comes first because it throws for a bad index, before the health, the grade or the
    // save has changed.
    _health = _description.GradeAt(gradeIndex).Health();
    _grade = gradeIndex;
    Changed.Raise(*this);
}

void GradeableBuilding::DamageBuilding(int amount) {
    _health = std::max(_health - amount, 0);
    Changed.Raise(*this);
}

}  // namespace game
