/*
 * Adds the game's own controls, tweens, followers and effects to a registry of component types,
 * from which templates can use them by name. It holds no state and works on the registry that the
 * caller passes in.
 */
#include "ui/RegisterUi.h"

#include "platform/scene/Template.h"
#include "ui/controls/ButtonControl.h"
#include "ui/controls/EmptyGraphic.h"
#include "ui/controls/HeroRotation.h"
#include "ui/controls/InputButtonController.h"
#include "ui/controls/LayoutControls.h"
#include "ui/controls/SelectableDispatcher.h"
#include "ui/controls/StateElements.h"
#include "ui/controls/StateGroup.h"
#include "ui/controls/SwipeControl.h"
#include "ui/controls/TerminalDialogContainer.h"
#include "ui/effects/AutoDestruct.h"
#include "ui/effects/EffectHelpers.h"
#include "ui/effects/SfxControllers.h"
#include "ui/follow/FollowPointers.h"
#include "ui/follow/MapBorder.h"
#include "ui/tweens/AlphaAnimation.h"
#include "ui/tweens/SplineAnimation.h"
#include "ui/tweens/TweenVector3Animation.h"

namespace game {

void RegisterUi(ComponentTypes& types) {
    // No name is passed along with a type, so look at the template files before renaming a class
    // in these lists.
    types.Add<ButtonControl, EmptyGraphic, GraphicStateControl, HeroRotation, InputButtonContainer,
              InputButtonController, LayoutControl, LayoutForceRebuild, ScrollbarFadeout, SelectableAnimation,
              SelectableEvent, StateBehaviour, StateButton, StateGraphic, StateGroup, StateImage,
              StateRectTransform, StateSceneObject, StateText, SwipeControl, TerminalDialogContainer>();

    // Tweens, which animate a property over time or move along a line or spline.
    types.Add<AlphaAnimation, CubicSplineAnimation, LineAnimation, RotateAnimation, ScaleAnimation,
              SplineAnimation>();

    // Followers and the map border share this call with the effect helpers; the split into three
    // calls only groups the list.
    types.Add<FollowObject, FollowPoint, FollowPointer, FollowUi, FollowUiPointer, FreezeTransform, MapBorder,
              AutoDestruct, ComponentDisable, SfxController, SfxDissolveController, SfxInstanceController,
              SfxSpeedController, SortingLayerController, TextureScroller, VpTableItemController>();
}

}  // namespace game
