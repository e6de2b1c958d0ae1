/*
 * Reads a rejected text once from front to back and names the place where the JSON grammar first
 * breaks. The productions call each other on one shared cursor and build no tree. A false result
 * passes straight up to `Document`, so the cursor and the expectation stay as the first failure
 * left them. `DescribeSyntaxError` then counts the line breaks before the cursor to get line and
 * column.
 */
#include "platform/json/JsonSyntaxError.h"

#include "platform/base/text/Utf8.h"

#include <algorithm>
#include <charconv>

namespace platform {
namespace {

/// Recursive-descent validator. Each method consumes its production and returns true, or stops at the error
/// and records what it expected.
class Validator {
 public:
    explicit Validator(std::string_view text) : _text(text) {}

    // After a failure this is the offset of the error, which `FailAt` may have moved back to the
    // start of a token.
    size_t At() const { return _at; }
    std::string_view Expected() const { return _expected; }

    // A document is exactly one value: `{} {}` fails at offset 3, the second brace.
    bool Document() {
        if (!Value(0)) return false;
        SkipSpace();
        return _at == _text.size() || Fail("the end of the text");
    }

 private:
    // Bounds the recursion of `Value` and `Members`, and so the stack. The root has depth 0, so
    // 5000 opening brackets fail at the 1026th, whose depth is 1025.
    static constexpr int MaxDepth = 1024;

    bool Fail(std::string_view expected) {
        _expected = expected;
        return false;
    }
    bool FailAt(size_t at, std::string_view expected) {
        _at = at;
        return Fail(expected);
    }
    // At the end of the text this is a zero character, which starts no token, so callers need no
    // bounds check of their own.
    char Next() const { return _at < _text.size() ? _text[_at] : '\0'; }
    void SkipSpace() { _at = std::min(_text.find_first_not_of(" \t\r\n", _at), _text.size()); }
    // Skips white space even if it then returns false, so that the caller's error points at the
    // unexpected character: `{"a" 1}` fails at column 6, not at the space.
    bool Take(char wanted) {
        SkipSpace();
        if (_at >= _text.size() || _text[_at] != wanted) return false;
        ++_at;
        return true;
    }

    bool Value(int depth) {
        SkipSpace();
        if (depth > MaxDepth) return Fail("less nesting");
        const char next = Next();
        if (next == '{') return Members(depth, '}');
        if (next == '[') return Members(depth, ']');
        if (next == '"') return String();
        if (next == '-' || IsDigit(next)) return Number();
        // Only the word itself is consumed. In `truex` the `x` is left for the caller, which then
        // fails on it.
        for (const std::string_view word : {"true", "false", "null"}) {
            if (_text.substr(_at, word.size()) != word) continue;
            _at += word.size();
            return true;
        }
        return Fail("a value");
    }

    // Handles nodes and lists alike; `close` tells them apart. The empty case is settled before
    // the loop, so a comma always demands another item: `[1,]` fails at its bracket, column 4.
    bool Members(int depth, char close) {
        ++_at;
        if (Take(close)) return true;
        do {
            if (close == '}') {
                SkipSpace();
                if (Next() != '"') return Fail("a key in quotes");
                if (!String()) return false;
                if (!Take(':')) return Fail("':'");
            }
            if (!Value(depth + 1)) return false;
        } while (Take(','));
        return Take(close) || Fail(close == '}' ? "',' or '}'" : "',' or ']'");
    }

    bool String() {
        // Kept because a text without an end is reported at its opening quote, not at the end of
        // the document.
        const size_t start = _at++;
        while (_at < _text.size() && _text[_at] != '"') {
            // Without the cast, a signed `char` would make each byte from 0x80 up negative and
            // count it as a control character.
            if (static_cast<unsigned char>(_text[_at]) < 0x20)
                return Fail("no control character inside a text");
            if (_text[_at] != '\\') {
                const size_t letter = _at;
                // The decoded value alone proves nothing, since a text may hold a genuine U+FFFD.
                // That one takes three bytes, a broken one advances the cursor by one.
                const bool broken = TakeCharacter(_text, _at) == BrokenCharacter && _at == letter + 1;
                if (broken) return FailAt(letter, "UTF-8");
            } else if (!Escape()) {
                return false;
            }
        }
        // The loop stops at a closing quote or at the end of the text, and only the quote leaves
        // the cursor inside.
        if (_at < _text.size()) return ++_at, true;
        return FailAt(start, "a text that ends");
    }
    bool Escape() {
        // Near the end of the text this is shorter than five, and empty after a final backslash.
        // Both checks below then fail instead of reading on.
        const std::string_view code = _text.substr(_at + 1, 5);
        const bool isLetter = code.find_first_of("\"\\/bfnrt") == 0;
        const bool isNumber = code.size() == 5 && code[0] == 'u' &&
                              code.find_first_not_of("0123456789abcdefABCDEF", 1) == code.npos;
        if (!isLetter && !isNumber) return Fail("an escape sequence");
        _at += isLetter ? 2 : 6;
        return true;
    }

    static bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }
    bool Digits() {
        if (!IsDigit(Next())) return Fail("a digit");
        while (IsDigit(Next())) ++_at;
        return true;
    }
    bool Number() {
        const size_t start = _at;
        if (Next() == '-') ++_at;
        // `0`, `0.5` and `-0` pass; `01` and `-01` fail at the zero.
        if (Next() == '0' && _at + 1 < _text.size() && IsDigit(_text[_at + 1])) {
            return Fail("no zero before a number");
        }
        if (!Digits()) return false;
        if (Next() == '.' && (++_at, !Digits())) return false;
        if (Next() == 'e' || Next() == 'E') {
            ++_at;
            if (Next() == '+' || Next() == '-') ++_at;
            if (!Digits()) return false;
        }
        return Fits(_text.substr(start, _at - start)) || FailAt(start, "a number that is not so large");
    }
    // Checks the range only, since the grammar has been checked by now. A point or exponent makes
    // it a double, a minus sign a signed integer, and the rest unsigned, so 9223372036854775808
    // still fits.
    static bool Fits(std::string_view digits) {
        const bool whole = digits.find_first_of(".eE") == digits.npos;
        const char *begin = digits.data(), *end = begin + digits.size();
        int64_t negative;
        uint64_t positive;
        double fraction;
        const auto [_, error] = !whole          ? std::from_chars(begin, end, fraction)
                                : *begin == '-' ? std::from_chars(begin, end, negative)
                                                : std::from_chars(begin, end, positive);
        return error == std::errc();
    }

    std::string_view _text;
    size_t _at = 0;
    std::string_view _expected;
};

}  // namespace

// Line and column start at 1. The column counts bytes, so a Cyrillic letter before the error moves
// it by two.
std::string DescribeSyntaxError(std::string_view text, std::string_view reason) {
    Validator validator(text);
    if (validator.Document()) return "not a JSON document: " + std::string(reason);
    const std::string_view before = text.substr(0, validator.At());
    const size_t line = std::count(before.begin(), before.end(), '\n') + 1;
    // In `{"a":1,` followed by a line break and `  b:2}`, 10 bytes precede the error and the break
    // is at offset 7, so the column is 10 - 8 + 1 = 3.
    const size_t column = before.size() - (before.rfind('\n') + 1) + 1;  // npos + 1 is 0
    return "not a JSON document: expected " + std::string(validator.Expected()) + " at line " +
           std::to_string(line) + ", column " + std::to_string(column);
}

}  // namespace platform
