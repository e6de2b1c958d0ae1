/*
 * Gives the player items and levels, and empties the bag, on a script's request. The parsers turn
 * the arguments into a list or set that the returned action keeps by value and applies when it
 * runs. The level and item functions are also callable from other code.
 */
#include "game/scripting/GrantCommands.h"

#include "actors/CharacterModel.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/app/Script.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

Inventories& Bag() { return Player::Current().Character().Inventories(); }

ScriptAction ParseGrant(ScriptArguments& arguments) {
    std::vector<std::pair<std::string, int>> grants;
    // Needs at least one name; a number after it is optional and defaults to 1. With "wood 20 axe"
    // the list becomes wood 20 and axe 1.
    do {
        const std::string id = arguments.Word("an item or \"level\"");
        grants.emplace_back(id, static_cast<int>(arguments.TryNumber().value_or(1)));
    } while (!arguments.IsEmpty());
    return [=](ScriptRunner&) {
        for (const auto& [id, amount] : grants) {
            if (id == "level") {
                GrantLevel(Player::Current(), amount);
            } else {
                // The amount is a total to reach, not an addition. With 5 in the bag, a grant of 8
                // adds 3; with 10 in the bag the difference is -2 and GrantItems does nothing.
                GrantItems(Bag(), id, amount - Bag().StackAmount(id));
            }
        }
    };
}

ScriptAction ParseEmptyBag(ScriptArguments& arguments) {
    std::set<std::string> kept;
    // The emptiness test comes first, since Word takes an argument. Without arguments the set
    // stays empty and no stack is kept.
    if (!arguments.IsEmpty() && arguments.Word("\"except\"") != "except")
        throw std::invalid_argument("expected \"except\"");
    while (!arguments.IsEmpty()) kept.insert(arguments.Word("an item"));
    return [=](ScriptRunner&) {
        for (const auto& part : Bag().InventoryParts()) {
            for (const auto& cell : part->Cells()) {
                if (!cell->IsEmpty() && !kept.contains(cell->Stack()->Id()))
                    Bag().RemoveStack(*cell->Stack());
            }
        }
    };
}

}  // namespace

void RegisterGrantCommands(ScriptCommands& commands) {
    commands.Add("grant", ParseGrant);
    commands.Add("empty-bag", ParseEmptyBag);
}

int LevelOf(Player& player) {
    return player.Resources().Get<ExperienceResource>("experience").CurrentLevelIndex() + 1;
}

void GrantLevel(Player& player, int level) {
    auto& experience = player.Resources().Get<ExperienceResource>("experience");
    // Returning here also means that the index below starts at 0, because levels count from 1.
    if (level <= LevelOf(player)) return;
    // The list has no entry for level 1, so level 2 reads entry 0 and level 5 reads entry 3.
    experience.SetAmount(experience.Levels().at(static_cast<size_t>(level - 2)).ExperienceAmount());
    // The amount has to be set first, as the level index is recounted from it.
    experience.LevelUp(player, experience.RecountLevelIndex());
}

void GrantItems(Inventories& bag, const std::string& id, int amount) {
    while (amount > 0) {
        const auto stack = InventoryStack::Build(id);
        // Splits the amount into stacks: 25 items with a maximum of 10 go in as 10, 10 and 5.
        const int part = std::min(amount, stack->MaxAmount());
        // Changes the amount by a difference, so it comes out right whatever amount a new stack
        // starts with.
        stack->ChangeAmount(part - stack->GetAmount());
        // Stacks added before the one that fails stay in the bag.
        if (!bag.Add(*stack)) throw std::invalid_argument("no room for \"" + id + "\"");
        amount -= part;
    }
}

}  // namespace game
