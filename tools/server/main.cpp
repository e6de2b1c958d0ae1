#include "Server.h"
#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>

/// Started by the game with pipes on stdin and stdout: it prints its port, then reads one timestamp per line.
/// It exits when stdin closes.
int main(int count, char** arguments) {
    try {
        Timetable timetable;
        if (count == 3 && std::string(arguments[1]) == "--timetable") {
            timetable = Timetable(arguments[2]);
        } else if (count != 1) {
            std::fputs("rookmoor-server [--timetable FILE]\n", stderr);
            return 2;
        }
        ServerClock clock;
        Server server(clock, std::move(timetable), game::DesignFiles().Pack(),
                      platform::Resources::Text("server/patch_note.json").value_or("{}"));
        std::printf("%d\n", server.Port());
        std::fflush(stdout);
        char line[64];
        while (std::fgets(line, sizeof line, stdin)) {
            clock.Set(std::strtod(line, nullptr));
            server.FollowTimetable();
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "local server: %s\n", error.what());
        return 1;
    }
}
