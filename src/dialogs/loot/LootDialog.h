#pragma once

#include "dialogs/frame/InventoryDialog.h"

namespace game {

class BuilderChestController;

/// The dialog "loot": a body, a crate or a chest beside the bag. Parameters:
///
///     "inventories"               Inventories*
///     "title_label"               std::string, already translated
///     "title_icon"                std::string, a sprite
///     "loot_source"               std::string; "character" closes the dialog once "take all" has emptied it
///     "builder_chest_controller"  BuilderChestController*, optional: offers the paint button at home
class LootDialog final : public InventoryDialog {
 public:
    void Dispose() override;

    const std::string& LootSource() const { return _lootSource; }

 private:
    void OnInit() override;
    SceneObject& Panel() const override;
    void OnOpen() override;
    void OnClose() override;
    Owned<InventoryButtonsHandler> CreateButtonsHandler() override;

    void OnTakeAll();
    Routine CloseAfterDelay();
    void OnPaintClick();

    std::string _lootSource;
    Inventories* _inventories = nullptr;
    BuilderChestController* _chestController = nullptr;
};

}  // namespace game
