#pragma once

#include "design/Model.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

class IInventoryItemBehaviour;

/// An amount of one item: ten logs, one axe. A stored stack is owned by its cell; game logic builds temporary
/// ones to add to a container, which stores a copy.
class IInventoryStack : public Tracked, public IIdentified, public ITyped, public ILiveModel {
 public:
    /// Owned, since using an item may take it out of its cell.
    using Creation = Owned<IInventoryStack>(const std::string& id, const NodePtr& design,
                                            const NodePtr& save);

    virtual const std::vector<std::string>& Tags() const = 0;
    bool HasTag(std::string_view tag) const;
    /// The inventory offers a use button for it.
    virtual bool Useable() const = 0;
    virtual const IInventoryItemBehaviour& UseBehaviour() const = 0;

    virtual int GetAmount() const = 0;
    virtual int MaxAmount() const = 0;
    /// Clamps, and returns the part of `diff` that was not applied.
    virtual int ChangeAmount(int diff) = 0;
    virtual bool IsEmpty() const = 0;

    /// Whether this stack can take units of that one.
    virtual bool CheckMerge(const IInventoryStack& stack) const = 0;
    /// Moves as many units as fit from that stack into this one. Call CheckMerge first.
    virtual void Merge(IInventoryStack& stack) = 0;
    virtual Owned<IInventoryStack> Clone() const = 0;

    /// Raised after the specific event.
    Event<IInventoryStack&> Changed;
    /// With the old and the new amount.
    Event<IInventoryStack&, int, int> AmountChanged;
};

}  // namespace game
