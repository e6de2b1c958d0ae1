#pragma once

namespace platform {

class ComponentTypes;

/// The components of this folder, under the names that template files use.
void RegisterAudioComponents(ComponentTypes& types);

}  // namespace platform
