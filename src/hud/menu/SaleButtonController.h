#pragma once

#include "platform/base/Subscriptions.h"
#include "ui/ControllerBase.h"

#include <vector>

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace game {

class GameManager;
class ShopView;
class TooltipController;

struct SaleButtonContainer {
    void Read(Fields& fields);

    Handle<SceneObject> Root;
    Handle<platform::Button> Button;
    Handle<Image> Icon;
    Handle<Label> TimeLabel;
};

/// Counts down to the end of one sale and opens its dialog. Once the sale is bought or over, it stays hidden
/// for the rest of the scene.
class SaleButtonController final : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, const ShopView& sale, TooltipController* tooltip);
    void Dispose() override;
    void OnFrame() override;

    SaleButtonContainer Container;

 private:
    void OnButtonClick();
    void OnSaleComplete(bool result);

    GameManager* _manager = nullptr;
    Handle<TooltipController> _tooltip;
    const ShopView* _sale = nullptr;  // null while the button is not active
    double _durationTime = 0;         // the end of the sale, in server seconds
    double _time = 0;                 // the seconds shown
    Subscriptions _dialogSubscriptions;
};

/// Hands the running sales to its buttons. It deactivates its own object, so the buttons must lie beside it,
/// not below. Template: "hud/menu/Sales".
class SaleButtonsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override { Object()->SetActive(false); }
    void Init(GameManager& manager, TooltipController* tooltip);
    void Dispose() override;

 private:
    std::vector<Handle<SaleButtonController>> SaleButtons;
};

}  // namespace game
