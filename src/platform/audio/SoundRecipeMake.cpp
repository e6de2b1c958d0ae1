/*
 * Renders the voices of a recipe into 16-bit PCM at one fixed sample rate. Make works out the
 * number of frames, lets Play add each step of each voice to a shared Mix, and only then measures
 * the result, because the gain depends on the finished sum. Play works in blocks: it reads the
 * curves once, fills the block with noise or with summed partials, then filters, scales and pans
 * it sample by sample. The last pass applies the gain and a short fade-out and converts to
 * integers.
 */
#include "platform/audio/SoundRecipe.h"
#include "platform/base/Random.h"
#include "platform/base/Space.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace platform {
namespace {

using Wave = SoundRecipe::Wave;

constexpr float Rate = Sound::Rate;
constexpr size_t Block = 32;  // curves are read once a block, 0.7 ms

/// A sine by table: a library's own is ten times slower. `phase` is 0 to 1.
float Sine(float phase) {
    // One entry more than the 2048 steps of a cycle, so that the interpolation can read index + 1
    // for a phase just below 1. A phase of exactly 1 would read past the end, so callers must wrap
    // it first.
    static const auto table = [] {
        std::array<float, 2049> made{};
        for (size_t i = 0; i < made.size(); ++i)
            made[i] = std::sin(2 * std::numbers::pi_v<float> * static_cast<float>(i) / 2048);
        return made;
    }();
    const float place = phase * 2048;
    const auto index = static_cast<size_t>(place);
    return table[index] + (table[index + 1] - table[index]) * (place - static_cast<float>(index));
}

/// Rounds the jump of a saw off over the two samples around it; bare, it would whistle.
float Jump(float phase, float step) {
    // With a step of 0.1 and a phase of 0.05, t is 0.5 and the result -0.25, which turns the saw's
    // -0.9 into -0.65. At 0.95 the result is 0.25 and 0.9 becomes 0.65, so the wave crosses the
    // jump symmetrically. The step must stay below 0.5, or the two ranges would overlap.
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

// The phase half a cycle away, still below 1. It moves the falling edge of a square wave to 0,
// where Jump expects an edge.
float Half(float phase) { return phase >= 0.5f ? phase - 0.5f : phase + 0.5f; }

float Oscillate(Wave wave, float phase, float step) {
    switch (wave) {
        case Wave::Sine:
            return Sine(phase);
        case Wave::Triangle:
            // Runs from -1 at phase 0 to 1 at 0.5 and back. There is no jump in it, so nothing is
            // rounded off.
            return 1 - 4 * std::abs(phase - 0.5f);
        case Wave::Saw:
            return 2 * phase - 1 - Jump(phase, step);
        case Wave::Square:
            // Two edges: up at phase 0, where Jump is added, and down at 0.5, where it is
            // subtracted.
            return (phase < 0.5f ? 1.0f : -1.0f) + Jump(phase, step) - Jump(Half(phase), step);
        case Wave::Noise:
            break;
    }
    return 0;
}

/// Lets pass what is below its edge, or above it.
class Filter {
 public:
    // Changes the coefficients but keeps the state, so the edge can move between blocks without a
    // break in the signal. The upper limit keeps the tangent away from its pole at half the sample
    // rate. A ring of 1 leaves a damping of 0.05, so that even then the ringing dies away.
    void Set(float edge, float ring) {
        const float g = std::tan(std::numbers::pi_v<float> * std::clamp(edge, 5.0f, Rate * 0.45f) / Rate);
        _damping = 2 - 1.95f * ring;
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }
    // Low and High each advance the state by one sample. One filter can therefore serve only one
    // of them, and Play keeps two.
    float Low(float in) {
        Step(in);
        return _low;
    }
    float High(float in) {
        Step(in);
        return in - _damping * _band - _low;
    }

 private:
    // Trapezoidal integration: band and low lie midway between the old and the new state, so the
    // new state is twice the output minus the old one.
    void Step(float in) {
        const float rest = in - _second;
        _band = _a1 * _first + _a2 * rest;
        _low = _second + _a2 * _first + _a3 * rest;
        _first = 2 * _band - _first;
        _second = 2 * _low - _second;
    }

    float _damping = 2, _a1 = 0, _a2 = 0, _a3 = 0;
    float _first = 0, _second = 0, _band = 0, _low = 0;
};

// The sum of all steps so far. A mono sound uses the left side alone; otherwise both sides have
// the same size.
struct Mix {
    std::vector<float> left;
    std::vector<float> right;  // empty: mono
    bool loops;
};

void Play(const SoundRecipe::Voice& voice, const SoundRecipe::Voice::Step& step, uint64_t seed, Mix& mix) {
    const bool isNoise = voice.wave == Wave::Noise;
    const float duration = voice.volume.Keys().back().time;
    // The last volume key sets the length, so the volume curve must have at least one key.
    const auto count = static_cast<size_t>(duration * Rate);
    const auto start = static_cast<size_t>(std::max(0.0f, step.time) * Rate);
    // A filter follows the pitch of a noise, which has no other.
    const float shift = isNoise ? step.pitch : 1;
    // The centre plays at full volume on both sides, and panning only lowers the far one: a pan of
    // -0.5 gives 1 on the left and 0.5 on the right.
    const float leftShare = std::min(1.0f, 1 - voice.pan);
    const float rightShare = std::min(1.0f, 1 + voice.pan);

    Random chance(seed);
    Filter low;
    Filter high;
    std::vector<float> phases(voice.partials.size());
    for (size_t at = 0; at < count; at += Block) {
        const float time = static_cast<float>(at) / Rate;
        // In cycles per sample: 441 Hz at a rate of 44100 is 0.01.
        const float stepLength = voice.pitch.At(time) * step.pitch / Rate;
        const float volume = voice.volume.At(time) * step.volume;
        // The volume moves in a straight line to its value at the next block. Held for a whole
        // block, it would change in audible stairs.
        const float change = (voice.volume.At(time + Block / Rate) * step.volume - volume) / Block;
        const float tremble =
            1 - voice.trembleDepth * (0.5f + 0.5f * Sine(std::fmod(time * voice.trembleRate, 1.0f)));
        const bool cutsHigh = !voice.lowPass.Keys().empty();
        const bool cutsLow = !voice.highPass.Keys().empty();
        if (cutsHigh) low.Set(voice.lowPass.At(time) * shift, voice.ring);
        if (cutsLow) high.Set(voice.highPass.At(time) * shift, voice.ring);

        std::array<float, Block> samples{};
        if (isNoise) {
            for (size_t i = 0; i < Block; i += 2) {  // two samples a draw
                const uint64_t bits = chance.Bits();
                samples[i] = static_cast<float>(static_cast<int32_t>(bits)) * 0x1p-31f;
                samples[i + 1] = static_cast<float>(static_cast<int32_t>(bits >> 32)) * 0x1p-31f;
            }
        } else {
            for (size_t partial = 0; partial < phases.size(); ++partial) {
                const float partialStep = stepLength * voice.partials[partial].pitch;
                // This also keeps the step small enough for Jump, and for the wrap below, which
                // takes off a single cycle.
                if (partialStep >= 0.5f) continue;  // too high to exist
                float& phase = phases[partial];
                for (float& sample : samples) {
                    sample += voice.partials[partial].volume * Oscillate(voice.wave, phase, partialStep);
                    phase += partialStep;
                    if (phase >= 1) phase -= 1;
                }
            }
        }
        // The last block may be used in part: with a count of 40, the second one adds only 8
        // samples.
        for (size_t i = 0; i < std::min(Block, count - at); ++i) {
            size_t place = start + at + i;
            if (place >= mix.left.size()) {
                // Later samples would lie past the end too, so the whole step is finished.
                if (!mix.loops) return;
                place %= mix.left.size();
            }
            float sample = samples[i];
            if (cutsHigh) sample = low.Low(sample);
            if (cutsLow) sample = high.High(sample);
            sample *= (volume + change * static_cast<float>(i)) * tremble;
            mix.left[place] += sample * leftShare;
            if (!mix.right.empty()) mix.right[place] += sample * rightShare;
        }
    }
}

/// Of the loudest tenth of a second, and of the highest sample.
std::pair<float, float> Measure(const std::vector<float>& samples) {
    // A sliding window: each new sample is added and the one that has just left is taken off,
    // which needs a single pass. A sound shorter than the window is still divided by all of it and
    // so measures quieter.
    constexpr size_t window = Sound::Rate / 10;
    double sum = 0;
    double loudest = 0;
    float highest = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i];
        if (i >= window) sum -= samples[i - window] * samples[i - window];
        loudest = std::max(loudest, sum);
        highest = std::max(highest, std::abs(samples[i]));
    }
    return {static_cast<float>(std::sqrt(loudest / window)), highest};
}

}  // namespace

Sound SoundRecipe::Make() const {
    float seconds = length;
    bool isStereo = false;
    for (const Voice& voice : voices) {
        isStereo |= voice.pan != 0;
        // Only after the pan has been noted, since a given length says nothing about stereo.
        if (length > 0) continue;
        for (const Voice::Step& step : voice.steps) {
            seconds = std::max(seconds, step.time + voice.volume.Keys().back().time);
        }
    }
    const auto frames = static_cast<size_t>(std::ceil(seconds * Rate));
    Mix mix{std::vector<float>(frames), std::vector<float>(isStereo ? frames : 0), loops};
    // Counts on over all voices and steps, so that no two steps play the same noise.
    uint64_t seed = 0;
    for (const Voice& voice : voices) {
        for (const Voice::Step& step : voice.steps) Play(voice, step, ++seed, mix);
    }

    auto [volume, highest] = Measure(mix.left);
    if (isStereo) {
        const auto [otherVolume, otherHighest] = Measure(mix.right);
        volume = std::max(volume, otherVolume);
        highest = std::max(highest, otherHighest);
    }
    // Silence has to leave here, as the gain would divide by zero.
    if (highest == 0) return {isStereo ? 2 : 1, std::vector<int16_t>(frames * (isStereo ? 2 : 1))};
    constexpr float room = 0.7f;  // below full scale, since several sounds are heard at once
    // The smaller gain wins. A loudness of -24 dB is an RMS of 0.063; for a measured 0.05 that
    // asks for 1.26, but with a highest sample of 1 the room allows just 0.7. It also means that
    // no sample can overflow 16 bits.
    const float gain = 32767 * std::min(std::pow(10.0f, loudness / 20) / volume, room / highest);

    Sound sound{isStereo ? 2 : 1, {}};
    sound.samples.reserve(frames * static_cast<size_t>(sound.channels));
    constexpr float fade = 0.003f * Rate;  // what is cut off at its end must not click
    for (size_t i = 0; i < frames; ++i) {
        // Falls to 0 at the last frame. A loop keeps its full volume, or it would dip at each
        // turn.
        const float end = loops ? 1 : std::min(1.0f, static_cast<float>(frames - 1 - i) / fade);
        sound.samples.push_back(static_cast<int16_t>(RoundToInt(mix.left[i] * gain * end)));
        if (isStereo) sound.samples.push_back(static_cast<int16_t>(RoundToInt(mix.right[i] * gain * end)));
    }
    return sound;
}

}  // namespace platform
