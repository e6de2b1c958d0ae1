#pragma once

#include "battle/characters/CharacterController.h"

#include <array>

namespace game {

/// The equipment tags whose items show on a person, in the order of the character generator's groups.
inline constexpr std::array<std::string_view, 6> BodypartTags{"head",  "chest",    "legs",
                                                              "boots", "backpack", "quick"};

/// A person who is dressed by what they wear. A garment or weapon stays on the corpse until it is looted.
class BotCharacterController final : public CharacterController {
 private:
    void OnInit() override;
    void InventoryChanged();
    bool HasBodypart(std::string_view itemTag, int bodypart) const;
    void UpdateBodyparts();
    void DropLootedWeapon();
    void ModelOnMakeDrop() { _itemsDropped = true; }
    void OnInventoryChanged();
    void OnEquipChanged();

    std::vector<int> _bodyPartId;  // by BodypartTags
    bool _itemsDropped = false;
};

}  // namespace game
