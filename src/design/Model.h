#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/json/Json.h"

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

namespace game {

class IIdentified {
 public:
    virtual ~IIdentified() = default;
    virtual const std::string& Id() const = 0;
};

/// Something whose class was chosen by a type key.
class ITyped {
 public:
    virtual ~ITyped() = default;
    virtual const std::string& Type() const = 0;
};

class ISerializableNode {
 public:
    virtual ~ISerializableNode() = default;
    /// The current state. Only the node of an `ILiveModel` follows later changes.
    virtual NodePtr Serialize() const = 0;
};

class ILiveModel;

/// The save node of an `ILiveModel`, which writes every change into it at once. It embeds other live models
/// only: the compiler rejects a node that would not follow its model.
class LiveNode {
 public:
    explicit LiveNode(size_t capacity = 0) : _node(JsonNode::Make(capacity)) {}
    /// With these keys, in the order in which they are saved. Each of them has to be set.
    LiveNode(std::initializer_list<std::string_view> keys);
    LiveNode(const LiveNode&) = delete;
    LiveNode& operator=(const LiveNode&) = delete;

    void Set(std::string_view key, JsonValue value) { _node->Set(key, std::move(value)); }
    /// A node that a call returns may be a copy: use `Embed`.
    template <std::same_as<NodePtr> Returned>
    void Set(std::string_view key, Returned&& node) = delete;
    void Embed(std::string_view key, const ILiveModel& model);
    void Remove(std::string_view key) { _node->Remove(key); }

    operator const NodePtr&() const { return _node; }
    operator JsonValue() const { return _node; }

 private:
    NodePtr _node;
};

/// A model whose node always holds its current state, so that its owner embeds the node once.
class ILiveModel : public ISerializableNode {
 public:
    virtual const LiveNode& Node() const = 0;
    NodePtr Serialize() const final { return Node(); }
};

inline LiveNode::LiveNode(std::initializer_list<std::string_view> keys) : LiveNode(keys.size()) {
    for (const std::string_view key : keys) Set(key, nullptr);
}
inline void LiveNode::Embed(std::string_view key, const ILiveModel& model) { Set(key, model.Node()); }

/// The saved state of a game object. Every entity property is one.
class IModel : public Tracked {
 public:
    virtual ~IModel() = default;
    IModel(const IModel&) = delete;
    IModel& operator=(const IModel&) = delete;

 protected:
    IModel() = default;
};

class Identified : public IIdentified {
 public:
    explicit Identified(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

 private:
    std::string _id;
};

}  // namespace game
