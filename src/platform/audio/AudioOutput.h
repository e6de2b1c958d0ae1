#pragma once

#include <memory>
#include <string>

#include <AL/alc.h>

namespace platform {

/// The OpenAL device and context, shared by the clips so that it outlives them.
struct AudioOutput {
    static constexpr int Rate = 44100;  // sample rate of the loopback device
    // Recipes leave headroom for many sounds at once. This lifts the mix to the loudness of other games; the
    // limiter catches the peaks.
    static constexpr float MasterGain = 4;

    ALCdevice* device = nullptr;  // null: no audio
    ALCcontext* context = nullptr;
    bool isLoopback = false;

    AudioOutput() = default;
    AudioOutput(const AudioOutput&) = delete;
    AudioOutput& operator=(const AudioOutput&) = delete;
    ~AudioOutput();

    static std::shared_ptr<AudioOutput> Open(bool isLoopback);

    void Render(float* samples, int frames);
    void SetPaused(bool paused);
};

}  // namespace platform
