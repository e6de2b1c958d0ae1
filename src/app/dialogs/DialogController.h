#pragma once

#include "app/dialogs/DialogModelView.h"
#include "ui/ControllerBase.h"

#include <any>
#include <string>
#include <string_view>
#include <type_traits>

namespace game {

class DialogsController;
class GameManager;

/// Base of the full-screen dialogs: inventory, craft, shop. Their scene's DialogsController shows at most
/// one; other code opens them through DialogModelView.
class DialogController : public ControllerBase {
 public:
    /// Called once, by the registry.
    void Init(GameManager& gameManager, DialogsController& dialogsController);
    void Dispose() override;

    // For the registry.
    void Show(const std::string& prevName, const DialogParams::Arguments& param);
    /// The registry still holds it as the current one afterwards.
    void Hide();

    /// The back key reached this dialog.
    void NativeReturn() { OnNativeReturn(); }
    /// The language changed.
    void LocalizeCallback() { Localize(); }

    /// Every dialog sets it in OnInit.
    const std::string& DialogId() const { return _dialogId; }
    /// The dialog that was current before this one; empty when none was.
    const std::string& PrevDialogName() const { return _prevDialogName; }
    bool IsShow() const { return _isShow; }

 protected:
    virtual void OnInit() = 0;
    virtual void Localize() {}
    virtual void OnShow() = 0;
    virtual void OnHide() = 0;
    virtual void OnNativeReturn() = 0;

    void SetDialogId(std::string id) { _dialogId = std::move(id); }
    GameManager& Manager() const { return *_manager; }
    /// The registry, to close this dialog or to reach the scene.
    DialogsController& Dialogs() const { return *_dialogsController; }

    /// An argument of the current Show, or `def` when absent. An empty std::any gives T(). Throws when the
    /// caller passed another type.
    template <class T>
    T GetParam(std::string_view key, T def) const {
        const auto it = _param.find(key);
        if (it == _param.end()) return def;
        if (!it->second.has_value()) return T();
        if (const T* value = std::any_cast<T>(&it->second)) return *value;
        if constexpr (std::is_same_v<T, std::string>) {
            if (const auto* text = std::any_cast<const char*>(&it->second)) return *text;
        }
        throw std::invalid_argument("the argument \"" + std::string(key) + "\" of the dialog \"" + _dialogId +
                                    "\" has another type");
    }

 private:
    std::string _dialogId;
    GameManager* _manager = nullptr;
    std::string _prevDialogName;
    DialogsController* _dialogsController = nullptr;
    DialogParams::Arguments _param;
    bool _isShow = false;
};

}  // namespace game
