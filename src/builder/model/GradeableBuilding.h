#pragma once

#include "builder/model/Building.h"
#include "builder/model/GradeDescription.h"
#include "platform/base/Event.h"

namespace game {

/// A foundation or a wall. Saved as {"x", "y", "grade"}.
class GradeableBuilding : public Building {
 public:
    GradeableBuilding(const std::string& id, const IGradeableBuildingDescription& description,
                      const NodePtr& save);

    const IGradeableBuildingDescription& Description() const { return _description; }
    int GradeIndex() const { return _grade; }
    const GradeDescription& CurrentGradeDescription() const { return _description.GradeAt(_grade); }
    /// Null at the top grade.
    const GradeDescription* NextGradeDescription() const;
    /// Not saved, on purpose: a loaded building has the full health of its grade.
    int Health() const { return _health; }

    /// One grade up. Like SetGrade it restores full health, and throws for a grade that does not exist.
    void Grade() { SetGrade(_grade + 1); }
    void SetGrade(int gradeIndex);
    /// Stops at 0 and removes nothing.
    void DamageBuilding(int amount);

    Event<GradeableBuilding&> Changed;

 private:
    const IGradeableBuildingDescription& _description;
    Saved<int> _grade;
    int _health;
};

}  // namespace game
