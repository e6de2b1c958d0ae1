/*
 * Carries out rewards that act on characters, each built from a design node and run through Award.
 * The location rewards treat the entity as a location and reach its characters through
 * CharactersOf, whereas damage expects the entity to be a character. They combine: a damage reward
 * nested in the one for all characters hits everyone in the location. The effect lies in the
 * changed characters, so each Award returns Nothing().
 */
#include "actors/Characters.h"
#include "design/Factory.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IAmount.h"
#include "rules/IRequirement.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/rewards/Reward.h"

#include <set>

namespace game {
namespace {

// Gives write access to the characters even though the location is const.
Characters& CharactersOf(const IEntity* location) { return PartOf<Characters>(location, "characters"); }

// Rewards that damage, remove or spawn characters.

/// Rewards each character of a location.
class LocationAllCharactersReward : public Reward {
 public:
    explicit LocationAllCharactersReward(const NodePtr& node)
        : Reward(node), _reward(BuildRule<IReward>(node, "reward")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        // Each character in turn becomes the entity of the inner reward, while the arguments are
        // passed on unchanged. A location without characters awards nothing.
        for (CharacterModel* character : CharactersOf(entity).Items()) _reward->Award(character, arguments);
        return Nothing();
    }

 private:
    std::unique_ptr<const IReward> _reward;
};

/// Deals weaponless damage to a character, which may kill it.
class DamageReward : public Reward {
 public:
    explicit DamageReward(const NodePtr& node) : Reward(node), _amount(BuildRule<IAmount>(node, "amount")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        auto* character = dynamic_cast<CharacterModel*>(entity);
        // A null entity ends up here as well, because the cast of a null pointer is null.
        if (!character)
            throw std::invalid_argument("damage was awarded to an entity that is not a character");
        // A character without health is skipped, so a corpse is not hit again and does not drop
        // its things twice.
        if (character->Stats()["health"].Amount() > 0) {
            // The amount is generated for the character being hit, so it can depend on that
            // character. Fractions are cut off: 2.9 deals 2.
            const int damage = TruncateToInt(_amount->Generate(character, arguments));
            character->Hit(damage, character->Position(), nullptr, 0, "", "");
            // Health was above zero before the hit, so a death seen here was caused by it and the
            // drop is made once.
            if (character->IsDead()) character->MakeDrop();
        }
        return Nothing();
    }

 private:
    std::unique_ptr<const IAmount> _amount;
};

/// Removes characters from a location: those of certain avatars that meet the requirement.
class LocationClearAvatarsReward : public Reward {
 public:
    explicit LocationClearAvatarsReward(const NodePtr& node)
        : Reward(node), _requirement(BuildRule<IRequirement>(node, "requirement")) {
        // The set ignores repeated ids. With an empty list nobody is removed.
        for (std::string& avatar : Raw::GetIdList(node, "avatars", "avatars"))
            _avatars.insert(std::move(avatar));
    }
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        Characters& characters = CharactersOf(entity);
        std::vector<std::string> leaving;  // all are checked before any is removed
        for (const CharacterModel* character : characters.Items()) {
            // The requirement is checked only for characters of the listed avatars, with the
            // character as its entity.
            if (_avatars.contains(character->AvatarId()) && _requirement->Check(character, arguments)) {
                // Indices are kept instead of pointers, since a pointer could outlive its
                // character once removals begin. Collecting them first also keeps the loop from
                // changing the list it walks.
                leaving.push_back(characters.GetIndex(*character));
            }
        }
        for (const std::string& index : leaving) {
            if (characters.GetItem(index))
                characters.RemoveItem(index);  // a removal handler may remove others
        }
        return Nothing();
    }

 private:
    std::unique_ptr<const IRequirement> _requirement;
    std::set<std::string, std::less<>> _avatars;
};

/// Spawns a corpse at the position in the named arguments.
class LocationDeadAvatarReward : public Reward {
 public:
    explicit LocationDeadAvatarReward(const NodePtr& node)
        : Reward(node),
          _avatar(Raw::GetId(node, "avatar", "avatars")),
          _xArgument(Raw::GetString(node, "x_argument", "")),
          _yArgument(Raw::GetString(node, "y_argument", "")),
          _zArgument(Raw::GetString(node, "z_argument", "")) {}
    std::unique_ptr<IRewardResult> Award(IEntity* entity, const IArguments* arguments) const override {
        const auto read = [&](const std::string& key) {
            return static_cast<float>(Given(arguments, key).GetDouble(key));
        };
        // All three coordinates are read before anything is spawned, so an exception while reading
        // leaves the location unchanged.
        const Vector3 position(read(_xArgument), read(_yArgument), read(_zArgument));
        CharactersOf(entity).CreateDeadAvatar(_avatar, position, nullptr);
        return Nothing();
    }

 private:
    std::string _avatar;
    std::string _xArgument, _yArgument, _zArgument;
};

}  // namespace

// Nodes choose a reward by these type names, so they must match the design data.
void RegisterCharacterRewards(FactoryBuilder& factory) {
    factory.AddVariant<IReward, LocationAllCharactersReward>("location_all_characters");
    factory.AddVariant<IReward, DamageReward>("damage");
    factory.AddVariant<IReward, LocationClearAvatarsReward>("location_clear_avatars");
    factory.AddVariant<IReward, LocationDeadAvatarReward>("location_dead_avatar");
}

}  // namespace game
