/*
 * Offers the selected recipe for crafting, or shows a level message while its research requirement
 * is unmet. A new selection drops the watches on the former recipe and attaches fresh ones to the
 * price, the recipe's requirement and the research; their callbacks renew the cached checks and
 * decide which part is visible. A click renews the checks once more, then either reports the first
 * obstacle through the view model's Notify or makes the item and raises AnimateSelection. Init has
 * to come first, because the handlers use the manager and view model it stores.
 */
#include "dialogs/craft/DescriptionCraftButtonController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/random/Random.h"
#include "platform/base/text/FillText.h"
#include "platform/scene/Fields.h"
#include "platform/services/Localisation.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/requirements/ResourceRequirements.h"
#include "ui/TextHelper.h"
#include "world/player/Player.h"

namespace game {

void DescriptionCraftButtonController::Read(Fields& fields) {
    // One field fills three handles, so the object, its button and its image are reached through
    // the same scene entry.
    fields.Need("button", Container.RootGo);
    fields.Need("button", Container.Button);
    fields.Need("button", Container.ButtonImage);
    fields.Need("buttonLabel", Container.ButtonLabel);
    fields.Need("messagePanel", Container.MessagePanelGo);
    fields.Need("messageLabel", Container.MessageLabel);
}

void DescriptionCraftButtonController::Init(GameManager& manager, CraftViewModel& viewModel) {
    _manager = &manager;
    _viewModel = &viewModel;
    _subscriptions.Add<&DescriptionCraftButtonController::OnRecipeSelected>(
        viewModel.RecipeSelection.Selected, this);
    _subscriptions.Add<&DescriptionCraftButtonController::OnClick>(Container.Button->Clicked, this);
    _subscriptions.Add<&DescriptionCraftButtonController::UpdateMessage>(Localisation::Instance().Changed,
                                                                         this);
}

void DescriptionCraftButtonController::Dispose() {
    Detach();
    _subscriptions.Clear();
}

// Drops only what belongs to the current recipe. The selection, click and language subscriptions
// live in a separate list, because they must survive a change of recipe.
void DescriptionCraftButtonController::Detach() {
    _researchSubscriptions.Clear();
    _price.Detach();
    _requirement.Detach();
    _researchRequirement.Detach();
}

void DescriptionCraftButtonController::OnRecipeSelected() {
    const RecipeDescription* recipe = _viewModel->RecipeSelection.Item();
    // Stores the new recipe and compares it with the former one in one step, so selecting the same
    // recipe again keeps the existing watches. A recipe that differs must not be null, as it is
    // dereferenced below.
    if (std::exchange(_recipe, recipe) == recipe) return;
    Detach();

    Player& player = *_manager->Player();
    const RecipeViewDescription& view = _manager->References().RecipesView()[recipe->Id()];
    _research = &player.Researches().ResearchDictionary()[view.Research()];
    _price.Attach<&DescriptionCraftButtonController::UpdateChecks,
                  &DescriptionCraftButtonController::UpdateChecks>(player, recipe->Price(), this);
    _requirement.Attach<&DescriptionCraftButtonController::UpdateChecks,
                        &DescriptionCraftButtonController::UpdateChecks>(player, recipe->Requirement(), this);
    // Reads both watches, so it has to follow both Attach calls; UpdateLock below depends on the
    // research watch in the same way.
    UpdateChecks();

    _researchSubscriptions.Add<&DescriptionCraftButtonController::OnResearchChanged>(_research->OnBuy, this);
    _researchSubscriptions.Add<&DescriptionCraftButtonController::OnResearchChanged>(_research->OnClear,
                                                                                     this);
    _researchRequirement
        .Attach<&DescriptionCraftButtonController::UpdateLock, &DescriptionCraftButtonController::UpdateLock>(
            player, _research->Description().Requirement(), this);
    UpdateLock();
}

void DescriptionCraftButtonController::UpdateChecks() {
    _priceCheck = _price.Check();
    _requirementCheck = _requirement.Check();
    // Only the price disables the button. With a full bag it stays clickable, so that OnClick can
    // tell the player why nothing is made.
    Container.Button->SetInteractable(_priceCheck);
}

void DescriptionCraftButtonController::UpdateLock() {
    const bool isUnlocked = _researchRequirement.Check();
    Container.RootGo->SetActive(isUnlocked);
    Container.MessagePanelGo->SetActive(!isUnlocked);
    UpdateMessage();
}

void DescriptionCraftButtonController::UpdateMessage() {
    // The language can change before a recipe has been selected, when there is no research to
    // describe yet.
    if (!_research) return;
    if (const auto* level = dynamic_cast<const LevelRequirement*>(&_research->Description().Requirement()))
        Container.MessageLabel->SetText(
            FillText(TextHelper::Translate("ui_craft_panel_requirement"), level->Level()));
}

void DescriptionCraftButtonController::OnResearchChanged() {
    Container.RootGo->SetActive(_research->IsBought());
}

void DescriptionCraftButtonController::OnClick() {
    PlayClickSound(*_manager);
    UpdateChecks();  // the observers miss ingredients that leave the equipment, such as the quick slot
    const RecipeViewDescription& view = _manager->References().RecipesView()[_recipe->Id()];
    // The selected recipe stays open when it leaves the list.
    if (!view.Requirement().Check(_manager->Player()))
        return _viewModel->Notify.SetItem(TextHelper::Translate("craft_dialog_owned"));
    // The order of the checks decides which message wins: with a full bag and missing materials,
    // the player reads only about the bag.
    if (!_requirementCheck)
        return _viewModel->Notify.SetItem(TextHelper::Translate("ui_notify_inventory_is_full"));
    if (!_priceCheck)
        return _viewModel->Notify.SetItem(TextHelper::Translate("build_button_not_enough_materials"));

    _recipe->Make(_manager->Player());
    const auto& sounds = view.StackViewDescription().SoundCraftComplete();
    if (!sounds.empty()) _manager->SoundManager->PlaySound(Random::Shared().Pick(sounds));
    // Raised after Make, so listeners run when the item has already been made.
    _viewModel->AnimateSelection.Raise(*_recipe);
}

}  // namespace game
