/*
 * Keeps the state that the loading screens share and moves their bar. In each frame while shown,
 * OnUpdate may adjust the target and the displayed value then follows it. Show and Hide only
 * change the state and the bar here: activating Root and starting the fades is left to the derived
 * classes.
 */
#include "app/loading/ScreenLoaderBase.h"

#include "app/GameManager.h"
#include "app/GameServices.h"
#include "platform/base/Math.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/services/Device.h"
#include "world/player/Player.h"

namespace game {
namespace {

constexpr float FadeSpeed = 2;  // alpha per second
// In bars per second: from empty to full takes a third of a second.
constexpr float BarSpeed = 3;

}  // namespace

void ScreenLoaderBase::Read(Fields& fields) {
    fields.Need("root", Root);
    fields.Need("fadeGroup", FadeGroup);
    fields.Need("progressImage", ProgressImage);
    fields.Get("versionLabel", VersionLabel);
    fields.Get("statusLabel", StatusLabel);
    fields.Get("uidButton", UidButton);
}

/// The first screen is seen long before the managers are set up.
void ScreenLoaderBase::OnStart() { SetVersion(); }

void ScreenLoaderBase::Init(GameManager& manager) {
    // The old pointer is null only on the first run or after Dispose, so a reload doesn't add the
    // click handler twice.
    const bool isFirstInit = !std::exchange(Manager, &manager);  // every reload of progress runs it again
    SetVersion();
    if (UidButton && isFirstInit) UidButton->Clicked.Add<&ScreenLoaderBase::OnUidButtonClick>(this);
}

void ScreenLoaderBase::Dispose() {
    StopRoutines();
    if (UidButton) UidButton->Clicked.Remove<&ScreenLoaderBase::OnUidButtonClick>(this);
    Manager = nullptr;
}

void ScreenLoaderBase::OnUidButtonClick() {
    if (VersionLabel && Manager->Player()) VersionLabel->SetText(Manager->Player()->Uid());
}

void ScreenLoaderBase::SetStatus(std::string_view term) {
    if (StatusLabel) StatusLabel->SetTerm(term);
}

void ScreenLoaderBase::SetVersion() {
    if (!VersionLabel) return;
    const Device& device = *GetWorld().Single<GameServices>().device;
    VersionLabel->SetText("Beta v." + device.system->ApplicationVersion());
}

void ScreenLoaderBase::Show() {
    IsShow = true;
    SetVersion();
}

void ScreenLoaderBase::Hide() {
    // Stays full during the fade-out, because OnFrame no longer writes the bar once IsShow is
    // false.
    ProgressImage->SetFillAmount(1);
    IsShow = false;
}

void ScreenLoaderBase::OnFrame() {
    if (!IsShow) return;
    OnUpdate();
    CurrentProgress = MoveTowards(CurrentProgress, Progress, BarSpeed * static_cast<float>(Time().delta));
    ProgressImage->SetFillAmount(CurrentProgress);
}

Routine ScreenLoaderBase::ShowAnimation() {
    while (FadeGroup->Alpha() < 1) {
        // Continues from the present alpha, so a fade-out interrupted at 0.5 is reversed in 0.25 s
        // without a jump.
        FadeGroup->SetAlpha(MoveTowards(FadeGroup->Alpha(), 1, FadeSpeed * static_cast<float>(Time().delta)));
        co_await NextFrame();
    }
}

Routine ScreenLoaderBase::HideAnimation() {
    while (FadeGroup->Alpha() > 0) {
        FadeGroup->SetAlpha(MoveTowards(FadeGroup->Alpha(), 0, FadeSpeed * static_cast<float>(Time().delta)));
        co_await NextFrame();
    }
    // Reached only when the fade has run to its end; stopping the routine earlier leaves Root
    // active.
    Root->SetActive(false);
}

}  // namespace game
