#pragma once

#include <string>
#include <typeinfo>

namespace platform {

/// The demangled name of a type without its namespace, for messages.
std::string TypeName(const std::type_info& type);

template <class T>
std::string TypeName() {
    return TypeName(typeid(T));
}

}  // namespace platform
