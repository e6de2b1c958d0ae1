#pragma once

#include "actors/actions/EntityAction.h"
#include "platform/base/Owned.h"

#include <vector>

namespace game {

/// A character's action queue. The first action runs; when it completes, the next one takes its place. With
/// nothing to do, the character runs its default action, which is never in the queue.
class EntityActions : public Tracked {
 public:
    explicit EntityActions(Owned<EntityAction> defaultAction) : _default(std::move(defaultAction)) {}

    /// The running action changed; with the new one.
    Event<EntityActions&, EntityAction&> Changed;

    /// Enqueues an action whose `Init` was called.
    void Add(Owned<EntityAction> action);
    /// Drops all actions; none of them completes.
    void Clear();

    /// The running action.
    EntityAction& Peek() const { return IsEmpty() ? *_default : *_actions.front(); }
    /// True while the default action runs.
    bool IsEmpty() const { return _actions.empty(); }
    const std::vector<Owned<EntityAction>>& Actions() const { return _actions; }
    EntityAction& DefaultAction() const { return *_default; }

 private:
    void Attach();
    void Detach();
    void OnActionCompleted(EntityAction& action);
    void Pop();

    std::vector<Owned<EntityAction>> _actions;
    Owned<EntityAction> _default;
};

}  // namespace game
