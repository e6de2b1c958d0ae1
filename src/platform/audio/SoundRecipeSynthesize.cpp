/*
 * Renders a recipe into 16-bit PCM at the recipe's own sample rate. Synthesize sizes the buffers
 * by Duration and calls Play for each step of each voice. Play builds blocks of 32 samples,
 * filters them, applies the volume and hands them to Mix::Add, which pans them and cuts or wraps
 * what runs past the end. Only when all is summed can Measure find the loudness and the peak,
 * which give one gain for the whole sound. All working state is local to a call, apart from a
 * constant sine table.
 */
#include "platform/audio/SoundRecipe.h"
#include "platform/base/random/Random.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>

namespace platform {
namespace {

using Wave = SoundRecipe::Wave;

constexpr size_t Block = 32;  // envelopes are sampled once a block, at least every 1.5 ms
using Samples = std::array<float, Block>;

/// Wavetable sine, ten times faster than std::sin. `phase` is 0 to 1.
float Sine(float phase) {
    // Filled once, on first use, which C++ makes safe between threads. The extra entry closes the
    // cycle, so that index + 1 exists for each phase below 1; callers have to wrap the phase
    // before it reaches 1.
    static const auto table = [] {
        std::array<float, 2049> made{};
        for (size_t i = 0; i < made.size(); ++i)
            made[i] = std::sin(2 * std::numbers::pi_v<float> * static_cast<float>(i) / 2048);
        return made;
    }();
    const float position = phase * 2048;
    const auto index = static_cast<size_t>(position);
    return table[index] + (table[index + 1] - table[index]) * (position - static_cast<float>(index));
}

/// PolyBLEP: smooths the discontinuity of a saw or square wave over two samples, against aliasing.
float PolyBlep(float phase, float step) {
    // The correction goes from 0 up to 1 before the jump and from -1 back to 0 after it. With a
    // step of 0.01 and a phase of 0.0025, t is 0.25 and the result -0.5625, so a saw has -0.4325
    // there instead of -0.995. Steps must be below 0.5 to keep the two sides apart.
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

// Shifts the phase by half a cycle, so that PolyBlep can treat the falling edge of a square wave
// like one at 0.
float Half(float phase) { return phase >= 0.5f ? phase - 0.5f : phase + 0.5f; }

float Oscillate(Wave wave, float phase, float step) {
    switch (wave) {
        case Wave::Sine:
            return Sine(phase);
        case Wave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case Wave::Saw:
            return 2 * phase - 1 - PolyBlep(phase, step);
        case Wave::Square:
            // The edge at phase 0 rises and gets the correction as it is; the one at 0.5 falls and
            // gets it negated.
            return (phase < 0.5f ? 1.0f : -1.0f) + PolyBlep(phase, step) - PolyBlep(Half(phase), step);
        // Play fills noise blocks through AddNoise and does not come here for them.
        case Wave::Noise:
            break;
    }
    return 0;
}

/// Two-pole state variable filter, used as a low pass or a high pass.
class StateVariableFilter {
 public:
    /// `cutoff` as a fraction of the sample rate.
    void Set(float cutoff, float resonance) {
        // The tangent has a pole at 0.5, hence the upper limit. At 44100 Hz the limits are 4.4 and
        // 19845 Hz. The state is left alone, so that a cutoff can glide from block to block.
        const float g = std::tan(std::numbers::pi_v<float> * std::clamp(cutoff, 0.0001f, 0.45f));
        // From 2 without resonance down to 0.05 at full resonance. At 0 the filter would ring on
        // without end.
        _damping = 2 - 1.95f * resonance;
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }
    void LowPass(std::span<float> samples) {
        for (float& sample : samples) sample = Step(sample).low;
    }
    void HighPass(std::span<float> samples) {
        for (float& sample : samples) {
            const Outputs parts = Step(sample);
            // What remains of the input without the band and the low part. Step has already run,
            // so the sample still holds the input here.
            sample -= _damping * parts.band + parts.low;
        }
    }

 private:
    struct Outputs {
        float band;
        float low;
    };
    // Advances the filter by one sample with trapezoidal integration. Each output is the mean of
    // the old and the new state, which is why the state becomes twice the output minus itself. Low
    // and high pass in a row need an object each.
    Outputs Step(float in) {
        const float rest = in - _second;
        const float band = _a1 * _first + _a2 * rest;
        const float low = _second + _a2 * _first + _a3 * rest;
        _first = 2 * band - _first;
        _second = 2 * low - _second;
        return {band, low};
    }

    float _damping = 2, _a1 = 0, _a2 = 0, _a3 = 0;
    float _first = 0, _second = 0;
};

struct Mix {
    int rate;
    bool loop;
    std::vector<float> left;
    std::vector<float> right;  // empty: mono

    // Start may lie beyond the end. A loop then takes it modulo the length, so in a loop of 44100
    // frames sample 44110 is added to frame 10; other sounds drop the rest.
    void Add(size_t start, std::span<const float> samples, float pan) {
        // Balance rather than constant power: a centred voice has full volume on both sides, so it
        // is just as loud in a mono mix.
        const float toLeft = std::min(1.0f, 1 - pan);
        const float toRight = std::min(1.0f, 1 + pan);
        for (const float sample : samples) {
            if (start >= left.size()) {
                if (!loop) return;
                start %= left.size();
            }
            left[start] += sample * toLeft;
            if (!right.empty()) right[start] += sample * toRight;
            ++start;
        }
    }
};

/// White noise, boosted because the filters remove most of its energy.
void AddNoise(Random& random, Samples& samples) {
    // Spans -3 to 3. Going beyond 1 does no harm, since the gain is set after mixing.
    constexpr float scale = 3 * 0x1p-31f;
    for (size_t i = 0; i < Block; i += 2) {  // two samples a draw
        const uint64_t bits = random.Bits();
        // The samples are overwritten, not added to, and come in pairs, so Block has to be even.
        samples[i] = static_cast<float>(static_cast<int32_t>(bits)) * scale;
        samples[i + 1] = static_cast<float>(static_cast<int32_t>(bits >> 32)) * scale;
    }
}

// The phase belongs to the caller and carries on from block to block. Started anew, each block
// would begin with a click.
void AddTone(Wave wave, float volume, float step, float& phase, Samples& samples) {
    if (step >= 0.5f) return;  // above the Nyquist frequency
    for (float& sample : samples) {
        sample += volume * Oscillate(wave, phase, step);
        phase += step;
        if (phase >= 1) phase -= 1;
    }
}

void Play(const SoundRecipe::Voice& voice, const SoundRecipe::Voice::Step& step, uint64_t seed, Mix& mix) {
    const auto rate = static_cast<float>(mix.rate);
    // The envelope with the step's volume and the tremolo. A depth of 0.5 swings between half and
    // all of the envelope.
    const auto volumeAt = [&](float time) {
        const float wave = 0.5f + 0.5f * Sine(std::fmod(time * voice.tremoloRate, 1.0f));
        return voice.volume.At(time) * step.volume * (1 - voice.tremoloDepth * wave);
    };
    const bool isNoise = voice.wave == Wave::Noise;
    // Noise has no pitch, so a step's pitch shifts its filters.
    const float shift = (isNoise ? step.pitch : 1) / rate;
    // Negative times start at 0, because converting a negative float to an unsigned type is
    // undefined.
    const auto start = static_cast<size_t>(std::max(0.0f, step.time) * rate);
    const auto count = static_cast<size_t>(voice.volume.Keys().back().time * rate);

    // A generator for each step, so its noise depends on the seed alone.
    Random random(seed);
    StateVariableFilter low;
    StateVariableFilter high;
    std::vector<float> phases(voice.partials.size());
    float volume = volumeAt(0);
    for (size_t at = 0; at < count; at += Block) {
        const float time = static_cast<float>(at) / rate;
        Samples samples{};
        if (isNoise) {
            AddNoise(random, samples);
        } else {
            // In cycles per sample: 440 Hz at a rate of 44100 is about 0.01.
            const float pitch = voice.pitch.At(time) * step.pitch / rate;
            for (size_t i = 0; i < phases.size(); ++i) {
                AddTone(voice.wave, voice.partials[i].volume, pitch * voice.partials[i].pitch, phases[i],
                        samples);
            }
        }
        // A curve without keys leaves the filter out altogether. Otherwise the cutoff is set anew
        // for each block, while the filter keeps its state.
        if (!voice.lowPass.Keys().empty()) {
            low.Set(voice.lowPass.At(time) * shift, voice.resonance);
            low.LowPass(samples);
        }
        if (!voice.highPass.Keys().empty()) {
            high.Set(voice.highPass.At(time) * shift, voice.resonance);
            high.HighPass(samples);
        }
        // The volume is ramped across the block, and the end of one ramp is the start of the next,
        // so there are no stairs. It comes after the filters, so that their ringing fades with the
        // envelope too.
        const float next = volumeAt(static_cast<float>(at + Block) / rate);
        for (size_t i = 0; i < Block; ++i)
            samples[i] *= volume + (next - volume) * static_cast<float>(i) / Block;
        volume = next;
        // Whole blocks are computed, but only what lies within the count is added: 8 samples of
        // the second block if the count is 40.
        mix.Add(start + at, std::span(samples).first(std::min(Block, count - at)), voice.pan);
    }
}

/// The RMS of the loudest 100 ms, and the peak.
std::pair<float, float> Measure(std::vector<float> samples, int rate) {
    // Taken before the weighting, since clipping depends on the samples as they will be played.
    // The vector is passed by value because the filter changes it in place.
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    // Rough loudness weighting: the ear is less sensitive to bass.
    StateVariableFilter weighting;
    weighting.Set(250 / static_cast<float>(rate), 0);
    weighting.HighPass(samples);

    const auto window = static_cast<size_t>(rate / 10);
    double sum = 0;
    double loudest = 0;
    // The sum slides along: it gains the newest sample and loses the one that left the window.
    for (size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i];
        if (i >= window) sum -= samples[i - window] * samples[i - window];
        loudest = std::max(loudest, sum);
    }
    // A sound shorter than the window is still divided by all of it, so a 50 ms click counts as
    // quieter than a long tone of the same level.
    return {static_cast<float>(std::sqrt(loudest / static_cast<double>(window))), peak};
}

}  // namespace

// A given length wins even if voices last longer, and they are then cut off. Without one, the
// latest end counts: a step at 1 second with a last volume key at 0.1 gives 1.1. No voices give 0.
float SoundRecipe::Duration() const {
    float end = length;
    if (length > 0) return end;
    for (const Voice& voice : voices) {
        for (const Voice::Step& step : voice.steps)
            end = std::max(end, step.time + voice.volume.Keys().back().time);
    }
    return end;
}

Sound SoundRecipe::Synthesize() const {
    const bool isStereo = std::ranges::any_of(voices, [](const Voice& voice) { return voice.pan != 0; });
    const auto frames = static_cast<size_t>(std::ceil(Duration() * static_cast<float>(rate)));
    Sound sound{rate, isStereo ? 2 : 1, {}};
    // An empty sound still has its rate and channels.
    if (frames == 0) return sound;

    Mix mix{rate, loop, std::vector<float>(frames), std::vector<float>(isStereo ? frames : 0)};
    // Runs on through all steps, so that repeated noises differ. An echo of a noise voice is
    // therefore not an exact copy of it.
    uint64_t stepSeed = seed;
    for (const Voice& voice : voices) {
        for (const Voice::Step& step : voice.steps) Play(voice, step, ++stepSeed, mix);
    }
    auto [volume, peak] = Measure(mix.left, rate);
    if (isStereo) {
        const auto [otherVolume, otherPeak] = Measure(mix.right, rate);
        // Both sides share the gain of the louder one, which keeps the stereo balance.
        volume = std::max(volume, otherVolume);
        peak = std::max(peak, otherPeak);
    }
    constexpr float headroom = 0.7f;  // several sounds play at once
    // The peak limit wins over the loudness. At -24 dB the target RMS is 0.063; a measured 0.2
    // with a peak of 1 gets a factor of 0.32, while 0.05 would ask for 1.26 and is held at 0.7.
    // Silence gets 0 instead of a division by zero. Samples stay within about 22937, so the cast
    // to 16 bits cannot overflow.
    const float gain =
        peak > 0 ? 32767 * std::min(std::pow(10.0f, loudness / 20) / volume, headroom / peak) : 0;
    const auto toPcm = [](float sample) { return static_cast<int16_t>(std::lrint(sample)); };

    sound.samples.reserve(frames * static_cast<size_t>(sound.channels));
    const float fade = 0.003f * static_cast<float>(rate);  // a fade-out, against a click
    for (size_t i = 0; i < frames; ++i) {
        // Reaches 0 at the last frame, after about 132 frames at 44100 Hz. Loops go without it, as
        // a fade would be heard at each turn.
        const float end = loop ? gain : gain * std::min(1.0f, static_cast<float>(frames - 1 - i) / fade);
        sound.samples.push_back(toPcm(mix.left[i] * end));
        if (isStereo) sound.samples.push_back(toPcm(mix.right[i] * end));
    }
    return sound;
}

}  // namespace platform
