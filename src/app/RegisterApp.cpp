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
#include "app/hud/FloatingTexts.h"
#include "app/hud/NotificationController.h"
#include "app/hud/SpeechController.h"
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

void RegisterApp(ComponentTypes& types) {
    types.Add<AdsManager>("AdsManager");
    types.Add<InterstitialAdsManager>("InterstitialAdsManager");
    types.Add<AnalyticsManager>("AnalyticsManager");
    types.Add<AuthenticationManager>("AuthenticationManager");
    types.Add<PaymentsManager>("PaymentsManager");
    types.Add<TransactionManager>("TransactionManager");
    types.Add<CryptoManager>("CryptoManager");
    types.Add<DayNightTimeManager>("DayNightTimeManager");
    types.Add<GameManager>("GameManager");
    types.Add<GameSceneManager>("GameSceneManager");
    types.Add<LocationsManager>("LocationsManager");
    types.Add<PlayersManager>("PlayersManager");
    types.Add<ModalDialogsManager>("ModalDialogsManager");
    types.Add<ObjectsCacheItem>("ObjectsCacheItem");
    types.Add<ObjectsCacheManager>("ObjectsCacheManager");
    types.Add<SelectServerController>("SelectServerController");
    types.Add<RequestManager>("RequestManager");
    types.Add<SoundManager>("SoundManager");
    types.Add<ButtonSound>("ButtonSound");
    types.Add<SelectableSound>("SelectableSound");

    types.Add<ActionInProgressDialog>("ActionInProgressDialog");
    types.Add<CloseAppDialogController>("CloseAppDialogController");
    types.Add<ConnectionLostDialogController>("ConnectionLostDialogController");
    types.Add<DialogsController>("DialogsController");
    types.Add<GlobalOverlayDialogsController>("GlobalOverlayDialogsController");
    types.Add<GoToShopDialog>("GoToShopDialog");
    types.Add<LicenseDialogController>("LicenseDialogController");
    types.Add<LoadProgressDialogController>("LoadProgressDialogController");
    types.Add<NotifyAndQuitDialog>("NotifyAndQuitDialog");
    types.Add<OkNotifyDialog>("OkNotifyDialog");
    types.Add<OverlayDialogsController>("OverlayDialogsController");
    types.Add<PatchNoteDialogContoller>("PatchNoteDialogContoller");
    types.Add<ProtectedConfimDialog>("ProtectedConfimDialog");
    types.Add<RestoreProgressDialog>("RestoreProgressDialog");
    types.Add<ShowMessageNotifyDialog>("ShowMessageNotifyDialog");
    types.Add<SystemRequirementsDialogController>("SystemRequirementsDialogController");
    types.Add<UpdateGameDialogController>("UpdateGameDialogController");
    types.Add<YesNowNotifyDialog>("YesNowNotifyDialog");

    types.Add<LanguageDialog>("LanguageDialog");
    types.Add<LanguageItemController>("LanguageItemController");
    types.Add<PlaceholderAdDialog>("PlaceholderAdDialog");
    types.Add<SettingsDialog>("SettingsDialog");
    types.Add<ToggleController>("ToggleController");
    types.Add<TripleStateToggleController>("TripleStateToggleController");

    types.Add<LoadManager>("LoadManager");
    types.Add<LoadingScreenController>("LoadingScreenController");
    types.Add<LocationScreenController>("LocationScreenController");
    types.Add<TipCarousel>("TipCarousel");
    types.Add<TutorialScreenController>("TutorialScreenController");
    types.Add<UploadingScreenController>("UploadingScreenController");

    types.Add<NotificationController>("NotificationController");
    types.Add<NotifyHudController>("NotifyHudController");
    types.Add<SpeechController>("SpeechController");
    types.Add<SpeechHudController>("SpeechHudController");
    types.Add<UiHpHudController>("UiHpHudController");
    types.Add<UiNotifyHudController>("UiNotifyHudController");
}

void RegisterApp(FactoryBuilder& factory) {
    factory.AddVariant<GameSceneModelBase, BattleSceneModel>("battle");
    factory.AddVariant<GameSceneModelBase, GlobalMapSceneModel>("global_map");
    factory.AddVariant<GameSceneModelBase, SelectServerSceneModel>("select_server");
    factory.AddVariant<IPayment, ActionPayment>("action");
    factory.AddVariant<IPayment, TransactionPayment>("transaction");
    factory.AddVariant<IPayment, MultipleActionPayment>("multiple_action");
    factory.AddVariant<IPayment, MultipleTransactionPayment>("multiple_transaction");
}

void RegisterApp(References& design) {
    design.SceneViews.BuildWith(CreateView);
    design.AudioViews.BuildWith(CreateView);
    design.Analytics.BuildWith(CreateView);
}

}  // namespace game
