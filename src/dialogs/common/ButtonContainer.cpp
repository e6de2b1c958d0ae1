/*
 * Fills a ButtonContainer from the object that a template names; if the name resolves to nothing,
 * the container stays as it was.
 */
#include "dialogs/common/ButtonContainer.h"

#include "platform/scene/Fields.h"
#include "platform/ui/elements/Label.h"

namespace game {

void ReadField(const Fields& fields, const JsonValue& value, ButtonContainer& container) {
    SceneObject* root = fields.Resolve(value);
    if (!root) return;
    container = {root, root->Find<Button>(), root->FindBelow<Label>(Inactive::Include)};
    if (!container.Button) fields.Report("names an object without a Button");
}

}  // namespace game
