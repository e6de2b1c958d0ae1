/*
 * Provides the ways in which a behaviour can pick a character: the player's, its own, or the
 * closest one that passes a filter. A selector stores its choice while it is updated, and `Target`
 * merely reads it back, so an update has to come first. The kinds differ in whom they accept and
 * in when they choose again: some hold on to a living target, others choose afresh in each update.
 */
#include "ai/AiFactory.h"
#include "ai/AiQueries.h"
#include "ai/behaviours/ITargetSelector.h"

namespace game {
namespace {

class TargetSelectorDescription : public ITargetSelectorDescription {
 public:
    explicit TargetSelectorDescription(const NodePtr& node) : _type(Raw::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

using PlayerTargetSelectorDescription = TargetSelectorDescription;
using PlayerCharacterTargetSelectorDescription = TargetSelectorDescription;
using CharacterTargetSelectorDescription = TargetSelectorDescription;

// Adds the avatars that count as enemies to the plain description.
struct EnemyTargetSelectorDescription : TargetSelectorDescription {
    explicit EnemyTargetSelectorDescription(const NodePtr& node)
        : TargetSelectorDescription(node), AvatarIds(Raw::GetIdList(node, "avatars_detect", "avatars")) {}
    const std::vector<std::string> AvatarIds;
};

// With `AllAvatars` set, the inherited list of avatars is not consulted and any living character
// that the search offers will do.
struct ClosestEnemyTargetSelectorDescription : EnemyTargetSelectorDescription {
    explicit ClosestEnemyTargetSelectorDescription(const NodePtr& node)
        : EnemyTargetSelectorDescription(node), AllAvatars(Raw::GetBool(node, "all_avatars", false)) {}
    const bool AllAvatars;
};

// Holds the state common to the selectors; a derived kind supplies only `Update`. The description
// is kept by reference and must outlive the selector. One of another class than `T` makes the cast
// throw `std::bad_cast`.
template <class T>
class TargetSelector : public ITargetSelector {
 public:
    using DescriptionType = T;

    explicit TargetSelector(const ITargetSelectorDescription& description)
        : _description(dynamic_cast<const T&>(description)) {}
    // Does not test whether the target is alive. A character that died since the last update is
    // still returned until a later update replaces it.
    CharacterModel* Target() const override { return _target.Get(); }

 protected:
    // False for an empty handle too, so the first update always makes a choice.
    bool HasLivingTarget() const { return _target && !_target->IsDead(); }

    const T& _description;
    Handle<CharacterModel> _target;
};

// Asks for the player's character only when there is no living target. If the player gets another
// character while the old one lives, the old one stays the target.
struct PlayerTargetSelector : TargetSelector<PlayerTargetSelectorDescription> {
    using TargetSelector::TargetSelector;
    void Update(Player& player, LocationModel&, CharacterModel&) override {
        if (!HasLivingTarget()) _target = &player.Character();
    }
};

// Unlike "player", asks again in every update, so it follows a change of character at once and may
// also return a dead one.
struct PlayerCharacterTargetSelector : TargetSelector<PlayerCharacterTargetSelectorDescription> {
    using TargetSelector::TargetSelector;
    void Update(Player& player, LocationModel&, CharacterModel&) override { _target = &player.Character(); }
};

// Selects the very character that the behaviour drives, for instance to let "requirement_else"
// test a requirement on it.
struct CharacterTargetSelector : TargetSelector<CharacterTargetSelectorDescription> {
    using TargetSelector::TargetSelector;
    void Update(Player&, LocationModel&, CharacterModel& character) override { _target = &character; }
};

/// Keeps a living target however far it moves away.
struct EnemyTargetSelector : TargetSelector<EnemyTargetSelectorDescription> {
    using TargetSelector::TargetSelector;
    // Searches only when the previous target is gone or dead, so a closer enemy does not distract
    // from a living one.
    void Update(Player& player, LocationModel& location, CharacterModel& character) override {
        if (HasLivingTarget()) return;
        _target = FindClosestCharacter(player, location, character, [&](const CharacterModel& candidate) {
            return !candidate.IsDead() && HasAvatar(candidate, _description.AvatarIds);
        });
    }
};

struct ClosestEnemyTargetSelector : TargetSelector<ClosestEnemyTargetSelectorDescription> {
    using TargetSelector::TargetSelector;
    // Searches in every update and may therefore switch between two enemies as their distances
    // change. The old target gets no preference.
    void Update(Player& player, LocationModel& location, CharacterModel& character) override {
        _target = FindClosestCharacter(player, location, character, [&](const CharacterModel& candidate) {
            return !candidate.IsDead() &&
                   (_description.AllAvatars || HasAvatar(candidate, _description.AvatarIds));
        });
    }
};

}  // namespace

// "player" and "player_character", like "enemy" and "closest_enemy", differ in when they choose
// again, so exchanging the strings would change behaviour without an error here.
void RegisterTargetSelectors(FactoryBuilder& factory) {
    AddKind<PlayerTargetSelector>(factory, "player");
    AddKind<EnemyTargetSelector>(factory, "enemy");
    AddKind<PlayerCharacterTargetSelector>(factory, "player_character");
    AddKind<CharacterTargetSelector>(factory, "character");
    AddKind<ClosestEnemyTargetSelector>(factory, "closest_enemy");
}

}  // namespace game
