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
    std::string type;  // the tag of its cell
    Handle<DurabilityInventoryStack> stack;
    int oldAmount = 0;
    int newAmount = 0;
};

/// What a character wears, for those who show it: its figure, the HUD, the dialog with its stats. Each scene
/// makes one for each character that it shows and drops it with the figure. Inventories that the character
/// begins to wear later are not in it.
class CharacterModelView : public Tracked {
 public:
    explicit CharacterModelView(CharacterModel& model);

    CharacterModel& Model() const { return _model; }
    /// By tag, "head" or "weapon". Where a tag comes twice, the later cell has it.
    const std::map<std::string, TagInventoryCell*, std::less<>>& Equip() const { return _equip; }
    /// A tag that it does not have is an error, here and below.
    TagInventoryCell& GetEquipCell(std::string_view tag) const;
    /// What the figure shows there: a look of the item that lies there, or of bare skin; -1 for nothing.
    int GetBodypartId(std::string_view tag) const;

    Selection<DurabilityParams> EqipmentDurability;
    /// Something was put on or taken off there.
    Event<TagInventoryCell&> OnEqipmentChanged;
    /// The figure has to be made anew.
    Event<> UpdateBodyParts;
    void OnUpdateBodyParts() { UpdateBodyParts.Raise(); }

 private:
    void Follow(IInventoryStack* stack);
    void OnStackAdded(IInventoryCell& cell, IInventoryStack& stack);
    void OnStackRemoved(IInventoryCell& cell, IInventoryStack& stack);
    void OnDurabilityChanged(DurabilityInventoryStack& stack, int oldAmount, int newAmount);

    CharacterModel& _model;
    std::map<std::string, TagInventoryCell*, std::less<>> _equip;
};

}  // namespace game
