#pragma once

#include <filesystem>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

/// Fault injection for tests: which requests fail, how and when. A JSON list:
///
///     [ { "from": 20, "to": 80, "answer": "refuse" },
///       { "path": "/static/", "answer": "maintenance" } ]
///
/// Times are seconds since the start; "path" matches the start or the end of a request's path, so that "/set"
/// names an endpoint whatever the account. An entry without one applies to every request.
class Timetable {
 public:
    enum class Answer {
        Usual,
        Refuse,        ///< connection refused
        Garbage,       ///< an unparsable body
        Silence,       ///< the connection opens, but no data arrives
        Slow,          ///< "rate" bytes a second
        Maintenance,   ///< the configuration announces maintenance
        OtherVersion,  ///< the configuration supports newer clients only
        StoppedClock,  ///< the time stands still
        Lost,          ///< the request takes effect, but its reply is lost
    };

    struct Entry {
        double from = 0;
        double to = std::numeric_limits<double>::infinity();
        std::string path;
        Answer answer = Answer::Usual;
        double rate = 1000;

        bool LosesReply() const {
            return answer == Answer::Refuse || answer == Answer::Garbage || answer == Answer::Silence;
        }
    };

    Timetable() = default;
    /// Throws when the file is unreadable or invalid.
    explicit Timetable(const std::filesystem::path& file);

    /// The first entry that applies to the path at that time.
    Entry At(double time, std::string_view path) const;

 private:
    std::vector<Entry> _entries;
};
