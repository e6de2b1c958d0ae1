#pragma once

#include "design/RawNodeExtension.h"
#include "design/views/IText.h"

namespace game {

/// Base of every kind.
class Text : public IText {
 public:
    explicit Text(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

class SimpleText : public Text {
 public:
    explicit SimpleText(const NodePtr& node)
        : Text(node), _text(RawNodeExtension::GetString(node, "text", "")) {}
    std::string Value(const IEntity*) const override { return _text; }

 private:
    std::string _text;
};

/// A random entry of the game's list of names.
class RandomBotNameText : public Text {
 public:
    using Text::Text;
    std::string Value(const IEntity*) const override;
};

}  // namespace game
