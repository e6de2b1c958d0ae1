/*
 * Registers what the inventory-related dialogs are made of, through two overloads told apart by
 * their argument. One hands component classes to the platform's type registry. The other gives the
 * design factory a class for each kind name of a stack controller or price view. A new component
 * belongs in the first, a new kind in the second.
 */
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

// The calls are grouped roughly by the folders of the headers above. Add takes any number of
// classes, and each must be a complete type here, so a new one needs its include too.
void RegisterDialogs(ComponentTypes& types) {
    types.Add<LabelNotifyController, PaintCellContainer, Repeater>();

    types.Add<DragAndDropCellController, InventoryCellController, InventorySlotsController,
              ItemDetailsController, InventoryUiController>();

    // Only the concrete labels are listed. Their shared base FlashingAmountLabel has no use on its
    // own.
    types
        .Add<HungryLabelComponent, RenameDialogController, StatLabelComponent, StatsContainer, StatsDialog>();

    types.Add<CraftDialog, DescriptionCraftButtonController, DescriptionPanelController,
              DescriptionResourceCostController, DescriptionResourceCostsController, ResearchItemController,
              ResearchItemsController, RewardNotifyDialogContoller>();

    types.Add<ChestColorButton, ChestRecoloringDialogController, LootDialog>();

    types.Add<TradeContainer, TradeDialog, TradeRowContainer, TraderInfoController,
              TraderTriceratopsBehaviour>();

    types.Add<ConversionContainer, ConversionDialog, ConversionInfoController, ConversionRecipesDialog,
              RecipeItemController>();

    types.Add<CollectionContainer, CollectionDialog, CollectionItemController,
              DinoIncubatorCollectionDialog>();

    types.Add<TransportPanelContainer, TransportDialog>();
}

// Each string is the kind name under which the class is registered for the given interface, so
// renaming one must go together with the data that uses it.
void RegisterDialogs(FactoryBuilder& factory) {
    factory.AddVariant<IStackController, LimitedStackController>("limited");
    factory.AddVariant<IStackController, SingleStackController>("single");
    factory.AddVariant<IStackController, DurabilityStackController>("durability");
    // Both durability kinds share one class, so a change to DurabilityStackController affects
    // "durability" and "use_durability" alike. Overheating has its own class.
    factory.AddVariant<IStackController, DurabilityStackController>("use_durability");
    factory.AddVariant<IStackController, OverheatStackController>("overheat_durability");
    // This kind belongs to another interface, IPriceView, and does not compete with the stack
    // kinds above.
    factory.AddVariant<IPriceView, InventoryStacksPriceView>("inventory_stacks");
}

}  // namespace game
