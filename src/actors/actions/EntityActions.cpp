#include "actors/actions/EntityActions.h"

namespace game {

void EntityActions::Add(Owned<EntityAction> action) {
    _actions.push_back(std::move(action));
    if (_actions.size() > 1) return;
    Attach();
    Changed.Raise(*this, Peek());
}

void EntityActions::Clear() {
    Detach();
    // Taken out first: handlers may clear the queue again, or already queue what comes next.
    const std::vector<Owned<EntityAction>> cleared = std::exchange(_actions, {});
    for (const Owned<EntityAction>& action : cleared) action->Clear();
    if (IsEmpty()) Changed.Raise(*this, Peek());  // otherwise Add has raised it
}

void EntityActions::Attach() {
    if (!IsEmpty()) Peek().Completed.Add<&EntityActions::OnActionCompleted>(this);
}

void EntityActions::Detach() {
    if (!IsEmpty()) Peek().Completed.Remove<&EntityActions::OnActionCompleted>(this);
}

void EntityActions::OnActionCompleted(EntityAction& action) {
    // A handler before this one may have cleared the queue and begun something new, which must stay.
    if (!IsEmpty() && &Peek() == &action) Pop();
}

void EntityActions::Pop() {
    Detach();
    const Owned<EntityAction> done = std::move(_actions.front());
    _actions.erase(_actions.begin());
    Attach();
    done->Pop();
    Changed.Raise(*this, Peek());
}

}  // namespace game
