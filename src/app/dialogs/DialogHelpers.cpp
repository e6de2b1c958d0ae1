/*
 * Stateless helpers that look up item views, sprites and pooled texts through the GameManager
 * passed in. ShowItemIcon builds on ItemView and ShowSprite; the others stand alone.
 */
#include "app/dialogs/DialogHelpers.h"

#include "actors/CharacterModel.h"
#include "actors/views/TextFormatters.h"
#include "app/GameManager.h"
#include "app/hud/FloatingTexts.h"
#include "app/hud/HudHelpers.h"
#include "app/loading/LoadManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "design/Factory.h"
#include "design/References.h"
#include "inventory/IInventoryItemBehaviour.h"
#include "inventory/IInventoryStack.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/Log.h"
#include "platform/base/text/FillText.h"
#include "platform/ui/elements/Image.h"
#include "world/player/Player.h"

namespace game {

const InventoryStackView& ItemView(const GameManager& manager, std::string_view itemId) {
    return manager.References().InventoryStackViews()[itemId];
}

std::string FormatItemStats(const InventoryStackView& item, const IInventoryStack& stack) {
    std::string text;
    // Each type names a formatter that the factory builds for this stack and that is used once.
    // The order of the types is the order of the text, and an item without types gives an empty
    // string.
    for (const std::string& type : item.TooltipTypes())
        text +=
            FactoryManager::Factory().Build<TextFormatterInventoryStackViewBase>(type, stack)->FormatText();
    return text;
}

std::string_view UseRefusal(const GameManager& manager, const IInventoryStack& stack,
                            const Inventories& inventories) {
    const Player& player = *manager.Player();
    const IInventoryItemBehaviour& use = stack.UseBehaviour();
    // Checked first, so a player who is not hurt and also has a full inventory gets the "not hurt"
    // notice.
    if (use.IsWasted(player.Character())) return "ui_notify_not_hurt";
    return use.CheckUse(player, player.Character(), inventories) ? "" : "ui_notify_inventory_is_full";
}

void ShowSprite(const GameManager& manager, Image& image, std::string_view path) {
    SetIcon(image, manager.LoadManager->GetSprite(path));
    // Decided after SetIcon from what the image now holds, so a reused image that was hidden shows
    // again once it gets a sprite.
    image.SetEnabled(image.GetSprite() != nullptr);
}

void ShowItemIcon(const GameManager& manager, Image& image, std::string_view itemId) {
    ShowSprite(manager, image, ItemView(manager, itemId).Sprite());
}

void ShowFloatingText(GameManager& manager, Vector3 position, std::string_view text, float delay,
                      NotifyHudType type) {
    constexpr int FontSize = 26;
    constexpr float Lifetime = 1.5f;
    auto* hud =
        manager.CacheManager->Take<UiNotifyHudController>(CacheType::Object, UiNotifyHudController::PoolKey);
    // The pool may have nothing to give; the text is then skipped and the caller is not told.
    if (!hud) return;
    hud->Init(manager);
    hud->Object()->SetPosition(position);
    hud->Show(text, FontSize, delay, Lifetime, type);
}

// With 7 needed and 5 views it returns 5 and warns; with 5 and 5 it returns 5 silently. `what`
// follows the number in the warning, so it should read as a plural noun.
size_t ClampToViews(size_t needed, size_t views, std::string_view what) {
    if (needed <= views) return needed;
    LogWarning(FillText("{0} {1}, but the dialog has views for only {2}", needed, what, views));
    return views;
}

}  // namespace game
