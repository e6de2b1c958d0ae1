/*
 * Makes NavMeshObstacle known to the given component types; a further component needs its own Add.
 */
#include "platform/navigation/RegisterNavigation.h"

#include "platform/navigation/NavMeshObstacle.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterNavigationComponents(ComponentTypes& types) { types.Add<NavMeshObstacle>(); }

}  // namespace platform
