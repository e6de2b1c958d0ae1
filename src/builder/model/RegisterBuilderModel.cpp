#include "builder/model/RegisterBuilderModel.h"

#include "design/Factory.h"
#include "design/References.h"

namespace game {

void RegisterBuilderModel(FactoryBuilder&) {}

void RegisterBuilderModel(References&) {}

}  // namespace game
