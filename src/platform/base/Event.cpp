#include "platform/base/Event.h"

#include <string>

#include "platform/base/Log.h"

namespace platform {

void LogCaught(const char* place, const std::exception* error) {
    LogError(std::string(place) + " failed: " + (error ? error->what() : "unknown error"));
}

}  // namespace platform
