#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

#include <string>

namespace game {

/// Appends instances of a template to its object's children when it is created, so that a grid of equal
/// cells is one line of a file: `"Repeater": { "template": "inventory/Cell", "count": 24 }`.
class Repeater final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

 private:
    std::string _template;
    int _count = 0;
};

/// The views below an object in hierarchy order, hidden ones included.
template <class View>
std::vector<Handle<View>> ViewsBelow(const SceneObject& parent) {
    const std::vector<View*> views = parent.FindAllBelow<View>(Inactive::Include);
    return {views.begin(), views.end()};
}

}  // namespace game
