#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"

#include <string>
#include <vector>

namespace platform {
class ScriptRunner;
}

namespace game {

class IUseTargetController;

/// Those that can still be used. A name also covers its variants, as "Birch" does "BirchYoung", and "@TAG"
/// stands for every use target with that controller tag.
std::vector<const IUseTargetController*> FindUseTargets(const platform::ScriptRunner& runner,
                                                        const std::string& name);

/// The best point to stand on for using one of `targets`: near, walkable, and where no other use target is
/// nearer, since the use button acts on the nearest. Away from the points that were `tried`. Without any such
/// point, that of the nearest target itself.
Vector3 FindApproachPoint(const platform::ScriptRunner& runner,
                          const std::vector<const IUseTargetController*>& targets,
                          const std::vector<Vector3>& tried);

}  // namespace game
