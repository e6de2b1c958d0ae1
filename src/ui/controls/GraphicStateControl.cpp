/*
 * Switches a background, a label, an extra object and optionally the rectangle between the
 * appearances listed in a template. Read loads the states and OnCreate applies the initial one
 * through SetState, which clamps the index, stores it, applies the state and then raises that
 * state's event. The background and the label are optional, and their part is skipped when absent.
 * The Grab methods work the other way and copy the current look into a state.
 */
#include "ui/controls/GraphicStateControl.h"

#include "platform/render/Material.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/controls/GradientField.h"
#include "ui/extensions/StringExtensionCanvasExtension.h"

#include <algorithm>

namespace game {

void GraphicState::Read(Fields& fields) {
    fields.Need("name", Name);
    fields.Get("sprite", Sprite);
    fields.Get("spriteMaterial", SpriteMaterial);
    fields.Get("spriteColor", SpriteColor);
    fields.Get("material", Material);
    fields.Get("textColor", TextColor);
    // The flag is not a field of its own: giving four valid corner colours under "gradient" turns
    // it on.
    UseGradient = ReadGradient(fields, VertexGradient);
    fields.Get("extra", ExtraSceneObject);
    fields.Get("useRectTransform", UseRectTransform);
    fields.Get("localPosition", LocalPosition);
    fields.Get("anchorMin", AnchorMin);
    fields.Get("anchorMax", AnchorMax);
    fields.Get("position", AnchoredPosition);
    fields.Get("size", SizeDelta);
    fields.Get("pivot", Pivot);
    fields.Call("stateChanged", *StateChanged);
}

void GraphicStateControl::Read(Fields& fields) {
    fields.Get("label", _text);
    fields.Get("background", _background);
    fields.Get("state", _state);
    fields.Get("states", _states);
}

void GraphicStateControl::OnCreate() { SetState(_state); }

std::string GraphicStateControl::Text() const { return _text ? _text->Text() : ""; }

void GraphicStateControl::SetText(std::string_view text) {
    if (_text) _text->SetText(text);
}

// Needs at least one state, as the upper bound would otherwise be -1, below the lower one; callers
// check for that first. With two states, -3 gives index 0 and 5 gives index 1.
GraphicState& GraphicStateControl::At(int state) {
    return _states[static_cast<size_t>(std::clamp(state, 0, static_cast<int>(_states.size()) - 1))];
}

void GraphicStateControl::SetState(int state) {
    if (_states.empty()) return;
    const GraphicState& current = At(state);
    // Recovers the clamped index from the element's place in the vector. It is stored before the
    // event, so listeners already read the new State().
    _state = static_cast<int>(&current - _states.data());
    ApplyState(current);
    current.StateChanged->Raise();
}

void GraphicStateControl::ApplyState(const GraphicState& state) {
    if (_background) ApplyBackground(state);
    if (_text) ApplyLabel(state);
    // Every extra object is switched off before the chosen one is switched on, so an object shared
    // by several states ends up active.
    for (const GraphicState& other : _states) {
        if (other.ExtraSceneObject) other.ExtraSceneObject->SetActive(false);
    }
    if (state.ExtraSceneObject) state.ExtraSceneObject->SetActive(true);
    if (state.UseRectTransform) ApplyRectTransform(state);
}

void GraphicStateControl::ApplyBackground(const GraphicState& state) {
    // The sprite is passed on even when null, whereas a null material or the default colour leaves
    // the image's own value in place.
    _background->SetSprite(state.Sprite);
    if (state.SpriteMaterial) _background->SetMaterial(state.SpriteMaterial);
    if (state.SpriteColor != Color{0, 0, 0, 0}) _background->SetColor(state.SpriteColor);
}

void GraphicStateControl::ApplyLabel(const GraphicState& state) {
    if (state.Material) _text->SetMaterial(state.Material);
    _text->SetUsesGradient(state.UseGradient);
    // Colour and gradient have no "keep" value: a state that omits them applies its defaults to
    // the label.
    _text->SetColor(state.TextColor);
    _text->SetGradient(state.VertexGradient);
}

void GraphicStateControl::ApplyRectTransform(const GraphicState& state) {
    auto* rect = Object()->Find<RectTransform>();
    if (!rect) return;
    // Must come before the anchored position, which then decides x and y; from the local position,
    // z is what remains.
    Object()->SetLocalPosition(state.LocalPosition);
    rect->SetAnchorMin(state.AnchorMin);
    rect->SetAnchorMax(state.AnchorMax);
    rect->SetAnchoredPosition(state.AnchoredPosition);
    rect->SetSizeDelta(state.SizeDelta);
    rect->SetPivot(state.Pivot);
}

std::string GraphicStateControl::GetCurrentStateName() const {
    return _states.empty() ? "" : _states[static_cast<size_t>(_state)].Name;
}

void GraphicStateControl::GrabImage(int state) {
    if (_states.empty() || !_background) return;
    GraphicState& current = At(state);
    current.Sprite = _background->GetSprite();
    current.SpriteMaterial = _background->GetMaterial();
    current.SpriteColor = _background->GetColor();
}

void GraphicStateControl::GrabText(int state) {
    if (_states.empty() || !_text) return;
    GraphicState& current = At(state);
    current.Material = _text->GetMaterial();
    current.UseGradient = _text->UsesGradient();
    current.TextColor = _text->GetColor();
    current.VertexGradient = _text->Gradient();
}

// UseRectTransform is not touched, so the captured values take effect only in a state that already
// has it set.
void GraphicStateControl::GrabRectTransformState(int state) {
    const auto* rect = Object()->Find<RectTransform>();
    if (_states.empty() || !rect) return;
    GraphicState& current = At(state);
    current.LocalPosition = Object()->LocalPosition();
    current.AnchorMin = rect->AnchorMin();
    current.AnchorMax = rect->AnchorMax();
    current.AnchoredPosition = rect->AnchoredPosition();
    current.SizeDelta = rect->SizeDelta();
    current.Pivot = rect->Pivot();
}

}  // namespace game
