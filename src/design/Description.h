#pragma once

#include "design/Factory.h"
#include "design/Model.h"
#include "design/Table.h"

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>

namespace game {

template <class T>
class Descriptions;

/// Design data: created once while the tables are built, owned by its table for the life of the design data,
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
    /// A table of the fixed class T that is exposed as Interface.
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

uint64_t NextTableNumber();

/// A table of design data by id, in the order of the document.
///
///     for (const auto& [id, item] : references.Items()) Log(item->Id());
template <class T>
class Descriptions : public Table<const T> {
 public:
    using Table<const T>::Table;

    /// A unique serial number, never reused even by a table at the same address.
    uint64_t Number() const { return _number; }

 private:
    uint64_t _number = NextTableNumber();
};

}  // namespace game
