/*
 * Loads the player's profile from its save node, keeps it running and writes it back. The
 * constructor reads the plain fields, then builds the child models in a fixed order, registers
 * nearly all of them as properties and connects their change events to save requests. Save only
 * stamps the time and raises OnChangePlayer; the writing is left to whoever listens. UpdateTime
 * passes the server clock on to the parts that depend on it, and Serialize gathers fields and
 * children under the keys that the constructor reads.
 */
#include "world/player/Player.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/Damage.h"
#include "actors/avatars/AvatarDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "inventory/inbox/ShopInbox.h"
#include "inventory/progress/ActionDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "platform/base/random/Guid.h"
#include "platform/base/random/Random.h"
#include "rules/randoms/RandomModels.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/RecoveryResource.h"
#include "rules/resources/ResourceCollection.h"
#include "transport/TransportModels.h"
#include "world/player/Migrations.h"
#include "world/player/SocialConnect.h"

#include <cmath>

namespace game {
namespace {

constexpr int AbGroups = 2;
/// Profiles that were started up to this time are all in group 0.
constexpr double AbTestStartTs = 1498115123;
/// Each draws its owner from its own share of the bot names, so that no two have the same one.
constexpr const char* EnemyBases[] = {"Enemy_Base_01_9", "Enemy_Base_01_10", "Enemy_Base_01_11",
                                      "Enemy_Base_02_59"};

/// A child that is missing or is no object starts from its defaults.
NodePtr ChildNode(const NodePtr& save, std::string_view key) {
    // The kind is checked before AsNode, and the fallback is a new empty node, so a child's
    // constructor gets an object either way. The save itself must not be null.
    const JsonValue* child = save->Find(key);
    return child && child->GetKind() == JsonValue::Kind::Node ? child->AsNode() : JsonNode::Make();
}

// Gives a name such as "Player7312". As a default argument of the read it is evaluated on every
// load, even when the save has a name and the result is dropped; the same goes for NewGuid.
std::string DefaultName() { return "Player" + std::to_string(Random::Shared().Int(5000, 10000)); }

}  // namespace

Player::Player(const std::string& id, const References& references, const ITsNow& tsNow, const NodePtr& save)
    : Entity(id),
      _references(references),
      _timeNow(tsNow.Now()),
      _firstLaunchTs(Raw::GetDouble(save, "first_launch_ts", 0)),
      _lastSaveTs(Raw::GetDouble(save, "last_save_ts", 0)),
      _name(Raw::GetString(save, "name", DefaultName())),
      _uid(Raw::GetString(save, "uid", "")),
      _auth(Raw::GetString(save, "auth", "")),
      _idUser(Raw::GetString(save, "id_user", NewGuid())),
      _characterId(Raw::GetString(save, "character_id", "")),
      _introTutorialCompleted(Raw::GetBool(save, "intro_tutorial_completed", false)),
      _foundationTutorialCompleted(Raw::GetBool(save, "foundation_tutorial_completed", false)) {
    // The ids go into a set, so an order listed twice in the save is kept once.
    for (const std::string& order : Raw::GetStringList(save, "delivered_orders")) AddDeliveredOrder(order);
    const bool emptyCharacter = Raw::GetBool(save, "init_empty_character", false);
    SaveOn(_name.Changed);
    BuildChildren(save, emptyCharacter);
    AddProperty<IModel>("locations", nullptr);  // the locations manager sets it
    // Runs after BuildChildren, when the other child models and the "locations" slot are
    // registered.
    _movement->Init();

    // A launch time of 0 marks a profile that has never been started. Setting it here keeps this
    // block from running again once the profile has been saved.
    if (_firstLaunchTs == 0) {
        _firstSession = true;
        _firstLaunchTs = _timeNow;
        // Only a character built from an empty node is set up here, one from the save keeps its
        // own state. It has to happen before the avatar check below, which would refuse a
        // character without an avatar id.
        if (emptyCharacter) InitCharacter(*_character, "player", "player");
        _researches->Init(this);
        Save();
    }
    // A damaged save is refused here. Later, no scene could be built around the character.
    if (_character->AvatarId().empty()) throw std::invalid_argument("\"character\" has no \"avatar_id\"");
    LoadOpponentNames(ChildNode(save, "opponent_names"));

    // Collects the resources that depend on time once, so that UpdateTime need not search and cast
    // on every frame. The pointers are not owned: they stay valid only while the collection keeps
    // these resources, and one added to it later would not be updated.
    for (const auto& [resourceId, resource] : *_resources) {
        if (auto* recovery = dynamic_cast<RecoveryResource*>(resource.get())) _recoveries.push_back(recovery);
        if (auto* need = dynamic_cast<ConsumableResource*>(resource.get())) _consumables.push_back(need);
    }
}

Player::~Player() = default;

Player& Player::Current() { return Of(GameContext::Current().Player()); }

// The cast of a null entity gives null, so both a missing and a foreign entity end in the
// exception, each with its own message.
Player& Player::Of(IEntity* entity) {
    if (auto* player = dynamic_cast<Player*>(entity)) return *player;
    throw std::invalid_argument(entity ? "\"" + entity->Id() + "\" is not the player profile"
                                       : "there is no player profile");
}

// The const is cast away only to share the lookup above; the result is const again.
const Player& Player::Of(const IEntity* entity) { return Of(const_cast<IEntity*>(entity)); }

// Ignores the event's arguments and returns the subscription number. SetCharacter needs it to
// unsubscribe, while children that live as long as the profile let it go.
template <class... Args>
int Player::SaveOn(Event<Args...>& changed) {
    return changed.Add(this, [this](Args...) { Save(); });
}

// The key serves twice: it names the place in errors while the child is built, and it is the
// property under which rules find it. The member owns the child, and the property gets a plain
// pointer.
template <class Child, class... Args>
void Player::BuildChild(std::unique_ptr<Child>& child, std::string_view key, Args&&... args) {
    child = AtPlace(key, [&] { return std::make_unique<Child>(std::forward<Args>(args)...); });
    AddProperty(key, child.get());
}

// The order matters: a child may evaluate rules that read those before it.
void Player::BuildChildren(const NodePtr& save, bool emptyCharacter) {
    // Unlike the models below, this one is not registered as a property, so rules cannot reach it
    // by key.
    _socialConnect = std::make_unique<game::SocialConnect>(ChildNode(save, "social_connect"));
    SaveOn(_socialConnect->OnChange);

    _resources =
        std::make_unique<ResourceCollection>(_references.GetNode("resources"), ChildNode(save, "resources"));
    SaveOn(AddProperty("resources", _resources.get())->Changed);

    // With the empty-character flag, a "character" node in the save is ignored.
    SetCharacter(BuildCharacter(emptyCharacter ? JsonNode::Make() : ChildNode(save, "character")));

    BuildChild(_transport, "transport", _references.Transport(), ChildNode(save, "transport"));
    SaveOn(_transport->Changed);
    BuildChild(_researches, "researches", _references.Researches(), ChildNode(save, "researches"));
    SaveOn(_researches->Changed);
    BuildChild(_movement, "global_map", *this, *this, ChildNode(save, "global_map"));
    SaveOn(_movement->GlobalMapChange);
    BuildChild(_trader, "trader", _references, ChildNode(save, "trader"));
    SaveOn(_trader->Changed);
    BuildChild(_shopInbox, "shop_inbox", ChildNode(save, "shop_inbox"),
               _references.ShopInboxItemsDescription());
    // The one child whose changes raise the important save request instead of the ordinary one.
    _shopInbox->Changed.Add(this, [this](game::ShopInbox&) { ImportantSave(); });
    BuildChild(_dataVersion, "data_version", ChildNode(save, "data_version"));
    SaveOn(_dataVersion->Changed);
    BuildChild(_randoms, "randoms", _references.RandomModelsDescription(), ChildNode(save, "randoms"));
    SaveOn(_randoms->Changed);
    BuildChild(_homeAssaults, "home_assaults", _references.HomeAssaultDescriptions(),
               ChildNode(save, "home_assaults"));
    SaveOn(_homeAssaults->Changed);
}

// Only builds the character: InitCharacter fills in a new one, and SetCharacter puts it into the
// profile. The design is looked up first and under its own place, so an unknown id is reported as
// a fault of "character_id" and not of the character's data.
std::shared_ptr<CharacterModel> Player::BuildCharacter(const NodePtr& save) const {
    const NodePtr design = AtPlace(
        "character_id", [&] { return Raw::GetNode(_references.GetNode("characters"), _characterId); });
    return AtPlace("character", _characterId,
                   [&] { return MakeOwned<CharacterModel>(_characterId, design, save); });
}

// The two names can differ: avatarId is the id the character carries, while avatar selects the
// description it is given. In the tutorial they are "player" and "player_tutorial".
void Player::InitCharacter(CharacterModel& character, const std::string& avatarId,
                           const std::string& avatar) {
    character.Init({.avatarId = avatarId,
                    .avatar = _references.Avatars()[avatar],
                    .name = Name(),
                    .tsCreate = _timeNow,
                    .isPlayerCreated = true,
                    .player = this});
}

// The corpse lives on in its location, which saves it from then on.
void Player::SetCharacter(std::shared_ptr<CharacterModel> character) {
    // Unsubscribes first, because the old character may live on elsewhere and its changes must no
    // longer request saves here. There is none yet when the constructor makes the first call.
    if (_character) _character->Changed.Remove(_characterSubscription);
    _character = std::move(character);
    _characterSubscription = SaveOn(ExchangeProperty("character", _character.get())->Changed);
}

void Player::LoadOpponentNames(const NodePtr& saved) {
    for (const JsonEntry& entry : *saved) {
        _opponentNames.emplace(entry.Key(), Raw::GetString(saved, entry.Key(), ""));
    }
    const std::vector<std::string>& names = _references.Names;
    // Names are drawn only when the save has none, so an enemy base keeps its owner between
    // sessions. The Save at the end requests that the draw be kept.
    if (!_opponentNames.empty() || names.empty()) return;

    // Integer division: ten names and four bases give shares of two that start at 0, 2, 4 and 6,
    // and the last two names are left over.
    const int share = static_cast<int>(names.size() / std::size(EnemyBases));
    int first = 0;
    for (const char* base : EnemyBases) {
        _opponentNames[base] = names[Random::Shared().Int(first, first + share)];
        first += share;
    }
    Save();
}

void Player::SetPlayerName(const std::string& name) {
    // No explicit Save is needed, since the constructor connected the property's Changed event to
    // it.
    _name.SetValue(name);
    OnSetPlayerName.Raise(name);
}

void Player::SetAuth(std::string uid, std::string auth) {
    _uid = std::move(uid);
    _auth = std::move(auth);
    // These are plain strings without a change event, so the save has to be requested by hand. The
    // tutorial flags below do the same.
    Save();
}

int Player::AbVersion() const {
    // The group is the parity of the launch second, with the fraction cut off: 1498115124 gives 0
    // and 1498115125.7 gives 1. The launch time is saved, so a player stays in the same group.
    return _firstLaunchTs > AbTestStartTs ? static_cast<int>(std::fmod(_firstLaunchTs, AbGroups)) : 0;
}

void Player::SetIntroTutorialComplete() {
    _introTutorialCompleted = true;
    Save();
}

void Player::SetFoundationTutorialComplete() {
    _foundationTutorialCompleted = true;
    Save();
}

void Player::SetTransactions(int count, double lastTs) {
    _transactionsCount = count;
    _lastTransactionTs = lastTs;
}

bool Player::AddDeliveredOrder(const std::string& id) {
    // An empty id returns true without being stored. No save is requested here, so a caller that
    // needs the order remembered must ask for one.
    return id.empty() || _deliveredOrders.insert(id).second;
}

bool Player::IsDefendingHome() const {
    return _movement->InsideHomeLocation() && _homeAssaults->IsUnderAttack() && HasHealth(*_character);
}

void Player::ReviveCharacter() {
    // The new character is completed before it replaces the old one: the old avatar id is still
    // read below, and if building throws, the profile keeps the character it had.
    std::shared_ptr<CharacterModel> character = BuildCharacter(JsonNode::Make());
    if (_introTutorialCompleted) {
        InitCharacter(*character, _character->AvatarId(), _character->AvatarId());
    } else {
        // Dying during the intro ends it. The flag is set for good, so this branch is taken at
        // most once per profile.
        InitCharacter(*character, "player", "player_tutorial");
        SetIntroTutorialComplete();
    }
    SetCharacter(std::move(character));
    _movement->SetLocationToHome();
}

void Player::RegularReward() {
    const auto makeIfDue = [this](const std::string& id) {
        const ActionDescription& action = _references.Actions()[id];
        // Each check is made just before its own action, so it already sees what the earlier
        // actions have changed.
        if (action.Check(this)) action.Make(this);
    };
    makeIfDue("daily_reward");
    const NodePtr& sales = _references.ContentViews()["sale_rewards"].ParamsNode();
    for (const std::string& id : Raw::GetStringList(sales, "action_rewards")) makeIfDue(id);
}

void Player::UpdateTime(double ts) {
    // An equal or earlier time is dropped whole: nothing below is updated for it.
    if (ts <= _timeNow) return;
    // Stored before the parts are updated, so that whatever asks the profile for Now() during the
    // pass gets the new time.
    _timeNow = ts;
    for (ConsumableResource* resource : _consumables) resource->Update(ts);
    for (RecoveryResource* resource : _recoveries) resource->Update(ts);
    _character->ServerUpdate(ts);
    _movement->Update();
    _homeAssaults->Update();
}

void Player::Save() {
    // With a last save at 200 and a clock at 150 the stamp stays 200; at 250 it moves to 250. It
    // is set before the event, so a listener that serializes at once writes the new stamp.
    _lastSaveTs = std::max(_lastSaveTs, _timeNow);
    OnChangePlayer.Raise();
}

NodePtr Player::Serialize() const {
    const NodePtr opponentNames = JsonNode::Make(_opponentNames.size());
    for (const auto& [base, name] : _opponentNames) opponentNames->Set(base, name);
    const ListPtr deliveredOrders = JsonList::Make(_deliveredOrders.size());
    for (const std::string& order : _deliveredOrders) deliveredOrders->Add(order);

    // The keys must match those read when loading. Most reads have a default, so a key renamed on
    // one side only would reset that part of the profile without an error.
    NodePtr node = JsonNode::Make();
    node->Set("first_launch_ts", _firstLaunchTs);
    node->Set("uid", _uid);
    node->Set("auth", _auth);
    node->Set("name", Name());
    node->Set("intro_tutorial_completed", _introTutorialCompleted);
    node->Set("foundation_tutorial_completed", _foundationTutorialCompleted);
    node->Set("character_id", _characterId);
    node->Set("character", _character->Serialize());
    node->Set("transport", _transport->Serialize());
    node->Set("social_connect", _socialConnect->Serialize());
    node->Set("id_user", _idUser);
    node->Set("resources", _resources->Serialize());
    node->Set("researches", _researches->Serialize());
    node->Set("global_map", _movement->Serialize());
    node->Set("trader", _trader->Serialize());
    node->Set("shop_inbox", _shopInbox->Serialize());
    node->Set("opponent_names", opponentNames);
    node->Set("last_save_ts", _lastSaveTs);
    node->Set("data_version", _dataVersion->Serialize());
    node->Set("randoms", _randoms->Serialize());
    node->Set("home_assaults", _homeAssaults->Serialize());
    node->Set("delivered_orders", deliveredOrders);
    return node;
}

}  // namespace game
