#pragma once

namespace game {

/// The result of a foundation or wall check.
enum class ECheckBuilding {
    OK,
    ERROR_PRICE,        ///< cannot be paid; also, on purpose, an upgrade at the top grade
    ERROR_REQUIREMENT,  ///< the place does not allow it
    ERROR,              ///< nothing to upgrade
};

enum class ECheckPlaceFurnitureState {
    ERROR_LIMIT,
    ERROR_PRICE,
    ERROR_PLACE,  ///< leaves the grid, crosses a wall or overlaps another piece
    ERROR_FOUNDAMENT_LEVEL,
    ERROR_RRQUIREMENT,  ///< the build requirement fails
    OK,
};

enum class ECheckRemoveFurnitureState {
    ERROR_NO_FURNITURE,
    ERROR_NO_INVENTORY_PLACE,  ///< the remove requirement fails
    ERROR_NOT_PICKABLE,
    ERROR_WRONG_FURNITURE,  ///< the cell is not the origin of the piece
    ERROR_SOMETHING_INSIDE,
    OK,
};

}  // namespace game
