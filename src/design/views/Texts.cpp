/*
 * Supplies the fixed text kind, which returns its stored string for every entity, and registers it
 * so that the factory can create it as an IText.
 */
#include "design/views/Texts.h"

#include "design/Factory.h"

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

}  // namespace

void RegisterTexts(FactoryBuilder& factory) { factory.AddVariant<IText, SimpleText>("simple"); }

}  // namespace game
