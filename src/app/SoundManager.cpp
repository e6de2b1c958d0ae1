/*
 * Plays short sounds on a pool of reusable sources and music on one looping source of its own.
 * PlaySound finds a view by name and starts Play, which gets the clip from the cache or loads it,
 * takes a source, waits out the clip's length and gives the source back. _audioSources holds all
 * sources made for sounds, _pool just the free ones. Read must come before Init, and Init before
 * any playing.
 */
#include "app/SoundManager.h"

#include "app/AudioViews.h"
#include "app/GameManager.h"
#include "app/GameServices.h"
#include "design/References.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/services/Preferences.h"

namespace game {
namespace {

// A start value, no limit: a fifth sound at the same time makes TakeSource add a fifth source.
constexpr int FirstSources = 4;

struct RollOff {
    Curve volume;  // by fraction of maxDistance
    float maxDistance;
};

// A loud sound keeps about 0.08 of its volume at 15.4 (0.771 of 20), while a normal one has
// already reached zero at 10.
const RollOff& RollOffOf(const AudioView& view) {
    static const RollOff loud{
        Curve::Through({{0, 1}, {0.2812697f, 0.9154363f}, {0.771373f, 0.07859666f}, {1, 0}}), 20};
    static const RollOff normal{
        Curve::Through(
            {{0, 1}, {0.1669145f, 0.9261854f}, {0.5511072f, 0.2189305f}, {0.7786723f, 0.03918298f}, {1, 0}}),
        10};
    return view.IsLoud() ? loud : normal;
}

}  // namespace

void SoundManager::Read(Fields& fields) {
    fields.Need("audioListener", _audioListener);
    fields.Get("outputAudioMixerGroup", OutputAudioMixerGroup);
    fields.Need("audioSourcePlace", AudioSourcePlace);
    // Stands in when the template has no start-up sounds, so FindView always has a set to search.
    NodePtr startupSounds = JsonNode::Make();
    fields.Get("startupSounds", startupSounds);
    _startupSounds = std::make_shared<AudioViews>(startupSounds);
}

void SoundManager::Init(GameManager& manager) {
    _manager = &manager;
    for (int i = 0; i < FirstSources; ++i) _audioSources.push_back(MakeSource("sound"));
    // Fills the pool: MakeSource does not put the new sources there, ReturnSource does.
    StopAllSound();
    _main = MakeSource("main_sound");
    SetListener(nullptr);
    const Preferences& preferences = *manager.Services().preferences;
    // Both mute calls need the sources made above.
    SetMute(preferences.GetInt("mute") > 0);
    SetMusicMute(preferences.GetInt("music_mute") > 0);
}

void SoundManager::Dispose() {
    // Comes first, because a running Play still holds a reference to a source that is destroyed
    // below.
    StopAllSound();
    for (AudioSource* source : _audioSources) source->Object()->Destroy();
    if (_main) _main->Object()->Destroy();
    _audioSources.clear();
    _pool.clear();
    _main = nullptr;
}

const AudioView* SoundManager::FindView(std::string_view name) const {
    const auto& views = _manager->References().AudioViews;
    // Once the design data is built, the start-up sounds are no longer searched, even for a
    // missing name.
    return views.IsBuilt() ? views().Find(name) : _startupSounds->Find(name);
}

void SoundManager::PlaySound(std::string_view name, bool immediate) {
    PlaySound(name, nullptr, false, immediate);
}

void SoundManager::PlaySound(std::string_view name, SceneObject* followSoundPlacer, bool is3D,
                             bool immediate) {
    if (name.empty()) return;
    if (const AudioView* view = FindView(name)) {
        StartRoutine(Play(*view, followSoundPlacer, is3D, immediate));
    } else {
        LogWarning("sound not found - " + std::string(name));
    }
}

Routine SoundManager::Play(const AudioView& view, Handle<SceneObject> followSoundPlacer, bool is3D,
                           bool immediate) {
    if (!Audio::Current() || !view.CheckPlay()) co_return;
    ClipPtr clip = _poolClip[view.Id()];
    if (!clip && immediate) {
        clip = Audio::Current()->Load(view.Path());
    } else if (!clip) {
        const auto load = Audio::Current()->LoadAsync(view.Path());
        co_await load;
        clip = load->Clip();
    }
    // No source has been taken yet, so there is none to return. The cache entry stays null and the
    // next request loads again.
    if (!clip) co_return;
    _poolClip[view.Id()] = clip;

    AudioSource& source = TakeSource();
    const auto follow = [&] {
        if (is3D && followSoundPlacer) source.Object()->SetPosition(followSoundPlacer->Position());
    };
    // A pooled source still has the settings of its last sound, so all of them are set anew.
    source.SetEnabled(true);
    source.SetMute(_isMute);
    source.SetSpatialBlend(is3D ? 1 : 0);
    source.SetRollOff(RollOffOf(view).volume, RollOffOf(view).maxDistance);
    source.SetClip(clip);
    follow();
    source.Play();
    // A clip of 1 s at 0.25 s a frame waits four frames, then frees its source.
    for (double remaining = clip->Length(); remaining > 0; remaining -= Time().delta) {
        follow();
        co_await EndOfFrame{};
    }
    ReturnSource(source);
}

void SoundManager::PlayBattleSound(std::string_view name) {
    if (!name.empty()) StartRoutine(PlayMusic(std::string(name)));
}

Routine SoundManager::PlayMusic(std::string name) {
    const AudioView& view = _manager->References().AudioViews()[name];
    if (!Audio::Current()) co_return;
    const auto load = Audio::Current()->LoadAsync(view.Path());
    co_await load;
    if (!load->Clip()) co_return;
    // Until here the previous music plays on, and a failed load leaves it untouched.
    _main->SetClip(load->Clip());
    _main->SetLooping(true);
    _main->Play();
}

void SoundManager::StopBattleSound() { _main->Stop(); }

void SoundManager::StopAllSound() {
    // Routines end first, so none can return its source a second time. The pool is emptied before
    // all sources go back: with three of four free, it would otherwise hold seven entries, three
    // of them twice.
    StopRoutines();
    _poolClip.clear();
    _pool.clear();
    for (AudioSource* source : _audioSources) ReturnSource(*source);
}

AudioSource* SoundManager::MakeSource(const char* name) {
    auto* source = GetWorld().Make(name, AudioSourcePlace.Get())->Add<AudioSource>();
    source->SetOutput(OutputAudioMixerGroup.Get());
    return source;
}

AudioSource& SoundManager::TakeSource() {
    if (_pool.empty()) {
        // Also listed in _audioSources, so that SetMute and Dispose reach it.
        _audioSources.push_back(MakeSource("sound"));
        return *_audioSources.back();
    }
    AudioSource* source = _pool.back();
    _pool.pop_back();
    return *source;
}

void SoundManager::ReturnSource(AudioSource& source) {
    source.SetClip(nullptr);
    source.SetEnabled(false);
    _pool.push_back(&source);
}

void SoundManager::SetListener(AudioListener* listener) {
    // Off before on, so passing the current listener again leaves it enabled. Null brings back the
    // manager's own.
    if (_currentAudioListener) _currentAudioListener->SetEnabled(false);
    _currentAudioListener = listener ? listener : _audioListener.Get();
    _currentAudioListener->SetEnabled(true);
}

void SoundManager::SetMute(bool mute) {
    // Kept for Play, which applies it to each source it takes; the loop covers sounds already
    // playing.
    _isMute = mute;
    for (AudioSource* source : _audioSources) source->SetMute(mute);
}

void SoundManager::SetMusicMute(bool mute) {
    _isMuteBattle = mute;
    _main->SetMute(mute);
}

}  // namespace game
