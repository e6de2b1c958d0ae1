#pragma once

#include "builder/scene/structures/BuilderStructureControllerBase.h"

namespace game {

class GradeableBuilding;

/// A foundation, and the base of a wall.
class BuildingStructureController : public BuilderStructureControllerBase {
 public:
    /// Null on a draft.
    game::GradeableBuilding* GradeableBuilding() const { return _gradeableBuilding.Get(); }
    const game::StructureView* GetNextStructureView() const override;
    const game::StructureView* GetCurrentStructureView() const override;

 protected:
    void OnAttach() override;

 private:
    Handle<game::GradeableBuilding> _gradeableBuilding;
};

/// A wall or doorway. Using it means besieging it, which is possible only away from home and while it stands.
class WallStructureController final : public UsableStructure<BuildingStructureController> {
 public:
    WallStructureController() : UsableStructure("wall") {}
    bool CheckUse() const override;
    platform::Collider* Collider() const override;
};

}  // namespace game
