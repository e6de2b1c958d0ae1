/*
 * Plays clips through OpenAL sources and places them around the active listener. A source is
 * created by Play and deleted by Stop, so a nonzero _source marks one that exists, though it may
 * have played to its end. Gain and position are computed in one place, UpdateSpatialization, which
 * runs before playback starts, every late frame and after most setters. Enabled listeners form a
 * list whose last entry is the active one.
 */
#include "platform/audio/AudioSource.h"

#include "platform/base/Math.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Fields.h"

#include <algorithm>

#include <AL/al.h>
#include <AL/alext.h>

namespace platform {
namespace {

std::vector<AudioListener*>& Listeners() {
    static std::vector<AudioListener*> listeners;
    return listeners;
}

}  // namespace

void AudioMixerGroup::Read(Fields& fields) { fields.Get("volume", Volume); }

void AudioSource::Read(Fields& fields) {
    std::string clip;
    fields.Get("clip", clip);
    fields.Get("loop", _isLooping);
    fields.Get("volume", _volume);
    fields.Get("spatialBlend", _spatialBlend);
    fields.Offer<&AudioSource::Play>("Play", this);
    fields.Offer<&AudioSource::Stop>("Stop", this);
    if (clip.empty()) return;
    const auto file = Resources::Locate(clip + ".json");
    // Checked apart from loading, so that a wrong path is reported even when there is no Audio.
    if (!file || !std::filesystem::exists(*file)) {
        fields.Report("names a sound that does not exist");
    } else if (Audio::Current()) {
        _clip = Audio::Current()->Load(clip);
    }
}

void AudioSource::SetClip(ClipPtr clip) {
    // The source must let go of the old clip's buffer before the clip may be released.
    Stop();
    _clip = std::move(clip);
}

void AudioSource::Play() {
    Stop();
    if (!_clip || !_clip->Buffer() || !IsRunning()) return;
    // Clears any earlier error, so that the check below sees only that of alGenSources.
    alGetError();
    alGenSources(1, &_source);
    if (alGetError() != AL_NO_ERROR) {  // out of voices
        _source = 0;
        return;
    }
    alSourcei(_source, AL_BUFFER, static_cast<ALint>(_clip->Buffer()));
    alSourcei(_source, AL_LOOPING, _isLooping);
    // Positions are given in the listener's space, as UpdateSpatialization computes them.
    alSourcei(_source, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(_source, AL_SOURCE_RADIUS, 1);  // or a source at the listener would jump between left and right
    // Before the start, or the first samples would be heard at default gain and position.
    UpdateSpatialization();
    alSourcePlay(_source);
}

void AudioSource::Stop() {
    if (!_source) return;
    alDeleteSources(1, &_source);
    _source = 0;
}

bool AudioSource::IsPlaying() const {
    if (!_source) return false;
    ALint state = 0;
    alGetSourcei(_source, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}

void AudioSource::SetLooping(bool looping) {
    _isLooping = looping;
    if (_source) alSourcei(_source, AL_LOOPING, looping);
}

void AudioSource::SetMute(bool mute) {
    _isMute = mute;
    UpdateSpatialization();
}

void AudioSource::SetSpatialBlend(float blend) {
    // The blend is used as a fraction below, so it has to stay within 0 to 1.
    _spatialBlend = Clamp01(blend);
    UpdateSpatialization();
}

void AudioSource::SetRollOff(Curve curve, float maxDistance) {
    _rollOff = std::move(curve);
    _maxDistance = maxDistance;
    UpdateSpatialization();
}

void AudioSource::UpdateSpatialization() {
    if (!_source) return;
    float volume = _isMute ? 0 : _volume * (_output ? _output->Volume : 1);
    Vector3 position{0, 0, 0};
    if (_spatialBlend > 0) {
        const AudioListener* listener = AudioListener::Active();
        if (listener) {
            const Vector3 offset = Object()->Position() - listener->Object()->Position();
            // Scaling by the blend draws the sound towards the listener, where it has no
            // direction.
            position = Inverse(listener->Object()->Rotation()) * offset * _spatialBlend;
        }
        // Dividing by the blend restores the true distance: 10 units away at blend 0.5 gives a
        // position of length 5, and 5 / 0.5 / 50 = 0.2. If the curve is 0.6 there, the gain factor
        // is halfway from 1, so 0.8. Without a listener the far end of the curve applies.
        const float distance = listener ? Length(position) / _spatialBlend / _maxDistance : 1;
        volume *= Lerp(1, Clamp01(_rollOff.At(distance)), _spatialBlend);
    }
    // OpenAL rejects a negative gain and would keep the previous one.
    alSourcef(_source, AL_GAIN, std::max(0.0f, volume));
    alSource3f(_source, AL_POSITION, position.x, position.y, -position.z);  // OpenAL looks along -z
}

// Also covers a listener destroyed while enabled; erasing one that is no longer listed does
// nothing.
AudioListener::~AudioListener() { std::erase(Listeners(), this); }
void AudioListener::OnEnable() { Listeners().push_back(this); }
void AudioListener::OnDisable() { std::erase(Listeners(), this); }
// When the last one is disabled, the one enabled before it takes over again.
AudioListener* AudioListener::Active() { return Listeners().empty() ? nullptr : Listeners().back(); }

}  // namespace platform
