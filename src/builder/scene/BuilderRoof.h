#pragma once

#include "builder/scene/grids/BuilderChunks.h"
#include "platform/base/Vector.h"

#include <map>
#include <string>

namespace game {

class BuilderGrid;

/// The roof over every enclosed room: one tile per foundation cell, merged into chunks and pitched into
/// hipped roofs. It follows the walls with at most one check running, so a burst of changes costs one more
/// check. Hidden at home, where the player wants to see into the rooms.
class BuilderRoof final : public Component {
 public:
    void Read(Fields& fields) override;
    void InitRoofChunks(const BuilderGrid& wallGrid, bool isHome);
    void DisposeRoof();
    void OnFrame() override;

    void UpdateRoof() { _updateRoofRequest = true; }
    void ShowRoof(bool show);
    bool IsShown() const { return _showRoof; }

 private:
    Routine UpdateRoofProcess();
    /// Keeps the tiles that stay. False when nothing changed.
    bool GenerateRoof(const std::vector<BuilderCellCoords>& cells);
    Routine RecombineRoof();
    bool IsRoofed(BuilderCellCoords node, int stepX, int stepZ) const;
    Vector3 PitchOffset(BuilderCellCoords node) const;

    std::shared_ptr<Material> RoofDefaultMaterial;
    std::string RoofPrefab;
    float _slope = 0;     // rise per unit
    int _slopeWidth = 0;  // units from the eaves at which a wide roof turns flat
    float _overhang = 0;
    const BuilderGrid* _wallGrid = nullptr;
    BuilderChunks _roofChunks;
    std::map<int, Handle<SceneObject>> _roof;  // the tiles, by the wall grid's key
    bool _updateRoofProcess = false, _updateRoofRequest = false;
    bool _showRoofMinimap = false, _showRoof = false;
};

}  // namespace game
