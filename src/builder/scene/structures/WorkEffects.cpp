/*
 * Reads the particle systems and objects that show work in progress, then switches them on or off
 * together with the structure material's emission.
 */
#include "builder/scene/structures/WorkEffects.h"

#include "builder/scene/structures/BuilderStructureContainer.h"
#include "platform/render/Material.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/scene/Fields.h"

namespace game {

void WorkbenchStructureContainer::Read(Fields& fields) {
    fields.Get("workEffects", WorkEffects);
    fields.Get("workObjects", WorkObjects);
}

void WorkbenchStructureContainer::SetWorking(BuilderStructureContainer& structure, bool working) const {
    for (const Handle<ParticleSystem>& effect : WorkEffects) working ? effect->Play() : effect->Stop();
    for (const Handle<SceneObject>& object : WorkObjects) object->SetActive(working);
    // DefaultMaterial is dereferenced without a check, so the structure must have it before the
    // first call.
    structure.DefaultMaterial->SetFloat("_EmitValue", working ? 1 : 0);
}

}  // namespace game
