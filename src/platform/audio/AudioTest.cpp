/*
 * Tests playback by measuring what is really rendered, without a sound device. The fixture sets up
 * a source with a steady hum and a listener; Hear advances the world and the loopback output
 * together and returns the loudness of each side. Time passes only through these calls, so the
 * results do not depend on the speed of the machine. Asynchronous loading is the exception, as it
 * waits for a real thread, and the case of a missing device runs in a process of its own.
 */
#include "platform/audio/AudioSource.h"
#include "platform/audio/RegisterAudio.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "tests/support/TempFolder.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <thread>

namespace platform {
namespace {

// The volume is constant over the whole length, so loudness does not depend on the moment of
// measuring.
constexpr const char* Hum = R"({"length": 0.5, "loudness": -20, "loop": true, "voices": [
    {"pitch": 400, "volume": [[0, 1], [0.5, 1]]}]})";

class AudioTest : public testing::Test {
 protected:
    AudioTest() {
        content.Write("sounds/hum.json", Hum);
        source = world.Make("source")->Add<AudioSource>();
        listener = world.Make("listener")->Add<AudioListener>();
        source->SetClip(audio.Load("sounds/hum"));
    }

    /// Plays 0.1 s and gives the loudness of the left and the right side.
    std::pair<float, float> Hear() {
        float left = 0;
        float right = 0;
        for (int i = 0; i < 3; ++i) {
            // The world goes first, so that sources have their new gain and position when the
            // audio of this frame is rendered.
            world.Frame(1.0 / 30);
            audio.Update(1.0 / 30);
            left = right = 0;  // a change is smoothed over the first frame
            for (size_t at = 0; at < audio.LoopbackSamples().size(); at += 2) {
                left += audio.LoopbackSamples()[at] * audio.LoopbackSamples()[at];
                right += audio.LoopbackSamples()[at + 1] * audio.LoopbackSamples()[at + 1];
            }
        }
        // The result is the root mean square of the last frame only. While paused there are no
        // samples, and the check avoids dividing by zero.
        const float frames = static_cast<float>(audio.LoopbackSamples().size()) / 2;
        return frames > 0 ? std::pair(std::sqrt(left / frames), std::sqrt(right / frames))
                          : std::pair(0.0f, 0.0f);
    }

    // The order matters: the recipe folder has to exist before the clip is loaded, and the world
    // with its sources is destroyed before the audio.
    test::TempContent content;
    Audio audio{Audio::Output::Loopback};
    World world;
    AudioSource* source;
    AudioListener* listener;
};

TEST_F(AudioTest, ClipPlaysForItsLengthInFrameTime) {
    source->Play();
    EXPECT_GT(Hear().first, 0.05f);
    EXPECT_DOUBLE_EQ(source->Clip()->Length(), 0.5);
    // With the first call this makes five times 0.1 s, the full length of the clip.
    for (int i = 0; i < 4; ++i) Hear();
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(Hear().first, 0);

    source->SetLooping(true);
    source->Play();
    // One second is twice the length, so sound after it proves the loop.
    for (int i = 0; i < 10; ++i) Hear();
    EXPECT_GT(Hear().first, 0.05f);
    source->SetEnabled(false);
    EXPECT_EQ(Hear().first, 0);
}

TEST_F(AudioTest, MuteSilencesAndPauseKeepsPlaybackPosition) {
    source->SetLooping(true);
    source->Play();
    const float loudness = Hear().first;
    audio.SetPaused(true);
    // Hear gets no samples at all during the pause, which it gives as 0.
    for (int i = 0; i < 10; ++i) EXPECT_EQ(Hear().first, 0);
    audio.SetPaused(false);
    EXPECT_GT(Hear().first, 0.05f);
    audio.SetMuted(true);
    EXPECT_EQ(Hear().first, 0);
    audio.SetMuted(false);
    EXPECT_NEAR(Hear().first, loudness, loudness / 10);
    source->SetMute(true);
    EXPECT_EQ(Hear().first, 0);
    // Muting only sets the gain to 0; the source itself keeps running.
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(AudioTest, SpatialSoundIsPannedAndAttenuated) {
    source->SetLooping(true);
    source->SetSpatialBlend(1);
    source->SetRollOff({{0, 1}, {0.5f, 0.5f}, {1, 0}}, 20);
    source->Play();
    // To the right of a listener that looks along z, at 5 / 20 = 0.25 of the maximum distance.
    source->Object()->SetPosition({5, 0, 0});
    const auto [left, right] = Hear();
    EXPECT_GT(right, 3 * left);

    // After half a turn the same source is on the left.
    listener->Object()->SetEuler({0, 180, 0});
    const auto [turnedLeft, turnedRight] = Hear();
    EXPECT_GT(turnedLeft, 3 * turnedRight);

    source->Object()->SetPosition({10, 0, 0});
    // The direction is the same as before, so only the curve changes the loudness: 10 / 20 gives
    // 0.5, compared with its value at 0.25.
    EXPECT_NEAR(Hear().first / turnedLeft, 0.5f / Curve({{0, 1}, {0.5f, 0.5f}}).At(0.25f), 0.02f);
    // 21 / 20 is past the end of the curve, where the volume is 0.
    source->Object()->SetPosition({21, 0, 0});
    EXPECT_EQ(Hear().first, 0);

    auto* ears = world.Make("other ears")->Add<AudioListener>();
    // One unit from the source. The listener enabled last is the active one, so the sound is back,
    // until disabling it returns hearing to the first listener, 21 units away.
    ears->Object()->SetPosition({21, 0, 1});
    EXPECT_GT(Hear().first, 0.05f);
    ears->SetEnabled(false);
    EXPECT_EQ(Hear().first, 0);
}

TEST_F(AudioTest, ManyLoudSoundsDoNotClip) {
    // Twenty copies of one clip start together, so their waves add up in step. The bounds below
    // check that the limiter holds the peaks near full scale without making the mix quiet.
    for (int i = 0; i < 20; ++i) {
        auto* other = world.Make("other")->Add<AudioSource>();
        other->SetClip(source->Clip());
        other->Play();
    }
    Hear();
    EXPECT_GT(std::ranges::max(audio.LoopbackSamples()), 0.5f);
    EXPECT_LT(std::ranges::max(audio.LoopbackSamples()), 1.05f);
}

TEST_F(AudioTest, TemplateLoadsClipByPath) {
    // Needed for the template to find the component by its name.
    RegisterAudioComponents(ComponentTypes::All());
    content.Write("templates/fire.json", R"({"AudioSource": {"clip": "sounds/hum", "loop": true}})");
    content.Write("templates/wrong.json", R"({"AudioSource": {"clip": "sounds/ham"}})");
    const auto* fire = Template::Make(world, "fire")->Find<AudioSource>();
    // The same pointer, since both loads used the same path and the clip was cached.
    EXPECT_EQ(fire->Clip(), source->Clip());
    EXPECT_TRUE(fire->IsLooping());
    EXPECT_THAT(Template::Check("templates/wrong.json"),
                testing::ElementsAre(testing::HasSubstr("a sound that does not exist")));
}

TEST_F(AudioTest, AsyncLoadFinishesInALaterFrameWithTheCachedClip) {
    content.Write("sounds/other.json", Hum);
    const auto load = audio.LoadAsync("sounds/other");
    const auto known = audio.LoadAsync("sounds/hum");
    const auto missing = audio.LoadAsync("sounds/missing");
    // Even the cached and the missing clip wait for an Update.
    EXPECT_FALSE(load->IsDone() || known->IsDone() || missing->IsDone());
    // The limit of 5000 tries, at least 5 s, keeps a load that never finishes from hanging the
    // test. No time elapses in these updates, but loads still complete.
    for (int i = 0; i < 5000 && !load->IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        audio.Update(0);
    }
    EXPECT_TRUE(known->IsDone() && missing->IsDone());
    EXPECT_EQ(known->Clip(), source->Clip());
    EXPECT_EQ(missing->Clip(), nullptr);
    ASSERT_TRUE(load->Clip());
    EXPECT_EQ(audio.Load("sounds/other"), load->Clip());
}

// In a child process, since OpenAL enumerates devices only once.
TEST(AudioDeathTest, RunsSilentlyWithoutASoundDevice) {
    // This style starts the test program anew for the child instead of only forking it, so OpenAL
    // has not been initialised there.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto play = [] {
        // Must be set before OpenAL is first used. No driver has this name, so no device can be
        // opened even on a machine with sound.
        setenv("ALSOFT_DRIVERS", "none such", 1);
        test::TempContent content;
        content.Write("sounds/hum.json", Hum);
        Audio audio(Audio::Output::Device);
        World world;
        auto* source = world.Make("source")->Add<AudioSource>();
        source->SetClip(audio.Load("sounds/hum"));
        source->Play();
        source->SetMute(true);
        audio.Update(0.1);
        audio.SetPaused(true);
        // The length comes from the synthesised samples, so it is right even without a buffer. The
        // exit code carries the result to the parent.
        std::exit(source->Clip()->Length() == 0.5 ? 0 : 1);
    };
    // The pattern spans the whole error output, so a second warning would fail the test too.
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "^warning: no sound device; continuing without audio\n$");
}

}  // namespace
}  // namespace platform
