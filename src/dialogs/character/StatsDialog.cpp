/*
 * Shows the player's name, needs, health and combat stats beside a model of the character, and
 * keeps them current through events. OnInit subscribes, fills the labels and builds the preview. A
 * changed stat merely sets a flag; the next OnFrame compares fresh values with `_shown` and
 * animates the labels that differ. An equipment change updates either the preview's weapon or the
 * body, which goes to the scene's renderers and the preview's in one call. OnOpen relies on the
 * preview that OnInit has built.
 */
#include "dialogs/character/StatsDialog.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/weapons/WeaponDescription.h"
#include "actors/weapons/WeaponViews.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/hud/bars/HealthController.h"
#include "app/scenes/ISceneController.h"
#include "battle/animation/CharacterAnimatorController.h"
#include "battle/animation/CharacterGenerationController.h"
#include "battle/animation/equipment/EquipmentController.h"
#include "battle/characters/CharacterContainer.h"
#include "design/References.h"
#include "dialogs/character/AmountLabels.h"
#include "dialogs/character/InventoryStatsButtonsHandler.h"
#include "dialogs/character/RenameDialogController.h"
#include "dialogs/character/StatsContainer.h"
#include "dialogs/grid/InventorySlotsController.h"
#include "inventory/cells/InventoryCell.h"
#include "inventory/stacks/DurabilityInventoryStack.h"
#include "platform/base/Math.h"
#include "platform/render/scene/SkinnedMeshRenderer.h"
#include "platform/scene/Template.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/ModelPreview.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr std::string_view PreviewTemplate = "characters/Preview";
// The body part ids reach GenerateBody in this order. The weapon is absent because it is set
// through the animator controller instead.
constexpr std::string_view BodySlots[] = {"head", "chest", "legs", "boots", "backpack", "quick"};

// Animates to the new value and tells the label whether it rose; an equal value starts nothing.
// Going from 10 to 15 passes 15 and true, going from 15 to 10 passes 10 and false.
void ShowChange(StatLabelComponent& label, int shown, int current) {
    if (current != shown) label.SetIntAnimationAmount(current, current > shown);
}

}  // namespace

void StatsDialog::OnInit() {
    SetDialogId("stats");
    _whileAlive.Add<&StatsDialog::OnRenameClick>(Stats().RenameButton->Clicked, this);
    _whileAlive.Add<&StatsDialog::UpdateName>(Manager().Player()->OnSetPlayerName, this);
    UpdateName();
    Stats().AttachNeeds(Character());
    Stats().HealthController->Init(Manager());
    Stats().HealthController->Attach(Character());
    InitCombatStats();
    InitPreview();
    // Set last, so that neither OnFrame nor the teardown in Dispose works on a half-built dialog.
    // It stays false if InitPreview throws.
    _inited = true;
}

void StatsDialog::Dispose() {
    InventoryDialog::Dispose();
    // A second call, or one before OnInit has finished, ends here after the base's own clean-up.
    if (!std::exchange(_inited, false)) return;
    _weaponSubscriptions.Clear();
    if (EquipmentController* weapon = _uiCharacterContainer->AnimatorController->CurrentWeapon())
        weapon->Dispose();
    Stats().HealthController->Dispose();
    Stats().DetachNeeds();
    _rendererList.clear();
}

SceneObject& StatsDialog::Panel() const { return *Stats().Root; }

void StatsDialog::OnOpen() {
    // The fog is off while the dialog is open. OnClose turns it back on, so the two calls must
    // stay paired.
    Scene().SetEnableFog(false);
    Stats().HealthController->Reset();
    Stats().ResetNeeds();
    _uiCharacterContainer->AnimatorController->UpdateMovementMode();
    _uiCharacterContainer->AnimatorController->SetWeaponIK();
}

void StatsDialog::OnClose() {
    Scene().SetEnableFog(true);
    Ui().EquipSlotsController->ResetHithligth();
}

Owned<InventoryButtonsHandler> StatsDialog::CreateButtonsHandler() {
    return MakeOwned<InventoryStatsButtonsHandler>(Manager(), Scene(), *InventoryUiController,
                                                   &Character().Equip(), true);
}

void StatsDialog::OnRenameClick() {
    PlayClickSound(Manager());
    Manager().ModelView.DialogsModel.OverlayDialogs()->RenameDialogController->Show();
}

void StatsDialog::UpdateName() { Stats().NameLabel->SetText(Manager().Player()->Name()); }

// Combat stats.

void StatsDialog::InitCombatStats() {
    for (const char* stat : {"armor", "move_speed", "move_speed_modifier", "attack_speed_modifier"})
        _whileAlive.Add<&StatsDialog::MarkStatsDirty>(Character().Stats()[stat].AmountChanged, this);
    // The four stats above do not cover the weapon's own damage and timing, so a stack that enters
    // or leaves this cell has to mark the stats as well.
    TagInventoryCell& weaponCell = InventoryUiController->GetWeaponCell();
    _whileAlive.Add<&StatsDialog::WatchWeapon>(weaponCell.StackAdded, this);
    _whileAlive.Add<&StatsDialog::WatchWeapon>(weaponCell.StackRemoved, this);
    WatchWeapon();

    // WatchWeapon has just set the dirty flag, but `_shown` is read here at once. The first
    // OnFrame therefore finds no difference, unless something changed in between, and the labels
    // start without an animation.
    _shown = ReadCombatStats();
    Stats().AttackLabel->SetIntAmount(_shown.damage);
    Stats().ArmorLabel->SetIntAmount(_shown.armor);
    Stats().MoveSpeedLabel->SetIntAmount(_shown.speed);
    Stats().AttackSpeedLabel->SetFloatAmount(_shown.attacksPerSecond);
}

/// A weapon that wears out gives way to the fists.
void StatsDialog::WatchWeapon() {
    // The former stack's subscription goes first, or its wear would still mark the stats after a
    // swap. The cast gives null for an empty cell and for a stack without durability; then the
    // stats are marked this once and no wear is watched.
    _weaponSubscriptions.Clear();
    if (auto* weapon =
            dynamic_cast<DurabilityInventoryStack*>(InventoryUiController->GetWeaponCell().Stack()))
        _weaponSubscriptions.Add<&StatsDialog::MarkStatsDirty>(weapon->DurabilityChanged, this);
    MarkStatsDirty();
}

StatsDialog::CombatStats StatsDialog::ReadCombatStats() const {
    const ResourceCollection& stats = Character().Stats();
    const WeaponDescription& weapon = Character().Weapon();
    // The rate shortens both parts of an attack alike. With a modifier of 1 and a weapon speed of
    // 2 the rate is 2, so times of 0.6 and 0.4 become 0.3 and 0.2, and 1 / 0.5 gives 2 attacks per
    // second.
    const float rate = static_cast<float>(stats["attack_speed_modifier"].Amount()) * weapon.SpeedModifier();
    // Armor and speed are cut, not rounded: 0.5 * 1.5 * 10 is 7.5 and is shown as 7.
    return {weapon.Damage(), TruncateToInt(stats["armor"].Amount()),
            TruncateToInt(stats["move_speed"].Amount() * stats["move_speed_modifier"].Amount() * 10),
            1 / (weapon.AttackDamageTime() / rate + weapon.AttackEndingTime() / rate)};
}

void StatsDialog::OnFrame() {
    // `_inited` is tested first, so a mark set during OnInit is kept until the dialog is ready.
    if (!_inited || !std::exchange(_statsDirty, false)) return;
    const CombatStats current = ReadCombatStats();
    ShowChange(*Stats().AttackLabel, _shown.damage, current.damage);
    ShowChange(*Stats().ArmorLabel, _shown.armor, current.armor);
    ShowChange(*Stats().MoveSpeedLabel, _shown.speed, current.speed);
    // Both values come from the same formula, so unchanged inputs give equal floats and an exact
    // comparison is enough.
    if (current.attacksPerSecond != _shown.attacksPerSecond) {
        Stats().AttackSpeedLabel->SetFloatAnimationAmount(current.attacksPerSecond,
                                                          current.attacksPerSecond > _shown.attacksPerSecond);
    }
    _shown = current;
}

// The preview.

void StatsDialog::InitPreview() {
    SceneObject* preview = Template::Make(GetWorld(), PreviewTemplate, Stats().CharacterPlacer->Stage());
    if (!preview) throw std::runtime_error("the character preview has no template");
    _uiCharacterContainer = preview->Find<CharacterContainer>();
    _uiCharacterContainer->AnimatorController->Init();
    // Collected once and reused by each GenerateBody; the preview's own mesh joins the scene's
    // renderers so that both get the same parts.
    _rendererList = Scene().GetEquipRenderers();
    _rendererList.push_back(_uiCharacterContainer->MeshRenderer.Get());

    CharacterModelView& view = *Scene().CharacterModelView();
    _whileAlive.Add<&StatsDialog::OnEquipmentChanged>(view.OnEqipmentChanged, this);
    _whileAlive.Add<&StatsDialog::GenerateBody>(view.UpdateBodyParts, this);
    // The events report later changes, so what the character wears now has to be applied here
    // once.
    GenerateBody();
    UpdatePreviewWeapon();
}

void StatsDialog::OnEquipmentChanged(TagInventoryCell& cell) {
    if (cell.Tag() == "weapon") {
        UpdatePreviewWeapon();
    } else {
        GenerateBody();
    }
}

void StatsDialog::GenerateBody() {
    std::vector<int> parts;
    for (const std::string_view tag : BodySlots)
        parts.push_back(Scene().CharacterModelView()->GetBodypartId(tag));
    Scene().CharacterGeneration()->GenerateBody(_rendererList, parts, true, true);
}

void StatsDialog::UpdatePreviewWeapon() {
    const WeaponView& view = Manager().References().WeaponViews()[Character().Weapon().Id()];
    _uiCharacterContainer->AnimatorController->SetWeapon(view.AnimationId(), nullptr,
                                                         Character().WeaponStack(), true);
}

}  // namespace game
