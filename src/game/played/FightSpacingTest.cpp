/*
 * Steps whole fights in a test world and checks that a fighter can be drawn away from its model's
 * position without changing the outcome of the fight or ending up in a wall. Fight puts the player
 * between stakes at a wall and can keep them attacking, while Flight leaves them on open ground
 * and walks them in a given direction. Tests place models directly, and set or recoil the offset
 * of a DrawnBody to bring about the case they need.
 */
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/actions/movement/MoveAction.h"
#include "battle/characters/DrawnBody.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "location/model/LocationDescription.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Layers.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedGame.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// The player stands with their back to a wall, between stakes, and fights whoever is nearest.
struct Fight {
    Fight(std::initializer_list<std::pair<const char*, Vector3>> enemies, bool showApart) {
        Hero().SetPosition(game.Battle().Location().Description().GridPointToReal(19, 11), true);
        for (const auto& [avatar, offset] : enemies) {
            fighters.emplace_back(&game.Spawn(avatar, offset));
            fighters.back()->CharacterContainer->DrawnBody->SetEnabled(showApart);
        }
    }
    CharacterModel& Hero() { return game.Battle().Character(); }

    void Step() {
        // Refills the player's health once it is below 30, so that the fight can go on for the
        // whole run.
        if (Hero().Stats()["health"].Amount() < 30) Hero().Stats()["health"].SetAmount(100);
        if (Hero().Actions().IsEmpty()) {
            const Handle<CharacterController>* nearest = nullptr;
            // Distances use the models, not the drawn bodies, so showApart has no direct say in
            // the choice of target. On a tie the fighter spawned first is kept.
            const auto distance = [&](const auto& it) {
                return Distance(it->Model().Position(), Hero().Position());
            };
            for (const auto& it : fighters) {
                if (!it->IsDead() && (!nearest || distance(it) < distance(*nearest))) nearest = &it;
            }
            if (nearest && distance(*nearest) < 2)
                Hero().Actions().Add(
                    MakeAttack(Hero(), Player::Current(), game.Battle().Location(), &(*nearest)->Model()));
        }
        game.Step();
    }
    /// Health and position of everybody, and the wear of the player's equipment.
    std::string State() {
        // The stream writes numbers with six significant digits, so smaller differences between
        // two runs do not show in the text.
        std::ostringstream text;
        text << Hero().Stats()["health"].Amount();
        for (const char* tag : {"weapon", "chest"}) {
            for (const auto* stack : Hero().Equip().GetStacks<DurabilityInventoryStack>(tag))
                text << " " << stack->Id() << " " << stack->Durability();
        }
        for (const auto& it : fighters) {
            const Vector3 position = it->Model().Position();
            text << "; " << it->Model().Stats()["health"].Amount() << " at " << position.x << " "
                 << position.z;
        }
        return text.str();
    }

    // The stakes stand on both neighbours of cell (19, 11), where the constructor puts the player.
    // Declared before fighters, so the handles are destroyed before the game is.
    PlayedGame game{R"({ "setup": {
        "equip": ["club", "mail_coat", "iron_cap"],
        "buildings": {
            "foundaments": [{ "id": "default", "position": [18, 12] }, { "id": "default", "position": [19, 12] },
                            { "id": "default", "position": [20, 12] }],
            "walls": [{ "id": "wall", "position": [37, 24] }, { "id": "wall", "position": [39, 24] },
                      { "id": "wall", "position": [41, 24] }],
            "furnitures": [{ "type": "decoration", "id": "stakes", "position": [18, 11] },
                           { "type": "decoration", "id": "stakes", "position": [20, 11] }]
        } } })"};
    std::vector<Handle<CharacterController>> fighters;
};

TEST(FightSpacingTest, ShowingFightersApartChangesNoDamageWearOrDeath) {
    test::DrawingWindow();
    // Each call plays a new game for 600 steps and notes the state after every 30, so a run with
    // bodies drawn apart has to match the other one at all 20 points. This relies on equal games
    // running the same way.
    const auto play = [](bool showApart) {
        Fight fight({{"bandit", {0.9f, 0, 0}},
                     {"bandit", {-0.9f, 0, 0}},
                     {"wolf", {0, 0, -5}},
                     {"poacher", {0, 0, -7}}},
                    showApart);
        std::vector<std::string> states;
        for (int second = 0; second < 20; ++second) {
            for (int frame = 0; frame < 30; ++frame) fight.Step();
            states.push_back(fight.State());
        }
        return states;
    };
    EXPECT_EQ(play(true), play(false));
}

TEST(FightSpacingTest, BodiesComeToRestOutsideOfWalls) {
    test::DrawingWindow();
    Fight fight({{"bandit", {0, 0, 0.3f}},
                 {"wolf", {0.3f, 0, 0.4f}},
                 {"bandit", {-0.3f, 0, 0.4f}},
                 {"boar", {0, 0, -3}}},
                true);
    const auto places = [&] {
        std::vector<Vector3> bodies;
        for (const auto& it : fight.fighters)
            bodies.push_back(it->CharacterContainer->BodyTransform().Position());
        return bodies;
    };
    std::vector<Vector3> before;
    for (int frame = 0; frame < 300; ++frame) {
        // The player is kept alive and is given no attacks, because the game is stepped here
        // without Fight::Step.
        fight.Hero().Stats()["health"].SetAmount(100);
        fight.game.Step();
        // Leaves 29 more steps after this snapshot, over which a body at rest may shift by less
        // than 0.02.
        if (frame == 270) before = places();
    }
    const LayerMask walls = 1u << LayerByName("AttackCollider");
    for (size_t i = 0; i < before.size(); ++i) {
        const Vector3 body = places()[i];
        EXPECT_LT(Distance(body, before[i]), 0.02f) << i;
        const Box middle = Box::Around(body + Vector3(0, 1, 0), {0.3f, 0.3f, 0.3f});
        EXPECT_TRUE(fight.game.GetWorld().Single<Physics>().OverlapBox(middle, walls).empty()) << i;
    }
}

TEST(FightSpacingTest, BodyGlidesBackToAModelThatStepsOntoStakes) {
    test::DrawingWindow();
    Fight fight({{"deer", {0, 0, -2}}}, true);
    CharacterController& deer = *fight.fighters[0];
    DrawnBody& body = *deer.CharacterContainer->DrawnBody;
    body.SetOffset({0, 0, 0.8f});
    // The model jumps at once while the offset must shrink over several frames: still above 0.5
    // after one step, below 0.1 after 0.3 seconds more.
    deer.Model().SetPosition(fight.game.Battle().Location().Description().GridPointToReal(18, 11), true);
    fight.game.Step();
    EXPECT_GT(body.Offset().z, 0.5f);
    fight.game.Run(0.3);
    EXPECT_LT(body.Offset().z, 0.1f);
}

TEST(FightSpacingTest, BlowsFromTwoSidesThrowNoBodyIntoAWall) {
    test::DrawingWindow();
    Fight fight({{"deer", {0, 0, 0.55f}}}, true);
    const CharacterController& deer = *fight.fighters[0];
    DrawnBody& body = *deer.CharacterContainer->DrawnBody;
    for (const float away : {-1.0f, 1.0f}) {
        body.Recoil({0, 0, away});
        body.Update(0, std::nullopt);
    }
    // Only +z is limited, the way of the second blow; a body that ends up on the other side
    // passes.
    EXPECT_LT(body.Object()->Position().z - deer.Object()->Position().z, 0.1f);
}

// Takes the heading in degrees around the vertical axis: 0 gives +z and 180 gives -z.
Vector3 Towards(float heading) { return FromEuler({0, heading, 0}) * Vector3(0, 0, 1); }

/// An open place at home, where the player runs about among others.
struct Flight {
    Flight() { Hero().SetPosition({0, 0, 0}, true); }
    CharacterModel& Hero() { return game.Battle().Character(); }
    /// Returns the distance from where the player started, and the longest step of a frame.
    std::pair<float, float> Go(Vector3 direction, double seconds) {
        const Vector3 start = Hero().Position();
        auto move = MakeOwned<MoveAction>(Hero(), direction, Heading(direction), 1.0f, float(seconds));
        move->Init();
        Hero().Actions().Add(std::move(move));
        float longest = 0;
        // Ends when the player has no action left, or one second after the move's time if
        // something holds it up. The predicate keeps the last position itself, which is why it is
        // mutable.
        game.RunUntil(
            [&, last = start]() mutable {
                longest = std::max(longest, Distance(Hero().Position(), last));
                last = Hero().Position();
                return Hero().Actions().IsEmpty();
            },
            seconds + 1);
        return {Distance(start, Hero().Position()), longest};
    }
    PlayedGame game;
};

TEST(FightSpacingTest, BodyFollowsAModelThatRunsPastAnObstacle) {
    test::DrawingWindow();
    Flight flight;
    // On the border of two navmesh tiles, where a body was left hanging at the corner.
    flight.game.MakeFromText(
        R"({"name": "Post", "position": [2.9, 0, -0.2], "NavMeshObstacle": { "size": [0.3, 1, 0.3] }})");
    CharacterController& deer = flight.game.Spawn("deer", {2.75f, 0, -0.75f});
    flight.game.Run(0.2);
    DrawnBody& body = *deer.CharacterContainer->DrawnBody;
    // The offset has a length of about 0.85, and the model moves 0.13 per frame from frame 1 on. A
    // body left in place would then be off by (-0.3, 0, 0.93), about 0.98, and break the limit of
    // 0.91 at once.
    body.SetOffset({-0.3f, 0, 0.8f});
    for (int frame = 0; frame < 10; ++frame) {
        deer.Model().SetPosition({2.75f, 0, -0.75f - 0.13f * float(frame)}, true);
        flight.game.Step();
        EXPECT_LT(Length(body.Offset()), 0.91f) << frame;
    }
}

TEST(FightSpacingTest, PlayerEscapesFromAPack) {
    test::DrawingWindow();
    Flight flight;
    std::vector<Vector3> places;
    // Six wolves stand 1.3 away, 60 degrees apart. The first heading below runs straight at one of
    // them, and the others miss the nearest one by 20, 10 and 10 degrees.
    for (int i = 0; i < 6; ++i) places.push_back(Towards(60.0f * float(i)) * 1.3f);
    std::vector<CharacterModel*> pack;
    for (const Vector3 place : places) pack.push_back(&flight.game.Spawn("wolf", place).Model());
    for (const float heading : {0.0f, 80.0f, 190.0f, 250.0f}) {
        flight.Hero().SetPosition({0, 0, 0}, true);
        flight.Hero().Stats()["health"].SetAmount(100);
        for (size_t i = 0; i < pack.size(); ++i) pack[i]->SetPosition(places[i], true);
        flight.game.Run(0.5);
        EXPECT_GT(flight.Go(Towards(heading), 1).first, 2) << heading;
    }
}

TEST(FightSpacingTest, PlayerStrikesTowardsTheBodyThatIsSeen) {
    test::DrawingWindow();
    Flight flight;
    CharacterController& deer = flight.game.Spawn("deer", {0, 0, 0.3f});
    // The model is at z 0.3 in front of the player, but the drawn body is at -0.6 behind them. The
    // player's model is expected to face the first, and the player's drawn body the second.
    deer.CharacterContainer->DrawnBody->SetOffset({0, 0, -0.9f});
    flight.Hero().Actions().Add(
        MakeAttack(flight.Hero(), Player::Current(), flight.game.Battle().Location(), &deer.Model()));
    flight.game.Run(0.25);
    const auto& container = *flight.game.Battle().PlayerView().CharacterContainer;
    EXPECT_GT(container.Transfrom->Forward().z, 0.9f);
    EXPECT_LT(container.BodyTransform().Forward().z, -0.5f);
}

TEST(FightSpacingTest, WhoeverCalmsDownStopsThePlayerOnlyOnceTheyHaveLeft) {
    test::DrawingWindow();
    Flight flight;
    CharacterModel& trader = flight.game.Spawn("trader", {0, 0, 3}).Model();
    const auto place = [&](float distance) {
        trader.SetPosition(flight.Hero().Position() + Vector3(0, 0, distance), true);
        flight.game.Run(0.2);
    };
    /// How near the player comes who walks into the trader.
    const auto approach = [&] {
        place(1);
        flight.Go(Towards(0), 0.2);
        return Distance(trader.Position(), flight.Hero().Position());
    };
    EXPECT_GT(approach(), 0.6f);

    trader.SetAggressionLevel(4);
    EXPECT_LT(approach(), 0.5f);
    trader.SetAggressionLevel(3);
    ASSERT_TRUE(flight.game.RunUntil([&] { return !trader.Ai().TargetPlayer(); }));
    flight.game.Run(0.1);
    // The player may still stand within the trader's space when the trader calms down. Walking
    // away must go in small steps: over a way of 2 no frame may cover 0.2 or more.
    const auto [way, longestStep] = flight.Go(Towards(180), 0.5);
    EXPECT_LT(longestStep, way / 10) << "thrown out";
    EXPECT_GT(approach(), 0.6f);
}

}  // namespace
}  // namespace game
