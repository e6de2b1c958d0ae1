/*
 * Holds small components that work independently of each other: sorting setup, texture scrolling,
 * disabling of components, a timer and the labels of a table row. What they have in common is that
 * the scene calls them at fixed moments, such as enabling, a fixed step or a frame.
 */
#include "ui/effects/EffectHelpers.h"

#include "platform/physics/colliders/Collider.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/elements/Label.h"

#include <cmath>
#include <typeinfo>

namespace game {
namespace {

/// By the namespace in the mangled class name; the engine's components are in `platform`.
bool IsGameComponent(const Component& component) {
    // Relies on the Itanium scheme, which writes a nested name as N followed by length-prefixed
    // parts: game::Timer becomes N4game5TimerE.
    return std::string_view(typeid(component).name()).starts_with("N4game");
}

}  // namespace

void SortingLayerController::Read(Fields& fields) {
    fields.Need("renderer", Renderer);
    fields.Get("sortingLayer", SortingLayer);
    fields.Get("sortingOrder", SortingOrder);
}

void SortingLayerController::OnEnable() {
    if (!Renderer) return;
    Renderer->SetSortingLayer(SortingLayer);
    Renderer->SetSortingOrder(SortingOrder);
}

void TextureScroller::Read(Fields& fields) {
    fields.Need("renderer", Renderer);
    fields.Get("textureField", TextureField);
    fields.Get("direction", Direction);
}

void TextureScroller::OnFixedStep() {
    if (!Renderer || !Renderer->SharedMaterial()) return;
    // Only the fraction is kept, so the offset stays small however long the game runs. At time 2.5
    // a direction of 0.5 gives 1.25, hence 0.25; a negative direction gives a negative fraction.
    const Vector2 offset(std::fmod(Time().now * Direction.x, 1), std::fmod(Time().now * Direction.y, 1));
    Renderer->SharedMaterial()->SetTextureOffset(ShaderName(TextureField), offset);
}

void ComponentDisable::Read(Fields& fields) {
    fields.Offer<&ComponentDisable::DisableObjects>("DisableObjects", this);
}

void ComponentDisable::OnStart() { Object()->SetActive(false); }

// Covers inactive objects too. This component is itself one of the game's, so it is disabled along
// with the others.
void ComponentDisable::DisableObjects() {
    for (Component* component : Object()->FindAllBelow<Component>(Inactive::Include)) {
        if (IsGameComponent(*component) || dynamic_cast<Collider*>(component) ||
            dynamic_cast<Drawable*>(component))
            component->SetEnabled(false);
    }
}

// Leaves the countdown as it is: 0 in a new timer, which is why the first playing frame calls back
// at once.
void Timer::Init(float interval, std::function<void()> action, bool autoplay, bool once) {
    _interval = interval;
    _onTime = std::move(action);
    _isPlaying = autoplay;
    _once = once;
}

void Timer::OnFrame() {
    if (!_isPlaying) return;
    _value -= static_cast<float>(Time().unscaledDelta);
    if (_value > 0) return;
    // The overshoot is dropped, not carried over: with an interval of 1 and frames of 0.3 s the
    // calls come 1.2 s apart.
    _value = _interval;
    const std::function<void()> action = _onTime;  // it may dispose the timer
    // Disposing before the call lets the action set the timer up again with Init without having
    // that undone.
    if (_once) Dispose();
    if (action) action();
}

// Also releases whatever the callback captured. After this, Play alone runs the countdown without
// calling anything; a new Init is needed.
void Timer::Dispose() {
    _isPlaying = false;
    _onTime = nullptr;
}

void VpTableItemController::Read(Fields& fields) {
    fields.Get("numLabel", NumLabel);
    fields.Get("stepsLabel", StepsLabel);
    fields.Get("scoreLabel", ScoreLabel);
    fields.Get("winFailLabel", WinFailLabel);
    fields.Get("damageLabel", DamageLabel);
    fields.Get("fuuuFactorLabel", FuuuFactorLabel);
}

}  // namespace game
