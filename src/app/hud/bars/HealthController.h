#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game {

class BarAnimation;
class CharacterModel;
class GameManager;
class LimitedResource;

struct HealthContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootGo;
    Handle<Label> HealthAmountLabel;
    Handle<BarAnimation> Bar;
    // Optional.
    Handle<SceneObject> BotAutoGo;  ///< the badge of a bot that seems to play in the automatic mode
    Handle<Label> CharacterNameLabel;
    Handle<Image> BarLabel;  ///< a decoration in the avatar's health colour
};

/// A health bar, shown while it is attached to a character. Template: "hud/bars/Health".
class HealthController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager) { _manager = &manager; }
    void Dispose() override { Detach(); }

    void Attach(CharacterModel& characterModel);
    void Detach();
    /// Shows the current health without an animation.
    void Reset();

    HealthContainer Container;

 private:
    void DrawName();
    /// Writes the number and returns the fraction.
    float SetHealth();
    void OnHealthChanged();

    GameManager* _manager = nullptr;
    Handle<CharacterModel> _characterModel;
    Handle<LimitedResource> _healthResource;
};

}  // namespace game
