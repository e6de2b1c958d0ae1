/*
 * Reads typed values from JSON nodes and lists, converting between numbers, texts and booleans
 * where the stored kind differs from the wanted one. A getter looks the value up with Find, then
 * converts it inside Named, which puts the key or element number before a conversion error. The
 * getters differ in how they treat an absent value: some return a default or something empty,
 * others throw. Reads by key are also reported to one global watch, if it is set, and the id
 * getters tell it which names they found.
 */
#include "design/RawNodeExtension.h"

#include "design/content/IReadWatch.h"

#include <charconv>
#include <cmath>
#include <concepts>
#include <limits>
#include <optional>

namespace game {
namespace {

using Kind = JsonValue::Kind;

// Not owned: it has to be reset through SetWatch before the watching object is destroyed.
IReadWatch* watch = nullptr;

std::string_view Trim(std::string_view text) {
    const size_t start = text.find_first_not_of(" \t\r\n\v\f");
    // Blank text has no first character to keep, and `substr` would throw for `npos`.
    return start == text.npos ? "" : text.substr(start, text.find_last_not_of(" \t\r\n\v\f") - start + 1);
}

template <class T>
T ParseNumber(std::string_view text) {
    std::string_view digits = Trim(text);
    // `from_chars` accepts no leading plus, so one is dropped: "+5" is read as 5. The plus of
    // "+-5" stays, so that the text is rejected instead of being read as -5.
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    T number{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    const std::string quoted = "\"" + std::string(text) + "\"";
    if (error == std::errc::result_out_of_range) throw JsonError("the number " + quoted + " is out of range");
    // The whole text has to be used up: "12abc" stops after "12" and is rejected. For the same
    // reason the text "1.5" is no integer, although the number 1.5 is rounded to one. An unsigned
    // type takes no minus sign, so "-1" fails here and not as out of range.
    bool valid = error == std::errc() && end == digits.data() + digits.size();
    if constexpr (std::floating_point<T>)
        valid = valid && std::isfinite(number);  // "inf" and "nan" are rejected
    if (!valid) throw JsonError(quoted + " is not a number");
    return number;
}

template <std::integral T>
T RoundTo(double number) {
    // 2.5 becomes 2 and 3.5 becomes 4.
    const double rounded = std::nearbyint(number);  // round half to even
    // The 64-bit maximum is not representable as a double; maximum + 1 is.
    const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
    // The negated form also rejects NaN, for which every comparison is false. For int32_t `end` is
    // 2147483648: 2147483647.4 still fits, while 2147483647.5 rounds up to `end` and throws.
    if (!(rounded >= static_cast<double>(std::numeric_limits<T>::min()) && rounded < end)) {
        throw JsonError("the number " + std::to_string(number) + " is out of range");
    }
    return static_cast<T>(rounded);
}

template <class T>
std::string Digits(T number) {
    // 32 characters are enough for the shortest form of a double and for a 64-bit integer with its
    // sign.
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

// Only the two words count, in any case and with blanks around them. The text "1" throws, while
// the number 1 converts to true.
bool ParseBool(std::string_view text) {
    std::string word(Trim(text));
    for (char& letter : word)
        letter |= 0x20;  // lower case for letters; nothing else becomes one of these words
    if (word == "true") return true;
    if (word == "false") return false;
    throw JsonError("\"" + std::string(text) + "\" is neither true nor false");
}

std::string ToText(const JsonValue& value) {
    switch (value.GetKind()) {
        case Kind::Bool:
            return value.AsBool() ? "True" : "False";
        case Kind::Integer:
            return Digits(value.AsInteger());
        case Kind::Double:
            // A single is printed with the digits that a float needs: 0.1 stays "0.1", where its
            // value as a double would give "0.10000000149011612".
            return value.IsSingle() ? Digits(static_cast<float>(value.AsDouble())) : Digits(value.AsDouble());
        default:
            return std::string(value.AsText());
    }
}

const JsonValue* Find(const NodePtr& node, std::string_view key) {
    if (!node) throw JsonError("\"" + std::string(key) + "\" was read from a node that is null");
    // Reported before the lookup, so the watch also learns of keys that are absent.
    if (watch) [[unlikely]]
        watch->OnRead(*node, key);
    return node->Find(key);
}

const JsonValue* Find(const ListPtr& list, int index) {
    if (!list) throw JsonError("element " + std::to_string(index) + " was read from a list that is null");
    // An index below zero or past the end counts as absent and is not an error by itself. Reads
    // from a list are not reported to the watch.
    return index >= 0 && static_cast<size_t>(index) < list->Size() ? &(*list)[index] : nullptr;
}

// The overloads let the templates below take either a key or an index as their place.
std::string PlaceOf(std::string_view key) { return "\"" + std::string(key) + "\""; }
std::string PlaceOf(int index) { return "element " + std::to_string(index); }

/// The location is formatted only when there is an error to report.
template <class Place, class Call>
auto Named(Place place, Call&& call) -> decltype(call()) {
    try {
        return call();
    } catch (const JsonError& error) {
        // The text "abc" read as a number under "amount" gives: "amount": "abc" is not a number.
        // Exceptions of other types pass through unchanged.
        throw JsonError(PlaceOf(place) + ": " + error.what());
    }
}

template <class T, class Holder, class Place>
T Read(const Holder& holder, Place place, T absent) {
    const JsonValue* value = Find(holder, place);
    // The default is only for an absent value. A null that is there goes through Convert: with a
    // default of 3, {"amount": null} still gives 0.
    if (!value) return absent;
    return Named(place, [&] { return RawNodeExtension::Convert<T>(*value); });
}

template <class Holder, class Place>
std::string ReadText(const Holder& holder, Place place, std::string_view absent) {
    const JsonValue* value = Find(holder, place);
    if (!value) return std::string(absent);
    return Named(place, [&] { return RawNodeExtension::Convert<std::string>(*value); });
}

template <class Holder, class Place>
const JsonValue& Require(const Holder& holder, Place place) {
    const JsonValue* value = Find(holder, place);
    // Only absence throws here; a null that is there is returned. The reference points into the
    // holder, which has to outlive it.
    if (!value) throw JsonError(PlaceOf(place) + " is missing");
    return *value;
}

template <class T>
std::vector<T> ConvertAll(const JsonValue& value) {
    const ListPtr list = value.AsList();
    // An absent list never gets here, since ReadList returns an empty one for it; a null list is
    // an error.
    if (!list) throw JsonError("expected a list, found null");
    std::vector<T> converted;
    converted.reserve(list->Size());
    // One element that cannot be converted fails the whole list, and the error then names the
    // place of the list, not the element.
    for (const JsonValue& element : *list) {
        if constexpr (std::same_as<T, NodePtr>) {
            converted.push_back(element.AsNode());
        } else if constexpr (std::same_as<T, std::string>) {
            // A null element becomes an empty text and keeps its position, so the indexes of the
            // others do not shift.
            converted.push_back(element.IsNull() ? "" : RawNodeExtension::Convert<std::string>(element));
        } else {
            converted.push_back(RawNodeExtension::Convert<T>(element));
        }
    }
    return converted;
}

template <class T, class Holder, class Place>
std::vector<T> ReadList(const Holder& holder, Place place) {
    const JsonValue* value = Find(holder, place);
    if (!value) return {};
    return Named(place, [&] { return ConvertAll<T>(*value); });
}

}  // namespace

template <class T>
T RawNodeExtension::Convert(const JsonValue& value) {
    if constexpr (std::same_as<T, std::string>) {
        return ToText(value);
    } else {
        switch (value.GetKind()) {
            case Kind::Null:
                // Null converts to zero or false.
                return {};
            case Kind::Bool:
                return static_cast<T>(value.AsBool());
            case Kind::Integer: {
                const int64_t number = value.AsInteger();
                // An integer that does not fit throws instead of wrapping: 300 is no uint8_t.
                // Booleans skip the check, since any number other than zero is true.
                if constexpr (std::integral<T> && !std::same_as<T, bool>) {
                    if (!std::in_range<T>(number))
                        throw JsonError("the number " + Digits(number) + " is out of range");
                }
                return static_cast<T>(number);
            }
            case Kind::Text:
                if constexpr (std::same_as<T, bool>)
                    return ParseBool(value.AsText());
                else
                    return ParseNumber<T>(value.AsText());
            default:
                const double number = value.AsDouble();
                // A boolean is not rounded first: 0.5 is true, although it would round to 0.
                if constexpr (std::integral<T> && !std::same_as<T, bool>)
                    return RoundTo<T>(number);
                else
                    return static_cast<T>(number);
        }
    }
}
// The template's body is in this source file, so other files can link only to the types listed
// here. A new type needs its own line.
template bool RawNodeExtension::Convert(const JsonValue&);
template uint8_t RawNodeExtension::Convert(const JsonValue&);
template int32_t RawNodeExtension::Convert(const JsonValue&);
template int64_t RawNodeExtension::Convert(const JsonValue&);
template float RawNodeExtension::Convert(const JsonValue&);
template double RawNodeExtension::Convert(const JsonValue&);
template std::string RawNodeExtension::Convert(const JsonValue&);

int32_t RawNodeExtension::GetInt(const NodePtr& node, std::string_view key, int32_t absent) {
    // The type of `absent` selects the conversion, here and in the other getters for numbers and
    // booleans.
    return Read(node, key, absent);
}
int64_t RawNodeExtension::GetLong(const NodePtr& node, std::string_view key, int64_t absent) {
    return Read(node, key, absent);
}
float RawNodeExtension::GetFloat(const NodePtr& node, std::string_view key, float absent) {
    return Read(node, key, absent);
}
double RawNodeExtension::GetDouble(const NodePtr& node, std::string_view key, double absent) {
    return Read(node, key, absent);
}
bool RawNodeExtension::GetBool(const NodePtr& node, std::string_view key, bool absent) {
    return Read(node, key, absent);
}
std::string RawNodeExtension::GetString(const NodePtr& node, std::string_view key, std::string_view absent) {
    return ReadText(node, key, absent);
}

NodePtr RawNodeExtension::TryGetNode(const NodePtr& node, std::string_view key) {
    const JsonValue* value = Find(node, key);
    // The empty node for an absent key is new and not linked to the parent, so what is written
    // into it does not reach the document.
    return value ? Named(key, [&] { return value->AsNode(); }) : JsonNode::Make();
}
NodePtr RawNodeExtension::GetNode(const NodePtr& node, std::string_view key) {
    // Unlike TryGetNode, throws when the key is absent.
    const JsonValue& value = Require(node, key);
    return Named(key, [&] { return value.AsNode(); });
}
ListPtr RawNodeExtension::GetArray(const NodePtr& node, std::string_view key) {
    const JsonValue& value = Require(node, key);
    return Named(key, [&] { return value.AsList(); });
}
ListPtr RawNodeExtension::GetObjectList(const NodePtr& node, std::string_view key) {
    const JsonValue* value = Find(node, key);
    if (!value) return JsonList::Make();
    // An absent key gives an empty list, but a value of another kind gives null, which callers
    // have to check for.
    return value->GetKind() == Kind::List ? value->AsList() : nullptr;
}

std::vector<NodePtr> RawNodeExtension::GetNodeList(const NodePtr& node, std::string_view key) {
    return ReadList<NodePtr>(node, key);
}
std::vector<int32_t> RawNodeExtension::GetIntList(const NodePtr& node, std::string_view key) {
    return ReadList<int32_t>(node, key);
}
std::vector<int64_t> RawNodeExtension::GetLongList(const NodePtr& node, std::string_view key) {
    return ReadList<int64_t>(node, key);
}
std::vector<float> RawNodeExtension::GetFloatList(const NodePtr& node, std::string_view key) {
    return ReadList<float>(node, key);
}
std::vector<double> RawNodeExtension::GetDoubleList(const NodePtr& node, std::string_view key) {
    return ReadList<double>(node, key);
}
std::vector<bool> RawNodeExtension::GetBoolList(const NodePtr& node, std::string_view key) {
    return ReadList<bool>(node, key);
}
std::vector<uint8_t> RawNodeExtension::GetByteList(const NodePtr& node, std::string_view key) {
    // Each element has to fit a byte: 256 throws.
    return ReadList<uint8_t>(node, key);
}
std::vector<std::string> RawNodeExtension::GetStringList(const NodePtr& node, std::string_view key) {
    return ReadList<std::string>(node, key);
}

int32_t RawNodeExtension::GetInt(const ListPtr& list, int index, int32_t absent) {
    return Read(list, index, absent);
}
std::string RawNodeExtension::GetString(const ListPtr& list, int index, std::string_view absent) {
    return ReadText(list, index, absent);
}
NodePtr RawNodeExtension::TryGetNode(const ListPtr& list, int index) {
    const JsonValue* value = Find(list, index);
    return value ? Named(index, [&] { return value->AsNode(); }) : JsonNode::Make();
}
NodePtr RawNodeExtension::GetNode(const ListPtr& list, int index) {
    const JsonValue& value = Require(list, index);
    return Named(index, [&] { return value.AsNode(); });
}
ListPtr RawNodeExtension::GetArray(const ListPtr& list, int index) {
    const JsonValue& value = Require(list, index);
    return Named(index, [&] { return value.AsList(); });
}
std::vector<int32_t> RawNodeExtension::GetIntList(const ListPtr& list, int index) {
    // Called only for its exception: a negative index throws, while one past the end gives an
    // empty list.
    if (index < 0) Require(list, index);
    return ReadList<int32_t>(list, index);
}
std::vector<float> RawNodeExtension::GetFloatList(const ListPtr& list, int index) {
    if (index < 0) Require(list, index);
    return ReadList<float>(list, index);
}
std::vector<std::string> RawNodeExtension::GetStringList(const ListPtr& list, int index) {
    // Stricter than the lists of numbers: an index past the end throws too.
    Require(list, index);
    return ReadList<std::string>(list, index);
}

Vector3 RawNodeExtension::GetVector3(const std::vector<float>& floats) {
    // Further numbers after the third are ignored.
    if (floats.size() < 3)
        throw JsonError("a vector needs three numbers, found " + std::to_string(floats.size()));
    return {floats[0], floats[1], floats[2]};
}

std::string RawNodeExtension::GetId(const NodePtr& node, std::string_view key, std::string_view section) {
    std::string id = GetString(node, key, "");
    // An empty id is reported too, so the watch sees a required id that is absent. GetString has
    // already thrown for a null node, so `*node` can be used.
    if (watch) watch->OnName(*node, key, id, section);
    return id;
}
std::vector<std::string> RawNodeExtension::GetIdList(const NodePtr& node, std::string_view key,
                                                     std::string_view section) {
    std::vector<std::string> ids = GetStringList(node, key);
    if (watch) {
        // Every id is reported under the key of the list, without its position.
        for (const std::string& id : ids) watch->OnName(*node, key, id, section);
    }
    return ids;
}
NodePtr RawNodeExtension::TryGetNodeById(const NodePtr& node, std::string_view key,
                                         std::string_view section) {
    NodePtr child = TryGetNode(node, key);
    // Here the names are the child's own keys. The child can be null when the key holds null, and
    // is then returned as it is.
    if (watch && child) {
        for (const JsonEntry& entry : *child) watch->OnName(*node, key, entry.Key(), section);
    }
    return child;
}
std::string RawNodeExtension::GetDeclaredId(const NodePtr& node, std::string_view key,
                                            std::string_view place) {
    std::string id = GetString(node, key, "");
    // The counterpart of OnName: tells the watch that the id exists in this place, not that
    // something refers to it.
    if (watch) watch->OnDeclare(id, place);
    return id;
}
std::string RawNodeExtension::TryGetId(const NodePtr& node, std::string_view key, std::string_view section) {
    std::string id = GetString(node, key, "");
    // The id is optional: an empty one is returned but not reported, unlike in GetId.
    if (watch && !id.empty()) watch->OnName(*node, key, id, section);
    return id;
}
std::string RawNodeExtension::GetTerm(const NodePtr& node, std::string_view key) {
    // This place name and those in the next three getters reach the watch as they are, so a change
    // has to be matched wherever the watch compares them.
    return TryGetId(node, key, "terms");
}
std::string RawNodeExtension::GetSprite(const NodePtr& node, std::string_view key) {
    return TryGetId(node, key, "sprites");
}
std::string RawNodeExtension::GetTemplate(const NodePtr& node, std::string_view key) {
    return TryGetId(node, key, "templates");
}
std::string RawNodeExtension::GetSound(const NodePtr& node, std::string_view key) {
    return TryGetId(node, key, "sounds");
}

// Replaces the former watch; null turns the reports off.
void RawNodeExtension::SetWatch(IReadWatch* newWatch) { watch = newWatch; }

}  // namespace game
