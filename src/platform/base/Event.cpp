/*
 * Turns a caught exception into one error line; a null `error` becomes "unknown error", and the
 * handler form names the type first.
 */
#include "platform/base/Event.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"

#include <string>

namespace platform {

void LogCaught(const char* place, const std::exception* error) {
    LogError(std::string(place) + " failed: " + (error ? error->what() : "unknown error"));
}

void LogCaught(const std::type_info& handler, const std::exception* error) {
    LogCaught(("an event handler of " + TypeName(handler)).c_str(), error);
}

}  // namespace platform
