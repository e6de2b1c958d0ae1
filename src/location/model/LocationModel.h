#pragma once

#include "design/Saved.h"
#include "design/Table.h"
#include "platform/base/Event.h"
#include "platform/base/Vector.h"
#include "rules/Entity.h"

#include <map>
#include <memory>
#include <vector>

namespace game {

class BuilderModel;
class BushObjects;
class CharacterModel;
class Characters;
class GameContext;
class IndexedTransportModels;
class ITsNow;
class ILocationEvent;
class LocationDescription;
class LootObjects;
class References;
class ResourceObjects;

/// The saved state of one location. The global map owns it, shared with the scene that shows it. A new one is
/// built from an empty node and then filled by `Init`. Object positions are not saved: the scene derives them
/// from the seed and the noise parameters.
///
/// Entity properties: "characters", "loot_objects", "resource_objects", "bush_objects", "transports",
/// "builder".
class LocationModel : public Entity, public ILiveModel {
 public:
    LocationModel(const std::string& id, const References& references, const ITsNow& tsNow,
                  const NodePtr& save);
    ~LocationModel() override;

    /// Creates the objects, vehicles, characters and prebuilt structures of the description.
    void Init(IEntity* player);
    /// Replaces all structures by the prebuilt ones.
    void ReloadBuilder();
    const LiveNode& Node() const override { return _rawData; }

    /// Something saved changed. Triggers, points, the version and bushes do not raise it.
    Event<LocationModel&> Changed;
    Event<const std::string&, bool> TriggerChanged;

    const LocationDescription& Description() const { return _description; }
    game::Characters& Characters() const { return *_characters; }
    game::LootObjects& LootObjects() const { return *_lootObjects; }
    game::ResourceObjects& ResourceObjects() const { return *_resourceObjects; }
    game::BushObjects& BushObjects() const { return *_bushObjects; }
    IndexedTransportModels& LocationTransports() const { return *_transports; }
    game::BuilderModel& BuilderModel() const { return *_builderModel; }
    /// Not saved.
    const Table<ILocationEvent>& Events() const { return _events; }

    int Seed() const { return _seed; }
    Vector3 NoiseShiftA() const { return _noiseShiftA; }
    Vector3 NoiseShiftB() const { return _noiseShiftB; }
    Vector3 NoiseShiftC() const { return _noiseShiftC; }
    float NoiseScaleA() const { return _noiseScaleA; }
    float NoiseScaleB() const { return _noiseScaleB; }
    float NoiseScaleC() const { return _noiseScaleC; }

    /// Server time of the last `Init` or `ReloadBuilder`.
    double LastUpdate() const { return _lastUpdate; }
    int Version() const { return _version; }
    void SetVersion(int version) { _version = version; }

    /// False when it was never set.
    bool CheckTrigger(std::string_view trigger) const;
    /// `context`: reports the trigger to its analytics; may be null.
    void SetTrigger(const GameContext* context, const std::string& trigger, bool value);

    /// The members that still exist. A party that nobody ever joined is an error.
    std::vector<CharacterModel*> GetParty(std::string_view partyId) const;
    void AddToParty(const std::string& partyId, CharacterModel& character);

    /// An unknown name is an error.
    Vector3 GetPointOfInterest(std::string_view id) const;
    void AddPointOfInterest(std::string_view id, Vector3 point);

    /// How many of an item lie here: in chests, crates and vehicles, on the dead, and in building projects.
    int StackAmount(std::string_view stackId) const;

    /// Removes the corpses, except of the avatars that the description always shows. Runs at every load.
    void ClearDeadCharacters();
    /// Throws for a location from a damaged save that no scene could show.
    void ThrowIfDamaged() const;

 private:
    void LoadTerrain(const NodePtr& save);
    void LoadCollections(const NodePtr& save);
    void FillSaveNode();

    void InitLocation(IEntity* player, int rewardSet);
    void InitAvatars(IEntity* player, int rewardSet);
    void InitBuilder();

    /// Registers the part as an entity property and forwards its `Changed`.
    template <class Part>
    void Attach(std::string_view key, Part& part);

    const References& _references;
    const ITsNow& _tsNow;
    const LocationDescription& _description;

    LiveNode _rawData{
        "seed",          "noise_shift_a",     "noise_scale_a", "noise_shift_b", "noise_scale_b",
        "noise_shift_c", "noise_scale_c",     "loot_objects",  "triggers",      "resource_objects",
        "bush_objects",  "transports",        "characters",    "builder",       "last_update",
        "version",       "points_of_interest"};
    Saved<int> _version;
    Saved<double> _lastUpdate;
    int _seed = 0;
    Vector3 _noiseShiftA{}, _noiseShiftB{}, _noiseShiftC{};
    float _noiseScaleA = 0, _noiseScaleB = 0, _noiseScaleC = 0;

    std::unique_ptr<game::Characters> _characters;
    std::unique_ptr<game::LootObjects> _lootObjects;
    std::unique_ptr<game::ResourceObjects> _resourceObjects;
    std::unique_ptr<game::BushObjects> _bushObjects;
    std::unique_ptr<IndexedTransportModels> _transports;
    std::unique_ptr<game::BuilderModel> _builderModel;
    Table<ILocationEvent> _events;

    /// Not saved: rebuilt from the party lists of the characters.
    std::map<std::string, std::vector<Handle<CharacterModel>>, std::less<>> _parties;
    NodePtr _triggers = JsonNode::Make();
    NodePtr _pointsOfInterest = JsonNode::Make();
};

}  // namespace game
