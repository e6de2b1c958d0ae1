/*
 * Builds a generated location with its lighting, camera and a person, and lets a tool move the
 * viewpoint and the time of day. The constructor wires up the managers and the view template
 * before it creates and enters the location, and then sets noon and looks at the start. The
 * setters change the live scene, so a frame has to be drawn before a change can be seen.
 */
#include "PlacePreview.h"

#include "app/DayNightTimeManager.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/MiniMapRenderer.h"
#include "location/scene/rendering/ReflectionController.h"
#include "location/scene/rendering/SunLightSystem.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/scene/Layers.h"

#include <algorithm>

namespace game {

PlacePreview::PlacePreview(const std::string& place, int seed, const std::string& view) {
    // The managers read the clock of the root's own context.
    scene.rootContext.SetTsNow(&scene.model);
    auto* dayNight = scene.world.Make("DayNight")->Add<DayNightTimeManager>();
    dayNight->Init(scene.manager);
    scene.manager.DayNightTimeManager = dayNight;

    // The template has to provide the sun, the camera and the "PlayerLight" child, as SetHour and
    // LookAt use them.
    _view = Template::Make(scene.world, view);
    if (!_view) throw std::invalid_argument("there is no template " + view);
    _person = scene.world.Make("Person");
    auto* body = _person->Add<MeshRenderer>();
    body->SetMesh(Model::LoadMesh("people/person"));
    body->SetSharedMaterial(Material::Load("player"));
    _person->SetLayer(LayerByName("ShadowCasterDynamic"));
    _sun = _view->Find<SunLightSystem>();
    _camera = _view->FindBelow<Camera>();
    scene.reflection = _view->FindBelow<ReflectionController>();

    scene.Create(place, seed);
    scene.Enter();
    _sun->Init(scene.manager);
    SetHour(12);
    LookAt(Start());
}

void PlacePreview::SetHour(float hour) {
    // Noon becomes 1800 and hour 24 becomes 3600. The managers' clock is this model, so the time
    // is set before the update reads it.
    scene.model.now = hour * 150;  // an hour of server time is a day
    scene.manager.DayNightTimeManager->OnUpdate();
    _sun->UpdateLightColor(hour);
}

void PlacePreview::SetQuality(const GraphicsQuality& quality) {
    // Passes on the address, so callers should hand in an object that lasts, such as
    // GraphicsQuality::Low.
    scene.manager.QualityChanged.SetItem(&quality);
}

void PlacePreview::LookAt(Vector2 point, float pitch, float distance) {
    _person->SetPosition({point.x, 0, point.y});
    _person->SetEuler({0, 200, 0});
    _view->FindChild("PlayerLight")->SetPosition({point.x, 2, point.y});
    // The camera hangs on a rig that stands at the point. Pitch turns the rig, and the camera sits
    // back along the rig's own axis, so it circles the point at a constant distance.
    SceneObject& rig = *_camera->Object()->Parent();
    rig.SetPosition({point.x, 0.75f, point.y});
    rig.SetEuler({pitch, 45, 0});
    _camera->Object()->SetLocalPosition({0, 0, -distance});
    // The far plane only ever grows: distance 170 raises it to at least 510, and a later close
    // view keeps that.
    for (Camera* camera : _view->FindAllBelow<Camera>()) camera->far = std::max(camera->far, distance * 3);
    // The usual distance of 25 gives 1, and 170 gives 6.8, so the fog moves back with the camera.
    _sun->SetFogDistanceScale(distance / 25);
}

void PlacePreview::ShowMiniMap() {
    SceneObject* miniMap = Template::Make(scene.world, "location/MiniMap");
    miniMap->Find<MiniMapRenderer>()->Init(*scene.controller, *_person);
    // Without a target, the minimap's camera draws to the window, and the main camera is switched
    // off to leave it the picture.
    miniMap->FindBelow<Camera>()->target = nullptr;
    _camera->Object()->SetActive(false);
}

Vector2 PlacePreview::Start() const {
    const auto& spawn = scene.controller->PlayerSpawnSlot();
    return spawn ? spawn->PositionXZ : Vector2(0, 0);
}

Vector2 PlacePreview::DensestPoint() const {
    const std::vector<ResourceObjectModel*> objects = scene.location->ResourceObjects().Items();
    // The maximum of an empty range is undefined, so this case falls back to the start.
    if (objects.empty()) return Start();
    const auto neighbours = [&](const ResourceObjectModel* object) {
        // An object also counts itself, which adds one to every count and leaves the choice
        // unchanged. Every count walks the whole list, so the cost grows with the square of its
        // length.
        return std::ranges::count_if(
            objects, [&](auto* other) { return Distance(other->Position(), object->Position()) < 10; });
    };
    const Vector3 position = std::ranges::max(objects, {}, neighbours)->Position();
    return {position.x, position.z};
}

}  // namespace game
