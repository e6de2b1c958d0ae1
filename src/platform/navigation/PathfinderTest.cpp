/*
 * Checks paths, standing and sliding on a flat square of ground with boxes, cylinders, hazards and
 * doors. The fixture prepares the world and the plan, and a test adds obstacles and calls Build;
 * later changes take effect through Flush or world frames. The expected positions allow for the
 * agent radius of 0.3 around obstacles and for the rounding of the voxels.
 */
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/navigation/WorldQueries.h"
#include "platform/physics/colliders/BoxCollider.h"
#include "platform/scene/World.h"

#include <cmath>

namespace platform {
namespace {

// Compares x and z and ignores the height. The limit is inclusive, so a distance of 0 demands
// exact coordinates.
MATCHER_P2(IsNear, place, distance, "") {
    *result_listener << "at " << arg.x << " " << arg.y << " " << arg.z;
    return Length(Vector2(arg.x - place.x, arg.z - place.z)) <= distance;
}

struct PathfinderTest : testing::Test {
    World world;
    Pathfinder& pathfinder = world.Single<Pathfinder>();
    MeshData ground;
    NavMeshSource plan;

    PathfinderTest() {
        plan.area = Box::Around({0, 0, 0}, {40, 0, 40});
        ground.positions = {{-20, 0, -20}, {-20, 0, 20}, {20, 0, 20}, {20, 0, -20}};
        ground.triangles = {{0, 1, 2, 0, 2, 3}};
        plan.meshes.push_back({&ground});
    }
    // The box is centred on the object, so a position at y = 1 with a height of 2 puts its base on
    // the ground.
    NavMeshObstacle* MakeBox(Vector3 position, Vector3 size, float yaw = 0) {
        SceneObject* object = world.Make("obstacle");
        object->SetPosition(position);
        object->SetEuler({0, yaw, 0});
        auto* obstacle = object->Add<NavMeshObstacle>();
        obstacle->SetBox({0, 0, 0}, size);
        return obstacle;
    }
    static float LengthOf(const std::vector<Vector3>& path) {
        float length = 0;
        for (size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
        return length;
    }
};

TEST_F(PathfinderTest, PathOverOpenGroundIsStraight) {
    // Before Build there is no navmesh, and the path is empty rather than a straight guess.
    EXPECT_TRUE(pathfinder.FindPath({0, 0, 0}, {1, 0, 1}).empty());
    pathfinder.Build(plan);
    const std::vector<Vector3> path = pathfinder.FindPath({-15, 0, -12}, {13, 0, 16});
    ASSERT_EQ(path.size(), 2u);
    EXPECT_EQ(path[0], Vector3(-15, 0, -12));
    // Exact, because FindPath puts the goal's own x and z back after Detour has rounded them.
    EXPECT_THAT(path[1], IsNear(Vector3(13, 0, 16), 0.0f));
}

TEST_F(PathfinderTest, PathClearsObstaclesByTheAgentRadius) {
    MakeBox({0, 1, 0}, {2, 2, 10});
    MakeBox({10, 1, 0}, {1, 2, 10}, 45);
    world.Make("tree")->Add<NavMeshObstacle>()->SetCylinder({-10, 1, 0}, 1, 2);
    pathfinder.Build(plan);
    for (const float x : {0.0f, 10.0f, -10.0f}) {
        const std::vector<Vector3> path = pathfinder.FindPath({x - 4, 0, 0.1f}, {x + 4, 0, 0.1f});
        ASSERT_GE(path.size(), 3u);
        EXPECT_THAT(path.back(), IsNear(Vector3(x + 4, 0, 0.1f), 0.0f));
        // A straight line would be 8 long. Around the long box, past corners at about z = 5.3, it
        // is a little over 14, so 16 rules out a needless detour.
        EXPECT_LT(LengthOf(path), 16);
    }
    const std::vector<Vector3> path = pathfinder.FindPath({-4, 0, 0}, {4, 0, 0});
    // The box ends at z = 5, and the radius puts the ideal corner at 5.3. The remaining 0.15 is
    // left to voxel rounding.
    for (size_t i = 1; i + 1 < path.size(); ++i) EXPECT_GE(std::abs(path[i].z), 5.15f);
}

TEST_F(PathfinderTest, TogglingAnObstacleRebuildsItsTiles) {
    // The two walls leave a gap from z = -1 to 1, which the gate fills exactly. With the gate
    // closed, the ground is cut in two.
    MakeBox({0, 1, -11}, {0.3f, 2, 20});
    MakeBox({0, 1, 11}, {0.3f, 2, 20});
    NavMeshObstacle* gate = MakeBox({0, 1, 0}, {0.3f, 2, 2});
    pathfinder.Build(plan);
    const auto reaches = [&] {
        const std::vector<Vector3> path = pathfinder.FindPath({-3, 0, 0}, {3, 0, 0});
        // With the gate closed the path is partial and ends on the near side, so its last point
        // tells the two cases apart.
        return Distance(path.back(), {3, path.back().y, 0}) < 0.01f;
    };
    EXPECT_FALSE(reaches());
    for (const bool closed : {false, true, false}) {
        gate->SetEnabled(!closed ? false : true);
        // A frame rebuilds one tile at most, so six frames are enough for a gate that touches up
        // to six tiles.
        for (int i = 0; i < 6; ++i) world.Frame(0.03);
        EXPECT_EQ(reaches(), !closed);
    }
    gate->SetEnabled(true);
    pathfinder.Flush();
    EXPECT_FALSE(reaches());
    // Destroying the object must also take the obstacle out of its tiles, which are then rebuilt
    // without it.
    gate->Object()->Destroy();
    pathfinder.Flush();
    EXPECT_TRUE(reaches());
}

TEST_F(PathfinderTest, UnreachableGoalGivesAPartialPath) {
    MakeBox({10, 1, 0}, {4, 2, 4});
    pathfinder.Build(plan);
    const struct {
        const char* what;
        Vector3 goal;
        Vector3 nearest;
    } cases[] = {
        {"inside an obstacle", {8.5f, 0, 0.5f}, {7.6f, 0, 0.5f}},
        {"beyond the edge of the ground", {3, 0, 500}, {3, 0, 19.5f}},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.what);
        const std::vector<Vector3> path = pathfinder.FindPath({0, 0, 0}, it.goal);
        ASSERT_GE(path.size(), 2u);
        EXPECT_THAT(path.back(), IsNear(it.nearest, 0.3f));
    }
}

TEST_F(PathfinderTest, PathStaysInsideAClosedRoom) {
    for (const float side : {-1.0f, 1.0f}) {
        MakeBox({side * 3, 1, 0}, {0.2f, 2, 6});
        MakeBox({0, 1, side * 3}, {6, 2, 0.2f});
    }
    pathfinder.Build(plan);
    // The inner face of the wall is at 2.9, so the agent stops at about 2.6.
    EXPECT_THAT(pathfinder.FindPath({0, 0, 0}, {10, 0, 0}).back(), IsNear(Vector3(2.5f, 0, 0), 0.3f));
    // Seen from outside, the ground nearest to the goal counts. Offsetting the goal to z = 1 makes
    // the side at z = 3.4 clearly closer than the others.
    EXPECT_THAT(pathfinder.FindPath({10, 0, 1}, {0, 0, 1}).back(), IsNear(Vector3(0, 0, 3.5f), 0.3f));
}

TEST_F(PathfinderTest, PathAvoidsAHazardWhereItCan) {
    pathfinder.Build(plan);
    NavMeshObstacle* trap = MakeBox({0, 0, 0}, {1.4f, 1, 6});
    trap->SetArea(NavArea::Hazard);
    pathfinder.Flush();
    const Vector3 from(-5, 0, 0.1f), to(5, 0, 0.1f);
    // Other agents do not avoid hazards: they walk straight through in two points.
    EXPECT_EQ(pathfinder.FindPath(from, to).size(), 2u);
    EXPECT_GT(LengthOf(pathfinder.FindPath(from, to, true)), 11);
    // A goal inside the hazard cannot be reached without entering it, so the second search
    // applies.
    EXPECT_THAT(pathfinder.FindPath(from, {0, 0, 0}, true).back(), IsNear(Vector3(0, 0, 0), 0.1f));

    // Now the trap spans the whole ground. No way around is left, and the player crosses it on the
    // straight line of 10.
    trap->SetBox({0, 0, 0}, {1.4f, 1, 40});
    pathfinder.Flush();
    EXPECT_NEAR(LengthOf(pathfinder.FindPath(from, to, true)), 10, 0.1f);
}

TEST_F(PathfinderTest, NobodyCanStandInThingsOnHazardsOrInARoomWithoutExit) {
    for (const float side : {-1.0f, 1.0f}) {
        MakeBox({side * 3, 1, 0}, {0.2f, 2, 6});
        MakeBox({0, 1, side * 3}, {6, 2, 0.2f});
    }
    MakeBox({10, 1, 0}, {2, 2, 2})->SetArea(NavArea::Hazard);
    MakeBox({10, 1, 5}, {2, 2, 2})->SetArea(NavArea::Door);
    pathfinder.Build(plan);
    const struct {
        // In order: open ground, on the hazard, in the doorway, inside a wall of the room, in the
        // closed room with the exit outside, and in the room with the exit inside it too.
        Vector3 point, exit;
        bool expected;
    } cases[] = {{{10, 0, 10}, {18, 0, 0}, true}, {{10, 0, 0}, {18, 0, 0}, false},
                 {{10, 0, 5}, {18, 0, 0}, false}, {{3, 0, 0}, {18, 0, 0}, false},
                 {{0, 0, 0}, {18, 0, 0}, false},  {{0, 0, 0}, {1, 0, 1}, true}};
    for (const auto& [point, exit, expected] : cases)
        EXPECT_EQ(pathfinder.CanStand(point, exit), expected) << point.x << ", " << point.z;
}

TEST_F(PathfinderTest, OnlyThePlayersPathLeadsThroughADoor) {
    MakeBox({0, 1, -11}, {0.3f, 2, 20});
    MakeBox({0, 1, 11}, {0.3f, 2, 20});
    NavMeshObstacle* door = MakeBox({0, 1, 0}, {0.3f, 2, 4});
    door->SetArea(NavArea::Door);
    MakeBox({0, 1, 0}, {2, 2, 2})->SetArea(NavArea::Hazard);  // a trap before the door does not open it
    pathfinder.Build(plan);
    const auto end = [&](bool forPlayer) {
        return pathfinder.FindPath({-3, 0, 0}, {3, 0, 0}, forPlayer).back().x;
    };
    EXPECT_FLOAT_EQ(end(true), 3);
    // Anyone but the player ends at the closest point before the door, on the side with negative
    // x.
    EXPECT_LT(end(false), 0);
    door->SetArea(NavArea::Blocked);
    pathfinder.Flush();
    // Once the area is Blocked, the same footprint stops the player as well.
    EXPECT_LT(end(true), 0);
}

TEST_F(PathfinderTest, ShortMotionSlidesAlongObstaclesAndHazards) {
    MakeBox({0, 1, 0}, {2, 2, 10});
    MakeBox({10, 1, 0}, {2, 2, 10})->SetArea(NavArea::Hazard);
    pathfinder.Build(plan);
    for (const float x : {0.0f, 10.0f}) {
        const Vector3 moved = pathfinder.Slide({x - 1.6f, 0, 0}, {1, 0, 0.5f});
        // The start is 0.6 from the face at x - 1, and the radius takes 0.3 of that. About 0.3 of
        // the motion towards it remains, while the sideways 0.5 is kept in full. The hazard
        // behaves the same way.
        EXPECT_LT(moved.x, 0.4f);
        EXPECT_NEAR(moved.z, 0.5f, 0.05f);
    }
    EXPECT_THAT(pathfinder.Slide({5, 0, 0}, {0.3f, 0, -1}), IsNear(Vector3(0.3f, 0, -1), 0.001f));
    // The nearest open ground is at about x = 8.7, which is 0.4 away and beyond the 0.2 that Slide
    // accepts.
    EXPECT_EQ(pathfinder.Slide({9.1f, 0, 0}, {0, 0, 0.5f}), Vector3(0))
        << "within the hazard there is no room";
}

TEST_F(PathfinderTest, StaticCollidersAreBakedIntoTheNavMesh) {
    const auto make = [&](Vector3 center, Vector3 size, int layer) {
        SceneObject* object = world.Make("thing");
        object->SetLayer(layer);
        object->Add<BoxCollider>()->SetBox(center, size);
        return object;
    };
    make({0, -0.5f, 0}, {40, 1, 40}, 1);
    // Its top is 0.2 high, below the step height of 0.3, so the straight line may lead over it.
    make({0, 0.1f, 0}, {4, 0.2f, 4}, 1);                                           // a floor to step on
    make({0, 1, 8}, {20, 2, 0.2f}, 1);                                             // a wall
    make({0, 1, -4}, {20, 2, 0.2f}, 2);                                            // of another layer
    make({0, 1, 4}, {20, 2, 0.2f}, 1)->Add<NavMeshObstacle>()->SetEnabled(false);  // an open gate
    // The ground now comes from the first collider alone, whose top lies at y = 0.
    plan.meshes.clear();
    plan.layers = 1u << 1;
    pathfinder.Build(plan);
    // Passes over the low floor, through the wall on the layer that is not included, and through
    // the open gate.
    EXPECT_EQ(pathfinder.FindPath({0.1f, 0, -6}, {0.1f, 0, 6}).size(), 2u);
    // The wall at z = 8 reaches to x = 10 on both sides, so a walk of 4 units becomes one of more
    // than 20.
    EXPECT_GT(LengthOf(pathfinder.FindPath({0.1f, 0, 6}, {0.1f, 0, 10})), 20);
}

TEST_F(PathfinderTest, WorldQueriesRaycastAndFindPaths) {
    SceneObject* wall = world.Make("wall");
    wall->SetLayer(5);
    wall->Add<BoxCollider>()->SetBox({3, 1, 0}, {1, 2, 4});
    pathfinder.Build(plan);
    WorldQueries scene(world);
    SceneQueries& space = scene;
    // The wall is 1 thick and centred at x = 3, so its near face is 2.5 from the origin. A range
    // of 2 falls short of it, and a mask without layer 5 misses it.
    EXPECT_EQ(space.Raycast({{0, 0.6f, 0}, {1, 0, 0}}, 10, 1u << 5), 2.5f);
    EXPECT_EQ(space.Raycast({{0, 0.6f, 0}, {1, 0, 0}}, 2, 1u << 5), std::nullopt);
    EXPECT_EQ(space.Raycast({{0, 0.6f, 0}, {1, 0, 0}}, 10, ~(1u << 5)), std::nullopt);
    // The plan includes no collider layers, so the wall is not in the navmesh and the path leads
    // straight through it.
    EXPECT_EQ(space.FindPath({0, 0, 0}, {5, 0, 0}, false).size(), 2u);
}

}  // namespace
}  // namespace platform
