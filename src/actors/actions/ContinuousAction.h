/*
 * Base for timed actions: it keeps the clock, and subclasses supply what happens at the start, on
 * each update and at the end.
 */
#pragma once

#include "actors/actions/EntityAction.h"

namespace game {

/// An action that takes a fixed time.
class ContinuousAction : public EntityAction {
 public:
    void Update(double deltaTime) override;

    /// In seconds.
    float Duration() const { return _duration; }
    double Elapsed() const { return _elapsedTime; }

 protected:
    ContinuousAction(std::string_view type, CharacterModel& character, float duration)
        : EntityAction(type, character), _duration(duration) {}

    virtual void Start(CharacterModel& character) = 0;
    virtual void Tick(CharacterModel& character, double deltaTime) = 0;
    // Runs when the time is up, before `Completed`; `Cancel` and `Clear` do not call it by
    // themselves.
    virtual void Stop(CharacterModel& character) = 0;

 private:
    float _duration;
    double _elapsedTime = 0;
};

}  // namespace game
