#include "HttpServer.h"

#include <chrono>
#include <thread>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

struct HttpServerTest : testing::Test {
    HttpServerTest() {
        server.Get("/time", [](const httplib::Request&, httplib::Response& reply) {
            reply.set_content("5", "text/plain");
        });
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~HttpServerTest() override {
        server.stop();
        thread.join();
    }
    int Connect() const {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        const int client = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        EXPECT_EQ(connect(client, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        return client;
    }

    HttpServer server;
    std::thread thread;
    int port = 0;
};

TEST_F(HttpServerTest, SilentConnectionsDelayNobody) {
    std::vector<int> silent;
    for (int i = 0; i < 100; ++i) silent.push_back(Connect());
    httplib::Client client("127.0.0.1", port);
    client.set_read_timeout(std::chrono::seconds(5));
    const httplib::Result reply = client.Get("/time");
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->body, "5");
    for (const int it : silent) close(it);
}

TEST_F(HttpServerTest, EndlessHeadersAreDropped) {
    const int client = Connect();
    const std::string headers = "GET /time HTTP/1.1\r\nX: " + std::string(1 << 20, 'x');
    ssize_t sent = 0;
    for (int i = 0; i < 64 && sent >= 0; ++i)
        sent = send(client, headers.data(), headers.size(), MSG_NOSIGNAL);
    EXPECT_LT(sent, 0);
    close(client);
}

}  // namespace
