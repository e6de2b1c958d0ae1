#pragma once

#include "location/scene/rendering/baking/BakeComponents.h"
#include "platform/scene/ThreadedJob.h"

namespace game {

/// Sums Lambert lighting of point lights into the vertices of the meshes that need it. It copies the lights'
/// values and shares ownership of the containers, so scene objects may be destroyed while it runs.
class BakeThreadJob final : public ThreadedJob {
 public:
    BakeThreadJob(const std::vector<Handle<CustomPointLight>>& lights,
                  std::vector<std::shared_ptr<BakeMeshContainer>> containers);

    void BakeColorToMesh(bool inited);

 private:
    struct LightData {
        bool on;
        Vector3 position;
        float radius;
        float intensity;
        Color color;
        std::vector<std::shared_ptr<BakeMeshContainer>> meshes;
    };

    void ThreadFunction() override { BakeColorToMesh(true); }
    static void BakeColors(BakeMeshContainer& mesh, const LightData& light);

    std::vector<LightData> _lights;
    std::vector<std::shared_ptr<BakeMeshContainer>> _containers;
};

}  // namespace game
