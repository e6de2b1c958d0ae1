#pragma once

#include "app/hud/TooltipController.h"
#include "platform/base/Subscriptions.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "shop/model/design/ShopRibbon.h"
#include "ui/controls/GraphicStateControl.h"

#include <optional>
#include <stdexcept>

namespace game {

class GameManager;
class ISceneController;
class ShopView;
struct ShopViewItem;

// What the screens of the shop share.

/// The ribbon of a card, tab or purchase dialog. Template: "shop/parts/Ribbon".
struct RibbonContainer {
    void Read(Fields& fields);
    /// None hides it.
    void Show(const std::optional<ShopRibbon>& ribbon) const;
    /// The ribbon of a sale offer, in the offer's own colour.
    void Show(const ShopView& offer) const;
    void Hide() const { RibbonGo->SetActive(false); }

    Handle<SceneObject> RibbonGo;
    Handle<GraphicStateControl> Ribbon;
    Handle<LocalizedLabel> RibbonLocalize;
};

/// A count on a tab, hidden at 0. Template: "hud/menu/Badge".
struct BadgeContainer {
    void Read(Fields& fields);
    void SetCount(size_t count) const;

    Handle<SceneObject> NotifyRoot;
    Handle<Label> NotifyCount;
};

/// A sprite at its native size, with a material; either path may be empty.
void ShowPicture(const GameManager& manager, Image& image, std::string_view sprite,
                 std::string_view material);

/// Null in a scene without one.
TooltipController* TooltipOf(const ISceneController* scene);
/// Shows two terms at a UI element. `offset` is in multiples of the element's size.
void ShowTooltip(TooltipController* tooltip, SceneObject& element, Vector2 offset, std::string_view caption,
                 std::string_view text);
/// The tooltip of an offer's content entry: the item's texts for the kind "item", its own for `textKinds`,
/// and empty ones for any other kind.
void ShowTooltip(TooltipController* tooltip, SceneObject& element, Vector2 offset, const ShopViewItem& entry,
                 std::initializer_list<std::string_view> textKinds);

/// Throws when the template is missing or its root has no T.
SceneObject& MakeChild(const std::string& path, SceneObject& parent);
template <class T>
T& MakeChild(const std::string& path, SceneObject& parent) {
    if (T* component = MakeChild(path, parent).Find<T>()) return *component;
    throw std::invalid_argument("the template \"" + path + "\" is of the wrong kind");
}

/// What a full-screen dialog switches off while it covers the scene: cameras, the fog of war.
struct SceneBackdrop {
    void Read(Fields& fields);
    void SetEnabled(bool enabled) const;

    std::vector<Handle<Component>> Components;
};

}  // namespace game
