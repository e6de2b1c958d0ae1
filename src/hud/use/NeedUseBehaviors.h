#pragma once

#include "actors/actions/EntityAction.h"
#include "design/Namespace.h"
#include "hud/use/UseBehaviorBase.h"

namespace game {

class CleanlinessStructureController;

class IUseTargetController;

/// Base of the behaviours that see to a need. They refuse a new use while their action runs.
class UseNeedBehaviorBase : public UseBehaviorBase {
 public:
    using UseBehaviorBase::UseBehaviorBase;
    bool Check(IUseTargetController*) override { return !_inProgress; }

 protected:
    /// Queues the action, and raises OnComplete when it completes or is cleared.
    void Run(Owned<EntityAction> action);
    virtual void OnEnded() {}

 private:
    void DetachUnlockAction();

    bool _inProgress = false;
};

/// "defecate": relief. No target has this tag; the use button runs it when the need is urgent.
class UseDefecateBehavior final : public UseNeedBehaviorBase {
 public:
    using UseNeedBehaviorBase::UseNeedBehaviorBase;

 private:
    void Action() override;
};

/// "cleanliness": a wash at a tub, which costs a flask of water and is confirmed in a dialog.
class UseCleanlinessBehavior final : public UseNeedBehaviorBase {
 public:
    static constexpr const char* UseCleanlinessAction = "use_cleanliness";  ///< in "actions"
    static constexpr const char* ResourceKey = "full_bottle";

    using UseNeedBehaviorBase::UseNeedBehaviorBase;

 private:
    Vector3 GetSourcePosition(const IUseTargetController& currentTarget) const override;
    void Action() override;
    void OnCleanlinessOkClick(bool result);
    void StartCleanliness();
    void OnEnded() override;

    Handle<CleanlinessStructureController> _structureController;
};

}  // namespace game
