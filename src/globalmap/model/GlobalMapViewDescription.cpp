/*
 * Turns the design data for showing the global map into read-only objects. A map view builds a
 * dictionary of location views from its "locations" node, and each location view reads its own
 * node once, in its constructor, with fallbacks for several missing values. Speeches, temperature
 * and stat rows need more than one read, so they are completed in the constructor body.
 */
#include "globalmap/model/GlobalMapViewDescription.h"

#include "globalmap/model/GlobalMapDescription.h"
#include "rules/IRequirement.h"
#include "rules/Rule.h"

namespace game {

GlobalMapLocationViewDescription::GlobalMapLocationViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _name(Raw::GetTerm(node, "name")),
      _tags(Raw::GetStringList(node, "tags")),
      _icon(Raw::GetSprite(node, "icon")),
      _largeIcon(Raw::GetSprite(node, "large_icon")),
      _event(Raw::TryGetId(node, "event", MapEventIds)),
      _event3dModel(Raw::GetString(node, "event_3d_model", "")),
      _garrison(Raw::TryGetId(node, "garrison", "resources")),
      _tierLevel(Raw::GetInt(node, "tier_level", 0)),
      _requiredRecipe(Raw::TryGetId(node, "required_recipe", "recipes")),
      _customRequirementText(Raw::GetTerm(node, "custom_requirement_text")),
      _requiredPanelText(Raw::GetTerm(node, "required_panel_text")),
      _customDescriptionText(Raw::GetTerm(node, "custom_description_text")),
      _enemy(Raw::GetBool(node, "enemy", false)),
      _oilPump(Raw::GetBool(node, "oilpump", false)),
      _needTransport(Raw::GetBool(node, "need_transport", false)),
      _speechMax(Raw::GetInt(node, "speech_max", 0)),
      _speechInterval(Raw::GetFloat(node, "speech_interval", 0)),
      _temperature(Raw::GetIntList(node, "temperature")) {
    // A speech owns its requirement through a unique_ptr and so can only be moved. Each is
    // therefore built as a temporary and moved into the list.
    for (const NodePtr& speech : Raw::GetNodeList(node, "speeches")) {
        _speeches.push_back({Raw::GetTerm(speech, "text"), Raw::GetFloat(speech, "duration", 0),
                             Raw::GetInt(speech, "weight", 0), BuildRule<IRequirement>(speech, "requirement"),
                             Raw::GetBool(speech, "urgent", false)});
    }
    // Guarantees at least two values to callers of Temperature(). A shorter list is replaced as a
    // whole: {12} becomes {5, 26}, not {12, 26}.
    if (_temperature.size() < 2) _temperature = {5, 26};
    const NodePtr stats = Raw::TryGetNode(node, "stats");
    for (const JsonEntry& row : stats) _stats.emplace(row.Key(), Raw::GetStringList(stats, row.Key()));
}

// Defined here because the header only declares IRequirement, and destroying the speeches needs
// the full type.
GlobalMapLocationViewDescription::~GlobalMapLocationViewDescription() = default;

GlobalMapViewDescription::GlobalMapViewDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _locations(
          BuildDictionaryDescription<GlobalMapLocationViewDescription>(Raw::GetNode(node, "locations"))) {}

}  // namespace game
