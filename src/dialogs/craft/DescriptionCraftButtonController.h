#pragma once

#include "dialogs/craft/CraftViewModel.h"
#include "dialogs/craft/RuleWatch.h"
#include "ui/ControllerBase.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace game {

class GameManager;
class Research;

struct DescriptionCraftButtonContainer {
    Handle<SceneObject> RootGo;
    Handle<platform::Button> Button;
    Handle<Image> ButtonImage;
    Handle<Label> ButtonLabel, MessageLabel;
    Handle<SceneObject> MessagePanelGo;
};

/// Crafts the selected recipe. The button is interactable while the ingredients are there, and gives way to
/// the level message while the recipe's research is out of reach.
class DescriptionCraftButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, CraftViewModel& viewModel);
    void Dispose() override;

    DescriptionCraftButtonContainer Container;

 private:
    void OnRecipeSelected();
    void Detach();
    void UpdateChecks();
    void UpdateLock();
    void UpdateMessage();
    void OnResearchChanged();
    void OnClick();

    GameManager* _manager = nullptr;
    CraftViewModel* _viewModel = nullptr;
    const RecipeDescription* _recipe = nullptr;
    Research* _research = nullptr;
    PriceWatch _price;
    RequirementWatch _requirement, _researchRequirement;
    bool _priceCheck = false;
    bool _requirementCheck = false;  // the product fits into the bag
    Subscriptions _subscriptions, _researchSubscriptions;
};

}  // namespace game
