#pragma once

#include "platform/base/Event.h"
#include "platform/base/Vector.h"
#include "platform/base/math/Curve.h"
#include "platform/json/Json.h"
#include "platform/scene/SceneObject.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

/// The values that a template gives to one component. `Component::Read` names each field once, which serves
/// both instantiation and validation.
///
/// An invalid value is reported with file, object and field, and the member keeps its default.
class Fields {
 public:
    /// Reads an optional field.
    template <class T>
    void Get(const char* key, T& member) {
        if (const JsonValue* value = Take(key)) Convert(*value, member);
    }

    /// Reads a required field.
    template <class T>
    void Need(const char* key, T& member) {
        if (const JsonValue* value = Take(key)) {
            Convert(*value, member);
        } else if (_values) {
            Report("is missing");
        }
    }

    /// Reads an enum by name; `texts` are in the order of its values.
    template <class T>
        requires std::is_enum_v<T>
    void Choice(const char* key, T& member, std::initializer_list<std::string_view> texts) {
        if (const JsonValue* value = Take(key))
            member = static_cast<T>(Choose(*value, texts, static_cast<int>(member)));
    }

    /// Binds an event to what the file names: "Close" of a component on this object, "Panel:Close" elsewhere,
    /// "Panel:Show:open" with an argument for it, or a list of such texts.
    template <class... Args>
    void Call(const char* key, Event<Args...>& event) {
        const JsonValue* value = Take(key);
        if (!value) return;
        for (const Operation& found : FindOperations(*value)) {
            event.Add(found.owner, [found](Args...) { found.call(found.target, found.argument); });
        }
    }

    /// Exposes a method that templates can bind to events. It may take a string argument.
    template <auto Method, class Owner>
    void Offer(std::string_view name, Owner* owner) {
        if (name != _wanted) return;
        _found = {owner, owner, [](void* target, [[maybe_unused]] const std::string& argument) {
                      if constexpr (std::is_invocable_v<decltype(Method), Owner*>) {
                          (static_cast<Owner*>(target)->*Method)();
                      } else {
                          (static_cast<Owner*>(target)->*Method)(argument);
                      }
                  }};
    }

    /// Resolves an object reference: "." is the component's own object; "Name" or "Parent/Name" is searched
    /// below it, then below each ancestor within the template. An unknown one is reported.
    SceneObject* Resolve(const JsonValue& value) const;
    SceneObject* Object() const { return _object; }

    /// Reports a problem with the field that was read last.
    void Report(std::string_view problem) const;

 private:
    friend class Template;

    struct Operation {
        const Tracked* owner = nullptr;
        void* target = nullptr;
        void (*call)(void*, const std::string&) = nullptr;
        std::string argument{};
    };

    /// `root`: the topmost object of the template. Without `values` the fields only look for an operation.
    Fields(SceneObject* object, const SceneObject* root, std::string_view component, const JsonNode* values,
           std::vector<std::string>& problems)
        : _object(object), _root(root), _component(component), _values(values), _problems(problems) {}

    const JsonValue* Take(const char* key);
    int Choose(const JsonValue& value, std::initializer_list<std::string_view> texts, int otherwise) const;
    std::vector<Operation> FindOperations(const JsonValue& value) const;
    void ReportUnread() const;

    template <class T>
    void Convert(const JsonValue& value, T& member) const {
        ReadField(*this, value, member);
    }
    /// A nested struct with its own Read.
    template <class T>
        requires requires(T& part, Fields& fields) { part.Read(fields); }
    void Convert(const JsonValue& value, T& part) const {
        if (value.GetKind() != JsonValue::Kind::Node) return Report("is no object");
        const NodePtr values = value.AsNode();
        const std::string name = std::string(_component) + "." + _key;
        Fields fields(_object, _root, name, values.Get(), _problems);
        std::vector<std::string_view> asked;
        if (_asked) fields._asked = &asked;
        part.Read(fields);
        if (_asked) fields.ReportUnread();
    }
    template <class T>
    void Convert(const JsonValue& value, std::vector<T>& members) const {
        if (value.GetKind() != JsonValue::Kind::List) return Report("is no list");
        members.clear();
        for (const JsonValue& item : value.AsList()) Convert(item, members.emplace_back());
    }
    template <class T>
    void Convert(const JsonValue& value, Handle<T>& member) const {
        if (value.IsNull()) {
            member = nullptr;
            return;
        }
        SceneObject* object = Resolve(value);
        if (!object) return;
        if constexpr (std::is_same_v<T, SceneObject>) {
            member = object;
        } else if (T* found = object->Find<T>()) {
            member = found;
        } else {
            Report("names an object without such a component");
        }
    }

    SceneObject* _object;
    const SceneObject* _root;
    std::string_view _component;
    const JsonNode* _values;
    std::vector<std::string>& _problems;
    const char* _key = "";
    std::vector<std::string_view>* _asked = nullptr;  // when validating: the keys that were read
    std::string_view _wanted;                         // the operation that is looked for
    Operation _found;
};

void ReadField(const Fields& fields, const JsonValue& value, bool& member);
void ReadField(const Fields& fields, const JsonValue& value, int& member);
void ReadField(const Fields& fields, const JsonValue& value, float& member);
void ReadField(const Fields& fields, const JsonValue& value, double& member);
void ReadField(const Fields& fields, const JsonValue& value, std::string& member);
void ReadField(const Fields& fields, const JsonValue& value, Vector2& member);
void ReadField(const Fields& fields, const JsonValue& value, Vector3& member);
void ReadField(const Fields& fields, const JsonValue& value, Vector4& member);
void ReadField(const Fields& fields, const JsonValue& value, Rect& member);   ///< [x, y, width, height]
void ReadField(const Fields& fields, const JsonValue& value, Color& member);  ///< "#rrggbb", "#rrggbbaa"
/// Points [time, value] to interpolate, or keyframes [time, value, in tangent, out tangent].
void ReadField(const Fields& fields, const JsonValue& value, Curve& member);
void ReadField(const Fields& fields, const JsonValue& value, NodePtr& member);
void ReadField(const Fields& fields, const JsonValue& value, JsonValue& member);

/// "#rrggbb" or "#rrggbbaa"; false for anything else.
bool ParseColor(std::string_view text, Color& color);

}  // namespace platform
