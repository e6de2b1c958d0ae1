#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"
#include "platform/json/Json.h"

#include <string>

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
    /// The live node that mirrors the object: a parent embeds it once and always saves its current contents.
    virtual NodePtr Serialize() const = 0;
};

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
