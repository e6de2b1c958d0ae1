/*
 * Writes a tree of values as JSON text in one depth-first pass. `WriteJson` makes a `Writer` for
 * each call, whose `Write` picks a method by kind and is called again by nodes and lists for their
 * items. The text gathers in one growing buffer that is handed over at the end. Numbers and texts
 * that JSON cannot express are replaced and logged, so the output still parses.
 */
#include "platform/base/Log.h"
#include "platform/base/text/Utf8.h"
#include "platform/json/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include <simdjson.h>

namespace platform {
namespace {

/// Output buffer. Reserving once and writing raw bytes is twice as fast as appending to a string.
class Output {
 public:
    // Gives room for `size` bytes but adds nothing to the output until `_size` moves. The pointer
    // is valid only until the next call, which may reallocate.
    char* Reserve(size_t size) {
        // At least doubling keeps the number of reallocations low. The first request for 32 bytes
        // makes 32 + 1024 = 1056.
        if (_text.size() - _size < size) _text.resize(std::max(_text.size() * 2, _size + size + 1024));
        return _text.data() + _size;
    }
    // `end` must point into the room given by the last `Reserve`.
    void Commit(const char* end) { _size = end - _text.data(); }

    void Add(char letter) {
        *Reserve(1) = letter;
        ++_size;
    }
    void Add(std::string_view text) {
        std::memcpy(Reserve(text.size()), text.data(), text.size());
        _size += text.size();
    }

    // Cuts off the unused tail and gives the buffer away, so this must be the last call.
    std::string Take() {
        _text.resize(_size);
        return std::move(_text);
    }

 private:
    // Its size is the room available; `_size` says how much of it is output.
    std::string _text;
    size_t _size = 0;
};

/// ASCII that needs no escaping.
bool IsPlain(std::string_view text) {
    bool plain = true;
    for (const unsigned char letter : text) {
        // Gathers the result without leaving the loop early, which lets a compiler check many
        // bytes at once.
        plain &= letter >= 0x20 && letter < 0x80 && letter != '"' && letter != '\\';
    }
    return plain;
}

class Writer {
 public:
    explicit Writer(JsonStyle style) : _readable(style == JsonStyle::Readable) {}

    void Write(const JsonValue& value) {
        switch (value.GetKind()) {
            case JsonValue::Kind::Null:
                return _out.Add("null");
            case JsonValue::Kind::Bool:
                return _out.Add(value.AsBool() ? "true" : "false");
            case JsonValue::Kind::Integer:
                return WriteDigits(value.AsInteger());
            case JsonValue::Kind::Double:
                return WriteDouble(value);
            case JsonValue::Kind::Text:
                return WriteText(value.AsText());
            case JsonValue::Kind::Node:
                return WriteNode(*value.AsNode());
            case JsonValue::Kind::List:
                return WriteList(*value.AsList());
        }
    }

    std::string TakeResult() { return _out.Take(); }

 private:
    // Enough for any number here: the shortest form of a double takes at most 24 characters and a
    // 64-bit integer 20. So `to_chars` cannot run out of room and its error is not checked.
    static constexpr size_t MaxDigits = 32;

    template <class Number>
    void WriteDigits(Number number) {
        char* digits = _out.Reserve(MaxDigits);
        _out.Commit(std::to_chars(digits, digits + MaxDigits, number).ptr);
    }

    void WriteDouble(const JsonValue& value) {
        const double number = value.AsDouble();
        if (!std::isfinite(number)) {
            LogWarning("the number under \"" + std::string(_key) +
                       "\" is not finite and was written as null");
            return _out.Add("null");
        }
        char* digits = _out.Reserve(MaxDigits);
        // `to_chars` gives the shortest digits that read back as the same value of that type. A
        // single has to be narrowed first, or 0.1f would come out with the digits of its double.
        char* end = value.IsSingle()
                        ? std::to_chars(digits, digits + MaxDigits, static_cast<float>(number)).ptr
                        : std::to_chars(digits, digits + MaxDigits, number).ptr;
        _out.Commit(end);
        // 1 becomes `1.0`, while `1e+300` already reads as a double.
        const bool looksWhole = std::string_view(digits, end).find_first_of(".e") == std::string_view::npos;
        if (looksWhole) _out.Add(".0");  // or it would parse as an integer
    }

    // Plain text needs one reservation and one copy, with two more bytes for the quotes.
    void WriteText(std::string_view text) {
        if (!IsPlain(text)) return WriteSpecialText(text);
        char* at = _out.Reserve(text.size() + 2);
        *at = '"';
        std::memcpy(at + 1, text.data(), text.size());
        at[text.size() + 1] = '"';
        _out.Commit(at + text.size() + 2);
    }

    void WriteSpecialText(std::string_view text) {
        if (!simdjson::validate_utf8(text)) {
            LogWarning("the text under \"" + std::string(_key) + "\" held broken UTF-8 and was repaired");
            // The repaired text may still need escapes, so it starts over.
            return WriteText(ToUtf8(ToCharacters(text)));
        }
        _out.Add('"');
        for (const char letter : text) {
            // The cast keeps the bytes of letters beyond ASCII, negative in a signed `char`, from
            // counting as control characters. They are written unchanged.
            const bool escaped = static_cast<unsigned char>(letter) < 0x20 || letter == '"' || letter == '\\';
            escaped ? WriteEscaped(letter) : _out.Add(letter);
        }
        _out.Add('"');
    }

    // Expects a quote, a backslash or a character below 0x20. The tables match by index: a line
    // break is at 4 in `plain`, and `names[4]` is `n`.
    void WriteEscaped(char letter) {
        static constexpr std::string_view plain = "\"\\\b\f\n\r\t", names = "\"\\bfnrt",
                                          digits = "0123456789abcdef";
        _out.Add('\\');
        if (const size_t at = plain.find(letter); at != plain.npos) return _out.Add(names[at]);
        _out.Add("u00");
        _out.Add(digits[letter >> 4]);
        _out.Add(digits[letter & 15]);
    }

    void WriteNode(const JsonNode& node) {
        _out.Add('{');
        ++_depth;
        for (const JsonEntry& entry : node) {
            StartItem(&entry == node.begin());
            // Set before the key is written, so that a warning about a broken key names it too.
            // List items have no key; a warning about one names the last key written.
            _key = entry.Key();
            WriteText(_key);
            _out.Add(_readable ? ": " : ":");
            Write(entry.Value());
        }
        End('}', node.Size() == 0);
    }

    void WriteList(const JsonList& list) {
        _out.Add('[');
        ++_depth;
        for (const JsonValue& value : list) {
            StartItem(&value == list.begin());
            Write(value);
        }
        End(']', list.Size() == 0);
    }

    void StartItem(bool first) {
        // The comma goes in front of an item, so none is left over after the last.
        if (!first) _out.Add(',');
        if (_readable) BreakLine();
    }
    void End(char close, bool empty) {
        // Lowered before the line break, so that the closing bracket lines up with the line that
        // opened it. An empty container gets no break and stays `{}` or `[]`.
        --_depth;
        if (_readable && !empty) BreakLine();
        _out.Add(close);
    }
    void BreakLine() {
        _out.Add('\n');
        for (size_t i = 0; i < _depth; ++i) _out.Add("  ");
    }

    Output _out;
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
