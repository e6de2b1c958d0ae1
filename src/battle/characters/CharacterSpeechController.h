#pragma once

#include "ui/ControllerBase.h"

namespace game {

class BattleController;
class GameManager;

/// Lets the player's character remark on the location: a weighted pick among the speeches of its map entry
/// whose requirement holds, each at most once per visit. Part of the battle UI.
class CharacterSpeechController final : public ControllerBase {
 public:
    void Init(GameManager& manager, BattleController& battleController);

 private:
    Routine Speak();

    GameManager* _manager = nullptr;
    BattleController* _battleController = nullptr;
};

}  // namespace game
