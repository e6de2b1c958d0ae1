/*
 * Opens either the default sound device or a loopback device that renders into memory, and makes
 * its context current. If any step fails, Open gives an output with null pointers, which the
 * callers test for before they use OpenAL. Functions of OpenAL extensions are looked up by name at
 * run time. The destructor undoes the steps in reverse.
 */
#include "platform/audio/AudioOutput.h"

#include "platform/base/Log.h"

#include <cstdlib>
#include <filesystem>
#include <vector>

#include <AL/al.h>
#include <AL/alext.h>

namespace platform {
namespace {

template <class Function>
Function Extension(ALCdevice* device, const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(device, name));
}

/// An ALSA PCM device or a PulseAudio server.
bool HasSoundDevice() {
    std::error_code error;
    // With the error code, a missing folder gives an empty loop instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator("/dev/snd", error)) {
        if (entry.path().filename().string().starts_with("pcm")) return true;
    }
    const char* session = std::getenv("XDG_RUNTIME_DIR");
    return std::getenv("PULSE_SERVER") ||
           (session && std::filesystem::exists(std::filesystem::path(session) / "pulse/native", error));
}

ALCdevice* OpenDevice(bool isLoopback) {
    if (isLoopback) {
        const auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
        return open ? open(nullptr) : nullptr;
    }
    // Without a device OpenAL tries every backend and prints an error for each.
    if (!HasSoundDevice()) return nullptr;
    return alcOpenDevice(nullptr);
}

}  // namespace

std::shared_ptr<AudioOutput> AudioOutput::Open(bool isLoopback) {
    auto output = std::make_shared<AudioOutput>();
    output->isLoopback = isLoopback;
    // The last 0 keeps a level that the user has already set.
    setenv("ALSOFT_LOGLEVEL", "0", 0);
    output->device = OpenDevice(isLoopback);
    if (output->device) {
        std::vector<ALCint> settings{ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE};
        if (isLoopback) {
            // A loopback context has no hardware to take its format from, so it must be told.
            // Stereo floats match the two samples per frame that Audio::Update reserves.
            settings.insert(settings.end(), {ALC_FREQUENCY, Rate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
                                             ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT});
        }
        settings.push_back(0);  // ends the list
        output->context = alcCreateContext(output->device, settings.data());
    }
    if (!output->context || !alcMakeContextCurrent(output->context)) {
        LogWarning("no sound device; continuing without audio");
        // The failed output closes whatever it had opened when it goes out of scope. The new one
        // has isLoopback false, so Audio::Update will not call Render without a device.
        return std::make_shared<AudioOutput>();
    }
    alDistanceModel(AL_NONE);  // sources apply their own roll-off curves
    alListenerf(AL_GAIN, MasterGain);
    return output;
}

AudioOutput::~AudioOutput() {
    if (context) {
        // OpenAL does not allow a current context to be destroyed, and the device can be closed
        // only after its context is gone.
        if (alcGetCurrentContext() == context) alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
    }
    if (device) alcCloseDevice(device);
}

void AudioOutput::Render(float* samples, int frames) {
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>(nullptr, "alcRenderSamplesSOFT");
    // A frame is a left and a right sample, so the array must hold twice as many floats as frames.
    render(device, samples, frames);
}

void AudioOutput::SetPaused(bool paused) {
    // A loopback device needs no pause: Audio::Update just stops rendering.
    if (!device || isLoopback) return;
    static const auto pause = Extension<LPALCDEVICEPAUSESOFT>(device, "alcDevicePauseSOFT");
    static const auto resume = Extension<LPALCDEVICERESUMESOFT>(device, "alcDeviceResumeSOFT");
    (paused ? pause : resume)(device);
}

}  // namespace platform
