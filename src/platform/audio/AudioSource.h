#pragma once

#include "platform/audio/Audio.h"
#include "platform/base/Vector.h"
#include "platform/base/math/Curve.h"
#include "platform/scene/Component.h"

namespace platform {

/// A mixer bus: one gain for all the sources that are routed to it.
class AudioMixerGroup : public Component {
 public:
    void Read(Fields& fields) override;

    float Volume = 1;
};

/// Plays one clip at a time, in 2D or at its object's position. No Doppler effect.
class AudioSource : public Component {
 public:
    void Read(Fields& fields) override;
    void OnLateFrame() override { UpdateSpatialization(); }
    void OnDisable() override { Stop(); }

    const ClipPtr& Clip() const { return _clip; }
    /// Stops playback.
    void SetClip(ClipPtr clip);
    /// Restarts the clip. Does nothing without a clip, or while the component is not running.
    void Play();
    void Stop();
    bool IsPlaying() const;

    bool IsLooping() const { return _isLooping; }
    void SetLooping(bool looping);
    bool IsMute() const { return _isMute; }
    void SetMute(bool mute);
    float Volume() const { return _volume; }
    /// Null plays straight to the device.
    void SetOutput(AudioMixerGroup* output) { _output = output; }
    /// 0 is 2D; 1 is fully 3D, attenuated by the roll-off curve.
    void SetSpatialBlend(float blend);
    /// Volume over distance, which runs from 0 to 1 at `maxDistance`.
    void SetRollOff(Curve curve, float maxDistance);

 private:
    void UpdateSpatialization();

    ClipPtr _clip;
    Handle<AudioMixerGroup> _output;
    Curve _rollOff{{0, 1, 0, -1}, {1, 0, -1, 0}};
    float _maxDistance = 50;
    float _volume = 1;
    float _spatialBlend = 0;
    bool _isLooping = false;
    bool _isMute = false;
    unsigned _source = 0;  // the OpenAL source, while playing
};

/// 3D sounds are heard from its object. The listener enabled last is active; without one only 2D sounds are
/// audible.
class AudioListener : public Component {
 public:
    ~AudioListener() override;
    void OnEnable() override;
    void OnDisable() override;

    static AudioListener* Active();
};

}  // namespace platform
