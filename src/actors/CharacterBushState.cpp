/*
 * Keeps a list of bush handles without duplicates and raises `BushChanged` after the list has been
 * updated, so handlers read the new set.
 */
#include "actors/CharacterBushState.h"

#include <algorithm>

namespace game {

std::vector<BushObjectModel*> CharacterBushState::Bushes() const {
    std::vector<BushObjectModel*> bushes;
    for (const Handle<BushObjectModel>& bush : _bushes) {
        // An empty handle is skipped here but stays in `_bushes`.
        if (bush) bushes.push_back(bush.Get());
    }
    return bushes;
}

void CharacterBushState::AppendToBush(Handle<BushObjectModel> bush) {
    if (std::ranges::find(_bushes, bush) == _bushes.end()) _bushes.push_back(bush);
    BushChanged.Raise(_character);
}

void CharacterBushState::RemoveFromBush(Handle<BushObjectModel> bush) {
    std::erase(_bushes, bush);
    BushChanged.Raise(_character);
}

}  // namespace game
