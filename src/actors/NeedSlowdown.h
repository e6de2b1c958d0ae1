#pragma once

#include "design/Namespace.h"
#include "platform/base/Life.h"

namespace game {

class ConsumableResource;
class IResource;
class ResourceCollection;

/// Slows the player's character while "defecate" is at its maximum. The slowed speed is what gets saved, so a
/// loaded character is not slowed twice.
class NeedSlowdown : public Tracked {
 public:
    explicit NeedSlowdown(const ResourceCollection& stats);

 private:
    bool IsFull(double amount) const;
    void OnDefecateChanged(IResource&, double, double amount);

    IResource& _moveSpeed;
    ConsumableResource& _defecate;
    bool _isFull;
};

}  // namespace game
