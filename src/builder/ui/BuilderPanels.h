#pragma once

#include "builder/ui/BuilderPanelItems.h"

#include <string>
#include <vector>

namespace platform {
class ScrollList;
}

namespace game {

class BuilderController;

/// The scrolling list of one builder tab. Choosing an entry starts a draft.
class BuilderPanelControllerBase : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    /// `notify` takes translated texts.
    virtual void Init(GameManager& manager, BuilderController& builderController,
                      Selection<std::string>& notify);

    void SetActive(bool state);
    void ResetSelection() { _currentItem.SetItem(nullptr); }
    virtual void SetCell(const IInventoryCell&) {}

    Handle<ScrollList> ScrollRect;

 protected:
    virtual void UpdateItems() = 0;
    /// Instantiates the entry template at the end of the list.
    SceneObject& AddItem();
    void Notify(std::string_view term);

    GameManager* _manager = nullptr;
    BuilderPanelItem::CurrentItem _currentItem;

 private:
    void OnSelectionChanged();
    void OnItemSelected(const BuilderPanelItem& item);

    Handle<SceneObject> _content;
    std::string _itemTemplate;
    BuilderController* _builderController = nullptr;
    Selection<std::string>* _notify = nullptr;
};

/// Every foundation, then every wall.
class BuildPanelController final : public BuilderPanelControllerBase {
 public:
    void Init(GameManager& manager, BuilderController& builderController,
              Selection<std::string>& notify) override;
    void Dispose() override;

 private:
    void UpdateItems() override;
    void OnTooExpensive();

    std::vector<Handle<BuildPanelItemController>> _items;
};

/// The furniture that the player carries.
class InventoryPanelController final : public BuilderPanelControllerBase {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    void SetCell(const IInventoryCell& cell) override;

 private:
    void UpdateItems() override;
    void ClearItems();
    void OnChange(bool shown);
    void UpdatePrompt();

    Handle<Label> PromptLabel;                                 // shown while there is no furniture
    std::vector<Handle<InventoryPanelItemController>> _items;  // one per cell; grows with the player's bags
};

}  // namespace game
