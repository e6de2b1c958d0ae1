/*
 * Reads a child's layout settings from its template, for the parent's layout to query while
 * arranging.
 */
#include "platform/ui/layout/LayoutChild.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void LayoutChild::Read(Fields& fields) {
    fields.Get("flex", _flex);
    fields.Get("minSize", _minSize);
    fields.Get("ignored", _ignored);
}

}  // namespace platform
