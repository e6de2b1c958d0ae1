// Fixed tactics without a state machine: follow a target and strike it once it is in weapon range.

#include "actors/actions/movement/FollowActions.h"
#include "actors/weapons/WeaponDescription.h"
#include "ai/AiCombat.h"
#include "ai/AiFactory.h"
#include "ai/AiQueries.h"
#include "ai/Behaviour.h"
#include "ai/behaviours/ITargetSelector.h"
#include "platform/base/Math.h"
#include "rules/Arguments.h"
#include "rules/IRequirement.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

namespace game {
namespace {

// The settings common to all kinds here. They are constant, while whatever changes during a fight
// is kept in the behaviour.
struct AttackBehaviourDescription : BehaviourDescription {
    explicit AttackBehaviourDescription(const NodePtr& node)
        : BehaviourDescription(node),
          TargetSelectorDescription(BuildRule<ITargetSelectorDescription>(node, "target")),
          SpeedModifier(Raw::GetFloat(node, "speed_modifier", 1)) {}
    const std::unique_ptr<const ITargetSelectorDescription> TargetSelectorDescription;
    // Handed to the follow action; 1, the default, leaves the speed unscaled.
    const float SpeedModifier;
};

/// The detection test of the two "detect" kinds.
class Detection {
 public:
    explicit Detection(const NodePtr& node)
        : _detectRequirement(BuildRule<IRequirement>(node, "detect_requirement")),
          _detectReward(BuildRule<IReward>(node, "detect_reward")) {}

    /// Rewards the owner each time the test passes.
    bool Detect(CharacterModel& owner, const CharacterModel& target) const {
        Arguments arguments;
        // The requirement is checked on the target, so the owner has to be passed in as the
        // watcher through the arguments.
        SetWatcherArguments(arguments, owner);
        if (!_detectRequirement->Check(&target, &arguments)) return false;
        _detectReward->Award(&owner);
        return true;
    }

 private:
    std::unique_ptr<const IRequirement> _detectRequirement;
    std::unique_ptr<const IReward> _detectReward;
};

struct DetectPlayerBehaviourDescription : AttackBehaviourDescription {
    explicit DetectPlayerBehaviourDescription(const NodePtr& node)
        : AttackBehaviourDescription(node),
          Detector(node),
          UndetectReward(BuildRule<IReward>(node, "undetect_reward")) {}
    // Built from the same node as the behaviour, so the detection settings stand beside "target"
    // and are not nested.
    const Detection Detector;
    // Awarded to the creature, not to the player, on each update in which the detection fails.
    const std::unique_ptr<const IReward> UndetectReward;
};

struct SwitchWeaponAttackBehaviourDescription : AttackBehaviourDescription {
    explicit SwitchWeaponAttackBehaviourDescription(const NodePtr& node)
        : AttackBehaviourDescription(node), Weapons(node) {
        Raw::GetNode(node, "weapons");  // required here, unlike in the tree node
    }
    const WeaponWeights Weapons;
};

using SwitchWeaponFollowBehaviourDescription = SwitchWeaponAttackBehaviourDescription;

struct SwitchWeaponDetectBehaviourDescription : SwitchWeaponAttackBehaviourDescription {
    explicit SwitchWeaponDetectBehaviourDescription(const NodePtr& node)
        : SwitchWeaponAttackBehaviourDescription(node), Detector(node) {}
    const Detection Detector;
};

template <class T>
class AttackPlayerBehaviour : public Behaviour<T> {
 public:
    // The description is shared, but the selector is created per behaviour because it holds the
    // current target.
    explicit AttackPlayerBehaviour(const IBehaviourDescription& description)
        : Behaviour<T>(description),
          _targetSelector(Instantiate<ITargetSelector>(*this->_description.TargetSelectorDescription)) {}

    // Runs one decision per update: refresh the target, check detection, then attack when in range
    // or else follow. A busy character is left to finish its action, so at most one follow or
    // attack is started at a time. The detection check still runs while it is busy, which is how a
    // chase gets cut short.
    void Update(double, Player& player, LocationModel& location, CharacterModel& character) override {
        _targetSelector->Update(player, location, character);
        CharacterModel* target = _targetSelector->Target();
        // Without a target the queue is left alone, so an action already in it runs on.
        if (!target) return;
        const float distance = Distance(target->Position(), character.Position());
        // The range depends on the kind of target as well as on the weapon.
        const float range = character.Weapon().GetAttackRange(target->AvatarId());
        // Must come before any attack or follow starts: the attack may be made later, from the
        // callback of the follow action, which gets none of these.
        Remember(player, location, character, *target);

        // Detection is tested first, so its rewards are given even when the target is dead.
        // Clearing drops a follow or attack in progress.
        if (!CheckPlayerDetected(character, *target) || target->IsDead()) return character.Actions().Clear();
        if (!character.Actions().IsEmpty()) return;
        // The limit itself counts as in range: with a range of 2, a target at 2 is attacked and
        // one at 2.1 is followed.
        if (range >= distance) return MakeAttackAction();

        auto follow = MakeOwned<FollowAction>(character, *target, this->_description.SpeedModifier, false);
        follow->Init();
        // Subscribed before the queue is, so the attack follows without an idle frame in between.
        follow->Completed.template Add<&AttackPlayerBehaviour::ActionOnCompleted>(this);
        character.Actions().Add(std::move(follow));
    }

 protected:
    // Called on each update that has a target, also while an action is running, so rewards given
    // by an override can repeat.
    virtual bool CheckPlayerDetected(CharacterModel& /*character*/, const CharacterModel& /*target*/) {
        return true;
    }
    /// Unused: the kinds take their target from the selector.
    virtual CharacterModel& GetTarget(Player& player, LocationModel&, CharacterModel&) {
        return player.Character();
    }
    virtual void PreAttackAction(CharacterModel&) {}
    // Runs only after an attack was really queued; the weapon-switching kinds hook in here.
    virtual void PostAttackAction(CharacterModel&) {}

    // Player, location and character are kept as plain pointers and have to outlive the follow
    // action. The target is stored as a handle because it may be removed during the chase.
    void Remember(Player& player, LocationModel& location, CharacterModel& character,
                  CharacterModel& target) {
        _player = &player;
        _location = &location;
        _character = &character;
        _playerCharacter = &target;
    }

    // Reached from Update when the target is in range, and from the follow action when it
    // completes. Time may have passed in the second case, so the target is checked again for being
    // gone or dead.
    void MakeAttackAction() {
        if (!_playerCharacter) return;  // it left the location while it was followed
        RotateToTarget(*_character, *_playerCharacter);
        if (_playerCharacter->IsDead()) return;
        PreAttackAction(*_character);
        // The attack is queued between the two hooks, so a change of weapon in the second one
        // comes after this attack was set up.
        QueueAttack(*_player, *_location, *_character, *_playerCharacter);
        PostAttackAction(*_character);
    }

 private:
    void ActionOnCompleted(EntityAction& action) {
        // Each follow action reports once; the next one is subscribed anew in Update.
        action.Completed.Remove<&AttackPlayerBehaviour::ActionOnCompleted>(this);
        // The cast holds because only follow actions are given this callback. If the follow ended
        // without reaching the target, nothing is queued and the next update decides again.
        if (static_cast<FollowAction&>(action).Followed()) MakeAttackAction();
    }

    const std::unique_ptr<ITargetSelector> _targetSelector;
    // Of the latest update.
    Player* _player = nullptr;
    LocationModel* _location = nullptr;
    CharacterModel* _character = nullptr;
    // Empties when the target is removed, which is what the first check in MakeAttackAction relies
    // on.
    Handle<CharacterModel> _playerCharacter;  // the target, which need not be the player's character
};

struct FollowPlayerBehaviour : AttackPlayerBehaviour<AttackBehaviourDescription> {
    using AttackPlayerBehaviour::AttackPlayerBehaviour;
};

struct DetectPlayerBehaviour : AttackPlayerBehaviour<DetectPlayerBehaviourDescription> {
    using AttackPlayerBehaviour::AttackPlayerBehaviour;
    bool CheckPlayerDetected(CharacterModel& character, const CharacterModel& target) override {
        if (_description.Detector.Detect(character, target)) return true;
        // Given on every failed update, not just at the moment the target is lost.
        _description.UndetectReward->Award(&character);
        return false;
    }
};

/// Draws the weapon of the next attack after each one.
template <class T>
struct SwitchWeaponAttackPlayerBehaviour : AttackPlayerBehaviour<T> {
    using AttackPlayerBehaviour<T>::AttackPlayerBehaviour;
    // An update that merely starts a follow draws nothing, so the weapon whose range was compared
    // stays in hand for the whole chase.
    void PostAttackAction(CharacterModel& character) override {
        this->_description.Weapons.SwitchDefaultWeapon(character);
    }
};

struct SwitchWeaponDetectBehaviour
    : SwitchWeaponAttackPlayerBehaviour<SwitchWeaponDetectBehaviourDescription> {
    using SwitchWeaponAttackPlayerBehaviour::SwitchWeaponAttackPlayerBehaviour;
    // Unlike the plain detecting kind, this one gives no reward when the detection fails.
    bool CheckPlayerDetected(CharacterModel& character, const CharacterModel& target) override {
        return _description.Detector.Detect(character, target);
    }
};

struct SwitchWeaponFollowBehaviour
    : SwitchWeaponAttackPlayerBehaviour<SwitchWeaponFollowBehaviourDescription> {
    using SwitchWeaponAttackPlayerBehaviour::SwitchWeaponAttackPlayerBehaviour;
};

/// Attacks the player's character from any distance: for weapons whose attack does the chasing itself.
struct SwitchWeaponFollowAttackBehaviour : SwitchWeaponFollowBehaviour {
    using SwitchWeaponFollowBehaviour::SwitchWeaponFollowBehaviour;
    // Replaces the whole decision: the selector is not updated, and neither range nor detection is
    // checked. The "target" setting therefore has no effect on whom this kind attacks.
    void Update(double, Player& player, LocationModel& location, CharacterModel& character) override {
        // Still needed, because MakeAttackAction reads its participants from the remembered
        // members.
        Remember(player, location, character, player.Character());
        if (player.Character().IsDead()) return character.Actions().Clear();
        if (character.Actions().IsEmpty()) MakeAttackAction();
    }
};

}  // namespace

// The strings are the names by which designs choose a tactic. "switch_weapon_follow" and
// "switch_weapon_follow_attack" read the same settings and differ only in how they close the
// distance.
void RegisterAttackBehaviours(FactoryBuilder& factory) {
    AddKind<DetectPlayerBehaviour>(factory, "detect_player");
    AddKind<FollowPlayerBehaviour>(factory, "follow_player");
    AddKind<SwitchWeaponFollowBehaviour>(factory, "switch_weapon_follow");
    AddKind<SwitchWeaponDetectBehaviour>(factory, "switch_weapon_detect");
    AddKind<SwitchWeaponFollowAttackBehaviour>(factory, "switch_weapon_follow_attack");
}

}  // namespace game
