/*
 * Fills the workbench's recipe list from recipe ids. The two Read functions bind the handles,
 * which Setup and Init then dereference, so reading must come first. Setup fits the panel to the
 * recipes, then hands each used row its recipe and hides the others.
 */
#include "dialogs/workbench/ConversionRecipesDialog.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/References.h"
#include "dialogs/common/Repeater.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"

namespace game {

void RecipeItemController::Read(Fields& fields) {
    fields.Need("material", Container.Item1);
    fields.Need("materialCount", Container.Item1Count);
    fields.Need("result", Container.ItemResult);
    fields.Need("resultName", Container.ItemResultName);
    fields.Need("resultCount", Container.ItemResultCount);
}

void RecipeItemController::Init(GameManager& manager, const IWorkbenchRecipeDescription& recipe) {
    // Undoes the hiding by an earlier Dispose, so a row can be used again.
    Object()->SetActive(true);
    ShowItemIcon(manager, *Container.Item1, recipe.Price().first);
    Container.Item1Count->SetText(std::to_string(recipe.Price().second));
    const InventoryStackView& result = ItemView(manager, recipe.RewardStack().first);
    ShowSprite(manager, *Container.ItemResult, result.Sprite());
    Container.ItemResultName->SetText(TextHelper::Translate(result.Name()));
    Container.ItemResultCount->SetText(std::to_string(recipe.RewardStack().second));
}

void ConversionRecipesDialog::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("panel", RootTransform);
}

void ConversionRecipesDialog::Setup(const std::vector<std::string>& recipeIds) {
    constexpr float RowHeight = 88, FrameHeight = 150;
    const auto rows = ViewsBelow<RecipeItemController>(*RootTransform->Object());
    const size_t count = ClampToViews(recipeIds.size(), rows.size(), "workbench recipes");
    // The width stays as it was. Three recipes give a height of 3 * 88 + 150 = 414, and an empty
    // list leaves the bare frame of 150.
    RootTransform->SetSize({RootTransform->Size().x, float(count) * RowHeight + FrameHeight});
    // Runs over every row, not just the first `count`, because the surplus rows must be hidden
    // too.
    for (size_t i = 0; i < rows.size(); ++i) {
        if (i < count) {
            rows[i]->Init(Manager(), Manager().References().WorkbenchRecipes()[recipeIds[i]]);
        } else {
            rows[i]->Dispose();
        }
    }
}

}  // namespace game
