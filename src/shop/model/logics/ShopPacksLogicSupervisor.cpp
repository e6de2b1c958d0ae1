/*
 * Builds the logics of a pack, starts them and passes updates and purchases on to them. The logics
 * depend on each other through their descriptions: when one completes, the active ones that list
 * its id are stopped and the owner is told through OnStateChanged.
 */
#include "shop/model/logics/ShopPacksLogicSupervisor.h"

#include "shop/model/design/ShopPackLogicViewDescription.h"
#include "shop/model/logics/ShopLogicContainers.h"

#include <algorithm>

namespace game {

namespace {

// The list belongs to the logic that gets stopped and holds the ids that end it.
bool IsStoppedBy(const IShopPackLogic& logic, const IShopPackLogic& other) {
    return std::ranges::count(logic.LogicViewDescription().StopDependents(),
                              other.LogicViewDescription().Id()) > 0;
}

}  // namespace

void ShopPacksLogicSupervisor::Init() {
    _container.HideAllLogicsObjects();
    for (const ShopPackLogicViewDescription* description : _descriptions) {
        _logics.push_back(
            FactoryManager::Factory().Build<IShopPackLogic>(description->Type(), *description, _container));
        _logics.back()->Completed.Add<&ShopPacksLogicSupervisor::OnCompleted>(this);
    }
    // Starting waits until all are built and subscribed, because a logic may complete inside Init
    // and OnCompleted then walks the whole list.
    for (const auto& logic : _logics) {
        if (CanStart(*logic)) logic->Init();
    }
}

// A logic not yet started does not block; one that was stopped blocks just like one that
// completed.
bool ShopPacksLogicSupervisor::CanStart(const IShopPackLogic& logic) const {
    return std::ranges::none_of(_logics, [&](const auto& other) {
        return IsStoppedBy(logic, *other) && other->IsInited() && !other->IsActive();
    });
}

void ShopPacksLogicSupervisor::OnCompleted(IShopPackLogic& completed) {
    for (const auto& logic : _logics) {
        if (logic->IsActive() && IsStoppedBy(*logic, completed)) logic->Stop();
    }
    OnStateChanged.Raise();
}

void ShopPacksLogicSupervisor::Update() {
    for (const auto& logic : _logics) {
        if (logic->IsUpdatable()) logic->Update();
    }
}

void ShopPacksLogicSupervisor::ActionMaked() {
    for (const auto& logic : _logics) logic->ActionMaked();
}

void ShopPacksLogicSupervisor::Dispose() {
    for (const auto& logic : _logics) {
        logic->Completed.Remove<&ShopPacksLogicSupervisor::OnCompleted>(this);
        logic->Dispose();
    }
}

}  // namespace game
