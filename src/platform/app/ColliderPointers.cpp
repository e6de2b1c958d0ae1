/*
 * Turns touches that miss the UI into presses on 3D objects. Each frame, Step goes through the
 * touches: a new one is sent through Pick to find an object with a handler, which is remembered by
 * finger, and the end of the touch goes to that same object without another raycast.
 */
#include "platform/app/ColliderPointers.h"

#include "platform/input/Input.h"
#include "platform/physics/Physics.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

#include <algorithm>

namespace platform {

ColliderPointers::ColliderPointers(World& world) : _world(world) {
    world.Single<Pointers>();  // its step comes first
    world.AddStep(Stage::Pointers, [this] { Step(); });
}

void ColliderPointers::Step() {
    const Pointers& pointers = _world.Single<Pointers>();
    if (!pointers.GetInput()) return;
    for (const Touch& touch : pointers.GetInput()->Touches()) {
        if (touch.phase == TouchPhase::Began && !pointers.IsOver(touch.finger)) {
            SceneObject* object = Pick(touch.position);
            if (!object) continue;
            // Stored before the handler runs, so the press is already on record whatever the
            // handler does to the scene.
            _pressed[touch.finger] = object;
            // Needs no null test: Pick returns just objects that have a handler.
            object->Find<ColliderPressHandler>()->OnColliderDown(touch);
        } else if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
            // Extracting removes the entry, so a press ends once. The node is empty for a finger
            // that pressed nothing here, for instance one that began over the UI.
            const auto pressed = _pressed.extract(touch.finger);
            if (!pressed || !pressed.mapped()) continue;
            // Searched again because the component may have gone since the press.
            if (auto* handler = pressed.mapped()->Find<ColliderPressHandler>()) handler->OnColliderUp(touch);
        }
    }
}

/// The topmost camera is asked first. A solid collider without a handler blocks the ray; a trigger does not.
SceneObject* ColliderPointers::Pick(Vector2 screenPoint) const {
    std::vector<Camera*> cameras = _world.All<Camera>();
    std::ranges::stable_sort(cameras, std::ranges::greater(), &Camera::order);
    for (const Camera* camera : cameras) {
        if (camera->target || camera->ReplacementShader()) continue;
        const Ray ray = camera->ScreenRay(screenPoint);
        // The first hit with a handler or a solid collider decides, so this loop relies on the
        // order of the hits.
        for (const RaycastHit& hit :
             _world.Single<Physics>().RaycastAll(ray, camera->far, camera->layers, Triggers::Include)) {
            for (SceneObject* object = hit.collider->Object(); object; object = object->Parent()) {
                if (object->Find<ColliderPressHandler>()) return object;
            }
            // Ends the search for the remaining cameras too. They get their turn when this one's
            // ray meets nothing, or just triggers without a handler.
            if (!hit.collider->IsTrigger()) return nullptr;
        }
    }
    return nullptr;
}

}  // namespace platform
