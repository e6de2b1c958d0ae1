#include "platform/base/TypeName.h"

#include <cstdlib>
#include <memory>

#include <cxxabi.h>

namespace platform {

std::string TypeName(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    const std::string name = readable ? readable.get() : type.name();
    const size_t arguments = name.find('<');
    const size_t space = name.rfind("::", arguments);
    return space == std::string::npos ? name : name.substr(space + 2);
}

}  // namespace platform
