#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

class ConsumableResource;
class IResource;
class IResourceCollection;

/// Whoever urgently has to go moves slowly. Belongs to the player's character. The slow speed is part of the
/// saved one, so that a loaded character is not slowed again.
class NeedSlowdown : public Tracked {
 public:
    explicit NeedSlowdown(const IResourceCollection& stats);

 private:
    bool IsFull(double amount) const;
    void OnDefecateChanged(IResource&, double, double amount);

    IResource& _moveSpeed;
    ConsumableResource& _defecate;
    bool _isFull;
};

}  // namespace game
