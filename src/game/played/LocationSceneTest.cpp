/*
 * Plays whole location scenes without a person at the controls and checks what the models, views,
 * pools and dialogs then hold. Each test starts a game with Play, brings it into a situation by
 * spawning, striking or queuing actions, and lets time pass with Step, Run or RunUntil. Battle and
 * Hero look up their objects at each call, which matters because entering again after a death
 * makes a new hero. Some tests change shared data, such as the language or the reference tables,
 * before the scene that reads it is built or while it runs.
 */
#include "actors/actions/attacks/Damage.h"
#include "actors/actions/attacks/IWeaponAttackAction.h"
#include "actors/actions/movement/MoveAction.h"
#include "actors/actions/tasks/TimedActions.h"
#include "app/AudioViews.h"
#include "app/DayNightTimeManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/ModalDialogController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "app/dialogs/settings/SettingsDialog.h"
#include "app/hud/NotifyHudType.h"
#include "app/hud/StandingNotice.h"
#include "app/save/LocationsManager.h"
#include "battle/BattleUiControllerBase.h"
#include "battle/SpawnSlots.h"
#include "battle/actions/CircleAreaFieldController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/arrows/ArrowController.h"
#include "battle/targeting/CharacterMarkers.h"
#include "battle/vehicles/LocationVehicles.h"
#include "battle/vehicles/TransportController.h"
#include "design/RawNodeExtension.h"
#include "design/References.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "location/model/LocationDescription.h"
#include "location/model/LocationViewDescription.h"
#include "location/scene/LocationController.h"
#include "location/scene/objects/LootChestProgressBarController.h"
#include "platform/audio/Audio.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/LiveHeap.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/render/scene/Drawable.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/Picture.h"
#include "tests/support/PlayedGame.h"
#include "transport/PaintPatternModel.h"
#include "transport/TransportModel.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct LocationSceneTest : testing::Test {
    LocationSceneTest() { test::DrawingWindow(); }
    // The setup is pasted into the JSON as it stands, so it must be a complete object. A second
    // call would destroy the running game before it builds the next. Battle, Hero and the helpers
    // below read the optional unchecked, so Play comes first.
    void Play(const std::string& setup = "{}") { game.emplace(R"({ "setup": )" + setup + "}"); }
    BattleController& Battle() { return game->Battle(); }
    CharacterModel& Hero() { return Battle().Character(); }

    // Init runs before the action joins the queue. The call returns at once; FinishActions waits
    // for the outcome.
    template <class Action, class... Args>
    void Do(Args&&... args) {
        auto action = MakeOwned<Action>(Hero(), std::forward<Args>(args)...);
        action->Init();
        Hero().Actions().Add(std::move(action));
    }
    // Waits until the hero's whole queue is empty, not just the last action. A failed ASSERT
    // leaves this helper alone, and the calling test goes on.
    void FinishActions() {
        ASSERT_TRUE(game->RunUntil([&] { return Hero().Actions().IsEmpty(); }));
    }
    void Walk(Vector3 direction, float seconds) {
        Do<MoveAction>(direction, Heading(direction), 1.0f, seconds);
        FinishActions();
    }
    // Settles the death right after the damage, so that tests can check its effects without
    // running a frame. 1000 damage serves as a sure kill, 1 as a mere hit.
    static void Strike(CharacterModel& target, CharacterModel& attacker, int damage) {
        DealDamage(target, damage, attacker, attacker.Position(), attacker.Weapon(), 0);
        SettleDeath(target, nullptr);
    }
    // Items that went back to their pool still exist in the world, so counting objects is not
    // enough: only the initialised ones are in use.
    template <class T>
    int CountInUse() {
        return static_cast<int>(
            std::ranges::count_if(game->GetWorld().All<T>(), &PoolItemController::IsInited));
    }
    std::vector<std::string> OpenDialogs() {
        std::vector<std::string> names;
        for (const auto& dialog : game->Manager().ModelView.DialogsModel.CurrentOverlayDialogs) {
            names.push_back(dialog->Object()->Name());
        }
        return names;
    }

    std::optional<PlayedGame> game;
};

// Counts the given objects and all their descendants. One root with two childless children gives 1
// + 2 = 3, and an empty list ends the recursion with 0.
size_t CountObjects(const std::vector<SceneObject*>& objects) {
    size_t count = objects.size();
    for (const SceneObject* object : objects) count += CountObjects(object->Children());
    return count;
}

TEST_F(LocationSceneTest, KilledWolfTurnsFromEnemyTargetIntoUseTargetUntilLooted) {
    Play(R"({ "equip": ["club"] })");
    CharacterController& wolf = game->Spawn("wolf", {4, 0, 0});
    const auto& enemies = Battle().PlayerView().EnemyTargetChecker();
    const auto& usables = Battle().PlayerView().UseTargetChecker();
    // The wolf has to bite first. This shows that the fight is on before the markers are checked,
    // while the wolf itself is unhurt and its health bar still full.
    ASSERT_TRUE(game->RunUntil([&] { return Hero().Stats()["health"].Amount() < 100; }));
    EXPECT_EQ(enemies.CurrentTarget(), wolf.CharacterContainer->EnemyMarckController.Get());
    EXPECT_TRUE(game->GetWorld().Find("EnemyTargetMarker"));
    EXPECT_EQ(FindVisible(game->GetWorld(), "EnemyHealth/Front").value().object->Find<Image>()->FillAmount(),
              1);
    EXPECT_EQ(usables.CurrentTarget(), nullptr);

    // The attacks go through the real action, one finished before the next begins. Ten blows are
    // the limit, so a wolf that cannot be killed fails the checks below instead of hanging the
    // test.
    for (int blow = 0; blow < 10 && !wolf.IsDead(); ++blow) {
        Hero().Actions().Add(MakeAttack(Hero(), Player::Current(), Battle().Location(), &wolf.Model()));
        FinishActions();
    }
    EXPECT_EQ(enemies.CurrentTarget(), nullptr);
    EXPECT_FALSE(game->GetWorld().Find("EnemyTargetMarker"));
    EXPECT_EQ(usables.CurrentTarget(), wolf.CharacterContainer->UseMarckController.Get());

    // An empty body offers nothing to take, and one frame later it is no longer a target.
    wolf.Model().Inventories().ClearCells();
    game->Step();
    EXPECT_EQ(usables.CurrentTarget(), nullptr);
}

// Each round puts a speech bubble, an open dialog and an enemy marker on the screen, so that the
// death has something of each kind to clear away. The corpse count stays at 1 after the second
// death too, so corpses do not pile up from visit to visit.
TEST_F(LocationSceneTest, DeathLeavesOneCorpseAndTheSecondOneBringsAGift) {
    Play();
    const auto countCorpses = [&] {
        return std::ranges::count_if(Battle().Characters(),
                                     [](const auto& view) { return view->CheckUse(); });
    };
    for (int death = 1; death <= 2; ++death) {
        EXPECT_THAT(OpenDialogs(), testing::IsEmpty());
        CharacterController& wolf = game->Spawn("wolf", {1, 0, 0});
        auto& ui = *Battle().BattleUiController;
        ui.Speech(*Battle().PlayerView().Object(), NotifyHudType::Neutral, NotifyHudPriority::Low, "Ow", 9);
        ui.Container.OverlayDialogsController->SettingsDialog->Show();
        ASSERT_TRUE(game->RunUntil([&] { return game->GetWorld().Find("EnemyTargetMarker"); }));
        Strike(Hero(), wolf.Model(), 1000);
        game->Run(1);
        EXPECT_TRUE(Battle().PlayerView().IsDead());
        EXPECT_THAT(OpenDialogs(), testing::IsEmpty()) << "they would cover the death screen";
        EXPECT_FALSE(game->GetWorld().Find("EnemyTargetMarker"));
        EXPECT_FALSE(FindVisible(game->GetWorld(), "SpeechHud"));
        // The killer is taken out before the return, or it would be waiting next to the revived
        // player.
        Battle().CharacterLeaveLocation(wolf.Model());
        game->Reenter();
        EXPECT_FALSE(Hero().IsDead());
        EXPECT_EQ(countCorpses(), 1);
    }
    EXPECT_THAT(OpenDialogs(), testing::ElementsAre("GoToShopGiftWeapon"));
}

TEST_F(LocationSceneTest, FirstWalkOffTheEdgeIsRefusedUntilThePlayerHasSteppedBack) {
    Play();
    const LocationDescription& location = Battle().Location().Description();
    // With an edge at 40 and a leave border of 5, the player's line is at 45, while others leave
    // at 40 + 3 * 5 = 55. The deer at 46 therefore stays, and at exactly 55 it is gone.
    const float edge = location.MaxBorderX(), line = edge + location.LeaveBorder();

    // A handle turns false once its object is destroyed, which a plain reference could not tell.
    const Handle<CharacterController> deer = &game->Spawn("deer", {3, 0, 0});
    const int count = Battle().Location().Characters().Count();
    deer->Model().SetPosition({line + 1, 0, 0}, true);
    ASSERT_TRUE(deer);  // others have three times the margin
    deer->Model().SetPosition({edge + 3 * location.LeaveBorder(), 0, 0}, true);
    EXPECT_FALSE(deer);
    EXPECT_EQ(Battle().Location().Characters().Count(), count - 1);

    Hero().SetPosition({line - 0.5f, 0, 0}, true);
    Walk({1, 0, 0}, 0.5f);
    EXPECT_THAT(OpenDialogs(), testing::ElementsAre("BuilderTutorial"));
    // Stepping back for 0.4 s after 0.5 s outwards brings the hero below the line, but that does
    // not yet count as a return: the next walk out still starts no switch.
    Walk({-1, 0, 0}, 0.4f);
    ASSERT_LT(Hero().Position().x, line);
    Walk({1, 0, 0}, 0.5f);
    EXPECT_FALSE(game->Manager().GameSceneManager->IsSwitching());
    EXPECT_LT(Distance(game->GetWorld().Find("PlayerLight")->Position(), Hero().Position()), 2.5f);

    // Now the hero has been inside the edge itself, so reaching the line leaves the location.
    Hero().SetPosition({edge - 1, 0, 0}, true);
    Hero().SetPosition({line, 0, 0}, true);
    EXPECT_TRUE(game->Manager().GameSceneManager->IsSwitching());
}

// The delay draws out the loading with a wolf right beside the hero. The last check matters as
// much as the one before it: it proves that the wolf does attack once it can, so the full health
// was not due to a missing enemy.
TEST_F(LocationSceneTest, NobodyAttacksBehindTheLoadingScreen) {
    Play();
    game->Spawn("wolf", {1, 0, 0}).Model().InitPosition();
    Battle().DetachBattleSystems();
    game->Manager().GameSceneManager->SwitchLevel("location", {{"delay", 15}});
    ASSERT_TRUE(game->RunUntil([&] { return !game->Manager().GameSceneManager->IsSwitching(); }, 30));
    EXPECT_EQ(Hero().Stats()["health"].Amount(), 100);
    EXPECT_TRUE(game->RunUntil([&] { return Hero().Stats()["health"].Amount() < 100; }));
}

TEST_F(LocationSceneTest, ArrivesOutOfSightOrAsFarOffAsPossible) {
    Play(R"({ "place": "rook_keep", "level": 12 })");
    const LocationController& location = *Battle().LocationController;
    // The slot depends on this number, so forty values are tried instead of trusting a single
    // choice.
    for (int ts = 0; ts < 40; ++ts) {
        const std::vector<LocationSlot> sides = location.GetSideEntranceSlots();
        const auto arrive = [&](const std::vector<Vector3>& guards) {
            return GetEnterSlot(location, "", ts, guards).Position;
        };
        EXPECT_NE(arrive({sides[0].Position, sides[2].Position}), sides[0].Position);
        // Here a guard is near every side. Three stand exactly on their slots, at distance 0, and
        // the one at side 1 is 5 away, which makes side 1 the farthest off.
        EXPECT_EQ(arrive({sides[0].Position, sides[1].Position + Vector3(0, 0, 5), sides[2].Position,
                          sides[3].Position}),
                  sides[1].Position);
    }
}

TEST_F(LocationSceneTest, ReturnsFarFromTheGuardsThatFollowedToTheEdge) {
    Play(R"({ "place": "rook_keep", "level": 12 })");
    for (int visit = 0; visit < 6; ++visit) {
        const Vector3 edge = Hero().Position();
        // Every character is moved to where the hero stands, and InitPosition follows the move for
        // each. Six visits repeat this from whichever entrance the last one chose.
        for (CharacterModel* guard : Battle().Location().Characters().Items()) {
            guard->SetPosition(edge, true);
            guard->InitPosition();
        }
        game->Reenter();
        EXPECT_GT(Distance(Hero().Position(), edge), 16);
    }
}

TEST_F(LocationSceneTest, FightersAreShownApartWhileTheirModelsStayInRange) {
    Play(R"({ "equip": ["mail_coat"] })");
    std::vector<CharacterController*> wolves;
    // The three models stand only 0.1 apart, so their bodies would overlap if they were drawn
    // where the models are.
    for (float z : {-0.1f, 0.0f, 0.1f}) wolves.push_back(&game->Spawn("wolf", {3, 0, z}));
    game->Run(5);
    const auto shown = [](const CharacterController& view) {
        return view.CharacterContainer->BodyTransform().Position();
    };
    for (const CharacterController* wolf : wolves) {
        // The body may be shown up to 0.95 from its model. Within that limit it keeps 1.1 from the
        // player and 0.8 from the other wolves.
        EXPECT_LE(Distance(shown(*wolf), wolf->Model().Position()), 0.95f);
        EXPECT_GE(Distance(shown(*wolf), shown(Battle().PlayerView())), 1.1f);
        for (const CharacterController* other : wolves) {
            if (other != wolf) EXPECT_GE(Distance(shown(*wolf), shown(*other)), 0.8f);
        }
    }
}

TEST_F(LocationSceneTest, HitsOnThePlayerCalmOnlyAHostileTrader) {
    Play();
    CharacterModel& trader = game->Spawn("trader", {2, 0, 0}).Model();
    Strike(Hero(), trader, 1);
    EXPECT_EQ(trader.AggressionLevel(), 0);

    // Four hits by the hero raise the aggression from 0 to 4. The check in the next loop comes
    // before each strike, so the trader's first two hits leave it at 4 and the third brings it
    // down to 3. The single hit at the start, from a peaceful trader, changed nothing.
    for (int hit = 0; hit < 4; ++hit) Strike(trader, Hero(), 1);
    for (int hit = 0; hit < 3; ++hit) {
        EXPECT_EQ(trader.AggressionLevel(), 4);
        Strike(Hero(), trader, 1);
    }
    EXPECT_EQ(trader.AggressionLevel(), 3);
}

TEST_F(LocationSceneTest, ActionViewsReturnWhatTheyTookFromThePools) {
    Play(R"({ "equip": ["bow"] })");
    for (const char* avatar : {"wight", "boar", "firethrower"}) {
        SCOPED_TRACE(avatar);
        CharacterModel& attacker = game->Spawn(avatar, {2, 0, 0}).Model();
        // The area must be in use before the attacker dies, or the zero after the strike would
        // prove nothing. No frame runs in between: the death itself has to give the area back.
        ASSERT_TRUE(game->RunUntil([&] { return CountInUse<CircleAreaFieldController>() > 0; }));
        Strike(attacker, Hero(), 1000);
        EXPECT_EQ(CountInUse<CircleAreaFieldController>(), 0);
    }

    // While this state is active the shot is held, so after 0.2 s the arrow is still part of the
    // action. Clearing the queue then has to return it.
    Hero().States().Activate("attack_pressed");
    Hero().Actions().Add(
        MakeAttack(Hero(), Player::Current(), Battle().Location(), &game->Spawn("deer", {4, 0, 0}).Model()));
    game->Run(0.2);
    EXPECT_EQ(CountInUse<ArrowController>(), 1);
    Hero().Actions().Clear();
    EXPECT_EQ(CountInUse<ArrowController>(), 0);

    // Two timed actions are queued, yet a single progress bar is in use after 10 s. Clearing the
    // queue cuts the work short and must free that bar as well.
    Do<CleanlinessAction>();
    Do<DefecateAction>();
    game->Run(10);
    EXPECT_EQ(CountInUse<LootChestProgressBarController>(), 1);
    Hero().Actions().Clear();
    EXPECT_EQ(CountInUse<LootChestProgressBarController>(), 0);
}

// An animal turns into a ragdoll at once, which completes the arrow in the middle of its hit.
TEST_F(LocationSceneTest, LethalArrowStaysInTheBodyAndReturnsToItsPool) {
    Play(R"({ "equip": ["bow"] })");
    CharacterController& wolf = game->Spawn("wolf", {9, 0, 0});
    // With one point of health left, the arrow is sure to kill.
    wolf.Model().Stats()["health"].SetAmount(1);
    Hero().States().Activate("attack_pressed");
    Hero().Actions().Add(MakeAttack(Hero(), Player::Current(), Battle().Location(), &wolf.Model()));
    game->Run(1);
    ASSERT_EQ(CountInUse<ArrowController>(), 1);
    const auto arrows = game->GetWorld().All<ArrowController>();
    // The count checked above guarantees a match, so the iterator may be dereferenced. The
    // reference stays usable after the arrow returns to its pool, because the pool keeps the
    // object.
    const ArrowController& arrow = **std::ranges::find_if(arrows, &ArrowController::IsInited);
    // Letting go of the attack releases the arrow.
    Hero().States().Deactivate("attack_pressed");
    ASSERT_TRUE(game->RunUntil([&] { return wolf.IsDead(); }, 2));
    game->Run(2);
    EXPECT_FALSE(arrow.IsInited());
    // The arrow is already out of use here, but its tip must still be where it struck, within 0.1
    // of some limb of the ragdoll.
    const Vector3 tip = arrow.Container.CollisionDetector->Position();
    EXPECT_TRUE(std::ranges::any_of(wolf.AnimatorController().Ragdoll, [&](const auto& limb) {
        return Distance(limb->Object()->Position(), tip) < 0.1f;
    }));
}

TEST_F(LocationSceneTest, MovingInAFrameOfNoDurationKeepsThePositionFinite) {
    Play();
    // A time scale of 0 gives a frame without duration, and a speed worked out as distance over
    // time would be infinite or not a number. Such a value would spread into the position, and
    // since comparisons with NaN are false, the distance check at the end would fail.
    game->GetWorld().SetTimeScale(0);
    game->Step();
    const Vector3 goal = Hero().Position() + Vector3(1, 0, 0);
    Hero().SetPosition(goal, true);
    game->GetWorld().SetTimeScale(1);
    game->Run(0.1);
    EXPECT_LT(Distance(Battle().PlayerView().Object()->Position(), goal), 0.1f);
}

TEST_F(LocationSceneTest, OneAmbientSoundServesDayAndNightAndNoneIsSilence) {
    Play();
    // Ambience is recognised by its traits and not by name: a source that is playing, does not
    // loop and has a clip longer than 5 s.
    const auto playsAmbience = [&] {
        return std::ranges::any_of(game->GetWorld().All<AudioSource>(), [](const AudioSource* source) {
            return source->IsPlaying() && !source->IsLooping() && source->Clip()->Length() > 5;
        });
    };
    // The list belongs to the game's shared reference data, which is read-only elsewhere, hence
    // the cast. Reenter then builds a scene that uses the new list.
    auto& sounds = const_cast<std::vector<std::string>&>(
        game->Manager().References().LocationsView()["home"].AmbientSounds());
    sounds = std::vector<std::string>{"ambient_wind"};
    game->Reenter();
    game->Manager().DayNightTimeManager->OnChangeDay.Raise(false);
    // Running for the whole length of the clip means that the first playing is over, so a sound
    // heard now has been started again.
    game->Run(game->Manager().References().AudioViews()["ambient_wind"].Length());
    EXPECT_TRUE(playsAmbience());

    game->Manager().GameSceneManager->SwitchLevel("location");
    // The list is emptied between the two scenes, after the old battle is gone and before the new
    // one is built.
    ASSERT_TRUE(game->RunUntil([&] { return !game->FindBattle(); }));
    sounds.clear();
    game->RunUntil([&] { return !game->Manager().GameSceneManager->IsSwitching(); });
    EXPECT_FALSE(playsAmbience());
}

TEST_F(LocationSceneTest, SneakButtonDoesNothingForACharacterWithoutAStealthState) {
    Play();
    // The node is changed before the hero dies, because the new character made on return is the
    // one that takes its states from it. The new list has no stealth state, which the ASSERT below
    // confirms.
    RawNodeExtension::GetNode(game->Manager().References().GetNode("characters"), "default")
        ->Set("states", ParseJson(R"(["auto", "attack_pressed", "has_target", "heavyload", "torchlight"])"));
    Strike(Hero(), game->Spawn("deer", {4, 0, 0}).Model(), 1000);
    game->Reenter();  // revives the player as a new character
    ASSERT_EQ(Battle().PlayerView().StealthState(), nullptr);

    game->Run(1);
    Input& input = *game->GetWorld().Single<Pointers>().GetInput();
    const Vector2 button = FindVisible(game->GetWorld(), "Sneak").value().rect.Center();
    // Press and release each get a frame of their own, so that the interface sees a whole click.
    input.Press(0, button);
    game->Step();
    input.Release(0, button);
    game->Step();
    EXPECT_FALSE(Battle().PlayerView().CheckStealth());
}

TEST_F(LocationSceneTest, HintWaitsWhileADialogIsOpen) {
    Play();
    const auto isSpeaking = [&] { return FindVisible(game->GetWorld(), "SpeechHud").has_value(); };
    Battle().DialogsController->ShowDialog("craft", {});
    // RunUntil has to use up its full 15 s here, long enough for a hint to fall due. When the last
    // dialog closes, the hint comes within 0.5 s, so it was waiting and not lost.
    EXPECT_FALSE(game->RunUntil(isSpeaking, 15));
    Battle().DialogsController->HideDialog();
    auto& notice = *Battle().BattleUiController->Container.OverlayDialogsController->BuilderTutorialDialog;
    notice.Show();
    EXPECT_FALSE(game->RunUntil(isSpeaking, 3));
    notice.Hide();
    EXPECT_TRUE(game->RunUntil(isSpeaking, 0.5));
}

TEST_F(LocationSceneTest, OneEnemySpeaksAtATime) {
    Play();
    // Apart, so that there is room for a bubble over each.
    const std::pair<const char*, Vector3> speakers[] = {
        {"trader", {-6, 0, 0}}, {"guard", {6, 0, 0}}, {"guard", {0, 0, 6}}};
    for (const auto& [avatar, offset] : speakers) {
        game->Spawn(avatar, offset).Model().CallPhrase("outlaw_alarm_1", NotifyHudType::Bad);
    }
    game->Run(0.3);
    const std::string alarm = Localisation::Instance().Translate("outlaw_alarm_1");
    int count = 0;
    // Looks at four labels, one more than there are speakers, and adds 1 for each that shows the
    // phrase. Three characters call it and two bubbles appear, so one call is held back.
    for (int i = 0; i < 4; ++i) {
        const auto label = FindVisible(game->GetWorld(), "SpeechHud/Label[" + std::to_string(i) + "]");
        count += label && label->Text() == alarm;
    }
    EXPECT_EQ(count, 2);
}

TEST_F(LocationSceneTest, RaidNoticeCoversNoHintOfTheBuildMode) {
    Play();
    Battle().BattleUiModelView.UiSelection.SetItem(UiState::Builder);
    Battle().BattleUiController->Container.RaidNotice->Show(
        Localisation::Instance().Translate("speech_raid"));
    game->Run(0.5);
    const Rect notice = FindVisible(game->GetWorld(), "RaidNotice").value().rect;
    const Rect hint = FindVisible(game->GetWorld(), "Guide").value().rect;
    // Either gap is enough. If the hint starts at x = 100 and is 200 wide, the notice must start
    // beyond 300 or else end before the hint's y begins.
    EXPECT_TRUE(notice.x > hint.x + hint.width || notice.y + notice.height < hint.y);
}

TEST_F(LocationSceneTest, ComplaintWaitsForTheEndOfAFight) {
    Play();
    const std::string complaint = Localisation::Instance().Translate("player_condition_stink");
    const auto isSpeaking = [&] {
        const auto label = FindVisible(game->GetWorld(), "SpeechHud/Label");
        return label && label->Text() == complaint;
    };
    CharacterController& wolf = game->Spawn("wolf", {1, 0, 0});
    // The marker shows that the fight has begun. Only then is the complaint provoked, so that it
    // cannot slip out beforehand.
    ASSERT_TRUE(game->RunUntil([&] { return game->GetWorld().Find("EnemyTargetMarker"); }));
    Hero().Stats()["cleanliness"].SetAmount(95);
    EXPECT_FALSE(game->RunUntil(isSpeaking, 2));
    // The cleanliness stays as it was; the wolf's death alone lets the complaint through.
    Strike(wolf.Model(), Hero(), 1000);
    EXPECT_TRUE(game->RunUntil(isSpeaking, 2));
}

TEST_F(LocationSceneTest, NameTagsFollowTheLanguage) {
    Play();
    // The same label is kept through both changes and no frame runs, so the text has to follow
    // SetLanguage directly.
    const Label& name = *game->Spawn("deer", {4, 0, 0}).CharacterContainer->TextName;
    Localisation::Instance().SetLanguage("Russian");
    EXPECT_EQ(name.Text(), Localisation::Instance().Translate("character_deer"));
    // The localisation is a single shared instance, so English is put back for the tests that come
    // after.
    Localisation::Instance().SetLanguage("English");
    EXPECT_EQ(name.Text(), "Deer");
}

TEST_F(LocationSceneTest, OwnVehicleAppearsAtHomeOnceBuiltAndFollowsItsPaint) {
    Play(R"({ "items": { "paint_red": 1, "paint_blue": 2 } })");
    // A reference to the live list: it is empty now and holds the bike as soon as the resources
    // are set, with no frame in between.
    const auto& vehicles = Battle().Vehicles().Views();
    EXPECT_THAT(vehicles, testing::IsEmpty());
    Player::Current().Resources()["bike_built"].SetAmount(1);
    Player::Current().Resources()["donut"].SetAmount(1);
    ASSERT_EQ(vehicles.size(), 1u);
    TransportController& bike = *vehicles[0];
    EXPECT_TRUE(bike.IsSelf());

    const auto paint = [&] { return bike.Container.Renderer->SharedMaterial()->GetTexture(MainTexture); };
    const TexturePtr before = paint();
    Inventories& slots = bike.TransportModel().Slots();
    const auto pattern = InventoryStack::Build("pattern_rook");
    pattern->ChangeAmount(1);
    slots.Add(*pattern);
    // Buy is given the stack that lies in the bike's first cell, so the pattern has to be added to
    // the slots first. The paint is then compared by texture, which must no longer be the one from
    // before.
    bike.TransportModel().PaintPatterns()["pattern_rook"].Buy(
        Player::Current(), slots, *slots.InventoryParts()[0]->Cells()[0]->Stack());
    EXPECT_NE(paint(), before);

    const Vector3 parked = bike.Container.RootTransform->Position();
    bike.AnimateIncoming(Battle().PlayerView());
    // The arrival is checked in its course, at 2.5 s, and after its end, at 7.5 s. By then the
    // player has control again and the bike is back at its parking place, ready for use.
    game->Run(2.5);
    EXPECT_TRUE(Battle().PlayerView().IsCinematic);
    game->Run(5);
    EXPECT_FALSE(Battle().PlayerView().IsCinematic);
    EXPECT_LT(Distance(bike.Container.RootTransform->Position(), parked), 0.01f);
    EXPECT_EQ(Battle().PlayerView().UseTargetChecker().CurrentTarget(), &bike);
}

/// LOCATION_VISITS=50 makes it a soak test.
TEST_F(LocationSceneTest, LeavingWithArrowsInTheAirAndRagdollsFallingLeaksNothing) {
    const char* wanted = std::getenv("LOCATION_VISITS");
    // Text that is no number becomes 0 and is raised to 3, the least that works: the growth list
    // starts at the third reading, and with fewer it would be empty and at() would throw.
    const int visits = wanted ? std::max(3, std::atoi(wanted)) : 11;
    Play();
    GameManager& manager = game->Manager();
    CharacterModel& hero = Hero();
    std::vector<size_t> objects, heapBytes;

    for (int visit = 1; visit <= visits; ++visit) {
        // The hero is held by one reference through all visits. Full health at the start of each
        // keeps it alive, as a death would put a new character in its place.
        hero.Stats()["health"].SetAmount(100);
        CharacterModel& archer = game->Spawn("poacher", {7, 0, 0}).Model();
        CharacterModel& victim = game->Spawn("bandit", {0, 0, 11}).Model();
        // An arrow counts as flying once it is more than 2 from the archer, measured on the ground
        // so that its height does not matter. One still on the bow is left out.
        const auto isFlying = [&](const ArrowController* arrow) {
            return arrow->IsInited() &&
                   Distance(Flattened(arrow->Object()->Position()), archer.Position()) > 2;
        };
        ASSERT_TRUE(game->RunUntil(
            [&] { return std::ranges::any_of(game->GetWorld().All<ArrowController>(), isFlying); }));
        // The single frame after the kill lets the ragdoll begin to fall, and the scene is
        // unloaded in the middle of it.
        Strike(victim, hero, 1000);
        game->Step();

        manager.LocationsManager->FreeLocation("home", 0, true);
        manager.GameSceneManager->SwitchLevel("location");
        // Everything is measured in the gap between two scenes, when the old one is gone and the
        // next is not yet there. A handler left on the hero or the day manager now would belong to
        // a view that no longer exists.
        ASSERT_TRUE(game->RunUntil([&] { return !game->GetWorld().Find("LocationScene"); }));
        EXPECT_FALSE(hero.OnChangePosition.HasHandlers() || hero.OnHit.HasHandlers() ||
                     hero.Actions().Changed.HasHandlers() || hero.BushState().BushChanged.HasHandlers() ||
                     manager.DayNightTimeManager->OnChangeDay.HasHandlers());
        // The sound manager's pool of sources grows to the loudest moment.
        const auto sources = game->GetWorld().Find("Sounds")->Children().size();
        objects.push_back(CountObjects(game->GetWorld().Roots()) - sources);
        heapBytes.push_back(LiveHeapBytes());
        ASSERT_TRUE(game->RunUntil([&] { return !manager.GameSceneManager->IsSwitching(); }));
    }
    EXPECT_THAT(objects, testing::Each(objects.front()));

    // The first visit fills the caches, and a single reading may include a save or a sound that a worker
    // thread is still making. A leak grows with every visit, so the median shows it.
    std::vector<std::ptrdiff_t> growth;
    for (size_t visit = 2; visit < heapBytes.size(); ++visit) {
        // The sizes are unsigned, so a shrinking heap wraps round in the subtraction. The cast
        // turns it back: 900 after 1000 becomes -100.
        growth.push_back(static_cast<std::ptrdiff_t>(heapBytes[visit] - heapBytes[visit - 1]));
    }
    std::ranges::sort(growth);
    // Eleven visits give nine differences, and the median is number 4 after sorting. One odd
    // reading spoils only two of them, one upwards and one downwards, which leaves the middle in
    // place.
    EXPECT_LT(growth.at(growth.size() / 2), 200'000) << testing::PrintToString(growth);
}

}  // namespace
}  // namespace game
