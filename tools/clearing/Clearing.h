#pragma once

#include "Figure.h"
#include "platform/base/Math.h"
#include "platform/base/random/Random.h"
#include "platform/render/Material.h"
#include "platform/render/models/Model.h"

#include <string>

namespace platform {
class Camera;
class SceneObject;
class World;
}  // namespace platform

namespace clearing {

class Daylight;
class Hero;

/// A place of 64 x 64 units in which everything lives that the platform can do: to look at, to play in and to
/// measure. A touch sends the hero somewhere, lets him strike a figure, or opens and closes the gate.
class Clearing {
 public:
    /// `hour` runs from 0, the afternoon, to 1, nightfall.
    Clearing(platform::World& world, int figures, float hour);

    /// A point of the screen, in pixels.
    void Touch(platform::Vector2 point);

 private:
    void MakeGround();
    void MakeWood();
    void MakeGrass();
    void MakeLight(float hour);
    void MakeCamp();
    void MakeGate(platform::Vector3 place);
    void MakePaths();
    void MakeFigures(int count);
    void MakeEye();

    platform::SceneObject* Put(const std::string& model, platform::Vector3 place, float turn,
                               float scale = 1);
    /// One that nobody can walk through.
    platform::SceneObject* PutThing(const std::string& model, platform::Vector3 place, float turn,
                                    float scale = 1);
    void BlockTrunk(platform::SceneObject& object, float radius);
    void BlockBox(platform::SceneObject& object, const platform::Box& bounds);
    Figure* PutFigure(const Figure::Kind& kind, platform::Vector3 place, float turn);
    platform::SceneObject* Hold(const Figure& figure, const char* grip, const char* tool);
    /// How far from the middle of the clearing, 0 to 1 at the first trees.
    static float Openness(platform::Vector3 place);

    platform::World& _world;
    platform::Random _random{7};
    platform::MaterialPtr _surface;
    platform::MaterialPtr _foliage;
    Daylight* _daylight = nullptr;
    Hero* _hero = nullptr;
    platform::Camera* _camera = nullptr;
    int _figures = 0;
};

}  // namespace clearing
