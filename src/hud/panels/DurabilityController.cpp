/*
 * Shows a panel of equipment images while at least one equipped item is below the wear threshold.
 * Changes to the equipment or to its durability both lead to UpdateDurability, which refreshes
 * each part through UpdateItem and counts the worn ones. That count alone decides whether the
 * panel is visible.
 */
#include "hud/panels/DurabilityController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/weapons/WeaponViews.h"
#include "app/GameManager.h"
#include "app/hud/HudHelpers.h"
#include "design/References.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"

namespace game {

void DurabilityContainer::Part::Read(Fields& fields) {
    // The tag is the key UpdateItem uses to find the equipment cell, and "weapon" is treated
    // specially there.
    fields.Need("tag", Tag);
    fields.Need("image", Image);
    fields.Need("normal", Normal);
    fields.Need("broken", Broken);
}

void DurabilityContainer::Read(Fields& fields) {
    RootGo = fields.Object();
    fields.Need("parts", Parts);
    fields.Need("firearmNormal", FirearmWeaponNormal);
    fields.Need("firearmBroken", FirearmWeaponBroken);
}

void DurabilityController::Init(GameManager& manager, CharacterModelView& characterModelView) {
    _manager = &manager;
    _characterModelView = &characterModelView;
    _subscriptions.Add<&DurabilityController::UpdateDurability>(
        characterModelView.Model().Equip().InventoryChanged, this);
    _subscriptions.Add<&DurabilityController::UpdateDurability>(
        characterModelView.EqipmentDurability.Selected, this);
    // The events report only later changes, so the starting state is set here.
    UpdateDurability();
}

float DurabilityController::ItemDurability(const DurabilityInventoryStack& stack) {
    // Both values are converted before the division, which keeps the fraction: 20 of 100 gives
    // 0.2. The maximum must not be zero.
    return static_cast<float>(stack.Durability()) / static_cast<float>(stack.MaxDurability());
}

void DurabilityController::UpdateDurability() {
    if (!_characterModelView) return;
    int brokenCount = 0;
    // UpdateItem has to run for each part, since it also sets the image; its bool adds 0 or 1 to
    // the count.
    for (const DurabilityContainer::Part& part : Container.Parts) brokenCount += UpdateItem(part);
    Container.RootGo->SetActive(brokenCount > 0);
}

bool DurabilityController::UpdateItem(const DurabilityContainer::Part& part) {
    // Null for an empty cell and for a stack without durability; such a part gets its normal
    // sprite and is not counted.
    const auto* stack =
        dynamic_cast<const DurabilityInventoryStack*>(_characterModelView->GetEquipCell(part.Tag).Stack());
    // The comparison is strict: 25 of 100 is still normal, 24 of 100 is worn.
    const bool isBroken = stack && ItemDurability(*stack) < BrokenTrigger;
    // Firearms share one pair of sprites in place of the part's own. The stack test comes first
    // because the weapon is looked up by its id.
    if (stack && part.Tag == "weapon" && !_manager->References().WeaponViews()[stack->Id()].IsSteelarm()) {
        SetIcon(*part.Image, isBroken ? Container.FirearmWeaponBroken : Container.FirearmWeaponNormal);
    } else {
        SetIcon(*part.Image, isBroken ? part.Broken : part.Normal);
    }
    return isBroken;
}

}  // namespace game
