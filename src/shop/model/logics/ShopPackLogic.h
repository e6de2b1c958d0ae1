#pragma once

#include "design/Namespace.h"
#include "platform/base/Event.h"
#include "platform/base/Owned.h"

namespace game {

class FactoryBuilder;
class IShopLogicContainer;
class ShopPackLogicViewDescription;

/// One running rule of a pack: a countdown, a purchase limit, a cooldown. It starts active and ends by
/// completing or by being stopped. Owned by a ShopPacksLogicSupervisor.
class IShopPackLogic : public Tracked {
 public:
    using Creation = Owned<IShopPackLogic>(const ShopPackLogicViewDescription& description,
                                           IShopLogicContainer& container);

    virtual ~IShopPackLogic() = default;

    /// Starts it; it may complete at once.
    virtual void Init() = 0;
    virtual void Update() {}
    /// The pack was bought.
    virtual void ActionMaked() {}
    virtual void Stop() = 0;
    virtual void Dispose() {}

    virtual bool IsInited() const = 0;
    virtual bool IsActive() const = 0;
    virtual bool IsUpdatable() const { return false; }
    virtual const ShopPackLogicViewDescription& LogicViewDescription() const = 0;

    Event<IShopPackLogic&> Completed;
};

/// The five logics with their descriptions.
void RegisterShopPackLogics(FactoryBuilder& factory);

}  // namespace game
