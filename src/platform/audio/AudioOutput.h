#pragma once

#include <memory>
#include <string>

#include <AL/alc.h>

namespace platform {

/// The opened device of the sound library. It closes after the last clip and source that use it.
struct AudioOutput {
    static constexpr int Rate = 44100;  // of what is rendered into the frames

    ALCdevice* device = nullptr;  // none: nothing can be heard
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
