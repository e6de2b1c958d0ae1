#include "design/Factory.h"
#include "design/References.h"
#include "design/views/Texts.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "platform/base/random/Random.h"
#include "rules/Rule.h"
#include "world/player/Player.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace game {
namespace {

/// The name of the opponent whose base the raid comes from.
class HomeAssaultBotNameText : public Text {
 public:
    explicit HomeAssaultBotNameText(const NodePtr& node)
        : Text(node), _homeAssault(RawNodeExtension::GetId(node, "home_assault", "home_assaults")) {}

    std::string Value(const IEntity* entity) const override {
        const auto& raids = PartOf<HomeAssaultModels>(entity, "home_assaults");
        const std::string& origin = PartOf<HomeAssaultModel>(&raids, _homeAssault).OutLocationId();
        const auto& names = Player::Of(entity).OpponentNames();
        const auto name = names.find(origin);
        if (name == names.end()) throw std::out_of_range("no opponent lives at \"" + origin + "\"");
        return name->second;
    }

 private:
    std::string _homeAssault;
};

/// A random entry of the game's list of names. Who owns a base is known to the player, and is nobody else.
class RandomBotNameText : public Text {
 public:
    using Text::Text;
    std::string Value(const IEntity* entity) const override {
        std::vector<std::string> names = References::Instance().Names;
        if (entity) {
            for (const auto& [base, name] : Player::Of(entity).OpponentNames()) std::erase(names, name);
        }
        if (names.empty()) throw std::logic_error("there are no names for strangers");
        return Random::Shared().Pick(names);
    }
};

}  // namespace

void RegisterOpponentTexts(FactoryBuilder& factory) {
    factory.AddVariant<IText, HomeAssaultBotNameText>("home_assault_bot_name");
    factory.AddVariant<IText, RandomBotNameText>("random_bot_name");
}

}  // namespace game
