#pragma once

#include "dialogs/frame/DialogFrame.h"
#include "dialogs/frame/InventoryUiController.h"
#include "dialogs/grid/InventoryButtonsHandler.h"
#include "platform/base/Owned.h"

namespace game {

/// Base of the dialogs that show the player's bag on the left and a panel of their own on the right. They
/// share one InventoryUiController, so an item can be dragged between any of its panels.
class InventoryDialog : public DialogFrame {
 public:
    void Read(Fields& fields) override;

 protected:
    virtual SceneObject& Panel() const = 0;
    /// Fills the panel, which is visible by now.
    virtual void OnOpen() = 0;
    /// Releases what OnOpen bound. `_whileShown` is cleared afterwards.
    virtual void OnClose() = 0;
    /// Called after OnOpen. By default without loot and double tap.
    virtual Owned<InventoryButtonsHandler> CreateButtonsHandler();

    const InventoryUiContainer& Ui() const { return InventoryUiController->Container; }
    InventoryViewModel& ViewModel() const { return InventoryUiController->InventoryViewModel(); }

    Handle<game::InventoryUiController> InventoryUiController;

 private:
    Button& CloseButton() const final { return *Ui().CloseButton; }
    void OnShow() final;
    void OnHide() final;
    void SetVisible(bool visible) const;

    Owned<InventoryButtonsHandler> _buttonsHandler;
};

}  // namespace game
