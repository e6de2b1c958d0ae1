#include "design/views/Texts.h"

#include "design/Factory.h"
#include "design/References.h"
#include "platform/base/random/Random.h"

#include <stdexcept>

namespace game {

std::string RandomBotNameText::Value(const IEntity*) const {
    const std::vector<std::string>& names = References::Instance().Names;
    if (names.empty()) throw std::logic_error("there are no names for strangers");
    return Random::Shared().Pick(names);
}

void RegisterTexts(FactoryBuilder& factory) {
    factory.AddVariant<IText, SimpleText>("simple");
    factory.AddVariant<IText, RandomBotNameText>("random_bot_name");
}

}  // namespace game
