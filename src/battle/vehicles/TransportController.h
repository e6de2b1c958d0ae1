#pragma once

#include "location/scene/objects/ITargetController.h"
#include "platform/render/Material.h"
#include "ui/ControllerBase.h"

namespace platform {
class Animator;
class Drawable;
class SphereCollider;
}  // namespace platform

namespace game {

class BattleController;
class CharacterController;
class FollowObject;
class GameManager;
class LineAnimation;
class TransportModel;

struct PaintTexture {
    void Read(Fields& fields);

    std::string Id;
    TexturePtr Texture;
};

struct TransportContainer {
    void Read(Fields& fields);
    /// An unknown id leaves the paint as it is.
    void SetTexture(std::string_view id);

    Handle<SceneObject> RootTransform;  ///< the body, which slides during the arrival
    Handle<SceneObject> RiderRoot;
    Handle<platform::Animator> Animator;
    Handle<game::LineAnimation> LineAnimation;
    Handle<SphereCollider> UseCollider;
    Handle<SceneObject> UseTransform;
    Handle<NavMeshObstacle> Obstacle;
    Handle<Drawable> Renderer;  ///< the painted parts
    std::vector<PaintTexture> TextureList;
    Handle<SceneObject> RideFx, WalkFx;
};

/// The view of a vehicle in a location: a use target that wears its model's paint pattern.
class TransportController final : public ControllerBase, public IUseTargetController {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    /// `isSelf`: it is the player's own, so it needs no unlocking and can be ridden.
    void Init(GameManager& manager, BattleController& battleController, game::TransportModel& transportModel,
              bool isSelf);
    void Dispose() override;

    TransportContainer Container;
    game::TransportModel& TransportModel() const;
    bool IsSelf() const { return _isSelf; }
    void UseCollidersEnabled(bool state);
    /// The character rides in, or pushes the vehicle in when its tank is empty.
    void AnimateIncoming(CharacterController& character);

    bool CheckUse() const override { return true; }
    float Radius() const override;
    const std::string& ControllerTag() const override;
    SceneObject* Transform() const override { return Container.UseTransform.Get(); }
    platform::Collider* Collider() const override;
    NavMeshObstacle* Obstacle() const override;

 private:
    void SetPaint();
    void OnModelChanged(game::TransportModel& model);
    Routine PlayArrival(Handle<CharacterController> character);

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
    Handle<game::TransportModel> _transportModel;
    std::string _cashedPaintPattern;
    bool _isSelf = false;
};

}  // namespace game
