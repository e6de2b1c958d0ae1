#pragma once

#include "ui/ControllerBase.h"

#include <stdexcept>
#include <vector>

namespace game {

class ChestRecoloringDialogController;
class ConfirmBuyDialog;
class ConfirmCleanlinessDialog;
class ConfirmDeleteDialog;
class ConfirmResetDialog;
class ConversionRecipesDialog;
class GameManager;
class GoToDialog;
class GoToShopDialog;
class ISceneController;
class LanguageDialog;
class ModalDialogController;
class OkNotifyDialog;
class RenameDialogController;
class RewardNotifyDialogContoller;
class SaleDialogController;
class SettingsDialog;
class ShopPackCoinDialogController;
class ShopPackGachaDialogController;
class ShopPackSmallDialogController;
class ShopPackStandardDialogController;
class ShopResultDialogController;
class ShowMessageNotifyDialog;
class SupplyTerminalDialog;
class YesNowNotifyDialog;

struct OverlaySlotBase {
    std::string_view Name;  ///< of the child object that carries the dialog
    Handle<ModalDialogController> Dialog{};
};

/// A member of an overlay set. The dialog's class may lie in a higher layer: only code that uses the slot
/// needs its header.
template <class T>
class OverlaySlot : OverlaySlotBase {
 public:
    OverlaySlot(std::vector<OverlaySlotBase*>& slots, const char* name) : OverlaySlotBase{name} {
        slots.push_back(this);
    }
    OverlaySlot(const OverlaySlot&) = delete;

    /// Null when the scene does not hold this dialog.
    T* Get() const { return dynamic_cast<T*>(Dialog.Get()); }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* dialog = Get()) return *dialog;
        throw std::logic_error("the overlay set has no \"" + std::string(Name) + "\"");
    }
};

/// The modal dialogs of a scene, initialised and disposed by its UI root. Other code reaches them through
/// `ModelView.DialogsModel.OverlayDialogs()`. To fill a slot, add the dialog to the children of
/// templates/dialogs/OverlayDialogs.json under the slot's name.
class OverlayDialogsController : public ControllerBase {
 protected:
    std::vector<OverlaySlotBase*> _slots;  // first, because the slots below enter themselves

 public:
    void OnCreate() override;
    void Init(GameManager& manager, ISceneController* sceneController);
    void Dispose() override;
    /// Closes those that are open. None of them counts as confirmed.
    void HideAll();

    // In the order in which they are initialised.
    OverlaySlot<game::RenameDialogController> RenameDialogController{_slots, "Rename"};
    OverlaySlot<game::ConfirmDeleteDialog> ConfirmDeleteDialog{_slots, "ConfirmDelete"};
    OverlaySlot<game::ConfirmResetDialog> ConfirmResetDialog{_slots, "ConfirmReset"};
    OverlaySlot<game::ConversionRecipesDialog> ConversionRecipesDialog{_slots, "ConversionRecipes"};
    OverlaySlot<game::SettingsDialog> SettingsDialog{_slots, "Settings"};
    OverlaySlot<game::LanguageDialog> LanguageDialog{_slots, "Language"};
    OverlaySlot<game::ConfirmBuyDialog> ConfirmBuyDialog{_slots, "ConfirmBuy"};
    OverlaySlot<OkNotifyDialog> AddWorkerDialog{_slots, "AddWorker"};
    OverlaySlot<OkNotifyDialog> ZombieAttackDialog{_slots, "ZombieAttack"};
    OverlaySlot<OkNotifyDialog> HumanAttackDialog{_slots, "HumanAttack"};
    OverlaySlot<OkNotifyDialog> BreakWallsDialog{_slots, "BreakWalls"};
    OverlaySlot<OkNotifyDialog> BuilderTutorialDialog{_slots, "BuilderTutorial"};
    OverlaySlot<OkNotifyDialog> CompleteRadioDialog{_slots, "CompleteRadio"};
    OverlaySlot<ConfirmCleanlinessDialog> CompleteCleanliness{_slots, "CompleteCleanliness"};
    OverlaySlot<game::SupplyTerminalDialog> SupplyTerminalDialog{_slots, "SupplyTerminal"};
    OverlaySlot<GoToShopDialog> GoToShopHungerDialog{_slots, "GoToShopHunger"};
    OverlaySlot<GoToShopDialog> GoToShopBotDialog{_slots, "GoToShopBot"};
    OverlaySlot<GoToShopDialog> GoToShopWolfDialog{_slots, "GoToShopWolf"};
    OverlaySlot<GoToShopDialog> GoToShopZombieDialog{_slots, "GoToShopZombie"};
    OverlaySlot<GoToShopDialog> GoToShopGiftFoodDialog{_slots, "GoToShopGiftFood"};
    OverlaySlot<GoToShopDialog> GoToShopGiftWeaponDialog{_slots, "GoToShopGiftWeapon"};
    OverlaySlot<SaleDialogController> SaleDialog{_slots, "Sale"};
    OverlaySlot<game::ShowMessageNotifyDialog> ShowMessageNotifyDialog{_slots, "ShowMessageNotify"};
    OverlaySlot<ShopPackStandardDialogController> ShopPackStandardDialog{_slots, "ShopPackStandard"};
    OverlaySlot<ShopPackSmallDialogController> ShopPackSmallDialog{_slots, "ShopPackSmall"};
    OverlaySlot<ShopPackCoinDialogController> ShopPackCoinDialog{_slots, "ShopPackCoin"};
    OverlaySlot<ShopResultDialogController> ShopResultDialog{_slots, "ShopResult"};
    OverlaySlot<game::ShopPackGachaDialogController> ShopPackGachaDialogController{_slots, "ShopPackGacha"};
    OverlaySlot<game::RewardNotifyDialogContoller> RewardNotifyDialogContoller{_slots, "RewardNotify"};
    OverlaySlot<ChestRecoloringDialogController> ChestRecoloringDialog{_slots, "ChestRecoloring"};
};

/// The overlay set of the global map: templates/dialogs/GlobalOverlayDialogs.json.
class GlobalOverlayDialogsController final : public OverlayDialogsController {
 public:
    OverlaySlot<game::ConfirmResetDialog> BuyEnergyDialog{_slots, "BuyEnergy"};
    OverlaySlot<game::GoToDialog> GoToDialog{_slots, "GoTo"};
    OverlaySlot<OkNotifyDialog> NoTransportDialog{_slots, "NoTransport"};
    OverlaySlot<OkNotifyDialog> HomeAssaultDialog{_slots, "HomeAssault"};
    OverlaySlot<YesNowNotifyDialog> AirdropNotifyDialog{_slots, "AirdropNotify"};
    OverlaySlot<YesNowNotifyDialog> TraderNotifyDialog{_slots, "TraderNotify"};
    OverlaySlot<YesNowNotifyDialog> PlaneNotifyDialog{_slots, "PlaneNotify"};
    OverlaySlot<YesNowNotifyDialog> BikeNotifyDialog{_slots, "BikeNotify"};
    OverlaySlot<YesNowNotifyDialog> TirexNotifyDialog{_slots, "TirexNotify"};
    OverlaySlot<YesNowNotifyDialog> CrashedCarNotifyDialog{_slots, "CrashedCarNotify"};
};

}  // namespace game
