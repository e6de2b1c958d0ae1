#pragma once

#include "app/ManagerBase.h"
#include "platform/audio/Audio.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class AudioListener;
class AudioSource;
}  // namespace platform

namespace game {

class AudioView;

/// Plays the sounds of the game by their names in the design data: short effects, in the ears or at a place
/// of the scene, and one piece of music at a time. Silent until the design data is there.
class SoundManager : public ManagerBase {
 public:
    void Read(Fields& fields) override;
    void Init(GameManager& manager) override;
    void Dispose() override;

    /// `immediate`: the sound begins within this call, also when it has to be made first.
    void PlaySound(std::string_view name, bool immediate = false);
    /// In 3D, it comes from where `followSoundPlacer` is, and goes on at its last place when that is gone.
    void PlaySound(std::string_view name, SceneObject* followSoundPlacer, bool is3D, bool immediate);
    /// Music, again and again until another piece begins or it is stopped.
    void PlayBattleSound(std::string_view name);
    void StopBattleSound();
    /// All effects; the music goes on.
    void StopAllSound();

    /// The ears of a scene; none gives the default ones back.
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
    Handle<AudioListener> _audioListener;
    Handle<AudioListener> _currentAudioListener;
    Handle<SceneObject> _audioSourcePlace;  // above the objects of all sources

    std::vector<AudioSource*> _audioSources;  // of effects: all that were ever made
    std::vector<AudioSource*> _pool;          // those of them that are free
    AudioSource* _main = nullptr;             // of the music
    std::map<std::string, ClipPtr, std::less<>> _poolClip;
    bool _isMute = false;
    bool _isMuteBattle = false;
};

}  // namespace game
