/*
 * Draws one inventory stack into the widgets of a cell: the icon and background for each kind,
 * plus an amount label or a durability bar for some. The base template handles the icon and
 * announces the stack through ResourceChanged. Derived classes run the base step and add their own
 * widget, subscribing to the stack in Init; the base Dispose drops those subscriptions. The
 * widgets are borrowed from the container, so Dispose returns them to the look of an empty cell.
 */
#include "dialogs/grid/StackControllers.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/loading/LoadManager.h"
#include "dialogs/grid/InventoryViewModel.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "inventory/stacks/LimitedInvetoryStack.h"
#include "inventory/stacks/SingleInventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/services/Device.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"

namespace game {
namespace {

constexpr Color NormalBarColor{193 / 255.f, 147 / 255.f, 0, 1};
constexpr Color BrokenBarColor{201 / 255.f, 44 / 255.f, 44 / 255.f, 1};
constexpr float BrokenThreshold = 0.25f;
constexpr Vector2 IconBesideBar{4, 0};

}  // namespace

// The cast throws std::bad_cast when the stack is not a T. The icon's colour is captured here,
// before Init raises its alpha, so a controller has to be built while the icon still has its
// placeholder colour.
template <class T>
StackControllerBase<T>::StackControllerBase(GameManager& manager, game::InventoryViewModel& viewModel,
                                            const InventoryCellContainer& container, IInventoryStack& stack)
    : Manager(manager),
      InventoryViewModel(viewModel),
      Container(container),
      Stack(dynamic_cast<T&>(stack)),
      InventoryStackView(ItemView(manager, stack.Id())),
      _defaultColor(container.Icon->GetColor()) {}

template <class T>
const Sprite* StackControllerBase<T>::BackgroundSprite() const {
    return InventoryStackView.IsBuilderItem() ? Container.InactiveSpecialSprite : Container.InactiveSprite;
}

template <class T>
void StackControllerBase<T>::Init() {
    // Must come before ShowIcon, which reads _sprite; in the reverse order the icon would be
    // hidden as if the item had no picture.
    _sprite = Manager.LoadManager->GetSprite(InventoryStackView.Sprite());
    ShowIcon(true);
    ReportChange();
    Container.Background->SetSprite(BackgroundSprite());
}

template <class T>
void StackControllerBase<T>::SetEnabled(bool state) {
    ShowIcon(state);
}

template <class T>
void StackControllerBase<T>::Dispose() {
    _subscriptions.Clear();
    ReportChange();
    ShowIcon(false);
}

template <class T>
void StackControllerBase<T>::ReportChange() {
    InventoryViewModel.ResourceChanged.SetItem(&Stack);
}

template <class T>
void StackControllerBase<T>::ShowIcon(bool state) {
    Image& icon = *Container.Icon;
    const Sprite* sprite = state ? _sprite : Container.IconDefaultSprite;
    // Only the alpha changes between the states: a placeholder with alpha 0.4 becomes 1 for an
    // item and 0.4 again once the item is gone.
    Color color = _defaultColor;
    if (state) color.a = 1;
    icon.SetColor(color);
    // Without a sprite the image is switched off, and its last sprite and size stay in place until
    // the next one is set.
    icon.SetEnabled(sprite != nullptr);
    if (sprite) {
        icon.SetSprite(sprite);
        icon.SetNativeSize();
    }
    if (Container.DefaultLabel) Container.DefaultLabel->SetEnabled(!state);
}

// The template's members are defined in this source file, so each stack class used as T needs an
// explicit instantiation here, or its users fail to link.
template class StackControllerBase<DurabilityInventoryStack>;
template class StackControllerBase<LimitedInvetoryStack>;
template class StackControllerBase<SingleInventoryStack>;

void LimitedStackController::Init() {
    StackControllerBase::Init();
    _subscriptions.Add<&LimitedStackController::OnAmountChanged>(Stack.AmountChanged, this);
    UpdateAmountLabel();
}

void LimitedStackController::SetEnabled(bool state) {
    StackControllerBase::SetEnabled(state);
    // Remembered so that an amount change during a drag does not bring the label back;
    // UpdateAmountLabel reads it, so it is set first.
    _enabled = state;
    UpdateAmountLabel();
}

void LimitedStackController::Dispose() {
    Container.CountLabel->SetEnabled(false);
    StackControllerBase::Dispose();
}

void LimitedStackController::OnAmountChanged() {
    UpdateAmountLabel();
    ReportChange();
}

void LimitedStackController::UpdateAmountLabel() {
    if (!Container.CountLabel) {
        Manager.Services().device->errorReports->Report("update_amount_label_error",
                                                        "error Container == null False");
        return;
    }
    // An amount of 1 is still shown. At 0 the label is hidden, though its text is written all the
    // same.
    Container.CountLabel->SetEnabled(_enabled && Stack.GetAmount() >= 1);
    Container.CountLabel->SetText(std::to_string(Stack.GetAmount()));
}

void DurabilityStackController::Init() {
    StackControllerBase::Init();
    _subscriptions.Add<&DurabilityStackController::UpdateBar>(Stack.DurabilityChanged, this);
    ShowBar(true);
    UpdateBar();
}

void DurabilityStackController::SetEnabled(bool state) {
    StackControllerBase::SetEnabled(state);
    ShowBar(state);
}

void DurabilityStackController::Dispose() {
    ShowBar(false);
    Container.Broken->SetEnabled(false);
    StackControllerBase::Dispose();
}

void DurabilityStackController::ShowBar(bool state) {
    Container.DurabilityGo->SetActive(state);
    Container.Icon->GetRect()->SetAnchoredPosition(state ? IconBesideBar : Vector2(0));
}

void DurabilityStackController::UpdateBar() {
    const int maximum = Stack.MaxDurability();
    // A maximum of zero or less gives an empty bar instead of a division by zero. The casts keep
    // the fraction: 30 of 120 gives 0.25, where integers would give 0.
    const float fraction = maximum > 0 ? float(Stack.Durability()) / float(maximum) : 0;
    Container.DurabilityBar->SetFillAmount(fraction);
    // The comparison is strict, so 30 of 120 keeps the normal colour and 29 of 120 turns to the
    // broken one.
    Container.DurabilityBar->SetColor(fraction < BrokenThreshold ? BrokenBarColor : NormalBarColor);
    Container.Broken->SetEnabled(Stack.Durability() == 0);
}

}  // namespace game
