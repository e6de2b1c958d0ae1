/*
 * Drives vertex light baking over the life of a scene. Init captures lights and meshes, links each
 * light to the meshes it reaches and bakes synchronously. Afterwards OnFrame runs one Bake cycle
 * at a time: refresh dirty lights, test visibility, run a job if needed, then upload the colours
 * and write the light values back. The containers are shared with the job and the lights, and
 * their flags decide what each cycle touches. UndergroundLighting starts it all once the sun
 * system is ready.
 */
#include "location/scene/rendering/baking/BakeVertexLight.h"

#include "location/scene/rendering/SunLightSystem.h"
#include "location/scene/rendering/baking/BakeThreadJob.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Light.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace game {

void BakeVertexLight::Read(Fields& fields) {
    fields.Get("sunLight", SunLight);
    fields.Get("mainCamera", MainCamera);
}

void BakeVertexLight::Init() {
    if (SunLight) SunLight->intensity = 0.3f;
    GetWorld().Single<Renderer>().ambient = DungeonAmbient;
    CollectLights();
    CollectMeshes();
    // Needs both collections to be complete, because it matches lights with containers.
    for (const Handle<CustomPointLight>& light : _lights) FindMeshesInRange(*light);
    PublishSunIntensity();
    // Runs on the calling thread, so the colours are ready for the upload in the next line.
    // Passing false bakes every mesh regardless of its flags.
    BakeThreadJob(_lights, _containers).BakeColorToMesh(false);
    SetColor(false);
}

void BakeVertexLight::Dispose() {
    // A cycle still waiting for its job must not resume and upload into meshes released below.
    _bake.Stop();
    for (const auto& mesh : std::exchange(_containers, {})) {
        // Lights and a running job may still share the container, so dropping the list alone would
        // not release the mesh copy.
        mesh->MeshCopy = nullptr;
        if (mesh->VertexBakeObject && mesh->VertexBakeObject->MeshFilter)
            mesh->VertexBakeObject->MeshFilter->SetMesh(nullptr);
    }
    _lights.clear();
}

/// Every lit shader adds this uniform, so it must not outlive the scene.
void BakeVertexLight::OnDisable() { GlobalUniforms().SetFloat("_DirectLightIntensity", 0); }

void BakeVertexLight::CollectLights() {
    _lights.clear();
    for (CustomPointLight* light : GetWorld().All<CustomPointLight>()) {
        const auto* source = light->Object()->Find<Light>();
        if (!source)
            throw std::logic_error("the CustomPointLight of \"" + light->Object()->Path() +
                                   "\" has no Light");
        light->Position = light->Object()->Position();
        light->On = source->IsEnabled();
        light->Color = source->color;
        light->Radius = source->range;
        light->Intensity = source->intensity;
        _lights.emplace_back(light);
    }
}

void BakeVertexLight::CollectMeshes() {
    _containers.clear();
    for (VertexBakeObject* object : GetWorld().All<VertexBakeObject>()) {
        MeshRenderer* renderer = object->MeshFilter.Get();
        if (!renderer || !renderer->GetMesh()) continue;
        // Works on a copy of the data, so objects that share a mesh each get their own light
        // colours.
        MeshData data = renderer->GetMesh()->Data();
        if (data.normals.empty()) ComputeNormals(data);
        // BakeColors indexes positions, normals and colours with the same i, so the colour list
        // needs one entry per vertex.
        if (data.light.empty()) data.light.assign(data.positions.size(), Color{0, 0, 0, 1});

        BakeMeshContainer& mesh = *_containers.emplace_back(std::make_shared<BakeMeshContainer>());
        mesh.VertexBakeObject = object;
        mesh.LocalMatrix = renderer->Object()->WorldMatrix();
        mesh.TransformRotation = renderer->Object()->Rotation();
        mesh.Bounds = renderer->WorldBounds();
        mesh.VertexList = data.positions;
        mesh.NormalsList = data.normals;
        mesh.ColorsList = data.light;
        // Moves the data away, so the lists above have to be copied first.
        mesh.MeshCopy = std::make_shared<Mesh>(std::move(data));
        renderer->SetMesh(mesh.MeshCopy);
    }
}

void BakeVertexLight::FindMeshesInRange(CustomPointLight& light) const {
    light.MeshesInRange.clear();
    for (const auto& mesh : _containers) {
        if (!mesh->VertexBakeObject || mesh->VertexBakeObject->RoomIndex != light.RoomIndex) continue;
        // Measures to the nearest point of the bounds, not their centre, so a light over the edge
        // of a wide floor still reaches it. A distance equal to the radius counts as in range.
        if (Distance(mesh->Bounds.ClosestPoint(light.Position), light.Position) > light.Radius) continue;
        light.MeshesInRange.push_back(mesh);
        if (light.IsDirty) mesh->IsDirty = true;
        if (light.Animated) mesh->NeedUpdate = true;
    }
}

void BakeVertexLight::PublishSunIntensity() const {
    static const ShaderName intensity("_DirectLightIntensity");
    if (SunLight) GlobalUniforms().SetFloat(intensity, SunLight->intensity);
}

void BakeVertexLight::OnFrame() {
    PublishSunIntensity();
    // Starting a cycle only after the last one has ended keeps two jobs from writing the same
    // colour lists.
    if (_bake.IsDone()) _bake = StartRoutine(Bake());
}

Routine BakeVertexLight::Bake() {
    // Lights may have been destroyed since the last cycle, and RefreshDirtyLights dereferences
    // each handle.
    std::erase_if(_lights, [](const auto& light) { return !light; });
    RefreshDirtyLights();
    CheckVisibility();
    // Most cycles have nothing to do and need no thread.
    if (std::ranges::any_of(_containers, [](const auto& mesh) { return mesh->NeedsBaking(true); })) {
        const auto job = MakeJob<BakeThreadJob>(_lights, _containers);
        job->Start();
        co_await job->WaitFor();
    }
    // Runs even without a job, so changes to a CustomPointLight's colour, radius or intensity
    // still reach its Light.
    SetColor(true);
}

void BakeVertexLight::RefreshDirtyLights() {
    for (const Handle<CustomPointLight>& light : _lights) {
        if (!light->IsDirty) continue;
        // Marks the meshes of the old position before the list is rebuilt; otherwise they would
        // keep the light that has moved away.
        for (const auto& mesh : light->MeshesInRange) mesh->IsDirty = true;
        light->Position = light->Object()->Position();
        // The light's flag is still set here, so the meshes at the new position become dirty too.
        // That is why it is cleared last.
        FindMeshesInRange(*light);
        light->IsDirty = false;
    }
}

void BakeVertexLight::CheckVisibility() {
    if (!MainCamera || _containers.empty()) return;
    const Frustum frustum(MainCamera->Projection() * MainCamera->WorldToCamera());
    // A dirty mesh counts as visible even off screen, so a moved light is corrected everywhere.
    // Animated lights alone rebake only what the camera sees.
    for (const auto& mesh : _containers) mesh->Visible = mesh->IsDirty || frustum.Intersects(mesh->Bounds);
}

void BakeVertexLight::SetColor(bool inited) {
    for (const auto& mesh : _containers) {
        if (!mesh->NeedsBaking(inited)) continue;
        mesh->MeshCopy->SetLight(mesh->ColorsList);
        // NeedsBaking reads this flag in the job and again above, so it can be cleared only after
        // the upload.
        if (inited) mesh->IsDirty = false;
    }
    for (const Handle<CustomPointLight>& light : _lights) {
        // Lights can vanish while the cycle waits for its job, so each handle is checked again.
        Light* target = light ? light->Object()->Find<Light>() : nullptr;
        if (!target) continue;
        target->SetEnabled(light->On);
        target->color = light->Color;
        target->range = light->Radius;
        target->intensity = light->Intensity;
    }
}

void BakeVertexLightHelper::Read(Fields& fields) { fields.Get("baker", Baker); }

void UndergroundLighting::Read(Fields& fields) {
    fields.Need("sunLightSystem", _sunLightSystem);
    fields.Need("baker", _baker);
}

void UndergroundLighting::OnLateFrame() {
    if (!_sunLightSystem->IsInitialized()) return;
    // Disabling itself first makes this a one-time start; until the system is ready, the check
    // above is repeated every late frame.
    SetEnabled(false);
    _sunLightSystem->SetDungeonMode(true);
    _baker->Init();
}

}  // namespace game
