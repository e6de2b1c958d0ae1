/*
 * Lets a script open or close a modal dialog by the name of its scene object. Both commands share
 * one body and differ in a captured flag. The name is read when the action is built, and the
 * dialog is looked up when it runs.
 */
#include "game/scripting/DialogCommands.h"

#include "app/dialogs/ModalDialogController.h"
#include "platform/app/ScriptRunner.h"
#include "platform/scene/World.h"

#include <stdexcept>

namespace game {
namespace {

// Goes through the roots in order and returns the first match, so with duplicate names the earlier
// one wins.
ModalDialogController& FindDialog(World& world, const std::string& name) {
    for (const SceneObject* root : world.Roots()) {
        for (ModalDialogController* dialog : root->FindAllBelow<ModalDialogController>()) {
            if (dialog->Object()->Name() == name) return *dialog;
        }
    }
    throw std::runtime_error("the scene has no such dialog");
}

}  // namespace

void RegisterDialogCommands(ScriptCommands& commands) {
    for (const bool shows : {true, false}) {
        commands.Add(shows ? "show-dialog" : "hide-dialog",
                     [shows](ScriptArguments& arguments) -> ScriptAction {
                         return [shows, name = arguments.Word("the dialog")](ScriptRunner& runner) {
                             ModalDialogController& dialog = FindDialog(runner.GetWorld(), name);
                             shows ? dialog.Show() : dialog.Hide();
                             // Waits slightly longer than the animation, so that the next command
                             // meets a dialog that has stopped moving.
                             return runner.Wait(ModalDialogController::AnimationTime + 0.1);
                         };
                     });
    }
}

}  // namespace game
