/*
 * Plays character templates inside a running game and checks their animation: blow timing,
 * stances, death, ragdolls, held equipment and body meshes. The fixture keeps one character at a
 * time, calls its controller directly and counts the impact events of its clips. Tests that play a
 * clip step the game by hand, then compare elapsed time, bone positions or material values with
 * the design data or fixed limits. Make has to come before Hold and Bone, which work on the
 * character it created.
 */
#include "actors/avatars/DeathAnimationViews.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/AudioViews.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/CharacterAuthoring.h"
#include "battle/animation/CharacterGenerationController.h"
#include "battle/animation/equipment/BowEquipmentController.h"
#include "design/References.h"
#include "inventory/stacks/OverheatInventoryStack.h"
#include "inventory/tools/ToolDescription.h"
#include "platform/animation/Animator.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Template.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr double Frame = Application::FrameLength;

/// Shipped character templates in the home location, driven directly instead of by a model.
struct CharacterAnimationTest : testing::Test {
    // Replaces the character, so a loop can call it once per weapon or body. The count in impacts
    // is kept from one character to the next, which is why TimeToImpact compares it with its
    // earlier value.
    void Make(const std::string& name) {
        if (object) object->Destroy();
        object = Template::Make(game.GetWorld(), "characters/" + name);
        object->SetPosition(game.Battle().Character().Position() + Vector3(-2, 0, -2));
        animator = object->Find<Animator>();
        controller = object->Find<CharacterAnimatorController>();
        controller->Init();
        animator->ClipEvent.Add(object.Get(),
                                [this](const std::string& event) { impacts += event == "impact"; });
        game.Step();
    }
    void Hold(const std::string& weapon, IInventoryStack* stack = nullptr) {
        controller->SetWeapon(weapon, nullptr, stack, false);
    }
    /// Seconds until the clip's next "impact" event; 3 when there is none.
    double TimeToImpact() {
        double time = 0;
        // The step is taken before its time is added, so an impact in the third step returns 3 *
        // Frame. The limit of 3 seconds ends the loop for a clip that never strikes.
        for (const int before = impacts; impacts == before && time < 3; time += Frame) game.Step();
        return time;
    }
    SceneObject* Bone(const std::string& name) const {
        for (const Handle<SceneObject>& bone : object->Find<SkinnedMeshRenderer>()->Bones()) {
            if (bone->Name() == name) return bone.Get();
        }
        return nullptr;
    }
    void ExpectSound(const std::string& name) {
        EXPECT_TRUE(name.empty() || design.AudioViews().Contains(name)) << name;
    }

    PlayedGame game;
    const References& design = game.Manager().References();
    Handle<SceneObject> object;
    Animator* animator = nullptr;
    CharacterAnimatorController* controller = nullptr;
    int impacts = 0;
};

// For a damage time of 0.6 and a speed modifier of 1.5 the impact is expected after 0.4 seconds.
// The tolerance is a little over one frame, because TimeToImpact counts whole frames.
TEST_F(CharacterAnimationTest, EveryBlowLandsAtItsDamageTime) {
    const std::map<std::string, std::string> beasts = {
        {"bite", "Wolf"}, {"tusks", "Boar"}, {"tusker_tusks", "Tusker"}, {"slam", "Wight"}};
    for (const auto& [id, weapon] : design.Weapons()) {
        if (id == "bow" || id == "minigun") continue;  // they shoot for as long as they are held
        Make(beasts.contains(id) ? beasts.at(id) : "Bandit");
        Hold(design.WeaponViews()[id].AnimationId());
        ExpectSound(controller->CurrentWeapon()->WeaponContainer->AttackSound);
        ExpectSound(controller->CurrentWeapon()->WeaponContainer->HitSound);
        controller->SetAttackSpeed(weapon->SpeedModifier());
        // TimeToImpact returns at the blow itself, so each further hit state starts while the clip
        // of the one before may still be playing.
        for (const int hitState : weapon->HitStates()) {
            controller->Attack(hitState);
            EXPECT_NEAR(TimeToImpact(), weapon->AttackDamageTime() / weapon->SpeedModifier(), Frame * 1.1)
                << id << " " << hitState;
        }
    }
}

TEST_F(CharacterAnimationTest, EveryStrokeLandsAtItsToolsStartTime) {
    Make("Forager");
    for (const auto& [id, tool] : design.Tools()) {
        // The controller takes bare hands as an empty name, while the design lists them under an
        // id.
        controller->SetTool(id == "hands" ? "" : id);
        controller->SetGatherSpeed(tool->SpeedModifier());
        controller->Gather();
        EXPECT_NEAR(TimeToImpact(), tool->StartTime() / tool->SpeedModifier(), Frame * 1.1) << id;
        for (const ToolContainer* held : object->FindAllBelow<ToolContainer>()) ExpectSound(held->WorkSound);
    }
}

TEST_F(CharacterAnimationTest, RepeatedAttackPlaysWheneverItStarts) {
    Make("Bandit");
    Hold("club");
    // During the clip, in the held pose, while that fades out, and long after.
    for (double pause = 0; pause < 1.2; pause += Frame * 3) {
        // The wait comes after the impact, so this attack starts after the pause of the round
        // before; the first round starts from rest.
        controller->Attack(0);
        EXPECT_NEAR(TimeToImpact(), 0.4, Frame * 1.1) << pause;
        game.Run(pause);
    }
}

TEST_F(CharacterAnimationTest, ActionStoppedInItsFirstFrameDoesNotPlay) {
    Make("Bandit");
    controller->Attack(0);
    // No step runs between the two calls, so the attack is withdrawn before the game has advanced.
    // The second that follows gives a clip that started anyway time to raise its impact.
    controller->StopActionStance();
    game.Run(1);
    EXPECT_EQ(impacts, 0);
}

TEST_F(CharacterAnimationTest, StanceFollowsWeaponSneakingAndBladder) {
    Make("Bandit");
    // The cases run in order on one character, so each also tests the change from the stance
    // before it. The third shows that urgency wins over both the rifle and sneaking.
    const struct {
        const char* weapon;
        bool sneaks, urgent;
        const char* state;
    } cases[] = {{"rifle", false, false, "CarryRifle"}, {"rifle", true, false, "SneakRifle"},
                 {"rifle", true, true, "Urgent"},       {"", true, false, "Sneak"},
                 {"bow", false, false, "CarryBow"},     {"", false, false, "Free"}};
    for (const auto& it : cases) {
        Hold(it.weapon);
        controller->SetSneakMode(it.sneaks);
        controller->SetPissMode(it.urgent);
        game.Run(0.4);
        EXPECT_EQ(animator->Current().state, AnimatorId(it.state)) << it.state;
        // Inactive models count too: a weapon that was put away must be gone from below the
        // character, not just hidden. An empty name starts with the terminating zero, so it
        // expects 0.
        EXPECT_EQ(object->FindAllBelow<EquipmentController>(Inactive::Include).size(), *it.weapon ? 1u : 0u);
    }
}

TEST_F(CharacterAnimationTest, LeftHandStaysOnTwoHandedWeapons) {
    Make("Bandit");
    for (const std::string weapon : {"rifle", "minigun", "scythe", "sledge"}) {
        Hold(weapon);
        controller->Attack(0);
        game.Run(0.2);
        // Samples the grip at about 0.3, 0.4, 0.5 and 0.6 seconds after the attack begins, so a
        // hand that slips during the swing is noticed.
        for (int i = 0; i < 4; ++i) {
            game.Run(0.1);
            const SceneObject& grip = *controller->CurrentWeapon()->WeaponContainer->LeftHand0TargetIK;
            EXPECT_LT(Distance(Bone("LeftGrip")->Position(), grip.Position()), 0.15f) << weapon << " " << i;
        }
    }
}

TEST_F(CharacterAnimationTest, HitFlashFadesEvenWhenTheHitKills) {
    Make("Wolf");
    const auto flash = [&] {
        return object->Find<SkinnedMeshRenderer>()->SharedMaterial()->GetFloat("_Flash");
    };
    // Both calls come before the next step, so the death begins while the flash is still at its
    // start.
    controller->StartHitReaction({1, 0, 0});
    controller->PlayDeath(nullptr);
    game.Step();
    EXPECT_GT(flash(), 0.5f);
    game.Run(0.3);
    EXPECT_EQ(flash(), 0);
}

// Three moments are checked, counted from PlayDeath: at 0.5 seconds the clip plays, at 6.5 the
// freeze event has come once with the first ragdoll body still enabled, and at 8 that body is
// disabled.
TEST_F(CharacterAnimationTest, DeathPlaysItsClipThenFallsAndFreezes) {
    Make("Reeve");
    int ragdolls = 0;
    controller->OnRagdollFreezed.Add(object.Get(), [&] { ++ragdolls; });
    controller->PlayDeath(&design.DeathAnimationViews()["buckle_0"]);
    game.Run(0.5);
    EXPECT_EQ(animator->Current().state, AnimatorId("Buckle"));
    EXPECT_EQ(ragdolls, 0);

    game.Run(6);
    EXPECT_EQ(ragdolls, 1);
    EXPECT_TRUE(controller->Ragdoll[0]->IsEnabled());
    EXPECT_EQ(controller->Ragdoll[0]->Object(), Bone("Head"));
    EXPECT_NEAR(Bone("Chest")->Position().y, 0.25f, 0.25f);
    game.Run(1.5);
    EXPECT_FALSE(controller->Ragdoll[0]->IsEnabled());
}

TEST_F(CharacterAnimationTest, BodiesWithoutADeathViewLieDown) {
    for (const char* name : {"Survivor", "Wight", "Deer", "Wolf", "Boar", "Tusker"}) {
        Make(name);
        // Must be read before the death starts. A chest that stands at 1.2 has to end below 0.66.
        const float standing = Bone("Chest")->Position().y;
        controller->PlayDeath(nullptr);  // starved, or a corpse loaded with its location
        game.Run(4);
        EXPECT_LT(Bone("Chest")->Position().y, standing * 0.55f) << name;
    }
}

TEST_F(CharacterAnimationTest, FallenBodyBendsItsKneesAndElbowsOneWayOnly) {
    Make("Survivor");
    controller->PlayDeath(nullptr);
    game.Run(4);
    const std::pair<const char*, int> limbs[] = {
        {"LeftShin", 1}, {"RightShin", 1}, {"LeftForearm", -1}, {"RightForearm", -1}};
    for (const auto& [limb, direction] : limbs) {
        const Quaternion turn = Bone(limb)->LocalRotation();
        // Gets the turn around the x axis from the quaternion and brings it into -180 to 180
        // degrees. With x = 0.5 and w = 0.866 it is 60; the same rotation with both signs flipped
        // gives -300, which the remainder turns into 60 as well.
        const float bend = std::remainder(2 * std::atan2(turn.x, turn.w) * DegreesPerRadian, 360.0f);
        // Allows -5 to 125 degrees in the joint's own direction. Elbows have direction -1, so a
        // forearm at -70 counts as 70.
        EXPECT_NEAR(bend * direction, 60, 65) << limb;
    }
}

TEST_F(CharacterAnimationTest, EveryWeaponAndHitStateHasADeathView) {
    for (const auto& [set, associations] : design.AvatarDeathAnimationViews()) {
        for (const auto& [id, weapon] : design.Weapons()) {
            ASSERT_TRUE(associations->Items().contains(id)) << set << " " << id;
            for (const std::string& name : associations->Items().at(id)) {
                EXPECT_TRUE(design.DeathAnimationViews().Contains(name + "_b")) << name;
                // Views are found by joining name and suffix: buckle with hit state 0 gives
                // buckle_0.
                for (const int state : weapon->HitStates())
                    EXPECT_TRUE(design.DeathAnimationViews().Contains(name + "_" + std::to_string(state)))
                        << name << " " << id;
            }
        }
    }
}

TEST_F(CharacterAnimationTest, CutLimbFliesOffAndReturnsWithTheAnimation) {
    Make("Wight");
    auto* setup = object->Add<CutRagdollSetup>();
    setup->RagdollForces[0].Force = {0.5f, 0.7f, 0};
    setup->CutLimbs[0].Cut = true;
    const auto toggle = [&] {
        // The key is released as well, so that the second toggle is a new press. The waits give
        // the limb time to fly off or return.
        for (const bool down : {true, false}) {
            game.Manager().Services().input->SetKeyDown(*FindScancode("Tab"), down);
            game.Run(1);
        }
        return Distance(Bone("Head")->Position(), Bone("Chest")->Position());
    };
    EXPECT_GT(toggle(), 1);
    EXPECT_LT(toggle(), 0.4f);
    EXPECT_TRUE(controller->Ragdoll[0]->IsKinematic());
}

TEST_F(CharacterAnimationTest, QuiverEmptiesWithTheBowsDurability) {
    Make("Poacher");
    const Owned<IInventoryStack> stack = TestWorld::Stack("bow");
    auto& bow = dynamic_cast<DurabilityInventoryStack&>(*stack);
    Hold("bow", &bow);
    const BowContainer& quiver = *object->FindBelow<BowContainer>();
    const auto bundlesAt = [&](int durability) {
        bow.ChangeDurability(durability - bow.Durability());
        return quiver.MaxArrows->IsActive() + quiver.HalfArrows->IsActive() + quiver.MinArrows->IsActive();
    };
    // With a maximum of 100 the checks use durabilities of 67, 66 and 33: three bundles just above
    // two thirds, two at two thirds and one at one third.
    EXPECT_EQ(bundlesAt(2 * bow.MaxDurability() / 3 + 1), 3);
    EXPECT_EQ(bundlesAt(2 * bow.MaxDurability() / 3), 2);
    EXPECT_EQ(bundlesAt(bow.MaxDurability() / 3), 1);
    Hold("");
    EXPECT_FALSE(bow.DurabilityChanged.HasHandlers()) << "the pooled model may hold another bow next";
}

TEST_F(CharacterAnimationTest, MinigunCoolsWhileHeldAndUnsubscribesWhenPutAway) {
    Make("Reeve");
    const Owned<IInventoryStack> stack = TestWorld::Stack("minigun");
    auto& gun = dynamic_cast<OverheatInventoryStack&>(*stack);
    Hold("minigun", &gun);
    gun.AddHeat(3, 4);
    gun.SetShootingTime(game.Manager().TsNow().Now());
    game.Run(1);
    EXPECT_NEAR(gun.Temperature(), 2, 0.1);

    Hold("");
    // The stack lives on after the model is put away, so a handler left on any of the four events
    // fails the check.
    EXPECT_FALSE(gun.OnTemperatureChanged.HasHandlers() || gun.OnRotationChanged.HasHandlers() ||
                 gun.OnHeatingChangeState.HasHandlers() || gun.OnStartRotorRotate.HasHandlers());
}

TEST_F(CharacterAnimationTest, RedressingOneRendererKeepsTheOthersLook) {
    CharacterGenerationController& generation = *game.GetWorld().All<CharacterGenerationController>().at(0);
    const auto make = [&] {
        return Template::Make(game.GetWorld(), "characters/Preview")->Find<SkinnedMeshRenderer>();
    };
    SkinnedMeshRenderer *first = make(), *second = make();
    // Both renderers are dressed in one call and share the resulting mesh and atlas, which the
    // checks on second below rely on.
    generation.GenerateBody({first, second}, {3, 3, 2, 1, 0, -1}, true, true);
    // Weak pointers do not keep the mesh and atlas alive, so their expiry later shows that no
    // renderer and no cache still holds them.
    const std::weak_ptr<Mesh> armour = first->GetMesh();
    const std::weak_ptr<Texture> atlas = first->OwnMaterial().GetTexture(MainTexture);

    generation.GenerateBody({first}, {0, 0, 0, 0, -1, 0}, true, true);
    EXPECT_NE(first->GetMesh(), armour.lock());
    EXPECT_EQ(second->GetMesh(), armour.lock());
    EXPECT_EQ(second->OwnMaterial().GetTexture(MainTexture), atlas.lock());

    generation.GenerateBody({second}, {0, 0, 0, 0, -1, 0}, true, true);
    EXPECT_EQ(first->GetMesh(), second->GetMesh());
    EXPECT_TRUE(armour.expired() && atlas.expired());
    EXPECT_THROW(generation.GenerateBody({first}, {9, 0, 0, 0, 0, 0}, true, true), std::out_of_range);
}

}  // namespace
}  // namespace game
