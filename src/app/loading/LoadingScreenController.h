#pragma once

#include "app/loading/ScreenLoaderBase.h"

namespace game {

/// The plain loading screen. Its progress never decreases, and creeps up while none is reported.
class LoadingScreenController : public ScreenLoaderBase {
 public:
    void Show() override;
    void Hide() override;
    void SetProgress(float progress) override;

 protected:
    void OnUpdate() override;
};

}  // namespace game
