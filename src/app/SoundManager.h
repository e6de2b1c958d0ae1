#pragma once

#include "app/ManagerBase.h"
#include "platform/audio/Audio.h"
#include "platform/audio/AudioSource.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class AudioView;

/// Plays the sounds of the game by their names in the design data: short effects, in the ears or at a place
/// of the scene, and one piece of music at a time.
class SoundManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;

    /// `immediate` loads the sound within this call, so that it begins without a delay of some frames.
    void PlaySound(std::string_view name, bool immediate = false);
    /// In 3D, the sound comes from where `followSoundPlacer` is, as long as it is there.
    void PlaySound(std::string_view name, SceneObject* followSoundPlacer, bool is3D, bool immediate);
    /// Music, again and again until another piece begins or it is stopped.
    void PlayBattleSound(std::string_view name);
    void StopBattleSound();
    /// All effects; the music goes on.
    void StopAllSound();

    /// The ears of a scene; none gives those of the root back.
    void SetListener(AudioListener* listener);

    bool IsMute() const { return _isMute; }
    void SetMute(bool mute);
    bool IsMuteBattle() const { return _isMuteBattle; }
    void SetMusicMute(bool mute);

 private:
    Routine Play(std::string name, Handle<SceneObject> followSoundPlacer, bool is3D, bool immediate);
    Routine PlayMusic(std::string name);
    const AudioView* FindView(const std::string& name) const;
    AudioSource* NewSource(const std::string& name);
    AudioSource* TakeSource();
    void ReturnSource(AudioSource& source);

    Handle<GameManager> _manager;
    Handle<AudioListener> _audioListener;
    Handle<SceneObject> _audioSourcePlace;
    Handle<AudioListener> _currentAudioListener;

    std::vector<AudioSource*> _audioSources;  // all that were ever made
    std::vector<AudioSource*> _pool;          // those that are free
    Handle<AudioSource> _main;                // the music
    std::map<std::string, ClipPtr, std::less<>> _poolClip;
    bool _isMute = false;
    bool _isMuteBattle = false;
};

}  // namespace game
