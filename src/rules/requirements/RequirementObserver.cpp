#include "rules/requirements/RequirementObserver.h"

#include "design/Factory.h"

#include <algorithm>

namespace game {

void ResourceRequirementObserver::Attach() {
    _resource = &_requirement.GetResource(&_player);
    _resource->AmountChanged.Add<&ResourceRequirementObserver::OnAmountChanged>(this);
}
void ResourceRequirementObserver::Detach() {
    if (_resource) _resource->AmountChanged.Remove<&ResourceRequirementObserver::OnAmountChanged>(this);
}

void LevelRequirementObserver::Attach() {
    _experience = &_requirement.GetExperienceResource(&_player);
    _experience->LevelChanged.Add<&LevelRequirementObserver::OnLevelChanged>(this);
}
void LevelRequirementObserver::Detach() {
    if (_experience) _experience->LevelChanged.Remove<&LevelRequirementObserver::OnLevelChanged>(this);
}

void LevelRequirementObserver::OnLevelChanged(ExperienceResource&, int oldIndex, int newIndex) {
    const int wanted = _requirement.Level() - 1;
    if ((newIndex >= wanted) != (oldIndex >= wanted)) Call(newIndex >= wanted);
}

OperationRequirementObserver::OperationRequirementObserver(IEntity& player, const IRequirement& requirement)
    : RequirementObserver(player, requirement) {
    const auto observe = [&](const IAmount& amount) {
        return FactoryManager::Factory().Build<IAmountObserver>(amount.Type(), player, amount);
    };
    _first = observe(_requirement.First());
    _second = observe(_requirement.Second());
}

void OperationRequirementObserver::Attach() {
    for (IAmountObserver* amount : {_first.get(), _second.get()}) {
        amount->Changed.Add<&OperationRequirementObserver::OnChanged>(this);
        amount->Attach();
    }
    _completed = Compare();
}
void OperationRequirementObserver::Detach() {
    for (IAmountObserver* amount : {_first.get(), _second.get()}) {
        amount->Detach();
        amount->Changed.Remove<&OperationRequirementObserver::OnChanged>(this);
    }
}

bool OperationRequirementObserver::Compare() {
    return _requirement.Comprassion().Check(_first->Get(), _second->Get());
}

void OperationRequirementObserver::OnChanged(IAmountObserver&, double) {
    const bool holds = Compare();
    if (std::exchange(_completed, holds) != holds) Call(holds);
}

template <class T>
void CombinedRequirementObserver<T>::Attach() {
    Detach();
    try {
        for (const auto& child : this->_requirement.Requirements()) {
            const bool holds = child->Check(&this->_player);
            auto observer =
                FactoryManager::Factory().Build<IRequirementObserver>(child->Type(), this->_player, *child);
            observer->Attach();
            observer->Completed.template Add<&CombinedRequirementObserver::OnCompleted>(this);
            observer->Incompleted.template Add<&CombinedRequirementObserver::OnIncompleted>(this);
            _children.push_back({std::move(observer), holds});
        }
    } catch (...) {
        Detach();
        throw;
    }
}

template <class T>
void CombinedRequirementObserver<T>::Detach() {
    for (const Child& child : _children) child.observer->Detach();
    _children.clear();
}

template <class T>
void CombinedRequirementObserver<T>::OnChanged(IRequirementObserver& observer, bool holds) {
    const auto child =
        std::ranges::find(_children, &observer, [](const Child& it) { return it.observer.get(); });
    if (child == _children.end()) return;  // detached by a handler that ran before this one
    const bool before = Combine(_children);
    child->holds = holds;
    const bool after = Combine(_children);
    if (after != before) this->Call(after);
}

template class CombinedRequirementObserver<AndRequirement>;
template class CombinedRequirementObserver<OrRequirement>;

bool AndRequirementObserver::Combine(const std::vector<Child>& children) const {
    return std::ranges::all_of(children, &Child::holds);
}
bool OrRequirementObserver::Combine(const std::vector<Child>& children) const {
    return std::ranges::any_of(children, &Child::holds);
}

void RegisterRequirementObserver(FactoryBuilder& factory) {
    factory.AddVariant<IRequirementObserver, TrueRequirementObserver>("true");
    factory.AddVariant<IRequirementObserver, AndRequirementObserver>("and");
    factory.AddVariant<IRequirementObserver, OrRequirementObserver>("or");
    factory.AddVariant<IRequirementObserver, OperationRequirementObserver>("operation");
    factory.AddVariant<IRequirementObserver, ResourceRequirementObserver>("resource");
    factory.AddVariant<IRequirementObserver, LevelRequirementObserver>("level");
}

}  // namespace game
