#pragma once

#include "platform/base/Event.h"
#include "world/ISystem.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// A system that does the same to each of its items, in the order in which they were added. It owns none of
/// them: an item that its owner drops leaves by itself.
///
///     class ActionSystem : public System<CharacterModel> {
///         void UpdateItem(CharacterModel& character, double deltaTime) override;
template <class T>
class System : public ISystem {
 public:
    explicit System(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

    /// During a pass the item is updated in that pass already. One that is added twice is updated twice.
    void Add(T& item) { _items.push_back(&item); }
    /// The item is passed over from now on.
    void Remove(T& item) { _removed.push_back(&item); }

    /// One pass over the items. What one of them raises is logged, and the next one has its turn: a single
    /// faulty creature must not stop the world.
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
    std::vector<Handle<T>> _removed;  // they leave at the end of the next pass
};

/// A system that makes a pass only `rate` times a second. Each pass gives its items exactly one period; there
/// is at most one in a tick, and what a long tick leaves over is worked off in the next ones.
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
    float _period;  // a single-precision number, which decides on the tick in which a pass comes
    double _elapsedTime = 0;
};

}  // namespace game
