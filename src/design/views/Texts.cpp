#include "design/views/Texts.h"

#include "design/References.h"
#include "platform/base/random/Random.h"

#include <stdexcept>

namespace game {

std::string RandomBotNameText::Value(const IEntity*) const {
    const std::vector<std::string>& names = References::Instance().Names;
    if (names.empty()) throw std::logic_error("there are no names for strangers");
    return Random::Shared().Pick(names);
}

}  // namespace game
