/*
 * Parses text with simdjson and converts the resulting document recursively into JsonValue nodes
 * and lists. A syntax error is thrown as JsonError before any conversion starts.
 */
#include "platform/json/Json.h"
#include "platform/json/JsonSyntaxError.h"

#include <algorithm>

#include <simdjson.h>

namespace platform {
namespace {

JsonValue Convert(const simdjson::dom::element& element) {
    using simdjson::dom::element_type;
    // Each case has already established the type, which is what allows value_unsafe to skip the
    // error check.
    switch (element.type()) {
        case element_type::OBJECT: {
            const simdjson::dom::object object = element.get_object().value_unsafe();
            NodePtr node = JsonNode::Make(object.size());
            // Set overwrites an existing key in place, so {"a":1,"b":2,"a":3} becomes a=3, b=2.
            for (const auto [key, value] : object) node->Set(key, Convert(value));
            return node;
        }
        case element_type::ARRAY: {
            const simdjson::dom::array array = element.get_array().value_unsafe();
            ListPtr list = JsonList::Make(array.size());
            for (const auto value : array) list->Add(Convert(value));
            return list;
        }
        case element_type::STRING:
            return element.get_string().value_unsafe();
        case element_type::INT64:
            return element.get_int64().value_unsafe();
        case element_type::UINT64:  // too large for int64_t
        case element_type::DOUBLE:
            // Integers above the int64_t range lose precision here: 18446744073709551615 becomes
            // 18446744073709551616.
            return element.get_double().value_unsafe();
        case element_type::BOOL:
            return element.get_bool().value_unsafe();
        case element_type::NULL_VALUE:
            break;
    }
    return nullptr;
}

}  // namespace

JsonValue ParseJson(std::string_view text) {
    // Owns the memory that `root` points into, so it must live until Convert has finished.
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    const simdjson::error_code error = parser.parse(text.data(), text.size()).get(root);
    if (error) throw JsonError(DescribeSyntaxError(text, simdjson::error_message(error)));
    return Convert(root);
}

}  // namespace platform
