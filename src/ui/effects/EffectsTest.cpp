/*
 * Tests the effect components in a real world that is advanced by hand. Most tests write a small
 * template, load it, let simulated time pass and then check the particles, materials or objects.
 * Frames have a fixed length of a quarter second, so the waits in the tests are chosen to end just
 * before or just after a timer runs out.
 */
#include "platform/render/scene/MeshRenderer.h"
#include "platform/render/scene/ParticleSystem.h"
#include "platform/render/scene/RenderComponents.h"
#include "platform/render/scene/Renderer.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/Picture.h"
#include "tests/support/TempFolder.h"
#include "ui/RegisterUi.h"
#include "ui/effects/AutoDestruct.h"
#include "ui/effects/EffectHelpers.h"
#include "ui/effects/SfxControllers.h"

namespace game {
namespace {

struct EffectsTest : testing::Test {
    EffectsTest() {
        RegisterRenderComponents(ComponentTypes::All());
        RegisterUi(ComponentTypes::All());
        // The tests look at component state only, so nothing has to be drawn.
        world.Single<Renderer>().enabled = false;
    }
    SceneObject* Load(const std::string& json) {
        content.Write("templates/Effect.json", json);
        return Template::Make(world, "Effect");
    }
    void Wait(double seconds) {
        // A quarter is exact in binary, so no rounding error builds up: Wait(0.75) is three
        // frames. Other durations round up, so 0.3 would take two.
        for (; seconds > 0; seconds -= 0.25) world.Frame(0.25);
    }

    Window& window = test::DrawingWindow();
    MaterialPtr material = std::make_shared<Material>("Unlit");
    test::TempContent content;
    // Declared last and therefore destroyed first, while the content, material and window still
    // exist.
    World world;
};

TEST_F(EffectsTest, SfxPlaysAtTheTargetThenBackAtItsOwnPlace) {
    // A handle, not a plain pointer, because the test ends by checking that it has become empty.
    const Handle<SceneObject> effect = Load(
        R"({ "position": [0, 1, 0], "SfxController": { "destructDelayTime": 1 }, "ParticleSystem": {} })");
    auto* sfx = effect->Find<SfxController>();
    Wait(0.25);
    EXPECT_FALSE(sfx->Particles->IsPlaying());
    sfx->Activate(true, {5, 3, 0}, {0, 0, 0});
    Wait(0.25);
    EXPECT_TRUE(sfx->Particles->IsPlaying());
    EXPECT_EQ(effect->Position(), Vector3(5, 3, 0));
    // The target lies above the source, yet the effect faces level along x: the climb of 3 must
    // not tilt it.
    EXPECT_LT(Distance(effect->Forward(), {1, 0, 0}), 0.001f) << "yaw only";
    sfx->Activate(false, {}, {});
    Wait(0.25);
    EXPECT_EQ(effect->Position(), Vector3(0, 1, 0));

    sfx->Destruct();
    // Particles stop well before the object goes: after 0.75 s of the 1 s delay it is still there
    // to be asked.
    Wait(0.75);
    EXPECT_FALSE(sfx->Particles->IsPlaying());
    Wait(0.5);
    EXPECT_FALSE(effect);
}

TEST_F(EffectsTest, InstanceIsReusedUntilItsTimerRunsOut) {
    // The owner's Read looks for this file, so it has to exist before Load.
    content.Write(std::string("templates/") + SfxInstanceController::TemplateFolder + "Blood.json",
                  R"({ "ParticleSystem": {} })");
    SceneObject* owner = Load(
        R"({ "SfxInstanceController": { "prefabId": "Blood", "autoDestruction": true, "destructionDelay": 1 } })");
    auto* sfx = owner->Find<SfxInstanceController>();
    // The three rounds last 2.25 s, longer than the delay of 1 s. The single child survives
    // because each Play reloads the timer.
    for (int i = 0; i < 3; ++i) {
        sfx->Play();
        Wait(0.75);
        EXPECT_EQ(owner->Children().size(), 1u);
    }
    // The last round left 0.25 s on the timer. The first of these two frames brings it to 0 and
    // the second destroys the instance.
    Wait(0.5);
    EXPECT_EQ(sfx->GetParticleMainModule(), nullptr);
    sfx->Play();
    EXPECT_NE(sfx->GetParticleMainModule(), nullptr);
}

TEST_F(EffectsTest, DissolveFadesACopyOfTheMaterialAfterItsDelay) {
    const Handle<SceneObject> debris =
        Load(R"({ "MeshRenderer": {}, "SfxDissolveController": { "renderers": ["."], "delayTime": 0.5 } })");
    auto* renderer = debris->Find<MeshRenderer>();
    renderer->SetSharedMaterial(material);
    debris->Find<SfxDissolveController>()->OnCreate();  // now that there is a material
    // Two frames use up the delay of 0.5 s; the next three write 0, 0.25 and 0.5.
    Wait(1.25);
    EXPECT_EQ(renderer->SharedMaterial()->GetFloat("_Dissolve"), 0.5f);
    // The controller faded its own copy, so the original never received the field.
    EXPECT_FALSE(material->Has("_Dissolve"));
    Wait(0.5);
    EXPECT_FALSE(debris);
}

TEST_F(EffectsTest, AutoDestructStopsThenHidesAtTheEffectsSpeedAndCanReplay) {
    SceneObject* effect = Load(
        R"({ "SfxSpeedController": { "speed": 2 }, "AutoDestruct": { "stopTime": 2, "deadTime": 3, "destroyAuto": false },
        "children": [ { "name": "Smoke", "ParticleSystem": {} } ] })");
    const auto* smoke = effect->FindBelow<ParticleSystem>();
    Wait(0.75);
    EXPECT_TRUE(smoke->emits);
    EXPECT_EQ(smoke->playbackSpeed, 2);
    // At double speed a frame counts 0.5 s. Emission ends after 1 s of real time, but after 2 s
    // the dead time still has one frame to go.
    Wait(1.25);
    EXPECT_TRUE(!smoke->emits && smoke->IsRunning());
    Wait(0.25);
    EXPECT_FALSE(smoke->IsRunning());

    // A stop time of -1 switches the first countdown off, so the replayed effect goes on emitting.
    effect->Find<AutoDestruct>()->StopTime = -1;
    effect->Find<AutoDestruct>()->Play();
    Wait(5);
    EXPECT_TRUE(smoke->emits && smoke->IsRunning());
}

TEST_F(EffectsTest, TimerFiresOncePerInterval) {
    int calls = 0;
    world.Make("timer")->Add<Timer>()->Init(1, [&] { ++calls; }, true, false);
    // Ten frames: the callback comes in the first, the fifth and the ninth.
    Wait(2.5);
    EXPECT_EQ(calls, 3);
}

TEST_F(EffectsTest, DisableObjectsSparesOtherEngineComponents) {
    SceneObject* object = Load(R"({ "ComponentDisable": {}, "MeshRenderer": {}, "Light": {} })");
    object->Find<ComponentDisable>()->DisableObjects();
    std::vector<bool> enabled;
    for (const auto& component : object->Components()) enabled.push_back(component->IsEnabled());
    // In component order: the disabling component itself, the mesh renderer, and the light, which
    // is neither a collider nor a drawable.
    EXPECT_EQ(enabled, (std::vector{false, false, true}));
}

}  // namespace
}  // namespace game
