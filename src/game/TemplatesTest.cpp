/*
 * Runs Template::Check on each .json file below the templates and scenes folders, after
 * registering the game's component types. Problems are added as separate failures, so one broken
 * file does not hide the next.
 */
#include "design/Namespace.h"
#include "game/RegisterGame.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "tests/support/Picture.h"

#include <filesystem>

namespace game {
namespace {

TEST(TemplatesTest, EveryTemplateAndSceneValidates) {
    test::DrawingWindow();  // materials need a GL context
    RegisterGame(ComponentTypes::All());
    int files = 0;
    for (const char* folder : {"templates", "scenes"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Root() / folder)) {
            if (file.path().extension() != ".json") continue;
            ++files;
            const std::string path = file.path().lexically_relative(Resources::Root()).string();
            for (const std::string& problem : Template::Check(path)) ADD_FAILURE() << problem;
        }
    }
    // Without this, folders that hold no .json file would pass unchecked.
    EXPECT_GT(files, 0);
}

}  // namespace
}  // namespace game
