#pragma once

#include "battle/actions/ActionView.h"
#include "platform/base/Math.h"

namespace game {

class EmotionAction;
class LootChestProgressBarController;
class NeedAction;
class WeaponDescription;

/// Shows a progress bar over the character while it sees to a need.
class NeedActionView : public CharacterActionViewBase<NeedAction> {
 public:
    using CharacterActionViewBase::CharacterActionViewBase;

 protected:
    void ShowProgressBar();
    virtual void Complete();

 private:
    void OnComplete() final { Complete(); }
    void OnDispose() final { Complete(); }

    Handle<LootChestProgressBarController> _progressBar;
};

class CleanlinessActionView final : public NeedActionView {
 public:
    using NeedActionView::NeedActionView;

 private:
    void OnStart() override;
};

class DefecateActionView final : public NeedActionView {
 public:
    using NeedActionView::NeedActionView;

 private:
    void OnStart() override;
    void OnUpdate() override;
    void Complete() override;
};

/// Starts the emotion when it is built, a frame before other views start.
class EmotionActionView final : public CharacterActionViewBase<EmotionAction> {
 public:
    EmotionActionView(GameManager& manager, BattleController& battleController,
                      CharacterController& character, EntityAction& action);

 private:
    void OnUpdate() override {}
    void OnDispose() override;
};

/// A blow, or a switch of sneaking, interrupts it and drops everything that is queued behind it.
class UnlockLootObjectActionView final : public ActionViewBase {
 public:
    using ActionViewBase::ActionViewBase;

 private:
    void OnStart() override;
    void OnComplete() override { Complete(); }
    void OnDispose() override { Complete(); }
    void OnHit(CharacterModel&, int, Vector3, const WeaponDescription* weapon, int, const std::string&);
    void Interrupt();
    void Complete();
};

}  // namespace game
