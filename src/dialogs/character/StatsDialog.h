#pragma once

#include "dialogs/frame/InventoryDialog.h"

namespace platform {
class SkinnedMeshRenderer;
}

namespace game {

class CharacterContainer;
class TagInventoryCell;

/// The dialog "stats": the equipment, a preview of the character that wears it, and the combat stats.
///
/// It also dresses the player's character in the scene: the same generated body serves that and the preview,
/// so it follows the equipment from Init to Dispose, shown or not.
class StatsDialog final : public InventoryDialog {
 public:
    void OnFrame() override;
    void Dispose() override;

 private:
    struct CombatStats {
        int damage = 0, armor = 0, speed = 0;
        float attacksPerSecond = 0;
    };

    void OnInit() override;
    SceneObject& Panel() const override;
    void OnOpen() override;
    void OnClose() override;
    Owned<InventoryButtonsHandler> CreateButtonsHandler() override;

    StatsContainer& Stats() const { return *Ui().StatsContainer; }
    void OnRenameClick();
    void UpdateName();

    void InitCombatStats();
    void WatchWeapon();
    void MarkStatsDirty() { _statsDirty = true; }
    CombatStats ReadCombatStats() const;

    void InitPreview();
    void OnEquipmentChanged(TagInventoryCell& cell);
    void GenerateBody();
    void UpdatePreviewWeapon();

    Handle<CharacterContainer> _uiCharacterContainer;
    std::vector<SkinnedMeshRenderer*> _rendererList;
    Subscriptions _weaponSubscriptions;
    CombatStats _shown;
    bool _statsDirty = false;  // changes within a frame give one animation, by their net effect
    bool _inited = false;
};

}  // namespace game
