#include "game/RegisterGame.h"

#include "design/RegisterDesign.h"
#include "inventory/RegisterInventory.h"
#include "rules/RegisterRules.h"

namespace game {

void RegisterGame(FactoryBuilder& factory) {
    RegisterDesign(factory);
    RegisterRules(factory);
    RegisterInventory(factory);
}

void RegisterGame(References& design) {
    RegisterDesign(design);
    RegisterRules(design);
    RegisterInventory(design);
}

}  // namespace game
