/*
 * Makes the UI component types known to the registry that the caller passes in, through one
 * variadic call, and keeps no state of its own. It has to run before templates that use these
 * components are read or checked against that registry.
 */
#include "platform/ui/RegisterUi.h"

#include "platform/scene/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/ClipPlayer.h"
#include "platform/ui/elements/Group.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/InputField.h"
#include "platform/ui/elements/KeyBinding.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/elements/Mask.h"
#include "platform/ui/elements/ModelPreview.h"
#include "platform/ui/elements/ScrollList.h"
#include "platform/ui/elements/Scrollbar.h"
#include "platform/ui/elements/Slider.h"
#include "platform/ui/layout/FitContent.h"
#include "platform/ui/layout/GridLayout.h"
#include "platform/ui/layout/LayoutChild.h"
#include "platform/ui/layout/LineLayout.h"
#include "platform/ui/layout/PortraitRect.h"

namespace platform {

void RegisterUiComponents(ComponentTypes& types) {
    // A new UI component needs its include above and an entry here; this call registers nothing
    // that is not listed.
    types.Add<RectTransform, Canvas, Graphic, Image, ModelPreview, Label, LocalizedLabel, Button, Slider,
              InputField, ScrollList, Scrollbar, KeyBinding, Mask, ClipPlayer, Group, HorizontalLayout,
              VerticalLayout, GridLayout, FitContent, LayoutChild, PortraitRect>();
}

}  // namespace platform
