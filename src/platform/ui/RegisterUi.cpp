#include "platform/ui/RegisterUi.h"

#include "platform/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Clip.h"
#include "platform/ui/ClipPlayer.h"
#include "platform/ui/FigureView.h"
#include "platform/ui/FitContent.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/GridLayout.h"
#include "platform/ui/Group.h"
#include "platform/ui/Image.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutChild.h"
#include "platform/ui/LineLayout.h"
#include "platform/ui/LocalizedLabel.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/ScrollList.h"
#include "platform/ui/Slider.h"

namespace platform {

void RegisterUiComponents(ComponentTypes& types) {
    types.Add<RectTransform>("RectTransform");
    types.Add<Canvas>("Canvas");
    types.Add<Graphic>("Graphic");
    types.Add<Image>("Image");
    types.Add<FigureView>("FigureView");
    types.Add<Label>("Label");
    types.Add<LocalizedLabel>("LocalizedLabel");
    types.Add<Button>("Button");
    types.Add<Slider>("Slider");
    types.Add<InputField>("InputField");
    types.Add<ScrollList>("ScrollList");
    types.Add<Clip>("Clip");
    types.Add<ClipPlayer>("ClipPlayer");
    types.Add<Group>("Group");
    types.Add<HorizontalLayout>("HorizontalLayout");
    types.Add<VerticalLayout>("VerticalLayout");
    types.Add<GridLayout>("GridLayout");
    types.Add<FitContent>("FitContent");
    types.Add<LayoutChild>("LayoutChild");
}

}  // namespace platform
