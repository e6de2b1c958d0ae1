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

/// One look of a control: what its background and its label show, and an object that belongs to this look
/// only.
struct GraphicState {
    void Read(Fields& fields);

    std::string Name;
    const platform::Sprite* Sprite = nullptr;
    std::shared_ptr<Material> SpriteMaterial;      ///< none keeps the present one
    Color SpriteColor{0, 0, 0, 0};                 ///< as it is here, keeps the present one
    std::shared_ptr<platform::Material> Material;  ///< of the label; none keeps the present one
    bool UseGradient = false;
    Color TextColor;
    CornerColors VertexGradient;
    Handle<SceneObject> ExtraSceneObject;

    bool UseRectTransform = false;  ///< the look also has a place and a size of its own
    Vector3 LocalPosition{0, 0, 0};
    Vector2 AnchorMin{0.5f, 0.5f};
    Vector2 AnchorMax{0.5f, 0.5f};
    Vector2 AnchoredPosition{0, 0};
    Vector2 SizeDelta{100, 100};
    Vector2 Pivot{0.5f, 0.5f};

    /// The control has taken this look, also when it had it before.
    std::shared_ptr<Event<>> StateChanged = std::make_shared<Event<>>();
};

/// A ribbon, a price tag, a frame: something with a background and a label that has several looks.
class GraphicStateControl : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    Label* GetLabel() const { return _text.Get(); }
    Image* Background() const { return _background.Get(); }
    std::string Text() const;
    void SetText(std::string_view text);

    int State() const { return _state; }
    /// Beyond the ends of the list, the last or the first.
    void SetState(int state);
    void ApplyState() { SetState(_state); }
    void ApplyState(const GraphicState& state);
    /// Empty without any look.
    std::string GetCurrentStateName() const;

    // Keep what is seen now as a part of a look.
    void GrabImage(int state);
    void GrabText(int state);
    void GrabRectTransformState(int state);

 private:
    GraphicState& At(int state);
    void ApplyBackground(const GraphicState& state);
    void ApplyLabel(const GraphicState& state);
    void ApplyPlace(const GraphicState& state);

    Handle<Label> _text;
    Handle<Image> _background;
    int _state = 0;
    std::vector<GraphicState> _states;
};

}  // namespace game
