#include "platform/animation/RegisterAnimation.h"

#include "platform/animation/Animator.h"
#include "platform/scene/Template.h"

namespace platform {

void RegisterAnimationComponents(ComponentTypes& types) { types.Add<Animator>(); }

}  // namespace platform
