#include "design/views/Texts.h"

#include "design/Factory.h"
#include "design/References.h"
#include "platform/base/random/Random.h"

#include <stdexcept>

namespace game {
namespace {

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
    std::string Value(const IEntity*) const override {
        const std::vector<std::string>& names = References::Instance().Names;
        if (names.empty()) throw std::logic_error("there are no names for strangers");
        return Random::Shared().Pick(names);
    }
};

}  // namespace

void RegisterTexts(FactoryBuilder& factory) {
    factory.AddVariant<IText, SimpleText>("simple");
    factory.AddVariant<IText, RandomBotNameText>("random_bot_name");
}

}  // namespace game
