/*
 * Turns a save file into the state in which the game starts, in two stages. The constructor splits
 * the file into a save document and its "setup" node. Save merges the document over a new game's
 * save, and Prepare later applies the setup to the live player and location, which must exist by
 * then. Both stages read the same setup node: the place goes into the save, while levels, items,
 * rewards and buildings go through the models.
 */
#include "game/StartScenario.h"

#include "actors/CharacterModel.h"
#include "app/GameManager.h"
#include "app/save/LocationsManager.h"
#include "builder/model/prebuilt/BuildingLocationDescriptions.h"
#include "design/Description.h"
#include "game/scripting/GrantCommands.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "location/model/LocationModel.h"
#include "platform/resources/Resources.h"
#include "rules/IReward.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <algorithm>

namespace game {
namespace {

// The constructor rejects a file with any other key, so a key that a method here starts to read
// has to be listed too.
constexpr std::string_view SetupKeys[] = {"place",    "on_map", "position",  "level",   "equip",
                                          "items",    "stats",  "resources", "rewards", "location_rewards",
                                          "buildings"};

/// Objects are merged recursively; any other value replaces the old one.
void Merge(const NodePtr& base, const NodePtr& changes) {
    // Null counts as no node, so a key that the base lacks takes the branch that sets it.
    const auto isNode = [](const JsonValue* value) {
        return value && value->GetKind() == JsonValue::Kind::Node;
    };
    for (const JsonEntry& entry : changes) {
        // Merging {"a": {"y": 3}} into {"a": {"x": 1, "y": 2}} gives {"a": {"x": 1, "y": 3}}. A
        // list is no node and is replaced whole.
        if (const JsonValue* old = base->Find(entry.Key()); isNode(old) && isNode(&entry.Value())) {
            Merge(old->AsNode(), entry.Value().AsNode());
        } else {
            base->Set(entry.Key(), entry.Value().Copy());
        }
    }
}

/// Replaces what the first matching slot holds.
void Equip(Inventories& equip, const std::string& id) {
    const auto stack = InventoryStack::Build(id);
    stack->ChangeAmount(1);
    for (const auto& cell : equip.InventoryParts().at(0)->Cells()) {
        // The check comes before the removal, so a slot of the wrong kind keeps its item. The
        // first matching slot is taken even if it is full and a later one is free, so of two items
        // that match the same slot first, the later one stays.
        if (!cell->Check(*stack)) continue;
        if (!cell->IsEmpty()) cell->Remove();
        return cell->Add(*stack);
    }
    throw std::invalid_argument("\"" + id + "\" cannot be equipped");
}

void SetAmounts(ResourceCollection& resources, const NodePtr& amounts) {
    for (const JsonEntry& entry : amounts) {
        IResource& resource = resources[entry.Key()];
        resource.Amount();  // a timed resource catches up with the clock first, or it would do so afterwards
        resource.SetAmount(entry.Value().AsDouble());
    }
}

}  // namespace

StartScenario::StartScenario(const std::filesystem::path& file) {
    try {
        const std::optional<std::string> text = ReadFile(file);
        if (!text) throw std::runtime_error("cannot read the file");
        _document = ParseJson(*text).AsNode();
        _setup = Raw::TryGetNode(_document, "setup");
        // From here on the document holds save data only, so Save cannot merge the setup into the
        // player's save.
        _document->Remove("setup");
        for (const JsonEntry& entry : _setup) {
            if (std::ranges::count(SetupKeys, entry.Key()) == 0)
                throw std::runtime_error("unknown setup key \"" + std::string(entry.Key()) + "\"");
        }
    } catch (const std::runtime_error& error) {
        throw std::invalid_argument("the save " + file.string() + ": " + error.what());
    }
}

double StartScenario::SavedAt() const {
    return Raw::GetDouble(Raw::TryGetNode(_document, "player"), "last_save_ts", 0);
}

bool StartScenario::StartsInLocation() const {
    // "on_map": true wins over a place, and without a place the answer is false.
    return _setup->Contains("place") && !Raw::GetBool(_setup, "on_map", false);
}

// Removes the key, so only the first call gets the position. A const method can do this because
// _setup is a pointer to a node that is not const.
std::optional<Vector3> StartScenario::TakeStartPosition() const {
    if (!_setup->Contains("position")) return {};
    const Vector3 position = Raw::GetVector3(Raw::GetFloatList(_setup, "position"));
    _setup->Remove("position");
    return position;
}

NodePtr StartScenario::Save(const NodePtr& newGame) const {
    // A complete save must not inherit "init_empty_character", which would discard its character.
    const bool isComplete = Raw::TryGetNode(_document, "player")->Contains("character");
    // The new game is copied because Merge changes its first argument.
    const NodePtr save = isComplete ? JsonNode::Make() : newGame->Copy();
    Merge(save, _document);
    if (_setup->Contains("place") || Raw::GetBool(_setup, "on_map", false)) {
        // Outside, so that the location's scene enters it the usual way, with its enter rewards.
        const NodePtr changes = ParseJson(R"({ "global_map": { "inside_location": false } })").AsNode();
        if (const JsonValue* place = _setup->Find("place"))
            Raw::GetNode(changes, "global_map")->Set("global_map_location_id", *place);
        // Merged rather than set, so that the other keys of the player's "global_map" survive.
        // With neither a place nor "on_map", the save's own "inside_location" stands.
        Merge(Raw::GetNode(save, "player"), changes);
    }
    return save;
}

void StartScenario::Prepare(GameManager& manager) const {
    Player& player = Player::Current();
    CharacterModel& character = player.Character();
    // The order matters: stats and resources are set after the level and the equipment, so that
    // the amounts in the file win over what those steps change. The rewards come later and add to
    // these amounts.
    GrantLevel(player, Raw::GetInt(_setup, "level", 1));
    for (const std::string& id : Raw::GetStringList(_setup, "equip")) Equip(character.Equip(), id);
    for (const JsonEntry& item : Raw::TryGetNode(_setup, "items"))
        GrantItems(character.Inventories(), std::string(item.Key()), Raw::Convert<int32_t>(item.Value()));
    SetAmounts(character.Stats(), Raw::TryGetNode(_setup, "stats"));
    SetAmounts(player.Resources(), Raw::TryGetNode(_setup, "resources"));
    for (const NodePtr& reward : Raw::GetNodeList(_setup, "rewards"))
        Description::BuildTypedDescription<IReward>(reward)->Award(&player);
    // Looked up on demand, so a setup without location rewards or buildings needs no location.
    const auto location = [&] {
        const GlobalMapMovement& movement = player.GlobalMapMovement();
        return manager.LocationsManager->GetLocation(movement.GlobalMapLocationDescription().Id(),
                                                     movement.CurrentLevel());
    };
    for (const NodePtr& reward : Raw::GetNodeList(_setup, "location_rewards"))
        Description::BuildTypedDescription<IReward>(reward)->Award(location().get());
    if (_setup->Contains("buildings")) {
        // Held in a local because Place gets a plain pointer to it.
        const auto site = location();
        PrebuiltBase(Raw::GetNode(_setup, "buildings"))
            .Place(site->BuilderModel(), manager.References(), site.get());
    }
}

}  // namespace game
