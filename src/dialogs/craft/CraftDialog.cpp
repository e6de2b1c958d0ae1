/*
 * Joins the recipe list and the description panel through a shared view model, and shows the
 * progress of a craft. A selected recipe clears the last notice, and a new notice in the model
 * goes to the fading label. AnimateCraft blocks the content, fills the bar, posts the notice and
 * unblocks. OnShow resets the blocked state and may jump to a recipe given as a parameter.
 */
#include "dialogs/craft/CraftDialog.h"

#include "app/GameManager.h"
#include "design/References.h"
#include "dialogs/common/LabelNotifyController.h"
#include "dialogs/craft/DescriptionCraftButtonController.h"
#include "dialogs/craft/DescriptionPanelController.h"
#include "dialogs/craft/ResearchItemsController.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/TextHelper.h"
#include "ui/extensions/UiExtension.h"

namespace game {

void CraftDialog::Read(Fields& fields) {
    fields.Need("root", Container.Root);
    fields.Need("closeButton", Container.CloseButton);
    fields.Need("list", Container.ResearchItemsController);
    fields.Need("description", Container.DescriptionPanelController);
    fields.Need("contentGroup", Container.ContentGroup);
    fields.Need("headerGroup", Container.HeaderGroup);
    fields.Need("progressBar", Container.CraftProgressBarGo);
    // The same entry fills two handles, so both belong to one object.
    fields.Need("progressBar", Container.CraftProgressBarTransform);
    fields.Need("progressFill", Container.CraftBarImage);
    fields.Need("notify", Container.LabelNotifyController);
}

Button& CraftDialog::CloseButton() const { return *Container.CloseButton; }

void CraftDialog::OnInit() {
    SetDialogId("craft");
    // The panel first, so that it sees the list select its first recipe.
    Container.DescriptionPanelController->Init(Manager(), Scene(), _viewModel);
    Container.ResearchItemsController->Init(Manager(), _viewModel);
    _whileAlive.Add<&CraftDialog::OnCrafted>(_viewModel.AnimateSelection, this);
    _whileAlive.Add<&CraftDialog::OnNotify>(_viewModel.Notify.Selected, this);
    _whileAlive.Add<&CraftDialog::OnRecipeSelected>(_viewModel.RecipeSelection.Selected, this);
}

void CraftDialog::Dispose() {
    DialogFrame::Dispose();
    Container.LabelNotifyController->Dispose();
    Container.ResearchItemsController->Dispose();
    Container.DescriptionPanelController->Dispose();
}

void CraftDialog::OnShow() {
    DialogFrame::OnShow();
    // Each showing starts unblocked, whatever state the last craft animation left behind.
    SetBlocked(false);
    Container.Root->SetActive(true);
    Container.ResearchItemsController->Refresh();

    // Comes before the parameter is handled, so that a requested recipe has the last word on the
    // scroll position.
    Container.ResearchItemsController->ScrollToNews();

    const auto recipeId = GetParam<std::string>("recipe_id", "");
    // With no recipe requested, the current selection is set again rather than replaced.
    if (recipeId.empty()) return _viewModel.RecipeSelection.SetItem(_viewModel.RecipeSelection.Item());
    const RecipeDescription& recipe = Manager().References().Recipes()[recipeId];
    // Selecting also runs OnRecipeSelected, where the selection is announced, and so clears a
    // notice left from before.
    _viewModel.RecipeSelection.SetItem(&recipe);
    Container.ResearchItemsController->SetScrollPosition(recipe);
}

void CraftDialog::OnHide() {
    DialogFrame::OnHide();
    Container.Root->SetActive(false);
}

void CraftDialog::OnNotify() { Container.LabelNotifyController->Show(_viewModel.Notify.Item()); }

/// The last notice spoke of another recipe.
void CraftDialog::OnRecipeSelected() { Container.LabelNotifyController->Dispose(); }

Routine CraftDialog::AnimateCraft(const RecipeDescription* recipe) {
    // Blocked before the first wait, so the content takes no input from the first frame of the
    // animation on.
    SetBlocked(true);
    for (float fill = 0; fill < 1;) {  // one second
        // Advances by the frame's duration, so the length does not depend on the frame rate.
        // Frames of 0.25 s fill the bar in four steps; with 0.3 s the fourth step passes 1.2 and
        // ends the loop.
        fill += static_cast<float>(Time().delta);
        Container.CraftBarImage->SetFillAmount(fill);
        co_await EndOfFrame{};
    }
    // The view holds a text key, so the name is translated before it goes into the translated
    // sentence.
    const std::string& name =
        Manager().References().RecipesView()[recipe->Id()].StackViewDescription().Name();
    // Posted after the bar is full; the model's Notify selection brings it to the label through
    // OnNotify.
    _viewModel.Notify.SetItem(
        FillText(TextHelper::Translate("craft_dialog_item_added"), TextHelper::Translate(name)));
    SetBlocked(false);
}

// Swaps the craft button's picture and label for the progress bar and dims the icon to half. Input
// is stopped by the content group, not by the button, so the whole group is locked. Calling it
// twice with the same state changes nothing further.
void CraftDialog::SetBlocked(bool blocked) {
    const DescriptionPanelContainer& panel = Container.DescriptionPanelController->Container;
    UiExtension::SetAlpha(*panel.Icon, blocked ? 0.5f : 1);
    panel.CraftButtonController->Container.ButtonImage->SetEnabled(!blocked);
    panel.CraftButtonController->Container.ButtonLabel->SetEnabled(!blocked);
    Container.CraftProgressBarGo->SetActive(blocked);
    Container.ContentGroup->SetInteractable(!blocked);
}

}  // namespace game
