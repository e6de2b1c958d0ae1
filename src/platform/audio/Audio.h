#pragma once

#include "platform/scene/Routine.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

struct Sound;
struct SoundRecipe;
struct AudioOutput;

/// An OpenAL buffer synthesised from the recipe `content/PATH.json`. Shared by its users.
class AudioClip {
 public:
    AudioClip(std::shared_ptr<AudioOutput> output, const Sound& sound);
    ~AudioClip();
    AudioClip(const AudioClip&) = delete;
    AudioClip& operator=(const AudioClip&) = delete;

    double Length() const { return _length; }  ///< seconds
    unsigned Buffer() const { return _buffer; }

 private:
    std::shared_ptr<AudioOutput> _output;
    double _length;
    unsigned _buffer = 0;
};

using ClipPtr = std::shared_ptr<AudioClip>;

/// An asynchronous clip load.
class ClipLoad : public Operation {
 public:
    bool IsDone() const override { return _isDone; }
    /// Null when the load failed.
    const ClipPtr& Clip() const { return _clip; }

 private:
    friend class Audio;
    ClipPtr _clip;
    bool _isDone = false;
};

/// The OpenAL device and the clip cache. Application creates it before any scene and calls Update once a
/// frame. Without it, or without a sound device (logged once), sources are silent.
class Audio {
 public:
    enum class Output {
        Device,
        Loopback  ///< Renders into LoopbackSamples, in step with the frames; for scripts and tests.
    };

    explicit Audio(Output output);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;
    static Audio* Current();

    /// Null, and logged, for a missing or broken recipe. Clips stay cached until unused resources are
    /// released.
    ClipPtr Load(std::string_view path);
    std::shared_ptr<ClipLoad> LoadAsync(std::string_view path);
    /// Blocks until the next Update can finish every pending load.
    void WaitForLoads() const;

    void Update(double elapsed);
    /// Pauses all sources; they resume where they were.
    void SetPaused(bool paused);
    bool IsPaused() const { return _isPaused; }
    /// Silences all sources; they play on unheard.
    void SetMuted(bool muted);

    /// What the last Update rendered: interleaved stereo, 1 is full scale.
    const std::vector<float>& LoopbackSamples() const { return _loopbackSamples; }

 private:
    struct PendingLoad;

    ClipPtr Find(const std::string& path) const;
    void ReleaseUnused();

    std::shared_ptr<AudioOutput> _output;
    std::map<std::string, ClipPtr> _clips;
    std::vector<PendingLoad> _pendingLoads;
    std::vector<float> _loopbackSamples;
    double _unrenderedSeconds = 0;  // the remainder of less than one sample
    bool _isPaused = false;
};

}  // namespace platform
