#pragma once

#include "app/GameManagerModelView.h"
#include "app/ManagerBase.h"
#include "design/GameContext.h"
#include "platform/base/Owned.h"
#include "platform/base/Selection.h"
#include "platform/json/Json.h"

#include <memory>
#include <optional>
#include <string>

namespace game {

class AdsManagerBase;
class AnalyticsManager;
class DayNightTimeManager;
class GameSceneManager;
class GraphicsQuality;
class IEngine;
class LoadManager;
class ModalDialogsManager;
class ObjectsCacheManager;
class PaymentsManager;
class RequestManager;
class SoundManager;
class StartupSequence;
class SystemRequirementHelper;
class TsNow;
struct GameServices;

/// The root of the game: made with the first scene, there until the program ends. It owns the managers, the
/// clock and the design data, leads the player through the start-up, and moves the world on in every frame.
///
/// The start-up is a chain in which each step is begun by the answer to the one before: permission,
/// requirements, agreement, configuration, patch note, time, design data. The log numbers them.
class GameManager : public Component {
 public:
    static constexpr int FrameOrder = ManagerBase::FrameOrder - 1;
    /// Of this client, as the configuration and the patch notes count.
    static constexpr int Version = 3;
    static constexpr const char* Platform = "android";

    GameManager();
    ~GameManager() override;
    /// An error while there is none.
    static GameManager& Instance();

    void Read(Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    // The managers, named by the scene file. Those that it does not name do not exist.
    Handle<AdsManagerBase> AdsManager;
    Handle<game::SoundManager> SoundManager;
    Handle<game::ModalDialogsManager> ModalDialogsManager;
    Handle<game::RequestManager> RequestManager;
    Handle<game::PaymentsManager> PaymentsManager;
    Handle<game::DayNightTimeManager> DayNightTimeManager;
    Handle<game::GameSceneManager> GameSceneManager;
    Handle<ObjectsCacheManager> CacheManager;
    Handle<game::LoadManager> LoadManager;
    Handle<game::AnalyticsManager> AnalyticsManager;

    /// Kept by the device at every write. Without an item until the player chooses, when what the device
    /// remembers is no quality.
    Selection<const GraphicsQuality*> QualityChanged;
    GameManagerModelView ModelView;
    /// Without one nothing in the world moves.
    Owned<IEngine> Engine;

    const game::SystemRequirementHelper& SystemRequirementHelper() const { return *_systemRequirementHelper; }
    /// An error before the server has told the time.
    const ITsNow& TsNow() const { return _context->TsNow(); }
    /// Empty until it is loaded.
    const game::References& References() const { return _context->Design(); }
    /// Null until a save is loaded.
    IEntity* Player() const { return _context->Player(); }
    /// The document with the addresses of the agreement and the blog, and with the tips of loading screens.
    const NodePtr& TipsRawData() const { return _tipsRawData; }
    const std::string& MainUrl() const;
    const std::string& BattleLoginUrl() const;

    /// The device, its preferences and the rest of what the program gives to the game.
    const GameServices& Services() const { return *_services; }

 private:
    friend class StartupSequence;  // creates the design data and the clock

    void SelectSavedQuality();
    void QualityChangedOnSelected(const Selection<const GraphicsQuality*>&, const GraphicsQuality* const&,
                                  const GraphicsQuality* const& quality);
    void Pause(bool paused);
    void GoBack();

    const GameServices* _services = nullptr;
    std::unique_ptr<GameContext> _context;
    std::unique_ptr<game::SystemRequirementHelper> _systemRequirementHelper;
    std::unique_ptr<StartupSequence> _startup;
    std::unique_ptr<game::TsNow> _tsNow;
    std::unique_ptr<game::References> _references;
    NodePtr _tipsRawData;
    bool _logEnabled = true;
};

}  // namespace game
