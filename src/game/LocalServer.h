#pragma once

#include "design/Namespace.h"

#include <filesystem>
#include <string>

#include <sys/types.h>

namespace game {

/// The local server, a child process for the lifetime of the game. It binds a free port, so that several
/// games can run in parallel, and takes its clock from the game.
class LocalServer {
 public:
    /// Throws when the server executable, which lies beside the game's, does not start.
    LocalServer(const std::filesystem::path& dataFolder, const std::filesystem::path& timetable);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    /// Sends the game's clock, in Unix time.
    void SetTime(double now);
    /// Until the server has taken the time. A script runs so fast that a busy machine would otherwise answer
    /// some requests with the time of an earlier frame, and the run would differ from the last.
    void WaitUntilRead() const;
    /// The URL of the configuration document.
    std::string ConfigurationAddress() const;

 private:
    pid_t _process = -1;
    int _toServer = -1;
    int _port = 0;
};

}  // namespace game
