#include "platform/ui/layout/LayoutChild.h"

#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"

namespace platform {

void LayoutChild::Read(Fields& fields) {
    fields.Get("share", _share);
    fields.Get("least", _least);
    fields.Get("ignored", _ignored);
}

}  // namespace platform
