#include "platform/base/Event.h"

#include "platform/base/Log.h"

#include <string>

namespace platform {

void LogCaught(const char* place, const std::exception* error) {
    LogError(std::string(place) + " failed: " + (error ? error->what() : "unknown error"));
}

}  // namespace platform
