/*
 * Reads the conditions for unlocking and keeps the unlocked flag, which starts from the owner's
 * save and is set by `Unlock`.
 */
#include "inventory/progress/UnlockModel.h"

#include "rules/Rule.h"

namespace game {

UnlockDescription::UnlockDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _unlockDuration(Raw::GetFloat(node, "unlock_duration", 0)),
      _unlockRequirement(BuildRuleOr<IRequirement>(node, "unlock_requirement", "true")) {}

UnlockModel::UnlockModel(const UnlockDescription& description, const NodePtr& save)
    : _description(description), _state(Raw::GetBool(save, "unlocked", false)) {}

void UnlockModel::Unlock(const IEntity* entity) {
    // A refusal is silent: state and listeners stay untouched. A repeated successful call raises
    // the event again.
    if (!_description.UnlockRequirement().Check(entity)) return;
    _state = true;
    OnChanged.Raise(true);
}

}  // namespace game
