#pragma once

#include "design/Description.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// How one kind of creature dies, by the weapon that killed it. The scene picks one of the listed names and
/// appends "_b" for a blow from behind, otherwise "_" and the hit state: that names an entry of
/// "death_animation_views".
class AvatarDeathAnimationViews : public Description {
 public:
    AvatarDeathAnimationViews(const std::string& id, const NodePtr& node);

    /// The names by weapon.
    const std::map<std::string, std::vector<std::string>, std::less<>>& Items() const { return _items; }

 private:
    std::map<std::string, std::vector<std::string>, std::less<>> _items;
};

/// Forces by name, in document order.
using DeathForcesViews = std::vector<std::pair<std::string, Vector3>>;

/// A death animation and its ragdoll forces.
class DeathAnimationView {
 public:
    DeathAnimationView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    /// For the ragdoll's first rigid bodies, in local space and per unit of mass.
    const DeathForcesViews& ForcesViews() const { return _forcesViews; }
    const std::vector<bool>& CutLimbs() const { return _cutLimbs; }
    const std::vector<std::string>& CutLimbsSound() const { return _cutLimbsSound; }
    const std::string& DeathAnimationTrigger() const { return _deathAnimationTrigger; }
    /// In seconds.
    float DeathAnimationDelay() const { return _deathAnimationDelay; }

 private:
    std::string _id;
    DeathForcesViews _forcesViews;
    std::vector<bool> _cutLimbs;
    std::vector<std::string> _cutLimbsSound;
    std::string _deathAnimationTrigger;
    float _deathAnimationDelay;
};

class DeathAnimationViews : public Table<const DeathAnimationView> {
 public:
    explicit DeathAnimationViews(const NodePtr& node);
};

}  // namespace game
