/*
 * Stores a Clip in its element's parts on creation and clears the entry on destruction.
 */
#include "platform/ui/Clip.h"

#include "platform/ui/RectTransform.h"

namespace platform {

void Clip::OnCreate() {
    ElementComponent::OnCreate();
    GetRect()->Parts().clip = this;
}

void Clip::OnDestroy() { GetRect()->Parts().clip = nullptr; }

}  // namespace platform
