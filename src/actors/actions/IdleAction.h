#pragma once

#include "actors/actions/EntityAction.h"

namespace game {

/// Standing still: the default action of every character.
class IdleAction : public EntityAction {
 public:
    explicit IdleAction(CharacterModel& character) : EntityAction("idle", character) {}
    void Init() override {}
    void Update(double deltaTime) override;
};

}  // namespace game
