#pragma once

#include "actors/ai/BehaviourDescription.h"
#include "platform/base/Owned.h"

namespace game {

class CharacterModel;
class LocationModel;
class Player;

/// The AI of one character, which owns it. It acts by changing the character and queueing actions. Its state
/// is not saved: a loaded character starts over.
class IBehaviour : public Tracked {
 public:
    using Family = IBehaviour;
    using DescriptionFamily = IBehaviourDescription;
    using Creation = Owned<IBehaviour>(const IBehaviourDescription& description);

    virtual ~IBehaviour() = default;
    virtual const IBehaviourDescription& Description() const = 0;
    /// Ten times a second while the character lives in the current location. `dt` in seconds. The character
    /// may get another behaviour meanwhile.
    virtual void Update(double dt, Player& player, LocationModel& location, CharacterModel& character) = 0;
    /// Restarts it from its initial state.
    virtual void Reset() = 0;
};

}  // namespace game
