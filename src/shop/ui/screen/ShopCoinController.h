#pragma once

#include "shop/ui/ShopWidgets.h"

namespace game {

class IResource;

/// Shows the player's silver in both shops.
class ShopCoinController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);

 private:
    void Draw();

    Handle<Label> _amount;
    Handle<IResource> _donut;
};

}  // namespace game
