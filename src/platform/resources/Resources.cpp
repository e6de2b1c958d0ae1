/*
 * Turns relative resource paths into files below one root folder, reads them whole and runs the
 * callbacks that evict unused assets. Text passes its path through Locate and then ReadFile. The
 * root and the callback list are function-local statics, so a static cache in another file can
 * register before this file's own statics would be set up.
 */
#include "platform/resources/Resources.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <fstream>
#include <sstream>
#include <vector>

namespace platform {
namespace {

namespace fs = std::filesystem;

fs::path FindContent() {
    std::error_code error;
    for (fs::path start :
         {fs::current_path(error), fs::read_symlink("/proc/self/exe", error).parent_path()}) {
        // From /a/b this tries /a/b/content and /a/content, then stops at "/", which is its own
        // parent. A failed lookup gives an empty path and skips the loop.
        for (; !start.empty() && start != start.parent_path(); start = start.parent_path()) {
            if (fs::is_directory(start / "content", error)) return start / "content";
        }
    }
    LogWarning("there is no folder \"content\" beside the game");
    return "content";
}

fs::path& RootPath() {
    static fs::path root = FindContent();
    return root;
}

std::vector<std::function<void()>>& Releases() {
    static std::vector<std::function<void()>> releases;
    return releases;
}

}  // namespace

void Resources::SetRoot(fs::path root) { RootPath() = std::move(root); }
const fs::path& Resources::Root() { return RootPath(); }

std::optional<fs::path> Resources::Locate(std::string_view path) {
    const fs::path inside = fs::path(path).lexically_normal();
    // Normalising moves any excess ".." to the front: "ui/../../x" becomes "../x" and is refused,
    // while "ui/../x" becomes "x". The empty test comes first because an empty path has no first
    // element to compare.
    if (path.empty() || inside.is_absolute() || *inside.begin() == ".." || path.find('\0') != path.npos) {
        LogWarning("refused the resource path \"" + std::string(path) + "\"");
        return std::nullopt;
    }
    return RootPath() / inside;
}

std::optional<std::string> Resources::Text(std::string_view path) {
    const std::optional<fs::path> file = Locate(path);
    if (!file) return std::nullopt;
    std::optional<std::string> text = ReadFile(*file);
    if (!text) {
        // Taken before logging, which could overwrite errno.
        const std::string reason = std::generic_category().message(errno);
        LogWarning("cannot read the resource \"" + std::string(path) + "\": " + reason);
    }
    return text;
}

void Resources::OnReleaseUnused(std::function<void()> release) { Releases().push_back(std::move(release)); }

void Resources::ReleaseUnused() {
    // Callbacks must not register others here, since a growing vector invalidates the loop.
    for (const auto& release : Releases()) release();
}

std::optional<std::string> ReadFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) return std::nullopt;
    // Linux lets a directory be opened for reading, so errno is set by hand.
    if (fs::is_directory(file)) {
        errno = EISDIR;
        return std::nullopt;
    }
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

}  // namespace platform
