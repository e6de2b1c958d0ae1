#pragma once

#include "platform/services/Http.h"

#include <utility>

namespace test {

/// A network without a network: the test looks at what was asked and answers when it wants to.
class TestHttp : public platform::Http {
 public:
    class Transfer : public platform::HttpTransfer {
     public:
        platform::HttpRequest request;

        void Answer(std::string body, int status = 200) {
            _body = std::move(body);
            Finish(status);
        }
        using HttpTransfer::Fail;
        void BeSilent(double seconds) { _idleSeconds += seconds; }
    };

    std::vector<std::shared_ptr<Transfer>> transfers;  ///< all that were started, in order

    std::shared_ptr<platform::HttpTransfer> Start(platform::HttpRequest request) override {
        transfers.push_back(std::make_shared<Transfer>());
        transfers.back()->request = std::move(request);
        return transfers.back();
    }
    void Update(double) override {}
};

}  // namespace test
