/*
 * Dresses a person from a list of body part ids and strips it as things are taken away. OnInit
 * fills the list from the model view; later events lead to InventoryChanged, which swaps a part
 * that no held item accounts for to bare skin and rebuilds the body if anything changed. While the
 * person lives, equipment changes drive this; once the drop is made, changes of the inventories
 * do. Tags, cell ids and part ids share one index, so their order must agree.
 */
#include "battle/characters/BotCharacterController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/CharacterGenerationController.h"
#include "design/References.h"
#include "inventory/IInventoryStack.h"
#include "inventory/Inventories.h"
#include "inventory/views/InventoryStackViews.h"
#include "inventory/views/InventoryViews.h"

namespace game {

namespace {
/// The cells of the view "character_equip", by BodypartTags.
constexpr std::array<std::string_view, BodypartTags.size()> CellIds{"3", "4", "5", "2", "1", "6"};
}  // namespace

void BotCharacterController::OnInit() {
    for (const std::string_view tag : BodypartTags) _bodyPartId.push_back(ModelView().GetBodypartId(tag));
    UpdateBodyparts();
    // Init of the base class has already run Kill for a character that starts dead, so the flag is
    // set by hand and the clothes are checked against the loot at once.
    if (IsDead()) {
        _itemsDropped = true;
        InventoryChanged();
    }
    _subscriptions.Add<&BotCharacterController::OnInventoryChanged>(Model().Inventories().InventoryChanged,
                                                                    this);
    _subscriptions.Add<&BotCharacterController::OnEquipChanged>(Model().Equip().InventoryChanged, this);
    _subscriptions.Add<&BotCharacterController::ModelOnMakeDrop>(Model().OnMakeDrop, this);
}

void BotCharacterController::OnInventoryChanged() {
    if (_itemsDropped) InventoryChanged();
}

void BotCharacterController::OnEquipChanged() {
    if (!IsDead()) InventoryChanged();
}

/// A part only ever falls back to bare skin; putting something on later changes nothing.
void BotCharacterController::InventoryChanged() {
    const auto& bareCells = _manager->References().InventoryViews()["character_equip"].Cells();
    bool changed = false;
    for (size_t i = 0; i < BodypartTags.size(); ++i) {
        const int bare = bareCells[CellIds[i]].Bodypart();
        // Items are matched by the part they show, so a second garment with the same part keeps it
        // on after the first is gone.
        if (_bodyPartId[i] == bare || HasBodypart(BodypartTags[i], _bodyPartId[i])) continue;
        _bodyPartId[i] = bare;
        changed = true;
    }
    // Every blow changes the equipment's durability, and dressing is expensive.
    if (changed) UpdateBodyparts();
    if (IsDead()) DropLootedWeapon();
}

/// The corpse's equipment never changes: its loot is a copy.
void BotCharacterController::DropLootedWeapon() {
    const IInventoryStack* held = Model().WeaponStack();
    const auto isHeld = [&](const IInventoryStack* stack) { return stack->Id() == held->Id(); };
    // The null test comes first because isHeld reads `held`. Ids are compared, so another stack
    // with the same id among the loot keeps the weapon in the hand.
    if (held && std::ranges::none_of(Model().Inventories().GetStacks<IInventoryStack>("weapon"), isHeld))
        AnimatorController().SetWeapon("", this, nullptr, false);
}

bool BotCharacterController::HasBodypart(std::string_view itemTag, int bodypart) const {
    const auto holds = [&](const Inventories& inventories) {
        return std::ranges::any_of(
            inventories.GetStacks<IInventoryStack>(itemTag), [&](const IInventoryStack* stack) {
                return _manager->References().InventoryStackViews()[stack->Id()].Bodypart() == bodypart;
            });
    };
    return holds(Model().Inventories()) || (!IsDead() && holds(Model().Equip()));
}

void BotCharacterController::UpdateBodyparts() {
    const game::CharacterContainer& container = *CharacterContainer;
    _battleController->CharacterGeneration()->GenerateBody(
        {container.MeshRenderer.Get()}, _bodyPartId, container.CombineBodyMesh, container.CombineBodyTexture);
}

}  // namespace game
