/*
 * Adds the audio source, mixer group and listener types to the given component types.
 */
#include "platform/audio/RegisterAudio.h"

#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterAudioComponents(ComponentTypes& types) {
    types.Add<AudioSource, AudioMixerGroup, AudioListener>();
}

}  // namespace platform
