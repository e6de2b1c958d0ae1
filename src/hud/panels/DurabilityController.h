#pragma once

#include "ui/ControllerBase.h"

#include <string>
#include <vector>

namespace platform {
class Image;
class Sprite;
}  // namespace platform

namespace game {

class CharacterModelView;
class DurabilityInventoryStack;
class GameManager;

struct DurabilityContainer {
    /// One image, for the item in one equipment cell.
    struct Part {
        void Read(Fields& fields);

        std::string Tag;
        Handle<platform::Image> Image;
        const Sprite* Normal = nullptr;
        const Sprite* Broken = nullptr;
    };

    void Read(Fields& fields);

    Handle<SceneObject> RootGo;
    std::vector<Part> Parts;  ///< the sprites of "weapon" are those of a melee weapon
    const Sprite* FirearmWeaponNormal = nullptr;
    const Sprite* FirearmWeaponBroken = nullptr;
};

/// A paper doll that appears while something equipped is nearly worn out, and marks what it is. Template:
/// "hud/Durability".
class DurabilityController final : public ControllerBase {
 public:
    static constexpr float BrokenTrigger = 0.25f;  ///< of the maximum durability

    void Read(Fields& fields) override { Container.Read(fields); }
    void Init(GameManager& manager, CharacterModelView& characterModelView);

    static float ItemDurability(const DurabilityInventoryStack& stack);

    DurabilityContainer Container;

 private:
    void UpdateDurability();
    /// Returns whether the item is worn out.
    bool UpdateItem(const DurabilityContainer::Part& part);

    GameManager* _manager = nullptr;
    Handle<CharacterModelView> _characterModelView;
};

}  // namespace game
