/*
 * Plays the home location in a running game and checks that what is built, moved and destroyed
 * there shows alike in model, scene, roofs and navigation, and that player, raider and vehicle
 * react to it. The helpers of the fixture build in two steps: a Try call checks the place and
 * changes the model, then CompleteBuilding brings the scene into line. Floors and furniture share
 * one grid of cells, while walls are addressed in doubled coordinates that name the edges between
 * floors. Effects that take time are awaited by stepping the game. After each test, TearDown
 * compares the scene with the model.
 */
#include "actors/actions/movement/MoveAction.h"
#include "app/AudioViews.h"
#include "app/SoundManager.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/camera/CameraSystemController.h"
#include "battle/input/TouchController.h"
#include "battle/vehicles/LocationVehicles.h"
#include "battle/vehicles/TransportController.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/workbench/FuelWorkbench.h"
#include "builder/scene/BuilderController.h"
#include "builder/scene/grids/BuilderGridWall.h"
#include "builder/scene/structures/BuilderHatchController.h"
#include "builder/scene/structures/BuilderStructureControllerBase.h"
#include "builder/ui/BuildButtons.h"
#include "design/References.h"
#include "design/content/DesignFiles.h"
#include "game/scripting/BuilderCommands.h"
#include "inventory/Inventories.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/stacks/InventoryStack.h"
#include "location/scene/LocationController.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/random/Random.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Group.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedGame.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::IsEmpty;
using enum StructureType;

void Give(Inventories& inventories, const std::string& id, int amount) {
    const auto stack = InventoryStack::Build(id);
    // A new stack may have an amount of its own, so it is changed by the difference: one that
    // starts with 5 gets -2 to end at 3.
    stack->ChangeAmount(amount - stack->GetAmount());
    inventories.Add(*stack);
}

/// At home, with the player on the centre of scene cell (11, 11), in the open yard.
struct BuilderSceneTest : testing::Test {
    BuilderController& Builder() { return BuilderController::Of(game.Battle()); }
    CharacterModel& Hero() { return game.Battle().Character(); }
    const References& Design() { return game.Manager().References(); }
    // This runs after every test, so each one also proves that its edits left model and scene in
    // agreement.
    void TearDown() override { EXPECT_THAT(FindBaseMismatches(Builder()), IsEmpty()); }

    void Build(const std::string& gradeId, BuilderCellCoords cell) {
        const StructureView& view = Design().GradesViews()[gradeId];
        // The material comes with every call, so a test can build any number of parts without
        // stocking up.
        Give(Hero().Inventories(), "wood", 3);
        Building* building = nullptr;
        // The call fills in `building`, which the next line needs, so a refusal has to stop here.
        // The assertion leaves only this helper: the test that called it goes on, marked as
        // failed.
        ASSERT_EQ(Builder().TryCompleteBuildingInModel(view, building, false, cell), ECheckBuilding::OK);
        Builder().CompleteBuilding(*building, view, cell, 0, true);
    }
    /// One floor with four walls; the one towards +z is `front`.
    void BuildCabin(BuilderCellCoords floor, const std::string& front = "wall_wattle") {
        Build("floor_wattle", floor);
        // A floor's centre in wall coordinates is twice its cell plus one, and its edges lie one
        // step away. Floor {12, 12} has its centre at {25, 25} and its walls at {26, 25}, {24,
        // 25}, {25, 24} and, as the front, {25, 26}.
        const BuilderCellCoords centre{2 * floor.X + 1, 2 * floor.Z + 1};
        for (const BuilderCellCoords side : {BuilderCellCoords{1, 0}, {-1, 0}, {0, -1}})
            Build("wall_wattle", centre + side);
        Build(front, centre + BuilderCellCoords{0, 1});
    }
    BuilderStructureControllerBase& Place(const std::string& id, BuilderCellCoords cell) {
        const StructureView& view = Design().FurnitureViews()[id];
        Give(Hero().Inventories(), id, 1);
        Building* building = nullptr;
        // ASSERT_EQ can only be used in functions that return nothing, so a refusal is recorded
        // here without stopping.
        EXPECT_EQ(Builder().TryCompleteFurnitureBuildingInModel(view, 0, building, false, cell),
                  ECheckPlaceFurnitureState::OK);
        Builder().CompleteBuilding(*Handle<Building>(building), view, cell, 0, true);
        return *Builder().Grid(Furniture).GetBuilderStructure(cell);
    }
    void SetBuildMode(bool on) {
        game.Battle().BattleUiModelView.UiSelection.SetItem(on ? UiState::Builder : UiState::Main);
        Builder().ChangeBuilderMode(on);
    }
    // Returns when the character has no actions left, so it waits for the whole walk and for any
    // other action that was pending.
    void Walk(Vector3 direction, float seconds) {
        auto action = MakeOwned<MoveAction>(Hero(), direction, Heading(direction), 1.0f, seconds);
        action->Init();
        Hero().Actions().Add(std::move(action));
        game.RunUntil([&] { return Hero().Actions().IsEmpty(); });
    }
    size_t RoofTiles() {
        // The roof follows an edit over the next few frames, so counting at once would give the
        // old number.
        for (int frame = 0; frame < 6; ++frame) game.Step();
        return game.GetWorld().Find("Roofs")->FindAllBelow<BuilderStructureContainer>().size();
    }
    static FuelWorkbench& FuelBenchOf(const BuilderStructureControllerBase& structure) {
        // A cast to a reference throws if the structure is of another kind, so a wrong cell ends
        // the test instead of giving a null pointer.
        return dynamic_cast<FuelWorkbench&>(
            dynamic_cast<WorkbenchFurnitureBuilding&>(*structure.Building()).Workbench());
    }
    static BuildingCollection& CollectionOf(const BuilderStructureControllerBase& structure) {
        return dynamic_cast<CollectionFurnitureBuilding&>(*structure.Building()).Collection();
    }
    void Complete(BuildingCollection& collection) {
        // The full amount of each part is added, whatever the collection already holds.
        for (const auto& [id, amount] : collection.Description().Collections()) collection.Add(id, amount);
        collection.Complete(&Player::Current());
    }

    // Members are initialised in the order of their declaration, so this makes the window before
    // the game below starts. The two lines must not change places.
    bool hasWindow = (test::DrawingWindow(), true);
    PlayedGame game{R"({ "setup": { "position": [-9, 0, -9], "equip": ["backpack"] } })"};
};

TEST_F(BuilderSceneTest, WallsThatFallWithTheirFloorTakeTheRoofAlong) {
    BuildCabin({12, 12});
    EXPECT_EQ(RoofTiles(), 1u);
    EXPECT_FALSE(Builder().IsRootShow());

    // Destroying works in the same two steps as building: the selected structure first leaves the
    // model, then the scene.
    Builder().SelectStructure({12, 12}, Builder().Grid(Foundation));
    ASSERT_EQ(Builder().TryDestroyBuildingInModel(Foundation, false), ECheckBuilding::OK);
    Builder().DestroyBuilding(true);
    EXPECT_EQ(RoofTiles(), 0u);
    // One floor and its four walls make five pieces of debris.
    EXPECT_EQ(game.GetWorld().Find("Drafts")->Children().size(), 5u) << "the debris outlives the structures";
    game.Run(1.5);
    EXPECT_THAT(game.GetWorld().Find("Drafts")->Children(), IsEmpty());
}

TEST_F(BuilderSceneTest, WallSearchFollowsTheOutlineBeforeInnerEdges) {
    // The three floors form an L. Their twelve sides include two shared edges, which leaves eight
    // edges on the outline and two inside. The list below goes once round the outline, and the two
    // walls after it fill the inner edges.
    for (const BuilderCellCoords cell : {BuilderCellCoords{12, 12}, {13, 12}, {13, 13}})
        Build("floor_wattle", cell);
    // The pointer stays where it is: only the walls already built make the search move on.
    const BuilderCellCoords pointer{25, 24};
    for (const BuilderCellCoords next :
         {BuilderCellCoords{25, 24}, {27, 24}, {28, 25}, {28, 27}, {27, 28}, {26, 27}, {25, 26}, {24, 25}}) {
        ASSERT_EQ(Builder().Grid(Wall).GetFreeCellCoords(pointer), next);
        Build("wall_wattle", next);
    }
    // The closed outline is enough to roof all three floors, without the inner walls.
    EXPECT_EQ(RoofTiles(), 3u);
    for (int wall = 0; wall < 2; ++wall)
        Build("wall_wattle", Builder().Grid(Wall).GetFreeCellCoords(pointer).value());
    // All ten edges are taken, so the search has nothing to offer.
    EXPECT_FALSE(Builder().Grid(Wall).GetFreeCellCoords(pointer));
}

TEST_F(BuilderSceneTest, DraftBeginsWhereItCanBeBuiltAndTheTickFadesWhereItCannot) {
    Give(Hero().Inventories(), "chest", 1);
    SetBuildMode(true);
    // Starts a draft and returns the grid cell it stands on. The newest draft is the last child of
    // Drafts, and the grid is chosen by the kind of structure.
    const auto start = [&](const StructureView& view) {
        Builder().StartBuilding(view, true);
        return Builder()
            .Grid(view.StructureType())
            .GetGridCellCoords(game.GetWorld().Find("Drafts")->Children().back()->Position());
    };
    const Group& tick = *game.GetWorld().Find("BuildButtons")->FindChild("Context/Row/Ok")->Find<Group>();

    const BuilderCellCoords middle = start(Design().FurnitureViews()["chest"]);
    EXPECT_LT(tick.Alpha(), 1) << "there is no floor yet";
    // The nine floors lie beside `middle` and leave that cell itself bare, so the next draft
    // cannot begin where the first one did.
    for (int x = 1; x <= 3; ++x) {
        for (int z = -1; z <= 1; ++z) Build("floor_wattle", middle + BuilderCellCoords{x, z});
    }
    EXPECT_EQ(start(Design().FurnitureViews()["chest"]), (middle + BuilderCellCoords{1, 1}));
    EXPECT_EQ(tick.Alpha(), 1);

    // Two more columns make the floor five cells by three, with `middle` inside it. A wall
    // therefore has inner edges close by, yet its draft has to begin on the border.
    for (int x = -1; x <= 0; ++x) {
        for (int z = -1; z <= 1; ++z) Build("floor_wattle", middle + BuilderCellCoords{x, z});
    }
    // With the material at hand, only the place decides whether the tick fades.
    Give(Hero().Inventories(), "wood", 3);
    const BuilderCellCoords wall = start(Design().GradesViews()["wall_wattle"]);
    EXPECT_TRUE(dynamic_cast<BuilderGridWall&>(Builder().Grid(Wall)).CheckCellBorder(wall));
    EXPECT_EQ(tick.Alpha(), 1);
}

TEST_F(BuilderSceneTest, LineOfInnerWallsGoesStraightOnWhenTheOutlineIsTaken) {
    const StructureView& wall = Design().GradesViews()["wall_wattle"];
    // The floor is three cells by two. In wall coordinates its outline runs along x 16 and 22 and
    // z 26 and 30, and these loops fill all ten edges of it. The edges between the two rows lie at
    // z = 28.
    for (int x = 8; x <= 10; ++x) {
        for (int z = 13; z <= 14; ++z) Build("floor_wattle", {x, z});
        Build(wall.Id(), {2 * x + 1, 26});
        Build(wall.Id(), {2 * x + 1, 30});
    }
    for (int z = 13; z <= 14; ++z) {
        Build(wall.Id(), {16, 2 * z + 1});
        Build(wall.Id(), {22, 2 * z + 1});
    }
    SetBuildMode(true);
    Builder().StartBuilding(wall, true);
    // Each draft has to appear one floor further along the row, which is two steps in wall
    // coordinates: 21, 19, 17.
    for (const BuilderCellCoords next : {BuilderCellCoords{21, 28}, {19, 28}, {17, 28}}) {
        const Vector3 draft = game.GetWorld().Find("Drafts")->Children().back()->Position();
        ASSERT_EQ(Builder().Grid(Wall).GetGridCellCoords(draft), next);
        Build(wall.Id(), next);
        Builder().StartBuilding(wall, false);
    }
}

TEST_F(BuilderSceneTest, DoorLetsThePlayerThroughUnlessLocked) {
    BuildCabin({11, 11}, "doorway_wattle");
    // The cabin stands round the player's own cell, {11, 11}. The front edge of that floor is 2 *
    // 11 + 1 = 23 across and 24 along, which is world z = -8.
    const BuilderStructureContainer& door = *Builder().Grid(Wall).GetBuilderStructure({23, 24})->Container;
    door.HatchController->SetLocked(true);
    Walk({0, 0, 1}, 1);
    // The locked door has to hold the player on the near side of that edge. The second walk, with
    // the lock open, must lead well past it.
    EXPECT_LT(Hero().Position().z, -8);
    EXPECT_NEAR(game.Battle().PlayerView().Object()->Position().y, 0.2f, 0.03f) << "standing on the floor";

    door.HatchController->SetLocked(false);
    // The door gets time to swing open before its angle is checked.
    game.Run(0.4);
    EXPECT_GT(door.HatchTransform->Right().z, 0.9f) << "swung away from the player";
    Walk({0, 0, 1}, 1);
    EXPECT_GT(Hero().Position().z, -6.5f);
    // The player has walked out of the doorway by now, so nothing keeps it open.
    EXPECT_TRUE(door.AttackCollider->IsEnabled()) << "closed again";
}

// A pursuer aims at a random point within reach of its target, so the wall stands out of reach.
TEST_F(BuilderSceneTest, RaiderWalksRoundAWall) {
    for (int x = 10; x <= 12; ++x) {
        Build("floor_wattle", {x, 12});
        Build("wall_wattle", {2 * x + 1, 26});  // world z = -6, from x = -12 to -6
    }
    // The navmesh takes in new walls over the following frames, and the raider has to find it
    // complete.
    game.Run(0.5);
    CharacterModel& raider = game.Spawn("raider", {0, 0, 5.5f}).Model();
    IResource& health = Hero().Stats()["health"];
    const double before = health.Amount();
    raider.States().Activate("provoked");
    raider.Hit(1, Hero().Position(), nullptr, 0, Hero().AvatarId(),
               "");  // outside a raid they only strike back
    float widest = 0;
    ASSERT_TRUE(game.RunUntil([&] {
        // The wall is centred on x = -9 and reaches 3 to either side, so a raider that was ever
        // more than 3 away from that line has gone past one of its ends.
        widest = std::max(widest, std::abs(raider.Position().x + 9));
        return health.Amount() < before;
    }));
    EXPECT_GT(widest, 3);
    // The loop ends with the first blow, so this is where the raider struck from: the player's
    // side of the wall.
    EXPECT_LT(raider.Position().z, -6);
}

TEST_F(BuilderSceneTest, StakesHitOncePerEntry) {
    Place("stakes", {11, 12});
    const double before = Hero().Stats()["health"].Amount();
    Walk({0, 0, 1}, 1.2f);
    // The range is 18 to 26. A second hit during the same crossing would take the loss far above
    // it.
    EXPECT_NEAR(before - Hero().Stats()["health"].Amount(), 22, 4) << "25, less what armour takes";
}

TEST_F(BuilderSceneTest, FireBurnsThroughAMoveUntilItsFuelIsSpent) {
    BuilderStructureControllerBase& campfire = Place("campfire", {12, 12});
    FuelWorkbench& bench = FuelBenchOf(campfire);
    const auto isBurning = [&] {
        // Both signs have to agree: the fire object is shown and the smoke is really being
        // emitted.
        return campfire.Object()->FindChild("Pivot/Fire")->IsActiveInHierarchy() &&
               campfire.Object()->FindChild("Pivot/Smoke")->Find<ParticleSystem>()->IsPlaying();
    };
    EXPECT_FALSE(isBurning());
    Give(bench.InputInventories(), "meat", 1);
    Give(bench.FuelInventories(), "wood", 1);
    game.Run(2);
    EXPECT_TRUE(isBurning());

    SetBuildMode(true);
    Builder().SelectStructure({12, 12}, Builder().Grid(Furniture));
    // The campfire is picked up while it burns, and the move is given up later. Neither may put
    // the fire out or lose its progress.
    Builder().PrepareMoving();
    game.Run(1);
    SetBuildMode(false);  // cancels the move
    // By now 2 + 1 + 16 = 19 seconds have passed since the fire was lit, enough for the meat but
    // not for the wood.
    game.Run(16);
    EXPECT_EQ(bench.OutputInventories().StackAmount("roast_meat"), 1);
    EXPECT_TRUE(isBurning()) << "nothing left to roast, but fuel";
    // After 33 seconds in all, the one piece of wood has to be spent.
    game.Run(14);
    EXPECT_FALSE(isBurning());
}

TEST_F(BuilderSceneTest, FireSoundsFromEachTakeThatTheDesignHas) {
    const auto setSounds = [&](const NodePtr& views) {
        game.Manager().SoundManager->StopAllSound();  // they refer to the old table
        // The design is handed out as constant, so the cast is what lets the test exchange the
        // table of sounds in the running game.
        const_cast<References&>(Design()).AudioViews.Set(AudioViews(views));
    };
    const auto countTakes = [&](BuilderCellCoords cell, double seconds) {
        const BuilderStructureControllerBase& campfire = Place("campfire", cell);
        Give(FuelBenchOf(campfire).InputInventories(), "meat", 1);
        Give(FuelBenchOf(campfire).FuelInventories(), "peat", 1);
        std::set<ClipPtr> takes;
        const auto listen = [&] {
            for (const AudioSource* source : game.GetWorld().All<AudioSource>()) {
                // The exact position ties a source to this campfire, so other sounds of the
                // location, and the fire of an earlier call, are not counted.
                if (source->IsPlaying() && source->Object()->Position() == campfire.Object()->Position())
                    takes.insert(source->Clip());
            }
            // Ends the wait early once four different takes were heard. With fewer, the game runs
            // for the full time and the number found so far is returned.
            return takes.size() == 4;
        };
        game.RunUntil(listen, seconds);
        return takes.size();
    };

    const NodePtr all = RawNodeExtension::GetNode(DesignFiles().Document(), "audio_views");
    // The takes are removed from a copy, so that `all` can be put back complete for the second
    // count.
    const NodePtr few = all->Copy();
    for (const char* take : {"sounds_other_fire_2", "sounds_other_fire_3", "sounds_other_fire_4"})
        few->Remove(take);
    setSounds(few);
    EXPECT_EQ(countTakes({12, 12}, 12), 1u);
    setSounds(all);
    // The second fire stands on another cell, and gets far more time because all four takes have
    // to come up.
    EXPECT_EQ(countTakes({9, 12}, 80), 4u);
}

TEST_F(BuilderSceneTest, WellSiteShowsItsProgressAndGivesWayToTheWell) {
    const BuilderCellCoords cell{15, 8};
    const BuilderStructureControllerBase& site = *Builder().Grid(Furniture).GetBuilderStructure(cell);
    CollectionOf(site).Add("block", 12);
    CollectionOf(site).Add("plank", 5);
    // The blocks and planks added so far are enough to show the ring, but not yet the frame.
    EXPECT_TRUE(site.Object()->FindChild("Pivot/Ring")->IsActive());
    EXPECT_FALSE(site.Object()->FindChild("Pivot/Frame")->IsActive());

    // The site is turned before it is finished, so that the well can be seen to take over its
    // direction.
    Builder().RotateFurniture(3, cell);
    Complete(CollectionOf(site));
    // The finished site is replaced, so the structure on the cell has to be looked up again.
    const BuilderStructureControllerBase& well = *Builder().Grid(Furniture).GetBuilderStructure(cell);
    EXPECT_EQ(well.StructureView().Id(), "well");
    EXPECT_EQ(well.Container->RotationIndex, 3);
}

TEST_F(BuilderSceneTest, BikeFrameIsCraftedOnlyOnceWhereverItIsKept) {
    // The requirement is checked afresh on each call, so the answer follows the item from place to
    // place.
    const auto canCraft = [&] {
        return Design().RecipesView()["bike_frame"].Requirement().Check(&Player::Current());
    };
    ASSERT_TRUE(canCraft());
    Inventories& bag = Hero().Inventories();
    Give(bag, "bike_frame", 1);
    EXPECT_FALSE(canCraft()) << "in the bag";

    // A chest can only stand on a floor.
    Build("floor_wattle", {9, 12});
    auto& chest = dynamic_cast<ContainerFurnitureBuilding&>(*Place("chest", {9, 12}).Building());
    bag.RemoveStackAmount("bike_frame", 1);
    EXPECT_TRUE(canCraft()) << "it was destroyed";
    Give(chest.Inventories(), "bike_frame", 1);
    EXPECT_FALSE(canCraft()) << "in a chest";
    // The chest is emptied so that only the frame that is set up can forbid the recipe in the last
    // check.
    chest.Inventories().ClearCells();

    Place("bike_frame", {12, 12});
    EXPECT_FALSE(canCraft()) << "set up";
}

TEST_F(BuilderSceneTest, BikeFrameAvoidsBlockedCellsWithItsWholeFootprintAndVanishesWhenDone) {
    Give(Hero().Inventories(), "bike_frame", 1);
    const auto isBlocked = [&](int x, int z) {
        return game.Battle().LocationController->CheckBuilderBlockedSlots(x, z);
    };
    for (int x = 17; x < 30; ++x) {
        for (int z = 1; z < 30; ++z) {
            Building* unused = nullptr;
            // Passing true here only asks whether the frame would fit. Otherwise the first free
            // cell would take the only frame in the bag.
            const auto result = Builder().TryCompleteFurnitureBuildingInModel(
                Design().FurnitureViews()["bike_frame"], 0, unused, true, {{x, z}});
            // The frame covers two cells by two, from {x, z} to {x + 1, z + 1}. It has to be
            // refused exactly when at least one of the four is blocked.
            ASSERT_EQ(result != ECheckPlaceFurnitureState::OK, isBlocked(x, z) || isBlocked(x + 1, z) ||
                                                                   isBlocked(x, z + 1) ||
                                                                   isBlocked(x + 1, z + 1));
        }
    }
    auto& frame = Place("bike_frame", {12, 12});
    Complete(CollectionOf(frame));
    // Unlike the well site, this collection leaves nothing behind on its cell.
    EXPECT_FALSE(Builder().Grid(Furniture).GridContainsElement({12, 12}));
}

TEST_F(BuilderSceneTest, PlayerAndVehicleMakeWayAtOnceForWhatIsBuiltOnThem) {
    Player::Current().Resources()["bike_built"].SetAmount(1);
    // Indexing with at(0) throws if the resource set above did not bring a vehicle into the
    // location.
    const SceneObject& vehicle = *game.Battle().Vehicles().Views().at(0)->Object();
    // The position is copied, so that the place can still be compared after the vehicle has moved.
    const Vector3 parked = vehicle.Position();
    SetBuildMode(true);
    Place("campfire", {11, 11});
    EXPECT_GT(Distance(Hero().Position(), {-9, 0, -9}), 0.7f);
    EXPECT_EQ(vehicle.Position(), parked) << "nothing was built there";

    // A floor, a campfire and stakes are put in turn on the spot where the vehicle stands at that
    // moment. No frame runs in between, so it has to give way during the building itself, each
    // time by more than the width of a cell.
    Build("floor_wattle", Builder().Grid(Foundation).GetGridCellCoords(parked));
    const Vector3 second = vehicle.Position();
    EXPECT_GT(Distance(second, parked), 2);
    Place("campfire", Builder().Grid(Furniture).GetGridCellCoords(second));
    const Vector3 third = vehicle.Position();
    EXPECT_GT(Distance(third, second), 2);
    Place("stakes", Builder().Grid(Furniture).GetGridCellCoords(third));
    EXPECT_GT(Distance(vehicle.Position(), third), 2);
}

TEST_F(BuilderSceneTest, StakesHurtOnlyWhoeverWalksOntoThem) {
    IResource& health = Hero().Stats()["health"];
    SetBuildMode(true);
    const SceneObject& stakes = *Place("stakes", {11, 11}).Object();
    SetBuildMode(false);
    // A second passes so that any harm from the stakes would show before the health is read.
    game.Run(1);
    EXPECT_GT(Distance(Hero().Position(), stakes.Position()), 1);
    EXPECT_EQ(health.Amount(), 100) << "they were built under the player";
    Walk(stakes.Position() - Hero().Position(), 1);
    // One hit of 25 from the full 100: walking onto the stakes hurts once.
    EXPECT_EQ(health.Amount(), 75);
    // The player is put onto the stakes alive and dies there, which must not push the body aside.
    Hero().SetPosition(stakes.Position(), true);
    health.SetAmount(0);
    EXPECT_LT(Distance(Hero().Position(), stakes.Position()), 0.5f) << "the dead lie where they fell";
}

TEST_F(BuilderSceneTest, ArrivalAvoidsStakesFurnitureAndClosedRooms) {
    // The first arrival, with nothing in the way, shows where the player normally appears. The
    // later ones are measured against that place.
    game.Reenter();
    const Vector3 usual = Hero().Position();
    const BuilderCellCoords cell = Builder().Grid(Furniture).GetGridCellCoords(usual);
    const auto arrive = [&] {
        game.Reenter();
        // Had the player arrived on the stakes, this second would cost health and the next check
        // would fail.
        game.Run(1);
        EXPECT_EQ(Hero().Stats()["health"].Amount(), 100);
        // Giving way must not take the player far from the usual place.
        EXPECT_LT(Distance(Hero().Position(), usual), 6);
        return Builder().Grid(Furniture).GetGridCellCoords(Hero().Position());
    };
    SetBuildMode(true);  // they make way
    Place("stakes", cell);
    Place("campfire", {cell.X + 1, cell.Z});
    const BuilderCellCoords beside = arrive();
    EXPECT_NE(beside, cell);
    EXPECT_NE(beside, (BuilderCellCoords{cell.X + 1, cell.Z}));
    // The cell chosen last time is closed in with four walls, so the next arrival has to pick yet
    // another one.
    BuildCabin(beside);
    EXPECT_NE(arrive(), beside);
}

TEST_F(BuilderSceneTest, SwipeThatOutlastsBuildModeDoesNotDriftTheCamera) {
    SetBuildMode(true);
    // The swipe moves 40 pixels to the right and is never followed by an end of the touch.
    TouchController::OnSwipe.Raise({0, {2000, 2000}, {2040, 2000}, {40, 0}});
    game.Step();
    // This is a reference and shows the current value on each use, while `early` and `resting` are
    // copies to compare it with.
    const Vector3& focus = game.Battle().CameraSystemController->FollowPosition;
    const Vector3 early = focus;
    game.Step();
    // The camera still moves in the second frame, so there is motion left that leaving build mode
    // has to stop.
    EXPECT_NE(focus, early);
    SetBuildMode(false);
    SetBuildMode(true);
    game.Step();
    const Vector3 resting = focus;
    game.Run(0.5);
    EXPECT_EQ(focus, resting);
}

/// Presses the builder's buttons and taps the ground at random, far more densely than the monkey does.
TEST_F(BuilderSceneTest, RandomEditsKeepSceneAndModelInStep) {
    // The seed is fixed, so a failure at some step comes back at the same step in the next run.
    Random random(7);
    // The cabins stand at {10, 10}, {11, 12}, {12, 10} and {13, 12}, staggered so that no two
    // share a wall and the player's cell {11, 11} stays free.
    for (int x = 10; x <= 13; ++x) BuildCabin({x, 9 + x % 2 * 2 + 1});
    SetBuildMode(true);
    BuilderModel& base = Builder().Location().BuilderModel();
    int changes = 0;
    const int handler = base.Changed.Add(&Builder(), [&](BuilderModel&) { ++changes; });
    for (int step = 0; step < 1600; ++step) {
        for (const auto& [id, amount] :
             {std::pair{"wood", 4}, {"plank", 4}, {"chest", 1}, {"bike_frame", 1}}) {
            // The bag is topped up before each edit, so that the run never comes to a halt for
            // want of material.
            if (Hero().Inventories().StackAmount(id) < amount) Give(Hero().Inventories(), id, amount);
        }
        // The upper end is excluded. Of ten equally likely values, five press a build button, one
        // a button of the panel, and four tap the ground.
        const int choice = random.Int(0, 10);
        if (choice < 6) {
            const char* group = choice < 5 ? "BuildButtons" : "BuilderPanel";
            std::vector<Button*> buttons = game.GetWorld().Find(group)->FindAllBelow<Button>();
            // "Done" is never pressed, so that the edits go on in build mode. The buttons are
            // collected anew in each step, because every edit can change which ones there are.
            std::erase_if(buttons, [](Button* it) { return it->Object()->Name() == "Done"; });
            Button* button = buttons.empty() ? nullptr : buttons[random.Int(0, int(buttons.size()))];
            if (button && !button->Object()->Find<DestroyBuildButton>()) {
                // Raising the event runs the button's handlers directly, without a touch at its
                // place on the screen.
                button->Clicked.Raise();
            } else if (button && Builder().TryDestroyBuildingInModel(Builder().GetSelectionType(), false) ==
                                     ECheckBuilding::OK) {
                Builder().DestroyBuilding(true);
            }
        } else {
            const Vector2 screen = game.Battle().BattleUiController->Container.MainCamera->PixelSize();
            // The taps stay close to the middle of the screen, from 0.38 to 0.62 of its width and
            // 0.43 to 0.67 of its height, so that they often meet the same few cells.
            const Vector2 point = screen * (Vector2(0.5f, 0.55f) + random.InsideUnitCircle() * 0.12f);
            TouchController::OnSimpleTap.Raise({99, point, point, {0, 0}});
        }
        // A frame runs only after every eighth edit, 200 in all, so several edits pile up within
        // one frame. The comparison below has to hold after each of them, not just once a frame
        // has settled things.
        if (step % 8 == 0) game.Step();
        ASSERT_THAT(FindBaseMismatches(Builder()), IsEmpty()) << "step " << step;
    }
    EXPECT_GT(changes, 100) << "the presses have to build something";
    // The handler writes to the local `changes`, so it may not outlive this function.
    base.Changed.Remove(handler);
}

}  // namespace
}  // namespace game
