#pragma once

#include "actors/actions/EntityAction.h"

#include <string>

namespace game {

class IEntity;
class UnlockModel;

/// Stands still for the unlock duration of a chest or vehicle, then tries to unlock it.
class UnlockLootObjectAction : public EntityAction {
 public:
    /// The unlock requirement is tested against `lootEntity`.
    UnlockLootObjectAction(CharacterModel& character, IEntity& lootEntity, UnlockModel& unlockModel);
    ~UnlockLootObjectAction() override;

    void Init() override {}
    void Update(double deltaTime) override;

 private:
    Handle<IEntity> _lootEntity;
    Handle<UnlockModel> _unlockModel;
    double _elapsedTime = 0;
};

/// Resets a need on its first update and then holds the character, and the HUD, for its duration.
class NeedAction : public EntityAction {
 public:
    /// In seconds.
    float Duration() const { return _duration; }

    void Init() override;
    void Update(double deltaTime) override;

 protected:
    /// `need`: the id of the stat, which is also the action's type.
    NeedAction(std::string_view need, CharacterModel& character, float duration);
    virtual void OnFinished() {}

 private:
    float _duration;
    bool _used = false;
    double _elapsedTime = 0;
};

/// Ends by making the design action "use_defecate".
class DefecateAction : public NeedAction {
 public:
    explicit DefecateAction(CharacterModel& character) : NeedAction("defecate", character, 7) {}

 private:
    void OnFinished() override;
};

class CleanlinessAction : public NeedAction {
 public:
    explicit CleanlinessAction(CharacterModel& character) : NeedAction("cleanliness", character, 9) {}
};

/// A gesture. With a delay of 0 it lasts until it is replaced.
class EmotionAction : public EntityAction {
 public:
    EmotionAction(CharacterModel& character, std::string emotionId, float delay)
        : EntityAction("emotion", character), _emotionId(std::move(emotionId)), _delay(delay) {}

    const std::string& EmotionId() const { return _emotionId; }

    void Init() override {}
    void Update(double deltaTime) override;

 private:
    std::string _emotionId;
    double _delay;
    double _timer = 0;
};

/// Holds the queue for a time. It has no view.
class DelayAction : public EntityAction {
 public:
    DelayAction(CharacterModel& character, float delay, bool stopMove, bool blockUi);

    void Init() override {}
    void Update(double deltaTime) override;

 private:
    float _delay;
    bool _stopMove;
    double _timer = 0;
};

}  // namespace game
