/*
 * Binds the parts of the character panel to handles that other dialog code uses directly, and
 * drives the food and water labels as a pair. Read must run before the handles are used. Attaching
 * makes the labels follow the character's needs until they are detached.
 */
#include "dialogs/character/StatsContainer.h"

#include "actors/CharacterModel.h"
#include "app/hud/bars/HealthController.h"
#include "dialogs/character/AmountLabels.h"
#include "platform/scene/Fields.h"
#include "platform/ui/RectTransform.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ModelPreview.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"

namespace game {

void StatsContainer::Read(Fields& fields) {
    Root = Object();
    fields.Need("renameButton", RenameButton);
    fields.Need("nameLabel", NameLabel);
    fields.Need("health", HealthController);
    // These two use Get, unlike the other parts, because they lie outside this panel. Both handles
    // must be set before the need methods below are called.
    fields.Get("water", WaterLevelLabel);
    fields.Get("food", FoodLevelLabel);
    fields.Need("attack", AttackLabel);
    fields.Need("armor", ArmorLabel);
    fields.Need("moveSpeed", MoveSpeedLabel);
    fields.Need("attackSpeed", AttackSpeedLabel);
    fields.Need("preview", CharacterPlacer);
    // The same field is read twice: once as the model preview, once as the rectangle that drops
    // are tested against.
    fields.Need("preview", Rotator);
}

void StatsContainer::AttachNeeds(const CharacterModel& character) const {
    // The resource counts hunger while the label shows food, so hunger 30 of 100 appears as 70.
    FoodLevelLabel->Attach(character.Stats().Get<ConsumableResource>("hunger"));
    WaterLevelLabel->Attach(character.Stats().Get<ConsumableResource>("thirst"));
}

void StatsContainer::DetachNeeds() const {
    FoodLevelLabel->Detach();
    WaterLevelLabel->Detach();
}

// Ends a flash and restores the look; the subscriptions stay.
void StatsContainer::ResetNeeds() const {
    FoodLevelLabel->Reset();
    WaterLevelLabel->Reset();
}

}  // namespace game
