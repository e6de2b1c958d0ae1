/*
 * Runs the server as a child process joined to the game by two pipes. The constructor blocks until
 * the server has printed its port as a line on its standard output. After that, only the pipe to
 * its standard input stays open and carries the clock, one line per update. The destructor must
 * close that pipe before it waits, or neither process would end.
 */
#include "game/LocalServer.h"

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <vector>

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/ioctl.h>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace game {

LocalServer::LocalServer(const std::filesystem::path& dataFolder, const std::filesystem::path& timetable) {
    const std::filesystem::path program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "rookmoor-server";
    std::vector<std::string> arguments{program.string(), "--data", dataFolder.string()};
    if (!timetable.empty()) arguments.insert(arguments.end(), {"--timetable", timetable.string()});
    std::vector<char*> pointers;
    // These pointers lead into the strings of `arguments`, which must not change or go away before
    // the spawn.
    for (std::string& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    int in[2];
    int out[2];
    // Close-on-exec keeps the original descriptors out of the child, while the dup2 copies below
    // stay open there. If the child inherited in[1], it would hold its own input open and never
    // see EOF.
    if (pipe2(in, O_CLOEXEC) != 0 || pipe2(out, O_CLOEXEC) != 0)
        throw std::runtime_error(std::string("cannot create a pipe to the local server: ") +
                                 std::strerror(errno));
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, in[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, out[1], STDOUT_FILENO);
    const int failed = posix_spawn(&_process, program.c_str(), &actions, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(in[0]);
    // With this end still open here, the read below would hang if the server died without printing
    // a line.
    close(out[1]);
    _toServer = in[1];
    fcntl(_toServer, F_SETFL, O_NONBLOCK);  // a hung server must not block the game
    signal(SIGPIPE, SIG_IGN);               // a dead server shows up as request timeouts

    std::string line;
    char letter = 0;
    while (!failed && read(out[0], &letter, 1) == 1 && letter != '\n') line += letter;
    close(out[0]);
    // No output, or a line that does not start with a number, gives 0 and is rejected below.
    _port = std::atoi(line.c_str());
    // posix_spawn returns its error code, so the message uses `failed` and not errno.
    if (failed) throw std::runtime_error("cannot start " + program.string() + ": " + std::strerror(failed));
    if (_port <= 0) throw std::runtime_error("the local server " + program.string() + " did not start");
}

LocalServer::~LocalServer() {
    close(_toServer);  // EOF makes it exit
    waitpid(_process, nullptr, 0);
}

void LocalServer::SetTime(double now) {
    char line[64];
    const int length = std::snprintf(line, sizeof line, "%.3f\n", now);
    // A dropped line is harmless: the time is sent again.
    static_cast<void>(!write(_toServer, line, static_cast<size_t>(length)));
}

void LocalServer::WaitUntilRead() const {
    constexpr int MostPolls = 20000;  // two seconds
    int unread = 0;
    // FIONREAD counts the bytes still waiting in the pipe. Running out of polls is not reported:
    // the caller simply goes on.
    for (int i = 0; i < MostPolls && ioctl(_toServer, FIONREAD, &unread) == 0 && unread > 0; ++i) usleep(100);
}

std::string LocalServer::ConfigurationAddress() const {
    return "http://127.0.0.1:" + std::to_string(_port) + "/static/morvanic_config.json";
}

}  // namespace game
