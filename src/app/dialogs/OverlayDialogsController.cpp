/*
 * Connects the dialogs found under this object to named slots and runs them as a set. Each slot
 * enters itself in _slots when constructed, so the loops here also cover slots added by a derived
 * class. OnCreate has to fill the slots before Init, and empty ones are skipped.
 */
#include "app/dialogs/OverlayDialogsController.h"

#include "app/dialogs/notices/OkNotifyDialog.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace game {

void OverlayDialogsController::OnCreate() {
    for (SceneObject* child : Object()->Children()) {
        auto* dialog = child->Find<ModalDialogController>();
        if (!dialog) continue;
        const auto slot = std::ranges::find(_slots, child->Name(), &OverlaySlotBase::Name);
        if (slot == _slots.end()) {
            LogError("the overlay set has no slot named \"" + child->Name() + "\"");
        } else {
            (*slot)->Dialog = dialog;
        }
    }
}

void OverlayDialogsController::Init(GameManager& manager, ISceneController* sceneController) {
    for (const OverlaySlotBase* slot : _slots) {
        if (slot->Dialog) slot->Dialog->InitInScene(manager, sceneController);
    }
    // These two notices cannot be dismissed by a tap beside the panel.
    for (OkNotifyDialog* notice : {ZombieAttackDialog.Get(), HumanAttackDialog.Get()}) {
        if (notice) notice->DisableBackgroundButton();
    }
}

void OverlayDialogsController::Dispose() {
    for (const OverlaySlotBase* slot : _slots) {
        if (slot->Dialog) slot->Dialog->Dispose();
    }
}

void OverlayDialogsController::HideAll() {
    for (const OverlaySlotBase* slot : _slots) {
        // Hide has no guard of its own and would replay the closing on a dialog that is already
        // closed.
        if (slot->Dialog && slot->Dialog->IsShow()) slot->Dialog->Hide();
    }
}

}  // namespace game
