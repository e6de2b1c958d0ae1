/*
 * Runs Template::Check over each file in the dialog and loading folders and expects an empty
 * result.
 */
#include "design/Namespace.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/ui/RegisterUi.h"
#include "ui/RegisterUi.h"

#include <filesystem>

namespace game {
namespace {

TEST(ScreenTemplatesTest, EveryDialogAndLoadingScreenIsSound) {
    // Both registrations come first, because the templates refer to component types by name.
    RegisterUiComponents(ComponentTypes::All());
    RegisterUi(ComponentTypes::All());
    for (const std::string folder : {"templates/dialogs/", "templates/loading/"}) {
        for (const auto& file : std::filesystem::directory_iterator(Resources::Root() / folder)) {
            EXPECT_THAT(Template::Check(folder + file.path().filename().string()), testing::IsEmpty());
        }
    }
}

}  // namespace
}  // namespace game
