#pragma once

#include <httplib.h>

/// httplib's server with limits that it lacks: silent connections never delay others, and a request that
/// takes too long or has endless headers is dropped. One request per connection.
class HttpServer : public httplib::Server {
 public:
    HttpServer();

 private:
    bool process_and_close_socket(socket_t socket) override;
};
