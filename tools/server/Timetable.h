#pragma once

#include <filesystem>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

/// What goes wrong when: a test gives the server one, and it then answers like a server in trouble. A JSON
/// list:
///
///     [ { "from": 20, "to": 80, "answer": "refuse" },
///       { "path": "/static/", "answer": "maintenance" } ]
///
/// Times are seconds since the start; without "path" an entry holds for every address.
class Timetable {
 public:
    enum class Answer {
        Usual,
        Refuse,        ///< nobody listens
        Garbage,       ///< an answer that nobody can read
        Silence,       ///< the connection stands, nothing comes
        Slow,          ///< "rate" bytes a second
        Maintenance,   ///< the configuration says that the game rests
        OtherVersion,  ///< the configuration knows newer games only
        StoppedClock,  ///< the time stands still
    };

    struct Entry {
        double from = 0;
        double to = std::numeric_limits<double>::infinity();
        std::string path;
        Answer answer = Answer::Usual;
        double rate = 1000;
    };

    Timetable() = default;
    /// Raises an error that says what is wrong with the file.
    explicit Timetable(const std::filesystem::path& file);

    /// The first entry that holds now for the address.
    Entry At(double time, std::string_view path) const;

 private:
    std::vector<Entry> _entries;
};
