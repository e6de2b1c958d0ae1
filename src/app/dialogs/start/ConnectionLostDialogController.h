#pragma once

#include "app/dialogs/ModalDialogController.h"

namespace game {

/// Says that the server cannot be reached, for as long as that is so. Once the player is in a scene, time has
/// gone on without him: then the notice stays until he asks to connect again.
class ConnectionLostDialogController final : public ModalDialogController {
 public:
    void OnFrame() override;
    void Dispose() override;

    /// A scene is set up, so there is something to come back to.
    void SetInitedPlayer();

    /// The player wants to go on: the root signs him in again and sets the scene up anew.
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

    bool _initedPlayer = false;
    bool _isConnect = true;
    float _time = 0;  // seconds since it was closed without a connection
};

}  // namespace game
