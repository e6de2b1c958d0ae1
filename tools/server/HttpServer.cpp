#include "HttpServer.h"

#include <algorithm>
#include <chrono>
#include <future>
#include <thread>
#include <vector>

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

using Clock = std::chrono::steady_clock;

constexpr size_t MaxConnections = 200;
constexpr size_t LargestHeader = 64 << 10;  // bytes of all headers
constexpr std::chrono::seconds RequestTimeout{10};

class ThreadPerConnection : public httplib::TaskQueue {
 public:
    void enqueue(std::function<void()> connection) override {
        const auto hasEnded = [](const std::future<void>& it) {
            return it.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        };
        while (std::erase_if(_connections, hasEnded), _connections.size() >= MaxConnections)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        _connections.push_back(std::async(std::launch::async, std::move(connection)));
    }
    void shutdown() override { _connections.clear(); }  // waits for them

 private:
    std::vector<std::future<void>> _connections;
};

class LimitedStream : public httplib::Stream {
 public:
    LimitedStream(socket_t socket, const std::atomic<socket_t>& listener)
        : _socket(socket), _listener(listener) {}

    bool is_readable() const override { return IsReady(POLLIN, 0); }
    bool is_writable() const override {
        char byte = 0;
        const bool isClosed = recv(_socket, &byte, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
        return !isClosed && IsReady(POLLOUT, 0);
    }
    ssize_t read(char* bytes, size_t size) override {
        constexpr int Slice = 50;  // milliseconds; a server that stops listening waits for its connections
        while (!IsReady(POLLIN, Slice)) {
            if (Clock::now() > _deadline || _listener == INVALID_SOCKET) return -1;
        }
        const ssize_t count = recv(_socket, bytes, size, 0);
        for (ssize_t i = 0; i < count && !_isBody; ++i) {
            if (++_headerSize > LargestHeader) return -1;
            if (bytes[i] == '\r') continue;
            _isBody = bytes[i] == '\n' && _isLineEmpty;
            _isLineEmpty = bytes[i] == '\n';
        }
        return count;
    }
    ssize_t write(const char* bytes, size_t size) override {
        return send(_socket, bytes, size, MSG_NOSIGNAL);
    }
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return _socket; }

 private:
    bool IsReady(short event, int milliseconds) const {
        pollfd state{_socket, event, 0};
        return poll(&state, 1, milliseconds) > 0;
    }

    socket_t _socket;
    const std::atomic<socket_t>& _listener;
    const Clock::time_point _deadline = Clock::now() + RequestTimeout;
    size_t _headerSize = 0;
    bool _isLineEmpty = false;
    bool _isBody = false;
};

}  // namespace

HttpServer::HttpServer() {
    new_task_queue = [] { return new ThreadPerConnection; };
}

bool HttpServer::process_and_close_socket(socket_t socket) {
    LimitedStream stream(socket, svr_sock_);
    bool isClosed = false;
    const bool isOk = process_request(stream, true, isClosed, nullptr);
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return isOk;
}
