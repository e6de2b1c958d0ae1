/*
 * Plays the floating texts from their real templates and checks what becomes visible, where, and
 * for how long. The fixture builds a canvas, fills the pools and sets up a speaker and a camera; a
 * test then takes a text or adds a controller, calls Init and a show method, and steps the world
 * in frames of 0.02 seconds. Return to the pool is checked by taking again and comparing pointers.
 * The last test covers the speech queue alone and needs no world.
 */
#include "app/RegisterApp.h"
#include "app/hud/FloatingTexts.h"
#include "app/hud/NotificationController.h"
#include "app/hud/SpeechController.h"
#include "app/pools/ObjectsCacheManager.h"
#include "platform/render/scene/Camera.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/VisibleObjects.h"
#include "platform/ui/elements/Group.h"
#include "tests/support/Picture.h"
#include "tests/support/RootTest.h"
#include "ui/RegisterUi.h"

namespace game {
namespace {

using enum NotifyHudPriority;
constexpr NotifyHudType Neutral = NotifyHudType::Neutral;

/// The shipped templates, on a window of 320 x 200.
struct FloatingTextsTest : test::RootTest {
    // The order matters: component types are registered before templates that use them are made,
    // and the canvas exists before the pools are placed under it. The speaker and the camera are
    // member initialisers, so they are ready before this body runs.
    FloatingTextsTest() {
        RegisterUiComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
        RegisterApp(ComponentTypes::All());
        world.Single<Renderer>().enabled = false;
        root->CacheManager = Make<ObjectsCacheManager>();
        canvas = Template::Make(world, "ui/Canvas")->Find<Canvas>();
        auto* pools = Template::Make(world, "floating/Pools", canvas->Object())->Find<ObjectsCacheItem>();
        pools->FillScreenPool();
        root->CacheManager->Add(CacheType::Object, *pools);
        speaker->SetPosition({0, 0, 10});
    }
    template <class T>
    T* Take() {
        return root->CacheManager->Take<T>(CacheType::Object, T::PoolKey);
    }
    void Wait(double seconds) {
        // The limit of half a frame absorbs rounding: 0.6 seconds gives 30 frames, and a tiny
        // remainder does not add another.
        for (; seconds > 0.01; seconds -= 0.02) Frame(0.02);
    }
    /// The texts that a template shows in that time, each once per appearance.
    std::string Watch(const std::string& name, double seconds) {
        std::string texts, last;
        for (; seconds > 0; seconds -= 0.02) {
            Frame(0.02);
            const auto label = FindVisible(world, name + "/Label");
            const std::string text = label ? label->Text() : "";
            // Only a change adds to the result, and a frame without a visible text resets the
            // memory. Frames showing "a", "a", nothing, "a" give "aa".
            if (text != last) texts += text;
            last = text;
        }
        return texts;
    }

    Window& window = test::DrawingWindow();
    Camera* camera = world.Make("Camera")->Add<Camera>();
    SceneObject* speaker = world.Make("Speaker");
    Canvas* canvas;
};

TEST_F(FloatingTextsTest, DamageNumberFadesRisesAndReturnsToItsPool) {
    auto* number = Take<UiHpHudController>();
    number->Init(*root, speaker, *canvas, *camera);
    number->Show("12", 24, 0, 1, HpHudType::Notify);
    // A Notify number skips the search for a place and starts right above the object.
    EXPECT_EQ(number->Container.TweenTransform->LocalPosition(), Vector3(0, 150, 0));
    // The fade starts at 0.3 seconds and takes 0.6, so it is half done here. The tolerance covers
    // a frame or two.
    Wait(0.6);
    EXPECT_NEAR(number->Container.Group->Alpha(), 0.5f, 0.06f);
    // The number has to finish its animation without the object it follows.
    speaker->Destroy();
    // This makes 1.3 seconds, just short of the end of the rise at 0.4 + 1 = 1.4; the next wait
    // passes it.
    Wait(0.7);
    EXPECT_TRUE(number->IsInited());
    Wait(0.2);
    // The start of 150 plus the rise of 30. Dispose leaves the tweened transform where it was, so
    // it can still be read.
    EXPECT_NEAR(number->Container.TweenTransform->LocalPosition().y, 180, 0.01f);
    EXPECT_EQ(Take<UiHpHudController>(), number);
}

TEST_F(FloatingTextsTest, NumbersOfAPackThatIsFoughtBackDoNotRunTogether) {
    SceneObject* enemy = world.Make("Enemy");
    for (const float side : {-1.3f, 0.0f, 1.3f}) {  // the numbers of fighters side by side meet between them
        enemy->SetPosition({side, 0, 10});
        std::vector<Vector3> places;
        // No frame passes between the hits, so all six numbers are compared at their starting
        // places, before any of them has risen.
        for (int hit = 0; hit < 3; ++hit) {
            for (const HpHudType type : {HpHudType::Damage, HpHudType::DamageSelf}) {
                auto* number = Take<UiHpHudController>();
                number->Init(*root, type == HpHudType::Damage ? speaker : enemy, *canvas, *camera);
                number->Show("5", 24, 0, 1, type);
                places.push_back(number->Object()->LocalPosition() +
                                 number->Container.TweenTransform->LocalPosition());
            }
        }
        for (size_t i = 0; i < places.size(); ++i) {
            for (size_t j = 0; j < i; ++j) {
                // Each place is the followed object's position on the canvas plus the number's own
                // offset, the same sum that IsClear compares. The limits are slightly looser than
                // the 44 and 30 there.
                const Vector3 gap = places[i] - places[j];
                EXPECT_TRUE(std::abs(gap.x) > 40 || std::abs(gap.y) > 28) << i << " and " << j;
            }
        }
        // Longer than the 1.4 seconds of a number's life, so the next position starts with none on
        // the screen.
        Wait(2);
    }
}

TEST_F(FloatingTextsTest, UiTextWaitsForItsDelayAndReturnsToItsPool) {
    auto* text = Take<UiNotifyHudController>();
    text->Init(*root);
    text->Show("+1", 26, 0.5f, 1.5f, Neutral);
    // Still within the delay of 0.5 seconds, when the opacity is 0.
    EXPECT_EQ(Watch("UiHud", 0.4), "");
    // Runs to about 2.2 seconds, past the end at 0.5 + 1.5 = 2. A single "+1" also shows that the
    // text did not flicker.
    EXPECT_EQ(Watch("UiHud", 1.8), "+1");
    EXPECT_EQ(Take<UiNotifyHudController>(), text);
}

TEST_F(FloatingTextsTest, NoticesDropRepeatsAndLimitedOnesInTheBlock) {
    auto* notices = world.Make("Notices")->Add<NotificationController>();
    notices->Init(*root);
    // The second "a" is dropped as a repeat though it is not limited, and "x" is dropped because
    // it is limited; "b" is neither.
    for (const auto& [text, isLimited] : {std::pair("a", true), {"a", false}, {"x", true}, {"b", false}})
        notices->Notify(text, Neutral, isLimited);
    EXPECT_EQ(Watch("NotifyHud", 8), "ab");
    // Once the earlier notices are gone, the same text is accepted again, even as a limited one.
    notices->Notify("b", Neutral, true);
    EXPECT_EQ(Watch("NotifyHud", 1), "b");
}

TEST_F(FloatingTextsTest, HigherPrioritySpeechInterruptsAndTheRestWaits) {
    auto* speech = world.Make("Speech")->Add<SpeechController>();
    speech->Init(*root, *canvas, *camera);
    speech->ShowSpeech(*speaker, Neutral, Normal, "a", 5);
    speech->ShowSpeech(*speaker, Neutral, Normal, "b", 1);
    // Both have the same priority, so "b" waits while "a" is on the screen.
    EXPECT_EQ(Watch("SpeechHud", 1), "a");
    speech->ShowSpeech(*speaker, Neutral, Great, "c", 1);
    // The interrupted "a" does not come back, though it had about four seconds left; "b" kept its
    // place in the queue.
    EXPECT_EQ(Watch("SpeechHud", 3), "cb");
    EXPECT_FALSE(FindVisible(world, "SpeechHud"));

    const auto* bubble = canvas->Object()->FindBelow<SpeechHudController>();
    speech->Dispose();
    EXPECT_EQ(Take<SpeechHudController>(), bubble);
}

TEST_F(FloatingTextsTest, BubblesOfNeighboursDoNotOverlap) {
    auto* speech = world.Make("Speech")->Add<SpeechController>();
    speech->Init(*root, *canvas, *camera);
    SceneObject* neighbour = world.Make("Neighbour");
    // So near the speaker that the two bubbles would cover each other at their resting places.
    neighbour->SetPosition(speaker->Position() + Vector3(0.1f, -0.1f, 0));
    speech->ShowSpeech(*speaker, Neutral, Normal, "First speaker", 5);
    speech->ShowSpeech(*neighbour, Neutral, Normal, "Second speaker", 5);
    Wait(1);
    const Rect lower = FindVisible(world, "SpeechHud[0]").value().rect;
    const Rect upper = FindVisible(world, "SpeechHud[1]").value().rect;
    EXPECT_GT(upper.y, lower.y + lower.height);
    speech->Dispose();
}

TEST_F(FloatingTextsTest, BubblesKeepClearOfThePlayersBody) {
    auto* speech = world.Make("Speech")->Add<SpeechController>();
    speech->Init(*root, *canvas, *camera);
    speech->ShowSpeech(*speaker, Neutral, Normal, "Over there!", 5);
    Wait(0.5);
    const Rect before = FindVisible(world, "SpeechHud").value().rect;
    SceneObject* player = world.Make("Player");
    // Puts the player's position in the middle of the bubble, at the speaker's depth, so the
    // bubble has to move away.
    player->SetPosition(camera->ScreenToWorld({before.Center(), 10}));
    speech->KeepClear(*player);
    Wait(0.5);
    const Rect bubble = FindVisible(world, "SpeechHud").value().rect;
    const Vector2 feet(camera->WorldToScreen(player->Position()));
    // The extra 1 asks for a gap: a bubble whose lower edge is less than one unit above the feet
    // still counts as covering them.
    EXPECT_FALSE(bubble.x < feet.x && feet.x < bubble.x + bubble.width && bubble.y < feet.y + 1 &&
                 feet.y < bubble.y + bubble.height);
    speech->Dispose();
}

TEST_F(FloatingTextsTest, BubbleOfASpeakerAtTheEdgeStaysOnTheScreen) {
    auto* speech = world.Make("Speech")->Add<SpeechController>();
    speech->Init(*root, *canvas, *camera);
    // Two pixels from the right edge of the window, so a bubble centred over the speaker would be
    // cut off.
    speaker->SetPosition(camera->ScreenToWorld({318, 100, 10}));
    speech->ShowSpeech(*speaker, Neutral, Normal, "A long line that would be cut off", 5);
    Wait(0.5);
    const Rect bubble = FindVisible(world, "SpeechHud").value().rect;
    EXPECT_LT(bubble.x + bubble.width, 320);
    speech->Dispose();
}

// The oldest item is "a", and "b" is the first with a higher priority, so it goes before the even
// higher "c". Then "c" passes "a", which comes last.
TEST(SpeechQueueTest, PopsTheFirstItemAboveTheOldest) {
    SpeechController::Speech speech;
    speech.Add(Neutral, Low, "a", 1);
    speech.Add(Neutral, Normal, "b", 1);
    speech.Add(Neutral, Great, "c", 1);
    std::string order;
    for (SpeechController::SpeechItemInfo item{}; speech.Pop(item);) order += item.Text;
    EXPECT_EQ(order, "bca");
}

}  // namespace
}  // namespace game
