/*
 * Fills the description side of the dialog whenever another recipe is selected: sprite, name, text
 * and a price view built for the recipe's kind of price. The craft button is a child controller
 * that listens to the same view model by itself. Tooltip requests from the cost controller come
 * back through a private channel and are passed on to the scene's tooltip.
 */
#include "dialogs/craft/DescriptionPanelController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "design/References.h"
#include "dialogs/craft/DescriptionCraftButtonController.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/LocalizedLabel.h"

namespace game {

void DescriptionPanelController::Read(Fields& fields) {
    fields.Need("icon", Container.Icon);
    fields.Need("title", Container.TitleLocalize);
    fields.Need("text", Container.TextLocalize);
    fields.Need("costs", Container.ResourceCostsController);
    fields.Need("craftButton", Container.CraftButtonController);
}

void DescriptionPanelController::Init(GameManager& manager, ISceneController& sceneController,
                                      CraftViewModel& viewModel) {
    _manager = &manager;
    _tooltip = sceneController.UiController()->Tooltip();
    _subscriptions.Add<&DescriptionPanelController::OnRecipeSelected>(viewModel.RecipeSelection.Selected,
                                                                      this);
    _subscriptions.Add<&DescriptionPanelController::OnTooltipRequested>(_tooltipChannel.Selected, this);
    Container.ResourceCostsController->Init(manager, _tooltipChannel);
    Container.CraftButtonController->Init(manager, viewModel);
}

void DescriptionPanelController::Dispose() {
    // The price view was built on the cost controller's container, so it goes before that
    // controller is disposed.
    DestroyPriceView();
    // The tooltip comes from the scene's UI controller and not from this panel, so an open one has
    // to be hidden here. The handle is empty if Init never ran.
    if (_tooltip) _tooltip->Hide();
    _subscriptions.Clear();
    Container.ResourceCostsController->Dispose();
    Container.CraftButtonController->Dispose();
}

void DescriptionPanelController::OnRecipeSelected(const RecipeChannel&, const RecipeDescription* const& old,
                                                  const RecipeDescription* const& recipe) {
    if (recipe == old) return;
    const InventoryStackView& item =
        _manager->References().RecipesView()[recipe->Id()].StackViewDescription();
    ShowSprite(*_manager, *Container.Icon, item.Sprite());
    Container.TitleLocalize->SetTerm(item.Name());
    Container.TextLocalize->SetTerm(item.FullDescription());

    // Comes before the factory check, so a price type without a registered view leaves no view
    // rather than the costs of the former recipe.
    DestroyPriceView();
    const IPrice& price = recipe->Price();
    const FactoryBuilder& factory = FactoryManager::Factory();
    if (!factory.Contains<IPriceView>(price.Type())) return;
    _priceView = factory.Build<IPriceView>(price.Type(), *_manager->Player(), price,
                                           Container.ResourceCostsController->Container);
    _priceView->Init();
}

void DescriptionPanelController::DestroyPriceView() {
    // Moving the pointer out empties the member before Destroy runs, and the local owner then
    // deletes the view. With no view this does nothing, so it can be called repeatedly.
    if (const auto view = std::move(_priceView)) view->Destroy();
}

void DescriptionPanelController::OnTooltipRequested() {
    if (const auto& request = _tooltipChannel.Item()) {
        _tooltip->Show(*request);
    } else {
        // An empty request ends the tooltip through HideOnceRead, while Dispose uses the plain
        // Hide.
        _tooltip->HideOnceRead();
    }
}

}  // namespace game
