/*
 * Makes the app's classes known to the three registries through which data reaches them. One
 * overload adds component classes for templates, one ties type keys to the concrete classes behind
 * a base, and one gives three design-data sections the function that builds their views. The
 * overloads share no state and do not call each other. The compiler does not notice a class that
 * is left out of these lists.
 */
#include "app/RegisterApp.h"

#include "app/AudioViews.h"
#include "app/ClickSounds.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/accounts/AuthenticationManager.h"
#include "app/dialogs/DialogsController.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/confirm/ConfirmCleanlinessDialog.h"
#include "app/dialogs/confirm/ConfirmDialogs.h"
#include "app/dialogs/notices/ActionInProgressDialog.h"
#include "app/dialogs/notices/GoToShopDialog.h"
#include "app/dialogs/notices/OkNotifyDialog.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/notices/YesNowNotifyDialog.h"
#include "app/dialogs/settings/LanguageDialog.h"
#include "app/dialogs/settings/SettingsDialog.h"
#include "app/dialogs/settings/ToggleControllers.h"
#include "app/dialogs/start/CloseAppDialogController.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/dialogs/start/LicenseDialogController.h"
#include "app/dialogs/start/LoadProgressDialogController.h"
#include "app/dialogs/start/NotifyAndQuitDialog.h"
#include "app/dialogs/start/PatchNoteDialogContoller.h"
#include "app/dialogs/start/RestoreProgressDialog.h"
#include "app/dialogs/start/SystemRequirementsDialogController.h"
#include "app/dialogs/start/UpdateGameDialogController.h"
#include "app/hud/CurrencyController.h"
#include "app/hud/DamageVignetController.h"
#include "app/hud/FloatingTexts.h"
#include "app/hud/MenuButtons.h"
#include "app/hud/NotificationController.h"
#include "app/hud/SpeechController.h"
#include "app/hud/StandingNotice.h"
#include "app/hud/TooltipController.h"
#include "app/hud/bars/BarAnimation.h"
#include "app/hud/bars/ExperienceController.h"
#include "app/hud/bars/HealthController.h"
#include "app/loading/LoadManager.h"
#include "app/loading/LoadingScreenController.h"
#include "app/loading/LocationScreenController.h"
#include "app/loading/Tips.h"
#include "app/loading/TutorialScreenController.h"
#include "app/loading/UploadingScreenController.h"
#include "app/network/RequestManager.h"
#include "app/pools/ObjectsCacheManager.h"
#include "app/purchases/Payment.h"
#include "app/purchases/PaymentsManager.h"
#include "app/purchases/TransactionManager.h"
#include "app/save/CryptoManager.h"
#include "app/save/LocationsManager.h"
#include "app/save/PlayersManager.h"
#include "app/scenes/GameSceneManager.h"
#include "app/scenes/GameSceneViews.h"
#include "app/scenes/SelectServerController.h"
#include "app/services/AdsManagers.h"
#include "app/services/AnalyticsDescription.h"
#include "app/services/AnalyticsManager.h"
#include "app/services/PlaceholderAd.h"
#include "design/References.h"
#include "platform/scene/Template.h"

namespace game {

// Only types are passed here, no objects. A new component needs its header above and its name in
// one of the groups; all groups go into the same registry, so the split serves the reader.
void RegisterApp(ComponentTypes& types) {
    // ModalDialogsManager is in this group, but the dialogs its handles point to are in the next
    // one. A template that uses the manager needs both.
    types.Add<AdsManager, InterstitialAdsManager, AnalyticsManager, AuthenticationManager, PaymentsManager,
              TransactionManager, CryptoManager, DayNightTimeManager, GameManager, GameSceneManager,
              LocationsManager, PlayersManager, ModalDialogsManager, ObjectsCacheItem, ObjectsCacheManager,
              SelectServerController, RequestManager, SoundManager, ButtonSound, SelectableSound>();

    // One entry serves any number of handles: NotifyAndQuitDialog is named once, though
    // ModalDialogsManager holds three of them, for maintenance, a missing connection and a broken
    // save. ShowMessageNotifyDialog is not among that manager's handles; it is reached through
    // OverlayDialogsController.
    types.Add<ActionInProgressDialog, CloseAppDialogController, ConnectionLostDialogController,
              DialogsController, GlobalOverlayDialogsController, GoToShopDialog, LicenseDialogController,
              LoadProgressDialogController, NotifyAndQuitDialog, OkNotifyDialog, OverlayDialogsController,
              PatchNoteDialogContoller, ProtectedConfimDialog, RestoreProgressDialog, ShowMessageNotifyDialog,
              SystemRequirementsDialogController, UpdateGameDialogController, YesNowNotifyDialog>();

    // Add cannot find derived classes by itself, so each concrete dialog has to be named.
    types.Add<ConfirmBuyDialog, ConfirmCleanlinessDialog, ConfirmDeleteDialog, ConfirmResetDialog,
              ResetEnergyDialog, SupplyTerminalDialog>();

    types.Add<LanguageDialog, LanguageItemController, PlaceholderAdDialog, SettingsDialog, ToggleController,
              TripleStateToggleController>();

    types.Add<LoadManager, LoadingScreenController, LocationScreenController, TipCarousel,
              TutorialScreenController, UploadingScreenController>();

    types.Add<NotificationController, NotifyHudController, SpeechController, SpeechHudController,
              StandingNotice, UiHpHudController, UiNotifyHudController>();

    types
        .Add<BarAnimation, CraftButtonController, CurrencyController, DamageVignetController,
             ExperienceController, ExperienceInventoryController, HealthController, InventoryButtonController,
             StoreButtonController, TooltipController, SettingsController, ConnectionController>();
}

// Each line gives the base that is asked for, the class that is made and the key that selects it.
// Where a GameSceneModelBase is wanted, "battle" leads to BattleSceneModel; where an IPayment is
// wanted, "action" leads to ActionPayment. The keys belong to the data format, so a renamed key
// must change in the data as well.
void RegisterApp(FactoryBuilder& factory) {
    factory.AddVariant<GameSceneModelBase, BattleSceneModel>("battle");
    factory.AddVariant<GameSceneModelBase, GlobalMapSceneModel>("global_map");
    factory.AddVariant<GameSceneModelBase, SelectServerSceneModel>("select_server");
    // Single and multiple payments have separate keys and classes. The key alone decides between
    // them here, not the number of entries in the data.
    factory.AddVariant<IPayment, ActionPayment>("action");
    factory.AddVariant<IPayment, TransactionPayment>("transaction");
    factory.AddVariant<IPayment, MultipleActionPayment>("multiple_action");
    factory.AddVariant<IPayment, MultipleTransactionPayment>("multiple_transaction");
}

// CreateView is handed over, not called, so this needs no loaded design data.
void RegisterApp(References& design) {
    design.SceneViews.BuildWith(CreateView);
    // SoundManager::FindView asks whether this section is built before it reads it, and uses its
    // own start-up sounds until then.
    design.AudioViews.BuildWith(CreateView);
    design.Analytics.BuildWith(CreateView);
}

}  // namespace game
