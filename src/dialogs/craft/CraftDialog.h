#pragma once

#include "dialogs/craft/CraftViewModel.h"
#include "dialogs/frame/DialogFrame.h"

namespace platform {
class Group;
class Image;
}  // namespace platform

namespace game {

class DescriptionPanelController;
class LabelNotifyController;
class ResearchItemsController;

struct CraftDialogContainer {
    Handle<SceneObject> Root;
    Handle<Button> CloseButton;
    Handle<game::ResearchItemsController> ResearchItemsController;
    Handle<game::DescriptionPanelController> DescriptionPanelController;
    Handle<Group> ContentGroup, HeaderGroup;
    Handle<SceneObject> CraftProgressBarGo, CraftProgressBarTransform;
    Handle<Image> CraftBarImage;
    Handle<game::LabelNotifyController> LabelNotifyController;
};

/// The dialog "craft": the recipe list beside the description of the selected recipe. The optional parameter
/// "recipe_id" (std::string) opens it on that recipe.
///
/// The item is made at the press of the button; the progress bar that follows only paces the player.
class CraftDialog final : public DialogFrame {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;

    CraftDialogContainer Container;

 private:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;
    Button& CloseButton() const override;

    void OnNotify();
    void OnRecipeSelected();
    void OnCrafted(const RecipeDescription& recipe) { StartRoutine(AnimateCraft(&recipe)); }
    Routine AnimateCraft(const RecipeDescription* recipe);
    void SetBlocked(bool blocked);

    CraftViewModel _viewModel;
};

}  // namespace game
