#pragma once

#include "design/Namespace.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Button;
class Label;
class ModelPreview;
class RectTransform;
}  // namespace platform

namespace game {

class CharacterModel;
class HealthController;
class HungryLabelComponent;
class StatLabelComponent;

/// The parts of the character panel (template "inventory/CharacterPanel"). The two need labels lie in the
/// bag's title, where every inventory dialog shows them.
class StatsContainer final : public Component {
 public:
    void Read(Fields& fields) override;

    // Both need labels at once.
    void AttachNeeds(const CharacterModel& character) const;
    void DetachNeeds() const;
    void ResetNeeds() const;

    Handle<SceneObject> Root;
    Handle<Button> RenameButton;
    Handle<Label> NameLabel;
    Handle<game::HealthController> HealthController;
    Handle<HungryLabelComponent> WaterLevelLabel, FoodLevelLabel;
    Handle<StatLabelComponent> AttackLabel, ArmorLabel, MoveSpeedLabel, AttackSpeedLabel;
    Handle<ModelPreview> CharacterPlacer;
    Handle<RectTransform> Rotator;  ///< an item dropped inside it is put on
};

}  // namespace game
