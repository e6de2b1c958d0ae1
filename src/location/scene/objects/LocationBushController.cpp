/*
 * Keeps the bush lists of characters in step with who stands in the trigger of a bush. Init must
 * supply the model before visitors count; entering and leaving then update both the character's
 * bush state and the list of visitors kept here. Dispose uses that list to take the remaining
 * visitors out.
 */
#include "location/scene/objects/LocationBushController.h"

#include "actors/CharacterModel.h"
#include "location/model/BushObjectModel.h"
#include "location/scene/objects/ITargetController.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/Material.h"
#include "platform/scene/Fields.h"

namespace game {

void LocationBushContainer::Read(Fields& fields) {
    LocationObjectContainer::Read(fields);
    fields.Need("meshTransform", MeshTransform);
    fields.Need("resourceMaterial", ResourceMaterial);
    fields.Get("items", Items);
}

void LocationBushController::Init(LocationChunk& chunk, BushObjectModel& model) {
    _chunk = &chunk;
    _model = &model;
}

void LocationBushController::Dispose() {
    // The list is emptied before the loop, so a second Dispose finds no one to remove. Handles
    // that have become empty are skipped.
    for (const Handle<CharacterModel>& character : std::exchange(_inside, {})) {
        if (character) character->BushState().RemoveFromBush(_model);
    }
    _model = nullptr;
}

void LocationBushController::SetPosition(Vector3 position, Quaternion rotation, Vector3 scale) {
    Object()->SetPosition(position);
    // Only the mesh part turns and scales; the object itself is just moved.
    Container.MeshTransform->SetRotation(rotation);
    Container.MeshTransform->SetLocalScale(scale);
}

void LocationBushController::OnTriggerEnter(Collider& other) {
    CharacterModel* character = VisitorOf(other);
    if (!character) return;
    // A character is listed once, even if it enters again without having left.
    if (std::ranges::count(_inside, character, &Handle<CharacterModel>::Get) == 0)
        _inside.emplace_back(character);
    character->BushState().AppendToBush(_model);
}

void LocationBushController::OnTriggerExit(Collider& other) {
    CharacterModel* character = VisitorOf(other);
    if (!character) return;
    std::erase(_inside, character);
    character->BushState().RemoveFromBush(_model);
}

CharacterModel* LocationBushController::VisitorOf(const Collider& other) const {
    const auto* trigger = other.Object()->Find<ICharacterTrigger>();
    // Without a model, before Init or after Dispose, there are no visitors and trigger events do
    // nothing.
    CharacterModel* character = _model && trigger ? trigger->CharacterModel() : nullptr;
    return character && !character->IsDead() ? character : nullptr;
}

}  // namespace game
