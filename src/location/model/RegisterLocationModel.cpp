/*
 * Ties the location classes to the design data from two sides, one for each overload. The factory
 * overload enters the type keys under which characters, events, event actions, spawn positions and
 * requirements are built. The overload for the design data hands over the functions that build the
 * view and location sections, and trial builders for resource, loot and bush objects.
 */
#include "location/model/RegisterLocationModel.h"

#include "design/Factory.h"
#include "design/References.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LocationCharacterDescription.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationViewDescription.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterLocationEventActions(FactoryBuilder& factory);
void RegisterLocationEvents(FactoryBuilder& factory);
void RegisterLocationRequirements(FactoryBuilder& factory);
void RegisterLocationSpawnPositions(FactoryBuilder& factory);

namespace {

// Builds the model as a temporary, with a fresh node in place of a save, and drops it at once. The
// only outcome for the caller is whether the constructor throws.
void TryResourceObject(const std::string& id, const NodePtr& node) {
    ResourceObjectModel(id, node, JsonNode::Make());
}
void TryLootObject(const std::string& id, const NodePtr& node) {
    LootObjectModel(id, node, JsonNode::Make());
}
void TryBushObject(const std::string& id, const NodePtr& node) { BushObjectModel(id, node); }

}  // namespace

void RegisterLocationModel(FactoryBuilder& factory) {
    // The base class is a variant in its own right, so a plain character needs no subclass.
    factory.AddVariant<LocationCharacterDescription, LocationCharacterDescription>("common");
    factory.AddVariant<LocationCharacterDescription, CustomLocationCharacterDescription>("custom");

    RegisterLocationEvents(factory);
    RegisterLocationEventActions(factory);
    RegisterLocationSpawnPositions(factory);
    RegisterLocationRequirements(factory);
}

void RegisterLocationModel(References& design) {
    design.LootObjectViews.BuildWith(CreateView);
    design.ResourceObjectViews.BuildWith(CreateView);
    design.BushObjectViews.BuildWith(CreateView);
    design.LocationDecorObjectViews.BuildWith(CreateView);
    design.Locations.BuildWith(CreateDescriptions);
    design.LocationsView.BuildWith(CreateDescriptions);

    design.TryWith("resource_objects", TryResourceObject);
    design.TryWith("loot_objects", TryLootObject);
    design.TryWith("bush_objects", TryBushObject);
}

}  // namespace game
