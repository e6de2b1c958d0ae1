#pragma once

#include "platform/base/Event.h"
#include "platform/base/Owned.h"
#include "rules/Entity.h"

namespace game {

class ITsNow;
class IWorkbenchDescription;
class IWorkbenchRecipeDescription;
class Inventories;

/// A production station: turns its input into its output, one recipe period after another, on the server
/// clock. Owned by its furniture piece. Nothing ticks it: every Update catches up on all the time since the
/// last one, so production goes on while the game is closed. Its output is its property "inventories".
class IWorkbench : public Entity, public ILiveModel {
 public:
    using Creation = Owned<IWorkbench>(const std::string& id, const IWorkbenchDescription& description,
                                       const ITsNow& tsNow, const NodePtr& save);
    using Entity::Entity;

    virtual const IWorkbenchDescription& Description() const = 0;
    virtual Inventories& InputInventories() const = 0;
    virtual Inventories& OutputInventories() const = 0;
    virtual bool IsEmpty() const = 0;
    /// False before Init, and when it was loaded from a damaged save.
    virtual bool HasInventories() const = 0;

    /// Null when idle.
    virtual const IWorkbenchRecipeDescription* Recipe() const = 0;
    /// For the work effects; production does not depend on it.
    virtual bool Working() const = 0;
    virtual double LastUpdateTs() const = 0;
    /// Seconds into the current period.
    virtual double Progress() const = 0;
    /// Seconds left of the period, and its filled fraction; both 0 without a recipe.
    virtual double InverseProgress() const = 0;
    virtual double ClampProgress() const = 0;

    /// Creates the inventories of a newly placed workbench; never called on load.
    virtual void Init() = 0;
    /// Brings production up to the present, and attaches. Also runs before every change of an inventory.
    virtual void Update() = 0;
    /// Starts and stops following the inventories. Both are idempotent.
    virtual void Attach() = 0;
    virtual void Detach() = 0;

    // Finishing the current period at once, for a resource of the player. Skip does not check the amount.
    virtual int SkipPriceAmount(const IEntity* player) const = 0;
    /// On purpose needs more than the price, unlike CheckSkipAll.
    virtual bool CheckSkip(const IEntity* player) = 0;
    virtual void Skip(IEntity* player) = 0;
    // The same for as many periods as the input and the room in the output allow.
    virtual int SkipAllPriceAmount(const IEntity* player) const = 0;
    virtual bool CheckSkipAll(const IEntity* player) = 0;
    virtual void SkipAll(IEntity* player) = 0;

    Event<IWorkbench&> Started;
    /// Work stopped.
    Event<IWorkbench&> Stoped;
    /// Once for each produced period, and for each change from outside.
    Event<IWorkbench&> InventoriesChanged;
    /// After each of the others.
    Event<IWorkbench&> Changed;
};

}  // namespace game
