#include "inventory/RegisterInventory.h"

#include "design/Factory.h"
#include "design/References.h"
#include "inventory/Inventory.h"
#include "inventory/behaviours/InventoryItemBehaviour.h"
#include "inventory/cells/EquipInventoryCell.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "inventory/stacks/SingleInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "inventory/tools/ToolFinder.h"
#include "inventory/trade/TraderDescriptions.h"
#include "inventory/views/InventoryStackViews.h"
#include "inventory/views/InventoryViews.h"
#include "inventory/views/TextFormatters.h"

namespace game {
namespace {

void TryStack(const std::string& id, const NodePtr&) { InventoryStack::Build(id); }
void TryInventory(const std::string& id, const NodePtr&) { Inventory::Build(nullptr, id, 0); }

}  // namespace

void RegisterInventory(FactoryBuilder& factory) {
    factory.AddVariant<IInventoryCell, SimpleInventoryCell>("simple");
    factory.AddVariant<IInventoryCell, TagInventoryCell>("tag");
    factory.AddVariant<IInventoryCell, ItemInventoryCell>("item");
    factory.AddVariant<IInventoryCell, EquipInventoryCell>("equip");

    factory.AddVariant<IInventoryStack, LimitedInvetoryStack>("limited");
    factory.AddVariant<IInventoryStack, SingleInventoryStack>("single");
    factory.AddVariant<IInventoryStack, DurabilityInventoryStack>("durability");
    factory.AddVariant<IInventoryStack, UseDurabilityInventoryStack>("use_durability");
    factory.AddVariant<IInventoryStack, OverheatInventoryStack>("overheat_durability");

    factory.AddVariant<IInventoryItemBehaviour, NullInventoryItemBehaviour>("null");
    factory.AddVariant<IInventoryItemBehaviour, CompositeInventoryItemBehaviour>("composite");
    factory.AddVariant<IInventoryItemBehaviour, ConsumeInventoryItemBehaviour>("consume");
    factory.AddVariant<IInventoryItemBehaviour, FoodInventoryItemBehaviour>("food");
    factory.AddVariant<IInventoryItemBehaviour, NewItemInventoryItemBehaviour>("new_item");
    factory.AddVariant<IInventoryItemBehaviour, RandomItemInventoryItemBehaviour>("probability_reward");

    factory.AddVariant<ItemDescription, ResourceItemDescription>("resource");
    factory.AddVariant<ItemDescription, FurnitureItemDescription>("furniture");
    factory.AddVariant<ItemDescription, FoodItemDescription>("food");
    factory.AddVariant<ItemDescription, EquipItemDescription>("equip");
    factory.AddVariant<ItemDescription, WeaponItemDescription>("weapon");
    factory.AddVariant<ItemDescription, GatheringItemDescription>("gathering");

    factory.AddVariant<IToolFinder, DefaultToolFinder>("default");
    factory.AddVariant<IToolFinder, TagToolFinder>("tag");

    using Formatter = TextFormatterInventoryStackViewBase;
    factory.AddVariant<Formatter, EmptyTextFormatterInventoryStackView>("empty");
    factory.AddVariant<Formatter, WeaponTextFormatterInventoryStackView>("weapon");
    factory.AddVariant<Formatter, ArmorTextFormatterInventoryStackView>("armor");
    factory.AddVariant<Formatter, SpeedTextFormatterInventoryStackView>("speed");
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
    design.Items.BuildWith(CreateTypedDescriptions);

    design.TryWith("inventory_stacks", TryStack);
    design.TryWith("inventories", TryInventory);
}

}  // namespace game
