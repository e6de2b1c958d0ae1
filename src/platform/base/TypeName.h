#pragma once

#include <string>
#include <typeinfo>

namespace platform {

/// The name of a type as the code writes it, without its namespace: for messages.
std::string TypeName(const std::type_info& type);

template <class T>
std::string TypeName() {
    return TypeName(typeid(T));
}

}  // namespace platform
