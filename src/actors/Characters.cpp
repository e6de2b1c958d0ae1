/*
 * Creates, restores and watches the characters of a collection. A new one is built from an empty
 * save, initialised from its avatar and placed before it is added, and only then announced through
 * Created. Once added, its changes are passed on as changes of the collection.
 */
#include "actors/Characters.h"

#include "actors/avatars/AvatarDescription.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "design/views/IText.h"
#include "platform/base/random/Random.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

Characters::Characters(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save)
    : IndexedCollection(tsNow, {std::move(descriptions)}) {
    // Called here and not by the base constructor, during which the overrides below could not be
    // reached yet.
    Load(save);
}

CharacterModel& Characters::CreateAvatar(const std::string& avatarId, Vector3 position, IEntity* player,
                                         float rotation, const std::string& luid, int rewardSet) {
    const References& design = GameContext::Current().Design();
    const AvatarDescription& avatar = design.Avatars()[avatarId];
    const AvatarViewDescription& view = design.AvatarsView()[avatarId];
    auto owned =
        AtPlace("avatars", avatarId, [&] { return BuildItem(avatar.CharacterId(), JsonNode::Make()); });
    // Stays valid after the move below, which hands over ownership but leaves the object where it
    // is.
    CharacterModel& character = *owned;
    AtPlace("avatars", avatarId, [&] {
        character.Init(
            {.avatarId = avatar.Id(),
             .avatar = avatar,
             .name = view.Name().Value(player),
             .tsCreate = TsNow().Now(),
             .prefabIndex = Random::Shared().Int(0, static_cast<int>(view.PrefabsLocation().size())),
             .player = player,
             .luid = luid,
             .rewardSet = rewardSet});
    });
    character.Move(position, {0, rotation, 0});
    // Subscribes to the character, so its setup above does not count as a change of the
    // collection.
    AddItem(std::move(owned));
    Created.Raise(*this, character);
    return character;
}

CharacterModel& Characters::CreateDeadAvatar(const std::string& avatarId, Vector3 position, IEntity* player) {
    CharacterModel& character = CreateAvatar(avatarId, position, player, 0, "", 0);
    character.InitPosition();
    // Comes after Created, whose handlers therefore still see a living character.
    character.Stats()["health"].SetAmount(0);
    return character;
}

Owned<CharacterModel> Characters::BuildItem(const std::string& descriptionId, const NodePtr& save) {
    // `descriptionId` is a character type such as "animal", not an avatar.
    const NodePtr design = RawNodeExtension::GetNode(Context().descriptions, descriptionId);
    return AtPlace("characters", descriptionId,
                   [&] { return MakeOwned<CharacterModel>(descriptionId, design, save); });
}

void Characters::AttachItem(CharacterModel& character) {
    character.Changed.Add<&Characters::OnCharacterChanged>(this);
}
void Characters::DetachItem(CharacterModel& character) {
    character.Changed.Remove<&Characters::OnCharacterChanged>(this);
}

}  // namespace game
