/*
 * Moves, animates and fells one figure. Become must come first, because it makes the parts that
 * the other methods use without asking. GoTo leaves a list of corners, and Walk uses them up frame
 * by frame, turning, moving and setting the speed of the legs. Fall ends all that for good and
 * hands the body to the ragdoll.
 */
#include "Figure.h"

#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/bodies/Ragdoll.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/models/Model.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace clearing {

using namespace platform;

namespace {

constexpr int MoveSpeed = AnimatorId("MoveSpeed"), ActionStop = AnimatorId("ActionStop"),
              ActionProcess = AnimatorId("ActionProcess"), ActionIdle = AnimatorId("ActionIdle");

}  // namespace

void Figure::Become(const Kind& kind, const MaterialPtr& material) {
    // Keeps the address, not a copy, so the kind must live as long as the figure.
    _kind = &kind;
    const ModelPtr model = Model::Load(kind.model);
    _skin = Object()->Add<SkinnedMeshRenderer>();
    _skin->SetModel(*model);
    _skin->SetSharedMaterial(material);
    _bodies = MakeRagdoll(*model, *_skin);
    SetRagdollEnabled(_bodies, false);
    _animator = Object()->Add<Animator>();
    _animator->SetStateMachine(StateMachine::Load(kind.states));
    _mover = Object()->Add<CharacterMover>();
    // The capsule is never lower than two radii, the least that its round ends need.
    _mover->SetCapsule({0, kind.height / 2 + 0.02f, 0}, kind.radius, std::max(kind.height, kind.radius * 2));
    _heading = Object()->Forward();
    GetWorld().Single<Herd>().figures.push_back(this);
}

SceneObject* Figure::Bone(std::string_view name) const {
    const auto it =
        std::ranges::find_if(_skin->Bones(), [&](const auto& bone) { return bone->Name() == name; });
    return it == _skin->Bones().end() ? nullptr : it->Get();
}

void Figure::GoTo(Vector3 goal, float haste) {
    EndAction();
    _haste = haste;
    // Without a path the list stays empty, and the figure just slows down and stands.
    _corners = GetWorld().Single<Pathfinder>().FindPath(Object()->Position(), goal);
    if (!_corners.empty()) _corners.erase(_corners.begin());  // where it stands
}

void Figure::Face(Vector3 point) {
    const Vector3 way = point - Object()->Position();
    _heading = Normalized(Vector3(way.x, 0, way.z));
}

void Figure::OnFrame() {
    if (!_fallen) return Walk(float(Time().delta));
    // Whatever still moves after that is no longer worth its price.
    constexpr double FallTime = 7;
    // Once the bodies are cleared, this returns at once in every later frame.
    if (_bodies.empty() || Time().now < _fellAt + FallTime) return;
    SetRagdollEnabled(_bodies, false);
    _bodies.clear();
}

void Figure::Walk(float delta) {
    const Vector3 place = Object()->Position();
    float left = 0;
    while (!_corners.empty()) {
        const Vector3 way = _corners.front() - place;
        left = Length(Vector3(way.x, 0, way.z));
        if (left > 0.25f) {
            Face(_corners.front());
            break;
        }
        _corners.erase(_corners.begin());
    }
    // Full haste up to the last corner, then slower: at haste 1 with 1 unit left it wants 0.65,
    // and the braking starts 1.7 units before the goal.
    const float wanted = _corners.empty()      ? 0
                         : _corners.size() > 1 ? _haste
                                               : std::min(_haste, 0.15f + left / 2);
    // From standing to a full run takes a quarter of a second.
    _speed = MoveTowards(_speed, wanted, delta * 4);
    Object()->SetRotation(RotateTowards(Object()->Rotation(), LookRotation(_heading), delta * 480));
    _mover->Move(_heading * (_speed * _kind->speed));
    // Legs show how fast it really goes, also where something holds it up.
    if (delta > 0) {
        // A person who got 0.07 units further in 1/30 s has a real speed of 0.5 of the run.
        const float real = Distance(Object()->Position(), place) / (delta * _kind->speed);
        _shownSpeed = Lerp(_shownSpeed, std::min(real, _speed), delta * 10);
    }
    _animator->SetFloat(MoveSpeed, _shownSpeed < 0.01f ? 0 : _shownSpeed);
}

void Figure::Act(std::string_view trigger) {
    Stop();
    const int action = AnimatorId(trigger);
    _animator->ResetTrigger(ActionStop);
    // An action that is still going on is not started anew; ActionProcess below is enough to make
    // it act again. The stop trigger is cleared first, or one left over from EndAction could break
    // off the new pose.
    if (action != _action || _animator->Current().tag != ActionIdle) _animator->SetTrigger(action);
    _animator->SetTrigger(ActionProcess);
    _action = action;
}

void Figure::EndAction() {
    if (_action != 0) _animator->SetTrigger(ActionStop);
    _action = 0;
}

void Figure::Fall(Vector3 blow) {
    if (_fallen) return;
    _fallen = true;
    _fellAt = Time().now;
    // Mover and animator go off before the bodies wake, or they would go on setting the place and
    // the bones that the ragdoll now moves.
    _mover->SetEnabled(false);
    _animator->SetEnabled(false);
    SetRagdollEnabled(_bodies, true);
    for (RigidBody* body : _bodies) {
        body->SetKinematic(false);
        body->SetVelocity(blow);
    }
}

}  // namespace clearing
