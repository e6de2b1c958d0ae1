#pragma once

#include "location/scene/rendering/authoring/MeshGenerator.h"
#include "platform/scene/Component.h"

namespace platform {
class MeshCollider;
}

namespace game {

/// The settings of a hand-made terrain's grass, as input for MeshGenerator.
class MobileTerrain final : public Component {
 public:
    void Read(Fields& fields) override;

    Handle<MeshCollider> MaskCollider;
    bool Clusters = false;
    bool ShowClusters = false;
    int ClusterSize = 15;
    Vector2Int WorldSize{1, 1};
    Vector2Int WorldOffset;
    std::vector<GrassData> Grass;
};

/// Logs the curve of the tween on its object as a list of keyframes when the key C is released.
class DebugCurveKeys final : public Component {
 public:
    void OnFrame() override;

    static std::string Describe(const Curve& curve);

 private:
    bool _wasDown = false;
};

/// Marks an object while debugging; does nothing.
class DebugBound final : public Component {};

}  // namespace game
