#pragma once

#include "dialogs/common/ItemTooltipSource.h"

namespace platform {
class Button;
class Graphic;
class Image;
}  // namespace platform

namespace game {

class GameManager;
class IInventoryCell;
class IWorkbench;
class InventoryCellController;
class InventoryViewModel;

struct ConversionInfoContainer {
    Handle<Image> ResultIcon;
    Handle<Graphic> RaycastTarget;
    Handle<Label> ResultLabel;  ///< the hint of an empty result cell without a preview
};

/// Previews, over the empty result cell, the product that the material will give.
class ConversionInfoController final : public ItemTooltipSource {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, InventoryViewModel& viewModel);
    void UpdateResultInfo(const IInventoryCell& materialCell, const IInventoryCell& resultCell,
                          const IWorkbench& workbench);

    ConversionInfoContainer Container;

 private:
    GameManager* _manager = nullptr;
};

/// The parts of the workbench panel (template "inventory/WorkbenchPanel").
class ConversionContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<SceneObject> Root;
    Handle<Image> TitleIcon;
    Handle<Label> TitleLabel;
    Handle<Button> AddWorkerButton, RecipesButton;

    Handle<InventoryCellController> MaterialCell, FuelCell, ResultCell;
    Handle<Label> MaterialLabel, FuelLabel;  ///< hints of the empty cells
    Handle<game::ConversionInfoController> ConversionInfoController;

    Handle<SceneObject> ProgressBarGo;
    Handle<Image> ProgressBar, FuelBar;
    Handle<Label> ProgressBarAmountLabel;  ///< the time left

    Handle<SceneObject> SkipButtonGo;  ///< holds both skip buttons
    Handle<SceneObject> SkipAllButtonGo;
    Handle<Button> SkipButton, SkipAllButton;
    Handle<Image> SkipIcon, SkipAllIcon;
    Handle<Label> SkipAmountLabel, SkipAllAmountLabel;
};

}  // namespace game
