/*
 * Replaces a file in one step by writing a temporary file beside it and renaming that over the
 * target. ReplaceFile holds a lock on the path for the whole operation, because writers of one
 * file share the temporary name. Data is synced before the rename and the directory after it. On
 * failure the temporary file is removed and the target stays as it was.
 */
#include "platform/base/SafeFile.h"

#include "platform/base/Log.h"

#include <cerrno>
#include <condition_variable>
#include <mutex>
#include <set>
#include <string>
#include <system_error>
#include <utility>

#include <fcntl.h>
#include <unistd.h>

namespace platform {
namespace {

namespace fs = std::filesystem;

/// RAII file descriptor. Check Close: some file systems report a failed write only there.
class OpenFile {
 public:
    OpenFile(const fs::path& file, int flags) : _descriptor(open(file.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~OpenFile() { Close(); }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    bool IsOpen() const { return _descriptor >= 0; }
    // The system may accept only a part, so the loop continues with the rest and retries after an
    // interrupting signal.
    bool Write(std::string_view content) {
        while (!content.empty()) {
            const ssize_t written = write(_descriptor, content.data(), content.size());
            if (written > 0) {
                content.remove_prefix(static_cast<size_t>(written));
            } else if (written == 0 || errno != EINTR) {
                return false;
            }
        }
        return true;
    }
    bool Sync() { return fsync(_descriptor) == 0; }
    // The descriptor is set to -1 before the result is known, so the destructor cannot close the
    // same number twice.
    bool Close() { return !IsOpen() || close(std::exchange(_descriptor, -1)) == 0; }

 private:
    int _descriptor;
};

/// Serialises writers of the same path.
class PathLock {
 public:
    // Keeps a reference to the path, which must outlive the lock.
    explicit PathLock(const fs::path& file) : _file(file) {
        std::unique_lock lock(_lock);
        _ended.wait(lock, [&] { return !_busy.contains(file); });
        _busy.insert(file);
    }
    ~PathLock() {
        {
            const std::lock_guard lock(_lock);
            _busy.erase(_file);
        }
        // Wakes all waiters, since they share one condition but may wait for different paths.
        _ended.notify_all();
    }
    PathLock(const PathLock&) = delete;
    PathLock& operator=(const PathLock&) = delete;

 private:
    static inline std::mutex _lock;
    static inline std::condition_variable _ended;
    static inline std::set<fs::path> _busy;
    const fs::path& _file;
};

/// Write to a temporary file, fsync, then rename over the target.
bool Replace(const fs::path& file, const fs::path& temporary, std::string_view content) {
    OpenFile out(temporary, O_WRONLY | O_CREAT | O_TRUNC);
    // Sync must come before the rename, or a crash could leave the new name on incomplete data.
    if (!out.IsOpen() || !out.Write(content) || !out.Sync() || !out.Close()) return false;
    if (rename(temporary.c_str(), file.c_str()) != 0) return false;
    // Syncing the directory makes the rename durable. If it fails, a crash only restores the old content.
    OpenFile(file.has_parent_path() ? file.parent_path() : ".", O_RDONLY | O_DIRECTORY).Sync();
    return true;
}

}  // namespace

bool ReplaceFile(const fs::path& file, std::string_view content) {
    const PathLock pathLock(file);
    std::error_code error;
    // The error is not checked here: without the directory, opening the temporary file fails and
    // is reported below.
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
    const fs::path temporary = file.string() + ".new";
    if (Replace(file, temporary, content)) return true;

    // Saved first, since unlink may overwrite errno.
    const int reason = errno;
    unlink(temporary.c_str());
    LogWarning("could not write " + file.string() + ": " + std::generic_category().message(reason));
    return false;
}

}  // namespace platform
