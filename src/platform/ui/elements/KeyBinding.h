#pragma once

#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <vector>

namespace platform {

class Input;
enum class Scancode : int;

/// Operates the control on its object from the keyboard, as a virtual finger on the ordinary touch path:
///
///     "KeyBinding": { "press": ["Space"] }
///     "KeyBinding": { "up": ["W", "Up"], "left": ["A"], "down": ["S"], "right": ["D"], "radius": 120 }
///
/// The finger goes down on the centre of the rectangle; direction keys then drag it `radius` units away. Keys
/// are ignored while another element covers the control or an input field has the focus.
class KeyBinding final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnDisable() override;

    void AppendKeys(std::vector<Scancode>& keys) const;

 private:
    struct Binding {
        Scancode key;
        Vector2 direction;  // zero for "press"
    };

    void Update();
    void TryPress();
    void Release();

    std::vector<Binding> _bindings;
    float _radius = 100;
    Handle<Input> _input;
    int _finger = 0;
    bool _isDown = false;
    Vector2 _origin{0, 0};  // screen pixels
    Vector2 _position{0, 0};
};

}  // namespace platform
