#include "Server.h"

#include "HttpServer.h"
#include "platform/json/Json.h"

#include <cerrno>
#include <cstring>
#include <stdexcept>

using platform::JsonList;
using platform::JsonNode;
using platform::JsonStyle;
using platform::JsonValue;
using platform::NodePtr;

namespace {

constexpr const char* Host = "127.0.0.1";
constexpr const char* ClientVersion = "3";
/// Bytes of a request body. A late-game save is about a tenth of a megabyte.
constexpr size_t LargestBody = 8 << 20;

JsonValue ListOf(std::string_view text) {
    const auto list = JsonList::Make();
    list->Add(text);
    return list;
}

}  // namespace

Server::Server(ServerClock& clock, GameApi& api, Timetable timetable, std::string designData,
               std::string patchNote, int port)
    : _clock(clock), _api(api), _timetable(std::move(timetable)), _port(port) {
    _routes["/static/morvanic_config.json"] = [this](const auto& fault) { return Configuration(fault); };
    _routes["/static/patch_note.json"] = [text = std::move(patchNote)](const auto&) { return text; };
    _routes["/static/design"] = [bytes = std::move(designData)](const auto&) { return bytes; };
    _routes["/time"] = [this](const auto& fault) {
        const bool stopped = fault.answer == Timetable::Answer::StoppedClock;
        return std::to_string(
            static_cast<long>(stopped ? _clock.Now() - _clock.Elapsed() + fault.from : _clock.Now()));
    };
    Listen();
}

Server::~Server() { StopListening(); }

std::string Server::Configuration(const Timetable::Entry& fault) const {
    const std::string base = std::string("http://") + Host + ":" + std::to_string(_port);
    const NodePtr client = JsonNode::Make();
    client->Set("platform", ListOf("android"));
    if (fault.answer == Timetable::Answer::Maintenance) client->Set("maintenance", ListOf("android"));
    client->Set("battle_url", ListOf(base + "/battle/"));
    client->Set("main_url", ListOf(base + "/main/"));
    client->Set("ping_urls", ListOf(base + "/time"));
    client->Set("reference_urls", ListOf(base + "/static/design"));
    client->Set("patch_note_urls", ListOf(base + "/static/patch_note.json"));

    const NodePtr versions = JsonNode::Make();
    versions->Set(fault.answer == Timetable::Answer::OtherVersion ? "4" : ClientVersion, client);
    const NodePtr document = JsonNode::Make();
    document->Set("versions", versions);
    return platform::WriteJson(document, JsonStyle::Readable);
}

void Server::Answer(const httplib::Request& request, const GameApi::Form& form, httplib::Response& response) {
    const Timetable::Entry fault = _timetable.At(_clock.Elapsed(), request.path);
    std::string body;
    if (const auto route = _routes.find(request.path); route != _routes.end()) {
        body = route->second(fault);
    } else if (GameApi::Handles(request.path)) {
        // A request that is not answered changes nothing, except for one whose reply is "lost".
        body =
            fault.LosesReply() ? "{}" : _api.Handle(request.path, form, static_cast<int64_t>(_clock.Now()));
    } else {
        response.status = 404;
        return;
    }
    constexpr const char* type = "application/octet-stream";
    switch (fault.answer) {
        case Timetable::Answer::Garbage:
            response.set_content("}{ \x01 this is no answer", type);
            break;
        case Timetable::Answer::Refuse:
        case Timetable::Answer::Lost:
            response.set_content_provider(body.size(), type,
                                          [](size_t, size_t, httplib::DataSink&) { return false; });
            break;
        case Timetable::Answer::Silence:
            response.set_content_provider(
                body.size(), type, [this, end = fault.to](size_t, size_t, httplib::DataSink& sink) {
                    while (_clock.Elapsed() < end && sink.is_writable() && _clock.Wait(1)) {
                    }
                    return false;
                });
            break;
        case Timetable::Answer::Slow: {
            const size_t size = body.size();
            const size_t chunk = std::max<size_t>(1, static_cast<size_t>(fault.rate / 10));
            const auto send = [this, chunk, text = std::move(body)](size_t offset, size_t,
                                                                    httplib::DataSink& sink) {
                return _clock.Wait(0.1) &&
                       sink.write(text.data() + offset, std::min(chunk, text.size() - offset));
            };
            response.set_content_provider(size, type, send);
            break;
        }
        default:
            response.set_content(body, type);
    }
}

void Server::Listen() {
    _http = std::make_unique<HttpServer>();
    _http->Get(".*", [this](const auto& request, auto& response) { Answer(request, {}, response); });
    // The body is read by hand, since httplib refuses forms above 8 KB.
    _http->Post(".*", [this](const httplib::Request& request, httplib::Response& response,
                             const httplib::ContentReader& read) {
        std::string body;
        const auto append = [&](const char* data, size_t size) {
            return body.append(data, size).size() <= LargestBody;
        };
        if (request.is_multipart_form_data() || !read(append)) {
            response.status = body.size() > LargestBody ? 413 : 400;
            return;
        }
        httplib::Params form;
        httplib::detail::parse_query_text(body, form);
        Answer(request, form, response);
    });
    if (_port == 0) {
        _port = _http->bind_to_any_port(Host);
        if (_port < 0) throw std::runtime_error("the local server found no free port");
    } else if (!_http->bind_to_port(Host, _port)) {
        throw std::runtime_error("the local server cannot listen on port " + std::to_string(_port) + ": " +
                                 std::strerror(errno));
    }
    _thread = std::thread([http = _http.get()] { http->listen_after_bind(); });
    while (!_http->is_running()) std::this_thread::yield();
}

void Server::StopListening() {
    if (!_http) return;
    _clock.InterruptWaits(true);  // the thread ends when its connections do
    _http->stop();
    _thread.join();
    _http = nullptr;
    _clock.InterruptWaits(false);
}

void Server::FollowTimetable() {
    const bool refuses = _timetable.At(_clock.Elapsed(), "").answer == Timetable::Answer::Refuse;
    if (refuses && _http) StopListening();
    if (!refuses && !_http) Listen();
}
