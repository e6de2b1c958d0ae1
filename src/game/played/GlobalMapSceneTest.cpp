/*
 * Plays the global map scene in a scripted game and checks what the player would see and be able
 * to touch. The tests change the model or feed pointer input, let frames pass with Step, Run or
 * RunUntil, and then read the result from the scene's containers, from visible rectangles or back
 * from the model. A fixture test starts with a game of its own, so state carries over only within
 * one test. Expected positions are world units, screen pixels or canvas units, and are converted
 * to a common space before they are compared.
 */
#include "actors/Characters.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/ModalDialogController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/save/LocationsManager.h"
#include "builder/model/BuilderModel.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "design/References.h"
#include "globalmap/model/GlobalMapModel.h"
#include "globalmap/model/GlobalMapViewDescription.h"
#include "globalmap/model/raids/HomeAssaultModel.h"
#include "globalmap/scene/CameraDrag.h"
#include "globalmap/scene/GlobalMapHuntingBehaviour.h"
#include "globalmap/scene/MapHelpers.h"
#include "globalmap/scene/markers/GlobalMapPlayerController.h"
#include "globalmap/scene/points/GlobalMapPointContainers.h"
#include "globalmap/scene/points/GlobalMapPointController.h"
#include "globalmap/scene/roads/RoadController.h"
#include "globalmap/scene/ui/GlobalMapUiController.h"
#include "globalmap/scene/ui/GoToDialog.h"
#include "globalmap/scene/ui/MapBars.h"
#include "globalmap/scene/ui/MapLabels.h"
#include "globalmap/scene/ui/MapPointers.h"
#include "inventory/Inventories.h"
#include "location/model/LocationModel.h"
#include "location/model/LootObjectModel.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/IResource.h"
#include "rules/resources/LimitedResource.h"
#include "rules/resources/ResourceCollection.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedMap.h"
#include "transport/TransportModels.h"
#include "ui/follow/Followers.h"
#include "ui/follow/MapBorder.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct GlobalMapSceneTest : testing::Test {
    GlobalMapSceneTest() {
        test::DrawingWindow();
        game.emplace();
    }
    GlobalMapContainer& Parts() { return game->Map().Container; }
    GlobalMapUiContainer& Ui() { return game->Map().GlobalMapUiController->Container; }
    size_t EventModelCount() { return game->GetWorld().All<EventPoint3dController>().size(); }
    /// One flick from the screen centre, and the glide after it.
    void Flick(Vector2 offset) {
        // Press, move and release are parted by frames, so the drag sees a start, a movement and
        // an end. The release repeats the last position, which leaves the glide to the speed of
        // that one movement.
        Input& input = *game->GetWorld().Single<Pointers>().GetInput();
        const Vector2 start = Ui().MapCamera->PixelSize() / 2.0f + Vector2(0, 8);
        input.Press(0, start);
        game->Step();
        input.Move(0, start + offset);
        game->Step();
        input.Release(0, start + offset);
        game->Run(3);
    }

    // Optional so that DrawingWindow can run in the constructor body first; a plain PlayedMap
    // member would be built before that body.
    std::optional<PlayedMap> game;
};

// The map has no damage vignette, which these dialogs show in a location.
TEST_F(GlobalMapSceneTest, DamageWhileADialogIsOpenRaisesNoError) {
    IResource& health = Player::Current().Character().Stats()["health"];
    // The craft dialog is requested while the one for stats has not been closed by the test, so
    // the second hit of 5 health also covers a change of dialogs.
    for (const char* dialog : {"stats", "craft"}) {
        game->Map().DialogsController->ShowDialog(dialog, {});
        health.SetAmount(health.Amount() - 5);
        game->Step();
        EXPECT_TRUE(game->Map().DialogsController->CurrentDialog());
    }
}

TEST_F(GlobalMapSceneTest, SceneAgreesWithTheDesignData) {
    const CameraDrag& drag = *Ui().MapCameraDrag;
    for (const auto& [id, location] : game->Movement().GlobalMapDescription().Locations()) {
        SCOPED_TRACE(id);
        const Vector3 point = MapToWorld(location->Position());
        // A place that the border leaves where it is lies within reach; one outside would come
        // back as a different point and roads could not end at it.
        EXPECT_EQ(Parts().RoadController->MapBorder->GetPoint(point), point);
        EXPECT_TRUE(drag.clampX.x <= point.x && point.x <= drag.clampX.y);
        EXPECT_TRUE(drag.clampZ.x <= point.z && point.z <= drag.clampZ.y);
        const auto& view = MapLocationView(game->Manager(), *location);
        EXPECT_NE(view.LargeIcon(), "");
        // Places whose view names an event have no fixed plate to look up, so the remaining checks
        // are for permanent places.
        if (!view.Event().empty()) continue;
        const GlobalMapLocationPointContainer* plate = Parts().LocationPoints->Get(id);
        ASSERT_TRUE(plate);
        EXPECT_EQ(plate->RootTransform->Position(), point);
    }
}

TEST_F(GlobalMapSceneTest, RoadBendsByItsSignsAndKeepsToTheMap) {
    RoadController& roads = *Parts().RoadController;
    // The lambda returns the points by value, so bow and curve are copies that survive the next
    // call, although the calls share one line renderer.
    const auto lay = [&](Vector2 to, float signA, float signB) {
        roads.Generate({0, 0}, to, signA, signB, *roads.WalkLineRenderer);
        return roads.WalkLineRenderer->Points();
    };
    const auto bow = lay({0, 10}, 1, 1);
    ASSERT_EQ(bow.size(), 49u);
    // The 49 points run from index 0 to 48, so 24 is the middle: half of the 10 units along z,
    // with the widest swing of 1.5 to the side.
    EXPECT_LT(Distance(bow[24], {1.5f, RoadHeight, 5}), 1e-4) << "to the right of the direction of travel";
    EXPECT_EQ(bow.back(), Vector3(0, RoadHeight, 10));
    // Opposite signs bend the two halves to opposite sides. Indices 10 and 38 lie equally far from
    // the two ends, as 48 - 10 = 38, so one has to be right of the straight line and the other
    // left of it.
    const auto curve = lay({0, 10}, 1, -1);
    EXPECT_GT(curve[10].x, 0.3f);
    EXPECT_LT(curve[38].x, -0.3f);
    // A road as short as half a unit shrinks to a single point, so code that reads the points
    // cannot count on a second one.
    EXPECT_EQ(lay({0, 0.5f}, 1, 1).size(), 1u);

    // At the spacing of the ten-unit road, 48 steps for 10 units, the full 200 units would take
    // about 960 points. Fewer than 600 shows that the road was cut short and not merely squeezed.
    const auto beyond = lay({0, -200}, 0, 0);
    EXPECT_LT(beyond.size(), 600u) << "there is no ground under the far half";
    EXPECT_NEAR(beyond.back().z, -25, 0.1) << "on the border";
}

TEST_F(GlobalMapSceneTest, MarkerAndRoadColourFollowTheTripAndThePlaceLeftIsFreed) {
    const LineRenderer& line = *Parts().RoadController->WalkLineRenderer;
    const SceneObject& marker = *Parts().PlayerPoint->FollowPoint->Object();
    const auto pixelsFromMarker = [&](Vector3 point) {
        // The conversion to Vector2 drops the depth that WorldToScreen returns, so the result is a
        // plain distance in pixels.
        return Length(Vector2(marker.Position()) - Vector2(Ui().MapCamera->WorldToScreen(point)));
    };
    game->Movement().MoveToPoint(game->Place("birch_hollow"));
    // By the model, not by frames: the game's clock is corrected by the server meanwhile.
    ASSERT_TRUE(game->RunUntil([&] { return game->Movement().Position() >= 5; }));
    // Position 5 is half of this trip. The colour therefore changes at 0.5 of the line, and the
    // marker stands near point 24, the middle of a road of 49 points.
    EXPECT_NEAR(line.colorSteps.at(0), 0.5, 0.01);
    EXPECT_LT(pixelsFromMarker(line.Points().at(24)), 10);
    // The destination has a negative x, so the icon is mirrored to face the way the player goes.
    EXPECT_EQ(marker.FindChild("Marker/Icon")->LocalScale().x, -1);
    ASSERT_TRUE(game->RunUntil([&] { return !game->Movement().IsMoving(); }));
    EXPECT_FALSE(line.IsEnabled());
    EXPECT_LT(pixelsFromMarker({-8, RoadHeight, 6}), 1);

    LocationsManager& locations = *game->Manager().LocationsManager;
    // Both places are created before the trip starts. Without that, a missing birch_hollow
    // afterwards would prove nothing, as it might never have existed. The player stands there now,
    // so setting out for grey_scree is what frees it.
    locations.GetLocation("birch_hollow", 0);
    locations.GetLocation("grey_scree", 0);
    game->Movement().MoveToPoint(game->Place("grey_scree"));
    EXPECT_FALSE(locations.GlobalMap().LocationAlive("birch_hollow", 0));
    EXPECT_TRUE(locations.GlobalMap().LocationAlive("grey_scree", 0));
}

TEST_F(GlobalMapSceneTest, CameraStopsAtItsBoundsAndEveryFocusEnds) {
    CameraDrag& drag = *Ui().MapCameraDrag;
    const SceneObject& rig = *drag.Object();
    // The ground follows the finger, so a drag to the upper right sends the rig towards the lower
    // bound of both axes. A quarter of the screen plus the glide has to be enough to reach them.
    Flick(Ui().MapCamera->PixelSize() / 4.0f);
    EXPECT_EQ(rig.Position(), Vector3(drag.clampX.x, 0, drag.clampZ.x));

    // The target lies far outside the bounds and can't be reached. The focus must still end at the
    // upper bounds, or dragging would stay disabled; the rig also keeps height 0 and ignores the 3
    // asked for.
    drag.Focus({500, 3, 500});
    game->Run(1.5);
    EXPECT_EQ(rig.Position(), Vector3(drag.clampX.y, 0, drag.clampZ.y));
    Flick({10, 0});
    EXPECT_LT(rig.Position().x, drag.clampX.y - 1) << "dragging is enabled again";
}

TEST_F(GlobalMapSceneTest, EventPointsComeAndGoThroughTheirPools) {
    // The second round can only reach six points again if the first round has given its points
    // back to the pools.
    for (int round = 0; round < 2; ++round) {
        game->SpawnAllEvents(2);
        game->SpawnEvent("trader", 2);  // a second point at one place is skipped
        EXPECT_EQ(EventModelCount(), 6u);
        game->Run(3);
        EXPECT_EQ(EventModelCount(), 0u);
    }
    // Takes points until the pool has none left to hand out, so that the next spawn meets an empty
    // pool.
    while (Parts().EventPoints->Get("")) {
    }
    game->SpawnEvent("trader", 2);
    EXPECT_EQ(EventModelCount(), 0u) << "no free point";
    // The event outlives its failed spawn by up to 2 s, so this run takes the scene past its end,
    // where there is no controller to remove.
    game->Run(3);
}

TEST_F(GlobalMapSceneTest, OnlyTheFirstFreshEventIsAnnounced) {
    game->SpawnEvent("airdrop", 100);
    // Eleven seconds make the airdrop an old event by the time the other two appear. After the
    // reload its point is still on the map, but the dialog belongs to the trader.
    game->Run(11);
    game->SpawnEvent("bike", 100);
    game->SpawnEvent("trader", 20);
    game->ReloadMap();
    // Held by reference, so the check after the last run sees the current list and not the one
    // from just after the reload.
    const auto& open = game->Manager().ModelView.DialogsModel.CurrentOverlayDialogs;
    ASSERT_EQ(open.size(), 1u);
    EXPECT_EQ(open[0]->Object()->Name(), "TraderNotify");
    EXPECT_EQ(EventModelCount(), 3u);
    // The trader was given 20 s and the other two 100 s, so just the announced event ends during
    // this run.
    game->Run(21);
    EXPECT_EQ(open.size(), 0u) << "the Pedlar has moved on";
}

TEST_F(GlobalMapSceneTest, EventPlaceShowsWhatIsLeftOfIt) {
    game->SpawnEvent("crashed_car", 100);
    GoToDialog& dialog = *MapOverlayDialogs(game->Manager()).GoToDialog;
    // The dialog is filled again before each count, since its rows show the state at the time of
    // SetValues. It is never opened here, which is why inactive images are searched too; a pip
    // counts when its image is enabled.
    const auto pips = [&](const Handle<SceneObject>& row) {
        dialog.SetValues(game->Movement(), game->Place("crashed_car"));
        return std::ranges::count_if(row->FindAllBelow<Image>(Inactive::Include), &Image::IsEnabled);
    };
    const LocationStatsContainer& rows =
        dialog.Object()->FindBelow<LocationStatsController>(Inactive::Include)->Container;
    const auto place = game->Manager().LocationsManager->GetLocation("crashed_car", 0);
    EXPECT_EQ(pips(rows.Threat), 2);
    // Threat depends on living bandits and loot on filled cells, so the two rows fall to zero
    // separately: with the bandits dead the loot still shows one pip.
    for (CharacterModel* bandit : place->Characters().Items()) bandit->Stats()["health"].SetAmount(0);
    EXPECT_EQ(pips(rows.Threat), 0);
    EXPECT_EQ(pips(rows.Loot), 1);
    for (LootObjectModel* sack : place->LootObjects().Items()) sack->Inventories().ClearCells();
    EXPECT_EQ(pips(rows.Loot), 0);
}

TEST_F(GlobalMapSceneTest, PlaceOfAnEndedEventCannotBeEnteredAndIsKeptForWhoeverIsInside) {
    game->Movement().SetLocation(game->Place("bike"), 0, "");
    // The player was put at the bike's place without any such event being spawned. The reload
    // builds the scene from that state, which must not offer the way in.
    game->ReloadMap();
    EXPECT_FALSE(FindVisible(game->GetWorld(), "GoIn"));

    LocationsManager& places = *game->Manager().LocationsManager;
    const auto endEvent = [&] {
        GlobalMapEvent& event = game->Movement().Events()["bike"];
        // Raised by hand, so the place can be tested against the end of an event without spawning
        // one and waiting for it.
        event.Ended.Raise(event, &game->Place("bike"));
    };
    places.SetAsCurrent(places.GetLocation("bike", 0));
    endEvent();
    EXPECT_TRUE(places.GlobalMap().LocationAlive("bike", 0));
    // Nobody is inside from here on, so the same signal that spared the place before now removes
    // it.
    places.SetAsCurrent(nullptr);
    endEvent();
    EXPECT_FALSE(places.GlobalMap().LocationAlive("bike", 0));
}

TEST_F(GlobalMapSceneTest, SteadingIsHarmlessUntilItsNewGarrisonComes) {
    const GlobalMapLocationDescription& steading = game->Place("Enemy_Base_01_9");
    IResource& returnTime = Player::Current().Resources()["wattle_garrison_ts"];
    // The garrison returns in 600 s, long after the 52 s trip, so for now only living guards keep
    // the steading from counting as cleared.
    returnTime.SetAmount(game->Manager().TsNow().Now() + 600);
    const auto place = game->Manager().LocationsManager->GetLocation(steading.Id(), 0);
    EXPECT_FALSE(IsCleared(game->Manager(), steading));
    for (CharacterModel* guard : place->Characters().Items()) guard->Stats()["health"].SetAmount(0);
    EXPECT_TRUE(IsCleared(game->Manager(), steading));
    // What matters is the garrison at the time of arrival: 20 s is less than the 52 s on the way,
    // so new guards would be there first, although the old ones are dead.
    returnTime.SetAmount(game->Manager().TsNow().Now() + 20);
    EXPECT_FALSE(IsCleared(game->Manager(), steading)) << "the way there takes 52 s";

    EXPECT_FALSE(IsLooted(game->Manager(), steading));
    // The loot here lies in furniture from the builder model and not in loot objects. The cast to
    // a reference throws if a piece listed as a container is of another type, which fails the test
    // instead of skipping a chest.
    for (IFurnitureBuilding* chest : place->BuilderModel().Furnitures().Get("container"))
        dynamic_cast<ContainerFurnitureBuilding&>(*chest).Inventories().ClearCells();
    EXPECT_TRUE(IsLooted(game->Manager(), steading));
}

TEST_F(GlobalMapSceneTest, MarkerShowsHowThePlayerTravels) {
    const Image& icon = *Parts().PlayerPoint->Object()->FindChild("Marker/Icon")->Find<Image>();
    const auto shows = [&](const std::string& name) {
        // Relies on Sprite::Get giving the same sprite for the same name, since sprites are
        // compared and not their names.
        return icon.GetSprite() == Sprite::Get("GlobalMap/" + name);
    };
    auto& bike = *Player::Current().Transport().Get<TransportModel>("motorcycle");
    EXPECT_TRUE(shows("stand"));
    // One unit of fuel lasts 2 s, so the run of 3 s below outlasts the ride but not the trip: the
    // player goes on by foot and can still be boosted to a run.
    bike.Fuel().SetAmount(1);
    game->Movement().MoveToPoint(game->Place("grey_scree"));
    game->Movement().Ride(bike);
    EXPECT_TRUE(shows("ride"));
    game->Run(3);  // the tank is empty after 2 s
    EXPECT_TRUE(shows("walk"));
    game->Movement().BoostMovement();
    EXPECT_TRUE(shows("run"));
    game->RunUntil([&] { return !game->Movement().IsMoving(); });
    EXPECT_TRUE(shows("stand"));
}

TEST_F(GlobalMapSceneTest, EdgeArrowsDoNotOverlap) {
    game->SpawnAllEvents(100);
    Ui().MapCameraDrag->Focus(MapToWorld(game->Place("rook_keep").Position()));
    game->Run(1);
    const auto arrows = game->GetWorld().All<MapFollowPointer>();
    ASSERT_EQ(arrows.size(), 7u);
    const SceneObject& canvas = *Ui().UiPointsCanvas->Object();
    // Measured in the canvas's own units, so the minimum gap of 80 does not depend on the size of
    // the window.
    const auto place = [&](auto* arrow) {
        return canvas.ToLocal(arrow->Container.IconTransform->Position());
    };
    for (size_t i = 0; i < arrows.size(); ++i) {
        // Compares an arrow only with those before it, so a pair is checked once and no arrow is
        // held against itself: 7 arrows give 21 pairs.
        for (size_t k = 0; k < i; ++k) EXPECT_GT(Distance(place(arrows[i]), place(arrows[k])), 80);
    }
}

TEST_F(GlobalMapSceneTest, EdgeArrowLeavesThePlayersMarkerClear) {
    game->SpawnEvent("airdrop", 100);
    Ui().MapCameraDrag->Focus({-3, 0, 8});  // the crate lies behind home, where the player stands
    game->Run(1);
    // Calling value() throws if the object isn't visible, so a missing arrow or button fails the
    // test and can't pass as "no overlap".
    const Rect enter = FindVisible(game->GetWorld(), "GoIn").value().rect;
    const Rect arrow = FindVisible(game->GetWorld(), "EventPointer/Arrow").value().rect;
    // Rectangles overlap only if they do so on both axes, so a gap on one axis is enough. Touching
    // edges count as clear: a button from 100 to 150 and an arrow starting at 150 fail the strict
    // comparison.
    EXPECT_FALSE(enter.x < arrow.x + arrow.width && arrow.x < enter.x + enter.width &&
                 enter.y < arrow.y + arrow.height && arrow.y < enter.y + enter.height);
}

TEST_F(GlobalMapSceneTest, EdgeArrowsLeaveThePlacesOnTheMapClear) {
    game->SpawnAllEvents(100);
    Ui().MapCameraDrag->Focus({-20, 0, -8});  // an arrow would cover a place at the border
    game->Run(1);
    const SceneObject& canvas = *Ui().UiPointsCanvas->Object();
    const auto places = canvas.FindAbove<MapLabelsController>()->Landmarks(canvas);
    // Guards the loop below, which would pass without checking anything if no landmarks were
    // found.
    ASSERT_GT(places.size(), 6u);
    for (const MapFollowPointer* arrow : game->GetWorld().All<MapFollowPointer>()) {
        // Arrows whose target needs no pointer stay in the world with the icon off, and their
        // position says nothing.
        if (!arrow->PointerIcon->IsEnabled()) continue;
        const Vector2 icon(canvas.ToLocal(arrow->Container.IconTransform->Position()));
        for (const Rect& place : places) EXPECT_FALSE(place.Contains(icon)) << icon.x << ", " << icon.y;
    }
}

TEST_F(GlobalMapSceneTest, RaidersNameStaysOnTheScreenWithTheirMarker) {
    auto& raid = *Player::Current().HomeAssaults().Get<HomeAssaultModel>("0");
    // Activated anew until the raid sets out from the one place that the camera position below is
    // meant for.
    do raid.Activate();
    while (raid.OutLocationId() != "Enemy_Base_01_10");
    Ui().MapCameraDrag->Focus({-16, 0, 13.5f});
    game->Run(1);
    const Rect marker = FindVisible(game->GetWorld(), "Raiders/Marching").value().rect;
    const Rect name = FindVisible(game->GetWorld(), "Raiders/Plate").value().rect;
    const float top = Ui().MapCamera->PixelSize().y;
    // These two make sure that the case is the awkward one: the marker fits on the screen, but a
    // plate above it would not. On a screen 1000 high, a marker ending at 980 and a plate of 40
    // would reach 1020. The plate must then stand wholly to one side.
    ASSERT_LT(marker.y + marker.height, top);
    ASSERT_GT(marker.y + marker.height + name.height, top) << "no room above";
    EXPECT_TRUE(name.x > marker.x + marker.width || name.x + name.width < marker.x);
}

TEST_F(GlobalMapSceneTest, MovedPlateTakesItsTapAreaAlong) {
    Ui().MapCameraDrag->Focus({-1, 0, -5});
    GlobalMapLocationPointContainer& point = *Parts().LocationPoints->Get("poachers_wood");
    point.SetLock("map_locked_level_6");  // a second line below the name
    game->Run(1);
    const auto corners = point.Marker->Find<RectTransform>()->WorldCorners();
    // Corners 0 and 2 are opposite each other, so their mean is the middle of the plate.
    const Vector2 center = (corners[0] + corners[2]) / 2.0f;
    const Vector3 sign = Ui().MapCamera->WorldToScreen(point.RootTransform->FindChild("Sign")->Position());
    // The test means something only if the plate has really been pushed away from its sign, here
    // by more than 20 pixels to the right.
    ASSERT_GT(center.x - sign.x, 20) << "the energy bar covers its own place";
    // Taps four fifths of the way from the middle to a corner, so the tap area has to cover the
    // moved plate close to its edge and not just around its centre.
    const Vector2 name = center + (Vector2(corners[1]) - center) * 0.8f;
    Input& input = *game->GetWorld().Single<Pointers>().GetInput();
    input.Press(0, name);
    game->Step();
    input.Release(0, name);
    game->Run(1);
    EXPECT_TRUE(MapOverlayDialogs(game->Manager()).GoToDialog->IsShow());
}

TEST_F(GlobalMapSceneTest, WandererPausesOnItsCircleAtItsOwnHeight) {
    SceneObject& deer = game->MakeFromText(R"({"name": "Deer", "position": [5, 2, 5],
        "GlobalMapHuntingBehaviour": {"target": ".", "radius": 3, "duration": 1}})");
    Vector3 last = deer.Position();
    // A move and a pause take 1 s each, so stops at 1.5, 3.5 and 5.5 s fall into three different
    // pauses.
    for (const double seconds : {1.5, 2.0, 2.0}) {  // into the middle of each pause
        game->Run(seconds);
        EXPECT_NEAR(Distance(deer.Position(), Vector3(5, 2, 5)), 3, 1e-4);
        EXPECT_EQ(deer.Position().y, 2);
        // The exchange hands back the previous pause's position and stores the current one, so the
        // deer must have moved since the last round, and last is ready for the check after Stop.
        EXPECT_NE(deer.Position(), std::exchange(last, deer.Position()));
    }
    deer.Find<GlobalMapHuntingBehaviour>()->Stop();
    game->Run(2);
    EXPECT_EQ(deer.Position(), last);
}

TEST_F(GlobalMapSceneTest, CanvasPointerMovesTheCameraAtItsHeight) {
    SceneObject& arrow =
        game->MakeFromText(R"({"name": "Arrow", "RectTransform": {}, "Image": {}, "Button": {},
        "MapFollowUiPointer": {"rootTransform": ".", "pointerTransform": ".", "pointerIcon": ".",
            "borderRect": ".", "button": ".", "icon": ".", "iconTransform": "."}})",
                           Ui().UiPointsCanvas->Object());
    SceneObject& camera = game->MakeFromText(R"({"name": "Camera", "position": [0, 7, 0]})");
    SceneObject& target = game->MakeFromText(R"({"name": "Target", "position": [30, 1, 40]})");
    auto& pointer = *arrow.Find<MapFollowUiPointer>();
    pointer.Init(*Ui().UiPointsCanvas);
    // The pointer is given the drag as well as the camera, because dragging has to rest during the
    // flight and come back afterwards.
    pointer.Setup(&camera, Ui().MapCameraDrag.Get());
    pointer.Follow(&target, false);
    pointer.Container.Button->Clicked.Raise();
    // From (0, 0) to (30, 40) on the ground is 50 units. A quarter of a second at 100 units a
    // second covers 25, half of the way, so z is near 20. The next half second is more than the
    // rest needs, and the camera ends at its own height of 7, not at the target's 1.
    game->Run(0.25);
    EXPECT_NEAR(camera.Position().z, 20, 2) << "100 units a second";
    game->Run(0.5);
    EXPECT_EQ(camera.Position(), Vector3(30, 7, 40));
    Flick({10, 0});
    EXPECT_LT(Ui().CameraSystemTransform->Position().x, -1) << "dragging is enabled again";
}

TEST_F(GlobalMapSceneTest, OilPumpOpensTheTravelDialogButStartsNoTrip) {
    // The shipped map has none: a copy of a place that can be walked to gets the view of one.
    const References& design = game->Manager().References();
    const auto child = [](const NodePtr& node, const char* key) {
        return RawNodeExtension::GetNode(node, key);
    };
    // The description comes from birch_hollow's node but carries the id "pump", under which the
    // view added below is found.
    const GlobalMapLocationDescription pump(
        "pump", child(child(child(design.GetNode("global_maps"), "0"), "locations"), "birch_hollow"));
    game->AddToDesign(design.GlobalMapsView()["0"].Locations(), "pump",
                      R"({"oilpump": true, "name": "map_home"})");
    SceneObject& list =
        game->MakeFromText(R"({"name": "List", "GlobalMapEnemyPointsContainer": {}, "children": [
        {"name": "Point", "Image": {}, "Button": {}, "FollowPoint": {},
         "GlobalMapEnemyPointContainer": {"root": ".", "button": ".", "followPoint": ".", "icon": "."}}]})",
                           Ui().UiPointsCanvas->Object());
    GlobalMapEnemyPointContainer& view = *list.Find<GlobalMapEnemyPointsContainer>()->Get("");
    GlobalMapPointController point(game->Manager(), *game->Map().GlobalMapUiController, pump, view);
    // Has to come before the clicks, as the controller connects the button to the dialog here;
    // Detach ends that once the choices are done.
    point.Attach();

    GoToDialog& dialog = *MapOverlayDialogs(game->Manager()).GoToDialog;
    for (const char* choice : {"Walk", "Run"}) {
        view.Button->Clicked.Raise();
        game->Run(1);
        ASSERT_TRUE(dialog.IsShow());
        FindVisible(game->GetWorld(), choice).value().object->Find<Button>()->Clicked.Raise();
        game->Run(1);
        EXPECT_FALSE(dialog.IsShow());
        // The real birch_hollow can be walked to, so a player who stays put after either choice is
        // held back by the pump's view and not by the place.
        EXPECT_FALSE(game->Movement().IsMoving());
    }
    point.Detach();
}

TEST_F(GlobalMapSceneTest, UndrivenContainersResolveTheirParts) {
    SceneObject& mock = game->MakeFromText(R"({"name": "Mock", "Label": {}, "Button": {},
        "GlobalMapMockPointContainer": {"root": ".", "timerLabel": ".", "nameLabel": ".", "button": "."},
        "GlobalMapEventPoints": {"events": [{"id": "fair", "root": "."}]}})");
    // A dot in the text stands for the object itself, so root resolves to mock, and the same
    // object also serves as label and button.
    const GlobalMapEventContainer& event = mock.Find<GlobalMapEventPoints>()->Events.at(0);
    EXPECT_EQ(event.Id, "fair");
    EXPECT_EQ(event.RootTransform.Get(), &mock);
    // Switching the timer off disables just the label, while SetActive below switches off the
    // whole object.
    mock.Find<GlobalMapMockPointContainer>()->SetTimerActive(false);
    EXPECT_FALSE(mock.Find<Label>()->IsEnabled());
    mock.Find<GlobalMapMockPointContainer>()->SetActive(false);
    EXPECT_FALSE(mock.IsActive());
}

TEST(EnergyControllerTest, CountdownPadsAndDoesNotWrapIntoHours) {
    // 247 s are 4 * 60 + 7, with both parts padded to two digits. 3725 s are 62 * 60 + 5, and the
    // minutes run on past 59 because there is no field for hours.
    EXPECT_EQ(EnergyController::FormatedTime(247), "04:07");
    EXPECT_EQ(EnergyController::FormatedTime(3725), "62:05");
}

}  // namespace
}  // namespace game
