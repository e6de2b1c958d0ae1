/*
 * Tells which screens cover the game and works its way back to the plain HUD or map. The open
 * screens come from the dialog model and the state of the battle scene, and the possible ones from
 * the controllers in the world. Escape polls for an obstacle, acts on it as a player would, and
 * looks again, so it needs no knowledge of how a particular screen closes.
 */
#include "game/scripting/soak/Screens.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogController.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/ModalDialogController.h"
#include "app/scenes/GameSceneManager.h"
#include "battle/BattleController.h"
#include "battle/characters/CharacterController.h"
#include "platform/app/ScriptRunner.h"
#include "platform/input/Input.h"
#include "platform/render/scene/Camera.h"
#include "platform/scene/World.h"
#include "platform/ui/Pointers.h"

#include <algorithm>

namespace game {
namespace {

constexpr double EscapeTimeout = 90;     // seconds; a reload of the whole game fits into it
constexpr double AttemptInterval = 0.6;  // seconds; longer than a dialog's animation
/// In the order in which they are tried.
constexpr const char* ExitButtons[] = {"Close", "Cancel", "Done", "Revive", "Confirm"};
/// Both the HUD and the map have it.
constexpr const char* HudButton = "InventoryButton";
// These two are recognised by the state of the battle scene rather than by a dialog controller, so
// they are reported under fixed names.
constexpr const char *BuilderScreen = "Builder", *DeathScreen = "DeathScreen";

// Several objects can share a name, so this goes through "Close[0]", "Close[1]" and so on until
// none is visible. One that offers no touch point does not hide a later one that does.
std::optional<Vector2> FindTouchPoint(World& world, const std::string& name) {
    for (int index = 0;; ++index) {
        const auto visible = FindVisible(world, name + "[" + std::to_string(index) + "]");
        if (!visible) return std::nullopt;
        const auto point = visible->isUi ? visible->FindTouchPoint() : std::nullopt;
        if (point) return point;
    }
}

bool IsLoading() {
    const Handle<GameSceneManager>& scenes = GameManager::Instance().GameSceneManager;
    return !scenes->CurrentScene() || scenes->IsSwitching();
}

/// Without one, the back key would ask whether to quit.
bool HasOpenDialog() {
    const DialogModelView& model = GameManager::Instance().ModelView.DialogsModel;
    return !model.CurrentOverlayDialogs.empty() || (model.Dialogs() && model.Dialogs()->CurrentDialog());
}

/// What keeps the player from playing; empty when nothing does.
std::string FindObstacle(World& world) {
    // The last name is the topmost screen, the one to get rid of first.
    if (const auto open = OpenScreens(); !open.empty()) return "the screen \"" + open.back() + "\"";
    if (IsLoading()) return "the loading screen";
    // This also holds when there are no cameras at all. One that renders into a texture does not
    // count, as it shows nothing on the screen by itself.
    if (std::ranges::all_of(world.All<Camera>(), [](const Camera* it) { return it->target != nullptr; }))
        return "a scene without a camera";
    const auto button = FindVisible(world, HudButton);
    if (!button) return "a scene without its HUD";
    // Being visible is not enough: the HUD counts as reached only when its button could really be
    // touched.
    if (button->FindTouchPoint()) return "";
    return "a HUD that is covered by " + world.Single<Pointers>().HitTest(button->rect.Center())->Path();
}

std::optional<Vector2> FindExitButton(World& world) {
    // The order matters when a screen has several of them: "Cancel" is taken before "Confirm".
    for (const char* name : ExitButtons) {
        if (const auto point = FindTouchPoint(world, name)) return point;
    }
    return std::nullopt;
}

}  // namespace

std::vector<std::string> OpenScreens() {
    std::vector<std::string> names;
    const DialogModelView& model = GameManager::Instance().ModelView.DialogsModel;
    if (const DialogsController* dialogs = model.Dialogs()) {
        // On the map the cast gives null, and neither of the two modes can be reported.
        if (const auto* scene = dynamic_cast<BattleController*>(dialogs->SceneController())) {
            if (scene->BattleUiModelView.UiSelection.Item() == UiState::Builder)
                names.emplace_back(BuilderScreen);
            if (scene->PlayerView().IsDead()) names.emplace_back(DeathScreen);
        }
        const DialogController* dialog = dialogs->CurrentDialog();
        if (dialog && dialog->IsShow()) names.push_back(dialog->Object()->Name());
    }
    for (const Handle<ModalDialogController>& dialog : model.CurrentOverlayDialogs) {
        if (dialog) names.push_back(dialog->Object()->Name());
    }
    return names;
}

std::vector<std::string> ExistingScreens(World& world) {
    // The two modes are listed for every scene, the map included. Names may repeat if two
    // controllers' objects share one.
    std::vector<std::string> names{BuilderScreen, DeathScreen};
    for (const auto* dialog : world.All<DialogController>()) names.push_back(dialog->Object()->Name());
    for (const auto* dialog : world.All<ModalDialogController>()) names.push_back(dialog->Object()->Name());
    return names;
}

Routine Escape(ScriptRunner& runner) {
    World& world = runner.GetWorld();
    const double deadline = runner.Time().unscaledNow + EscapeTimeout;
    for (int attempt = 0;; ++attempt) {
        co_await runner.Wait(AttemptInterval);
        // Looked up before the deadline is checked, so a way out found at the last moment still
        // counts as success.
        const std::string obstacle = FindObstacle(world);
        if (obstacle.empty()) co_return;
        if (runner.Time().unscaledNow > deadline) co_return runner.Fail("there is no way out of " + obstacle);

        // They take turns, as some screens have only one of the two.
        const auto button = attempt % 2 == 0 ? FindExitButton(world) : std::nullopt;
        if (button) {
            co_await runner.Hold(*button, 0);
        } else if (HasOpenDialog()) {
            runner.GetInput().GoBack();
        }
    }
}

}  // namespace game
