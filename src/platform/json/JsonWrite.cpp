#include "platform/base/Log.h"
#include "platform/json/Json.h"

#include <charconv>
#include <cmath>

#include <simdjson.h>

namespace platform {
namespace {

/// Takes over whole characters and puts a replacement sign for every byte that belongs to none.
std::string RepairUtf8(std::string_view text) {
    std::string repaired;
    for (size_t at = 0; at < text.size();) {
        const auto lead = static_cast<unsigned char>(text[at]);
        const size_t length = lead < 0x80 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
        const std::string_view character = text.substr(at, length);
        const bool whole = simdjson::validate_utf8(character);
        repaired += whole ? character : "\uFFFD";
        at += whole ? length : 1;
    }
    return repaired;
}

class Writer {
 public:
    explicit Writer(JsonStyle style) : _readable(style == JsonStyle::Readable) {}

    void Write(const JsonValue& value) {
        switch (value.GetKind()) {
            case JsonValue::Kind::Null:
                _out += "null";
                break;
            case JsonValue::Kind::Bool:
                _out += value.AsBool() ? "true" : "false";
                break;
            case JsonValue::Kind::Integer:
                WriteDigits(value.AsInteger());
                break;
            case JsonValue::Kind::Double:
                WriteDouble(value);
                break;
            case JsonValue::Kind::Text:
                WriteText(value.AsText());
                break;
            case JsonValue::Kind::Node:
                WriteNode(*value.AsNode());
                break;
            case JsonValue::Kind::List:
                WriteList(*value.AsList());
                break;
        }
    }

    std::string TakeResult() { return std::move(_out); }

 private:
    template <class Number>
    void WriteDigits(Number number) {
        char digits[32];
        _out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
    }

    void WriteDouble(const JsonValue& value) {
        const double number = value.AsDouble();
        if (!std::isfinite(number)) {
            LogWarning("the number under \"" + std::string(_key) +
                       "\" is not finite and was written as null");
            _out += "null";
            return;
        }
        const size_t start = _out.size();
        value.IsSingle() ? WriteDigits(static_cast<float>(number)) : WriteDigits(number);
        if (_out.find_first_of(".e", start) == std::string::npos)
            _out += ".0";  // else it comes back as an integer
    }

    void WriteText(std::string_view text) {
        if (!simdjson::validate_utf8(text)) {
            LogWarning("the text under \"" + std::string(_key) + "\" held broken UTF-8 and was repaired");
            return WriteText(RepairUtf8(text));
        }
        _out += '"';
        size_t written = 0;
        for (size_t at = 0; at < text.size(); ++at) {
            const char letter = text[at];
            if (static_cast<unsigned char>(letter) >= 0x20 && letter != '"' && letter != '\\') continue;
            _out.append(text, written, at - written);
            WriteEscaped(letter);
            written = at + 1;
        }
        _out.append(text, written);
        _out += '"';
    }

    void WriteEscaped(char letter) {
        static constexpr std::string_view plain = "\"\\\b\f\n\r\t", names = "\"\\bfnrt",
                                          digits = "0123456789abcdef";
        _out += '\\';
        if (const size_t at = plain.find(letter); at != plain.npos) {
            _out += names[at];
        } else {
            _out += "u00";
            _out += digits[letter >> 4];
            _out += digits[letter & 15];
        }
    }

    void WriteNode(const JsonNode& node) {
        _out += '{';
        ++_depth;
        for (const JsonEntry& entry : node) {
            StartItem(&entry == node.begin());
            _key = entry.Key();
            WriteText(_key);
            _out += _readable ? ": " : ":";
            Write(entry.Value());
        }
        End('}', node.Size() == 0);
    }

    void WriteList(const JsonList& list) {
        _out += '[';
        ++_depth;
        for (const JsonValue& value : list) {
            StartItem(&value == list.begin());
            Write(value);
        }
        End(']', list.Size() == 0);
    }

    void StartItem(bool first) {
        if (!first) _out += ',';
        if (_readable) BreakLine();
    }
    void End(char close, bool empty) {
        --_depth;
        if (_readable && !empty) BreakLine();
        _out += close;
    }
    void BreakLine() {
        _out += '\n';
        _out.append(_depth * 2, ' ');
    }

    std::string _out;
    std::string_view _key;  // of the value being written, for warnings
    size_t _depth = 0;
    bool _readable;
};

}  // namespace

std::string WriteJson(const JsonValue& value, JsonStyle style) {
    Writer writer(style);
    writer.Write(value);
    return writer.TakeResult();
}

}  // namespace platform
