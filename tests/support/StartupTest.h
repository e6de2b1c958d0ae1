/*
 * Starts the real root scene against a server and a device that the test controls. The constructor
 * prepares a content folder, the component types and the services, all of which must be in place
 * before Start makes the scene. From then on the game's requests wait as transfers, until Run
 * serves them all frame by frame or Answer picks one. The game's progress comes back through the
 * log: a sink sorts its lines into steps and sceneCalls, and the test scenes report their own
 * calls the same way.
 */
#pragma once

#include "app/ModalDialogsManager.h"
#include "app/RegisterApp.h"
#include "app/dialogs/OverlayDialogsController.h"
#include "app/dialogs/notices/ShowMessageNotifyDialog.h"
#include "app/dialogs/start/ConnectionLostDialogController.h"
#include "app/save/LocationsManager.h"
#include "app/scenes/GameSceneManager.h"
#include "design/Codecs.h"
#include "design/References.h"
#include "design/Settings.h"
#include "design/content/DesignFiles.h"
#include "globalmap/model/GlobalMapDescription.h"
#include "globalmap/model/GlobalMapMovement.h"
#include "model/RegisterModel.h"
#include "platform/audio/RegisterAudio.h"
#include "platform/base/Log.h"
#include "platform/resources/Resources.h"
#include "platform/scene/Template.h"
#include "platform/scene/ThreadedJob.h"
#include "platform/ui/RegisterUi.h"
#include "tests/support/RootTest.h"
#include "ui/RegisterUi.h"
#include "world/player/Player.h"

namespace game {

/// A scene root with an overlay set and nothing to see. It records its calls as "location.Init ".
template <class Base>
struct TestScene : Base {
    // Keeps the root for Dispose, which has no parameter to get it from. OnInited is raised last,
    // so its listeners find the overlay dialogs already set in the model.
    void Init(GameManager& root) override {
        manager = &root;
        Record("Init");
        auto* overlays = this->Object()->template FindBelow<OverlayDialogsController>();
        overlays->Init(root, this);
        root.ModelView.DialogsModel.SetOverlayDialogs(overlays);
        root.ModalDialogsManager->ConnectionLostDialog->SetInitedPlayer();
        this->OnInited.Raise();
    }
    // Needs an earlier Init. The overlays are disposed of while the model still refers to them,
    // and only then does the model let go.
    void Dispose() override {
        Record("Dispose");
        manager->ModelView.DialogsModel.OverlayDialogs()->Dispose();
        manager->ModelView.DialogsModel.ClearOverlayDialogs();
        manager->LocationsManager->SetAsCurrent(nullptr);
    }
    IUiController* UiController() const override { return nullptr; }
    CharacterGenerationController* CharacterGeneration() const override { return nullptr; }
    std::vector<SkinnedMeshRenderer*> GetEquipRenderers() const override { return {}; }
    game::CharacterModelView* CharacterModelView() const override { return nullptr; }
    void SetEnableFog(bool) override {}
    // Goes through the log so that the fixture's sink can collect it: "scene location.Init " is
    // stored as "location.Init ". The space at the end separates it from the next call.
    void Record(const char* call) const { Log("scene " + this->Object()->Name() + "." + call + " "); }

    GameManager* manager = nullptr;
};

struct TestLocationScene : TestScene<BattleControllerBase> {
    // Makes the player's place on the map the current location before the base raises OnInited.
    // The root must already have a player.
    void Init(GameManager& root) override {
        const GlobalMapMovement& movement = root.Player()->GlobalMapMovement();
        LocationsManager& locations = *root.LocationsManager;
        locations.SetAsCurrent(locations.GetLocation(movement.GlobalMapLocationDescription().Id(), 0));
        TestScene::Init(root);
    }
    void DetachBattleSystems() override { Record("Detach"); }
};

struct TestMapScene : TestScene<GlobalMapControllerBase> {
    void ShowMap() override { Record("ShowMap"); }
};

/// The real root scene on the shipped design, with test scenes for "location" and "global_map". The test
/// plays the server, by hand (Answer) or automatically (Run).
struct StartupTest : test::GameTest {
    StartupTest() {
        // Links every shipped entry but the scenes into the temporary folder. The scenes get a
        // real folder there, so writing the test's own scenes leaves the shipped ones untouched.
        for (const auto& entry : std::filesystem::directory_iterator(shippedContent)) {
            if (entry.path().filename() != "scenes")
                create_symlink(entry, content.Path() / entry.path().filename());
        }
        content.Write("scenes/Root.json", ReadFile(shippedContent / "scenes/Root.json").value());
        using Scene = std::pair<std::string, std::string>;
        for (const auto& [name, root] :
             {Scene("location", "TestLocationScene"), Scene("global_map", "TestMapScene")}) {
            // The second value becomes the component's key, as in "TestLocationScene": {}. The
            // child holds the overlay controller that TestScene::Init looks for below the scene's
            // object, and the notice that CloseNotice reads.
            content.Write("scenes/" + name + ".json",
                          R"({ "name": ")" + name + R"(", ")" + root +
                              R"(": {}, "children": [{ "name": "Overlays", "OverlayDialogsController": {},
                        "children": [{ "template": "dialogs/ShowMessageNotify" }] }] })");
        }
        content.Write("scenes/select_server.json",
                      R"({ "name": "select_server", "SelectServerController": {} })");
        ComponentTypes& types = ComponentTypes::All();
        RegisterUiComponents(types);
        RegisterAudioComponents(types);
        RegisterUi(types);
        RegisterApp(types);
        // The scene files written above name these two classes, so they must be known before such
        // a scene is made.
        types.Add<TestLocationScene, TestMapScene>();
        auto& services = world.Single<GameServices>();
        services.registerTypes = [](FactoryBuilder& factory) {
            RegisterApp(factory);
            RegisterModel(factory);
        };
        services.registerSections = [](References& design) {
            RegisterApp(design);
            RegisterModel(design);
        };
        // The prefixes are cut off, 5 characters for "step " and 6 for "scene ", while log takes
        // each line whole. Nothing is put between lines, so any separator has to be in the line
        // itself.
        sink = AddLogSink([this](LogLevel, std::string_view line) {
            if (line.starts_with("step ")) steps += line.substr(5);
            if (line.starts_with("scene ")) sceneCalls += line.substr(6);
            log += line;
        });
    }
    ~StartupTest() override {
        // Worker threads are waited for while the fixture is still whole. The sink writes to its
        // strings and must be gone before they are.
        ThreadedJob::WaitForAll();
        RemoveLogSink(sink);
    }

    void Start() {
        game = Template::MakeScene(world, "Root")->Find<GameManager>();
        Frame();
    }
    /// Starts as a returning player, who has accepted the agreement and read the patch note.
    void StartAgain() {
        // Set before Start, so that the game finds them from its first frame.
        preferences.SetInt("license", 1);
        preferences.SetInt("patch_note", GameManager::Version);
        Start();
        Frame();
    }
    /// Starts, and runs until the first scene is shown.
    void Play() {
        StartAgain();
        // Waits at most 40 times 0.25, so 10 seconds, for a player. The loop ends quietly without
        // one; a test that needs the player should check.
        for (int i = 0; i < 40 && !game->Player(); ++i) Run(0.25);
        Run(8);
        FinishSwitch();
    }
    /// Ends the game without its last save, as a crash would.
    void Stop() {
        // Jobs finish first, so that none is running while the scene objects are destroyed.
        ThreadedJob::WaitForAll();
        while (!world.Roots().empty()) world.Roots().back()->Destroy();
        Frame();
        // Closes the requests that the ended game left open, so that Run and Answer pass over them
        // after a restart. Preferences, the data folder and log are kept for the next start.
        for (const auto& transfer : http.transfers) {
            if (!transfer->IsDone()) transfer->Answer("");
        }
        steps.clear();
        sceneCalls.clear();
    }

    /// Runs frames while a healthy server answers every request, and worker threads finish between them.
    void Run(double seconds) {
        // Always whole frames of 0.25 seconds: Run(8) makes 32, and Run(0.6) makes 3, with 0.6,
        // 0.35 and 0.1 left before each. Answers and finished jobs are thus ready when the frame
        // begins.
        for (; seconds > 0; seconds -= 0.25) {
            for (const auto& transfer : http.transfers) {
                if (!transfer->IsDone()) Serve(*transfer);
            }
            ThreadedJob::WaitForAll();
            serverTime += 0.25;
            Frame();
        }
    }
    void FinishSwitch() {
        // Gives up after 400 frames, which is 100 seconds of game time.
        for (int i = 0; i < 400 && game->GameSceneManager->IsSwitching(); ++i) Run(0.25);
    }
    /// The game is minimised for so long.
    void StayAway(double seconds) {
        // Afterwards sceneCalls holds only what the pause and the return have caused. The absence
        // shows on the device's clock alone; serverTime moves on just by the frames that are run.
        sceneCalls.clear();
        input.SetPaused(true);
        Run(0.25);
        deviceClock += seconds;
        input.SetPaused(false);
        Run(0.25);
        FinishSwitch();
    }
    /// Answers the pending request to that URL; false when there is none.
    bool Answer(std::string_view url, std::string body) {
        // Takes the oldest entry that is not done and whose whole address matches, unlike replies,
        // which go by the ending. The two frames let the game act on the answer.
        for (const auto& transfer : http.transfers) {
            if (transfer->IsDone() || transfer->request.address != url) continue;
            transfer->Answer(std::move(body));
            Frames(2);
            return true;
        }
        return false;
    }

    /// A configuration in which one key has another value.
    static std::string Configuration(std::string_view key = "", std::string_view value = "") {
        const NodePtr version =
            ParseJson(R"({"platform":["android"],"battle_url":["http://battle/"],"main_url":["http://main/"],
                          "ping_urls":["http://ping"],"reference_urls":["http://design"],
                          "patch_note_urls":["http://note"]})")
                .AsNode();
        // The value is JSON text, so a string needs its own quotes and an empty list is "[]". An
        // empty key leaves the configuration as it is.
        if (!key.empty()) version->Set(key, ParseJson(value));
        return R"({"versions":{"3":)" + WriteJson(version) + "}}";
    }
    static const std::string& DesignData() {
        // Built at the first call and shared by all later ones, as loading and packing the whole
        // design for each request would be slow. A test that wants other data sets it in replies.
        static const std::string packed = [] {
            const NodePtr document = DesignFiles().Document();
            // Points the views at the scenes that the constructor wrote.
            document->Set("scene_views", ParseJson(R"({
                "location": { "type": "battle", "name": "location", "controller_name": "location" },
                "global_map": { "type": "global_map", "name": "global_map", "controller_name": "global_map" },
                "select_server": { "type": "select_server", "name": "select_server", "controller_name": "select_server" } })"));
            // Adds a transaction and an action that cost nothing and give 100 donuts, so that
            // tests need not depend on shipped prices.
            for (const char* section : {"transaction", "actions"}) {
                document->Find(section)->AsNode()->Set("test_silver", ParseJson(R"({
                    "requirement": { "type": "true" }, "price": { "type": "free" },
                    "reward": { "type": "static_resource", "resource": "donut", "amount": 100 } })"));
            }
            return Codecs::CryptSourceReferences(WriteJson(document), Settings::DesignScrambler());
        }();
        return packed;
    }

    /// The requests sent so far to a URL with this ending.
    std::vector<HttpRequest> Sent(std::string_view ending) const {
        // Includes answered and pending requests, and also those from before a Stop, since the
        // transfers are not cleared.
        std::vector<HttpRequest> sent;
        for (const auto& transfer : http.transfers) {
            if (transfer->request.address.ends_with(ending)) sent.push_back(transfer->request);
        }
        return sent;
    }

    const ModalDialogsManager& Dialogs() const { return *game->ModalDialogsManager; }
    /// The names of the open modal dialogs.
    std::vector<std::string> Shown() const {
        std::vector<std::string> names;
        for (const auto& dialog : game->ModelView.DialogsModel.CurrentOverlayDialogs)
            names.push_back(dialog->Object()->Name());
        return names;
    }

    /// Closes the scene's notice and returns its title; empty when none is open.
    std::string CloseNotice() {
        auto& notice = *game->ModelView.DialogsModel.OverlayDialogs()->ShowMessageNotifyDialog;
        if (!notice.IsShow()) return "";
        // Read before Hide, while the notice is still open.
        const std::string title = notice.Object()->FindChild("Root/Panel/Title")->Find<Label>()->Text();
        notice.Hide();
        return title;
    }

    // Must stay declared before content, whose constructor moves the resource root to the
    // temporary folder. It is absolute because a relative link target would be resolved from the
    // folder that holds the link.
    const std::filesystem::path shippedContent = std::filesystem::absolute(Resources::Root());
    test::TempContent content;
    GameManager* game = nullptr;
    // Sent without its fraction: 1700000000.75 goes out as 1700000000.
    double serverTime = 1'700'000'000;
    bool serverIsDown = false;
    std::map<std::string, std::string> replies;  ///< by the end of the URL, in place of the healthy ones
    /// Asked before those: a server with a state of its own.
    std::function<std::optional<std::string>(const HttpRequest&)> server;
    std::string steps;  ///< the numbers of the "step" log lines
    std::string sceneCalls;
    std::string log;
    int sink;

 private:
    // The first match wins: a server that is down, then the server function, then replies, then
    // the healthy defaults. An address that none of them knows gets a plain "ok".
    void Serve(auto& transfer) const {
        const std::string& url = transfer.request.address;
        if (serverIsDown) return transfer.Fail("gone");
        if (const auto reply = server ? server(transfer.request) : std::nullopt)
            return transfer.Answer(*reply);
        // Goes through the endings in alphabetical order, not from the longest: with "1/" and
        // "battle/1/" both set, "1/" answers for both.
        for (const auto& [ending, reply] : replies) {
            if (url.ends_with(ending)) return transfer.Answer(reply);
        }
        if (url == "http://start") return transfer.Answer(Configuration());
        if (url == "http://design") return transfer.Answer(DesignData());
        if (url == "http://ping") return transfer.Answer(std::to_string(static_cast<int64_t>(serverTime)));
        if (url == "http://battle/1/") return transfer.Answer(R"({"uid":"7","auth":"secret"})");
        transfer.Answer(R"({"result":"ok"})");
    }
};

}  // namespace game
