#pragma once

#include "design/GameContext.h"
#include "rules/Entity.h"
#include "rules/Property.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace game {

class CharacterModel;
class ConsumableResource;
class DataVersion;
class GlobalMapMovement;
class HomeAssaultModels;
class PlayerTraderModel;
class RandomModels;
class RecoveryResource;
class References;
class Researches;
class ResourceCollection;
class ShopInbox;
class SocialConnect;
class TransportModels;

/// The saved profile of the player, the save node "player". Its child models are entity properties, so rules
/// reach them by key. It turns every change of a child into a save request and advances everything in the
/// profile that runs on the server clock. Owned by the players manager.
class Player : public Entity, public ISerializableNode, public ITsNow {
 public:
    Player(const std::string& id, const References& references, const ITsNow& tsNow, const NodePtr& save);
    ~Player() override;

    /// The profile of the current `GameContext`; an error while there is none.
    static Player& Current();
    /// The entity as the profile; any other entity is an error.
    static Player& Of(IEntity* entity);
    static const Player& Of(const IEntity* entity);

    // Child models. They live as long as the profile; only the character is replaced, by `ReviveCharacter`.

    CharacterModel& Character() const { return *_character; }
    /// For the location that keeps the player's corpse.
    const std::shared_ptr<CharacterModel>& SharedCharacter() const { return _character; }
    ResourceCollection& Resources() const { return *_resources; }
    TransportModels& Transport() const { return *_transport; }
    game::Researches& Researches() const { return *_researches; }
    game::GlobalMapMovement& GlobalMapMovement() const { return *_movement; }
    game::PlayerTraderModel& PlayerTraderModel() const { return *_trader; }
    game::ShopInbox& ShopInbox() const { return *_shopInbox; }
    game::DataVersion& DataVersion() const { return *_dataVersion; }
    game::RandomModels& RandomModels() const { return *_randoms; }
    HomeAssaultModels& HomeAssaults() const { return *_homeAssaults; }
    game::SocialConnect& SocialConnect() const { return *_socialConnect; }

    // Identity.

    const std::string& Name() const { return _name.Value(); }
    void SetPlayerName(const std::string& name);
    /// A GUID, made at the first start.
    const std::string& IdUser() const { return _idUser; }
    /// User id and token from the sign-in server.
    const std::string& Uid() const { return _uid; }
    const std::string& Auth() const { return _auth; }
    void SetAuth(std::string uid, std::string auth);
    /// The character's entry of "characters".
    const std::string& CharacterId() const { return _characterId; }
    /// The A/B test group, 0 or 1.
    int AbVersion() const;
    /// The owner of each enemy base, by map location id.
    const std::map<std::string, std::string, std::less<>>& OpponentNames() const { return _opponentNames; }

    // Progress.

    bool FirstSession() const { return _firstSession; }
    bool IntroTutorialCompleted() const { return _introTutorialCompleted; }
    bool FoundationTutorialCompleted() const { return _foundationTutorialCompleted; }
    void SetIntroTutorialComplete();
    void SetFoundationTutorialComplete();
    /// Delivered purchases and the time of the last one. Not saved: the server reports them at every start.
    int TransactionsCount() const { return _transactionsCount; }
    double LastTransactionTs() const { return _lastTransactionTs; }
    void SetTransactions(int count, double lastTs);
    /// Remembers a store order whose goods are being delivered; false when it is known already. An order
    /// without an id is always new.
    bool AddDeliveredOrder(const std::string& id);

    /// The player is alive at home while raiders are there.
    bool IsDefendingHome() const;
    /// Replaces the character with a fresh one and moves the player home.
    void ReviveCharacter();
    /// Makes the daily reward and the sale actions that are due. Scenes call it when they are built.
    void RegularReward();

    // Time, in server seconds.

    double TimeNow() const { return _timeNow; }
    double Now() const override { return _timeNow; }
    double FirstLaunchTs() const { return _firstLaunchTs; }
    /// Never falls, even if the clock does: the newest save is found by it.
    double LastSaveTs() const { return _lastSaveTs; }
    /// Called every frame. Time only moves forward.
    void UpdateTime(double ts);

    // Saving.

    void Save();
    /// Requests a save that is written at once and uploaded.
    void ImportantSave() { OnImportantChangePlayer.Raise(); }
    /// A new node around the children's nodes.
    NodePtr Serialize() const override;

    Event<> OnChangePlayer;
    Event<> OnImportantChangePlayer;
    Event<const std::string&> OnSetPlayerName;

 private:
    void BuildChildren(const NodePtr& save, bool emptyCharacter);
    template <class Child, class... Args>
    void BuildChild(std::unique_ptr<Child>& child, std::string_view key, Args&&... args);
    template <class... Args>
    int SaveOn(Event<Args...>& changed);
    std::shared_ptr<CharacterModel> BuildCharacter(const NodePtr& save) const;
    void InitCharacter(CharacterModel& character, const std::string& avatarId, const std::string& avatar);
    void SetCharacter(std::shared_ptr<CharacterModel> character);
    void LoadOpponentNames(const NodePtr& saved);

    const References& _references;
    double _timeNow, _firstLaunchTs, _lastSaveTs;
    PrimitiveProperty<std::string> _name;
    std::string _uid, _auth, _idUser, _characterId;
    bool _introTutorialCompleted, _foundationTutorialCompleted;
    bool _firstSession = false;
    int _transactionsCount = 0;
    double _lastTransactionTs = 0;
    std::set<std::string, std::less<>> _deliveredOrders;
    std::map<std::string, std::string, std::less<>> _opponentNames;

    std::unique_ptr<game::SocialConnect> _socialConnect;
    std::unique_ptr<ResourceCollection> _resources;
    std::shared_ptr<CharacterModel> _character;
    int _characterSubscription = 0;
    std::unique_ptr<TransportModels> _transport;
    std::unique_ptr<game::Researches> _researches;
    std::unique_ptr<game::GlobalMapMovement> _movement;
    std::unique_ptr<game::PlayerTraderModel> _trader;
    std::unique_ptr<game::ShopInbox> _shopInbox;
    std::unique_ptr<game::DataVersion> _dataVersion;
    std::unique_ptr<game::RandomModels> _randoms;
    std::unique_ptr<HomeAssaultModels> _homeAssaults;

    std::vector<ConsumableResource*> _consumables;
    std::vector<RecoveryResource*> _recoveries;
};

}  // namespace game
