#pragma once

#include "design/Namespace.h"

#include <filesystem>
#include <string>

#include <sys/types.h>

namespace game {

/// The server program that lives as long as the game. It takes a free port, so that several games run side by
/// side, and gets its time from the game's frames.
class LocalServer {
 public:
    /// Raises an error when the program beside the game does not start.
    explicit LocalServer(const std::filesystem::path& timetable);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    /// Once a frame: what time it is.
    void SetTime(double now);
    /// Where the configuration document is.
    std::string ConfigurationAddress() const;

 private:
    pid_t _process = -1;
    int _toServer = -1;
    int _port = 0;
};

}  // namespace game
