/*
 * Makes `_count` instances of the template under its own object on creation; a count of zero adds
 * none.
 */
#include "dialogs/common/Repeater.h"

#include "platform/scene/Fields.h"
#include "platform/scene/Template.h"

namespace game {

void Repeater::Read(Fields& fields) {
    fields.Need("template", _template);
    fields.Need("count", _count);
}

void Repeater::OnCreate() {
    for (int i = 0; i < _count; ++i) Template::Make(GetWorld(), _template, Object());
}

}  // namespace game
