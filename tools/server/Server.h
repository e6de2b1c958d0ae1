#pragma once

#include "GameApi.h"
#include "ServerClock.h"
#include "Timetable.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>

class HttpServer;
namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

/// The local stand-in for the game servers: configuration, patch note, time, design data and accounts.
/// Listens on loopback only.
class Server {
 public:
    /// `port`: 0 for any free one.
    Server(ServerClock& clock, GameApi& api, Timetable timetable, std::string designData,
           std::string patchNote, int port);
    ~Server();

    /// It stays the same across outages.
    int Port() const { return _port; }
    /// Starts or stops listening, as the timetable demands now.
    void FollowTimetable();

 private:
    /// Produces the normal response body of a path.
    using Route = std::function<std::string(const Timetable::Entry& fault)>;

    void Listen();
    void StopListening();
    void Answer(const httplib::Request& request, const GameApi::Form& form, httplib::Response& response);
    std::string Configuration(const Timetable::Entry& fault) const;

    ServerClock& _clock;
    GameApi& _api;
    Timetable _timetable;
    std::map<std::string, Route> _routes;  // the static files and the time
    std::unique_ptr<HttpServer> _http;
    std::thread _thread;
    int _port = 0;
};
