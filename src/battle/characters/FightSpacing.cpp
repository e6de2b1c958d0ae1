#include "battle/characters/FightSpacing.h"

#include "actors/CharacterModel.h"
#include "battle/BattleController.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/characters/CharacterController.h"
#include "battle/characters/DrawnBody.h"
#include "platform/base/math/Heading.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/CharacterMover.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

constexpr float PlayerRadius = 0.35f;
constexpr float EnemyGap = 1.25f;  // times the sum of the radii
constexpr float DepthWeight = 0.65f;
constexpr float MaxOffset = 0.9f;
constexpr float Speed = 2, ReturnSpeed = 1.2f;  // units a second
/// Of the way in a frame. Bodies that push each other in a corner would never rest if they went all of it.
constexpr float Relaxation = 0.5f;
/// Faster than anybody runs, or a body would be seen in the wall that its model runs at.
constexpr float YieldSpeed = 6;

Vector3 Shortened(Vector3 vector, float length) {
    const float current = Length(vector);
    return current > length ? vector * (length / current) : vector;
}

bool IsFighting(const CharacterModel& character) {
    return character.Ai().TargetPlayer() || !character.Ai().TargetIndex().empty();
}

}  // namespace

Vector3 FightSpacing::Separation(Vector3 between, float distance) const {
    const Vector2 seen{glm::dot(between, _right), glm::dot(between, _forward) * DepthWeight};
    const float length = Length(seen);
    if (length >= distance) return {0, 0, 0};
    if (length < 0.01f) return _right * distance;
    const Vector2 slope{seen.x / length, seen.y / length * DepthWeight};
    return (_right * slope.x + _forward * slope.y) * ((distance - length) / glm::dot(slope, slope));
}

/// Whoever calms down while the player stands inside them turns solid only afterwards, or the player would be
/// thrown out.
void FightSpacing::LetPlayerThrough(CharacterMover& mover, bool fights) const {
    const CharacterMover& player = *_battleController.PlayerView().CharacterContainer->CharacterMove;
    mover.SetPassable(fights || (mover.IsPassable() && mover.Overlaps(player)));
}

void FightSpacing::CollectFighters(float deltaTime) {
    _fighters.clear();
    for (const Handle<CharacterController>& view : _battleController.Characters()) {
        const CharacterModel* model = view ? view->FindModel() : nullptr;
        if (!model || view->IsPlayer() || view->IsDead()) continue;
        const bool fights = IsFighting(*model);
        LetPlayerThrough(*view->CharacterContainer->CharacterMove, fights);
        const Vector3 offset = view->CharacterContainer->DrawnBody->Offset();
        if (!fights && offset == Vector3(0, 0, 0)) continue;
        const float rest = std::max(0.0f, Length(offset) - ReturnSpeed * deltaTime);
        const BodySize& size = view->CharacterContainer->Size;
        _fighters.push_back(
            {view.Get(), model->Position(), Shortened(offset, rest), size.Front, size.Side, fights});
    }
}

void FightSpacing::Update(float deltaTime) {
    CollectFighters(deltaTime);
    if (_fighters.empty() || deltaTime <= 0) return;
    _right = Normalized(Flattened(_battleController.CameraSystemController->Transform()->Right()));
    _forward = {-_right.z, 0, _right.x};

    const Vector3 player = _battleController.Character().Position();
    for (size_t i = 0; i < _fighters.size(); ++i) {
        Fighter& fighter = _fighters[i];
        if (!fighter.fights) continue;
        fighter.offset += Separation(fighter.model + fighter.offset - player, PlayerRadius + fighter.front);
        for (size_t j = 0; j < i; ++j) {
            Fighter& other = _fighters[j];
            const Vector3 between = fighter.model + fighter.offset - other.model - other.offset;
            const float gap = EnemyGap * (fighter.side + other.side);
            const float reach = gap / DepthWeight;
            if (std::abs(between.x) > reach || std::abs(between.z) > reach) continue;  // most of a crowd
            const Vector3 half = Separation(between, gap) * 0.5f;
            fighter.offset += half;
            other.offset -= half;
        }
    }
    // A body comes to rest against whatever a character cannot walk through.
    const Pathfinder& ground = _battleController.GetWorld().Single<Pathfinder>();
    for (const Fighter& fighter : _fighters) {
        DrawnBody& body = *fighter.view->CharacterContainer->DrawnBody;
        const Vector3 wanted = Shortened(fighter.offset, MaxOffset);
        const Vector3 offset =
            body.Offset() + Shortened((wanted - body.Offset()) * Relaxation, Speed * deltaTime);
        const bool isBack = wanted == Vector3(0, 0, 0) && Length(offset) < 0.005f;
        const Vector3 free = isBack ? wanted : ground.Slide(fighter.model, offset);
        // Where the model steps onto stakes, there is suddenly no room at all: no jump.
        body.SetOffset(body.Offset() + Shortened(free - body.Offset(), YieldSpeed * deltaTime));
    }
}

}  // namespace game
