#pragma once

#include "app/dialogs/DialogModelView.h"

namespace game {

/// What all scenes share of the state of the screen. The root owns it.
struct GameManagerModelView {
    DialogModelView DialogsModel;

    void Dispose() { DialogsModel.Dispose(); }
};

}  // namespace game
