/*
 * Opens the workbench panel for the workbench passed as a parameter and leaves the showing to a
 * behaviour chosen by the kind of workbench. OnOpen creates and initialises that behaviour, and
 * OnClose disposes of it. The button handlers are bound once for the dialog's life and read
 * _workbench when clicked, so they act on the workbench opened last.
 */
#include "dialogs/workbench/ConversionDialog.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/workbench/ConversionContainer.h"
#include "dialogs/workbench/ConversionRecipesDialog.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"

namespace game {

void ConversionDialog::OnInit() {
    SetDialogId("conversion");
    const ConversionContainer& panel = *Ui().ConversionContainer;
    _whileAlive.Add<&ConversionDialog::OnRecipesClick>(panel.RecipesButton->Clicked, this);
    _whileAlive.Add<&ConversionDialog::OnAddWorkerClick>(panel.AddWorkerButton->Clicked, this);
}

SceneObject& ConversionDialog::Panel() const { return *Ui().ConversionContainer->Root; }

void ConversionDialog::OnOpen() {
    _workbench = GetParam<IWorkbench*>("workbench", nullptr);
    if (!_workbench) throw std::invalid_argument("the workbench dialog needs \"workbench\"");
    ConversionContainer& panel = *Ui().ConversionContainer;
    const InventoryStackView& item = ItemView(Manager(), _workbench->Description().Id());
    panel.TitleLabel->SetText(TextHelper::Translate(item.Name()));
    ShowSprite(Manager(), *panel.TitleIcon, item.Sprite());

    // The cast yields null for a workbench without fuel. That one result both hides the fuel cell
    // and picks the behaviour, so the fuel behaviour never runs with its cell hidden.
    auto* fuelWorkbench = dynamic_cast<FuelWorkbench*>(_workbench);
    panel.FuelCell->Container.Root->SetActive(fuelWorkbench != nullptr);
    if (fuelWorkbench) {
        _behaviour = MakeOwned<ConversionFuelBehaviour>(Manager(), ViewModel(), panel, *fuelWorkbench);
    } else {
        _behaviour = MakeOwned<ConversionRegularBehaviour>(Manager(), ViewModel(), panel, *_workbench);
    }
    _behaviour->Init();
}

void ConversionDialog::OnClose() {
    // Moving the pointer out empties the member, so closing without a behaviour does nothing; the
    // local owner destroys the object after Dispose has run.
    if (const auto behaviour = std::move(_behaviour)) behaviour->Dispose();
}

void ConversionDialog::OnRecipesClick() {
    std::vector<std::string> recipeIds;
    for (const auto& [id, period] : _workbench->Description().Recipes()) recipeIds.push_back(id);
    auto& dialog = *Manager().ModelView.DialogsModel.OverlayDialogs()->ConversionRecipesDialog;
    // The list is handed over before Show, so the overlay appears with this workbench's recipes.
    dialog.Setup(recipeIds);
    dialog.Show();
}

void ConversionDialog::OnAddWorkerClick() {
    Manager().ModelView.DialogsModel.OverlayDialogs()->AddWorkerDialog->Show();
}

}  // namespace game
