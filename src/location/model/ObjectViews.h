#pragma once

#include "design/Table.h"

#include <string>
#include <vector>

namespace game {

// The view design data of what stands in a location. A Vector2 is a random range (min, max).

/// An object that is scattered over the placement slots.
class ScatteredObjectView {
 public:
    ScatteredObjectView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    /// Each object picks one at random.
    const std::vector<std::string>& Prefabs() const { return _prefabs; }
    Vector2 Scale() const { return _scale; }
    /// Yaw in degrees.
    Vector2 Rotation() const { return _rotation; }
    /// Distance from its slot.
    Vector2 Translate() const { return _translate; }
    /// Takes the slots in the order of zone A instead of zone B.
    bool SetZoneA() const { return _setZoneA; }
    /// Takes slots near pools only when no others are left.
    bool NeedsDryGround() const { return _needsDryGround; }

 private:
    std::string _id;
    std::vector<std::string> _prefabs;
    Vector2 _scale, _rotation, _translate;
    bool _setZoneA, _needsDryGround;
};

class BushObjectView : public ScatteredObjectView {
 public:
    using ScatteredObjectView::ScatteredObjectView;
};

class ResourceObjectView : public ScatteredObjectView {
 public:
    ResourceObjectView(std::string id, const NodePtr& node);

    /// The item that the "tool required" notice names.
    const std::string& Tool() const { return _tool; }
    /// Played when the object is used up and dissolves.
    const std::string& DisolveSound() const { return _disolveSound; }
    const std::string& UseIcon() const { return _useIcon; }

 private:
    std::string _tool, _disolveSound, _useIcon;
};

class LootObjectView {
 public:
    LootObjectView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    /// The term of the loot dialog's title.
    const std::string& Name() const { return _name; }
    const std::string& LootTitleSprite() const { return _lootTitleSprite; }
    const std::vector<std::string>& Prefabs() const { return _prefabs; }
    // One entry for each prefab.
    const std::vector<std::string>& LootSounds() const { return _lootSounds; }
    const std::vector<std::string>& UnlockSounds() const { return _unlockSounds; }
    Vector2 RotationRandom() const { return _rotationRandom; }
    float TranslateRandom() const { return _translateRandom; }
    float LootProgressBarScale() const { return _lootProgressBarScale; }
    Vector3 LootProgressBarOffset() const { return _lootProgressBarOffset; }

 private:
    std::string _id, _name, _lootTitleSprite;
    std::vector<std::string> _prefabs, _lootSounds, _unlockSounds;
    Vector2 _rotationRandom;
    float _translateRandom, _lootProgressBarScale;
    Vector3 _lootProgressBarOffset;
};

class LocationDecorObjectView {
 public:
    LocationDecorObjectView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    const std::string& Prefab() const { return _prefab; }
    // For objects without a fixed placement.
    Vector2 RotationRandom() const { return _rotationRandom; }
    float TranslateRandom() const { return _translateRandom; }

 private:
    std::string _id, _prefab;
    Vector2 _rotationRandom;
    float _translateRandom;
};

/// A section of views by id.
template <class View>
class ObjectViews : public Table<const View> {
 public:
    explicit ObjectViews(const NodePtr& node)
        : Table<const View>(node, [](const std::string& id, const NodePtr& child) {
              return std::make_unique<const View>(id, child);
          }) {}
};

// Classes instead of aliases, so that References can forward-declare them.
class BushObjectViews : public ObjectViews<BushObjectView> {
    using ObjectViews::ObjectViews;
};
class ResourceObjectViews : public ObjectViews<ResourceObjectView> {
    using ObjectViews::ObjectViews;
};
class LootObjectViews : public ObjectViews<LootObjectView> {
    using ObjectViews::ObjectViews;
};
class LocationDecorObjectViews : public ObjectViews<LocationDecorObjectView> {
    using ObjectViews::ObjectViews;
};

}  // namespace game
