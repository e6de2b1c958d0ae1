/*
 * Lets designers try character animation from the keyboard inside a running scene. The components
 * poll keys every frame through WasPressed and pass the result to the animator controller that
 * Controller finds through the template's CharacterContainer. One component swaps equipment and
 * triggers actions and hits, one toggles a ragdoll with forces and cuts read from its fields, and
 * a separate one moves a hierarchy between layers. The two keyboard tools each remember their own
 * ragdoll state, which flips on every Tab press.
 */
#include "battle/animation/CharacterAuthoring.h"

#include "app/GameServices.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/characters/CharacterContainer.h"
#include "platform/input/Input.h"
#include "platform/physics/bodies/RigidBody.h"
#include "platform/physics/colliders/CapsuleCollider.h"
#include "platform/render/scene/LineRenderer.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Layers.h"
#include "platform/scene/World.h"

#include <algorithm>

namespace game {
namespace {

// Goes on into the children even when the object itself is on another layer, so matching objects
// deeper down are still found.
void ReplaceLayer(SceneObject& object, int from, int to) {
    if (object.Layer() == from) object.SetLayer(to);
    for (SceneObject* child : object.Children()) ReplaceLayer(*child, from, to);
}

}  // namespace

CharacterAnimatorController& CharacterAuthoringTool::Controller() const {
    CharacterAnimatorController& controller =
        *Handle<CharacterContainer>(Object()->Find<CharacterContainer>())->AnimatorController;
    if (!controller.IsInited()) controller.Init();  // no character view has done it
    return controller;
}

// The set makes a held key count once: insert reports true only for a key not yet in it, and the
// release erases the key again. A key must therefore be polled every frame, or a quick release and
// second press between two polls goes unnoticed.
bool CharacterAuthoringTool::WasPressed(const std::string& key) {
    if (GetWorld().Single<GameServices>().input->IsKeyDown(FindScancode(key).value()))
        return _heldKeys.insert(key).second;
    _heldKeys.erase(key);
    return false;
}

void CharacterAnimatorControllerTest::OnFrame() {
    using Binding = std::pair<const char*, const char*>;
    static constexpr Binding Weapons[] = {{"1", ""},      {"2", "knife"},  {"3", "club"},
                                          {"4", "axe"},   {"5", "scythe"}, {"6", "sledge"},
                                          {"7", "rifle"}, {"8", "bow"},    {"9", "minigun"}};
    static constexpr Binding Tools[] = {{"Q", ""}, {"W", "axe"}, {"E", "pickaxe"}};
    static const std::pair<const char*, Vector3> Hits[] = {
        {"Up", {0, 0, 1}}, {"Down", {0, 0, -1}}, {"Left", {-1, 0, 0}}, {"Right", {1, 0, 0}}};

    CharacterAnimatorController& controller = Controller();
    for (const auto& [key, weapon] : Weapons) {
        if (!WasPressed(key)) continue;
        controller.SetWeapon(weapon, nullptr, nullptr, false);
        controller.SetAttackSpeed(1);
    }
    for (const auto& [key, tool] : Tools) {
        if (!WasPressed(key)) continue;
        controller.SetTool(tool);
        controller.SetGatherSpeed(1);
    }
    for (const auto& [key, direction] : Hits) {
        if (WasPressed(key)) controller.StartHitReaction(direction);
    }
    if (WasPressed("A")) controller.Attack(1);
    if (WasPressed("S")) controller.Gather();
    if (WasPressed("D")) controller.Build();
    if (WasPressed("Space")) controller.StopActionStance();
    if (WasPressed("Tab")) controller.SetRagdoll(_ragdoll = !_ragdoll, nullptr);
}

void CutRagdollSetup::FillStrings() {
    // The order is a contract: it follows CharacterAnimatorController::Ragdoll, and forces are
    // matched to bodies by index alone. Reordering the names would push the wrong bodies.
    for (const char* body : {"head", "spine", "pelvis", "left_upper_arm", "left_forearm", "right_upper_arm",
                             "right_forearm", "left_hips", "left_knee", "right_hips", "right_knee"})
        RagdollForces.push_back({body});
    // Same order as CharacterAnimatorController::Limbs, again matched by index.
    for (const char* limb : {"head", "left_arm", "right_arm", "left_leg", "right_leg"})
        CutLimbs.push_back({limb});
}

void CutRagdollSetup::Read(Fields& fields) {
    // Parallel to CutLimbs. The prefix keeps the cut of the head apart from the force on the body
    // "head", since both are read from the same fields.
    static constexpr const char* CutKeys[] = {"cut_head", "cut_left_arm", "cut_right_arm", "cut_left_leg",
                                              "cut_right_leg"};
    fields.Get("showGizmos", ShowGizmos);
    fields.Get("gizmosLength", GizmosLength);
    for (RagdollForce& force : RagdollForces) fields.Get(force.Key.c_str(), force.Force);
    for (size_t i = 0; i < CutLimbs.size(); ++i) fields.Get(CutKeys[i], CutLimbs[i].Cut);
}

void CutRagdollSetup::OnFrame() {
    if (ShowGizmos) DrawGizmos();
    if (!WasPressed("Tab")) return;
    // Both lists are built afresh on each press, so values edited since the last one take effect.
    std::vector<Vector3> forces;
    std::vector<bool> cuts;
    for (const RagdollForce& force : RagdollForces) forces.push_back(force.Force);
    for (const CutLimb& limb : CutLimbs) cuts.push_back(limb.Cut);
    Controller().SetRagdoll(_ragdoll = !_ragdoll, forces, cuts);
}

void CutRagdollSetup::DrawGizmos() {
    const std::vector<Handle<RigidBody>>& bodies = Controller().Ragdoll;
    // Stops at the shorter list, since a model may have more bodies than the eleven named forces;
    // the remaining ones get no line.
    for (size_t i = 0; i < std::min(bodies.size(), RagdollForces.size()); ++i) {
        // Lines are made on first use. As i rises from 0, it equals the size just when the next
        // line is missing, so each body gets one line that later frames reuse.
        if (i == _gizmos.size()) {
            auto* line = GetWorld().Make(RagdollForces[i].Key, Object())->Add<LineRenderer>();
            line->SetSharedMaterial(Material::Load("effects/trail"));
            line->SetPointCount(2);
            line->startWidth = line->endWidth = 0.02f;
            line->gradient.colors = {{1, 0, 1, 1}};
            _gizmos.emplace_back(line);
        }
        const SceneObject& bone = *bodies[i]->Object();
        const Vector3 center = bone.ToWorld(bone.Find<CapsuleCollider>()->Center());
        _gizmos[i]->SetPoint(0, center);
        // Forces are in the character's space, hence the rotation. With the default length of
        // 0.25, a force of (0, 0.7, -1.2) gives an offset of (0, 0.175, -0.3) before rotation.
        _gizmos[i]->SetPoint(1, center + Object()->Rotation() * RagdollForces[i].Force * GizmosLength);
    }
}

void CharacterRagdollLayerChangerTest::Read(Fields& fields) {
    fields.Get("fromLayer", FromLayer);
    fields.Get("toLayer", ToLayer);
    fields.Get("changeLayer", ChangeLayer);
}

void CharacterRagdollLayerChangerTest::OnFrame() {
    // Reading the flag also clears it, so the hierarchy is walked once per request and not every
    // frame.
    if (std::exchange(ChangeLayer, false))
        ReplaceLayer(*Object(), LayerByName(FromLayer), LayerByName(ToLayer));
}

}  // namespace game
