/*
 * Exercises a generated location through its controller, from felling and builder cells to bushes,
 * nearest-object queries, grass, entrances, action views and the minimap, then tests pre-damage,
 * the blocked-cell grid and the sector mesh by themselves. The controller tests share a fixture
 * that has already entered "home" when the test body starts; they change the models and then look
 * at the scene. Some effects are due at once and others only after `Play` has run frames, so where
 * `Play` is called is part of what is tested.
 */
#include "actors/Characters.h"
#include "inventory/Inventories.h"
#include "location/model/BushObjectModel.h"
#include "location/model/LootObjectModel.h"
#include "location/model/ResourceObjectModel.h"
#include "location/scene/LocationActionView.h"
#include "location/scene/LocationController.h"
#include "location/scene/MiniMapRenderer.h"
#include "location/scene/generation/BuilderBlockedSlots.h"
#include "location/scene/generation/LocationDamage.h"
#include "location/scene/generation/LocationObjects.h"
#include "location/scene/generation/LocationTerrain.h"
#include "location/scene/objects/LocationBushController.h"
#include "location/scene/objects/LocationChestController.h"
#include "location/scene/objects/LocationResourceController.h"
#include "platform/base/math/Heading.h"
#include "platform/navigation/Pathfinder.h"
#include "platform/physics/CharacterMover.h"
#include "platform/physics/colliders/SphereCollider.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/Renderer.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/Picture.h"
#include "tests/support/fixtures/LocationScene.h"

namespace game {
namespace {

struct LocationControllerTest : testing::Test, LocationScene {
    LocationControllerTest() {
        test::DrawingWindow();
        Create("home", 1);
        Enter();
    }

    void Play(float seconds) {
        for (int frame = 0; frame < RoundToInt(seconds * 30); ++frame) world.Frame(1.0 / 30);
    }
    LocationResourceController& First(std::string_view kind) const {
        return *controller->Objects().Find(*location->ResourceObjects()[kind].at(0));
    }
    // Inverts the layout of a grid of 32 cells of size 2 centred on the origin, where cell i has
    // its centre at 2i - 31: x = -31 gives 0 and x = 31 gives 31. It holds only after
    // `InitBuilderBlockedSlots(2, 32, 32)`.
    bool IsBlocked(Vector3 point) const {
        return controller->CheckBuilderBlockedSlots(RoundToInt(point.x / 2 + 15.5f),
                                                    RoundToInt(point.z / 2 + 15.5f));
    }

    CharacterModel& character = Player::Current().Character();
};

TEST_F(LocationControllerTest, FelledTreeLeavesItsBatchFallsAndFreesTheGround) {
    LocationResourceController& tree = First("birch");
    const Vector3 position = tree.Transform()->Position();
    const auto* batch = tree.Object()->Parent()->Find<MeshRenderer>();
    const size_t batched = batch->GetMesh()->Data().positions.size();
    // A path ends where walking ends, so the gap to the trunk is above 0.3 while the tree is solid
    // and close to zero once the ground is free.
    const auto pathGap = [&] {
        return Length(
            Flattened(world.Single<Pathfinder>().FindPath({-5, 0, -5}, position).back() - position));
    };
    controller->InitBuilderBlockedSlots(2, 32, 32);
    EXPECT_TRUE(IsBlocked(position));
    EXPECT_GT(pathGap(), 0.3f);

    // One unit left still counts as usable. Setting the amount to 0 has to update usability, the
    // builder cell and the batch at once, as no frame runs before these checks.
    tree.ResourceModel()->SetAmount(1);
    EXPECT_TRUE(tree.CheckUse());
    tree.ResourceModel()->SetAmount(0);
    EXPECT_FALSE(tree.CheckUse());
    EXPECT_FALSE(IsBlocked(position));
    EXPECT_EQ(batch->GetMesh()->Data().positions.size(),
              batched - tree.Container.ResourceRenderer->GetMesh()->Data().positions.size());

    const SceneObject& falling = *tree.Container.FractureObject;
    // After 48 frames the tree has tipped by more than 60 degrees and has not begun to dissolve.
    // The dissolve is under way at 2.2 s, and the object is off by 2.7 s.
    Play(1.6f);
    EXPECT_TRUE(falling.IsActive());
    EXPECT_GT(AngleBetween(falling.Up(), {0, 1, 0}), 60);
    EXPECT_EQ(tree.Container.FractureRenderer->SharedMaterial()->GetFloat("_Dissolve"), 0);
    Play(0.6f);
    EXPECT_GT(tree.Container.FractureRenderer->SharedMaterial()->GetFloat("_Dissolve"), 0.4f);
    // The fallen tree fades through a material of its own; if it shared the batch's, the standing
    // trees would dissolve with it.
    EXPECT_EQ(batch->SharedMaterial()->GetFloat("_Dissolve"), 0);
    Play(0.5f);
    EXPECT_FALSE(falling.IsActive());
    EXPECT_LT(pathGap(), 0.05f);
}

TEST_F(LocationControllerTest, CrateBlocksOnlyItsOwnBuilderCell) {
    controller->InitBuilderBlockedSlots(2, 32, 32);
    const Vector3 crate = controller->Objects().Chests().at(0)->Object()->Position();
    for (const float x : {-2.0f, 0.0f, 2.0f}) {
        for (const float z : {-2.0f, 0.0f, 2.0f}) {
            EXPECT_EQ(IsBlocked(crate + Vector3(x, 0, z)), x == 0 && z == 0) << x << ", " << z;
        }
    }
}

TEST_F(LocationControllerTest, BushHidesItsVisitorOnlyWhileTheSceneLives) {
    struct Trigger : Component, ICharacterTrigger {
        game::CharacterModel* CharacterModel() const override { return &Player::Current().Character(); }
    };
    const Vector3 bush = location->BushObjects().Items()[0]->Position();
    SceneObject* visitor = world.Make("Visitor");
    visitor->Add<Trigger>();
    visitor->Add<CharacterMover>();
    // In, out and in again: the second entry must not count twice, and it leaves the visitor
    // inside for the second half of the test.
    for (const auto& [position, inside] : {std::pair(bush, 1u), {Vector3(-8, 0, -8), 0u}, {bush, 1u}}) {
        visitor->SetPosition(position);
        Play(0.1f);
        EXPECT_EQ(character.BushState().Bushes().size(), inside);
    }
    // The character belongs to the player and outlives the scene, so hidden state left here would
    // follow it into the next one. Entering again has to clear the bush list, the flag and the
    // state.
    character.States().Activate("in_bush_not_visible");
    character.BushState().SetInBushVisibleState(true);

    visitor->Destroy();
    Enter();
    EXPECT_TRUE(character.BushState().Bushes().empty());
    EXPECT_FALSE(character.BushState().InBushVisibleState());
    EXPECT_FALSE(character.States().Values()["in_bush_not_visible"].Activated());
}

TEST_F(LocationControllerTest, FindNearResourceGivesTheNearestOrAReason) {
    FindResourceResult result{};
    const auto find = [&](std::vector<std::string> kinds, std::vector<ResourceObjectModel*> ignored = {}) {
        return controller->FindNearResource(result, kinds, First("sticks").Transform()->Position(), character,
                                            ignored);
    };
    EXPECT_EQ(find({"flax", "sticks"}), &First("sticks"));
    EXPECT_EQ(result, FindResourceResult::Ok);
    EXPECT_EQ(find({"sticks"}, location->ResourceObjects()["sticks"]), nullptr);
    EXPECT_EQ(result, FindResourceResult::NoneLeft);
    EXPECT_EQ(find({"boulder"}), nullptr);
    EXPECT_EQ(result, FindResourceResult::NoTool);

    // Comes last because it changes the inventory that the earlier queries depend on. Stacks of 20
    // stones go in until `Add` refuses one.
    character.Inventories().ClearCells();
    while (character.Inventories().Add(*TestWorld::Stack("stone", 20))) {
    }
    EXPECT_EQ(find({"sticks"}), nullptr);
    EXPECT_EQ(result, FindResourceResult::InventoryFull);
}

TEST_F(LocationControllerTest, FlexGrassLowersAndRaisesOnlyTheZone) {
    const Rect zone{-12, -12, 8, 8};
    const Mesh& grass = *controller->Terrain().GetChunk(zone.Center()).GrassMesh;
    const auto lowered = [&] {
        return std::ranges::count_if(grass.Data().positions, [](Vector3 vertex) { return vertex.y < -1; });
    };
    controller->FlexGrass(zone, true);
    EXPECT_GT(lowered(), 0);
    // Fewer than half: grass of the same chunk outside the zone has to stay up.
    EXPECT_LT(lowered(), std::ssize(grass.Data().positions) / 2);
    controller->FlexGrass(zone, false);
    EXPECT_EQ(lowered(), 0);
}

TEST_F(LocationControllerTest, SideEntrancesLieInsideTheEdgeAndFaceTheCentre) {
    const std::vector<LocationSlot> sides = controller->GetSideEntranceSlots();
    ASSERT_EQ(sides.size(), 4u);
    // The order is +z, +x, -z, -x. The playable area reaches 32 from the centre, and
    // `EntranceDepthShift` takes off 1.
    EXPECT_EQ(sides[0].Position.z, 31);
    EXPECT_EQ(sides[3].Position.x, -31);
    for (const LocationSlot& side : sides) {
        EXPECT_LT(AngleBetween(DirectionOf(side.Rotation.y), -side.Position), 0.1f);
    }
}

TEST_F(LocationControllerTest, CompletedActionDisposesItsView) {
    struct Action : LocationActionBase {
        void Init() override {}
        void Update(double) override { Complete(); }
        void Dispose() override {}
    };
    struct View : LocationActionView {
        explicit View(int& disposals) : disposals(disposals) {}
        void Init(LocationActionBase&, BattleController&) override {}
        void Dispose() override { ++disposals; }
        int& disposals;
    };
    int disposals = 0;
    const auto action = std::make_shared<Action>();
    controller->AddLocationAction(action);
    controller->AttachLocationActionView(*action, MakeOwned<View>(disposals));
    actions.Update(0.1);
    EXPECT_EQ(disposals, 1);
    // Just the local pointer is left, so nothing else still holds the finished action. Leaving the
    // scene must then not dispose the view a second time.
    EXPECT_EQ(action.use_count(), 1);
    Leave();
    EXPECT_EQ(disposals, 1);
}

TEST_F(LocationControllerTest, MiniMapFollowsTheCharacterAndShowsTheChest) {
    SceneObject* miniMap = Template::Make(world, "location/MiniMap");
    SceneObject* player = world.Make("Player");
    miniMap->Find<MiniMapRenderer>()->Init(*controller, *player);
    // With the player on the chest, the chest's icon falls on the centre of the map. Frames have
    // to run before the pixels are read, since the camera stand moves to the player in the late
    // frame.
    player->SetPosition(location->LootObjects().Items()[0]->Position());
    Play(0.1f);

    const RenderTargetScope scope;
    SetRenderTarget(miniMap->FindBelow<Camera>()->target.get());
    const Bitmap radar = ReadPixels();
    EXPECT_NEAR(radar.At(128, 128)[0], 0xe0, 2);  // the amber icon
    EXPECT_NEAR(radar.At(128, 128)[2], 0x3e, 2);
}

TEST_F(LocationControllerTest, PreDamageSparesLocationsWhereSomebodyIsHurt) {
    Create("birch_hollow", 1);
    Random random(1);
    const auto countDamaged = [&] {
        int damaged = 0;
        for (int visit = 0; visit < 200; ++visit) {
            const LocationDamage damage = DamageLocation(*location, random);
            if (damage.resources.empty()) continue;
            ++damaged;
            EXPECT_GE(damage.resources.size(), 3u);
            EXPECT_LT(damage.resources.size(), 9u);
            EXPECT_TRUE(damage.characters.size() == 1 || damage.characters.size() == 2);
        }
        return damaged;
    };
    // One visit in five is damaged: 200 / 5 = 40. The fixed seed makes the count repeatable.
    EXPECT_NEAR(countDamaged(), 40, 15);  // weights 4 : 1
    LocationDamage{.characters = {{location->Characters().Items()[0], 0.01}}, .resources = {}}
        .ApplyToCharacters();
    EXPECT_EQ(countDamaged(), 0);
}

TEST(BuilderBlockedSlotsTest, CountsOverlapsAndIgnoresWhatIsOutsideTheGrid) {
    BuilderBlockedSlots slots(2, 4, 8);
    // The grid spans x from -4 to 4 and z from -8 to 8, so (-3 + 4) / 2 gives column 0 and (1 + 8)
    // / 2 gives row 4. It is added twice, so one removal must leave it blocked.
    const Box cell = Box::Around({-3, 0, 1}, Vector3(1));  // cell (0, 4)
    slots.Add(cell);
    slots.Add(cell);
    // Row (11 + 8) / 2 = 9 is past the last row, 7. The loop below runs beyond the edges to show
    // that such a box does not land in another cell.
    slots.Add(Box::Around({-1, 0, 11}, Vector3(1)));
    slots.Remove(cell);
    for (int x = -1; x <= 4; ++x) {
        for (int z = -1; z <= 10; ++z) EXPECT_EQ(slots.IsBlocked(x, z), x == 0 && z == 4) << x << ", " << z;
    }
    slots.Remove(cell);
    EXPECT_FALSE(slots.IsBlocked(0, 4));
}

TEST(ProceduralHelperTest, CircleSectorIsCentredOnForward) {
    const MeshData sector = ProceduralHelper::GenerateCircleMesh(90, 0.1f, 2);
    // Ten rim points and the centre, joined as a fan of 9 triangles with 27 indices. The rim runs
    // from -45 to 45 degrees around +z, so its ends lie at 2 * sin 45 = 1.414.
    ASSERT_EQ(sector.positions.size(), 11u);
    EXPECT_EQ(sector.triangles[0].size(), 27u);
    EXPECT_LT(Distance(sector.positions[1], {-1.414f, 0, 1.414f}), 0.001f);
    EXPECT_LT(Distance(sector.positions[10], {1.414f, 0, 1.414f}), 0.001f);
}

}  // namespace
}  // namespace game
