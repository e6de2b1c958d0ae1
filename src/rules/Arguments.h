#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace game {

class IEntity;

/// Named values that a caller passes to a rule along with the entity. Most callers have none and pass null. A
/// missing key reads as false, 0 or an empty string.
class IArguments {
 public:
    virtual ~IArguments() = default;
    virtual bool GetBool(std::string_view key) const = 0;
    virtual int64_t GetLong(std::string_view key) const = 0;
    virtual double GetDouble(std::string_view key) const = 0;
    virtual std::string GetString(std::string_view key) const = 0;
    virtual IEntity* GetEntity(std::string_view key) const = 0;
};

class AbstractArguments : public IArguments {
 public:
    bool GetBool(std::string_view key) const override;
    int64_t GetLong(std::string_view key) const override;
    double GetDouble(std::string_view key) const override;
    std::string GetString(std::string_view key) const override;

 private:
    /// Null when absent.
    virtual const JsonValue* Find(std::string_view key) const = 0;
};

class Arguments : public AbstractArguments {
 public:
    // Throws for a duplicate key.
    void AddBool(std::string_view key, bool value) { Add(key, value); }
    void AddLong(std::string_view key, int64_t value) { Add(key, value); }
    void AddDouble(std::string_view key, double value) { Add(key, value); }
    void AddString(std::string_view key, std::string_view value) { Add(key, value); }
    void AddEntity(std::string_view key, IEntity* entity) { Add(key, entity); }

    /// Adds or replaces.
    void Set(std::string_view key, JsonValue value) { Slot(key) = std::move(value); }
    void Set(std::string_view key, IEntity* entity) { Slot(key) = entity; }

    /// Throws for a missing key or a value that is not an entity.
    IEntity* GetEntity(std::string_view key) const override;

 private:
    using Value = std::variant<JsonValue, IEntity*>;

    const JsonValue* Find(std::string_view key) const override;
    Value& Slot(std::string_view key);
    void Add(std::string_view key, Value value);

    std::map<std::string, Value, std::less<>> _values;
};

/// A read-only view of a design node as arguments.
class DescriptionArguments : public AbstractArguments {
 public:
    explicit DescriptionArguments(NodePtr node) : _node(std::move(node)) {}
    /// Always null: a document holds no entities.
    IEntity* GetEntity(std::string_view) const override { return nullptr; }

 private:
    const JsonValue* Find(std::string_view key) const override { return _node->Find(key); }

    NodePtr _node;
};

}  // namespace game
