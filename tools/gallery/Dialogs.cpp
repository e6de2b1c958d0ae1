/*
 * Puts every dialog of the game into one world without a window and writes pictures of them in
 * each language. DialogStage builds the services, the manager and the dialogs once and draws the
 * canvases into its own texture whenever the world turns a frame. WriteDialogs then changes the
 * language and takes the dialogs one after another: Prepare fills in the texts, the dialog is
 * shown, time passes, and the texture is saved. A picture holds what the last frame drew, so a
 * Wait has to come between a change and its Write.
 */
#include "Dialogs.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
#include "app/network/RequestManager.h"
#include "platform/input/Input.h"
#include "platform/json/Json.h"
#include "platform/render/RenderTarget.h"
#include "platform/render/RenderTexture.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/scene/World.h"
#include "platform/services/Localisation.h"
#include "platform/services/Preferences.h"
#include "platform/ui/Canvases.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "tests/support/TestDevice.h"

using namespace game;

namespace {

/// Generic dialogs get their texts from the caller; here they show a tip.
void SetSampleTexts(const SceneObject& dialog) {
    // Includes inactive objects, so labels in hidden parts of a dialog get their texts too.
    for (auto* label : dialog.FindAllBelow<LocalizedLabel>(platform::Inactive::Include)) {
        if (label->Object()->Name() == "Title") label->SetTerm("tip_food_caption");
        if (label->Object()->Name() == "Text") label->SetTerm("tip_food_text");
    }
}

/// All dialogs under a disabled GameManager, on a device below the system requirements.
class DialogStage {
 public:
    DialogStage(int width, int height) : _target(width, height) {
        // The services are filled in before any object is made, so that whatever the templates
        // start can already find them.
        auto& services = _world.Single<GameServices>();
        services.input = &_input;
        services.preferences = &_preferences;
        services.device = &_device.device;
        _device.system.memory = 800;
        Canvases& canvases = _world.Single<Canvases>();
        canvases.SetScreenSize({width, height});
        // Stands in for a camera: each frame clears the texture and draws the canvases into it.
        _world.AddStep(platform::Stage::Draw, [this, &canvases] {
            canvases.Update();
            SetRenderTarget(&_target);
            Clear({0, 0, 0, 1});
            canvases.DrawOverlays();
        });
        _manager = _world.Make("Root")->Add<GameManager>();
        _manager->SetEnabled(false);
        _manager->RequestManager = _world.Make("Requests")->Add<RequestManager>();
        Template::Make(_world, "loading/LoadingScreen");
        SceneObject* all = Template::Make(_world, "dialogs/ModalDialogs");
        // Made below `all`, like the three that follow, because the search for the controllers
        // covers only what hangs there.
        Template::Make(_world, "dialogs/ShowMessageNotify", all);
        for (const char* name : {"GoToShop", "OkNotify", "YesNowNotify"})
            SetSampleTexts(*Template::Make(_world, std::string("dialogs/") + name, all));
        _dialogs = all->FindAllBelow<ModalDialogController>();
        // All are initialised before the first frame turns in Wait.
        for (ModalDialogController* dialog : _dialogs) dialog->Init(*_manager);
        Wait(1);
    }

    const std::vector<ModalDialogController*>& Dialogs() const { return _dialogs; }
    void Wait(double seconds) {
        // Time passes in whole steps of 0.3, so it is rounded up: Wait(1) turns four frames, 1.2
        // seconds, and Wait(0.6) turns two.
        for (double passed = 0; passed < seconds; passed += 0.3) _world.Frame(0.3);
    }
    void Write(const std::filesystem::path& file) {
        SetRenderTarget(&_target);
        WritePng(ReadPixels(), file);
    }

 private:
    RenderTexture _target;
    Input _input;
    Preferences _preferences{std::filesystem::temp_directory_path() / "gallery-preferences.json"};
    test::TestDevice _device;
    // Declared after the input, the preferences and the device, so it is destroyed before them:
    // its services hold pointers to all three.
    World _world;
    GameManager* _manager = nullptr;
    std::vector<ModalDialogController*> _dialogs;
};

/// What the game would put into the dialog before it shows it.
void Prepare(ModalDialogController& dialog, const std::string& language) {
    // The type of the dialog decides what it gets; dialogs of other types stay as they are.
    if (auto* note = dynamic_cast<PatchNoteDialogContoller*>(&dialog)) {
        const NodePtr texts = ParseJson(Resources::Text("server/patch_note.json").value()).AsNode();
        note->SetText(texts->Find(language)->AsText());
    } else if (auto* restore = dynamic_cast<RestoreProgressDialog*>(&dialog)) {
        restore->Setup("Ila");
    } else if (auto* message = dynamic_cast<ShowMessageNotifyDialog*>(&dialog)) {
        message->SetText("Rookmoor", "7f3a-19c2");
    }
}

}  // namespace

void WriteDialogs(int width, int height, const std::filesystem::path& folder) {
    DialogStage stage(width, height);
    for (const std::string& language : Localisation::Languages()) {
        Localisation::Instance().SetLanguage(language);
        const auto write = [&](const std::string& name) {
            // For the language "en" and height 720 this gives "LoadingScreen-en-720.png". The
            // width is not part of the name.
            stage.Write(folder / (name + "-" + language + "-" + std::to_string(height) + ".png"));
        };
        // The second wait lets the dialog go away before the next picture is taken.
        const auto show = [&](ModalDialogController& dialog, const std::string& name) {
            Prepare(dialog, language);
            dialog.Show();
            stage.Wait(0.6);
            write(name);
            dialog.Hide();
            stage.Wait(0.6);
        };
        // One frame, so that the loading screen is drawn in the new language before it is written.
        stage.Wait(0.3);
        write("LoadingScreen");
        for (ModalDialogController* dialog : stage.Dialogs()) {
            show(*dialog, dialog->Object()->Name());
            // This dialog is written twice, the second time after SetInitedPlayer and under a name
            // of its own, so that the first picture is kept.
            if (auto* lost = dynamic_cast<ConnectionLostDialogController*>(dialog)) {
                lost->SetInitedPlayer();
                show(*lost, "ConnectionLostInAScene");
                lost->NativeReturn();
            }
        }
    }
}
