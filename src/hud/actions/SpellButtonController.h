#pragma once

#include "hud/HudButton.h"

#include <string>

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game {

class BattleController;
class ExperienceResource;
class GameManager;

struct SpellButtonContainer {
    void Read(Fields& fields);

    Handle<SceneObject> RootTransform;
    Handle<Image> Icon;  ///< the lock
    Handle<Image> UnlockIcon;
    Handle<platform::Label> Label;  ///< shown while locked
    std::string TextBefore;         ///< the label's term; {0} is the unlock level
    int UnlockLevel = 1;            ///< from 1
};

/// A button that unlocks with the player's level, and then makes the character say one of four charms in
/// turn. The charms have no other effect.
class SpellButtonController final : public HudButton {
 public:
    static constexpr float Duration = 3;  ///< seconds that a phrase stays and the button is busy

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, BattleController& battleController);
    void Dispose() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    SpellButtonContainer Container;

 private:
    void SwitchState();
    bool CheckButtonUnlock(int level) const { return level >= Container.UnlockLevel; }
    int GetNextPhraseIndex();
    Routine InfoSpeech(std::string term);

    BattleController* _battleController = nullptr;
    Handle<ExperienceResource> _experienceResource;
    RoutineHandle _infoCoroutine;
    int _lastPhrase = 0;
    bool _unlocked = false;
};

}  // namespace game
