/*
 * Restores a location from its save node or, given an empty one, sets up a blank state that Init
 * then populates. The constructor loads terrain, collections and events, clears corpses, restores
 * triggers and finally links everything into _rawData, which Node() hands out. Changes in the
 * collections, bushes excepted, are passed on as this model's own Changed. Parties are kept here
 * as handles, beside the list each character carries, and GetParty skips those whose character is
 * gone.
 */
#include "location/model/LocationModel.h"

#include "actors/CharacterModel.h"
#include "actors/Characters.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/prebuilt/BuildingLocationDescriptions.h"
#include "design/DesignVectors.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationCharacterDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ResourceObjectModel.h"
#include "location/model/events/ILocationEvent.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "rules/IAmount.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportDescription.h"
#include "transport/TransportModels.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace game {
namespace {

/// Draws the amount; any fraction counts as one more.
int DrawCount(const IAmount& amount, const IEntity* player) {
    constexpr int MaxCount = 10'000;  // a mistyped amount must not hang the game
    // Rounds up before converting: 2.1 gives 3, 2.0 gives 2. A negative result is let through,
    // since the callers count down while the number is above 0 and then add nothing.
    const int count = TruncateToInt(std::ceil(amount.Generate(player)));
    if (count > MaxCount)
        throw std::out_of_range(std::to_string(count) + " objects of one kind are too many");
    return count;
}

}  // namespace

// _rawData is declared before _version and _lastUpdate in the header because both are constructed
// on it. The references, the clock and the description are held by reference, so they must outlive
// this model.
LocationModel::LocationModel(const std::string& id, const References& references, const ITsNow& tsNow,
                             const NodePtr& save)
    : Entity(id),
      _references(references),
      _tsNow(tsNow),
      _description(references.Locations()[id]),
      _version(_rawData, "version", Raw::GetInt(save, "version", 0)),
      _lastUpdate(_rawData, "last_update", Raw::GetDouble(save, "last_update", 0)) {
    const NodePtr points = Raw::TryGetNode(save, "points_of_interest");
    for (const JsonEntry& point : points) AddPointOfInterest(point.Key(), ReadVector3(points, point.Key()));
    LoadTerrain(save);
    LoadCollections(save);
    for (const auto& [eventId, event] : _description.Events()) {
        _events.Add(eventId, FactoryManager::Factory().Build<ILocationEvent>(event->Type(), *event));
    }
    // Needs the loaded characters. Parties were filled a moment earlier, so they may now hold
    // handles to removed ones.
    ClearDeadCharacters();
    for (const JsonEntry& trigger : Raw::TryGetNode(save, "triggers")) {
        // Written straight to the node instead of through SetTrigger, so loading raises no
        // TriggerChanged and reports nothing to analytics.
        _triggers->Set(trigger.Key(), AtPlace(trigger.Key(), [&] { return trigger.Value().AsBool(); }));
    }
    // Has to follow LoadCollections, because it dereferences every collection pointer.
    FillSaveNode();
}
LocationModel::~LocationModel() = default;

void LocationModel::LoadTerrain(const NodePtr& save) {
    const int designSeed = _description.Seed();
    // A saved seed wins, then the design seed, and only -1 leads to a random draw. The fallback is
    // an argument and so is evaluated even if the save has a seed: with -1 in the design, each
    // load advances the shared generator.
    _seed =
        Raw::GetInt(save, "seed",
                    designSeed == -1 ? Random::Shared().Int(0, std::numeric_limits<int>::max()) : designSeed);
    // The noise rules receive this model before LoadCollections has registered the collections as
    // properties, so they cannot depend on those. As with the seed, the fallback is drawn even
    // when the saved value is used.
    _noiseShiftA = LoadVector3(save, "noise_shift_a", _description.GenerateNoiseShiftA(this));
    _noiseScaleA = Raw::GetFloat(save, "noise_scale_a", _description.GenerateNoiseScaleA(this));
    _noiseShiftB = LoadVector3(save, "noise_shift_b", _description.GenerateNoiseShiftB(this));
    _noiseScaleB = Raw::GetFloat(save, "noise_scale_b", _description.GenerateNoiseScaleB(this));
    _noiseShiftC = LoadVector3(save, "noise_shift_c", _description.GenerateNoiseShiftC(this));
    _noiseScaleC = Raw::GetFloat(save, "noise_scale_c", _description.GenerateNoiseScaleC(this));
}

template <class Part>
void LocationModel::Attach(std::string_view key, Part& part) {
    AddProperty(key, &part);
    // The auto& parameter accepts whatever argument type the part's event has. Capturing this fits
    // because the model owns the parts it attaches.
    part.Changed.Add(this, [this](auto&) { Changed.Raise(*this); });
}

void LocationModel::LoadCollections(const NodePtr& save) {
    // The key names both the design section and the save node.
    const auto load = [&]<class Collection>(std::unique_ptr<Collection>& collection, std::string_view key) {
        // The collection type is deduced from the pointer passed in, so one lambda serves the four
        // collections that take a clock, a design node and a save node.
        AtPlace(key, [&] {
            collection =
                std::make_unique<Collection>(_tsNow, _references.GetNode(key), Raw::TryGetNode(save, key));
        });
    };
    load(_characters, "characters");
    Attach("characters", *_characters);
    for (CharacterModel* character : _characters->Items()) {
        // Fills the map directly; AddToParty would also write the party back to the character it
        // was just read from.
        for (const std::string& party : character->Ai().Parties()) _parties[party].emplace_back(character);
    }
    load(_lootObjects, "loot_objects");
    Attach("loot_objects", *_lootObjects);
    load(_resourceObjects, "resource_objects");
    Attach("resource_objects", *_resourceObjects);
    load(_bushObjects, "bush_objects");
    AddProperty("bush_objects", _bushObjects.get());
    // Takes a context made from all references instead of one design section, so the lambda above
    // does not fit.
    AtPlace("transports", [&] {
        _transports = std::make_unique<IndexedTransportModels>(_tsNow, TransportModelsContext(_references),
                                                               Raw::TryGetNode(save, "transports"));
    });
    Attach("transports", *_transports);
    _builderModel = AtPlace("builder", [&] {
        // The grid size comes from the design, not the save: 10 chunks with a chunk border of 2, 5
        // cells per chunk and a grid border of 1 give (10 - 4) * 5 - 2 = 28 cells.
        return std::make_unique<game::BuilderModel>(_description.GridSizeX(), _description.GridSizeZ(),
                                                    _references, _tsNow, Raw::TryGetNode(save, "builder"));
    });
    Attach("builder", *_builderModel);
}

// The version and last update are missing here because their Saved members were tied to _rawData
// in the constructor. Seed and noise are written this once, as nothing changes them after loading.
void LocationModel::FillSaveNode() {
    _rawData.Set("seed", _seed);
    _rawData.Set("noise_shift_a", WriteVector3(_noiseShiftA));
    _rawData.Set("noise_scale_a", _noiseScaleA);
    _rawData.Set("noise_shift_b", WriteVector3(_noiseShiftB));
    _rawData.Set("noise_scale_b", _noiseScaleB);
    _rawData.Set("noise_shift_c", WriteVector3(_noiseShiftC));
    _rawData.Set("noise_scale_c", _noiseScaleC);
    _rawData.Embed("loot_objects", *_lootObjects);
    _rawData.Set("triggers", _triggers);
    _rawData.Embed("resource_objects", *_resourceObjects);
    _rawData.Embed("bush_objects", *_bushObjects);
    _rawData.Embed("transports", *_transports);
    _rawData.Embed("characters", *_characters);
    _rawData.Embed("builder", *_builderModel);
    _rawData.Set("points_of_interest", _pointsOfInterest);
}

// Adds to whatever the collections already hold and clears nothing, so it is meant for a location
// built from an empty node.
void LocationModel::Init(IEntity* player) {
    SetVersion(_description.Version());
    const std::vector<int32_t>& sets = _description.RewardsSet();
    // Drawn once per location, so crates and avatar groups share one reward set; 0 stands in when
    // the design lists none.
    const int rewardSet = sets.empty() ? 0 : Random::Shared().Pick(sets);
    InitLocation(player, rewardSet);
    InitAvatars(player, rewardSet);
    InitBuilder();
    _lastUpdate = _tsNow.Now();
}

void LocationModel::InitLocation(IEntity* player, int rewardSet) {
    for (const auto& [id, amount] : _description.ResourceObjects()) {
        // The amount is drawn once, in the loop's initializer; testing against a fresh draw on
        // every pass would skew the count.
        for (int left = DrawCount(*amount, player); left > 0; --left) _resourceObjects->AddItem(id);
    }
    for (const auto& [id, amount] : _description.BushObjects()) {
        for (int left = DrawCount(*amount, player); left > 0; --left) _bushObjects->AddItem(id);
    }
    for (const auto& [id, amount] : _description.LootObjects()) {
        for (int left = DrawCount(*amount, player); left > 0; --left) {
            Owned<LootObjectModel> loot = _lootObjects->BuildItem(id, JsonNode::Make());
            // Filled before it joins the collection, so whatever reacts to the addition finds its
            // contents in place.
            loot->Init(player, rewardSet);
            _lootObjects->AddItem(std::move(loot));
        }
    }
    for (const auto& [id, placement] : _description.Transports()) _transports->Spawn(*placement);
}

void LocationModel::InitAvatars(IEntity* player, int rewardSet) {
    for (const auto& group : _description.Avatars()) {
        for (int left = DrawCount(group->Amount(), player); left > 0; --left) {
            group->Generate(*_characters, *this, player, rewardSet);
        }
    }
    for (const auto& [id, places] : _description.UniqueAvatars()) {
        // One character per place, with no amount drawn: an avatar with three places yields three
        // characters. They get reward set 0, not the one picked for the location.
        for (const auto& [position, rotation] : places) {
            CharacterModel& character = _characters->CreateAvatar(id, position, player, 0, "", 0);
            character.SetRotation(rotation);
            // Comes after both the position and the rotation have been given.
            character.InitPosition();
        }
    }
}

void LocationModel::InitBuilder() { _description.Buildings().Place(*_builderModel, _references, this); }

void LocationModel::ReloadBuilder() {
    // Stamped before the rebuild, so a listener to a Changed forwarded from the builder already
    // reads the new time.
    _lastUpdate = _tsNow.Now();
    // The old structures go first, so the prebuilt ones are placed on an empty grid.
    _builderModel->ClearAll();
    InitBuilder();
}

bool LocationModel::CheckTrigger(std::string_view trigger) const {
    return Raw::GetBool(_triggers, trigger, false);
}

void LocationModel::SetTrigger(const GameContext* context, const std::string& trigger, bool value) {
    _triggers->Set(trigger, value);
    // Only the name is reported, whether the trigger is being set or cleared.
    if (context) context->Analytics().BunkerTrigger(trigger);
    // Raised after the value is stored, so a handler that calls CheckTrigger sees the new one. It
    // fires even if the value did not change.
    TriggerChanged.Raise(trigger, value);
}

// A party whose members have all gone gives an empty list; only an id missing from the map throws.
std::vector<CharacterModel*> LocationModel::GetParty(std::string_view partyId) const {
    const auto party = _parties.find(partyId);
    if (party == _parties.end()) {
        throw std::out_of_range("\"" + Id() + "\" has no party \"" + std::string(partyId) + "\"");
    }
    std::vector<CharacterModel*> members;
    for (const Handle<CharacterModel>& member : party->second) {
        if (member) members.push_back(member.Get());
    }
    return members;
}

void LocationModel::AddToParty(const std::string& partyId, CharacterModel& character) {
    _parties[partyId].emplace_back(&character);
    // The character keeps the party too, and LoadCollections rebuilds _parties from there after a
    // load.
    character.Ai().SetParties(partyId);
}

Vector3 LocationModel::GetPointOfInterest(std::string_view id) const {
    return ReadVector3(_pointsOfInterest, id);
}

void LocationModel::AddPointOfInterest(std::string_view id, Vector3 point) {
    _pointsOfInterest->Set(id, WriteVector3(point));
}

// Sums over separate owners: 2 on a corpse, 3 in a crate and 5 in a building project give 10. What
// living characters carry is left out.
int LocationModel::StackAmount(std::string_view stackId) const {
    int amount = 0;
    const auto count = [&](const IEntity* owner) {
        amount += PartOf<Inventories>(owner, "inventories").StackAmount(stackId);
    };
    for (const CharacterModel* character : _characters->Items()) {
        if (character->IsDead()) count(character);
    }
    std::ranges::for_each(_lootObjects->Items(), count);
    std::ranges::for_each(_transports->Items(), count);
    const FurnitureBuildings& furniture = _builderModel->Furnitures();
    std::ranges::for_each(furniture.Get("container"), count);
    for (const IFurnitureBuilding* piece : furniture.Get("collection")) {
        // Casting to a reference means that a piece listed under "collection" with another type
        // throws std::bad_cast instead of being skipped.
        const auto& parts = dynamic_cast<const CollectionFurnitureBuilding&>(*piece).Collection().Amounts();
        if (const auto part = parts.find(std::string(stackId)); part != parts.end()) amount += part->second;
    }
    return amount;
}

void LocationModel::ClearDeadCharacters() {
    std::vector<std::string> corpses;
    for (const CharacterModel* character : _characters->Items()) {
        if (character->Stats()["health"].Amount() <= 0 &&
            !_description.AlwaysShowCorpse().contains(character->AvatarId())) {
            // Indexes are gathered first and removed afterwards, because removing inside the loop
            // would change the collection being iterated.
            corpses.push_back(_characters->GetIndex(*character));
        }
    }
    for (const std::string& index : corpses) _characters->RemoveItem(index);
}

// Only reads, and stops at the first problem: characters are checked before the builder runs its
// own check.
void LocationModel::ThrowIfDamaged() const {
    for (const CharacterModel* character : _characters->Items()) {
        if (character->AvatarId().empty())
            throw std::invalid_argument("\"characters\" has one without an \"avatar_id\"");
    }
    _builderModel->ThrowIfDamaged();
}

}  // namespace game
