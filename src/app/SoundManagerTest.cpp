/*
 * Plays sounds by name through a SoundManager whose audio goes to a loopback output, so no sound
 * device is needed. The fixture writes one short beep and a scene template into temporary content,
 * builds the manager from them and fills the design table with two names for the same clip, one of
 * them rate-limited. The tests then count playing sources and child objects while frames, audio
 * updates and the clock move time on separately.
 */
#include "app/AudioViews.h"
#include "app/RegisterApp.h"
#include "app/SoundManager.h"
#include "app/network/TsNow.h"
#include "design/References.h"
#include "platform/audio/AudioSource.h"
#include "platform/audio/RegisterAudio.h"
#include "platform/scene/Template.h"
#include "tests/support/RootTest.h"

#include <algorithm>

namespace game {
namespace {

struct SoundManagerTest : test::RootTest {
    // The files and component types come before Template::Make, which needs both, and Init comes
    // before the first sound.
    SoundManagerTest() {
        content.Write("sounds/beep.json", R"({"voices":[{"pitch":400,"volume":[[0,1],[1,1]]}]})");
        content.Write("templates/Sounds.json",
                      R"({"AudioListener":{},"AudioMixerGroup":{},"SoundManager":
                          {"audioListener":".","audioSourcePlace":".","outputAudioMixerGroup":"."}})");
        RegisterAudioComponents(ComponentTypes::All());
        RegisterApp(ComponentTypes::All());
        GameContext::Current().SetDesign(&design);
        GameContext::Current().SetTsNow(&clock);
        sounds = Template::Make(world, "Sounds")->Find<SoundManager>();
        sounds->Init(*root);
        design.AudioViews.Set(
            AudioViews(ParseJson(R"({"beep":{"path":"sounds/beep"},"step":{"path":"sounds/beep","delay":2}})")
                           .AsNode()));
    }
    // Counts over the whole world, so the music source is included when it plays.
    int Playing() const {
        return static_cast<int>(std::ranges::count_if(world.All<AudioSource>(), &AudioSource::IsPlaying));
    }
    int Sources() const { return static_cast<int>(sounds->Object()->Children().size()); }
    void Play(int count) {
        while (count-- > 0) sounds->PlaySound("beep", true);
    }

    test::TempContent content;
    Audio audio{Audio::Output::Loopback};
    References design;
    TsNow clock{1000, 1000};
    SoundManager* sounds;
};

TEST_F(SoundManagerTest, MixerGroupScalesEffects) {
    // Stops what the previous call left playing and moves the output on, so the peak comes from
    // the new beep alone.
    const auto peak = [&](float volume) {
        sounds->StopAllSound();
        audio.Update(0.1);
        sounds->Object()->Find<AudioMixerGroup>()->Volume = volume;
        Play(1);
        audio.Update(0.1);
        return std::ranges::max(audio.LoopbackSamples());
    };
    const float full = peak(0.5f);
    EXPECT_GT(full, 0.01f);
    // Half the group volume gives half the peak, within a tenth of the full one: for a full peak
    // of 0.2, 0.08 to 0.12 passes.
    EXPECT_NEAR(peak(0.25f), full / 2, full / 10);
}

TEST_F(SoundManagerTest, SourcePoolGrowsAndIsReused) {
    const int before = Sources();
    // Four beeps fit into the sources that Init leaves; the fifth finds none idle and adds one,
    // which stays for later use.
    Play(4);
    EXPECT_EQ(Sources(), before);
    Play(1);
    EXPECT_EQ(Playing(), 5);
    EXPECT_EQ(Sources(), before + 1);
    Frames(5);
    EXPECT_EQ(Playing(), 0);
    Play(5);
    EXPECT_EQ(Playing(), 5);
    EXPECT_EQ(Sources(), before + 1);
}

TEST_F(SoundManagerTest, DelayRateLimitsASound) {
    sounds->PlaySound("step", true);
    // The delay of "step" is 2, so the call after 1 is dropped and the one after 2 plays. No frame
    // runs, so the first sound still counts.
    clock.Update(1);
    sounds->PlaySound("step", true);
    EXPECT_EQ(Playing(), 1);
    clock.Update(1);
    sounds->PlaySound("step", true);
    EXPECT_EQ(Playing(), 2);
}

TEST_F(SoundManagerTest, StopAllSoundKeepsMusic) {
    Play(2);
    sounds->PlayBattleSound("beep");
    // Music has no immediate flag and needs a frame to start. The steps are zero long so that the
    // two beeps don't end meanwhile.
    audio.Update(0);
    Frame(0);
    ASSERT_EQ(Playing(), 3);
    sounds->StopAllSound();
    EXPECT_EQ(Playing(), 1);
    Frames(8);
    EXPECT_EQ(Playing(), 1);
    sounds->StopBattleSound();
    EXPECT_EQ(Playing(), 0);
}

TEST_F(SoundManagerTest, PositionalSoundFollowsAndOutlivesItsObject) {
    SceneObject* deer = world.Make("Deer");
    deer->SetPosition({1, 0, 0});
    sounds->PlaySound("beep", deer, true, true);
    const auto sources = world.All<AudioSource>();
    const AudioSource* source = *std::ranges::find_if(sources, &AudioSource::IsPlaying);
    EXPECT_EQ(source->Object()->Position().x, 1);
    // A frame must pass between the move and the destruction, or the source would never see
    // position 2.
    deer->SetPosition({2, 0, 0});
    Frame();
    deer->Destroy();
    Frame();
    EXPECT_EQ(source->Object()->Position().x, 2);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(SoundManagerTest, UnknownSoundIsIgnored) {
    sounds->PlaySound("");
    sounds->PlaySound("nothing");
    design.AudioViews.Clear();
    sounds->PlaySound("beep");
    EXPECT_EQ(Playing(), 0);
}

}  // namespace
}  // namespace game
