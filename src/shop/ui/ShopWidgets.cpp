/*
 * Holds the small pieces that shop cards and dialogs share: ribbons, badges, pictures, tooltips,
 * child templates and the scene parts switched off behind a dialog. The containers first take
 * their scene objects from the fields in Read, and their Show and Set methods then rely on those
 * handles. The free functions keep no state.
 */
#include "shop/ui/ShopWidgets.h"

#include "app/dialogs/DialogHelpers.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "design/References.h"
#include "inventory/views/InventoryStackViews.h"
#include "location/scene/rendering/MapFogOfWar.h"
#include "platform/render/Material.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"
#include "platform/ui/RectTransform.h"
#include "shop/model/design/ShopPackViewDescription.h"
#include "shop/model/design/ShopView.h"
#include "ui/TextHelper.h"

#include <algorithm>

namespace game {

void RibbonContainer::Read(Fields& fields) {
    fields.Need("ribbon", Ribbon);
    if (!Ribbon) return;
    RibbonGo = Ribbon->Object();
    // Inactive objects are searched too, since a ribbon may be hidden when it is read.
    RibbonLocalize = RibbonGo->FindBelow<LocalizedLabel>(Inactive::Include);
}

void RibbonContainer::Show(const std::optional<ShopRibbon>& ribbon) const {
    RibbonGo->SetActive(ribbon.has_value());
    if (!ribbon) return;
    Ribbon->SetState(ribbon->State);
    RibbonLocalize->SetTerm(ribbon->Text);
}

// The offer's ribbon starts from state 0, and its own colour goes on afterwards. Without a colour
// the look of that state remains.
void RibbonContainer::Show(const ShopView& offer) const {
    if (offer.RibbonText().empty()) return Hide();
    Show(ShopRibbon{0, offer.RibbonText()});
    if (offer.RibbonColor()) Ribbon->Background()->SetColor(*offer.RibbonColor());
}

void BadgeContainer::Read(Fields& fields) {
    fields.Need("badge", NotifyRoot);
    if (NotifyRoot) NotifyCount = NotifyRoot->FindBelow<Label>(Inactive::Include);
}

// A count of 0 hides the badge.
void BadgeContainer::SetCount(size_t count) const {
    NotifyRoot->SetActive(count > 0);
    NotifyCount->SetText(std::to_string(count));
}

void ShowPicture(const GameManager& manager, Image& image, std::string_view sprite,
                 std::string_view material) {
    ShowSprite(manager, image, sprite);
    // An empty name clears the material, so an image that is used again does not keep the previous
    // one.
    image.SetMaterial(material.empty() ? nullptr : Material::Load(material));
}

// Gives null when a link of the chain is missing, which ShowTooltip accepts by doing nothing.
TooltipController* TooltipOf(const ISceneController* scene) {
    return scene && scene->UiController() ? scene->UiController()->Tooltip() : nullptr;
}

void ShowTooltip(TooltipController* tooltip, SceneObject& element, Vector2 offset, std::string_view caption,
                 std::string_view text) {
    if (!tooltip) return;
    const auto translate = [](std::string_view term) {
        return term.empty() ? "" : TextHelper::Translate(term);
    };
    // The offset is a share of the element's size: (0, 0.5) on an element of 200 by 100 moves the
    // tooltip by (0, 50).
    tooltip->Show(element.Position(), Vector3(offset * element.Find<RectTransform>()->Size(), 0),
                  translate(caption), translate(text));
}

void ShowTooltip(TooltipController* tooltip, SceneObject& element, Vector2 offset, const ShopViewItem& entry,
                 std::initializer_list<std::string_view> textKinds) {
    // For an item the caption is not a term but the key of its inventory view, which supplies both
    // texts.
    if (entry.Kind == "item") {
        const InventoryStackView& item = References::Instance().InventoryStackViews()[entry.Caption];
        ShowTooltip(tooltip, element, offset, item.Name(), item.Description());
    } else if (std::ranges::count(textKinds, entry.Kind)) {
        ShowTooltip(tooltip, element, offset, entry.Caption, entry.Text);
    } else {
        ShowTooltip(tooltip, element, offset, "", "");
    }
}

// Throws instead of returning null, so callers can use the result unchecked.
SceneObject& MakeChild(const std::string& path, SceneObject& parent) {
    if (SceneObject* made = Template::Make(parent.GetWorld(), path, &parent)) return *made;
    throw std::invalid_argument("there is no template \"" + path + "\"");
}

void SceneBackdrop::Read(Fields& fields) {
    Handle<MapFogOfWar> fog;
    std::vector<Handle<Camera>> cameras;
    fields.Get("fog", fog);
    fields.Get("cameras", cameras);
    // Assigning replaces the earlier list, so a second Read does not add the cameras twice.
    Components.assign(cameras.begin(), cameras.end());
    if (fog) Components.emplace_back(fog);
}

void SceneBackdrop::SetEnabled(bool enabled) const {
    for (const Handle<Component>& component : Components) {
        // A handle may be empty, and such entries are skipped.
        if (component) component->SetEnabled(enabled);
    }
}

}  // namespace game
