#pragma once

#include "platform/base/Random.h"
#include "platform/render/Material.h"
#include "platform/render/models/Model.h"

#include <string>
#include <vector>

namespace platform {
class SceneObject;
class World;
}  // namespace platform

namespace clearing {

/// A place of 64 x 64 units to look at and to measure: ground, wood, grass, a camp and figures. What others
/// build joins here: animations take the figures, physics the trees and fences, paths the ground.
class Clearing {
 public:
    enum class Light { Day, Dusk };

    Clearing(platform::World& world, Light light, int figures);

    /// Each has a SkinnedMeshRenderer; its bones are the objects below it.
    const std::vector<platform::SceneObject*>& Figures() const { return _figures; }
    /// Everything that nobody can walk through.
    const std::vector<platform::SceneObject*>& Obstacles() const { return _obstacles; }

 private:
    void MakeGround();
    void MakeWood();
    void MakeGrass();
    void MakeCamp(Light light);
    void MakeFigures(int count);
    void MakeLight(Light light);

    platform::SceneObject* Put(const std::string& model, platform::Vector3 place, float turn,
                               float scale = 1);
    platform::SceneObject* PutFigure(const std::string& model, platform::Vector3 place, float turn);
    /// How far from the middle of the clearing, 0 to 1 at the first trees.
    static float Openness(platform::Vector3 place);

    platform::World& _world;
    platform::Random _random{7};
    platform::MaterialPtr _surface;
    platform::MaterialPtr _foliage;
    std::vector<platform::SceneObject*> _figures;
    std::vector<platform::SceneObject*> _obstacles;
};

}  // namespace clearing
