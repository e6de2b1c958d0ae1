#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"

#include <string_view>

namespace game {

class CharacterModel;

/// Something that a character does over time: walk, strike, gather, wait. Its maker calls `Init` at once,
/// subscribes, and adds it to the character's queue. The queue owns it from then on, and the action system
/// updates it while it is the head.
///
///     auto wash = MakeOwned<CleanlinessAction>(character);
///     wash->Init();
///     wash->Completed.Add<&Shower::OnWashed>(this);
///     character.Actions().Add(std::move(wash));
///
/// It ends once: completed, cancelled (which counts as an early completion) or cleared out of its queue.
class EntityAction : public Tracked {
 public:
    virtual ~EntityAction() = default;

    Event<EntityAction&> Completed;
    /// The queue was emptied; `Completed` is no longer raised.
    Event<EntityAction&> Cleared;
    /// The queue went on to the next action.
    Event<EntityAction&> Poped;
    /// Raised before `Completed`.
    Event<EntityAction&> OnCanceled;

    /// Names the view that shows the action.
    std::string_view Type() const { return _type; }
    CharacterModel& Character() const { return _character; }
    /// The player's controls neither interrupt nor replace it.
    bool Unbroken() const { return _unbroken; }
    /// The buttons of the HUD ignore presses.
    bool BlockUi() const { return _blockUi; }
    /// It has no view of its own: the character keeps its current view.
    bool ModelAction() const { return _modelAction; }

    /// Prepares the action when it is made, not when its turn comes: its timings are those of this moment.
    virtual void Init() = 0;
    /// `deltaTime` in seconds. The action may end and leave the queue meanwhile; it lives to the end of the
    /// frame.
    virtual void Update(double deltaTime) = 0;
    /// Ends the action early.
    void Cancel();

    // For the queue.
    void Clear();
    void Pop() { CallPoped(); }

 protected:
    /// `type`: a literal.
    EntityAction(std::string_view type, CharacterModel& character) : _type(type), _character(character) {}

    /// The action is done. A subclass unsubscribes here, and in `OnClear`.
    virtual void CallCompleted() { Completed.Raise(*this); }
    virtual void OnClear() {}
    virtual void OnCancel() {}

    bool _unbroken = false;
    bool _blockUi = false;
    bool _modelAction = false;

 private:
    void CallCleared() { Cleared.Raise(*this); }
    void CallCanceled() { OnCanceled.Raise(*this); }
    void CallPoped() { Poped.Raise(*this); }

    std::string_view _type;
    CharacterModel& _character;
};

}  // namespace game
