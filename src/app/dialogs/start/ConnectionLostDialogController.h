#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/ui/elements/LocalizedLabel.h"

namespace game {

/// Shown while the server is unreachable. In a scene it stays up after the network returns, until the player
/// asks to reconnect, and says that it has returned.
class ConnectionLostDialogController final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;
    void Dispose() override;

    /// A scene has finished its set-up: shows the reconnect button.
    void SetInitedPlayer();

    /// The player asked to reconnect: the root syncs with the server and restarts the scene.
    Event<> Reconnect;

 private:
    void OnInit() override;
    void OnShow() override { _time = 0; }
    void OnNativeReturn() override { OnBackgroundButtonClick(); }
    void OnConfirmButtonClick() override;
    void OnBackgroundButtonClick() override;
    void OnConnectionChange(bool hasNetwork);
    void SetInitedPlayer(bool isInited);
    bool HasScene() const;
    void ReconnectScene();

    Handle<LocalizedLabel> _title, _text;
    Handle<SceneObject> _spinner;
    bool _initedPlayer = false;
    bool _isConnect = true;
    float _time = 0;  // seconds since it was closed without a connection
};

}  // namespace game
