#pragma once

#include "ServerClock.h"
#include "Timetable.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

/// Answers the game on this machine as the real servers do: the configuration document, the patch note, the
/// time and the design data. Heard on the loopback address only.
class Server {
 public:
    Server(ServerClock& clock, Timetable timetable, std::string designData, std::string patchNote);
    ~Server();

    /// The port that the system gave to this server; it keeps it through every refusal.
    int Port() const { return _port; }
    /// Listens or not, as the timetable wants it at this moment.
    void FollowTimetable();

 private:
    /// What an address answers, when nothing is wrong.
    using Route = std::function<std::string(const Timetable::Entry& trouble)>;

    void Listen();
    void StopListening();
    void Answer(const httplib::Request& request, httplib::Response& response);
    std::string Configuration(const Timetable::Entry& trouble) const;

    ServerClock& _clock;
    Timetable _timetable;
    std::map<std::string, Route> _routes;  // accounts, saves and purchases will join here
    std::unique_ptr<httplib::Server> _http;
    std::thread _thread;
    int _port = 0;
};
