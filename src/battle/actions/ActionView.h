#pragma once

#include "actors/actions/EntityAction.h"
#include "platform/base/Owned.h"
#include "platform/base/Subscriptions.h"

namespace game {

class BattleController;
class CharacterAnimatorController;
class CharacterController;
class GameManager;

/// Shows the running action of a character: animation, sounds, tools, progress bars. The character view
/// builds it from the action's type when the action reaches the head of the queue, starts it in the next
/// frame, updates it every frame and disposes it when the head changes.
class IActionView : public Tracked {
 public:
    using Creation = Owned<IActionView>(GameManager& manager, BattleController& battleController,
                                        CharacterController& character, EntityAction& action);

    virtual ~IActionView() = default;
    virtual bool IsCompleted() const = 0;
    virtual bool IsPlaying() const = 0;
    virtual void Start() = 0;
    virtual void Update() = 0;
    virtual void Dispose() = 0;
};

/// The queue hears of a completion before the view does, so `OnComplete` usually comes after `OnDispose`; a
/// cleared action gives `OnDispose` only. Both must be safe in any order, and without `OnStart`.
class ActionViewBase : public IActionView {
 public:
    ActionViewBase(GameManager& manager, BattleController& battleController, CharacterController& character,
                   EntityAction& action);

    bool IsCompleted() const final { return _isCompleted; }
    bool IsPlaying() const final { return _isPlaying; }
    void Start() final;
    void Update() final { OnUpdate(); }
    void Dispose() final;

 protected:
    virtual void OnStart() {}
    /// By default hands the character's speed to the animator.
    virtual void OnUpdate();
    virtual void OnComplete() {}
    virtual void OnDispose() {}

    CharacterAnimatorController& Animator() const;
    /// A stat of the character.
    float Stat(std::string_view id) const;

    GameManager& _manager;
    BattleController& _battleController;
    CharacterController& _character;
    Handle<EntityAction> _action;
    Subscriptions _subscriptions;  ///< end with Dispose
    bool _isCompleted = false, _isPlaying = false;

 private:
    void ActionOnCompleted(EntityAction& action);
};

/// `Base` with typed access to its action.
template <class T, class Base = ActionViewBase>
class CharacterActionViewBase : public Base {
 public:
    using Base::Base;

 protected:
    T& Action() const { return dynamic_cast<T&>(*this->_action); }
};

}  // namespace game
