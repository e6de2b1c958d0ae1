/*
 * Gives the HUD's controls shared checks on a character and shared steps for buttons and dialogs.
 * AcceptsCommands combines the need and action checks, and OpenScreen ties the HUD's enabled state
 * to the life of the dialog it opens.
 */
#include "app/hud/HudHelpers.h"

#include "actors/CharacterModel.h"
#include "actors/actions/EntityAction.h"
#include "actors/actions/EntityActions.h"
#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogController.h"
#include "app/dialogs/DialogModelView.h"
#include "app/dialogs/DialogsController.h"
#include "app/scenes/ISceneController.h"
#include "app/scenes/IUiController.h"
#include "platform/base/Selection.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/sprites/Sprite.h"
#include "rules/IState.h"
#include "rules/resources/ConsumableResource.h"
#include "rules/resources/ResourceCollection.h"
#include "rules/states/States.h"

#include <cmath>

namespace game {

ConsumableResource& Need(const CharacterModel& character, std::string_view id) {
    return character.Stats().Get<ConsumableResource>(id);
}

// Amounts are floating-point numbers, so a difference below 0.001 counts as full.
bool IsFull(ConsumableResource& need) { return std::abs(need.Amount() - need.Maximum()) < 0.001; }

bool IsBusy(CharacterModel& character) {
    const EntityAction& head = character.Actions().Peek();
    return head.Unbroken() || head.BlockUi();
}

bool AcceptsCommands(CharacterModel& character) {
    return !IsFull(Need(character, "defecate")) && !IsBusy(character);
}

void SetState(CharacterModel& character, std::string_view stateId, bool active) {
    IState& state = character.States().Values()[stateId];
    // Activating or deactivating twice would repeat the state's effects, so callers may ask for
    // the same value again and again.
    if (state.Activated() == active) return;
    if (active) {
        state.Activate(character);
    } else {
        state.Deactivate(character);
    }
}

void ShowPressed(SceneObject& root, bool pressed) { root.SetLocalScale(Vector3(pressed ? 0.9f : 1.0f)); }

void SetIcon(Image& image, const Sprite* sprite) {
    image.SetSprite(sprite);
    image.SetNativeSize();
}

void OpenScreen(GameManager& manager, ISceneController& scene, const std::string& dialogId) {
    PlayClickSound(manager);
    IUiController* ui = scene.UiController();
    ui->EnableUi(false);
    DialogModelView& model = manager.ModelView.DialogsModel;
    model.Selection.SetItem(DialogParams{dialogId});
    DialogsController* dialogs = model.Dialogs();
    // Without a current dialog no hide callback could ever run, and the HUD would stay disabled.
    if (!dialogs || !dialogs->CurrentDialog()) return ui->EnableUi(true);  // it failed to open
    // The callback holds a plain pointer, so the UI controller has to outlive the dialog.
    dialogs->AddOnHideCurrent([ui](DialogController&) { ui->EnableUi(true); });
}

}  // namespace game
