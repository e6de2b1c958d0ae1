/*
 * Decides what the hero, the wolves, the deer and the people of the camp do, and steers them
 * through the Figure on the same object with GoTo, Face, Act and EndAction. Timers thin out most
 * decisions, while Figure does the walking in each frame. Nearest searches the Herd and passes
 * over the fallen, so a wolf that the hero has struck down no longer draws attention. The camera
 * and the gate have their own small parts at the end.
 */
#include "Life.h"

#include "platform/animation/Animator.h"
#include "platform/base/Math.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

namespace clearing {

using namespace platform;

namespace {

/// True every `seconds`: nobody looks around in every frame.
bool IsDue(const FrameTime& time, double& next, double seconds) {
    // The next turn counts from now, so turns missed in a long frame are not made up for. A timer
    // that starts at 0 is due at once.
    if (time.now < next) return false;
    next = time.now + seconds;
    return true;
}

float DistanceTo(const Component& from, const Component& to) {
    return Distance(from.Object()->Position(), to.Object()->Position());
}

/// The nearest living figure with a part of this kind.
template <class Kind>
Figure* Nearest(const Component& from, float distance) {
    // The limit shrinks with each find, and what lies exactly at the limit does not count. Null
    // means that nobody is near enough.
    Figure* nearest = nullptr;
    for (Figure* it : from.GetWorld().Single<Herd>().figures) {
        if (it->HasFallen() || it->Object() == from.Object() || !it->Object()->Find<Kind>()) continue;
        const float away = DistanceTo(from, *it);
        if (away < distance) {
            distance = away;
            nearest = it;
        }
    }
    return nearest;
}

}  // namespace

void Hero::OnStart() { Object()->Find<Animator>()->ClipEvent.Add<&Hero::OnClipEvent>(this); }

void Hero::GoTo(Vector3 point) {
    // Without this OnFrame would soon replace the new way with one to the old target.
    _target = nullptr;
    Object()->Find<Figure>()->GoTo(point, 1);
}

void Hero::Attack(Figure& target) { _target = &target; }

void Hero::OnFrame() {
    auto* self = Object()->Find<Figure>();
    if (!_target) {
        // The timer is not touched while he walks, so he can look around as soon as he stands.
        if (self->IsOnItsWay() || !IsDue(Time(), _nextLook, 0.2)) return;
        if (const Figure* wolf = Nearest<Wolf>(*this, 6)) self->Face(wolf->Object()->Position());
        return;
    }
    constexpr float Reach = 1.5f;
    if (_target->HasFallen()) {
        _target = nullptr;
        self->EndAction();
    } else if (DistanceTo(*this, *_target) < Reach) {
        self->Face(_target->Object()->Position());
        // Strike and pursuit share one timer: after a strike he waits 0.9 s before he runs after a
        // target that has stepped back.
        if (IsDue(Time(), _nextLook, 0.9)) self->Act("ActionAttackMeleeOneHand");
    } else if (IsDue(Time(), _nextLook, 0.1)) {
        self->GoTo(_target->Object()->Position(), 1);
    }
}

void Hero::OnClipEvent(const std::string& name) {
    // The blow lands at the clip's Hit event, not when the strike begins. The limit of 2 is wider
    // than the reach of 1.5, so a target that moves a little meanwhile is still hit.
    if (name != "Hit" || !_target || DistanceTo(*this, *_target) > 2) return;
    const Vector3 way = Normalized(_target->Object()->Position() - Object()->Position());
    _target->Fall(way * 2.5f + Vector3(0, 1, 0));
}

void Wolf::OnFrame() {
    auto* self = Object()->Find<Figure>();
    if (self->HasFallen() || !prey || !IsDue(Time(), _nextLook, 0.1)) return;
    // The offset gives each wolf its own goal beside the prey, so that they need not all crowd
    // onto one point.
    const Vector3 goal = prey->Object()->Position() + place;
    const float distance = DistanceTo(*this, *prey);
    if (distance < 1.5f) {
        self->Stop();
        self->Face(prey->Object()->Position());
        if (IsDue(Time(), _nextBite, 1.6)) self->Act("ActionAttackMeleeFists");
    } else if (Distance(Object()->Position(), goal) > 0.6f) {
        self->GoTo(goal, distance > 12 ? 0.26f : 0.8f);
    } else {
        self->Face(prey->Object()->Position());
    }
}

void Deer::OnFrame() {
    auto* self = Object()->Find<Figure>();
    if (self->HasFallen() || !IsDue(Time(), _nextLook, 0.2)) return;
    const Vector3 place = Object()->Position();
    const Figure* hero = Nearest<Hero>(*this, 6);
    // The hero goes before a wolf, even if the wolf is nearer.
    if (const Figure* threat = hero ? hero : Nearest<Wolf>(*this, 5)) {
        const Vector3 away = Normalized(place - threat->Object()->Position());
        self->GoTo(place + away * 9.0f, 0.9f);
        // Replaces the 0.2 s just set, so that it runs on for a while before it chooses a new way.
        _nextLook = Time().now + 1.2;
    } else if (!self->IsOnItsWay() && IsDue(Time(), _nextMove, chance.Float(6, 16))) {
        const Vector2 way = chance.InsideUnitCircle() * 4.0f;
        self->GoTo(place + Vector3(way.x, 0, way.y), 0.18f);
    }
    // Asked after GoTo, so the head comes up in the same turn in which the deer sets out.
    Object()->Find<Animator>()->SetBool(AnimatorId("Graze"), !self->IsOnItsWay());
}

void Woodcutter::OnStart() { Object()->Find<Animator>()->IkPass.Add<&Woodcutter::HoldAxe>(this); }

void Woodcutter::OnFrame() {
    auto* self = Object()->Find<Figure>();
    const Animator& animator = *Object()->Find<Animator>();
    // Waits until the last stroke and its transition are over; otherwise the triggers would be set
    // again in every frame.
    if (!self->HasFallen() && (animator.Current().tag != AnimatorId("ActionProcess")) &&
        !animator.IsInTransition())
        self->Act("ActionGatherHatchet");
}

void Woodcutter::HoldAxe() {
    auto* animator = Object()->Find<Animator>();
    // The end of the handle, below the right hand.
    animator->SetHandIk(Hand::Left, axe->ToWorld({0, -0.11f, 0}), axe->Rotation() * FromEuler({-75, 0, 0}),
                        animator->GetFloat(AnimatorId("LeftHand0WeightIK")));
}

void Hunter::OnStart() { Object()->Find<Animator>()->IkPass.Add<&Hunter::DrawBow>(this); }

void Hunter::OnFrame() {
    auto* self = Object()->Find<Figure>();
    if (self->HasFallen()) return;
    if (IsDue(Time(), _nextLook, 0.3)) {
        Figure* wolf = Nearest<Wolf>(*this, 11);
        if (wolf && !_aim) self->Act("ActionAttackBowStart");
        if (!wolf && _aim) self->EndAction();
        // Passing from one wolf to another keeps the bow drawn; the start action is for the first
        // one.
        _aim = wolf;
    }
    if (_aim) self->Face(_aim->Object()->Position());
}

void Hunter::DrawBow() {
    auto* animator = Object()->Find<Animator>();
    const Vector3 rest(0, 0, -0.16f);
    string->SetLocalPosition(rest);
    if (_aim) {
        const SceneObject* hand = Object()->Find<Figure>()->Bone("RightGrip");
        const Vector3 pulled = string->Parent()->ToLocal(hand->Position());
        // The string follows the hand only behind its rest, at z below -0.16, and within 0.3 of
        // its height. Otherwise it stays at rest, where each pass puts it first.
        if (pulled.z < rest.z && std::abs(pulled.y) < 0.3f) string->SetLocalPosition(pulled);
    } else if (friendly) {
        animator->LookAt(friendly->Object()->Position() + Vector3(0, 1.5f, 0), 0.7f);
    }
}

void Eye::OnLateFrame() {
    // Stands still as long as he stays near the middle of the picture.
    constexpr float Slack = 4;
    // Height is left out, so the focus stays at 0.75. With the hero 6 units off and a frame of
    // 1/30 s, the 2 units beyond the slack bring it 0.2 closer.
    const Vector3 way = hero->Position() - _focus;
    const float far = Length(Vector3(way.x, 0, way.z));
    if (far > Slack)
        _focus += Vector3(way.x, 0, way.z) * ((far - Slack) / far * std::min(float(Time().delta) * 3, 1.0f));
    Object()->SetPosition(_focus - Object()->Forward() * Distance);
}

void Gate::Toggle() {
    _open = !_open;
    Object()->Find<Animator>()->SetBool(AnimatorId("Open"), _open);
    // Collider and obstacle change together: one stops bodies, the other paths, and figures would
    // otherwise run against a closed gate or avoid an open one.
    Object()->Find<BoxCollider>()->SetEnabled(!_open);
    Object()->Find<NavMeshObstacle>()->SetEnabled(!_open);
}

}  // namespace clearing
