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

/// Closes on every way out; Close tells whether that worked, since some disks report a failed write only
/// then.
class OpenFile {
 public:
    OpenFile(const fs::path& file, int flags) : _number(open(file.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~OpenFile() { Close(); }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    bool IsOpen() const { return _number >= 0; }
    bool Write(std::string_view content) {
        while (!content.empty()) {
            const ssize_t written = write(_number, content.data(), content.size());
            if (written > 0) {
                content.remove_prefix(static_cast<size_t>(written));
            } else if (written == 0 || errno != EINTR) {
                return false;
            }
        }
        return true;
    }
    bool Settle() { return fsync(_number) == 0; }
    bool Close() { return !IsOpen() || close(std::exchange(_number, -1)) == 0; }

 private:
    int _number;
};

/// Two threads that write the same file do so one after the other.
class Turn {
 public:
    explicit Turn(const fs::path& file) : _file(file) {
        std::unique_lock lock(_lock);
        _ended.wait(lock, [&] { return !_busy.contains(file); });
        _busy.insert(file);
    }
    ~Turn() {
        {
            const std::lock_guard lock(_lock);
            _busy.erase(_file);
        }
        _ended.notify_all();
    }
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

 private:
    static inline std::mutex _lock;
    static inline std::condition_variable _ended;
    static inline std::set<fs::path> _busy;
    const fs::path& _file;
};

/// The new content goes into a file of its own and onto the disk before it takes over the name.
bool Replace(const fs::path& file, const fs::path& fresh, std::string_view content) {
    OpenFile out(fresh, O_WRONLY | O_CREAT | O_TRUNC);
    if (!out.IsOpen() || !out.Write(content) || !out.Settle() || !out.Close()) return false;
    if (rename(fresh.c_str(), file.c_str()) != 0) return false;
    // The new name itself reaches the disk with its folder. Should that fail, the old content comes back
    // whole.
    OpenFile(file.has_parent_path() ? file.parent_path() : ".", O_RDONLY | O_DIRECTORY).Settle();
    return true;
}

}  // namespace

bool ReplaceFile(const fs::path& file, std::string_view content) {
    const Turn turn(file);
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
    const fs::path fresh = file.string() + ".new";
    if (Replace(file, fresh, content)) return true;

    const int reason = errno;
    unlink(fresh.c_str());
    LogWarning("could not write " + file.string() + ": " + std::generic_category().message(reason));
    return false;
}

}  // namespace platform
