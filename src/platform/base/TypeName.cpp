/*
 * Turns a runtime type into a short readable name. An ordinary type loses its namespace, while a
 * lambda, which has no name of its own, is called after the function that contains it.
 */
#include "platform/base/TypeName.h"

#include <cstdlib>
#include <memory>

#include <cxxabi.h>

namespace platform {
namespace {

/// Shortens "game::Shop::Open(int) const", the function around a lambda, to "Shop::Open".
std::string OperationIn(std::string_view function) {
    // Walks back from the last ')' to its matching '(' and cuts there, which also drops a trailing
    // "const".
    size_t end = function.rfind(')');
    for (int open = 0; end != function.npos; --end) {  // the parameters may hold parentheses of their own
        open += function[end] == ')' ? 1 : function[end] == '(' ? -1 : 0;
        if (open == 0) break;
    }
    function = function.substr(0, end);
    const size_t operation = function.rfind("::");
    const size_t owner = operation == function.npos ? operation : function.rfind("::", operation - 1);
    return std::string(owner == function.npos ? function : function.substr(owner + 2));
}

}  // namespace

std::string TypeName(const std::type_info& type) {
    int status = 0;
    // The demangled text is allocated with malloc, hence free. If it is null, the mangled name is
    // used.
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    const std::string name = readable ? readable.get() : type.name();
    for (const char* lambda : {"::{lambda", "::$_"}) {
        if (const size_t at = name.find(lambda); at != name.npos) return OperationIn(name.substr(0, at));
    }
    // Searches before the template arguments, which may hold "::" too: "a::List<b::Item>" becomes
    // "List<b::Item>".
    const size_t arguments = name.find('<');
    const size_t space = name.rfind("::", arguments);
    return space == std::string::npos ? name : name.substr(space + 2);
}

}  // namespace platform
