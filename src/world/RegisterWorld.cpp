#include "world/RegisterWorld.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterPlayerRequirements(FactoryBuilder& factory);
void RegisterPlayerRewards(FactoryBuilder& factory);
void RegisterTraderRewards(FactoryBuilder& factory);
void RegisterOpponentTexts(FactoryBuilder& factory);

void RegisterWorld(FactoryBuilder& factory) {
    RegisterPlayerRequirements(factory);
    RegisterPlayerRewards(factory);
    RegisterTraderRewards(factory);
    RegisterOpponentTexts(factory);
}

}  // namespace game
