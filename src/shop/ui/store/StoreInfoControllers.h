#pragma once

#include "platform/ui/PointerEvents.h"
#include "shop/ui/purchase/ShopPackDialogContainer.h"

#include <cstdint>

namespace game {

struct StorePackItemContainer {
    Handle<Image> Icon;
    Handle<platform::Label> Label;
};

/// One content entry of a store offer, with a tooltip while it is pressed.
class StorePackItemController final : public ControllerBase, public PressHandler {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, const ShopViewItem& entry, TooltipController* tooltip);

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

    StorePackItemContainer Container;

 private:
    const ShopViewItem* _entry = nullptr;
    Handle<TooltipController> _tooltip;
};

/// The elements of "shop/store/Info".
struct StoreInfoContainer {
    void Read(Fields& fields);

    BuyButtonContainer Button;
    Handle<SceneObject> InactiveNotifyGo, TimerGo;
    Handle<LocalizedLabel> InactiveNotifyLabel, PackNameLocalize, PackIncludeLocalize;
    Handle<Label> TimerLabel;
    Handle<Image> PackIcon;
    std::vector<Handle<SceneObject>> StarterPackGoList;  ///< shown for starter packs only
    std::vector<Handle<SceneObject>> PackIconObjects;    ///< the boosts' pictures, by "order_id"
    Handle<SceneObject> Items1, Items2;                  ///< parents of the content entries
};

/// Describes the selected offer of a store panel and buys it.
class StoreInfoControllerBase : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager);
    void Dispose() override;
    virtual void Setup(const ShopView& offer, TooltipController* tooltip);
    /// Stops the per-frame updates.
    void Deactivate() { _isActive = false; }
    void OnFrame() override;

    StoreInfoContainer Container;

 protected:
    virtual void OnUpdate() = 0;
    /// Buys the offer's store product.
    virtual void OnBuyClick();
    /// The picture and the store's price.
    void DrawProduct() const;
    /// Shows a notice in place of the button; an empty term brings the button back.
    void SetInactiveNotice(std::string_view term) const;
    void DrawTimer(int64_t secondsLeft);

    GameManager* _manager = nullptr;
    const ShopView* _offer = nullptr;

 private:
    bool _isActive = false;
    int64_t _secondsLeft = 0;
};

class PacksInfoController final : public StoreInfoControllerBase {
 public:
    void Setup(const ShopView& offer, TooltipController* tooltip) override;

 private:
    void OnUpdate() override;
};

class MoneyInfoController final : public StoreInfoControllerBase {
 public:
    void Setup(const ShopView& offer, TooltipController* tooltip) override;

 private:
    void OnUpdate() override;
};

/// Sells the experience boost for silver, after a confirmation.
class BoostsInfoController final : public StoreInfoControllerBase {
 public:
    void Setup(const ShopView& offer, TooltipController* tooltip) override;
    void Dispose() override;

 private:
    void OnUpdate() override;
    void OnBuyClick() override;
    void OnConfirmClose(bool confirmed);

    Subscriptions _confirmation;
};

}  // namespace game
