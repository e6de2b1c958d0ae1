/*
 * Names the animator parameters and state tags once, as integer ids made from their strings, so
 * that code and state machines meet on the same spelling. A string changed here must change in the
 * animator content too. CharacterAnimatorController sets the parameters and compares the tags with
 * those of the current and next state.
 */
#pragma once

#include "platform/animation/AnimatorId.h"

/// Parameters and state tags that the code expects of the state machines in content/animators.
namespace game::animator {

using platform::AnimatorId;

inline constexpr int MoveSpeed = AnimatorId("MoveSpeed");
inline constexpr int MoveMode = AnimatorId("MoveMode");
// Also read back from the animator when GroundSpeed is worked out, so it must be set before the
// move speed for new boots to count at once.
inline constexpr int BootsSpeed = AnimatorId("BootsSpeed");
/// Both as one speed in model units a second: gaits blend on it, so that feet do not slide.
inline constexpr int GroundSpeed = AnimatorId("GroundSpeed");

inline constexpr int ActionAttackMeleeFists = AnimatorId("ActionAttackMeleeFists");
inline constexpr int ActionAttackMeleeOneHand = AnimatorId("ActionAttackMeleeOneHand");
inline constexpr int ActionAttackMeleeTwoHands = AnimatorId("ActionAttackMeleeTwoHands");
inline constexpr int ActionAttackRangePistol = AnimatorId("ActionAttackRangePistol");
inline constexpr int ActionAttackRangeRifle = AnimatorId("ActionAttackRangeRifle");
inline constexpr int ActionAttackRangeShotgun = AnimatorId("ActionAttackRangeShotgun");
inline constexpr int ActionAttackHeavy = AnimatorId("ActionAttackHeavy");
inline constexpr int ActionAttackMinigun = AnimatorId("ActionAttackMinigun");
inline constexpr int ActionAttackBowStart = AnimatorId("ActionAttackBowStart");
inline constexpr int ActionAttackBowFire = AnimatorId("ActionAttackBowFire");
inline constexpr int ActionAttackBowOvercharged = AnimatorId("ActionAttackBowOvercharged");
inline constexpr int ActionEmotion = AnimatorId("ActionEmotion");
inline constexpr int ActionGatherHands = AnimatorId("ActionGatherHands");
inline constexpr int ActionGatherHatchet = AnimatorId("ActionGatherHatchet");
inline constexpr int ActionGatherPickaxe = AnimatorId("ActionGatherPickaxe");
inline constexpr int ActionUseScheme = AnimatorId("ActionUseScheme");
inline constexpr int ActionUseContainer = AnimatorId("ActionUseContainer");
inline constexpr int ActionPiss = AnimatorId("ActionPiss");
inline constexpr int ActionTakeShower = AnimatorId("ActionTakeShower");
inline constexpr int ActionTerminal = AnimatorId("ActionTerminal");
// Cleared whenever an action starts, since a stop left pending would end the new action.
inline constexpr int ActionStop = AnimatorId("ActionStop");
inline constexpr int ActionProcessStop = AnimatorId("ActionProcessStop");
inline constexpr int ActionProcess = AnimatorId("ActionProcess");
// Set with each started action: a float for its playing speed and an integer for its variant, such
// as the hit state or the emotion.
inline constexpr int ActionSpeed = AnimatorId("ActionSpeed");
inline constexpr int ActionIndex = AnimatorId("ActionIndex");

// Driven by curves of the clips.
inline constexpr int LeftHand0WeightIK = AnimatorId("LeftHand0WeightIK");
inline constexpr int LeftHand1WeightIK = AnimatorId("LeftHand1WeightIK");

// Triggers of the blueprint's animator.
inline constexpr int Open = AnimatorId("Open");
inline constexpr int Close = AnimatorId("Close");

inline constexpr int StateTagActionIdle = AnimatorId("ActionIdle");
// Made from the same string as the ActionProcess trigger, so both have the same value; this one is
// meant for comparing with a state's tag.
inline constexpr int StateTagActionProcess = AnimatorId("ActionProcess");

}  // namespace game::animator
