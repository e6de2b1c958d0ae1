#pragma once

#include "dialogs/frame/InventoryDialog.h"
#include "dialogs/workbench/ConversionBehaviours.h"

namespace game {

/// The dialog "conversion": what goes into a workbench, what comes out, and when. Its parameter is
/// "workbench" (IWorkbench*).
class ConversionDialog final : public InventoryDialog {
 private:
    void OnInit() override;
    SceneObject& Panel() const override;
    void OnOpen() override;
    void OnClose() override;

    void OnRecipesClick();
    void OnAddWorkerClick();

    IWorkbench* _workbench = nullptr;
    Owned<ConversionBehaviourBase> _behaviour;
};

}  // namespace game
