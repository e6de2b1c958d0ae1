/*
 * Holds what a character's behaviour works with between its updates: variables, points of
 * interest, trigger names, parties and a target. The constructor copies variables, points and
 * parties from the save into fresh nodes and hangs these into the character's node, so later
 * setters edit the data to be saved in place. The target has no key there and starts out as
 * nobody.
 */
#include "actors/CharacterAiState.h"

#include "design/DesignVectors.h"
#include "design/RawNodeExtension.h"

#include <algorithm>
#include <stdexcept>

namespace game {

// `_parties` has to stay declared before `_savedParties`, which is made with its size.
CharacterAiState::CharacterAiState(LiveNode& node, const NodePtr& save)
    : _node(node),
      _parties(Raw::GetStringList(save, "parties")),
      _savedParties(JsonList::Make(_parties.size())),
      _pointsOfInterest(JsonNode::Make()),
      _behaviourVars(JsonNode::Make()) {
    const NodePtr points = Raw::TryGetNode(save, "points_of_interest");
    for (const JsonEntry& point : points) SetPointOfInterest(point.Key(), LoadVector3(points, point.Key()));
    _node.Set("points_of_interest", _pointsOfInterest);

    const NodePtr vars = Raw::TryGetNode(save, "behaviour_vars");
    for (const JsonEntry& var : vars) _behaviourVars->Set(var.Key(), Raw::GetDouble(vars, var.Key(), 0));
    _node.Set("behaviour_vars", _behaviourVars);

    SetTriggerAssociations(Raw::TryGetNode(save, "triggers"));
    // The vector and the list hold the same ids in the same order; the list is the one that gets
    // saved.
    for (const std::string& party : _parties) _savedParties->Add(party);
    _node.Set("parties", _savedParties);
}

double CharacterAiState::GetVar(std::string_view key) const { return Raw::GetDouble(_behaviourVars, key, 0); }

void CharacterAiState::SetVar(std::string_view key, double value) {
    _behaviourVars->Set(key, std::max(value, 0.0));
}

void CharacterAiState::SetPlayerTarget() {
    _targetPlayer = true;
    // At most one kind of target is set at a time. With the flag false, an empty index means
    // nobody.
    _targetIndex.clear();
}

void CharacterAiState::SetTarget(const std::string& index) {
    _targetPlayer = false;
    _targetIndex = index;
}

Vector3 CharacterAiState::GetPointOfInterest(std::string_view key) const {
    if (_pointsOfInterest->Contains(key)) return LoadVector3(_pointsOfInterest, key);
    throw std::out_of_range("the character has no point of interest \"" + std::string(key) + "\"");
}

void CharacterAiState::SetPointOfInterest(std::string_view key, Vector3 position) {
    _pointsOfInterest->Set(key, WriteVector3(position));
}

std::string CharacterAiState::GetTrigger(std::string_view key) const {
    return Raw::GetString(_triggers, key, key);
}

void CharacterAiState::SetTriggerAssociations(const NodePtr& associations) {
    // Replaces the whole table instead of merging into it.
    _triggers = associations;
    _node.Set("triggers", _triggers);
}

// Appends to both copies, so that they stay equal. A repeated id is not filtered out.
void CharacterAiState::SetParties(const std::string& partyId) {
    _parties.push_back(partyId);
    _savedParties->Add(partyId);
}

}  // namespace game
