#pragma once

#include "design/IndexedCollection.h"
#include "rules/Entity.h"

namespace game {

class IReward;
class Inventories;
class UnlockDescription;
class UnlockModel;

/// A crate or chest of a location. It is filled once, by `Init`; a loaded one keeps its saved items.
/// Entity properties: "inventories", "unlock".
class LootObjectModel : public Entity, public ILiveModel {
 public:
    LootObjectModel(const std::string& id, const NodePtr& design, const NodePtr& save);
    ~LootObjectModel() override;

    /// Gives a new container its inventory and awards the creation reward to it.
    void Init(IEntity* player, int rewardSet);
    const LiveNode& Node() const override { return _node; }

    const std::string& InventoryId() const { return _inventoryId; }
    game::Inventories& Inventories() const { return *_inventories; }
    game::UnlockModel& UnlockModel() const { return *_unlockModel; }

    /// Set by the scene, not saved.
    const Vector3& Position() const { return _position; }
    void SetPosition(Vector3 position) { _position = {position.x, 0, position.z}; }

    /// Its contents or its unlock state changed.
    Event<LootObjectModel&> Changed;

 private:
    void BuildInventories(const NodePtr& save);
    void OnInventoryChanged(game::Inventories&) { Changed.Raise(*this); }
    void OnUnlockChanged(bool state);

    std::string _inventoryId;
    std::unique_ptr<const IReward> _creationReward;
    std::unique_ptr<game::Inventories> _inventories;
    std::unique_ptr<const UnlockDescription> _unlockDescription;
    std::unique_ptr<game::UnlockModel> _unlockModel;
    Vector3 _position{0, 0, 0};
    LiveNode _node{2};
};

struct LootObjectsContext {
    /// The design section "loot_objects".
    NodePtr descriptions;
};

class LootObjects : public IndexedCollection<LootObjectModel, LootObjectsContext> {
 public:
    LootObjects(const ITsNow& tsNow, NodePtr descriptions, const NodePtr& save);

    Owned<LootObjectModel> BuildItem(const std::string& descriptionId, const NodePtr& save) override;

 private:
    const std::string& GetDescriptionId(const LootObjectModel& item) const override { return item.Id(); }
    const std::string& GetItemId(const LootObjectModel& item) const override { return item.Id(); }
    void AttachItem(LootObjectModel& item) override;
    void DetachItem(LootObjectModel& item) override;
    void OnItemChanged(LootObjectModel&) { CallChanged(); }
};

}  // namespace game
