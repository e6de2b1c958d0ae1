#include "game/RegisterGame.h"

#include "design/RegisterDesign.h"
#include "rules/RegisterRules.h"

namespace game {

void RegisterGame(FactoryBuilder& factory) {
    RegisterDesign(factory);
    RegisterRules(factory);
}

void RegisterGame(References& design) {
    RegisterDesign(design);
    RegisterRules(design);
}

}  // namespace game
