/*
 * Checks the design files, packs them into one document, or prints such a document. Run picks the
 * command by its name and exact number of arguments, and each command returns whether it
 * succeeded. main turns false or an exception into exit code 1.
 */
#include "design/Factory.h"
#include "design/content/DesignCheck.h"
#include "design/content/DesignFiles.h"
#include "game/RegisterGame.h"
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"

#include <cstdio>
#include <span>
#include <stdexcept>
#include <string>

namespace {

constexpr const char* Usage =
    "packer check         lists all errors in content/design\n"
    "packer pack FILE     checks it and writes the document that a server serves\n"
    "packer unpack FILE   prints such a document\n";

// Prints every error rather than stopping at the first. The factories are set up before the check,
// with the same registration function that it receives.
bool Check(const game::DesignFiles& files) {
    game::FactoryManager::Init(game::RegisterGame);
    const std::vector<std::string> errors = game::CheckDesign(files, game::RegisterGame);
    for (const std::string& error : errors) std::fprintf(stderr, "%s\n", error.c_str());
    return errors.empty();
}

bool Pack(const std::string& file) {
    const game::DesignFiles files;
    // The file is replaced only if the check finds no errors, and the files packed are the very
    // ones that were checked.
    return Check(files) && platform::ReplaceFile(file, files.Pack());
}

bool Unpack(const std::string& file) {
    const auto bytes = platform::ReadFile(file);
    if (!bytes) throw std::runtime_error(file + " cannot be read");
    std::puts(game::DesignFiles::Unpack(*bytes).c_str());
    return true;
}

bool Run(std::span<char*> arguments) {
    const std::string command = arguments.size() > 1 ? arguments[1] : "";
    // The program's own name counts as an argument, so "check" alone makes 2.
    if (command == "check" && arguments.size() == 2) return Check(game::DesignFiles());
    if (command == "pack" && arguments.size() == 3) return Pack(arguments[2]);
    if (command == "unpack" && arguments.size() == 3) return Unpack(arguments[2]);
    std::fputs(Usage, stderr);
    return false;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        return Run({arguments, static_cast<size_t>(count)}) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
