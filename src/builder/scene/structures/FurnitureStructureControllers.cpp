/*
 * Gives furniture its behaviour in the scene: chests take their paint from the model, washing
 * places load their effects, and traps hurt whoever steps in. Chests follow the model through its
 * Changed event, while a trap acts from its trigger callback once attaching has given it a view.
 */
#include "builder/scene/structures/FurnitureStructureControllers.h"

#include "actors/CharacterModel.h"
#include "actors/actions/attacks/Damage.h"
#include "app/GameManager.h"
#include "builder/model/StructureViews.h"
#include "builder/model/furniture/FurnitureBuilding.h"
#include "design/References.h"
#include "design/views/ChestPaintViews.h"
#include "design/views/ContentViews.h"
#include "platform/physics/colliders/Collider.h"
#include "platform/render/Material.h"
#include "platform/render/scene/Drawable.h"
#include "platform/scene/Fields.h"

namespace game {

IFurnitureBuilding* FurnitureStructureController::FurnitureBuilding() const {
    // The cast passes a draft's null model through as null, and also gives null for a building
    // that isn't furniture.
    return dynamic_cast<IFurnitureBuilding*>(Building());
}

void BuilderChestController::OnAttach() {
    _chest = &dynamic_cast<ContainerFurnitureBuilding&>(*Building());
    _subscriptions.Add<&BuilderChestController::ChestOnChanged>(_chest->Changed, this);
    SetChestColor(_chest->ColorId());
}

void BuilderChestController::ChestOnChanged() {
    // Changed may be raised for reasons other than the colour, so the chest is repainted only when
    // the id differs.
    if (_chest->ColorId() != _colorId) SetChestColor(_chest->ColorId());
}

void BuilderChestController::SetChestColor(const std::string& colorId) {
    // Keeps the id the model asked for, even if the default colour is painted instead. Storing the
    // default would make the comparison in ChestOnChanged fail on each event and repaint for
    // nothing.
    _colorId = colorId;
    const ChestPaintViews colors(Manager().References().ContentViews()["chest_colors"].ParamsNode());
    // A save may name a colour that newer design data no longer has.
    const ChestPaintView& paint =
        colors[colors.Contains(colorId) ? colorId : _chest->Description().DefaultColorId()];
    for (const Handle<Drawable>& renderer : Container->Renderers) {
        renderer->OwnUniforms().SetColor(MainColor, paint.Color32());
    }
}

void CleanlinessStructureController::Read(Fields& fields) {
    fields.Need("target", Target);
    _effects.Read(fields);
}

IFurnitureBuilding* CleanlinessStructureController::FurnitureBuilding() const {
    return dynamic_cast<IFurnitureBuilding*>(Building());
}

void TrapDamageController::OnTriggerEnter(Collider& other) {
    // Without a view the trap belongs to a draft and ignores whoever enters.
    const auto* trigger = _structureView ? other.Object()->Find<ICharacterTrigger>() : nullptr;
    CharacterModel* character = trigger ? trigger->CharacterModel() : nullptr;
    if (!character || !HasHealth(*character)) return;
    character->Hit(_structureView->DamageTrap(), Object()->Position(), nullptr, 0, "", "");
    // Health was present before the hit, so the drop is made only by the hit that uses it up; a
    // character already dead on entry returned above.
    if (!HasHealth(*character)) character->MakeDrop();
}

void TrapStructureController::Read(Fields& fields) { fields.Need("trapDamage", _trapDamageController); }

}  // namespace game
