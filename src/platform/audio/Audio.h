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

/// A sound that can be played, made from the recipe `content/PATH.json`. Kept by those who use it.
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

/// A clip that is made beside the game, which goes on meanwhile.
class ClipLoad : public Operation {
 public:
    bool IsDone() const override { return _isDone; }
    /// None when the load failed.
    const ClipPtr& Clip() const { return _clip; }

 private:
    friend class Audio;
    ClipPtr _clip;
    bool _isDone = false;
};

/// The way to the loudspeakers. The application makes one before the scenes and calls Update once a frame;
/// sources and listeners find it by themselves. Without one they are silent, and so are they without a sound
/// device, which is logged once.
class Audio {
 public:
    enum class Output {
        Device,
        Loopback  ///< Heard by nobody but `Heard`: time passes with the frames, as scripts and tests need it.
    };

    explicit Audio(Output output);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;
    static Audio* Current();

    /// A missing or broken recipe gives none, with a line in the log. What was loaded stays until the unused
    /// resources are released.
    ClipPtr Load(std::string_view path);
    std::shared_ptr<ClipLoad> LoadAsync(std::string_view path);

    void Update(double elapsed);
    /// Everything stands still, and goes on later where it was.
    void SetPaused(bool paused);
    bool IsPaused() const { return _isPaused; }

    /// What the last Update played into the frames: left and right in turns, 1 is full scale.
    const std::vector<float>& LoopbackSamples() const { return _loopbackSamples; }

 private:
    struct PendingLoad;

    ClipPtr Find(const std::string& path) const;
    void ReleaseUnused();

    std::shared_ptr<AudioOutput> _output;
    std::map<std::string, ClipPtr> _clips;
    std::vector<PendingLoad> _pendingLoads;
    std::vector<float> _loopbackSamples;
    double _unrenderedSeconds = 0;  // seconds that are not rendered yet
    bool _isPaused = false;
};

}  // namespace platform
