/*
 * Builds a small design and creates characters from it for tests. The constructor registers
 * factories and design sections and then builds the standard data; a test can replace that through
 * BuildDesign. Create turns an avatar id into the character type it names, calls Load with an
 * empty save and then Init, while Load alone applies no avatar. The fixture's design must be built
 * before either is called, because both look up their entries in it.
 */
#pragma once

#include "actors/CharacterModel.h"
#include "actors/RegisterActors.h"
#include "actors/avatars/AvatarDescription.h"
#include "ai/RegisterAi.h"
#include "design/RegisterDesign.h"
#include "inventory/InventoryTest.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

/// A world with two kinds of creatures: a player, who wears and carries things, and wolves.
struct CharacterTest : InventoryTest {
    CharacterTest() {
        // Registration has to come before BuildDesign, which goes through the sections that
        // `design` knows at that moment and fills in the ones its text lacks.
        FactoryManager::Init([](FactoryBuilder& factory) {
            RegisterDesign(factory);
            RegisterRules(factory);
            RegisterInventory(factory);
            RegisterActors(factory);
            RegisterAi(factory);
        });
        RegisterDesign(design);
        RegisterRules(design);
        RegisterActors(design);
        RegisterAi(design);
        // Entries refer to each other by id: avatar "wolf" names character "animal", and its
        // equipment is the inventory "body", whose cells take a weapon, a head item and a quick
        // item in that order. An id changed in one place must be changed in the others. Both
        // avatars start at the maximum health of their type, 100 and 50. The axe and hat have
        // equal bounds, [40, 40] and [10, 10], which leaves nothing to chance, while the berries
        // vary from 2 to 4. The player's creation reward puts the argument "player_level" into
        // armor, so the result depends on who is passed as player.
        BuildDesign(R"({
            "characters": {
                "default": {
                    "stats": {
                        "health": {"type": "limited_resource", "max_amount": 100},
                        "armor": {"type": "static_resource"},
                        "move_speed": {"type": "static_resource"},
                        "hunger": {"type": "consumable_resource", "period": 10, "step": 2, "maximum": 100},
                        "thirst": {"type": "consumable_resource", "period": 10, "step": 2, "maximum": 100},
                        "defecate": {"type": "consumable_resource", "period": 10, "step": 2, "maximum": 100}
                    },
                    "critical_stats": {"hunger": 80},
                    "states": ["sneaking"]
                },
                "animal": {"stats": {"health": {"type": "limited_resource", "max_amount": 50}}}
            },
            "states": {"sneaking": {"type": "simple"}},
            "effects": {"bleeding": {"type": "tick", "time": 4, "ticks_inc": 1, "reward": {"type": "empty"}}},
            "inventory_stacks": {
                "berries": {"type": "limited", "max_amount": 10, "tags": ["quick"]},
                "axe": {"type": "durability", "max_durability": 100, "tags": ["weapon", "hatchet"]},
                "hat": {"type": "durability", "max_durability": 10, "tags": ["head"]}
            },
            "inventories": {
                "pockets": {"cells": {"0": {"type": "simple"}, "1": {"type": "simple"}, "2": {"type": "simple"}}},
                "loot_16": {"cells": {"0": {"type": "simple"}, "1": {"type": "simple"}, "2": {"type": "simple"},
                                      "3": {"type": "simple"}, "4": {"type": "simple"}, "5": {"type": "simple"}}},
                "body": {"cells": {"0": {"type": "tag", "tag": "weapon"}, "1": {"type": "tag", "tag": "head"},
                                   "2": {"type": "tag", "tag": "quick"}}}
            },
            "inventories_view": {"body": {"cells": {"0": {}, "1": {"bodypart": 4}, "2": {}}}},
            "inventory_stack_view": {"hat": {"bodypart": 7}},
            "items": {"axe": {"type": "gathering", "weapon": "axe", "tool": "axe"}},
            "tools": {"hands": {}, "axe": {"durability_price": 3}},
            "behaviours": {"trader": {"type": "null"}},
            "avatars": {
                "player": {
                    "character": "default", "behaviour": {"type": "null"},
                    "default_weapon": "fist", "default_tool": "hands",
                    "stats": {"health": 100, "move_speed": 4},
                    "inventory": "pockets", "equip": "body",
                    "equip_items": [["axe", [40, 40]], ["hat", [10, 10]]],
                    "inventory_items": [["berries", [2, 4]]],
                    "kill_reward": {"type": "empty"},
                    "creation_reward": {"type": "stat", "resource": "armor",
                                        "amount": {"type": "argument", "argument": "player_level"}}
                },
                "wolf": {
                    "character": "animal", "behaviour": {"type": "null"},
                    "default_weapon": "bite", "default_tool": "hands",
                    "stats": {"health": 50}, "inventory": "pockets", "equip": "body",
                    "kill_reward": {"type": "empty"},
                    "creation_reward": {"type": "empty"}
                }
            },
            "avatars_view": {
                "player": {"name": {"type": "simple", "text": "Eira"}},
                "wolf": {"name": {"type": "simple", "text": "character_wolf"}}
            }
        })");
    }

    /// Sections that `text` lacks are empty. Weapons are "fist", "bite" and "axe".
    void BuildDesign(std::string_view text) {
        // The document starts from `text` alone, so a test that calls this again has to repeat the
        // sections it still needs, such as its avatars.
        const NodePtr document = Node(text);
        const NodePtr weapons = JsonNode::Make();
        // The three differ in their id only, so tests tell them apart by id and not by damage. The
        // JSON is parsed anew for each, which gives every weapon a node of its own.
        for (const char* weapon : {"fist", "bite", "axe"}) {
            weapons->Set(weapon, ParseJson(R"({
                "damage": 10, "attack_action": {"type": "simple"},
                "critical_character_requirement": {"type": "false"},
                "critical_target_requirement": {"type": "false"},
                "critical_modifier": {"type": "single", "amount": 2},
                "default_modifier": {"type": "single", "amount": 1}})"));
        }
        // Replaces a section "weapons" in `text`, should there be one.
        document->Set("weapons", weapons);
        for (const ReferenceSection* section : design.Sections()) {
            // Fills gaps only: a section that came with `text` or was set above stays as it is.
            if (!document->Contains(section->Key())) document->Set(section->Key(), JsonNode::Make());
        }
        // Comes last, when the document has a node for each registered section.
        design.CreateReference(document);
    }

    Owned<CharacterModel> Load(const std::string& id, const NodePtr& save) {
        // `id` is a key of "characters", such as "default" or "animal", and not an avatar id such
        // as "wolf".
        return MakeOwned<CharacterModel>(id, design.GetNode("characters")->Find(id)->AsNode(), save);
    }
    /// A new one.
    Owned<CharacterModel> Create(const std::string& avatarId) {
        const AvatarDescription& avatar = design.Avatars()[avatarId];
        auto character = Load(avatar.CharacterId(), JsonNode::Make());
        // Creation time is the current `now`, so a character's age starts at 0. No player is given
        // here, and the fields left out keep their defaults.
        character->Init({.avatarId = avatarId, .avatar = avatar, .name = "Eira", .tsCreate = now});
        return character;
    }
};

}  // namespace game
