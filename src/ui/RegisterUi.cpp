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
    types.Add<ButtonControl>("ButtonControl");
    types.Add<EmptyGraphic>("EmptyGraphic");
    types.Add<GraphicStateControl>("GraphicStateControl");
    types.Add<HeroRotation>("HeroRotation");
    types.Add<InputButtonContainer>("InputButtonContainer");
    types.Add<InputButtonController>("InputButtonController");
    types.Add<LayoutControl>("LayoutControl");
    types.Add<LayoutForceRebuild>("LayoutForceRebuild");
    types.Add<ScrollbarFadeout>("ScrollbarFadeout");
    types.Add<SelectableAnimation>("SelectableAnimation");
    types.Add<SelectableEvent>("SelectableEvent");
    types.Add<StateBehaviour>("StateBehaviour");
    types.Add<StateButton>("StateButton");
    types.Add<StateGraphic>("StateGraphic");
    types.Add<StateGroup>("StateGroup");
    types.Add<StateImage>("StateImage");
    types.Add<StateRectTransform>("StateRectTransform");
    types.Add<StateSceneObject>("StateSceneObject");
    types.Add<StateText>("StateText");
    types.Add<SwipeControl>("SwipeControl");
    types.Add<TerminalDialogContainer>("TerminalDialogContainer");

    types.Add<AlphaAnimation>("AlphaAnimation");
    types.Add<CubicSplineAnimation>("CubicSplineAnimation");
    types.Add<LineAnimation>("LineAnimation");
    types.Add<RotateAnimation>("RotateAnimation");
    types.Add<ScaleAnimation>("ScaleAnimation");
    types.Add<SplineAnimation>("SplineAnimation");

    types.Add<FollowObject>("FollowObject");
    types.Add<FollowPoint>("FollowPoint");
    types.Add<FollowPointer>("FollowPointer");
    types.Add<FollowUi>("FollowUi");
    types.Add<FollowUiPointer>("FollowUiPointer");
    types.Add<FreezeTransform>("FreezeTransform");
    types.Add<MapBorder>("MapBorder");
    types.Add<AutoDestruct>("AutoDestruct");
    types.Add<ComponentDisable>("ComponentDisable");
    types.Add<SfxController>("SfxController");
    types.Add<SfxDissolveController>("SfxDissolveController");
    types.Add<SfxInstanceController>("SfxInstanceController");
    types.Add<SfxSpeedController>("SfxSpeedController");
    types.Add<SortingLayerController>("SortingLayerController");
    types.Add<TextureScroller>("TextureScroller");
    types.Add<VpTableItemController>("VpTableItemController");
}

}  // namespace game
