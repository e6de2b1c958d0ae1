#pragma once

#include "platform/base/Event.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/ControllerBase.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// One visual state of a control: its background, its label style, and an object that is active in this state
/// only.
struct GraphicState {
    void Read(Fields& fields);

    std::string Name;
    const platform::Sprite* Sprite = nullptr;
    std::shared_ptr<Material> SpriteMaterial;      ///< null keeps the current one
    Color SpriteColor{0, 0, 0, 0};                 ///< the default keeps the current one
    std::shared_ptr<platform::Material> Material;  ///< of the label; null keeps the current one
    bool UseGradient = false;
    Color TextColor;
    CornerColors VertexGradient;
    Handle<SceneObject> ExtraSceneObject;

    bool UseRectTransform = false;  ///< the state also sets position and size
    Vector3 LocalPosition{0, 0, 0};
    Vector2 AnchorMin{0.5f, 0.5f};
    Vector2 AnchorMax{0.5f, 0.5f};
    Vector2 AnchoredPosition{0, 0};
    Vector2 SizeDelta{100, 100};
    Vector2 Pivot{0.5f, 0.5f};

    /// Raised whenever the state is set, even if it was already current.
    std::shared_ptr<Event<>> StateChanged = std::make_shared<Event<>>();
};

/// A background and a label with several visual states: a ribbon, a price tag, a frame.
class GraphicStateControl : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    Label* GetLabel() const { return _text.Get(); }
    Image* Background() const { return _background.Get(); }
    std::string Text() const;
    void SetText(std::string_view text);

    int State() const { return _state; }
    /// Clamped to the list of states.
    void SetState(int state);
    void ApplyState() { SetState(_state); }
    void ApplyState(const GraphicState& state);
    /// Empty without states.
    std::string GetCurrentStateName() const;

    // Capture the current appearance into a state.
    void GrabImage(int state);
    void GrabText(int state);
    void GrabRectTransformState(int state);

 private:
    GraphicState& At(int state);
    void ApplyBackground(const GraphicState& state);
    void ApplyLabel(const GraphicState& state);
    void ApplyRectTransform(const GraphicState& state);

    Handle<Label> _text;
    Handle<Image> _background;
    int _state = 0;
    std::vector<GraphicState> _states;
};

}  // namespace game
