#pragma once

#include "app/ManagerBase.h"
#include "platform/audio/Audio.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class AudioListener;
class AudioMixerGroup;
class AudioSource;
}  // namespace platform

namespace game {

class AudioView;
class AudioViews;

/// Plays the sounds of "audio_views" by name: 2D and 3D effects from a pool of sources, and one music track.
class SoundManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;

    /// `immediate`: an uncached clip is loaded synchronously, so the sound starts within this call.
    void PlaySound(std::string_view name, bool immediate = false);
    /// A 3D sound follows `followSoundPlacer`, and stays at its last position when that is destroyed.
    void PlaySound(std::string_view name, SceneObject* followSoundPlacer, bool is3D, bool immediate);
    /// Loops a music track until it is stopped or replaced.
    void PlayBattleSound(std::string_view name);
    void StopBattleSound();
    /// All effects; the music goes on.
    void StopAllSound();

    /// Activates a scene's listener; null restores the default one.
    void SetListener(AudioListener* listener);

    bool IsMute() const { return _isMute; }
    void SetMute(bool mute);
    bool IsMuteBattle() const { return _isMuteBattle; }
    void SetMusicMute(bool mute);

 private:
    const AudioView* FindView(std::string_view name) const;
    Routine Play(const AudioView& view, Handle<SceneObject> followSoundPlacer, bool is3D, bool immediate);
    Routine PlayMusic(std::string name);
    AudioSource* MakeSource(const char* name);
    AudioSource& TakeSource();
    void ReturnSource(AudioSource& source);

    const GameManager* _manager = nullptr;
    std::shared_ptr<const AudioViews> _startupSounds;  // for the dialogs that open before the design data
    Handle<AudioListener> _audioListener;
    Handle<AudioListener> _currentAudioListener;
    Handle<AudioMixerGroup> OutputAudioMixerGroup;  // of the effects and the music
    Handle<SceneObject> AudioSourcePlace;           // parent of all source objects
    std::vector<AudioSource*> _audioSources;        // every effect source
    std::vector<AudioSource*> _pool;                // the idle ones
    AudioSource* _main = nullptr;                   // the music source
    std::map<std::string, ClipPtr, std::less<>> _poolClip;
    bool _isMute = false;
    bool _isMuteBattle = false;
};

}  // namespace game
