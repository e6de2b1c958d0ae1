#pragma once

#include "design/Namespace.h"
#include "platform/base/Math.h"

#include <vector>

namespace platform {
class CharacterMover;
}

namespace game {

class BattleController;
class CharacterController;

/// Keeps the bodies of fighters apart on the screen. Their models stand inside each other, since each stops
/// as soon as it can strike, and ranges, damage and timing are balanced for that. So only the views move:
/// each has an offset from its model, which is relaxed every frame against the bodies around it. The
/// player's body never moves, but the player runs through the capsules of fighters: a pack would hold them.
class FightSpacing {
 public:
    explicit FightSpacing(BattleController& battleController) : _battleController(battleController) {}
    void Update(float deltaTime);

 private:
    struct Fighter {
        CharacterController* view;
        Vector3 model;   // position of the model
        Vector3 offset;  // of the view from it
        float front, side;
        bool fights;
    };
    void CollectFighters(float deltaTime);
    void LetPlayerThrough(CharacterMover& mover, bool fights) const;
    /// The shift that lengthens `between` to `distance` as the camera sees it: depth counts less than width,
    /// so that bodies part sideways.
    Vector3 Separation(Vector3 between, float distance) const;

    BattleController& _battleController;
    std::vector<Fighter> _fighters;
    Vector3 _right{1, 0, 0}, _forward{0, 0, 1};  // of the view, on the ground
};

}  // namespace game
