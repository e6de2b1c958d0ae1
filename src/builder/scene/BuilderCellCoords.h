#pragma once

#include <optional>

namespace game {

/// A cell of a scene grid. Scene grids keep a border ring around the model's: scene cell = model cell + 1 for
/// foundations and furniture, + 2 for walls.
struct BuilderCellCoords {
    int X = 0, Z = 0;

    friend bool operator==(BuilderCellCoords, BuilderCellCoords) = default;
    friend BuilderCellCoords operator+(BuilderCellCoords a, BuilderCellCoords b) {
        return {a.X + b.X, a.Z + b.Z};
    }
};

using OptionalCell = std::optional<BuilderCellCoords>;

}  // namespace game
