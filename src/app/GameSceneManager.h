#pragma once

#include "app/ManagerBase.h"

namespace game {

class GameSceneModelBase;

/// Changes from one scene to the next.
class GameSceneManager : public ManagerBase {
 public:
    /// Null before the first one and between two.
    virtual GameSceneModelBase* CurrentScene() const = 0;
};

}  // namespace game
