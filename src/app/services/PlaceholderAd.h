#pragma once

#include "app/dialogs/ModalDialogController.h"
#include "platform/services/Device.h"

#include <functional>

namespace platform {
class Label;
}

namespace game {

/// What a desktop shows in place of a rewarded video: a short countdown that can be sat out or skipped.
class PlaceholderAdDialog final : public ModalDialogController {
 public:
    void Read(Fields& fields) override;
    void OnFrame() override;

    void Play(GameManager& manager, std::function<void(VideoAds::Outcome)> done);

 private:
    void OnNativeReturn() override { Hide(); }
    void OnHidden() override;

    Handle<Label> _countdown;
    double _duration = 5;  // seconds
    double _endTime = 0;
    VideoAds::Outcome _outcome = VideoAds::Outcome::Skipped;
    std::function<void(VideoAds::Outcome)> _done;
};

/// The video network of a desktop: every placement is ready and shows the placeholder.
class PlaceholderVideoAds final : public VideoAds {
 public:
    bool IsSupported() override { return true; }
    void Start(std::string_view) override {}
    bool IsReady(std::string_view) override { return !_dialog; }
    void Show(std::string_view placement, std::function<void(Outcome)> done) override;

 private:
    Handle<PlaceholderAdDialog> _dialog;
};

}  // namespace game
