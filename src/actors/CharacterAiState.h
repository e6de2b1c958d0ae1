#pragma once

#include "design/Model.h"
#include "platform/base/Vector.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

/// The blackboard of a character's behaviour, owned by the character. Everything but the target is saved.
class CharacterAiState {
 public:
    /// Loads from `save` and puts its live nodes into `node`, the character's save node.
    CharacterAiState(LiveNode& node, const NodePtr& save);

    /// 0 when unset.
    double GetVar(std::string_view key) const;
    /// A negative value is stored as 0.
    void SetVar(std::string_view key, double value);
    void ClearVars() { _behaviourVars->Clear(); }

    // The target is the player's character, the location's character with this index, or nobody.
    bool TargetPlayer() const { return _targetPlayer; }
    const std::string& TargetIndex() const { return _targetIndex; }
    void SetPlayerTarget();
    void SetTarget(const std::string& index);
    void ClearTarget() { SetTarget(""); }

    /// Throws for a key that was never set.
    Vector3 GetPointOfInterest(std::string_view key) const;
    void SetPointOfInterest(std::string_view key, Vector3 position);

    /// The location trigger associated with the key, or the key itself.
    std::string GetTrigger(std::string_view key) const;
    void SetTriggerAssociations(const NodePtr& associations);

    const std::vector<std::string>& Parties() const { return _parties; }
    /// Appends a party. Called by LocationModel::AddToParty.
    void SetParties(const std::string& partyId);

 private:
    LiveNode& _node;
    bool _targetPlayer = false;
    std::string _targetIndex;
    std::vector<std::string> _parties;
    ListPtr _savedParties;
    NodePtr _pointsOfInterest, _triggers, _behaviourVars;
};

}  // namespace game
