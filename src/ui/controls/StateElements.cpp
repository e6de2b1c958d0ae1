/*
 * Carries state values between templates, components and the state structs: Read fills a struct
 * from template fields, Apply writes it to a target, and Take captures a target into it. A derived
 * struct first calls the same method of its base and then handles its own values, so an image
 * state passes through the behaviour, graphic and image steps in that order. StateBehaviour is the
 * one element with reading code of its own, because it has to pick its target among an object's
 * components.
 */
#include "ui/controls/StateElements.h"

#include "platform/base/Math.h"
#include "platform/base/TypeName.h"
#include "platform/render/Material.h"
#include "platform/ui/sprites/Sprite.h"
#include "ui/controls/GradientField.h"

namespace game {

void StateSceneObjectInfo::Read(Fields& fields) {
    StateInfo::Read(fields);
    fields.Get("active", Active);
}

void StateBehaviourInfo::Read(Fields& fields) {
    StateInfo::Read(fields);
    fields.Get("enable", Enable);
}

void StateButtonInfo::Read(Fields& fields) {
    StateInfo::Read(fields);
    fields.Get("interactable", Interactable);
}

void StateGraphicInfo::Read(Fields& fields) {
    StateBehaviourInfo::Read(fields);
    fields.Get("material", Material);
    fields.Get("color", Color);
    fields.Get("hits", RaycastTarget);
}

void StateGraphicInfo::Apply(Graphic& target) const {
    StateBehaviourInfo::Apply(target);
    target.SetMaterial(Material);
    target.SetColor(Color);
    target.SetHitTestable(RaycastTarget);
}

void StateGraphicInfo::Take(const Graphic& target) {
    StateBehaviourInfo::Take(target);
    Material = target.GetMaterial();
    Color = target.GetColor();
    RaycastTarget = target.IsHitTestable();
}

void StateImageInfo::Read(Fields& fields) {
    StateGraphicInfo::Read(fields);
    fields.Get("sprite", Sprite);
    fields.Get("preserveAspect", PreserveAspect);
    fields.Get("fillCenter", FillCenter);
}

void StateImageInfo::Apply(Image& target) const {
    StateGraphicInfo::Apply(target);
    target.SetSprite(Sprite);
    target.SetPreservesAspect(PreserveAspect);
    target.SetFillsCenter(FillCenter);
}

void StateImageInfo::Take(const Image& target) {
    StateGraphicInfo::Take(target);
    Sprite = target.GetSprite();
    PreserveAspect = target.PreservesAspect();
    FillCenter = target.FillsCenter();
}

void StateTextInfo::Read(Fields& fields) {
    StateGraphicInfo::Read(fields);
    // No template key holds the flag itself: it is whatever ReadGradient returns, while the
    // colours land in Gradient.
    UseGradient = ReadGradient(fields, Gradient);
}

void StateTextInfo::Apply(Label& target) const {
    StateGraphicInfo::Apply(target);
    target.SetUsesGradient(UseGradient);
    // The colours are passed on even when the flag is off, so a state taken from a label carries
    // both values back to it.
    target.SetGradient(Gradient);
}

void StateTextInfo::Take(const Label& target) {
    StateGraphicInfo::Take(target);
    UseGradient = target.UsesGradient();
    Gradient = target.Gradient();
}

void StateRectTransformInfo::Read(Fields& fields) {
    StateInfo::Read(fields);
    fields.Get("localPosition", LocalPosition);
    fields.Get("anchorMin", AnchorMin);
    fields.Get("anchorMax", AnchorMax);
    // The key "position" means the anchored position; the local position has the key
    // "localPosition".
    fields.Get("position", AnchoredPosition);
    fields.Get("size", SizeDelta);
    fields.Get("pivot", Pivot);
    fields.Get("scale", LocalScale);
    // Templates give the rotation as Euler angles, but the state keeps a quaternion. Starting from
    // zero makes an omitted field come out as no rotation.
    Vector3 euler{0, 0, 0};
    fields.Get("rotation", euler);
    LocalRotation = FromEuler(euler);
}

void StateRectTransformInfo::Apply(RectTransform& target) const {
    // The values are split between two owners: position, rotation and scale belong to the scene
    // object, the anchors, size and pivot to the rect transform.
    SceneObject& object = *target.Object();
    object.SetLocalPosition(LocalPosition);
    target.SetAnchorMin(AnchorMin);
    target.SetAnchorMax(AnchorMax);
    target.SetAnchoredPosition(AnchoredPosition);
    target.SetSizeDelta(SizeDelta);
    target.SetPivot(Pivot);
    object.SetLocalRotation(LocalRotation);
    object.SetLocalScale(LocalScale);
}

void StateRectTransformInfo::Take(const RectTransform& target) {
    const SceneObject& object = *target.Object();
    LocalPosition = object.LocalPosition();
    AnchorMin = target.AnchorMin();
    AnchorMax = target.AnchorMax();
    AnchoredPosition = target.AnchoredPosition();
    SizeDelta = target.SizeDelta();
    Pivot = target.Pivot();
    LocalRotation = object.LocalRotation();
    LocalScale = object.LocalScale();
}

// The base must read first, since the search starts from the target it sets. That target only
// leads to the object; the loop then replaces it with the first component whose class name equals
// "component".
void StateBehaviour::Read(Fields& fields) {
    StateElement::Read(fields);
    std::string name;
    fields.Need("component", name);
    if (!Target()) return;
    for (const auto& component : Target()->Object()->Components()) {
        // typeid yields the dynamic class only for a reference to a polymorphic object; applied to
        // the pointer it would name the static type for every entry.
        const Component& candidate = *component;
        if (TypeName(typeid(candidate)) == name) return SetTarget(component.get());
    }
    // Reached only when no class name matched; the target then stays the one the base set.
    fields.Report("is no component of the target");
}

}  // namespace game
