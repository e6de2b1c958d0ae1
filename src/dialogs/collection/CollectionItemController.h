#pragma once

#include "dialogs/common/ItemTooltipSource.h"

namespace platform {
class Image;
}

namespace game {

class BuildingCollection;
class GameManager;
class IInventoryCell;
class InventoryViewModel;
class ScaleAnimation;

struct CollectionItemContainer {
    Handle<Image> ItemIcon, Highlight;
    Handle<Label> CountLabel;
    Handle<game::ScaleAnimation> ScaleAnimation;
};

/// The tile of one item that a collection needs. Dropping that item on it donates as much as is missing.
class BaseCollectionItemController : public ItemTooltipSource, public DropHandler {
 public:
    void Read(Fields& fields) override;
    /// Without `canUse` the tile only informs.
    void Init(GameManager& manager, InventoryViewModel& viewModel, BuildingCollection& collection,
              const std::string& itemId, bool canUse);
    void Dispose() override;

    void SetActive(bool state) { Object()->SetActive(state); }
    void OnDrop(PointerEvent& event) override;

    /// The amount is reached, with the item id. Also raised by Init for a tile that was complete already.
    Event<const std::string&> OnComplete;
    CollectionItemContainer Container;

 protected:
    /// Only for this tile's item.
    virtual void CollectionOnCollectionItemChanged(int oldAmount, int newAmount);
    /// True when complete.
    virtual bool UpdateState(int amount);

    GameManager* _manager = nullptr;
    std::string _itemId;
    int _maxCount = 0;

 private:
    void OnItemChanged(BuildingCollection&, const std::string& itemId, int oldAmount, int newAmount);
    void OnDragBegin();
    void OnDragEnd();
    bool Accepts(const IInventoryCell* cell) const;

    InventoryViewModel* _viewModel = nullptr;
    BuildingCollection* _collection = nullptr;
    bool _canUse = false;
};

/// Adds the counter, and a floating text for each donation.
class CollectionItemController final : public BaseCollectionItemController {
 public:
    static constexpr std::string_view CountStr = "<color=#c83223ff>{0}</color>/{1}";
    static constexpr std::string_view CompleteCountStr = "{0}/{1}";
    static constexpr std::string_view AddString = "+{0} {1}";

 private:
    void CollectionOnCollectionItemChanged(int oldAmount, int newAmount) override;
    bool UpdateState(int amount) override;
};

}  // namespace game
