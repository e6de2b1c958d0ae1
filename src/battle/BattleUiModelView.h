#pragma once

#include "design/Namespace.h"
#include "platform/base/Selection.h"

namespace game {

/// `None` only until the scene's Init has chosen.
enum class UiState { None, Main, Builder };
enum class LocationState { None, AnyLocationState, HomeLocationState };

/// The UI state of a location scene. Owned by the BattleController.
struct BattleUiModelView {
    Selection<UiState> UiSelection;
    Selection<LocationState> LocationSelection;
};

}  // namespace game
