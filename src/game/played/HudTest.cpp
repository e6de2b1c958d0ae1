/*
 * Plays the heads-up display in a running game and checks what the hero, the dialogs and the
 * visible objects do. Play comes first in a test, since the other helpers go through the game it
 * creates. Touches enter through the input of Pointers and act while the game runs, so results are
 * awaited with time limits in game seconds. Requests for dialogs are gathered in one string, which
 * is compared with what should have opened.
 */
#include "app/dialogs/OverlayDialogsController.h"
#include "battle/BattleUiControllerBase.h"
#include "hud/use/WorldUseBehaviors.h"
#include "inventory/Inventories.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/progress/UnlockModel.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "location/model/LootObjectModel.h"
#include "location/scene/objects/LocationChestController.h"
#include "platform/services/Localisation.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Image.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"
#include "tests/support/PlayedGame.h"

namespace game {
namespace {

struct HudTest : testing::Test {
    // The setup is pasted in as JSON text, so it must be a whole object. The handler is added
    // after the first second and therefore misses dialogs asked for during loading. It appends
    // ids, so "loot" stands for one request and two would give "lootloot".
    void Play(const std::string& setup = "{}") {
        game.emplace(R"({ "setup": )" + setup + "}");
        game->Run(1);  // the loading screen takes touches until it has faded
        game->Manager().ModelView.DialogsModel.Selection.Selected.Add(
            &game->Manager(), [this](auto&, auto&, const auto& request) { opened += request->IdDialog; });
    }
    CharacterModel& Hero() { return game->Battle().Character(); }
    std::optional<VisibleObject> Visible(const char* path) { return FindVisible(game->GetWorld(), path); }
    // The centre is looked up once, before the press, so the release lands on the same point even
    // if the button shrinks or goes away. value() throws when the path is not visible, which fails
    // the test. One tap takes 0.2 seconds of game time.
    void Tap(const char* path) {
        Input& input = *game->GetWorld().Single<Pointers>().GetInput();
        const Vector2 point = Visible(path).value().rect.Center();
        input.Press(0, point);
        game->Run(0.1);
        input.Release(0, point);
        game->Run(0.1);
    }
    LocationChestController& StandByTheCrate() {
        LocationChestController& crate = *game->GetWorld().All<LocationChestController>().at(0);
        Hero().SetPosition(crate.Transform()->Position() + Vector3(-1.5f, 0, 0), true);
        game->Run(0.3);
        return crate;
    }
    // Gives up after three seconds, so expecting false shows that the action does not come within
    // that time.
    bool RunUntilAction(std::string_view type) {
        return game->RunUntil([&] { return Hero().Actions().Peek().Type() == type; }, 3);
    }

    // Declared before the game and so destroyed after it, because the handler added in Play writes
    // here.
    std::string opened;  // the ids of the dialogs asked for
    std::optional<PlayedGame> game;
};

// Each round of the loop starts the unlock anew, stops it in another way and waits 1.5 seconds.
// The last part keeps the same timing with a hit that does not interrupt, and there the loot
// opens. This proves that the wait in the loop is long enough to expose an unlock that was still
// running.
TEST_F(HudTest, OnlyAFinishedUnlockOpensTheLoot) {
    Play();
    const UnlockModel& lock = StandByTheCrate().LootModel()->UnlockModel();
    // The action is cancelled, swept away with the queue, or broken by a hit with a weapon
    // description. The hunger hit further down passes nullptr instead and must leave the unlock
    // running.
    const std::function<void()> interruptions[] = {
        [&] { Hero().Actions().Peek().Cancel(); },
        [&] { Hero().Actions().Clear(); },
        [&] { Hero().Hit(1, {0, 0, 0}, &Hero().DefaultWeaponDescription(), 0, "", ""); },
    };
    for (const auto& interrupt : interruptions) {
        Tap("Use");
        ASSERT_TRUE(RunUntilAction("unlock_loot"));
        game->Run(0.2);
        EXPECT_TRUE(Visible("LootProgressBar/Bar"));
        interrupt();
        game->Step();
        EXPECT_FALSE(Visible("LootProgressBar/Bar"));
        game->Run(1.5);
        EXPECT_FALSE(lock.State());
        EXPECT_EQ(opened, "");
    }
    Tap("Use");
    ASSERT_TRUE(RunUntilAction("unlock_loot"));
    game->Run(0.2);
    Hero().Hit(1, {0, 0, 0}, nullptr, 0, "", "");  // hunger
    game->Run(1.5);
    EXPECT_EQ(opened, "loot");
    EXPECT_FALSE(Visible("Use"));
}

// The first walk is cancelled before a frame has run and must not ask for a dialog. The second may
// end in idle, and the loot then opens while the lock's state is still false: the conveyor passes
// the lock by without undoing it.
TEST_F(HudTest, ConveyorOpensALockedCrateAtOnceButNotAfterACancelledWalk) {
    Play();
    LocationChestController& crate = StandByTheCrate();
    UseConveyorBehavior conveyor(game->Manager(), game->Battle(), Hero());
    conveyor.CreateAction(&crate);
    ASSERT_EQ(Hero().Actions().Peek().Type(), "move_path");
    Hero().Actions().Peek().Cancel();
    EXPECT_EQ(opened, "");

    conveyor.CreateAction(&crate);
    ASSERT_TRUE(RunUntilAction("idle"));
    EXPECT_EQ(opened, "loot");
    EXPECT_FALSE(crate.LootModel()->UnlockModel().State());
}

TEST_F(HudTest, QuickSlotSwapsTheSpareWeaponIntoTheHand) {
    Play(R"({ "equip": ["axe"] })");
    TagInventoryCell &hand = *Hero().WeaponCell(), &quick = *Hero().EquipCells().back();
    const auto club = InventoryStack::Build("club");
    quick.Add(*club);
    Tap("Attack");
    // The attack must outlast the 0.2 seconds of the tap, or the quick slot would have no action
    // to clear.
    ASSERT_EQ(Hero().Actions().Peek().Type(), "simple_attack");
    Tap("Quick");
    EXPECT_TRUE(Hero().Actions().IsEmpty());
    EXPECT_EQ(hand.Stack()->Id(), "club");
    EXPECT_EQ(quick.Stack()->Id(), "axe");
}

TEST_F(HudTest, HeldAttackOfAFastWeaponHasNoPause) {
    Play(R"({ "equip": ["scythe"] })");
    game->GetWorld().Single<Pointers>().GetInput()->Press(0, Visible("Attack").value().rect.Center());
    ASSERT_TRUE(RunUntilAction("cone_attack"));
    // The finger stays down, so attacks must follow one another for the full three seconds without
    // idle in between.
    EXPECT_FALSE(RunUntilAction("idle"));
}

TEST_F(HudTest, ButtonsHiddenUnderAFingerComeBackReleased) {
    Play();
    Input& input = *game->GetWorld().Single<Pointers>().GetInput();
    for (const char* name : {"Attack", "Use", "Sneak"}) {
        const VisibleObject button = Visible(name).value();
        input.Press(0, button.rect.Center());
        game->Step();
        ASSERT_LT(button.object->LocalScale().x, 1) << name;
        game->Battle().BattleUiController->EnableUi(false);
        // The release arrives while the UI is off. A button that still waited for it would come
        // back shrunk, and the attack state would stay pressed.
        input.Release(0, button.rect.Center());
        game->Step();
        game->Battle().BattleUiController->EnableUi(true);
        EXPECT_EQ(button.object->LocalScale().x, 1) << name;
    }
    EXPECT_FALSE(Hero().States().Values()["attack_pressed"].Activated());
}

TEST_F(HudTest, PressDuringASwingCountsOnceItEnds) {
    Play(R"({ "equip": ["axe"] })");
    const auto& mode = game->Battle().BattleUiModelView.UiSelection;
    const auto isSneaking = [&] { return Visible("Sneak/On").has_value(); };
    const auto isBuilding = [&] { return mode.Item() == UiState::Builder; };
    // Auto is tapped only when its mark is missing, because another tap would turn it off.
    // ASSERT_TRUE leaves by a plain return, so this lambda must return void.
    const auto startSwing = [&] {  // in the automatic mode one follows the other
        if (!Visible("Auto/On")) Tap("Auto");
        ASSERT_TRUE(game->RunUntil([&] { return Hero().Actions().Peek().Type() == "gathering"; }, 30));
    };

    startSwing();
    // The tap's 0.2 seconds lie within the swing, so the press must still be pending afterwards
    // and take effect within the next 1.2. The later tap turns sneaking off again.
    Tap("Sneak");
    EXPECT_FALSE(isSneaking());
    EXPECT_TRUE(game->RunUntil(isSneaking, 1.2));
    Tap("Sneak");

    startSwing();
    Tap("Auto");
    EXPECT_FALSE(Visible("Auto/On"));
    EXPECT_EQ(Hero().Actions().Peek().Type(), "gathering") << "the swing is finished";

    // Each of these must drop a pending press. The settings stand last, as nothing in the loop
    // closes them; HideAll does that afterwards.
    const std::function<void()> surprises[] = {
        [&] { Hero().Hit(1, {0, 0, 0}, &Hero().DefaultWeaponDescription(), 0, "", ""); },
        [&] { Tap("InventoryButton"), Tap("Close"); },
        [&] { Tap("SettingsButton"); },
    };
    for (const auto& surprise : surprises) {
        startSwing();
        Tap("BuilderButton");
        surprise();
        EXPECT_FALSE(game->RunUntil(isBuilding, 2));
    }
    game->Manager().ModelView.DialogsModel.OverlayDialogs()->HideAll();
    game->Run(1);

    startSwing();
    Tap("BuilderButton");
    Hero().Hit(1, {0, 0, 0}, nullptr, 0, "", "");  // hunger
    EXPECT_FALSE(isBuilding());
    EXPECT_TRUE(game->RunUntil(isBuilding, 1.2));
}

TEST_F(HudTest, PaperDollAppearsBelowAQuarterAndIgnoresTheQuickSlot) {
    Play(R"({ "equip": ["axe"] })");
    auto& axe = dynamic_cast<DurabilityInventoryStack&>(*Hero().WeaponStack());
    // Leaves exactly a quarter: a full axe with a maximum of 80 would change by 20 - 80 = -60. The
    // doll must stay hidden there and appear with the next point of wear.
    axe.ChangeDurability(axe.MaxDurability() / 4 - axe.Durability());
    EXPECT_FALSE(Visible("Durability"));
    const Image& wear = *Visible("Attack/Wear").value().object->Find<Image>();
    EXPECT_EQ(wear.FillAmount(), 0.25f);
    axe.ChangeDurability(-1);
    EXPECT_TRUE(Visible("Durability"));
    // The worn axe is still equipped, but no longer in the hand, so the doll has to hide.
    Hero().EquipCells().back()->Add(axe);
    Hero().WeaponCell()->Remove();
    EXPECT_FALSE(Visible("Durability"));
    axe.ChangeDurability(-1);  // it is freed at the end of the frame
    EXPECT_EQ(wear.FillAmount(), 0) << "the hand is empty";
}

// Whatever changed while the HUD was watching, it shows the same as one that starts with the result.
TEST_F(HudTest, EqualsAHudThatIsBuiltAnew) {
    Play(R"({ "level": 3, "equip": ["axe", "shirt"], "items": { "bandage": 2, "club": 1 } })");
    // Maps a path to its text, or to its fill if that is below one. Full images are left out, yet
    // a difference still shows, because the path is then missing from one of the two maps.
    const auto contents = [&] {
        std::map<std::string, std::string> shown;
        for (const VisibleObject& visible : VisibleObjects(game->GetWorld())) {
            const std::string path = visible.object->Path();
            // A sale's clock runs on, and a new level's speech comes when the place is entered.
            if (!visible.isUi || path.find("/Sales/") != path.npos || path.find("/SpeechHud/") != path.npos)
                continue;
            if (!visible.Text().empty()) shown[path] = visible.Text();
            const auto* image = visible.object->Find<Image>();
            // Steps of a fiftieth hide tiny differences in timing: 0.25 gives lround(12.5) = 13.
            if (image && image->FillAmount() < 1)
                shown[path] = std::to_string(std::lround(image->FillAmount() * 50));
        }
        return shown;
    };
    Player& player = Player::Current();
    Hero().Stats()["health"].SetAmount(63);
    Hero().Stats()["thirst"].SetAmount(70);
    player.Resources()["experience"].SetAmount(player.Resources()["experience"].Amount() + 500);
    player.Resources()["donut"].SetAmount(41);
    dynamic_cast<DurabilityInventoryStack&>(*Hero().WeaponStack()).ChangeDurability(-70);
    game->Run(8);
    const auto before = contents();
    game->Reenter();
    game->Run(8);
    EXPECT_EQ(contents(), before);
}

TEST_F(HudTest, SpellSpeaksOncePerThreeSeconds) {
    Play(R"({ "level": 5 })");
    const auto phrase = [&] {
        for (const VisibleObject& visible : VisibleObjects(game->GetWorld())) {
            for (int number = 1; number <= 4; ++number) {
                const std::string term = "ui_main_screen_spell_button_bubble_text_" + std::to_string(number);
                if (visible.Text() == Localisation::Instance().Translate(term)) return number;
            }
        }
        return 0;
    };
    Tap("Spell2");
    game->Run(0.5);
    EXPECT_EQ(phrase(), 0);  // still locked
    Tap("Spell1");
    Tap("Spell1");
    ASSERT_TRUE(game->RunUntil([&] { return phrase() != 0; }, 5));
    const int first = phrase();
    game->Run(5);
    EXPECT_EQ(phrase(), 0);
    Tap("Spell1");
    // The phrases take turns and the fourth is followed by the first: 3 % 4 + 1 = 4, but 4 % 4 + 1
    // = 1.
    EXPECT_TRUE(game->RunUntil([&] { return phrase() == first % 4 + 1; }, 5));
}

TEST_F(HudTest, ControlsNeitherOverlapNorLeaveTheScreen) {
    Play(R"({ "equip": ["axe"] })");
    // The wear brings up the paper doll, as the deer below brings up the enemy's health, so both
    // can be measured with the rest.
    dynamic_cast<DurabilityInventoryStack&>(*Hero().WeaponStack()).ChangeDurability(-75);
    constexpr const char* Controls[] = {"PlayerPanel",
                                        "EnemyHealth",
                                        "Durability",
                                        "Radar",
                                        "SettingsButton",
                                        "StoreButton",
                                        "InventoryButton",
                                        "CraftButton",
                                        "BuilderButton",
                                        "Attack",
                                        "Use",
                                        "Quick",
                                        "Sneak",
                                        "Spell1",
                                        "Spell2",
                                        "EmotionsButton",
                                        "Auto",
                                        "Stick"};
    for (const Vector2 screen : {Vector2(1280, 720), Vector2(2560, 1080), Vector2(1024, 768)}) {
        SCOPED_TRACE(screen.x);
        game->GetWorld().Single<Canvases>().SetScreenSize(screen);
        game->Reenter();
        game->Spawn("deer", {1, 0, 0});
        game->Run(0.2);
        std::vector<Rect> taken;
        for (const char* name : Controls) {
            ASSERT_TRUE(Visible(name)) << name;
            Rect rect = Visible(name)->rect;
            if (std::string_view(name) == "Stick") {  // round: its inscribed square
                rect = {rect.x + rect.width * 0.15f, rect.y + rect.height * 0.15f, rect.width * 0.7f,
                        rect.height * 0.7f};
            }
            EXPECT_TRUE(rect.x > 0 && rect.y > 0 && rect.x + rect.width < screen.x &&
                        rect.y + rect.height < screen.y)
                << name;
            // Comparing with the controls already placed tests each pair once. The comparisons are
            // strict, so a rectangle that ends at 30 does not overlap one that starts at 30.
            for (const Rect& other : taken) {
                EXPECT_FALSE(rect.x < other.x + other.width && other.x < rect.x + rect.width &&
                             rect.y < other.y + other.height && other.y < rect.y + rect.height)
                    << name;
            }
            taken.push_back(rect);
        }
    }
}

}  // namespace
}  // namespace game
