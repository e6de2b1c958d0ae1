#pragma once

#include "actors/actions/LocationAction.h"
#include "platform/base/Vector.h"

namespace game {

class CharacterModel;
class WeaponDescription;

/// What a flying arrow needs of the scene: its own object and the view of its target. The arrow's view is
/// one; a test stands in for it.
class IArrowScene : public Tracked {
 public:
    virtual ~IArrowScene() = default;

    /// The arrow's tip.
    virtual Vector3 CollisionPoint() const = 0;
    /// The body part that the arrow aims at.
    virtual Vector3 TargetPoint() const = 0;
    /// The weapon's hit sound and the blood, on the target.
    virtual void PlayHit() = 0;
    /// The flight is over and the arrow's object goes back to its pool.
    virtual void ReleaseArrow() = 0;
    /// Takes the arrow's object off a target that has left, unless the pool has handed it out again.
    virtual void ClearPosition() = 0;

    Event<> TargetRagdolled;
    Event<> TargetLeftLocation;
};

/// An arrow in flight. It homes in on a body part of its target, or flies to a fixed point when it misses,
/// and strikes within one unit of it. One that has hit stays in the body until that falls or leaves the
/// location.
///
/// The bow attack fills in the shot; the bow's view sets `Position` and `TargetPartIndex`, calls `Prepare`
/// and adds the arrow to the location's actions.
class ArrowLocationAction : public LocationActionBase {
 public:
    ArrowLocationAction();
    ~ArrowLocationAction() override;

    Vector3 Position{0, 0, 0};
    Vector3 TargetPosition{0, 0, 0};
    float Speed = 0;  ///< units per second
    int Damage = 0;   ///< before armour
    int TargetPartIndex = 0;
    bool Miss = false;
    bool CriticalHit = false;
    int HitState = 0;
    bool IsPlayer = false;  ///< shot by the player's character
    Handle<CharacterModel> TargetModel;

    Event<Vector3> OnArrowPositionChanged;
    /// It sticks in its target.
    Event<> OnArrowFixed;
    /// After `OnComplete`: the arrow is frozen where it is.
    Event<> OnArrowFreezed;

    void Prepare(CharacterModel& shooter, const WeaponDescription& weapon, IArrowScene& scene);

    void Init() override;
    void Update(double deltaTime) override;
    void Dispose() override;

 private:
    void UpdateTargetPosition();
    void OnTargetMoved(Vector3, Vector3, bool) { UpdateTargetPosition(); }
    void OnTargetTurned(Vector3) { UpdateTargetPosition(); }
    void OnTargetLeft();
    void TestHit();
    void DamageTarget(CharacterModel& target, CharacterModel& shooter);
    void Freeze();

    Handle<CharacterModel> _shooter;
    Handle<IArrowScene> _scene;
    const WeaponDescription* _weaponDescription = nullptr;
    bool _fixed = false;  // it has hit or stopped
    bool _frozen = false;
};

}  // namespace game
