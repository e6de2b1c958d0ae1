#include "game/Game.h"

#include "game/LocalServer.h"
#include "game/Options.h"
#include "game/Root.h"
#include "platform/app/Application.h"
#include "platform/base/Log.h"

#include <atomic>
#include <cstdio>
#include <memory>

namespace game {
namespace {

/// Writes the log to a file while it lives.
class LogFile {
 public:
    explicit LogFile(const std::filesystem::path& path) : _file(std::fopen(path.c_str(), "w")) {
        if (!_file) throw std::runtime_error("the log " + path.string() + " cannot be written");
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

/// Also hears errors that come while the game is made and while it is taken apart.
class ErrorWatch {
 public:
    ErrorWatch() {
        _sink = AddLogSink([this](LogLevel level, std::string_view) {
            if (level == LogLevel::Error) _hasSeen = true;
        });
    }
    ~ErrorWatch() { RemoveLogSink(_sink); }
    bool HasSeen() const { return _hasSeen; }

 private:
    std::atomic<bool> _hasSeen = false;
    int _sink = 0;
};

int Run(const Options& options) {
    // First, since a timetable with a mistake is to be refused before anything else starts.
    const auto server = options.server.empty() ? std::make_unique<LocalServer>(options.timetable) : nullptr;
    if (options.isScripted) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("ALSOFT_DRIVERS", "null", 1);
        // Nobody listens to the window, so a signal has to end the game.
        setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);
    }
    ApplicationSettings settings;
    settings.title = "Rookmoor";
    settings.version = "0.1";
    settings.width = options.width;
    settings.height = options.height;
    settings.dataFolder = options.data;
    settings.isScripted = options.isScripted;
    settings.script = options.script;
    Application application(std::move(settings));
    if (server) {
        const auto tell = [&] { server->SetTime(application.Clock().Now()); };
        tell();
        application.FrameEnded.Add(&application, [tell](double) { tell(); });
    }
    MakeRoot(application, server ? server->ConfigurationAddress() : options.server);
    return application.Run();
}

}  // namespace

int Play(const Options& options) {
    const auto log = options.log.empty() ? nullptr : std::make_unique<LogFile>(options.log);
    const ErrorWatch errors;
    const int result = Run(options);
    return options.isScripted && errors.HasSeen() ? 1 : result;
}

}  // namespace game
