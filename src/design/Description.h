#pragma once

#include "design/Factory.h"
#include "design/Model.h"
#include "design/RawNodeExtension.h"

#include <concepts>
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace game {

template <class T>
class Descriptions;

/// Design data: made once while the tables are built, owned by its table for the life of the design data,
/// held as a const reference by everybody else. Its id is its key in the table. Each class reads its own keys
/// from the node in its constructor. Where a family has an interface of its own, that interface derives from
/// this class (or from TypedDescription) and its classes from the interface: one chain, no base twice.
class Description : public IIdentified {
 public:
    Description(std::string id, const NodePtr& node);
    Description(const Description&) = delete;
    Description& operator=(const Description&) = delete;

    const std::string& Id() const override { return _id; }

    // How description classes build their children: the object whose "type" names its class, with or without
    // an id, and the tables whose keys are the ids.
    template <class Family>
    static auto BuildTypedDescription(const NodePtr& node) {
        return FactoryManager::Factory().Build<Family>(RawNodeExtension::GetString(node, "type", ""), node);
    }
    template <class Family>
    static auto BuildTypedDescription(const std::string& id, const NodePtr& node) {
        return FactoryManager::Factory().Build<Family>(RawNodeExtension::GetString(node, "type", ""), id,
                                                       node);
    }
    template <class T>
    static Descriptions<T> BuildDictionaryDescription(const NodePtr& node) {
        return BuildInjectedDictionaryDescription<T, T>(node);
    }
    template <class Family>
    static Descriptions<Family> BuildTypedDictionaryDescription(const NodePtr& node) {
        return Descriptions<Family>(node, [](const std::string& id, const NodePtr& child) {
            return BuildTypedDescription<Family>(id, child);
        });
    }
    /// A table of the fixed class T that is known to its users as Interface only.
    template <class Interface, std::derived_from<Interface> T>
    static Descriptions<Interface> BuildInjectedDictionaryDescription(const NodePtr& node) {
        return Descriptions<Interface>(
            node, [](const std::string& id, const NodePtr& child) { return std::make_unique<T>(id, child); });
    }

 private:
    std::string _id;
};

/// A description whose class was chosen by the "type" of its node.
class TypedDescription : public Description, public ITyped {
 public:
    TypedDescription(std::string id, const NodePtr& node);
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// A table of design data by id, in the order of the document.
///
///     for (const auto& [id, item] : references.Items()) Log(item->Id());
template <class T>
class Descriptions {
 public:
    struct Entry {
        std::string id;
        std::unique_ptr<const T> item;
    };

    Descriptions() = default;
    /// `make(id, child)` for each key of the node. The first error ends the build; it names the entry.
    template <class Make>
    Descriptions(const NodePtr& node, Make make) {
        if (!node) throw JsonError("a table was built from a node that is null");
        for (const JsonEntry& entry : *node) {
            const std::string id(entry.Key());
            AtPlace(id, [&] { Add(id, make(id, entry.Value().AsNode())); });
        }
    }

    void Add(const std::string& id, std::unique_ptr<const T> item) {
        if (Contains(id)) throw std::invalid_argument("the id \"" + id + "\" is taken");
        const Entry& entry = _entries.emplace_back(id, std::move(item));
        _places.emplace(entry.id, entry.item.get());
    }

    size_t Size() const { return _entries.size(); }
    bool Contains(std::string_view id) const { return Find(id) != nullptr; }
    /// Null when absent.
    const T* Find(std::string_view id) const {
        const auto place = _places.find(id);
        return place == _places.end() ? nullptr : place->second;
    }
    /// An error when absent, or when it is of another class than the one asked for.
    const T& operator[](std::string_view id) const { return Get<T>(id); }
    template <class Wanted = T>
    const Wanted& Get(std::string_view id) const {
        const T* item = Find(id);
        if (!item) throw std::out_of_range("no " + TypeName<T>() + " has the id \"" + std::string(id) + "\"");
        if constexpr (std::same_as<Wanted, T>) {
            return *item;
        } else {
            if (const auto* wanted = dynamic_cast<const Wanted*>(item)) return *wanted;
            throw std::invalid_argument("\"" + std::string(id) + "\" is no " + TypeName<Wanted>());
        }
    }

    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

 private:
    std::deque<Entry> _entries;  // never moves an entry, so that the places may look at its id
    std::unordered_map<std::string_view, const T*> _places;
};

}  // namespace game
