/*
 * Connects the design data to the inventory classes. One overload fills the factory with type
 * keys, the other tells the design's sections which function builds their entries and hands over
 * trial builds for stacks and inventories. Those trial builds go through the factory, so its keys
 * must be in place before they run.
 */
#include "inventory/RegisterInventory.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/Inventory.h"
#include "inventory/behaviours/InventoryItemBehaviour.h"
#include "inventory/cells/EquipInventoryCell.h"
#include "inventory/inbox/ShopInboxDescriptions.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "inventory/stacks/SingleInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "inventory/trade/TraderDescriptions.h"
#include "inventory/views/InventoryStackViews.h"
#include "inventory/views/InventoryViews.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterInventoryItemBehaviour(FactoryBuilder& factory);
void RegisterItemDescription(FactoryBuilder& factory);
void RegisterInventoryAmounts(FactoryBuilder& factory);
void RegisterInventoryRequirements(FactoryBuilder& factory);
void RegisterInventoryRewards(FactoryBuilder& factory);
void RegisterInventoryPrices(FactoryBuilder& factory);
void RegisterShopInboxItem(FactoryBuilder& factory);

namespace {

void TryStack(const std::string& id, const NodePtr&) { InventoryStack::Build(id); }
// The result is dropped; what counts is whether building succeeds. There is no character here, so
// the constructor of a cell must cope with null.
void TryInventory(const std::string& id, const NodePtr&) { Inventory::Build(nullptr, id, 0); }

}  // namespace

void RegisterInventory(FactoryBuilder& factory) {
    // The key is what "type" says in the design: {"type": "tag"} becomes a TagInventoryCell.
    // Renaming a key breaks the data that uses it.
    factory.AddVariant<IInventoryCell, SimpleInventoryCell>("simple");
    factory.AddVariant<IInventoryCell, TagInventoryCell>("tag");
    factory.AddVariant<IInventoryCell, ItemInventoryCell>("item");
    factory.AddVariant<IInventoryCell, EquipInventoryCell>("equip");

    factory.AddVariant<IInventoryStack, LimitedInvetoryStack>("limited");
    factory.AddVariant<IInventoryStack, SingleInventoryStack>("single");
    factory.AddVariant<IInventoryStack, DurabilityInventoryStack>("durability");
    factory.AddVariant<IInventoryStack, UseDurabilityInventoryStack>("use_durability");
    factory.AddVariant<IInventoryStack, OverheatInventoryStack>("overheat_durability");

    // InventoryItemBehaviour.cpp, for one, keeps its classes in an unnamed namespace, so only a
    // function in that file can register them.
    RegisterInventoryItemBehaviour(factory);
    RegisterItemDescription(factory);
    RegisterInventoryAmounts(factory);
    RegisterInventoryRequirements(factory);
    RegisterInventoryRewards(factory);
    RegisterInventoryPrices(factory);
    RegisterShopInboxItem(factory);
}

void RegisterInventory(References& design) {
    design.Researches.BuildWith(CreateDescriptions);
    design.Recipes.BuildWith(CreateDescriptions);
    design.RecipesView.BuildWith(CreateDescriptions);
    design.Actions.BuildWith(CreateDescriptions);
    design.TraderRecipes.BuildWith(CreateDescriptions);
    design.Traders.BuildWith(CreateDescriptions);
    design.InventoryStackViews.BuildWith(CreateView);
    design.InventoryViews.BuildWith(CreateView);
    design.Tools.BuildWith(CreateDescriptions);
    design.ToolsView.BuildWith(CreateDescriptions);
    design.ShopInboxItemsDescription.BuildWith(CreateView);
    design.Items.BuildWith(CreateTypedDescriptions);

    // Inventory::Build reads "inventories" by id at each call, so no built objects are kept for
    // that section. The function given here only tries an entry out.
    design.TryWith("inventory_stacks", TryStack);
    design.TryWith("inventories", TryInventory);
}

}  // namespace game
