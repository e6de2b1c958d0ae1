/*
 * Fades the plain loading screen in and out and keeps its bar moving; both ways stop the running
 * routine first, or two fades would pull the alpha in opposite directions.
 */
#include "app/loading/LoadingScreenController.h"

#include "platform/scene/World.h"

#include <algorithm>

namespace game {
namespace {

constexpr float CreepLimit = 0.97f;
constexpr float CreepSeconds = 75;  // for the whole bar

}  // namespace

void LoadingScreenController::Show() {
    StopRoutines();
    ScreenLoaderBase::Show();
    Root->SetActive(true);
    StartRoutine(ShowAnimation());
}

void LoadingScreenController::Hide() {
    StopRoutines();
    ScreenLoaderBase::Hide();
    StartRoutine(HideAnimation());
}

void LoadingScreenController::SetProgress(float progress) { Progress = std::max(Progress, progress); }

void LoadingScreenController::OnUpdate() {
    // Stops at about 0.97, so creeping alone doesn't fill the bar.
    if (Progress < CreepLimit) Progress += static_cast<float>(Time().delta) / CreepSeconds;
}

}  // namespace game
