#pragma once

#include "world/IEngine.h"
#include "world/ISystem.h"

#include <vector>

namespace game {

/// The simulation engine, created by the root together with the models of a save.
class Engine : public IEngine {
 public:
    void Add(ISystem& system) override;
    void Remove(ISystem& system) override;
    bool InPause() const override { return _inPause; }
    void SetInPause(bool inPause) override { _inPause = inPause; }
    void Update(double deltaTime) override;

 private:
    std::vector<Handle<ISystem>> _systems;
    std::vector<Handle<ISystem>> _removed;  // removed at the end of the tick
    bool _inPause = false;
};

}  // namespace game
