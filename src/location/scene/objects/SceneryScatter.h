#pragma once

#include "platform/render/Material.h"
#include "platform/render/Mesh.h"
#include "ui/ControllerBase.h"

#include <vector>

namespace game {

struct NoiseValues;

/// Set dressing without colliders: ground cover in the playable area, and woods or cliffs in the border
/// around it. It sits on a decor object and runs when it starts, after generation, with a random generator of
/// its own, so changing it moves nothing else.
///
/// Each layer samples a jittered grid. Points are rejected by their distance from the edge, by the terrain
/// noise and near other objects; the meshes on the rest are merged into one batch per chunk.
class SceneryScatter final : public Component {
 public:
    struct Layer {
        void Read(Fields& fields);
        bool Accepts(const NoiseValues& noise) const;

        std::vector<MeshPtr> meshes;
        /// Multiplies the vertex colours; each instance takes a blend of the two.
        std::vector<Color> tints;
        float spacing = 4;
        Vector2 scale{0.8f, 1.2f};
        Vector2 yaw{0, 360};
        /// Distance beyond the edge of the playable area; negative inside.
        Vector2 band{-1000, -0.5f};
        /// The share of the ground that is left bare, in patches about 8 units wide.
        float gaps = 0;
        /// Accepted ranges of the terrain noise.
        Vector2 noiseA{-9, 9}, noiseB{-9, 9}, noiseC{-9, 99};
    };

    void Read(Fields& fields) override;
    void OnStart() override;

    /// For the border, and for the ground cover inside it.
    MaterialPtr BorderMaterial, CoverMaterial;
    std::vector<Layer> Layers;
    /// Rectangles of world (x, z) whose grass is lowered: roads and camps.
    std::vector<Rect> Grassless;
};

}  // namespace game
