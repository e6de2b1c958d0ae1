/*
 * Holds the handles to a structure's parts, filled in from the scene data, and carries out the few
 * operations that touch several of them at once. Controllers reach the colliders, materials and
 * hatch through it, so it keeps no game state of its own beyond the current material and rotation
 * index. BuilderCollider leads the other way, from a selection trigger up to the controller that
 * owns it.
 */
#include "builder/scene/structures/BuilderStructureContainer.h"

#include "builder/scene/structures/BuilderHatchController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/scene/structures/StructureMotion.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/Material.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/Fields.h"
#include "ui/effects/SfxControllers.h"

namespace game {

void BuilderCollider::OnCreate() {
    Controller = Object()->FindAbove<BuilderStructureControllerBase>();
    TriggerCollider = Object()->Find<Collider>();
}

void BuilderStructureContainer::Read(Fields& fields) {
    fields.Get("rotator", RotatorController);
    fields.Get("useTransform", UseTransform);
    fields.Get("collider", Collider);
    fields.Get("useCollider", UseCollider);
    fields.Get("selectorCollider", SelectorCollider);
    fields.Get("selector", SelectorObject);
    fields.Need("renderers", Renderers);
    fields.Get("instantiateMaterial", InstantiateDefaultMaterial);
    fields.Get("material", DefaultMaterial);
    fields.Get("availableMaterial", DraftAvailableMaterial);
    fields.Get("unavailableMaterial", DraftUnavailableMaterial);
    fields.Get("disabledMaterial", DisabledMaterial);
    fields.Get("scheme", SchemeObject);
    fields.Get("hatch", HatchController);
    fields.Get("hatchTransform", HatchTransform);
    fields.Get("hatchCollider", HatchCollider);
    fields.Get("hatchObstacle", HatchObstacle);
    fields.Get("attackCollider", AttackCollider);
    fields.Get("obstacles", Obstacles);
    fields.Get("miniMapIcon", MiniMapIconLive);
    fields.Get("rotations", Rotations);
    fields.Get("sfxDestroy", SfxDestroy);
}

// Needs a UseCollider; there is no fallback radius for a structure that has none.
float BuilderStructureContainer::UseRadius() const { return UseCollider->Radius(); }

// Null for a structure without obstacles, so callers must test the result.
NavMeshObstacle* BuilderStructureContainer::FirstObstacle() const {
    return Obstacles.empty() ? nullptr : Obstacles.front().Get();
}

// All renderers share the one instance passed in, so a later change to that material shows on each
// of them.
void BuilderStructureContainer::SetMaterial(const MaterialPtr& material) {
    for (const Handle<Drawable>& renderer : Renderers) renderer->SetSharedMaterial(material);
}

void BuilderStructureContainer::InstantiateMaterial() {
    if (!InstantiateDefaultMaterial) return;
    // The copy also replaces DefaultMaterial, so setting the default again later brings back this
    // structure's own copy. Without the copy, changing the material would also change whatever
    // else shares it.
    DefaultMaterial = std::make_shared<Material>(*DefaultMaterial);
    SetMaterial(DefaultMaterial);
}

void BuilderStructureContainer::MakeDraft() {
    if (MiniMapIconLive) MiniMapIconLive->SetActive(false);
    // A running hatch controller would switch its colliders and obstacle on again when the hatch
    // closes, undoing the two loops below.
    if (HatchController) HatchController->SetEnabled(false);
    for (auto* collider : Object()->FindAllBelow<platform::Collider>()) collider->SetEnabled(false);
    for (auto* obstacle : Object()->FindAllBelow<NavMeshObstacle>()) obstacle->SetEnabled(false);
}

}  // namespace game
