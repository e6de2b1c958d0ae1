#pragma once

#include "design/Model.h"
#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <memory>
#include <string>
#include <string_view>

namespace game {

class CharacterModel;
class DurabilityInventoryStack;
class IEntity;
class ITool;

/// Finds a character's tool for a resource object. Each resource object names its finder.
class IToolFinder : public ITyped {
 public:
    using Creation = std::unique_ptr<IToolFinder>(const NodePtr& node);

    virtual bool CheckTool(const CharacterModel& character) const = 0;
    /// Null when the character has none.
    virtual std::unique_ptr<ITool> GetTool(const CharacterModel& character) const = 0;
};

class ToolFinder : public IToolFinder {
 public:
    /// Always empty: nothing dispatches on it.
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// An unbroken item with a tag; equipped ones come before carried ones.
class TagToolFinder final : public ToolFinder {
 public:
    /// Null when the character has none.
    static DurabilityInventoryStack* FindTool(std::string_view tag, const IEntity& character);

    explicit TagToolFinder(const NodePtr& node);
    bool CheckTool(const CharacterModel& character) const override;
    std::unique_ptr<ITool> GetTool(const CharacterModel& character) const override;

 private:
    std::string _tag;
};

}  // namespace game
