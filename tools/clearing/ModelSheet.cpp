#include "ModelSheet.h"

#include "platform/render/Drawing.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <stdexcept>

namespace clearing {

using namespace platform;

void ShowModel(World& world, const std::string& path) {
    const MeshPtr mesh = Model::LoadMesh(path);
    if (!mesh) throw std::runtime_error("there is no model " + path);
    const Box box = mesh->Bounds();
    const float size = std::max({box.Size().x, box.Size().y, box.Size().z});
    const auto material = std::make_shared<Material>("Vornk/Surface");

    // Turned to show front, half front, side, half back, back, and from the slant of the game; the last one
    // is small.
    constexpr int Count = 8;
    const float turns[Count] = {180, 140, 90, 40, 0, 150, 60, 150};
    for (int i = 0; i < Count; ++i) {
        SceneObject* object = world.Make("Model");
        auto* renderer = object->Add<MeshRenderer>();
        renderer->SetMesh(mesh);
        renderer->SetSharedMaterial(material);
        const bool slanted = i >= 5;
        const float scale = i == 7 ? 0.2f : 1.15f;
        const Vector3 place((float(i % 4) - 1.5f) * 1.15f, i < 4 ? 0.58f : -0.58f, 0);
        object->SetRotation(AngleAxis(slanted ? -55.0f : -8.0f, {1, 0, 0}) * AngleAxis(turns[i], {0, 1, 0}));
        object->SetLocalScale(Vector3(scale / size));
        object->SetPosition(place - object->Rotation() * (box.Center() * (scale / size)));
    }
    SceneObject* sun = world.Make("Sun");
    sun->SetEuler({45, -35, 0});
    sun->Add<Light>()->color = {0.85f, 0.8f, 0.7f, 1};
    world.Single<Renderer>().ambient = {0.45f, 0.48f, 0.52f, 1};

    auto* camera = world.Make("Camera")->Add<Camera>();
    camera->Object()->SetPosition({0, 0, -10});
    camera->orthographic = true;
    camera->size = 1.2f;
    camera->background = {0.34f, 0.36f, 0.33f, 1};
}

}  // namespace clearing
