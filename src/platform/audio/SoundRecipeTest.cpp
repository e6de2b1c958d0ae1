/*
 * Checks the recipe reader and the synthesis together, from JSON text to samples. The first tests
 * use small recipes with known pitch, length or error, and measure the samples instead of
 * comparing them with stored ones. The last one goes through the sound files in the resources, so
 * a new sound is checked without a change here.
 */
#include "platform/audio/SoundRecipe.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace platform {
namespace {

/// Rising zero crossings.
double Pitch(const Sound& sound) {
    // Crossings per second are Hz for a plain tone. Neighbouring samples are compared, so the
    // sound must be mono.
    int rises = 0;
    for (size_t i = 1; i < sound.samples.size(); ++i)
        rises += sound.samples[i - 1] < 0 && sound.samples[i] >= 0;
    return rises / sound.Length();
}

TEST(SoundRecipeTest, NotesStepsAndLengthsMatchTheRecipe) {
    const auto make = [](const char* text) { return SoundRecipe::Read("sound", text).Synthesize(); };
    // There is no pitch key, so the default of 1 Hz times the note gives 440. The last volume key
    // sets the length of 2 seconds.
    const Sound tone = make(R"({"voices": [{"volume": [[0, 0], [1, 1], [2, 0]], "steps": [[0, "A4"]]}]})");
    EXPECT_DOUBLE_EQ(tone.Length(), 2);
    EXPECT_NEAR(Pitch(tone), 440, 5);
    // The factor 2 raises 220 Hz to 440. The volume is still 1 at the cut, so only the fade-out
    // can bring the last sample to 0.
    const Sound cut =
        make(R"({"length": 0.5, "voices": [{"pitch": 220, "volume": [[0, 1], [2, 1]], "steps": [[0, 2]]}]})");
    EXPECT_DOUBLE_EQ(cut.Length(), 0.5);
    EXPECT_NEAR(Pitch(cut), 440, 5);
    EXPECT_EQ(cut.samples.back(), 0);  // no click where it was cut
    // Beat 2 at 0.5 seconds each is 1 second, plus 0.1 for the voice. Sample 44099 is the last
    // before it begins.
    const Sound late =
        make(R"({"beat": 0.5, "voices": [{"pitch": 400, "volume": [[0, 1], [0.1, 0]], "steps": [[2, 1]]}]})");
    EXPECT_NEAR(late.Length(), 1.1, 0.001);
    EXPECT_EQ(late.samples[44099], 0);
    EXPECT_EQ(make(R"({"voices": []})").samples.size(), 0u);
}

TEST(SoundRecipeTest, NoiseDiffersBetweenRecipesAndIsReproducible) {
    const auto step = [](const char* name) {
        constexpr const char* text = R"({"voices": [{"wave": "noise", "volume": [[0, 1], [0.1, 0]]}]})";
        return SoundRecipe::Read(name, text).Synthesize().samples;
    };
    EXPECT_EQ(step("step_1"), step("step_1"));
    // The text is the same for both, so only the name can make the difference.
    EXPECT_NE(step("step_1"), step("step_2"));
}

TEST(SoundRecipeTest, InvalidRecipeThrowsWithReason) {
    // Each problem is a part of the message, so that the reason is tested and not just the throw.
    // Unknown keys are reported before a missing volume.
    const struct {
        const char* text;
        const char* problem;
    } cases[] = {
        {R"({"voice": []})", "a recipe has no \"voice\""},
        {R"({"voices": [{"volum": 1}]})", "a voice has no \"volum\""},
        {R"({"voices": [{"pitch": 100}]})", "needs a volume"},
        {R"({"voices": [{"volume": [[0, 1], [0, 0]]}]})", "times must increase"},
        {R"({"voices": [{"wave": "sinus", "volume": [[0, 1], [1, 0]]}]})", "\"sinus\" is not a waveform"},
        {R"({"voices": [{"steps": [[0, "H2"]], "volume": [[0, 1], [1, 0]]}]})", "\"H2\" is not a note"},
        {R"({"loop": true, "voices": []})", "a loop needs a length"},
    };
    for (const auto& it : cases) {
        try {
            SoundRecipe::Read("sound", it.text);
            // Reached only if nothing was thrown.
            ADD_FAILURE() << it.text;
        } catch (const std::exception& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(it.problem));
        }
    }
}

/// Checks every shipped sound for clipping, clicks and loudness.
TEST(SoundRecipeTest, ShippedSoundsAreCleanAndQuiet) {
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / "sounds")) {
        SCOPED_TRACE(file.path().stem());
        // The noise depends on the name, so another name would test another sound.
        const SoundRecipe recipe =
            SoundRecipe::Read("sounds/" + file.path().stem().string(), *ReadFile(file.path()));
        const Sound sound = recipe.Synthesize();
        // Has to stop here, as the lines below read the first and last samples.
        ASSERT_FALSE(sound.samples.empty());
        const auto [lowest, peak] = std::ranges::minmax(sound.samples);
        EXPECT_GT(peak, 300);
        // The synthesis limits the peak to 0.7. The signs turn both values into int, which
        // std::max needs and which lets -32768 be negated.
        EXPECT_LT(std::max(-lowest, +peak), 0.71f * 32768);
        const double mean = std::accumulate(sound.samples.begin(), sound.samples.end(), 0.0) /
                            static_cast<double>(sound.samples.size());
        EXPECT_LT(std::abs(mean), 50);  // no DC offset, which clicks at both ends

        // A loop must go on as smoothly as it runs elsewhere; all others begin and end in silence.
        const auto channels = static_cast<size_t>(sound.channels);
        // The largest step between neighbouring frames of the same channel, the measure for the
        // seam of a loop.
        int steepest = 0;
        for (size_t i = channels; i < sound.samples.size(); ++i)
            steepest = std::max(steepest, std::abs(sound.samples[i] - sound.samples[i - channels]));
        const int first = sound.samples.front();
        const int last = sound.samples[sound.samples.size() - channels];
        if (recipe.loop) {
            EXPECT_LE(std::abs(first - last), steepest);
        } else {
            EXPECT_LT(std::abs(first), 400);
            EXPECT_EQ(last, 0);
        }
    }
}

}  // namespace
}  // namespace platform
