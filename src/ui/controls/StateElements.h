/*
 * Defines, for each kind of target, a struct of state values and an element class that hands the
 * target type and the struct to StateElement. The structs inherit along the same line as their
 * targets, from behaviour to graphic and then to image or text. Each level declares Read, Apply
 * and Take anew for its own target type, which hides the versions of its base, so the base
 * versions have to be called by name.
 */
#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "ui/controls/StateElement.h"

namespace game {

// The state values and the state element for each kind of target. Values that the template omits are the
// component's defaults.

struct StateSceneObjectInfo : StateInfo {
    void Read(Fields& fields);
    void Apply(SceneObject& target) const { target.SetActive(Active); }
    void Take(const SceneObject& target) { Active = target.IsActive(); }

    bool Active = true;
};

// Works on any component through its enabled flag. The graphic, image and text states build on it,
// so applying one of them also sets whether the target is enabled.
struct StateBehaviourInfo : StateInfo {
    void Read(Fields& fields);
    void Apply(Component& target) const { target.SetEnabled(Enable); }
    void Take(const Component& target) { Enable = target.IsEnabled(); }

    bool Enable = true;
};

// Derives from StateInfo directly, so a button state changes whether the button is interactable
// and leaves its enabled flag alone.
struct StateButtonInfo : StateInfo {
    void Read(Fields& fields);
    void Apply(Button& target) const { target.SetInteractable(Interactable); }
    void Take(const Button& target) { Interactable = target.IsInteractable(); }

    bool Interactable = true;
};

struct StateGraphicInfo : StateBehaviourInfo {
    void Read(Fields& fields);
    void Apply(Graphic& target) const;
    void Take(const Graphic& target);

    // Shared ownership keeps the material alive for this state even while the target uses another
    // one.
    std::shared_ptr<platform::Material> Material;
    platform::Color Color;
    bool RaycastTarget = true;
};

struct StateImageInfo : StateGraphicInfo {
    void Read(Fields& fields);
    void Apply(Image& target) const;
    void Take(const Image& target);

    // Not owned: the sprite has to outlive each state that refers to it.
    const platform::Sprite* Sprite = nullptr;
    bool PreserveAspect = false;
    bool FillCenter = true;
};

struct StateTextInfo : StateGraphicInfo {
    void Read(Fields& fields);
    void Apply(Label& target) const;
    void Take(const Label& target);

    bool UseGradient = false;
    CornerColors Gradient;
};

struct StateRectTransformInfo : StateInfo {
    void Read(Fields& fields);
    void Apply(RectTransform& target) const;
    void Take(const RectTransform& target);

    Vector3 LocalPosition{0, 0, 0};
    Vector2 AnchorMin{0.5f, 0.5f};
    Vector2 AnchorMax{0.5f, 0.5f};
    Vector2 AnchoredPosition{0, 0};
    Vector2 SizeDelta{100, 100};
    Vector2 Pivot{0.5f, 0.5f};
    Quaternion LocalRotation = NoRotation;
    Vector3 LocalScale{1, 1, 1};
};

class StateSceneObject final : public StateElement<SceneObject, StateSceneObjectInfo> {};
/// The template names the object as "target" and the class of its component as "component".
class StateBehaviour final : public StateElement<Component, StateBehaviourInfo> {
 public:
    void Read(Fields& fields) override;
};
class StateButton final : public StateElement<Button, StateButtonInfo> {};
// Targets the common base of images and labels; such a target keeps its sprite or gradient,
// because this state has no values for them.
class StateGraphic final : public StateElement<Graphic, StateGraphicInfo> {};
class StateImage final : public StateElement<Image, StateImageInfo> {};
class StateText final : public StateElement<Label, StateTextInfo> {};
class StateRectTransform final : public StateElement<RectTransform, StateRectTransformInfo> {};

}  // namespace game
