#pragma once

#include "actors/CharacterModel.h"
#include "design/IndexedCollection.h"

namespace game {

struct CharactersContext {
    /// The section "characters" of the design data.
    NodePtr descriptions;
};

/// The characters of one location, corpses included: its property "characters". The player's character
/// belongs to the profile instead. Behaviours refer to characters by their index here.
class Characters : public IndexedCollection<CharacterModel, CharactersContext> {
 public:
    Characters(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save);

    /// Spawns a character. `player` may be null; `rotation` is its heading in degrees; `luid` and `rewardSet`
    /// are passed to its creation reward.
    CharacterModel& CreateAvatar(const std::string& avatarId, Vector3 position, IEntity* player,
                                 float rotation, const std::string& luid, int rewardSet);
    /// A corpse, as set dressing.
    CharacterModel& CreateDeadAvatar(const std::string& avatarId, Vector3 position, IEntity* player);

    /// A character was spawned. It is always still alive at this point.
    Event<Characters&, CharacterModel&> Created;

 private:
    Owned<CharacterModel> BuildItem(const std::string& descriptionId, const NodePtr& save) override;
    const std::string& GetDescriptionId(const CharacterModel& character) const override {
        return character.Id();
    }
    const std::string& GetItemId(const CharacterModel& character) const override { return character.Id(); }
    void AttachItem(CharacterModel& character) override;
    void DetachItem(CharacterModel& character) override;
    void OnCharacterChanged(CharacterModel&) { CallChanged(); }
};

}  // namespace game
