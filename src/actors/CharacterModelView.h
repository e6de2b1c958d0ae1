#pragma once

#include "design/Namespace.h"
#include "platform/base/Selection.h"

#include <map>
#include <string>
#include <string_view>

namespace game {

class CharacterModel;
class DurabilityInventoryStack;
class IInventoryCell;
class IInventoryStack;
class TagInventoryCell;

/// Something that a character wears has lost or regained durability.
struct DurabilityParams {
    std::string Type;  // the tag of its cell
    Handle<DurabilityInventoryStack> Stack;
    int OldAmount = 0;
    int NewAmount = 0;
};

/// A character's equipment for its views: the 3D model, the HUD, the stats dialog. A scene creates one per
/// character view and drops it with that view. Inventories equipped later are not in it.
class CharacterModelView : public Tracked {
 public:
    explicit CharacterModelView(CharacterModel& model);

    CharacterModel& Model() const { return _model; }
    /// By tag, "head" or "weapon". Where a tag comes twice, the later cell has it.
    const std::map<std::string, TagInventoryCell*, std::less<>>& Equip() const { return _equip; }
    /// Throws for an unknown tag, here and below.
    TagInventoryCell& GetEquipCell(std::string_view tag) const;
    /// The body part's variant: the item's, or bare skin; -1 for none.
    int GetBodypartId(std::string_view tag) const;

    Selection<DurabilityParams> EqipmentDurability;
    /// Something was put on or taken off there.
    Event<TagInventoryCell&> OnEqipmentChanged;
    /// The character's mesh has to be rebuilt.
    Event<> UpdateBodyParts;
    void OnUpdateBodyParts() { UpdateBodyParts.Raise(); }

 private:
    void Subscribe(IInventoryStack* stack);
    void OnStackAdded(IInventoryCell& cell, IInventoryStack& stack);
    void OnStackRemoved(IInventoryCell& cell, IInventoryStack& stack);
    void OnDurabilityChanged(DurabilityInventoryStack& stack, int oldAmount, int newAmount);

    CharacterModel& _model;
    std::map<std::string, TagInventoryCell*, std::less<>> _equip;
};

}  // namespace game
