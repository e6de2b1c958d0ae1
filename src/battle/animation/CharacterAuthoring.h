#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

#include <set>
#include <string>
#include <vector>

namespace platform {
class LineRenderer;
}

// Components for designers: add one to a character template to try things from the keyboard. No shipped
// template has them.
namespace game {

class CharacterAnimatorController;
class CharacterContainer;

/// Base of the keyboard tools. On the root of a character template.
class CharacterAuthoringTool : public Component {
 protected:
    CharacterAnimatorController& Controller() const;
    /// True in the frame in which the key, by its SDL name, goes down.
    bool WasPressed(const std::string& key);

 private:
    std::set<std::string> _heldKeys;
};

/// 1 to 9 take a weapon and A attacks; Q, W, E take a tool and S gathers; D builds; Space stops; the arrow
/// keys hit the character; Tab toggles the ragdoll.
class CharacterAnimatorControllerTest final : public CharacterAuthoringTool {
 public:
    void OnFrame() override;

 private:
    bool _ragdoll = false;
};

struct RagdollForce {
    std::string Key;
    Vector3 Force{0, 0, 0};
};

struct CutLimb {
    std::string Key;
    bool Cut = false;
};

/// Previews an entry of "death_animation_views": Tab toggles the ragdoll with these forces and cuts.
///
///     "CutRagdollSetup": { "head": [0, 0.7, -1.2], "cut_left_arm": true }
class CutRagdollSetup final : public CharacterAuthoringTool {
 public:
    CutRagdollSetup() { FillStrings(); }
    void Read(Fields& fields) override;
    void OnFrame() override;

    bool ShowGizmos = true;  ///< draws each force as a line from its body
    float GizmosLength = 0.25f;
    std::vector<RagdollForce> RagdollForces;
    std::vector<CutLimb> CutLimbs;

 private:
    void FillStrings();
    void DrawGizmos();

    std::vector<Handle<LineRenderer>> _gizmos;
    bool _ragdoll = false;
};

/// Moves everything on and below its object from one layer to another, once per ChangeLayer.
class CharacterRagdollLayerChangerTest final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    std::string FromLayer = "Ragdoll";
    std::string ToLayer = "EnemyRagdoll";
    bool ChangeLayer = false;
};

}  // namespace game
