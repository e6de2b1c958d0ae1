/*
 * Exercises the HTTP client against real sockets on the loopback interface. The fixture runs an
 * httplib server in a second thread, while the test thread plays the game loop by calling Update
 * with frame times of its choosing. This separates real waiting from the time that the client
 * counts, so timeouts of many seconds are tested in moments. A bare socket server supplies broken
 * replies, and the URL check is tested without any server.
 */
#include "platform/services/Http.h"

#include <atomic>
#include <chrono>
#include <thread>

#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace platform {
namespace {

/// A server in this process, on a port of its own.
class HttpTest : public testing::Test {
 protected:
    void SetUp() override {
        setenv("http_proxy", "http://127.0.0.1:9", 1);  // must not see what stays on this machine
        server.Get("/bytes", [](const httplib::Request&, httplib::Response& reply) {
            // The explicit length keeps the zero byte; without it the string would end after "a".
            reply.set_content(std::string("a\0\xFF\n", 4), "application/octet-stream");
        });
        server.Get("/echo", [](const httplib::Request& request, httplib::Response& reply) {
            // The target is echoed as it was sent, so a test can see the escaping.
            reply.set_content(request.target, "text/plain");
        });
        // Parsed by hand: httplib's form parser stops at 8 KB.
        server.Post("/form", [](const httplib::Request&, httplib::Response& reply,
                                const httplib::ContentReader& read) {
            read([&](const char* bytes, size_t count) {
                reply.body.append(bytes, count);
                return true;
            });
        });
        // Sends ten bytes in two halves and holds back the second until `released`, which gives
        // the tests a transfer that stays half finished.
        server.Get("/slow", [this](const httplib::Request&, httplib::Response& reply) {
            reply.set_content_provider(10, "text/plain",
                                       [this](size_t offset, size_t, httplib::DataSink& sink) {
                                           while (offset == 5 && !released)
                                               std::this_thread::sleep_for(std::chrono::milliseconds(1));
                                           return sink.write("01234", 5);
                                       });
        });
        // The system picks a free port, which Address needs, so binding comes before the thread
        // starts.
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();  // one that does not run yet ignores stop()
    }
    void TearDown() override {
        // Must come first: a handler that still waits in "/slow" would keep the server from
        // stopping and the join from returning.
        released = true;
        http = nullptr;  // the server waits for its open connections
        server.stop();
        thread.join();
    }

    std::string Address(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }

    /// Frames of `seconds` each, until the transfer has ended or `condition` holds.
    void Run(const HttpTransfer& transfer, double seconds = 0.001,
             const std::function<bool()>& condition = {}) {
        // Gives up after 5000 frames, at least five real seconds, without failing by itself; the
        // caller's expectations then show the unfinished transfer. The client is told `seconds`,
        // however long the sleep took.
        for (int frame = 0; frame < 5000 && !transfer.IsDone() && !(condition && condition()); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            http->Update(seconds);
        }
    }

    httplib::Server server;
    std::thread thread;
    // Written by the test thread and read by the server's threads.
    std::atomic<bool> released = false;
    int port = 0;
    std::unique_ptr<Http> http = MakeHttp();
};

TEST_F(HttpTest, GetReturnsRawBytes) {
    const auto transfer = http->Start({.address = Address("/bytes")});
    // Holds even for a fast server, since Start moves no data.
    EXPECT_FALSE(transfer->IsDone());
    Run(*transfer);
    EXPECT_EQ(transfer->Body(), std::string("a\0\xFF\n", 4));
    EXPECT_EQ(transfer->Status(), 200);
    EXPECT_EQ(transfer->Error(), "");
    EXPECT_FALSE(transfer->IsNetworkError());
}

TEST_F(HttpTest, FormFieldsAreUrlEncoded) {
    const std::string large(200'000, 'x');
    const auto transfer = http->Start({.address = Address("/form"),
                                       .form = {{"a&b", "+/=% ж"}, {"", "\n~"}, {"save", large}},
                                       .isPost = true});
    Run(*transfer);
    // Compared inside EXPECT_TRUE so that a failure prints 80 characters rather than the 200,000
    // of the large field. The empty name still yields its "=".
    EXPECT_TRUE(transfer->Body() == "a%26b=%2B%2F%3D%25%20%D0%B6&=%0A~&save=" + large)
        << transfer->Body().substr(0, 80);
}

TEST_F(HttpTest, ErrorStatusIsNotANetworkError) {
    const auto transfer = http->Start({.address = Address("/nowhere")});
    Run(*transfer);
    EXPECT_EQ(transfer->Status(), 404);
    EXPECT_FALSE(transfer->IsNetworkError());
    EXPECT_EQ(transfer->Error(), "the server answered with status 404");
}

TEST_F(HttpTest, SpacesInUrlAreEscaped) {
    // An unescaped line break would end the request line early. `?`, `&` and `=` stay, unlike in a
    // form field, because they structure the address.
    const auto transfer = http->Start({.address = Address("/echo?a=x y\r\n&b=ж")});
    Run(*transfer);
    EXPECT_EQ(transfer->Body(), "/echo?a=x%20y%0D%0A&b=%D0%B6");
}

TEST_F(HttpTest, TimeoutAndIdleTimeCountFrameTime) {
    const auto transfer = http->Start({.address = Address("/slow"), .timeout = 40});
    // Frames of zero seconds let the first half arrive without using up any of the 40 seconds.
    Run(*transfer, 0, [&] { return transfer->Received() == 5; });
    EXPECT_FLOAT_EQ(transfer->Progress(), 0.5f);
    // Settles the byte count, so the next 30 seconds all count as idle.
    http->Update(0);
    http->Update(30);
    EXPECT_EQ(transfer->IdleSeconds(), 30);
    EXPECT_FALSE(transfer->IsDone());
    // 30 + 10 reaches the timeout of 40 exactly, which is enough. The five bytes received are then
    // discarded.
    http->Update(10);
    EXPECT_TRUE(transfer->IsNetworkError());
    EXPECT_EQ(transfer->Error(), "timed out");
    EXPECT_EQ(transfer->Body(), "");
}

TEST_F(HttpTest, CancelledTransferNeverCompletes) {
    const auto transfer = http->Start({.address = Address("/slow")});
    Run(*transfer, 0, [&] { return transfer->Received() == 5; });
    transfer->Cancel();
    // The second half could now arrive, so only the cancellation keeps the transfer from being
    // done.
    released = true;
    // The condition is asked before each frame, so exactly 50 frames run.
    Run(*transfer, 1, [n = 0]() mutable { return ++n > 50; });
    EXPECT_FALSE(transfer->IsDone());
}

/// Takes one connection and answers with `reply`, or closes it at once.
int RawServer(std::thread& thread, std::string reply) {
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    // The port is left at 0, which lets the system choose one; getsockname reads it back below.
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    // Listening starts before the thread does, so a client that connects before `accept` waits
    // instead of being refused.
    listen(listener, 1);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    thread = std::thread([listener, reply] {
        const int connection = accept(listener, nullptr, nullptr);
        char question[1000];
        // Reads the request before answering. With an empty reply the connection then closes
        // without a byte.
        if (read(connection, question, sizeof question) > 0) {
            EXPECT_EQ(write(connection, reply.data(), reply.size()), static_cast<ssize_t>(reply.size()));
        }
        close(connection);
        close(listener);
    });
    return ntohs(address.sin_port);
}

TEST_F(HttpTest, DroppedConnectionIsANetworkErrorWithoutBody) {
    // In turn: no reply, one that is not HTTP, and one that promises 100 bytes but closes after 9.
    for (const char* reply : {"", "\x01\x02 nothing that a server says\r\n\r\n",
                              "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this"}) {
        std::thread raw;
        const int rawPort = RawServer(raw, reply);
        const auto transfer = http->Start({.address = "http://127.0.0.1:" + std::to_string(rawPort) + "/"});
        Run(*transfer);
        // Needed in each round, since destroying a thread that was not joined ends the program.
        raw.join();
        EXPECT_TRUE(transfer->IsNetworkError()) << reply;
        EXPECT_NE(transfer->Error(), "");
        EXPECT_EQ(transfer->Body(), "");
    }
}

TEST_F(HttpTest, RefusedConnectionAndOtherSchemesAreNetworkErrors) {
    // Nothing is expected to listen on port 1, the next two schemes are not allowed, and the last
    // two have no host. Start accepts them all, and the error appears in the transfer.
    for (const char* address :
         {"http://127.0.0.1:1/", "file:///etc/hostname", "ftp://127.0.0.1/", "", "http://"}) {
        const auto transfer = http->Start({.address = address});
        Run(*transfer);
        EXPECT_TRUE(transfer->IsNetworkError()) << address;
        EXPECT_NE(transfer->Error(), "") << address;
    }
}

TEST(WebAddressTest, IsHttpUrlRejectsOtherSchemesAndControlCharacters) {
    EXPECT_TRUE(IsHttpUrl("https://example.org/a?b=c"));
    EXPECT_TRUE(IsHttpUrl("HTTP://example.org"));
    for (const char* address :
         {"", "http://", "file:///etc/passwd", "example.org", "--help", "http://a b", "http://a\n"}) {
        EXPECT_FALSE(IsHttpUrl(address)) << address;
    }
}

}  // namespace
}  // namespace platform
