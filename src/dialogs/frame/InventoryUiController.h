#pragma once

#include "dialogs/common/ButtonContainer.h"
#include "ui/ControllerBase.h"

#include <memory>

namespace platform {
class Image;
class ScrollList;
}  // namespace platform

namespace game {

class CollectionContainer;
class ConversionContainer;
class CurrencyController;
class DragAndDropCellController;
class ExperienceInventoryController;
class GameManager;
class ISceneController;
class InventorySlotsController;
class InventoryViewModel;
class ItemDetailsController;
class LabelNotifyController;
class StatsContainer;
class TagInventoryCell;
class TooltipController;
class TradeContainer;
class TransportPanelContainer;

struct InventoryUiContainer {
    void Read(Fields& fields);

    Handle<SceneObject> InventoryUiGo;
    Handle<InventorySlotsController> BackpackSlotsController, EquipSlotsController;
    Handle<game::StatsContainer> StatsContainer;
    Handle<Button> CloseButton;
    ButtonContainer DeleteButton, SplitButton, UseButton;
    Handle<game::LabelNotifyController> LabelNotifyController;
    Handle<ItemDetailsController> ItemDetails;
    Handle<game::DragAndDropCellController> DragAndDropCellController;
    Handle<game::CurrencyController> CurrencyController;
    Handle<ExperienceInventoryController> ExperienceController;

    // Only in a location.
    Handle<InventorySlotsController> LootSlotsController;
    Handle<ScrollList> LootScroll;
    Handle<Image> LootTitleIcon;
    Handle<Label> LootTitleLabel;
    ButtonContainer TakeAllButton, ChestPaintButton;
    Handle<game::ConversionContainer> ConversionContainer;
    Handle<game::CollectionContainer> CollectionContainer, DinoIncubatorContainer;
    Handle<game::TradeContainer> TradeContainer;
    Handle<TransportPanelContainer> TransportContainer;
};

/// What the inventory dialogs of a scene share: the view model, the bag and equipment panels bound to the
/// player's character, the header and the item tooltips. The scene's HUD root initialises it before the
/// dialogs.
class InventoryUiController final : public ControllerBase {
 public:
    InventoryUiController();
    ~InventoryUiController() override;

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, ISceneController& sceneController);
    /// May be called twice: on the player's death and with the scene.
    void Dispose() override;

    game::InventoryViewModel& InventoryViewModel() const { return *_viewModel; }
    TagInventoryCell& GetWeaponCell() const;
    void HideTooltip();

    InventoryUiContainer Container;

 private:
    void OnShowInventoryCellTooltip();
    void OnShowTooltip();

    GameManager* _manager = nullptr;
    ISceneController* _sceneController = nullptr;
    Handle<TooltipController> _tooltip;
    std::unique_ptr<game::InventoryViewModel> _viewModel;
};

}  // namespace game
