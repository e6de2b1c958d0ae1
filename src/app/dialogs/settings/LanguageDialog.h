#pragma once

#include "app/dialogs/ModalDialogController.h"

#include <string>
#include <vector>

namespace game {

/// One language's button.
class LanguageItemController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    void Init();
    void MarkIfCurrent() const;
    void Dispose() override;

    /// With the language's name in the string tables.
    Event<const std::string&> OnClick;

 private:
    void OnButtonClick() { OnClick.Raise(LanguageKey); }

    std::string LanguageKey;
    Handle<platform::Button> Button;
    Handle<SceneObject> _currentMark;
};

/// Offers the languages and reports the choice; its subscriber switches the language.
class LanguageDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void Dispose() override;
    /// For a close button.
    void OnClose() { Hide(); }

    Event<const std::string&> OnChange;

 private:
    void OnInit() override;
    void Localize() override;
    void OnNativeReturn() override { Hide(); }
    void OnItemClick(const std::string& language);

    std::vector<Handle<LanguageItemController>> Items;
};

}  // namespace game
