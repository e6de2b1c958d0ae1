/*
 * A fixture that builds dialogs from their templates and drives them as a player would. The
 * constructor registers the component types and sets up language and requests; Load or Open then
 * creates a dialog, and Find, Click and Shown act on it or inspect the result.
 */
#pragma once

#include "app/RegisterApp.h"
#include "app/dialogs/ModalDialogController.h"
#include "app/network/RequestManager.h"
#include "platform/scene/Template.h"
#include "platform/services/Localisation.h"
#include "platform/ui/RegisterUi.h"
#include "platform/ui/elements/Button.h"
#include "tests/support/RootTest.h"
#include "ui/RegisterUi.h"

#include <string>
#include <vector>

namespace test {

/// Instantiates the game's dialog templates. A frame is 0.25 s.
struct DialogTest : RootTest {
    DialogTest() {
        platform::RegisterUiComponents(platform::ComponentTypes::All());
        game::RegisterUi(platform::ComponentTypes::All());
        game::RegisterApp(platform::ComponentTypes::All());
        // A fixed language keeps expected texts the same in every test.
        platform::Localisation::Instance().SetLanguage("English");
        root->RequestManager = world.Make("Requests")->Add<game::RequestManager>();
    }

    template <class Dialog>
    Dialog* Load(const std::string& name) {
        auto* dialog = platform::Template::Make(world, "dialogs/" + name)->Find<Dialog>();
        // Init comes before Show and hands the dialog the test's root as its manager.
        dialog->Init(*root);
        return dialog;
    }
    /// Shown, with the opening animation finished.
    template <class Dialog>
    Dialog* Open(const std::string& name) {
        auto* dialog = Load<Dialog>(name);
        dialog->Show();
        // Two frames of 0.25 s advance the time by 0.5 s.
        Frames(2);
        return dialog;
    }
    template <class Part>
    static Part* Find(const game::ModalDialogController* dialog, std::string_view name) {
        // Hidden parts are searched too, and the first match by name wins. A missing part throws,
        // so callers need no null check.
        for (auto* part : dialog->Object()->FindAllBelow<Part>(platform::Inactive::Include)) {
            if (part->Object()->Name() == name) return part;
        }
        throw std::runtime_error("the dialog has no " + std::string(name));
    }
    static void Click(const game::ModalDialogController* dialog, std::string_view button) {
        // Raises the event directly, so it works even on a hidden or disabled button; a test must
        // check that state itself.
        Find<platform::Button>(dialog, button)->Clicked.Raise();
    }
    std::vector<std::string> Shown() const {
        std::vector<std::string> names;
        for (const auto& dialog : root->ModelView.DialogsModel.CurrentOverlayDialogs)
            names.push_back(dialog->Object()->Name());
        return names;
    }
};

}  // namespace test
