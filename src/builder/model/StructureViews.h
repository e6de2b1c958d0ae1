#pragma once

#include "design/Table.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

enum class StructureType { All, None, Foundation, Wall, Furniture };

/// How a grade or a furniture piece looks, reads and sounds. Texts are localization terms, sounds are ids of
/// "audio_views".
class StructureView {
 public:
    StructureView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    const std::string& Prefab() const { return _prefab; }
    /// The offset of a furniture footprint from the touched cell.
    int CoordsX() const { return _coords.first; }
    int CoordsY() const { return _coords.second; }
    const std::string& Name() const { return _name; }
    const std::string& Description() const { return _description; }
    const std::string& Sprite() const { return _sprite; }
    /// The base structure: the id of the foundation, wall or furniture description that this view builds.
    const std::string& BaseStucture() const { return _baseStucture; }
    game::StructureType StructureType() const { return _structureType; }

    // For a chest's loot dialog.
    const std::string& LootTitleSprite() const { return _lootTitleSprite; }
    const std::string& LootSound() const { return _lootSound; }
    const std::string& AnalyticsTag() const { return _analyticsTag; }

    // Shown when the build requirement fails, and when the limit is reached.
    const std::string& RequirementString() const { return _requirementString; }
    const std::string& MaxCountString() const { return _maxCountString; }

    const std::vector<std::string>& BuildSound() const { return _buildSound; }
    const std::vector<std::string>& UpgradeSound() const { return _upgradeSound; }
    const std::vector<std::string>& DestroySound() const { return _destroySound; }

    int DamageTrap() const { return _damageTrap; }
    int Health() const { return _health; }
    /// The icon of the tool that breaks it, for the use button.
    const std::string& DestructToolIcon() const { return _destructToolIcon; }

 private:
    std::string _id;
    std::string _prefab, _name, _description, _sprite, _destructToolIcon;
    std::pair<int, int> _coords;
    game::StructureType _structureType;
    std::string _baseStucture;
    std::string _lootTitleSprite, _lootSound, _analyticsTag;
    std::string _requirementString, _maxCountString;
    std::vector<std::string> _buildSound, _upgradeSound, _destroySound;
    int _damageTrap;
    int _health;
};

/// "grade_views" by grade id, or "furniture_views" by furniture id.
class StructureViews : public Table<const StructureView> {
 public:
    explicit StructureViews(const NodePtr& node);
};

/// How a collection is presented in its dialog and in the scene.
class CollectionView {
 public:
    CollectionView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    const std::string& Name() const { return _name; }
    const std::string& Description() const { return _description; }
    /// Of a collection that stays when it is completed.
    const std::string& CompletedDescription() const { return _completedDescription; }
    const std::string& Sprite() const { return _sprite; }
    const std::string& TitleIcon() const { return _titleIcon; }
    /// The scale of the sprite.
    float SpriteSize() const { return _spriteSize; }
    bool HideBackground() const { return _hideBackground; }
    /// For each item, the index of the scene object that appears once all of that item is collected.
    const std::vector<std::pair<std::string, int>>& Collections() const { return _collections; }
    /// The dialog that using the collection opens.
    const std::string& DialogID() const { return _dialogId; }

 private:
    std::string _id;
    std::string _name, _description, _completedDescription, _sprite, _titleIcon;
    float _spriteSize;
    bool _hideBackground;
    std::vector<std::pair<std::string, int>> _collections;
    std::string _dialogId;
};

/// "collection_views", by the id in "builder_collections".
class CollectionViews : public Table<const CollectionView> {
 public:
    explicit CollectionViews(const NodePtr& node);
};

}  // namespace game
