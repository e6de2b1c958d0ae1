/*
 * Computes vertex lighting on the CPU, either directly on the calling thread or as a job. The
 * constructor takes a snapshot of the lights; a bake first blackens the meshes that need it and
 * then adds one light after another. Meshes are chosen by NeedsBaking in both passes, so its flags
 * must not change during a bake.
 */
#include "location/scene/rendering/baking/BakeThreadJob.h"

#include <cmath>

#include <glm/geometric.hpp>

namespace game {

BakeThreadJob::BakeThreadJob(const std::vector<Handle<CustomPointLight>>& lights,
                             std::vector<std::shared_ptr<BakeMeshContainer>> containers)
    : _containers(std::move(containers)) {
    for (const Handle<CustomPointLight>& it : lights) {
        if (it)
            _lights.push_back(
                {it->On, it->Position, it->Radius, it->Intensity, it->Color, it->MeshesInRange});
    }
}

void BakeThreadJob::BakeColorToMesh(bool inited) {
    // Without lights the colours stay as captured.
    if (_lights.empty()) return;
    for (const auto& mesh : _containers) {
        if (!mesh->NeedsBaking(inited)) continue;
        // Clearing must finish before any light is added, since the lights accumulate. Alpha is
        // kept.
        for (Color& color : mesh->ColorsList) color = {0, 0, 0, color.a};
    }
    for (const LightData& light : _lights) {
        if (!light.on || IsStopping()) continue;
        for (const auto& mesh : light.meshes) {
            if (mesh->NeedsBaking(inited)) BakeColors(*mesh, light);
        }
    }
}

void BakeThreadJob::BakeColors(BakeMeshContainer& mesh, const LightData& light) {
    const float attenuation = AttenuationScale / (light.radius * light.radius);
    for (size_t i = 0; i < mesh.VertexList.size(); ++i) {
        const Vector3 toLight = light.position - Vector3(mesh.LocalMatrix * Vector4(mesh.VertexList[i], 1));
        // The lower bound avoids dividing by zero when the light sits exactly on a vertex.
        const float squaredDistance = std::max(glm::dot(toLight, toLight), 0.000001f);
        const Vector3 direction = Normalized(toLight * (1 / std::sqrt(squaredDistance)));
        const float lambert =
            std::max(0.0f, glm::dot(direction, Normalized(mesh.TransformRotation * mesh.NormalsList[i])));
        // With radius 5 and distance 1, attenuation is 25 / 25 = 1, so a light of intensity 1
        // facing the vertex adds 1 / (1 + 1) = 0.5.
        const float factor = 1 / (attenuation * squaredDistance + 1) * (lambert * light.intensity);
        Color& color = mesh.ColorsList[i];
        color.r += light.color.r * factor;
        color.g += light.color.g * factor;
        color.b += light.color.b * factor;
    }
}

}  // namespace game
