/*
 * Makes a new folder for each object and deletes it at the end; TempContent also turns it into the
 * resource root in between.
 */
#include "tests/support/TempFolder.h"

#include "platform/resources/Resources.h"

#include <fstream>
#include <string>

#include <stdlib.h>

namespace test {

TempFolder::TempFolder() {
    // mkdtemp replaces the six X in place, so it needs a buffer that it can write to.
    std::string name = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
    _path = mkdtemp(name.data());
}

TempFolder::~TempFolder() { std::filesystem::remove_all(_path); }

void TempFolder::Write(std::string_view name, std::string_view text) const {
    std::filesystem::create_directories((_path / name).parent_path());
    std::ofstream(_path / name, std::ios::binary) << text;
}

TempContent::TempContent() : _before(platform::Resources::Root()) {
    platform::Resources::ReleaseUnused();
    platform::Resources::SetRoot(Path());
}

// Runs before the base class deletes the folder, so the root is back on the old one by then.
TempContent::~TempContent() {
    platform::Resources::ReleaseUnused();
    platform::Resources::SetRoot(_before);
}

}  // namespace test
