#include "dialogs/RegisterDialogs.h"

#include "design/Factory.h"
#include "dialogs/character/AmountLabels.h"
#include "dialogs/character/RenameDialogController.h"
#include "dialogs/character/StatsContainer.h"
#include "dialogs/character/StatsDialog.h"
#include "dialogs/collection/CollectionDialogs.h"
#include "dialogs/collection/CollectionItemController.h"
#include "dialogs/common/LabelNotifyController.h"
#include "dialogs/common/PaintCellContainer.h"
#include "dialogs/common/Repeater.h"
#include "dialogs/confirm/ConfirmCleanlinessDialog.h"
#include "dialogs/confirm/ConfirmDialogs.h"
#include "dialogs/craft/CraftDialog.h"
#include "dialogs/craft/DescriptionCraftButtonController.h"
#include "dialogs/craft/DescriptionPanelController.h"
#include "dialogs/craft/ResearchItemController.h"
#include "dialogs/craft/ResearchItemsController.h"
#include "dialogs/craft/ResourceCosts.h"
#include "dialogs/craft/RewardNotifyDialogContoller.h"
#include "dialogs/frame/InventoryUiController.h"
#include "dialogs/frame/ItemDetailsController.h"
#include "dialogs/grid/InventoryCellController.h"
#include "dialogs/grid/InventorySlotsController.h"
#include "dialogs/grid/StackControllers.h"
#include "dialogs/loot/ChestRecoloringDialogController.h"
#include "dialogs/loot/LootDialog.h"
#include "dialogs/trade/TradeDialog.h"
#include "dialogs/trade/TradeItemController.h"
#include "dialogs/trade/TraderTriceratopsBehaviour.h"
#include "dialogs/vehicle/TransportDialog.h"
#include "dialogs/workbench/ConversionContainer.h"
#include "dialogs/workbench/ConversionDialog.h"
#include "dialogs/workbench/ConversionRecipesDialog.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterDialogs(ComponentTypes& types) {
    types.Add<LabelNotifyController>("LabelNotifyController");
    types.Add<PaintCellContainer>("PaintCellContainer");
    types.Add<Repeater>("Repeater");

    types.Add<DragAndDropCellController>("DragAndDropCellController");
    types.Add<InventoryCellController>("InventoryCellController");
    types.Add<InventorySlotsController>("InventorySlotsController");
    types.Add<ItemDetailsController>("ItemDetailsController");
    types.Add<InventoryUiController>("InventoryUiController");

    types.Add<HungryLabelComponent>("HungryLabelComponent");
    types.Add<RenameDialogController>("RenameDialogController");
    types.Add<StatLabelComponent>("StatLabelComponent");
    types.Add<StatsContainer>("StatsContainer");
    types.Add<StatsDialog>("StatsDialog");

    types.Add<ConfirmBuyDialog>("ConfirmBuyDialog");
    types.Add<ConfirmCleanlinessDialog>("ConfirmCleanlinessDialog");
    types.Add<ConfirmDeleteDialog>("ConfirmDeleteDialog");
    types.Add<ConfirmResetDialog>("ConfirmResetDialog");
    types.Add<ResetEnergyDialog>("ResetEnergyDialog");
    types.Add<SupplyTerminalDialog>("SupplyTerminalDialog");

    types.Add<CraftDialog>("CraftDialog");
    types.Add<DescriptionCraftButtonController>("DescriptionCraftButtonController");
    types.Add<DescriptionPanelController>("DescriptionPanelController");
    types.Add<DescriptionResourceCostController>("DescriptionResourceCostController");
    types.Add<DescriptionResourceCostsController>("DescriptionResourceCostsController");
    types.Add<ResearchItemController>("ResearchItemController");
    types.Add<ResearchItemsController>("ResearchItemsController");
    types.Add<RewardNotifyDialogContoller>("RewardNotifyDialogContoller");

    types.Add<ChestColorButton>("ChestColorButton");
    types.Add<ChestRecoloringDialogController>("ChestRecoloringDialogController");
    types.Add<LootDialog>("LootDialog");

    types.Add<TradeContainer>("TradeContainer");
    types.Add<TradeDialog>("TradeDialog");
    types.Add<TradeRowContainer>("TradeRowContainer");
    types.Add<TraderInfoController>("TraderInfoController");
    types.Add<TraderTriceratopsBehaviour>("TraderTriceratopsBehaviour");

    types.Add<ConversionContainer>("ConversionContainer");
    types.Add<ConversionDialog>("ConversionDialog");
    types.Add<ConversionInfoController>("ConversionInfoController");
    types.Add<ConversionRecipesDialog>("ConversionRecipesDialog");
    types.Add<RecipeItemController>("RecipeItemController");

    types.Add<CollectionContainer>("CollectionContainer");
    types.Add<CollectionDialog>("CollectionDialog");
    types.Add<CollectionItemController>("CollectionItemController");
    types.Add<DinoIncubatorCollectionDialog>("DinoIncubatorCollectionDialog");

    types.Add<TransportPanelContainer>("TransportPanelContainer");
    types.Add<TransportDialog>("TransportDialog");
}

void RegisterDialogs(FactoryBuilder& factory) {
    factory.AddVariant<IStackController, LimitedStackController>("limited");
    factory.AddVariant<IStackController, SingleStackController>("single");
    factory.AddVariant<IStackController, DurabilityStackController>("durability");
    factory.AddVariant<IStackController, DurabilityStackController>("use_durability");
    factory.AddVariant<IStackController, OverheatStackController>("overheat_durability");
    factory.AddVariant<IPriceView, InventoryStacksPriceView>("inventory_stacks");
}

}  // namespace game
