/*
 * Checks where a generated location puts things: that the same seed gives the same layout, that
 * saved progress does not shift it, and that the places in the design can be walked. The tests
 * create a location from an id and a seed, enter it, and read the positions that generation wrote
 * into the models. `Reload` followed by `Enter` generates again from the save, so comparing the
 * two layouts shows whether a placement depends on more than the seed.
 */
#include "location/model/BushObjectModel.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationViewDescription.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ObjectViews.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/generation/LocationObjects.h"
#include "location/scene/generation/LocationTerrain.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/MeshRenderer.h"
#include "tests/support/Picture.h"
#include "tests/support/fixtures/LocationScene.h"

#include <cstdlib>

namespace game {
namespace {

struct LocationLayoutTest : testing::Test, LocationScene {
    LocationLayoutTest() { test::DrawingWindow(); }

    /// Where everything with a model stands, then the spawn points.
    std::vector<Vector3> Layout() const {
        // The order matters to callers: resources come first, so an index into their `Items()` is
        // also an index into this list.
        std::vector<Vector3> layout;
        for (const auto* object : location->ResourceObjects().Items()) layout.push_back(object->Position());
        for (const auto* object : location->BushObjects().Items()) layout.push_back(object->Position());
        for (const auto* object : location->LootObjects().Items()) layout.push_back(object->Position());
        for (const LocationSlot& slot : controller->CharactersSlots()) layout.push_back(slot.Position);
        return layout;
    }

    /// Where a path toward the goal ends.
    Vector3 WalkTo(Vector3 from, Vector3 goal) {
        const std::vector<Vector3> path = world.Single<Pathfinder>().FindPath(from, goal);
        // With no path at all the walker stays put, so a cut-off goal shows up as a large distance
        // in the callers' checks.
        return path.empty() ? from : path.back();
    }

    /// Every entrance reaches every exit, so it is enough that one of them reaches the objects.
    void ExpectEverythingReachable() {
        constexpr float Reach = 1;
        std::vector<LocationSlot> entrances = controller->EntranceSlots();
        if (controller->PlayerSpawnSlot()) {
            entrances.push_back(*controller->PlayerSpawnSlot());
        } else {
            // Side entrances are tried only where the place has no player spawn.
            for (const LocationSlot& side : controller->GetSideEntranceSlots()) entrances.push_back(side);
        }

        const LocationDescription& description = location->Description();
        const float x = description.MaxBorderX() + description.LeaveBorder();
        const float z = description.MaxBorderZ() + description.LeaveBorder();
        for (const LocationSlot& entrance : entrances) {
            // An arriving player may be moved off the exact entrance, by less than 5, to a spot
            // where it can stand and still leave.
            const Vector3 arrival = controller->FindFreeSpot(entrance.Position, controller->WayOut());
            EXPECT_LT(Distance(arrival, entrance.Position), 5);
            EXPECT_TRUE(world.Single<Pathfinder>().CanStand(arrival, controller->WayOut()));
            for (const Vector3 exit :
                 {Vector3(x, 0, 0), Vector3(-x, 0, 0), Vector3(0, 0, z), Vector3(0, 0, -z)}) {
                EXPECT_LT(Distance(WalkTo(entrance.Position, exit), exit), 0.3f) << "an exit is cut off";
            }
        }

        const Vector3 start = entrances.front().Position;
        const auto expectReachable = [&](const IUseTargetController& target) {
            const Vector3 end = WalkTo(start, target.Transform()->Position());
            // Paths stop short of solid objects, so the distance is taken from the path's end to
            // the collider's surface and not to the object's centre.
            EXPECT_LT(Distance(end, target.Collider()->ClosestPoint(end)), Reach)
                << target.Transform()->Path();
        };
        for (const auto& resource : controller->Objects().Resources()) expectReachable(*resource);
        for (const auto& chest : controller->Objects().Chests()) expectReachable(*chest);
        // Spawn points are bare positions with no collider to measure to, so they get the wider
        // margin of 1.5.
        for (const LocationSlot& slot : controller->CharactersSlots()) {
            EXPECT_LT(Distance(WalkTo(start, slot.Position), slot.Position), 1.5f)
                << "a spawn point is cut off";
        }
    }

    void ExpectPoolsAreClear() {
        // A place without a wet texture is not checked at all, even if some of its objects ask for
        // dry ground.
        if (controller->ViewDescription().LayerWetTexPath().empty()) return;
        const auto expectDry = [&](const auto& objects, const auto& views) {
            for (const auto* object : objects.Items()) {
                if (!views[object->Id()].NeedsDryGround()) continue;
                EXPECT_GT(controller->Terrain().NoiseAt(object->Position()).c, 3.4f) << object->Id();
            }
        };
        expectDry(location->ResourceObjects(), model.design.ResourceObjectViews());
        expectDry(location->BushObjects(), model.design.BushObjectViews());
    }
};

// Saves hold no positions. When this fails, the trees of every saved home have moved: into its buildings.
TEST_F(LocationLayoutTest, HomeLayoutIsPinned) {
    Create("home", 1);
    Enter();
    const std::vector<Vector3> layout = Layout();
    Vector3 checksum(0);
    // Weights run from 1 to 7 and repeat, so two neighbouring objects that trade places change the
    // sum, which a plain sum would miss.
    for (size_t i = 0; i < layout.size(); ++i) checksum += layout[i] * static_cast<float>(i % 7 + 1);
    EXPECT_EQ(layout.size(), 210u);
    EXPECT_NEAR(checksum.x, 3213.42, 0.05);
    EXPECT_NEAR(checksum.z, 1698.14, 0.05);
}

TEST_F(LocationLayoutTest, LayoutComesFromTheSaveAndLeavesTheSharedStreamAlone) {
    Create("birch_hollow", 1);
    // A copy taken before entering: if generation drew even one number from the shared stream, the
    // next bits of the two would differ.
    Random expected = Random::Shared();
    Enter();
    EXPECT_EQ(Random::Shared().Bits(), expected.Bits());
    const Vector3 chest = location->LootObjects().Items()[0]->Position();

    Reload();
    Enter();
    EXPECT_EQ(location->LootObjects().Items()[0]->Position(), chest);
    Create("birch_hollow", 2);
    Enter();
    EXPECT_NE(location->LootObjects().Items()[0]->Position(), chest);
}

TEST_F(LocationLayoutTest, FelledTreesStayFelledAndNothingElseMoves) {
    Create("home", 1);
    Enter();
    std::vector<Vector3> expected = Layout();
    const size_t standing = controller->Objects().Resources().size();
    for (const size_t felled : {0, 5}) {
        // The exact comparison below holds only if a felled tree still uses up its draws;
        // otherwise whatever is placed after it would shift.
        location->ResourceObjects().Items()[felled]->SetAmount(0);
        expected[felled] = {0, 0, 0};  // never placed again
    }

    Reload();
    Enter();
    EXPECT_EQ(Layout(), expected);
    EXPECT_EQ(controller->Objects().Resources().size(), standing - 2);
    EXPECT_EQ(controller->Objects().Find(*location->ResourceObjects().Items()[5]), nullptr);
}

TEST_F(LocationLayoutTest, SceneryLeavesResourcesFreeAndDoesNotMoveWhenATreeFalls) {
    const auto sceneryVertices = [&] {
        Enter();
        world.Frame(0);
        std::vector<Vector3> vertices;
        // Vertices are collected in world space, because they are compared with the positions of
        // resources.
        for (const MeshRenderer* renderer : controller->Object()->FindAllBelow<MeshRenderer>()) {
            if (renderer->Object()->Name() != "Scenery") continue;
            for (const Vector3 vertex : renderer->GetMesh()->Data().positions)
                vertices.push_back(renderer->Object()->ToWorld(vertex));
        }
        return vertices;
    };
    Create("home", 1);
    const std::vector<Vector3> before = sceneryVertices();
    ASSERT_FALSE(before.empty());
    for (const ResourceObjectModel* resource : location->ResourceObjects().Items()) {
        const auto covers = [&](Vector3 vertex) { return Distance(vertex, resource->Position()) < 0.1f; };
        EXPECT_TRUE(std::ranges::none_of(before, covers)) << resource->Id();
    }

    location->ResourceObjects().Items()[0]->SetAmount(0);
    Reload();
    // The last vertex stands for the rest: if felling the tree changed the number of draws,
    // scenery placed later would move.
    EXPECT_EQ(sceneryVertices().back(), before.back());
}

// After changing a place: LOCATION_SEEDS=200, and LOCATION=id for that place alone.
TEST_F(LocationLayoutTest, EveryPlaceGeneratesAndIsFullyReachable) {
    const char* count = std::getenv("LOCATION_SEEDS");
    const char* only = std::getenv("LOCATION");
    for (const auto& [id, view] : model.design.LocationsView()) {
        if (only && id != only) continue;
        // Without LOCATION_SEEDS one seed is run per place. `atoi` gives 0 for text that is no
        // number, and then the loop body does not run.
        for (int seed = 1; seed <= (count ? std::atoi(count) : 1); ++seed) {
            SCOPED_TRACE(id + " --seed " + std::to_string(seed));
            model.now += 1;  // moves the side entrances
            Create(id, seed);
            const LocationObjects& objects = Enter().Objects();
            // A missing object means a kind without a view, or a place without a loot zone.
            ASSERT_EQ(std::ssize(objects.Resources()), location->ResourceObjects().Count());
            // These are asserts because the checks below walk just the objects that the scene
            // holds, and would pass over one that was not generated.
            ASSERT_EQ(std::ssize(objects.Bushes()), location->BushObjects().Count());
            ASSERT_EQ(std::ssize(objects.Chests()), location->LootObjects().Count());
            ExpectEverythingReachable();
            ExpectPoolsAreClear();
        }
    }
}

}  // namespace
}  // namespace game
