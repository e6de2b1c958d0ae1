/*
 * Converts the JSON values of a template into members of components and resolves the objects and
 * operations they name. Take looks up a key and remembers it, a ReadField overload checks the kind
 * and assigns, and Report uses the remembered key to describe a failure. Problems are collected in
 * a list that nested Fields share, so reading goes on after a bad value. The same Component::Read
 * also serves to search for operations, with no values present.
 */
#include "platform/scene/Fields.h"

#include "platform/scene/Theme.h"

#include <algorithm>
#include <charconv>

namespace platform {
namespace {

using Kind = JsonValue::Kind;

/// A literal number, or a size of the theme such as "$heading".
std::optional<double> ToNumber(const JsonValue& value) {
    if (value.GetKind() == Kind::Integer || value.GetKind() == Kind::Double) return value.AsDouble();
    if (value.GetKind() != Kind::Text || !value.AsText().starts_with('$')) return std::nullopt;
    return Theme::FindSize(value.AsText().substr(1));
}

bool IsNumber(const JsonValue& value) { return ToNumber(value).has_value(); }

/// Fills `count` numbers from a list of exactly as many.
bool Numbers(const Fields& fields, const JsonValue& value, float* numbers, size_t count) {
    if (value.GetKind() == Kind::List) {
        const ListPtr list = value.AsList();
        // All elements are checked before the first is written, so [1, "x", 3] leaves the target
        // untouched instead of half filled.
        if (list->Size() == count && std::all_of(list->begin(), list->end(), IsNumber)) {
            for (size_t i = 0; i < count; ++i) numbers[i] = static_cast<float>(*ToNumber((*list)[i]));
            return true;
        }
    }
    fields.Report("is no list of " + std::to_string(count) + " numbers");
    return false;
}

SceneObject* FindAnywhereBelow(const SceneObject& object, std::string_view path) {
    // The path is tried from this object first, then from each child in turn, so a match deep
    // below the first child wins over one below the second.
    if (SceneObject* found = object.FindChild(path)) return found;
    for (const SceneObject* child : object.Children()) {
        if (SceneObject* found = FindAnywhereBelow(*child, path)) return found;
    }
    return nullptr;
}

}  // namespace

const JsonValue* Fields::Take(const char* key) {
    _key = key;
    // Without values only an operation is being looked for: the null result makes Get, Need,
    // Choice and Call do nothing.
    if (!_values) return nullptr;
    // Absent keys are noted as well; ReportUnread only compares the keys that the file has with
    // this list.
    if (_asked) _asked->push_back(key);
    return _values->Find(key);
}

void Fields::Report(std::string_view problem) const {
    std::string text;
    // Climbs from the object to the template's root and puts each name in front. For "Icon" in
    // "Row" in the root "Panel", a bad "color" of "Image" gives "Panel/Row/Icon: Image.color is no
    // text". This is why problems begin with a verb.
    for (const SceneObject* object = _object; object; object = object == _root ? nullptr : object->Parent()) {
        text = object->Name() + (text.empty() ? "" : "/") + text;
    }
    text += ": " + std::string(_component) + "." + _key + " " + std::string(problem);
    _problems.push_back(std::move(text));
}

// Must run after Read, and only when `_asked` is set, since it takes every key missing from that
// list for unread.
void Fields::ReportUnread() const {
    for (const JsonEntry& entry : *_values) {
        if (std::ranges::find(*_asked, entry.Key()) != _asked->end()) continue;
        const std::string key(entry.Key());
        // A separate Fields carries the unread key, so that `_key` of this one stays as it is. It
        // keeps only a pointer, hence the copy in `key` that outlives the report.
        Fields unread(_object, _root, _component, _values, _problems);
        unread._key = key.c_str();
        unread.Report("is read by nobody");
    }
}

int Fields::Choose(const JsonValue& value, std::initializer_list<std::string_view> texts,
                   int otherwise) const {
    if (value.GetKind() == Kind::Text) {
        const auto it = std::ranges::find(texts, value.AsText());
        // The position is the enum's value: in {"Left", "Right"}, "Right" gives 1. Choice passes
        // the member's current value as `otherwise`, so an unknown text changes nothing.
        if (it != texts.end()) return static_cast<int>(it - texts.begin());
    }
    std::string known;
    for (const std::string_view text : texts) known += (known.empty() ? "" : ", ") + std::string(text);
    Report("is none of: " + known);
    return otherwise;
}

SceneObject* Fields::Resolve(const JsonValue& value) const {
    if (value.GetKind() != Kind::Text) {
        Report("is no name of an object");
        return nullptr;
    }
    const std::string_view path = value.AsText();
    if (path == ".") return _object;
    // The scope widens one ancestor at a time up to and including the root, so the nearest match
    // wins when a name occurs several times. Objects outside the template are never reached.
    for (SceneObject* scope = _object; scope; scope = scope == _root ? nullptr : scope->Parent()) {
        if (scope->Name() == path) return scope;
        if (SceneObject* found = FindAnywhereBelow(*scope, path)) return found;
    }
    Report("names \"" + std::string(path) + "\", which does not exist");
    return nullptr;
}

std::vector<Fields::Operation> Fields::FindOperations(const JsonValue& value) const {
    std::vector<Operation> found;
    if (value.GetKind() == Kind::List) {
        // Lists are flattened in order, and an entry that fails is reported without losing the
        // others.
        for (const JsonValue& item : value.AsList()) {
            for (const Operation& operation : FindOperations(item)) found.push_back(operation);
        }
        return found;
    }
    if (value.GetKind() != Kind::Text) {
        Report("names no operation");
        return found;
    }
    const std::string_view text = value.AsText();
    const size_t colon = text.find(':');
    // "Panel:Show:open" splits into the object "Panel", the operation "Show" and the argument
    // "open"; a plain "Close" means this object. The first part is always the object, so an
    // argument for an operation of this object is written ".:Show:open".
    SceneObject* object = colon == text.npos ? _object : Resolve(JsonValue(text.substr(0, colon)));
    if (!object) return found;
    const std::string_view operation = colon == text.npos ? text : text.substr(colon + 1);
    const size_t end = operation.find(':');
    for (const auto& component : object->Components()) {
        // Probes each component by running its Read without values, where only a matching Offer
        // has an effect. Read can therefore run again on a component that was already filled, and
        // must do nothing beyond its calls on the fields. The first component that offers the name
        // wins.
        Fields search(object, _root, "", nullptr, _problems);
        search._wanted = operation.substr(0, end);
        component->Read(search);
        if (!search._found.owner) continue;
        // Copied into a string, so the bound event does not depend on the JSON text.
        if (end != operation.npos) search._found.argument = operation.substr(end + 1);
        return {search._found};
    }
    Report("names the operation \"" + std::string(text) + "\", which nobody offers");
    return found;
}

void ReadField(const Fields& fields, const JsonValue& value, bool& member) {
    if (value.GetKind() != Kind::Bool) return fields.Report("is neither true nor false");
    member = value.AsBool();
}

void ReadField(const Fields& fields, const JsonValue& value, int& member) {
    // Stricter than the float and double overloads: 2.5 and theme sizes such as "$heading" are
    // refused.
    if (value.GetKind() != Kind::Integer) return fields.Report("is no whole number");
    member = static_cast<int>(value.AsInteger());
}

void ReadField(const Fields& fields, const JsonValue& value, double& member) {
    if (!IsNumber(value)) return fields.Report("is no number");
    member = *ToNumber(value);
}

void ReadField(const Fields& fields, const JsonValue& value, float& member) {
    // Starts from the member, so that a refused value writes the old number back unchanged.
    double number = member;
    ReadField(fields, value, number);
    member = static_cast<float>(number);
}

void ReadField(const Fields& fields, const JsonValue& value, std::string& member) {
    if (value.GetKind() != Kind::Text) return fields.Report("is no text");
    member = value.AsText();
}

void ReadField(const Fields& fields, const JsonValue& value, Vector2& member) {
    // Numbers writes through the address of x, so the members of this type and those below must be
    // consecutive floats in list order.
    Numbers(fields, value, &member.x, 2);
}
void ReadField(const Fields& fields, const JsonValue& value, Vector3& member) {
    Numbers(fields, value, &member.x, 3);
}
void ReadField(const Fields& fields, const JsonValue& value, Vector4& member) {
    Numbers(fields, value, &member.x, 4);
}
void ReadField(const Fields& fields, const JsonValue& value, Rect& member) {
    Numbers(fields, value, &member.x, 4);
}

void ReadField(const Fields& fields, const JsonValue& value, Color& member) {
    if (value.GetKind() != Kind::Text || !ParseColor(value.AsText(), member))
        fields.Report("is no colour like \"#rrggbb\"");
}

void ReadField(const Fields& fields, const JsonValue& value, Curve& member) {
    const ListPtr list = value.GetKind() == Kind::List ? value.AsList() : nullptr;
    if (!list || list->Size() == 0) return fields.Report("is no list of points");
    // The first point decides the form for the whole list; a later one of another length is
    // reported and the old curve stays.
    const bool hasSlopes = (*list)[0].GetKind() == Kind::List && (*list)[0].AsList()->Size() == 4;
    std::vector<Curve::Point> points;
    std::vector<Curve::Key> keys;
    for (const JsonValue& item : *list) {
        float numbers[4] = {};
        if (!Numbers(fields, item, numbers, hasSlopes ? 4 : 2)) return;
        points.push_back({numbers[0], numbers[1]});
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    member = hasSlopes ? Curve(std::move(keys)) : Curve::Through(points);
}

void ReadField(const Fields& fields, const JsonValue& value, NodePtr& member) {
    if (value.GetKind() != Kind::Node) return fields.Report("is no object");
    member = value.AsNode();
}

// Takes a value of any kind as it is, so the component has to check it.
void ReadField(const Fields&, const JsonValue& value, JsonValue& member) { member = value; }

bool ParseColor(std::string_view text, Color& color) {
    if (text.starts_with('$')) {
        const std::optional<Color> named = Theme::FindColor(text.substr(1));
        if (named) color = *named;
        return named.has_value();
    }
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Parsing stops at the first character that is no hex digit, so reaching the end proves that
    // all are digits. The length check limits them to eight, which fit 32 bits.
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return false;
    // Six digits get an opaque alpha: "#ff8000" becomes 0xff8000ff, which gives red 1, green
    // 128/255, blue 0 and alpha 1.
    if (text.size() == 7) bits = bits << 8 | 0xff;
    const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}

}  // namespace platform
