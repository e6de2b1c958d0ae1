/*
 * Starts the real game at home and drives its item dialogs by touch. The constructor builds the
 * models once, and Open hands all of them to whichever dialog is asked for. Each touch helper
 * changes the input and then steps one frame, so the game sees a press, a move and a release in
 * separate frames. Positions come from the visible objects of the world at the moment of the call.
 */
#pragma once

#include "app/dialogs/DialogsController.h"
#include "battle/BattleUiControllerBase.h"
#include "builder/model/furniture/BuildingCollection.h"
#include "builder/model/workbench/IWorkbench.h"
#include "builder/model/workbench/WorkbenchDescription.h"
#include "design/References.h"
#include "dialogs/frame/InventoryUiController.h"
#include "inventory/Inventories.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/VisibleObjects.h"
#include "tests/support/PlayedGame.h"
#include "transport/TransportModels.h"

namespace game {

/// The real game at home, with a model for every item dialog to open on: a container of 24 cells, a
/// campfire, the motorcycle's collection, the Pedlar's offers and the player's vehicle.
class PlayedDialogs : public PlayedGame {
 public:
    static constexpr const char* DialogIds[] = {"stats",      "craft",      "loot",     "trade",
                                                "conversion", "collection", "transport"};

    /// `setup`: further keys of the scenario's "setup", each followed by a comma.
    explicit PlayedDialogs(const std::string& setup = "", const GraphicsQuality* quality = nullptr)
        : PlayedGame(R"({ "setup": {)" + setup +
                         R"("rewards": [{ "type": "external", "id": "pedlar_arrives" }] } })",
                     quality),
          collection(Manager().References().BuilderCollections()["bike_frame"], JsonNode::Make()) {
        Run(1);  // the loading screen takes touches until it has faded
        loot.AddInventory(Inventory::Build(nullptr, "loot_24", 0));
        const IWorkbenchDescription& design = Manager().References().Workbenches()["campfire"];
        // The design's type picks the class that the factory builds, and the empty node means that
        // there is no saved state to restore.
        campfire = FactoryManager::Factory().Build<IWorkbench>(design.Type(), design.Id(), design,
                                                               Manager().TsNow(), JsonNode::Make());
        campfire->Attach();
        campfire->Init();
    }
    // The members die before the base class quits the game, so a dialog left open would still
    // point at loot, campfire and collection after they are gone.
    ~PlayedDialogs() { Close(); }

    /// Shows a dialog without running a frame. Each reads the parameters that it knows.
    void Open(const std::string& id, DialogParams::Arguments param = {}) {
        // Keys that the caller has passed are kept, as insert does not replace them: with
        // "is_self" given as false, it stays false.
        param.insert({{"inventories", static_cast<Inventories*>(&loot)},
                      {"workbench", campfire.get()},
                      {"collection", &collection},
                      {"transport_model", &Vehicle()},
                      {"is_self", true}});
        Manager().ModelView.DialogsModel.Selection.SetItem(DialogParams{id, std::move(param)});
    }
    void Close() { Battle().DialogsController->HideDialog(); }
    bool IsOpen() { return Battle().DialogsController->CurrentDialog() != nullptr; }

    InventoryUiController& Ui() { return *Battle().BattleUiController->Container.InventoryUiController; }
    Inventories& Bag() { return Battle().Character().Inventories(); }
    TransportModel& Vehicle() { return *Player::Current().Transport().Get<TransportModel>("motorcycle"); }

    // The cell belongs to the first inventory part and counts from 0, so the 24 cells of loot are
    // 0 to 23.
    static void Put(Inventories& inventories, int cell, const std::string& id, int amount = 1) {
        const auto stack = InventoryStack::Build(id);
        stack->ChangeAmount(amount);
        inventories.InventoryParts().at(0)->Cells().at(cell)->Add(*stack);
    }

    // Touches, on objects named as in play scripts.
    std::optional<VisibleObject> Visible(std::string_view path) { return FindVisible(GetWorld(), path); }
    // Throws when the object is not visible, so a touch on something hidden ends the test here
    // instead of landing elsewhere.
    Vector2 Center(std::string_view path) { return Visible(path).value().rect.Center(); }
    void Press(Vector2 point, int finger = 0) {
        Touches().Press(finger, point);
        Step();
    }
    void Move(Vector2 point, int finger = 0) {
        Touches().Move(finger, point);
        Step();
    }
    void Release(Vector2 point, int finger = 0) {
        Touches().Release(finger, point);
        Step();
    }
    void Tap(std::string_view path) {
        // Found once, so that the release hits the same point even if the press moves or hides the
        // object.
        const Vector2 point = Center(path);
        Press(point);
        Release(point);
    }
    void Drag(Vector2 from, Vector2 to) {
        Press(from);
        Move(to);
        Release(to);
    }
    // Both centres are found before the press, so the target must be visible before the drag
    // begins.
    void Drag(std::string_view from, std::string_view to) { Drag(Center(from), Center(to)); }

    Inventories loot{nullptr, JsonNode::Make()};
    // Empty until the constructor's body builds it, since that needs the running game.
    Owned<IWorkbench> campfire;
    BuildingCollection collection;

 private:
    Input& Touches() { return *GetWorld().Single<Pointers>().GetInput(); }
};

}  // namespace game
