#pragma once

#include "platform/audio/Audio.h"
#include "platform/base/Vector.h"
#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

namespace platform {

/// Plays one clip at a time, at the place of its object or right at the listener's ears. Moving sources do
/// not change their pitch.
class AudioSource : public Component {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override { UpdateSpatialization(); }
    void OnDisable() override { Stop(); }

    const ClipPtr& Clip() const { return _clip; }
    /// Stops what plays.
    void SetClip(ClipPtr clip);
    /// From the beginning. Nothing happens without a clip, or while the source is not running.
    void Play();
    void Stop();
    bool IsPlaying() const;

    bool IsLooping() const { return _isLooping; }
    void SetLooping(bool looping);
    bool IsMute() const { return _isMute; }
    void SetMute(bool mute);
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    /// 0: the same everywhere; 1: from its place, as loud as the roll-off says.
    float SpatialBlend() const { return _spatialBlend; }
    void SetSpatialBlend(float blend);
    /// Volume over distance, which runs from 0 to 1 at `maxDistance`.
    void SetRollOff(Curve curve, float maxDistance);

 private:
    void UpdateSpatialization();

    ClipPtr _clip;
    Curve _rollOff{{0, 1, 0, -1}, {1, 0, -1, 0}};
    float _maxDistance = 50;
    float _volume = 1;
    float _spatialBlend = 0;
    bool _isLooping = false;
    bool _isMute = false;
    unsigned _source = 0;  // of the sound library, while something plays
};

/// The ears: sounds with a place are heard from its object. The one that was enabled last counts; without
/// any, only sounds without a place are heard.
class AudioListener : public Component {
 public:
    ~AudioListener() override;
    void OnEnable() override;
    void OnDisable() override;

    static AudioListener* Active();
};

}  // namespace platform
