#pragma once

#include "platform/base/random/Random.h"
#include "platform/render/Material.h"
#include "platform/scene/Component.h"

#include <string_view>
#include <vector>

namespace platform {
class Animator;
class CharacterMover;
class RigidBody;
class SkinnedMeshRenderer;
}  // namespace platform

namespace clearing {

/// What every figure of the clearing can do: go somewhere around all that stands in the way, act, and fall.
class Figure final : public platform::Component {
 public:
    struct Kind {
        const char* model;
        const char* states;
        float speed;  // units a second at a run
        float radius;
        float height;
    };
    static constexpr Kind Person{"people/person", "person", 4.2f, 0.3f, 1.8f};
    static constexpr Kind Wolf{"animals/wolf", "wolf", 5.4f, 0.35f, 0.9f};
    static constexpr Kind Deer{"animals/deer", "deer", 6.5f, 0.45f, 1.6f};

    void Become(const Kind& kind, const platform::MaterialPtr& material);
    void OnFrame() override;

    /// `haste` 1 is a run.
    void GoTo(platform::Vector3 goal, float haste);
    void Stop() { _corners.clear(); }
    bool IsOnItsWay() const { return !_corners.empty(); }
    void Face(platform::Vector3 point);

    /// Takes and keeps the pose of an action, by the name of its trigger; asked again it acts again.
    void Act(std::string_view trigger);
    void EndAction();

    void Fall(platform::Vector3 blow);
    bool HasFallen() const { return _fallen; }

    platform::SceneObject* Bone(std::string_view name) const;

 private:
    void Walk(float delta);

    const Kind* _kind = nullptr;
    platform::SkinnedMeshRenderer* _skin = nullptr;
    platform::Animator* _animator = nullptr;
    platform::CharacterMover* _mover = nullptr;
    std::vector<platform::RigidBody*> _bodies;

    std::vector<platform::Vector3> _corners;  // of its way, the next one first
    platform::Vector3 _heading{0, 0, 1};
    float _haste = 0;
    float _speed = 0;  // parts of its run
    float _shownSpeed = 0;
    int _action = 0;
    bool _fallen = false;
    double _fellAt = 0;
};

/// All figures of a world: `world.Single<Herd>()`.
struct Herd {
    explicit Herd(platform::World&) {}
    std::vector<Figure*> figures;
};

}  // namespace clearing
