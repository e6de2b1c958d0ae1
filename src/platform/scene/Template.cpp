/*
 * Turns a JSON file into a tree of scene objects in two stages. Load resolves base templates and
 * overrides and flattens the result into a Plan, a list of parts that is cached by file name and
 * shared. Build makes the objects from that list, lets their components read their fields and, in
 * play mode, creates and enables them. Mistakes in single keys or fields are gathered as text
 * while the rest still loads; an unreadable file or a template that contains itself throws.
 * Component classes must be in the ComponentTypes registry before a file that names them is
 * loaded.
 */
#include "platform/scene/Template.h"

#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/json/Json.h"
#include "platform/resources/ResourceCache.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <algorithm>
#include <cctype>

namespace platform {

/// One object of a flattened template; parents come before their children.
struct Template::Part {
    // The type points into the registry, and the fields stay unparsed JSON, which each Build reads
    // anew.
    struct Values {
        const ComponentTypes::Type* type;
        NodePtr fields;
    };
    int parent = -1;
    std::string name;
    std::string tag;
    int layer = 0;
    bool active = true;
    Vector3 position{0, 0, 0};
    Quaternion rotation = NoRotation;
    Vector3 scale{1, 1, 1};
    std::vector<Values> components;

    /// Parses one key of the object. Throws if it is invalid.
    void Take(std::string_view key, const JsonValue& value);
};

struct Template::Plan {
    std::vector<Part> parts;
    std::vector<std::string> problems;

    // Follows the parents up to the root: with "Bad" at 0 and "Z" below it at 1, index 1 gives
    // "Bad/Z".
    std::string PathOf(size_t index) const {
        const Part& part = parts[index];
        return part.parent < 0 ? part.name : PathOf(static_cast<size_t>(part.parent)) + "/" + part.name;
    }
};

namespace {

constexpr int MaxDepth = 32;  // stops recursive templates

// The cast matters because std::isupper is undefined for negative char values, as in UTF-8 text.
bool IsComponent(std::string_view key) {
    return !key.empty() && std::isupper(static_cast<unsigned char>(key[0]));
}

NodePtr Parse(const std::string& file) {
    const auto place = Resources::Locate(file);
    const auto text = place ? ReadFile(*place) : std::nullopt;
    if (!text)
        throw std::runtime_error("there is no file " + file +
                                 (place ? ": " + std::generic_category().message(errno) : ""));
    try {
        return ParseJson(*text).AsNode();
    } catch (const JsonError& error) {  // name the file: it may be a nested template
        throw std::runtime_error("the file " + file + " is broken: " + error.what());
    }
}

/// An object without a name of its own has that of its template.
std::string NameOf(NodePtr object) {
    // Follows the template chain file by file. A cycle ends after MaxDepth steps with an empty
    // name, which leaves it to Expand to throw.
    for (int depth = 0; depth < MaxDepth; ++depth) {
        if (const JsonValue* name = object->Find("name")) return std::string(name->AsText());
        const JsonValue* path = object->Find("template");
        if (!path) break;
        object = Parse("templates/" + std::string(path->AsText()) + ".json");
    }
    return "";
}

NodePtr FindChild(const ListPtr& children, const std::string& name) {
    for (const JsonValue& child : children) {
        if (NameOf(child.AsNode()) == name) return child.AsNode();
    }
    return nullptr;
}

/// Rewrites an override of "Parent/Child" as one of "Parent" that holds the override of "Child".
NodePtr Nest(const NodePtr& child) {
    // "Root/Panel/Title" becomes Root with the child Panel with the child Title, and only the
    // innermost carries the changes. The copy keeps the given override as it was.
    const JsonValue* name = child->Find("name");
    const std::string path(name ? name->AsText() : "");
    const size_t slash = path.find('/');
    if (slash == path.npos) return child;
    const NodePtr inner = child->Copy();
    inner->Set("name", path.substr(slash + 1));
    const ListPtr children = JsonList::Make();
    children->Add(Nest(inner));
    const NodePtr outer = JsonNode::Make();
    outer->Set("name", path.substr(0, slash));
    outer->Set("children", children);
    return outer;
}

/// Applies overrides to an object of the base template.
void Merge(const NodePtr& base, const NodePtr& changes) {
    for (const JsonEntry& entry : *changes) {
        const std::string key(entry.Key());
        const JsonValue* present = base->Find(key);
        // A key that another override removed counts as absent, so this one puts its value in
        // place of the null instead of merging into it.
        if (present && present->IsNull()) present = nullptr;
        // The base keeps its own "template", which Expand follows next; taking over this one would
        // lead back to the base itself.
        if (key == "template") continue;
        if (entry.Value().IsNull()) {
            base->Set(key, nullptr);  // kept, since `base` may itself be an override of a deeper template
        } else if (present && IsComponent(key)) {
            const NodePtr values = present->AsNode();
            // Goes field by field: {"power": 2} changed by {"color": "#ff0000"} keeps its power.
            for (const JsonEntry& field : entry.Value().AsNode()) values->Set(field.Key(), field.Value());
        } else if (present && key == "children") {
            const ListPtr children = present->AsList();
            for (const JsonValue& change : entry.Value().AsList()) {
                const NodePtr child = Nest(change.AsNode());
                const JsonValue* name = child->Find("name");
                // Only a name written in the override can match, though the base's children may
                // get theirs from their templates. An override without one is added as a new
                // child.
                const NodePtr known = name ? FindChild(children, std::string(name->AsText())) : nullptr;
                if (known) {
                    // Merge skips "template", so another template for the child has to be set
                    // here.
                    if (const JsonValue* other = child->Find("template")) known->Set("template", *other);
                    Merge(known, child);
                } else {
                    children->Add(child);
                }
            }
        } else {
            base->Set(key, entry.Value());
        }
    }
}

/// Resolves the object's chain of base templates.
NodePtr Expand(NodePtr object, int depth) {
    while (const JsonValue* path = object->Find("template")) {
        // From depth 0 the chain may have 32 steps, and the 33rd throws. Load passes the nesting
        // of children as the start, so a file that names itself as its own child's template ends
        // here as well.
        if (++depth > MaxDepth) throw std::runtime_error("the template contains itself");
        NodePtr base = Parse("templates/" + std::string(path->AsText()) + ".json");
        Merge(base, object);
        object = std::move(base);
    }
    return object;
}

template <class T>
void TakeNumbers(const JsonValue& value, T& numbers) {
    const ListPtr list = value.AsList();
    if (!list || list->Size() != static_cast<size_t>(T::length()))
        throw std::runtime_error("this is no list of " + std::to_string(T::length()) + " numbers");
    for (int i = 0; i < T::length(); ++i)
        numbers[i] = static_cast<float>((*list)[static_cast<size_t>(i)].AsDouble());
}

}  // namespace

ComponentTypes& ComponentTypes::All() {
    static ComponentTypes types;
    return types;
}

void ComponentTypes::Add(Type type) {
    // A known type is overwritten in place and each type has its own allocation, so the pointers
    // from Find, which cached plans hold, stay valid.
    const auto it =
        std::ranges::lower_bound(_types, type.name, {}, [](const auto& known) { return known->name; });
    if (it != _types.end() && (*it)->name == type.name) {
        **it = std::move(type);
    } else {
        _types.insert(it, std::make_unique<Type>(std::move(type)));
    }
}

const ComponentTypes::Type* ComponentTypes::Find(std::string_view name) const {
    const auto it = std::ranges::lower_bound(_types, name, {},
                                             [](const auto& known) { return std::string_view(known->name); });
    return it != _types.end() && (*it)->name == name ? it->get() : nullptr;
}

void Template::Part::Take(std::string_view key, const JsonValue& value) {
    if (IsComponent(key)) {
        // "Image#2" is looked up as "Image"; without a '#', find gives npos and the whole key is
        // used.
        const auto* type = ComponentTypes::All().Find(key.substr(0, key.find('#')));
        if (!type) throw std::runtime_error("there is no such component");
        if (!value.IsNull()) components.push_back({type, value.AsNode()});
    } else if (key == "name") {
        name = value.AsText();
    } else if (key == "tag") {
        tag = value.AsText();
    } else if (key == "layer") {
        layer = LayerByName(value.AsText());
    } else if (key == "active") {
        active = value.AsBool();
    } else if (key == "position") {
        TakeNumbers(value, position);
    } else if (key == "rotation") {
        Vector3 euler;
        TakeNumbers(value, euler);
        rotation = FromEuler(euler);
    } else if (key == "scale") {
        TakeNumbers(value, scale);
    } else {
        throw std::runtime_error("no object has this");
    }
}

std::shared_ptr<const Template::Plan> Template::Load(const std::string& file) {
    static ResourceCache<Plan> plans;
    // A cached plan brings its problems along, so they are reported at each use and not just the
    // first.
    if (auto known = plans.Find(file)) return known;

    auto plan = std::make_shared<Plan>();
    const auto add = [&](const auto& self, const NodePtr& given, int parent, int depth) -> void {
        const NodePtr object = Expand(given, depth);
        const size_t index = plan->parts.size();
        plan->parts.emplace_back().parent = parent;
        ListPtr children;
        // Held back until all keys are read, since PathOf needs the name, which may come after a
        // key that fails.
        std::vector<std::string> problems;
        for (const JsonEntry& entry : *object) {
            if (entry.Value().IsNull()) continue;
            try {
                if (entry.Key() == "children") {
                    children = entry.Value().AsList();
                } else {
                    plan->parts[index].Take(entry.Key(), entry.Value());
                }
            } catch (const std::exception& error) {
                problems.push_back(std::string(entry.Key()) + ": " + error.what());
            }
        }
        for (const std::string& problem : problems)
            plan->problems.push_back(plan->PathOf(index) + ": " + problem);
        // Children come last, so their paths find the parent's name already set.
        if (!children) return;
        for (const JsonValue& child : children)
            self(self, child.AsNode(), static_cast<int>(index), depth + 1);
    };
    add(add, Parse(file), -1, 0);
    return plans.Add(file, std::move(plan));
}

SceneObject* Template::Build(World& world, const Plan& plan, SceneObject* parent, Mode mode,
                             std::vector<std::string>& problems) {
    std::vector<SceneObject*> objects;
    objects.reserve(plan.parts.size());
    for (const Part& part : plan.parts) {
        // Parents come first in the plan, so objects[part.parent] exists by now.
        SceneObject* object =
            world.Make(part.name, part.parent < 0 ? parent : objects[static_cast<size_t>(part.parent)]);
        objects.push_back(object);
        object->_tag = part.tag;
        object->_layer = part.layer;
        object->_active = part.active;
        object->_activeInHierarchy = object->_activeInHierarchy && part.active;
        object->_localPosition = part.position;
        object->_localRotation = part.rotation;
        object->_localScale = part.scale;
        object->_components.reserve(part.components.size());
        for (const Part::Values& it : part.components)
            object->Attach(it.type->make(), it.type->callbacks, it.type->frameOrder);
    }
    // Fields are read in a second pass over the finished tree, so a component can refer to an
    // object further down the file.
    for (size_t i = 0; i < objects.size(); ++i) {
        for (size_t j = 0; j < objects[i]->_components.size(); ++j) {
            const Part::Values& values = plan.parts[i].components[j];
            Fields fields(objects[i], objects[0], values.type->name, values.fields.Get(), problems);
            std::vector<std::string_view> asked;
            // Only a check keeps track of the fields asked for, from which ReportUnread finds the
            // ones nobody read.
            if (mode == Mode::Check) fields._asked = &asked;
            try {
                // Read here for each component, so no class has to ask for "enabled" itself.
                fields.Get("enabled", objects[i]->_components[j]->_enabled);
                objects[i]->_components[j]->Read(fields);
                if (mode == Mode::Check) fields.ReportUnread();
            } catch (const std::exception& error) {  // the other components still load
                fields.Report("is wrong: " + std::string(error.what()));
            }
        }
    }
    if (mode == Mode::Check) return objects[0];  // runs no code of the game

    // Parents are created before their children, and RectTransforms before what needs their size.
    const auto order = [](const Component* it) { return it->_frameOrder; };
    std::vector<Component*> components;
    for (SceneObject* object : objects) {
        for (const auto& it : object->_components) {
            // upper_bound puts a component behind those of equal order, so ties keep the order of
            // the tree: 10, 0, 10 becomes 0 and then the two tens as they came.
            components.insert(std::ranges::upper_bound(components, it->_frameOrder, {}, order), it.get());
        }
    }
    for (Component* component : components) {
        // The OnCreate of an earlier component may have removed this one.
        if (component->IsGone()) continue;
        component->_created = true;
        component->Call(&Component::OnCreate, "OnCreate");
    }
    // Enabling has a pass of its own, so OnCreate has run for the whole tree before this loop
    // starts any component.
    for (Component* component : components) SceneObject::UpdateRunning(*component);
    return objects[0];
}

SceneObject* Template::Make(World& world, std::string_view path, SceneObject* parent) {
    return MakeFile(world, "templates/" + std::string(path) + ".json", parent);
}

SceneObject* Template::MakeScene(World& world, std::string_view name) {
    return MakeFile(world, "scenes/" + std::string(name) + ".json", nullptr);
}

SceneObject* Template::MakeFile(World& world, const std::string& file, SceneObject* parent) {
    std::vector<std::string> problems;
    SceneObject* made = nullptr;
    try {
        const std::shared_ptr<const Plan> plan = Load(file);
        // Copied, because the plan is shared and Build adds problems of its own.
        problems = plan->problems;
        made = Build(world, *plan, parent, Mode::Play, problems);
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    for (const std::string& problem : problems) LogError(file + ": " + problem);
    return made;
}

std::vector<std::string> Template::Check(const std::string& file) {
    // The objects go away with this world at the return, so only the texts leave the method.
    World world;
    std::vector<std::string> problems;
    try {
        const std::shared_ptr<const Plan> plan = Load(file);
        problems = plan->problems;
        Build(world, *plan, nullptr, Mode::Check, problems);
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    for (std::string& problem : problems) problem = file + ": " + problem;
    return problems;
}

}  // namespace platform
