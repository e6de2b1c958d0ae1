/*
 * Registers the UI component types first, then checks each entry directly inside the kit's UI
 * template folder and expects no message for any of them.
 */
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"

#include <filesystem>

namespace platform {
namespace {

TEST(UiTemplatesTest, EveryKitTemplateValidates) {
    RegisterUiComponents(ComponentTypes::All());
    for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / "templates/ui")) {
        EXPECT_THAT(Template::Check("templates/ui/" + file.path().filename().string()), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace platform
