#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace platform {
class Image;
class RectTransform;
}  // namespace platform

namespace game {

class IWorkbenchRecipeDescription;

struct RecipeItemContainer {
    Handle<Image> Item1, ItemResult;
    Handle<Label> Item1Count, ItemResultName, ItemResultCount;
};

/// One row of the list: a material and its product. Disposing hides it.
class RecipeItemController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, const IWorkbenchRecipeDescription& recipe);
    void Dispose() override { Object()->SetActive(false); }

    RecipeItemContainer Container;
};

/// Lists what a workbench can make.
class ConversionRecipesDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    /// Before Show.
    void Setup(const std::vector<std::string>& recipeIds);

 private:
    void OnNativeReturn() override { OnBackgroundButtonClick(); }

    Handle<RectTransform> RootTransform;  // the panel, which grows with the rows below it
};

}  // namespace game
