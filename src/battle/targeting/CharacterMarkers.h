#pragma once

#include "battle/targeting/MarckController.h"
#include "location/scene/objects/ITargetController.h"

namespace game {

class CharacterController;

/// A character as a use target: a corpse to loot, a trader to talk to.
class UseMarckController final : public MarckController, public IUseTargetController {
 public:
    void Init(CharacterController& controller);
    void Dispose() override;

    CharacterController& Controller() const { return *_controller; }
    game::CharacterModel* CharacterModel() const;

    bool CheckUse() const override;
    float Radius() const override;
    const std::string& ControllerTag() const override;
    SceneObject* Transform() const override;
    SceneObject* MarkerTransform() const override;
    platform::Collider* Collider() const override;
    NavMeshObstacle* Obstacle() const override { return nullptr; }

 private:
    CharacterController* _controller = nullptr;
};

/// A character as an attack target.
class EnemyMarckController final : public MarckController, public IEnemyTargetController {
 public:
    void Init(CharacterController& controller);
    void Dispose() override;

    CharacterController& Controller() const { return *_controller; }
    game::CharacterModel* CharacterModel() const override;

    /// False while the character hides in a bush unseen.
    bool CheckUse() const override;
    float Radius() const override;
    const std::string& ControllerTag() const override;
    SceneObject* Transform() const override;
    SceneObject* MarkerTransform() const override;

 private:
    CharacterController* _controller = nullptr;
};

/// On the collider by which doors, traps and bushes recognise a character.
class DoorTriggerController final : public ControllerBase, public ICharacterTrigger {
 public:
    void Init(game::CharacterController& controller) { _controller = &controller; }

    /// Null before Init, as is the model.
    game::CharacterController* CharacterController() const { return _controller; }
    game::CharacterModel* CharacterModel() const override;
    /// The character's use tag; "player" for the player's.
    const std::string& ControllerTag() const;

 private:
    game::CharacterController* _controller = nullptr;
};

/// A small trigger around the player's character that reveals whoever hides in a bush inside it.
class InBushVisibleMarckController final : public ControllerBase {
 public:
    void Init() { _inited = true; }
    void Dispose() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

 private:
    /// The living non-player character that the collider belongs to, or null.
    CharacterModel* FindCharacter(const Collider& other) const;

    bool _inited = false;
    std::vector<Handle<CharacterModel>> _visibles;
};

}  // namespace game
