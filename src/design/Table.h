#pragma once

#include "design/RawNodeExtension.h"
#include "platform/base/TypeName.h"

#include <concepts>
#include <deque>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

namespace game {

/// An owning map from id to object in insertion order, which is document order when it is built from a node.
///
///     for (const auto& [id, state] : states.Values()) Log(id);
template <class T>
class Table {
 public:
    struct Entry {
        std::string id;
        std::unique_ptr<T> item;
    };

    Table() = default;
    /// `make(id, child)` for each key of the node. The first error aborts the build; it names the entry.
    template <class Make>
    Table(const NodePtr& node, Make make) {
        if (!node) throw JsonError("a table was built from a node that is null");
        _places.reserve(node->Size());
        for (const JsonEntry& entry : *node) {
            const std::string id(entry.Key());
            AtPlace(id, [&] { Add(id, make(id, entry.Value().AsNode())); });
        }
    }

    /// Throws for a duplicate id.
    void Add(const std::string& id, std::unique_ptr<T> item) {
        const Entry& entry = _entries.emplace_back(id, std::move(item));
        if (_places.emplace(entry.id, entry.item.get()).second) return;
        _entries.pop_back();
        throw std::invalid_argument("the id \"" + id + "\" is taken");
    }

    size_t Size() const { return _entries.size(); }
    bool Contains(std::string_view id) const { return Find(id) != nullptr; }
    /// Null when absent.
    T* Find(std::string_view id) const {
        const auto place = _places.find(id);
        return place == _places.end() ? nullptr : place->second;
    }
    /// Throws when absent or of another class.
    T& operator[](std::string_view id) const { return Get<T>(id); }
    template <class Wanted = T>
    auto& Get(std::string_view id) const {
        T* item = Find(id);
        if (!item) throw std::out_of_range("no " + TypeName<T>() + " has the id \"" + std::string(id) + "\"");
        if constexpr (std::same_as<Wanted, T>) {
            return *item;
        } else {
            using Result = std::conditional_t<std::is_const_v<T>, const Wanted, Wanted>;
            if (auto* wanted = dynamic_cast<Result*>(item)) return *wanted;
            throw std::invalid_argument("\"" + std::string(id) + "\" is not a " + TypeName<Wanted>());
        }
    }

    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

 private:
    std::deque<Entry> _entries;  // stable addresses: the index refers to the ids
    std::unordered_map<std::string_view, T*> _places;
};

}  // namespace game
