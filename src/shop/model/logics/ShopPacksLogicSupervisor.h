#pragma once

#include "shop/model/logics/ShopPackLogic.h"

#include <vector>

namespace game {

/// Runs the logics of one pack for the card or dialog that owns it.
class ShopPacksLogicSupervisor : public Tracked {
 public:
    ShopPacksLogicSupervisor(std::vector<const ShopPackLogicViewDescription*> logics,
                             IShopLogicContainer& container)
        : _descriptions(std::move(logics)), _container(container) {}

    /// Builds the logics and starts them in order, except those that wait on one which has already completed.
    void Init();
    /// Once a frame, while the pack is shown.
    void Update();
    /// The pack was bought.
    void ActionMaked();
    void Dispose();

    /// A logic has completed: the pack may have become available or unavailable.
    Event<> OnStateChanged;

 private:
    bool CanStart(const IShopPackLogic& logic) const;
    void OnCompleted(IShopPackLogic& completed);

    std::vector<const ShopPackLogicViewDescription*> _descriptions;
    IShopLogicContainer& _container;
    std::vector<Owned<IShopPackLogic>> _logics;
};

}  // namespace game
