#pragma once

#include "platform/base/math/Curve.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {

/// Samples as they are played; those of a stereo sound alternate, left first.
struct Sound {
    int rate = 44100;  ///< a second
    int channels = 1;
    std::vector<int16_t> samples;

    double Length() const { return static_cast<double>(samples.size()) / channels / rate; }
};

/// How a sound is made, as `content/sounds/NAME.json` tells it. docs/sounds.md explains the keys to authors.
///
/// The sounds are made when they are loaded: most take less than a millisecond, and no binary file has to
/// follow the change of a recipe.
struct SoundRecipe {
    enum class Wave { Sine, Triangle, Saw, Square, Noise };

    /// One tone or noise, repeated at each of its steps.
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
        // Over the seconds since the step. The volume ends with its last key, and the voice with it.
        Curve volume;
        Curve pitch;    ///< Hz
        Curve lowPass;  ///< Hz; without keys nothing is cut
        Curve highPass;
        float resonance = 0;     ///< 0 to 1: how much the filters stress their edge
        float tremoloRate = 0;   ///< Hz
        float tremoloDepth = 0;  ///< 0 to 1
        float pan = 0;           ///< -1 left, 1 right
    };

    std::vector<Voice> voices;
    int rate = 44100;      ///< half of it will do for long dull sounds
    float length = 0;      ///< seconds; 0: until the last voice ends
    float loudness = -24;  ///< dB of the loudest tenth of a second, as the ear weighs it
    bool loop = false;     ///< what rings beyond the end sounds at the beginning

    /// Raises an error that tells what is wrong with the text.
    static SoundRecipe Read(std::string_view text);
    float Duration() const;
    /// The same samples at every call. May run on a worker.
    Sound Synthesize() const;
};

}  // namespace platform
