#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"

#include <vector>

namespace game {

class BushObjectModel;
class CharacterModel;

/// The bushes that a character stands in and whether the player sees it. Owned by the character, kept up to
/// date by the battle scene, not saved.
class CharacterBushState {
 public:
    explicit CharacterBushState(CharacterModel& character) : _character(character) {}

    std::vector<BushObjectModel*> Bushes() const;
    void AppendToBush(Handle<BushObjectModel> bush);
    void RemoveFromBush(Handle<BushObjectModel> bush);
    /// Raised by every append and remove, also when the set stays the same.
    Event<CharacterModel&> BushChanged;

    bool Visible() const { return _visible; }
    void SetVisible(bool visible) { _visible = visible; }
    bool InBushVisibleState() const { return _inBushVisibleState; }
    void SetInBushVisibleState(bool state) { _inBushVisibleState = state; }

 private:
    CharacterModel& _character;
    std::vector<Handle<BushObjectModel>> _bushes;
    bool _visible = false, _inBushVisibleState = false;
};

}  // namespace game
