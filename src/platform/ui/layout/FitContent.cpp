/*
 * Reads which axes are fitted and the width limit, for the layout pass to apply.
 */
#include "platform/ui/layout/FitContent.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void FitContent::Read(Fields& fields) {
    fields.Get("width", _width);
    fields.Get("height", _height);
    fields.Get("maxWidth", _maxWidth);
}

}  // namespace platform
