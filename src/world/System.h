#pragma once

#include "platform/base/Event.h"
#include "world/ISystem.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// A system that updates each of its items in insertion order. It holds weak handles: a destroyed item drops
/// out.
///
///     class ActionSystem : public System<CharacterModel> {
///         void UpdateItem(CharacterModel& character, double deltaTime) override;
template <class T>
class System : public ISystem {
 public:
    explicit System(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

    /// An item added during a pass is updated in that pass. One that is added twice is updated twice.
    void Add(T& item) { _items.push_back(&item); }
    /// The item is skipped from now on.
    void Remove(T& item) { _removed.push_back(&item); }

    /// One pass over the items. An exception is logged and the pass continues: one faulty creature must not
    /// stop the simulation.
    void Update(double deltaTime) override {
        for (size_t i = 0; i < _items.size(); ++i) {  // grows when an update adds an item
            T* item = _items[i].Get();
            if (!item || std::ranges::count(_removed, item) > 0) continue;
            Guarded(_id.c_str(), [&] { UpdateItem(*item, deltaTime); });
        }
        for (const Handle<T>& item : _removed) {
            if (item) OnRemoved(*item);
            const auto first = std::ranges::find(_items, item);
            if (first != _items.end()) _items.erase(first);
        }
        _removed.clear();
        std::erase_if(_items, [](const Handle<T>& it) { return !it; });
    }

 protected:
    virtual void UpdateItem(T& item, double deltaTime) = 0;
    /// Just before a removed item is taken out.
    virtual void OnRemoved(T&) {}

 private:
    std::string _id;
    std::vector<Handle<T>> _items;
    std::vector<Handle<T>> _removed;  // removed at the end of the next pass
};

/// A fixed-timestep system that runs `rate` passes a second, at most one per tick. The surplus of a long tick
/// stays in the accumulator for the next ones.
template <class T>
class RateSystem : public System<T> {
 public:
    RateSystem(std::string id, float rate) : System<T>(std::move(id)), _period(1 / rate) {}

    void Update(double deltaTime) override {
        if (_elapsedTime >= _period) {
            System<T>::Update(_period);
            _elapsedTime -= _period;
        }
        _elapsedTime += deltaTime;
    }

 private:
    float _period;  // float on purpose: its rounding decides which tick runs a pass
    double _elapsedTime = 0;
};

}  // namespace game
