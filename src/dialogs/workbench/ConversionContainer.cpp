/*
 * Connects the workbench panel's widgets to the template's fields and works out which product to
 * preview. UpdateResultInfo looks at both cells, asks FindProduct for a matching recipe and lets
 * that single answer drive the tooltip, icon, hint and pointer target, so they agree with each
 * other. Init has to come before it, because it supplies the manager that the lookup dereferences.
 */
#include "dialogs/workbench/ConversionContainer.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "builder/model/workbench/IWorkbench.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/References.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

namespace game {
namespace {

/// That of the first recipe that takes the material; null when there is none.
const InventoryStackView* FindProduct(const GameManager& manager, const IWorkbench& workbench,
                                      const IInventoryStack& material) {
    // Recipes are tried in the order of the description: if two take the same material, the first
    // one decides the preview. Only the item's id is compared, not the amount, so a stack too
    // small for the recipe still shows its product.
    for (const auto& [id, period] : workbench.Description().Recipes()) {
        const IWorkbenchRecipeDescription& recipe = manager.References().WorkbenchRecipes()[id];
        if (recipe.Price().first == material.Id())
            return manager.References().InventoryStackViews().Find(recipe.RewardStack().first);
    }
    return nullptr;
}

}  // namespace

void ConversionInfoController::Read(Fields& fields) {
    fields.Need("icon", Container.ResultIcon);
    fields.Need("raycastTarget", Container.RaycastTarget);
    fields.Need("resultLabel", Container.ResultLabel);
}

void ConversionInfoController::Init(GameManager& manager, InventoryViewModel& viewModel) {
    _manager = &manager;
    InitTooltip(viewModel.ShowTooltip, 40);
}

void ConversionInfoController::UpdateResultInfo(const IInventoryCell& materialCell,
                                                const IInventoryCell& resultCell,
                                                const IWorkbench& workbench) {
    const InventoryStackView* product = nullptr;
    // The emptiness test also guards the dereference of the material's stack. A finished product
    // in the result cell suppresses the preview that would cover it.
    if (!materialCell.IsEmpty() && resultCell.IsEmpty())
        product = FindProduct(*_manager, workbench, *materialCell.Stack());
    SetTooltipItem(product);
    ShowSprite(*_manager, *Container.ResultIcon, product ? product->Sprite() : "");
    // The hint needs an empty result cell and no preview: it shows without material or when no
    // recipe takes the material, and hides once a product is previewed or lies in the cell.
    Container.ResultLabel->SetEnabled(resultCell.IsEmpty() && !product);
    // This component stays enabled: it must see the release of a press during which the product arrived.
    Container.RaycastTarget->SetEnabled(product != nullptr);
}

void ConversionContainer::Read(Fields& fields) {
    Root = Object();
    fields.Need("titleIcon", TitleIcon);
    fields.Need("titleLabel", TitleLabel);
    fields.Need("addWorkerButton", AddWorkerButton);
    fields.Need("recipesButton", RecipesButton);
    fields.Need("materialCell", MaterialCell);
    fields.Need("fuelCell", FuelCell);
    fields.Need("resultCell", ResultCell);
    fields.Need("materialLabel", MaterialLabel);
    fields.Need("fuelLabel", FuelLabel);
    fields.Need("preview", ConversionInfoController);
    fields.Need("progress", ProgressBarGo);
    fields.Need("progressBar", ProgressBar);
    fields.Need("timeLabel", ProgressBarAmountLabel);
    fields.Need("fuelBar", FuelBar);
    fields.Need("skipButtons", SkipButtonGo);
    fields.Need("skipButton", SkipButton);
    fields.Need("skipIcon", SkipIcon);
    fields.Need("skipAmountLabel", SkipAmountLabel);
    // The same field is read twice, once as the scene object that can be hidden and once as its
    // button; the template needs just one entry for both.
    fields.Need("skipAllButton", SkipAllButtonGo);
    fields.Need("skipAllButton", SkipAllButton);
    fields.Need("skipAllIcon", SkipAllIcon);
    fields.Need("skipAllAmountLabel", SkipAllAmountLabel);
}

}  // namespace game
