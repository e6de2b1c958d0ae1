#pragma once

#include "platform/base/Selection.h"
#include "shop/ui/ShopWidgets.h"

#include <cstdint>

namespace game {

class IResource;

/// The elements of "shop/store/Cell".
struct ShopItemContainer {
    void Read(Fields& fields);

    Handle<platform::Button> Button;
    Handle<platform::Image> Image, Background;
    Color ActiveColor, InactiveColor;  ///< of the background
    Handle<LocalizedLabel> NameLocalize;
    RibbonContainer Ribbon;
    Handle<SceneObject> SoldGo, ExpiredGo, CountGo, TimeGo;
    Handle<Label> TimeLabel, CountLabel;
    Handle<Label> SaleAmountLabel;  ///< optional
};

/// An offer in the list of a store panel; a tap selects it. The template decides which subclass shows it.
class ShopItemController : public ControllerBase {
 public:
    void Read(Fields& fields) override { Container.Read(fields); }
    /// An offer that is not visible to the player leaves the cell hidden.
    virtual void Init(GameManager& manager, const ShopView& offer, Selection<const ShopView*>& selection);
    virtual void Show() {}
    virtual void Hide() {}
    void Select(bool selected);
    /// Neither sold nor expired.
    virtual bool IsOnSale() const { return !IsSold(); }

    ShopItemContainer Container;

 protected:
    void DrawSaleAmount() const;
    bool IsSold() const;

    GameManager* _manager = nullptr;
    const ShopView* _offer = nullptr;

 private:
    void OnClick();

    Selection<const ShopView*>* _selection = nullptr;
};

class AmountItemController final : public ShopItemController {
 public:
    void Show() override;
};

class BonusPackItemController : public ShopItemController {
 public:
    void Show() override;
};

/// Shows how many purchases are left.
class LimitedBonusPackItemController final : public BonusPackItemController {
 public:
    void Init(GameManager& manager, const ShopView& offer, Selection<const ShopView*>& selection) override;
    void Show() override;
    void Hide() override { _isWatching = false; }
    void OnFrame() override;

 private:
    void DrawCount();
    void CheckSold();

    Handle<IResource> _purchases;
    bool _isWatching = false;  // shown and not sold yet
};

/// Counts down to the end of the offer.
class StarterPackItemController final : public ShopItemController {
 public:
    void Show() override;
    void Hide() override { _isTimerActive = false; }
    bool IsOnSale() const override;
    void OnFrame() override;

 private:
    void Refresh();

    bool _isTimerActive = false;
    int64_t _secondsLeft = 0;
};

}  // namespace game
