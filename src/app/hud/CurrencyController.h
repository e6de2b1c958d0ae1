#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace game {

class GameManager;
class IResource;

/// Shows the player's silver; a tap opens the shop's money tab. Template: "hud/Currency".
class CurrencyController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager);

 private:
    void UpdateAmount();
    void OnClickBuy();

    Handle<Label> Text;
    Handle<Button> BuyButton;
    GameManager* _manager = nullptr;
    Handle<IResource> _resource;
};

}  // namespace game
