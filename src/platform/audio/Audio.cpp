/*
 * Turns sound recipes into OpenAL buffers and keeps them in a cache by path. Load does this at
 * once; LoadAsync synthesises on a worker and leaves the result in a queue, from which Update
 * makes the clip on its caller's thread. Update must therefore run for any asynchronous load to
 * finish. With loopback output it also renders as many samples as the elapsed time calls for.
 */
#include "platform/audio/Audio.h"

#include "platform/audio/AudioOutput.h"
#include "platform/audio/SoundRecipe.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"

#include <chrono>
#include <future>

#include <AL/al.h>

namespace platform {
namespace {

// The Audio constructed last, or null once that one is destroyed.
Audio* current = nullptr;

std::optional<SoundRecipe> ReadRecipe(const std::string& path) {
    const std::optional<std::string> text = Resources::Text(path + ".json");
    if (!text) return std::nullopt;
    try {
        return SoundRecipe::Read(path, *text);
    } catch (const std::exception& error) {
        LogError("the sound " + path + ": " + error.what());
        return std::nullopt;
    }
}

}  // namespace

AudioClip::AudioClip(std::shared_ptr<AudioOutput> output, const Sound& sound)
    : _output(std::move(output)), _length(sound.Length()) {
    // Without a context the buffer stays 0, which AudioSource::Play takes as nothing to play. The
    // length is known all the same.
    if (!_output->context) return;
    alGenBuffers(1, &_buffer);
    // The size is in bytes: one second of mono at 44100 Hz is 88200. OpenAL copies the samples, so
    // the Sound may go afterwards.
    alBufferData(_buffer, sound.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, sound.samples.data(),
                 static_cast<ALsizei>(sound.samples.size() * sizeof(int16_t)), sound.rate);
}

AudioClip::~AudioClip() {
    // The context still exists here, since _output is released only after this body.
    if (_buffer) alDeleteBuffers(1, &_buffer);
}

struct Audio::PendingLoad {
    std::string path;
    // Not valid when there is nothing to synthesise, because the clip was cached or its recipe
    // could not be read.
    std::future<Sound> sound;
    std::shared_ptr<ClipLoad> load;
};

Audio::Audio(Output output) : _output(AudioOutput::Open(output == Output::Loopback)) {
    current = this;
    // Registers once per process, however many Audio objects come and go. The callback looks up
    // the current one instead of capturing this, which could be gone by then.
    static const bool isRegistered = [] {
        Resources::OnReleaseUnused([] {
            if (current) current->ReleaseUnused();
        });
        return true;
    }();
    (void)isRegistered;
}

Audio::~Audio() {
    if (current == this) current = nullptr;
}

Audio* Audio::Current() { return current; }

ClipPtr Audio::Find(const std::string& path) const {
    const auto known = _clips.find(path);
    return known == _clips.end() ? nullptr : known->second;
}

void Audio::ReleaseUnused() {
    // A count of 1 means that only the cache itself holds the clip.
    std::erase_if(_clips, [](const auto& entry) { return entry.second.use_count() == 1; });
}

ClipPtr Audio::Load(std::string_view path) {
    const std::string name(path);
    ClipPtr clip = Find(name);
    if (clip) return clip;
    const std::optional<SoundRecipe> recipe = ReadRecipe(name);
    if (!recipe) return nullptr;
    clip = std::make_shared<AudioClip>(_output, recipe->Synthesize());
    _clips[name] = clip;
    return clip;
}

// The load is not done on return, even if the clip is cached or the recipe is missing; the next
// Update completes those two cases.
std::shared_ptr<ClipLoad> Audio::LoadAsync(std::string_view path) {
    auto load = std::make_shared<ClipLoad>();
    PendingLoad pending{std::string(path), {}, load};
    load->_clip = Find(pending.path);
    if (!load->_clip) {
        // Only synthesis runs on the worker: JSON nodes belong to the main thread.
        if (auto recipe = ReadRecipe(pending.path)) {
            // The async policy matters: a deferred future would never report ready to the poll in
            // Update.
            pending.sound =
                std::async(std::launch::async, [recipe = std::move(*recipe)] { return recipe.Synthesize(); });
        }
    }
    _pendingLoads.push_back(std::move(pending));
    return load;
}

void Audio::WaitForLoads() const {
    for (const PendingLoad& pending : _pendingLoads) {
        if (pending.sound.valid()) pending.sound.wait();
    }
}

void Audio::Update(double elapsed) {
    std::erase_if(_pendingLoads, [this](PendingLoad& pending) {
        if (pending.sound.valid()) {
            // A zero timeout only polls, so a frame does not stall; the load stays queued for a
            // later Update.
            if (pending.sound.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
            const Sound sound = pending.sound.get();
            ClipPtr clip = Find(pending.path);  // it may have been loaded synchronously meanwhile
            if (!clip) clip = std::make_shared<AudioClip>(_output, sound);
            _clips[pending.path] = pending.load->_clip = clip;
        }
        pending.load->_isDone = true;
        return true;
    });

    _loopbackSamples.clear();
    // Returns before the time is added, so a pause is not rendered afterwards.
    if (!_output->isLoopback || _isPaused) return;
    _unrenderedSeconds += elapsed;
    // Rounds down and carries the rest over. For 0.01001 s that is 441.441 frames: 441 are
    // rendered and 0.00001 s is kept, so the sound does not drift from the frame time.
    const int frames = static_cast<int>(_unrenderedSeconds * AudioOutput::Rate);
    _unrenderedSeconds -= static_cast<double>(frames) / AudioOutput::Rate;
    _loopbackSamples.resize(static_cast<size_t>(frames) * 2);
    _output->Render(_loopbackSamples.data(), frames);
}

void Audio::SetMuted(bool muted) {
    if (_output->context) alListenerf(AL_GAIN, muted ? 0.0f : AudioOutput::MasterGain);
}

void Audio::SetPaused(bool paused) {
    if (paused != _isPaused) _output->SetPaused(paused);
    _isPaused = paused;
}

}  // namespace platform
