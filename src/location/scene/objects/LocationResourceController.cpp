/*
 * Ties a resource object in the scene to its model's amount. When the amount reaches 0, the
 * model's event leads through SetGathered to SetDissolved, which shows the falling object and
 * starts the Dissolve routine; that routine ends by calling SetDissolved(false) to hide it and
 * reset its pose. The chunk's batch draws the object until then, so its own renderers stay hidden
 * except during the animation. Init must come before any of this, and Dispose ends the
 * subscription.
 */
#include "location/scene/objects/LocationResourceController.h"

#include "app/GameManager.h"
#include "app/SoundManager.h"
#include "design/References.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/LocationController.h"
#include "location/scene/generation/LocationChunk.h"
#include "location/scene/generation/ProceduralHelper.h"
#include "platform/base/random/Random.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <cmath>
#include <numbers>

namespace game {
namespace {

const ShaderName DissolveUniform = "_Dissolve";
constexpr float ToppleImpulse = 0.5f;

/// 0 for the first two thirds of the timer, so that the fall is seen; then rising to 1.
float DissolveAmount(float timer) {
    // The cosine falls from 1 to 0 over the timer. At 2/3 it is 0.5, which gives 2 * 0.5 - 1 = 0;
    // at 0.8 it is about 0.31, which gives 0.38; at 1 the result is 1. Earlier values are negative
    // and are clamped to 0.
    return Clamp01(2 * (1 - std::cos(timer * std::numbers::pi_v<float> * 0.5f)) - 1);
}

}  // namespace

void LocationResourceContainer::Read(Fields& fields) {
    LocationObjectContainer::Read(fields);
    fields.Need("meshTransform", MeshTransform);
    fields.Need("resourceRenderer", ResourceRenderer);
    fields.Need("resourceMaterial", ResourceMaterial);
    fields.Need("collider", Collider);
    fields.Need("colliderDistance", ColliderDistance);
    fields.Need("useCollider", UseCollider);
    fields.Get("dissolveSpeed", DissolveSpeed);
    fields.Get("obstacle", Obstacle);
    fields.Get("fractureObject", FractureObject);
    fields.Get("fractureRenderer", FractureRenderer);
    fields.Get("resourceRigidbody", ResourceRigidbody);
}

void LocationResourceController::Init(GameManager& manager, LocationController& location,
                                      LocationChunk& chunk, ResourceObjectModel& model) {
    _manager = &manager;
    _location = &location;
    _chunk = &chunk;
    _model = &model;
    // The view is kept by address, so the table of views has to outlive this controller and must
    // not move its elements.
    _view = &manager.References().ResourceObjectViews()[model.Id()];
    // Registers this object with the model by address; Dispose removes the same handler.
    model.OnAmountChanged.Add<&LocationResourceController::OnAmountChanged>(this);

    // A material already set on the renderer wins. This step precedes the fracture setup because
    // the fracture renderer may borrow the material chosen here.
    if (!Container.ResourceRenderer->SharedMaterial()) {
        Container.ResourceRenderer->SetSharedMaterial(Container.ResourceMaterial);
    }
    if (Container.FractureRenderer && !Container.FractureRenderer->GetMesh()) {
        Container.FractureRenderer->SetMesh(Container.ResourceRenderer->GetMesh());
        Container.FractureRenderer->SetSharedMaterial(Container.ResourceRenderer->SharedMaterial());
    }
    if (Container.FractureObject) Container.FractureObject->SetActive(false);
}

// Clearing the model after unsubscribing makes CheckUse false and a second Dispose harmless to the
// event.
void LocationResourceController::Dispose() {
    if (_model) _model->OnAmountChanged.Remove<&LocationResourceController::OnAmountChanged>(this);
    _model = nullptr;
}

// The rotation and scale go to the mesh part alone, so the root keeps its own. Compare the chest
// and decor, which turn and scale the root.
void LocationResourceController::SetPosition(Vector3 position, Quaternion rotation, Vector3 scale) {
    Object()->SetPosition(position);
    Container.MeshTransform->SetRotation(rotation);
    Container.MeshTransform->SetLocalScale(scale);
}

void LocationResourceController::OnAmountChanged(int, int amount) {
    // The exchange stands last, so the flag is set only by a change to 0 while a model is present.
    // A second change to 0 then returns here and cannot restart the sound or the fall.
    if (amount != 0 || !_model || std::exchange(_dissolveStarted, true)) return;
    if (!_view->DisolveSound().empty() && _manager->SoundManager) {
        _manager->SoundManager->PlaySound(_view->DisolveSound(), Object(), true, false);
    }
    SetGathered(true, false);
    // Comes after SetGathered, which has by now put the "IgnoreMeshCombine" tag on the renderers.
    _chunk->CombineResourceChunk(_model->Id());
}

// With `instant`, SetDissolved gets false, so the object is hidden at once and no routine starts.
// Listeners, icons, blocked slots, collider and obstacle are dealt with for a gathered object in
// both modes; with `gathered` false the method ends after the tags and the visuals.
void LocationResourceController::SetGathered(bool gathered, bool instant) {
    const char* tag = gathered ? "IgnoreMeshCombine" : "Untagged";
    Container.ResourceRenderer->Object()->SetTag(tag);
    DissolveRenderer().Object()->SetTag(tag);
    SetDissolved(gathered && !instant);
    if (!gathered) return;

    OnGathered.Raise(*this);
    if (Container.MiniMapIconLive) Container.MiniMapIconLive->SetActive(false);
    if (Container.MiniMapIconLoot) Container.MiniMapIconLoot->SetActive(true);
    _location->RemoveResourceFromBlockedSlots(*this);
    Container.Collider->SetEnabled(false);
    if (Container.Obstacle) Container.Obstacle->SetEnabled(false);
}

// True starts the fall and false puts everything back to rest. The false case serves an instant or
// undone gathering as well as the end of Dissolve.
void LocationResourceController::SetDissolved(bool dissolved) {
    SetShown(dissolved);
    RigidBody* body = Container.ResourceRigidbody.Get();
    if (body) body->SetKinematic(!dissolved);
    if (dissolved) {
        // The body has just stopped being kinematic, which it must be for the impulse to move it.
        // The random angle varies the way it topples.
        if (body)
            body->AddAngularImpulse(DirectionOf(static_cast<float>(Random::Shared().Int(0, 360))) *
                                    ToppleImpulse);
        StartRoutine(Dissolve());
    } else {
        if (body) {
            // Undoes the topple, so that the body is back at its parent's origin and upright if it
            // is shown again.
            body->Object()->SetLocalPosition({0, 0, 0});
            body->Object()->SetLocalRotation(NoRotation);
        }
        DissolveRenderer().OwnMaterial().SetFloat(DissolveUniform, 0);
    }
}

void LocationResourceController::SetShown(bool shown) {
    if (Container.FractureObject) Container.FractureObject->SetActive(shown);
    // A fracture object replaces the whole mesh, so the whole mesh appears only when the template
    // has none. With `shown` false both are hidden.
    Container.ResourceRenderer->SetEnabled(shown && !Container.FractureObject);
}

Routine LocationResourceController::Dissolve() {
    Material& material = DissolveRenderer().OwnMaterial();
    material.EnableKeyword("DISSOLVE");
    // Runs once a frame. A speed of 0.5 needs two seconds to bring the timer to 1, and the speed
    // must be above 0 for the loop to end.
    for (float timer = 0; timer < 1;) {
        material.SetFloat(DissolveUniform, DissolveAmount(timer));
        co_await NextFrame();
        timer = MoveTowards(timer, 1, Container.DissolveSpeed * static_cast<float>(Time().delta));
    }
    SetDissolved(false);
}

MeshRenderer& LocationResourceController::DissolveRenderer() const {
    // Chooses by FractureRenderer, while SetShown chooses by FractureObject, so a template should
    // give both or neither for the visible mesh to be the one that dissolves.
    return Container.FractureRenderer ? *Container.FractureRenderer : *Container.ResourceRenderer;
}

bool LocationResourceController::IsBuilderObstacle() const {
    return Container.Collider->Object()->Tag() == "BuilderObstacle";
}

bool LocationResourceController::CheckUse() const { return _model && _model->Amount() > 0; }
float LocationResourceController::Radius() const { return Container.UseCollider->Radius(); }
// Returns the distance collider, not Container.Collider, which is the one that gathering disables.
Collider* LocationResourceController::Collider() const { return Container.ColliderDistance.Get(); }
NavMeshObstacle* LocationResourceController::Obstacle() const { return Container.Obstacle.Get(); }

const std::string& LocationResourceController::ControllerTag() const {
    static const std::string tag = "resource";
    return tag;
}

}  // namespace game
