#pragma once

#include "ui/ControllerBase.h"

namespace platform {
class Label;
}

namespace game {

class GameManager;
class InventoryViewModel;

/// The caption below the bag: name, stats and description of the selected item, or a hint while there is
/// none. Initialised by InventoryUiController.
class ItemDetailsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager, InventoryViewModel& viewModel);

 private:
    void Refresh();

    Handle<SceneObject> _selected, _hint;
    Handle<Label> _name, _stats, _description;
    GameManager* _manager = nullptr;
    InventoryViewModel* _viewModel = nullptr;
};

}  // namespace game
