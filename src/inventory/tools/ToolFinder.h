#pragma once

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

/// With what a character works on a tree, a rock, a bush. Each of them names the kind it needs.
class IToolFinder {
 public:
    using Creation = std::unique_ptr<IToolFinder>(const NodePtr& node);
    virtual ~IToolFinder() = default;

    virtual bool CheckTool(const CharacterModel& character) const = 0;
    /// Null when the character has none.
    virtual std::unique_ptr<ITool> GetTool(const CharacterModel& character) const = 0;
};

/// Bare hands, whatever the character carries.
class DefaultToolFinder : public IToolFinder {
 public:
    explicit DefaultToolFinder(const NodePtr&) {}
    bool CheckTool(const CharacterModel&) const override { return true; }
    std::unique_ptr<ITool> GetTool(const CharacterModel& character) const override;
};

/// An unbroken item with a tag; equipped ones come before carried ones.
class TagToolFinder : public IToolFinder {
 public:
    explicit TagToolFinder(const NodePtr& node);
    bool CheckTool(const CharacterModel& character) const override;
    std::unique_ptr<ITool> GetTool(const CharacterModel& character) const override;

    /// Null when the character has none.
    static DurabilityInventoryStack* FindTool(std::string_view tag, const IEntity& character);

 private:
    std::string _tag;
};

}  // namespace game
