#pragma once

#include "design/Description.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

/// A top-level section of the design data. The built object is type-erased, since only its own folder knows
/// its class.
class ReferenceSection {
 public:
    ReferenceSection(std::vector<ReferenceSection*>& sections, std::string_view key) : _key(key) {
        sections.push_back(this);
    }
    ReferenceSection(const ReferenceSection&) = delete;

    std::string_view Key() const { return _key; }
    /// False while the classes of the section do not exist: it is then kept as its node.
    bool IsRegistered() const { return _create != nullptr; }
    /// True when it is built entry by entry, each from the node under its id.
    bool IsTable() const { return _isTable; }

    bool IsBuilt() const { return _value != nullptr; }

    void Build(const NodePtr& node) {
        if (_create) _value = _create(node);
    }
    void Clear() { _value = nullptr; }

 protected:
    template <class Value>
    void Register(std::shared_ptr<const Value> (*create)(const NodePtr& node)) {
        _create = create;
        _isTable = requires(const Value& value) { value.Contains(""); };
    }
    void SetValue(std::shared_ptr<const void> value) { _value = std::move(value); }
    const void* GetValue() const {
        if (!_value) throw std::logic_error("the design data has no \"" + std::string(_key) + "\" yet");
        return _value.get();
    }

 private:
    std::string_view _key;
    std::function<std::shared_ptr<const void>(const NodePtr&)> _create;
    std::shared_ptr<const void> _value;
    bool _isTable = false;
};

/// A section that becomes one object, made from the whole node.
template <class T>
class ReferenceView : public ReferenceSection {
 public:
    using ReferenceSection::ReferenceSection;

    /// Throws until it is built: the sections are built in order.
    const T& operator()() const { return *static_cast<const T*>(GetValue()); }

    /// For the Register function of the class's folder: one of the functions below.
    void BuildWith(std::shared_ptr<const T> (*create)(const NodePtr& node)) { Register(create); }
    /// For tests that need this section only.
    void Set(T value) { SetValue(std::make_shared<const T>(std::move(value))); }
};

/// A section that becomes a table by id.
template <class T>
using ReferenceTable = ReferenceView<Descriptions<T>>;

/// A section that stays a node.
class ReferenceNode : public ReferenceView<NodePtr> {
 public:
    ReferenceNode(std::vector<ReferenceSection*>& sections, std::string_view key)
        : ReferenceView(sections, key) {
        BuildWith([](const NodePtr& node) { return std::make_shared<const NodePtr>(node); });
    }
};

// Section builders. T is deduced from the section:
//     design.Amounts.BuildWith(CreateDescriptions);

/// A T(node) of the whole section.
template <class T>
std::shared_ptr<const T> CreateView(const NodePtr& node) {
    return std::make_shared<const T>(node);
}

/// A T(id, node) for each entry.
template <class T>
std::shared_ptr<const Descriptions<T>> CreateDescriptions(const NodePtr& node) {
    return std::make_shared<const Descriptions<T>>(Description::BuildDictionaryDescription<T>(node));
}

/// For each entry an object of the class that its "type" names.
template <class T>
std::shared_ptr<const Descriptions<T>> CreateTypedDescriptions(const NodePtr& node) {
    return std::make_shared<const Descriptions<T>>(Description::BuildTypedDictionaryDescription<T>(node));
}

/// A T(id, node) for each entry, exposed as Interface:
///     design.BuilderWalls.BuildWith(
///         CreateInjectedDescriptions<IGradeableBuildingDescription, GradeableBuildingDescription>);
template <class Interface, std::derived_from<Interface> T>
std::shared_ptr<const Descriptions<Interface>> CreateInjectedDescriptions(const NodePtr& node) {
    return std::make_shared<const Descriptions<Interface>>(
        Description::BuildInjectedDictionaryDescription<Interface, T>(node));
}

}  // namespace game
