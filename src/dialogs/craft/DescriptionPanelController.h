/*
 * Declares the controller that ties the product texts, the cost list and the craft button to one
 * recipe selection.
 */
#pragma once

#include "dialogs/craft/CraftViewModel.h"
#include "dialogs/craft/ResourceCosts.h"

namespace platform {
class LocalizedLabel;
}

namespace game {

class DescriptionCraftButtonController;
class ISceneController;

struct DescriptionPanelContainer {
    Handle<Image> Icon;
    Handle<LocalizedLabel> TitleLocalize, TextLocalize;
    // Also supplies the container on which the price views are built.
    Handle<DescriptionResourceCostsController> ResourceCostsController;
    Handle<DescriptionCraftButtonController> CraftButtonController;
};

/// The right side of the craft dialog: the selected recipe's product, its ingredients and the craft button.
class DescriptionPanelController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, ISceneController& sceneController, CraftViewModel& viewModel);
    void Dispose() override;

    DescriptionPanelContainer Container;

 private:
    void OnRecipeSelected(const RecipeChannel&, const RecipeDescription* const& old,
                          const RecipeDescription* const& recipe);
    void OnTooltipRequested();
    void DestroyPriceView();

    GameManager* _manager = nullptr;
    // Taken from the scene's UI controller in Init; empty before that.
    Handle<TooltipController> _tooltip;
    // Written by the cost controller, which receives it in Init; an empty item asks for hiding.
    TooltipChannel _tooltipChannel;
    // Owned here and replaced with each new recipe; null when the factory has no view for its
    // price type.
    std::unique_ptr<IPriceView> _priceView;
};

}  // namespace game
