/*
 * Looks up the recipe that belongs to the research set beforehand, shows its icon and starts a
 * timer that hides the dialog. A confirmation passes the recipe's id on to the craft dialog.
 */
#include "dialogs/craft/RewardNotifyDialogContoller.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"

namespace game {

void RewardNotifyDialogContoller::Read(Fields& fields) {
    ModalDialogController::Read(fields);
    fields.Need("icon", Icon);
}

void RewardNotifyDialogContoller::OnShow() {
    // A research without a recipe thus leaves an empty id instead of the one from the previous
    // showing.
    _recipeId.clear();
    for (const auto& [id, view] : Manager().References().RecipesView()) {
        if (view->Research() != _researchId) continue;
        _recipeId = id;
        ShowSprite(Manager(), *Icon, view->StackViewDescription().Sprite());
        break;
    }
    // Kept so that hiding can stop the wait; a leftover timer would cut the next showing short.
    _autoHide = StartRoutine(AutoHide());
}

Routine RewardNotifyDialogContoller::AutoHide() {
    co_await Seconds{3};
    Hide();
}

void RewardNotifyDialogContoller::OnConfirmButtonClick() {
    ModalDialogController::OnConfirmButtonClick();
    Manager().ModelView.DialogsModel.Selection.SetItem(DialogParams{"craft", {{"recipe_id", _recipeId}}});
}

}  // namespace game
