/*
 * Sets up a small game world from JSON literals, so that tests and benchmarks of the model layer
 * need no content files unless they ask for the shipped design. The constructor registers the
 * types, fills the context with the world's own members and then opens the chosen design. Stacks,
 * containers, characters and profiles are built from that design afterwards, so a design with the
 * wanted ids has to be in place first. The destructor lets go of the models before the design data
 * goes.
 */
#include "tests/support/TestWorld.h"

#include "actors/CharacterModel.h"
#include "actors/avatars/AvatarDescription.h"
#include "design/SceneLayers.h"
#include "design/content/DesignFiles.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "model/RegisterModel.h"
#include "platform/base/random/Random.h"
#include "world/player/Player.h"

namespace game {
namespace {

// The belt's cells name the tag "weapon", which only the axe carries, and the item "stone". The
// shop has one cell that is not writable and one that is not readable.
constexpr std::string_view ItemsDesign = R"({
    "inventory_stacks": {
        "wood": {"type": "limited", "max_amount": 20, "tags": ["fuel"]},
        "stone": {"type": "limited", "max_amount": 10},
        "axe": {"type": "durability", "max_durability": 100, "tags": ["weapon", "hatchet"]},
        "boots": {"type": "use_durability", "max_durability": 50, "dot": 2, "brokeable": false,
                  "tags": ["boots"]},
        "minigun": {"type": "overheat_durability", "max_durability": 100},
        "sack": {"type": "single"}
    },
    "inventories": {
        "chest": {"cells": {"a": {"type": "simple"}, "b": {"type": "simple"}, "c": {"type": "simple"}}},
        "belt": {"cells": {"0": {"type": "tag", "tag": "weapon"}, "1": {"type": "item", "item": "stone"}}},
        "feet": {"cells": {"0": {"type": "equip", "tag": "boots"}}},
        "shop": {"cells": {"0": {"type": "simple", "writable": false}, "1": {"type": "simple", "readable": false}}}
    }
})";

// The base that BuildDesign merges into. It has no "weapons" and no "resources"; BuildDesign adds
// both. Ids refer to each other across sections: the player's "body" cells name the tags weapon,
// head and quick, which the axe, the hat and the berries carry in that order, so a renamed tag or
// stack has to be changed in each place.
constexpr std::string_view CharactersDesign = R"({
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
    "inbox_items": {"groups": {}, "items": {}},
    "global_maps": {"0": {"event_groups": {}, "events": {}, "locations": {"home": {
        "position": [0, 0], "requirement": {"type": "true"},
        "walk_requirement": {"type": "true"}, "run_requirement": {"type": "true"},
        "start_walk_player_reward": {"type": "empty"},
        "enter_reward": {"type": "empty"}, "enter_location_reward": {"type": "empty"},
        "leave_reward": {"type": "empty"}, "leave_location_reward": {"type": "empty"}}}}},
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
})";

// Becomes the whole "resources" section before a test's own text is merged, so a test can replace
// one of these entries and keep the rest.
constexpr std::string_view PlayerResources = R"({
    "experience": {"type": "experience", "modifier": {"type": "single", "amount": 1},
                   "levels": [{"experience": 0}, {"experience": 100}, {"experience": 10000}]},
    "energy": {"type": "recovery_resource", "time_recovery": 20, "max_amount": 100},
    "player_first_loot": {"type": "static_resource"},
    "player_first_loot_second_floor": {"type": "static_resource"}
})";

/// Of "fist", "bite" and "axe".
constexpr std::string_view Weapon = R"({
    "damage": 10, "attack_action": {"type": "simple"},
    "critical_character_requirement": {"type": "false"}, "critical_target_requirement": {"type": "false"},
    "critical_modifier": {"type": "single", "amount": 2}, "default_modifier": {"type": "single", "amount": 1}
})";

}  // namespace

// TestDesign::None passes all three branches and leaves the design empty for the test to fill.
TestWorld::TestWorld(TestDesign start) : design(RegisterModel) {
    // Restarts the shared stream, so a second world made within one test draws the same numbers as
    // the first.
    Random::Shared() = Random(1);
    NameSceneLayers();
    FactoryManager::Init(RegisterModel);
    // The context is given the addresses of this world and of its members, so the world must stay
    // where it is while the context is in use. Time is read through Now(), so a test moves the
    // clock by assigning to `now`.
    context.SetTsNow(this);
    context.SetDesign(&design);
    context.SetScene(&emptyScene);
    context.SetPlayer(&player);
    design.Names = {"Birk", "Eira", "Isla", "Torin", "Una"};
    // Items is only opened: the branches below go through CreateReference, this one does not.
    if (start == TestDesign::Items) design.Open(Node(ItemsDesign));
    // An empty object merges nothing, so the base design is built as it stands.
    if (start == TestDesign::Characters) BuildDesign("{}");
    if (start == TestDesign::Shipped) design.CreateReference(DesignFiles().Document());
}

// Models that the test has dropped still point at the design data.
TestWorld::~TestWorld() {
    // Let go of first, so that the call below finds the profile among the released models. Both
    // happen in the body because members are destroyed only after it, and `design` must outlive
    // the models.
    _profile = nullptr;
    FreeReleased();
}

// Merges one level deep: an entry of `text` replaces the whole entry of that name, not single
// fields. With {"inventory_stacks": {"hat": {...}}} the hat is exchanged in full, while berries
// and axe stay. Each section in `text` must itself be an object of entries.
void TestWorld::BuildDesign(std::string_view text) {
    // Parsed anew for each call, so what one call sets does not reach the next.
    const NodePtr document = Node(CharactersDesign);
    // Gives each section that the base leaves out an empty object. The weapon loop below depends
    // on it, since it looks up "weapons" and uses the result unchecked.
    for (const ReferenceSection* section : design.Sections()) {
        if (!document->Contains(section->Key())) document->Set(section->Key(), JsonNode::Make());
    }
    document->Set("resources", Node(PlayerResources));
    // Each id gets its own parsed node. The avatars name "fist" and "bite" as default weapons, and
    // the item "axe" names "axe".
    for (const char* id : {"fist", "bite", "axe"}) document->Find("weapons")->AsNode()->Set(id, Node(Weapon));
    for (const JsonEntry& section : Node(text)) {
        // A key that neither the base nor the section list knows still gets an object, so the
        // lookup below finds something.
        if (!document->Contains(section.Key())) document->Set(section.Key(), JsonNode::Make());
        const NodePtr entries = document->Find(section.Key())->AsNode();
        for (const JsonEntry& entry : section.Value().AsNode()) entries->Set(entry.Key(), entry.Value());
    }
    // Comes last, so that references between sections are resolved against the merged document.
    design.CreateReference(document);
}

// Static, and passes on nothing but the id, so a world whose design has this stack must exist
// before the call.
Owned<IInventoryStack> TestWorld::Stack(const std::string& id, int amount) {
    auto stack = InventoryStack::Build(id);
    stack->ChangeAmount(amount);
    return stack;
}

// The index follows the order of the arguments: for "chest", "belt" the chest gets 0 and the belt
// 1. The same id may come twice and gets two indices.
Owned<Inventories> TestWorld::MakeContainer(std::initializer_list<std::string> ids) {
    auto container = MakeOwned<Inventories>(nullptr, JsonNode::Make());
    int index = 0;
    for (const std::string& id : ids) container->AddInventory(Inventory::Build(nullptr, id, index++));
    return container;
}

// Each cell yields one item, empty ones a dash, so a position in the text is a position in the
// container. A chest with 20 wood in its first cell reads "wood 20, -, -". Inventories follow one
// another with no mark between them.
std::string TestWorld::Content(const Inventories& inventories) {
    std::string content;
    for (const auto& part : inventories.InventoryParts()) {
        for (const auto& cell : part->Cells()) {
            if (!content.empty()) content += ", ";
            const IInventoryStack* stack = cell->Stack();
            // The stack is dereferenced only when the cell is not empty.
            content += cell->IsEmpty() ? "-" : stack->Id() + " " + std::to_string(stack->GetAmount());
        }
    }
    return content;
}

// The id is a key of "characters", such as "animal", not of "avatars". It must exist, as the
// lookup is not checked.
Owned<CharacterModel> TestWorld::Load(const std::string& id, const NodePtr& save) {
    return MakeOwned<CharacterModel>(id, design.GetNode("characters")->Find(id)->AsNode(), save);
}

// The returned reference holds until the next LoadPlayer or NewPlayer, which replaces the profile.
Player& TestWorld::LoadPlayer(const NodePtr& save) {
    // Taken out first, so that nothing that runs while the new profile is built finds the earlier
    // player in the context.
    context.SetPlayer(nullptr);
    _profile = AtPlace("player", [&] { return MakeOwned<Player>("0", design, *this, save); });
    context.SetPlayer(_profile.get());
    return *_profile;
}

// The save names only the "characters" entry "default" and asks for an empty character to be set
// up, so the design needs that entry.
Player& TestWorld::NewPlayer() {
    return LoadPlayer(Node(R"({"character_id": "default", "init_empty_character": true})"));
}

// Goes from avatar to character: "wolf" leads to "animal", whose health has a maximum of 50. The
// save is empty, so Init supplies what a new character starts with. Its name is "Eira" for any
// avatar, and its creation time is the clock at the call, so set `now` before.
Owned<CharacterModel> TestWorld::Create(const std::string& avatarId) {
    const AvatarDescription& avatar = design.Avatars()[avatarId];
    auto character = Load(avatar.CharacterId(), JsonNode::Make());
    character->Init({.avatarId = avatarId, .avatar = avatar, .name = "Eira", .tsCreate = now});
    return character;
}

}  // namespace game
