#pragma once

#include "app/dialogs/DialogModelView.h"

namespace game {

/// UI state shared by all scenes. Owned by GameManager.
struct GameManagerModelView {
    DialogModelView DialogsModel;

    void Dispose() { DialogsModel.Dispose(); }
};

}  // namespace game
