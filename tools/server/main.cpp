/*
 * Runs the local server: it parses the options, collects the product names from the design's
 * "transaction" node, builds the API, the clock and the server, and prints the port. From then on
 * the main thread drives the time, either from the system clock or from the lines on stdin, and
 * calls FollowTimetable after each new time.
 */
#include "Server.h"
#include "design/content/DesignFiles.h"
#include "platform/resources/Resources.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>

namespace {

constexpr const char* Usage = R"(rookmoor-server [--data FOLDER] [--port N] [--timetable FILE]

  --data FOLDER     keeps accounts, saves and orders in FOLDER/server.sqlite instead of in memory
  --port N          runs alone on this port (0: any), by the system clock, until it is killed. Games reach it with
                    --server http://127.0.0.1:N/static/morvanic_config.json
  --timetable FILE  injects faults (docs/scripts.md)

It prints its port. Without --port it belongs to the game that started it: it reads the time from stdin, one
timestamp per line, and exits when stdin closes.
)";

struct Options {
    std::filesystem::path database;
    std::optional<int> port;
    Timetable timetable;
};

std::optional<Options> Parse(int count, char** arguments) {
    Options options;
    // The count includes the program's name, so complete pairs of option and value make it odd.
    // This check keeps arguments[i + 1] in range.
    if (count % 2 == 0) return {};
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i], value = arguments[i + 1];
        if (name == "--data") {
            // With an error code, create_directories does not throw, so parsing goes on after a
            // failure.
            std::error_code reportedByTheDatabase;
            std::filesystem::create_directories(value, reportedByTheDatabase);
            options.database = std::filesystem::path(value) / "server.sqlite";
        } else if (name == "--port") {
            // A value that is no number throws, as does a bad timetable. main reports both and
            // returns 1, while an unknown option prints the usage and returns 2.
            options.port = std::stoi(value);
        } else if (name == "--timetable") {
            options.timetable = Timetable(value);
        } else {
            return {};
        }
    }
    return options;
}

double SystemTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

}  // namespace

int main(int count, char** arguments) {
    try {
        std::optional<Options> options = Parse(count, arguments);
        if (!options) {
            std::fputs(Usage, stderr);
            return 2;
        }
        const game::DesignFiles design;
        std::set<std::string> products;
        for (const platform::JsonEntry& entry : design.Document()->Find("transaction")->AsNode()) {
            products.emplace(entry.Key());
        }
        GameApi api(options->database, std::move(products));
        ServerClock clock;
        // With a port, the clock starts before the server is built; otherwise the first line from
        // stdin starts it.
        if (options->port) clock.Set(SystemTime());
        Server server(clock, api, std::move(options->timetable), design.Pack(),
                      platform::Resources::Text("server/patch_note.json").value_or("{}"),
                      options->port.value_or(0));
        std::printf("%d\n", server.Port());
        // Output to a pipe is buffered, so without the flush the game that waits for the port
        // might not see it.
        std::fflush(stdout);

        // Tests whether the option was given, not its value, so port 0 also stays in this loop.
        while (options->port) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            clock.Set(SystemTime());
            server.FollowTimetable();
        }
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
