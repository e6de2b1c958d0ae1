#pragma once

#include "design/Namespace.h"

#include <functional>
#include <string>

namespace game {

/// Downloads the design data. In the game this is the request queue.
class IDownloads {
 public:
    virtual ~IDownloads() = default;

    /// Fetches a URL and calls back asynchronously: `callback` first, with null after a failure, then
    /// `callbackError`, with an empty text after a success. A queued request waits for its turn and starts
    /// `time` seconds after the one before it has ended.
    virtual void SendGetDownloadBytesRequest(float time, const std::string& url,
                                             std::function<void(const std::string* bytes)> callback,
                                             std::function<void(const std::string& error)> callbackError,
                                             bool isQueue) = 0;
};

}  // namespace game
