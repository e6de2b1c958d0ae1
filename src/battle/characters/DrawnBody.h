#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

#include <optional>

namespace game {

/// Carries all that is seen of a character: its skeleton, what it holds and the anchors of its name and
/// wounds. Fighters are shown apart, and a blow throws a body back for a moment; the root, with its colliders
/// and triggers, stays where the model is. So nothing that is only shown can change how a fight goes.
///
/// On a child of the character's root. Disabled, it keeps the body there.
class DrawnBody final : public Component {
 public:
    /// From the root, in world space. FightSpacing moves it.
    Vector3 Offset() const { return _offset; }
    void SetOffset(Vector3 offset) { _offset = offset; }
    /// Throws the body back, as far as there is room.
    void Recoil(Vector3 away);

    /// Once in each frame while the character lives, after its root was placed. `heading`: where the body
    /// should look, if not where the root does.
    void Update(float deltaTime, std::optional<float> heading);

    /// Where a point of the body would be if that were shown on the root.
    Vector3 ToModel(Vector3 point) const;

 private:
    Vector3 OnGround(Vector3 position) const;
    float Turn(float deltaTime, std::optional<float> heading);

    Vector3 _offset{0, 0, 0}, _recoil{0, 0, 0};
    float _heading = 0;
    bool _isTurned = false;  // from the root
};

}  // namespace game
