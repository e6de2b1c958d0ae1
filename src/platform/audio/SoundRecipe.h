#pragma once

#include "platform/base/math/Curve.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {

/// 16-bit PCM; stereo is interleaved, left first.
struct Sound {
    int rate = 44100;  ///< Hz
    int channels = 1;
    std::vector<int16_t> samples;

    double Length() const { return static_cast<double>(samples.size()) / channels / rate; }
};

/// The synthesiser patch in `content/sounds/NAME.json`; docs/sounds.md explains the keys. Sounds are
/// synthesised on load: most take under a millisecond, and no binary file has to be kept in sync.
struct SoundRecipe {
    enum class Wave { Sine, Triangle, Saw, Square, Noise };

    /// An oscillator or noise source with its filters, triggered at each of its steps.
    struct Voice {
        struct Step {
            float time;       ///< seconds
            float pitch = 1;  ///< factor
            float volume = 1;
        };
        struct Partial {
            float pitch;  ///< factor
            float volume;
        };

        Wave wave = Wave::Sine;
        std::vector<Partial> partials{{1, 1}};
        std::vector<Step> steps{{0}};
        // Envelopes over the seconds since the step. The voice ends with the last volume key.
        Curve volume;
        Curve pitch;    ///< Hz
        Curve lowPass;  ///< cutoff in Hz; no keys bypass the filter
        Curve highPass;
        float resonance = 0;     ///< of the filters, 0 to 1
        float tremoloRate = 0;   ///< Hz
        float tremoloDepth = 0;  ///< 0 to 1
        float pan = 0;           ///< -1 left, 1 right
    };

    std::vector<Voice> voices;
    uint64_t seed = 0;     ///< of the noise and of scattered steps
    int rate = 44100;      ///< half is enough for long sounds without treble
    float length = 0;      ///< seconds; 0: until the last voice ends
    float loudness = -24;  ///< weighted RMS of the loudest 100 ms, in dB
    bool loop = false;     ///< tails wrap round to the beginning

    /// The name seeds the noise, or sounds with the same envelopes would be the same sound. Throws JsonError
    /// for an invalid recipe.
    static SoundRecipe Read(std::string_view name, std::string_view text);
    float Duration() const;
    /// Deterministic and thread-safe.
    Sound Synthesize() const;
};

}  // namespace platform
