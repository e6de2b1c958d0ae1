#include "game/Game.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "design/RawNodeExtension.h"
#include "game/LocalServer.h"
#include "game/Options.h"
#include "game/Root.h"
#include "game/StartScenario.h"
#include "platform/app/Application.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <memory>
#include <mutex>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace game {
namespace {

/// Mirrors the log to a file for its lifetime.
class LogFile {
 public:
    explicit LogFile(const std::filesystem::path& path) : _file(std::fopen(path.c_str(), "w")) {
        if (!_file)
            throw std::runtime_error("cannot write the log " + path.string() + ": " + std::strerror(errno));
        _sink = AddLogSink([this](LogLevel level, std::string_view text) {
            std::fprintf(_file, "%s%.*s\n", LogPrefix(level), static_cast<int>(text.size()), text.data());
            std::fflush(_file);
        });
    }
    ~LogFile() {
        RemoveLogSink(_sink);
        std::fclose(_file);
    }

 private:
    std::FILE* _file;
    int _sink = 0;
};

/// The progress message that every start logs at the level of a warning.
bool IsRoutineWarning(std::string_view text) { return text == "startLoad "; }

/// Also catches errors logged during start-up and shutdown. A strict watch counts warnings too.
class ErrorWatch {
 public:
    explicit ErrorWatch(bool isStrict) {
        _sink = AddLogSink([this, isStrict](LogLevel level, std::string_view text) {
            if (level == LogLevel::Error) _hasSeen = true;
            if (level != LogLevel::Warning || !isStrict || IsRoutineWarning(text)) return;
            const std::lock_guard lock(_mutex);
            if (_warning.empty()) _warning = "a strict run logged the warning \"" + std::string(text) + "\"";
        });
    }
    ~ErrorWatch() { RemoveLogSink(_sink); }

    /// After the run. Repeats the first warning as an error, so that it stands at the end of the log.
    bool ReportFailure() {
        if (!_hasSeen && !_warning.empty()) LogError(_warning);
        return _hasSeen;
    }

 private:
    std::atomic<bool> _hasSeen = false;
    std::mutex _mutex;  // worker threads log too
    std::string _warning;
    int _sink = 0;
};

/// The folder of saves and preferences. A script without one gets a temporary folder, never the player's.
class DataFolder {
 public:
    explicit DataFolder(const Options& options) : _path(options.data), _isTemporary(_path.empty()) {
        namespace fs = std::filesystem;
        if (_isTemporary) {
            std::string name = fs::temp_directory_path() / "rookmoor-XXXXXX";
            if (!mkdtemp(name.data()))
                throw std::runtime_error("cannot create " + name + ": " + std::strerror(errno));
            _path = name;
        }
        std::error_code ignored;  // a folder that cannot be written is reported by the first save
        if (fs::create_directories(_path, ignored)) fs::permissions(_path, fs::perms::owner_all, ignored);
        Lock();
        if (options.startData.empty()) return;
        fs::copy(options.startData, _path,
                 fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    }
    ~DataFolder() {
        std::error_code ignored;
        if (_isTemporary) std::filesystem::remove_all(_path, ignored);
        if (_lock >= 0) close(_lock);
    }
    const std::filesystem::path& Path() const { return _path; }

 private:
    /// Two games would overwrite each other's saves. The system drops the lock however the process ends.
    void Lock() {
        _lock = open(_path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        if (_lock >= 0 && flock(_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
            close(_lock);
            throw std::runtime_error("Rookmoor is already running with the data folder " + _path.string() +
                                     ". Close that game, or choose another folder with --data.");
        }
    }

    std::filesystem::path _path;
    bool _isTemporary;
    int _lock = -1;
};

/// Starts as a returning player, and no earlier than the save was written.
void BeginScenario(Application& application, const StartScenario& scenario) {
    application.GetWorld().Single<GameServices>().startScenario = &scenario;
    application.GetPreferences().SetInt("license", 1);
    application.GetPreferences().SetInt("patch_note", GameManager::Version);
    application.Sleep(std::max(0.0, scenario.SavedAt() - application.Clock().Now()));
}

/// Whether the local server will let requests wait, so that frames must go on meanwhile.
bool IsSilentOnPurpose(const std::filesystem::path& timetable) {
    const auto text = timetable.empty() ? std::nullopt : ReadFile(timetable);
    if (!text) return false;
    return std::ranges::any_of(ParseJson(*text).AsList(), [](const JsonValue& entry) {
        const std::string answer = RawNodeExtension::GetString(entry.AsNode(), "answer", "");
        return answer == "silence" || answer == "slow";
    });
}

int Run(const Options& options) {
    // First, so that a broken scenario or timetable is rejected before anything else starts.
    const auto scenario = options.save.empty() ? nullptr : std::make_unique<StartScenario>(options.save);
    const DataFolder data(options);
    const auto server =
        options.server.empty() ? std::make_unique<LocalServer>(data.Path(), options.timetable) : nullptr;
    if (options.script) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("ALSOFT_DRIVERS", "null", 1);
        // Window events are not polled, so SIGINT must keep its default action.
        setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    } else if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) {
        // Closing the terminal now ends the game as closing its window does, but nohup keeps it running.
        std::signal(SIGHUP, SIG_IGN);
    }
    ApplicationSettings settings;
    settings.title = "Rookmoor";
    settings.version = "0.1";
    settings.width = options.width;
    settings.height = options.height;
    settings.dataFolder = data.Path();
    settings.drawsEveryFrame = options.drawsEveryFrame;
    settings.seed = options.seed;
    settings.script = options.script;
    if (IsSilentOnPurpose(options.timetable)) settings.responsePatience = 1;
    Application application(std::move(settings));
    application.GetWorld().Single<GameServices>().startLanguage = options.language;
    if (scenario) BeginScenario(application, *scenario);
    double sinceSync = 0;
    const auto sendTime = [&] {
        server->SetTime(application.Clock().Now());
        if (options.script) server->WaitUntilRead();
    };
    if (server) {
        sendTime();
        // Scripts run thousands of frames a second: the server is woken only for a request, or once a second.
        application.FrameEnded.Add(&application, [&](double elapsed) {
            sinceSync += elapsed;
            if (sinceSync < 1 && !application.GetHttp().IsBusy()) return;
            sinceSync = 0;
            sendTime();
        });
    }
    MakeRoot(application, server ? server->ConfigurationAddress() : options.server);
    const int result = application.Run();
    GameManager::Instance().OnApplicationQuit();
    return result;
}

}  // namespace

int Play(const Options& options) {
    const auto log = options.log.empty() ? nullptr : std::make_unique<LogFile>(options.log);
    ErrorWatch errors(options.isStrict);
    const int result = Run(options);
    return options.script && errors.ReportFailure() ? 1 : result;
}

}  // namespace game
