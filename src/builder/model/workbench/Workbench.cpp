/*
 * Runs recipes on elapsed time: Update hands the seconds since the last update to InnerUpdate of
 * the kind, and MoveProgress turns them into paid and awarded periods. A change of a followed
 * inventory first updates with the old content, then UpdateRecipe picks a recipe and starts work.
 * The bench's own changes, for time or for a skip, run in RunDetached so that they do not feed
 * back through these events. A non-null _recipe implies a _period above zero, which the divisions
 * rely on.
 */
#include "builder/model/workbench/Workbench.h"

#include "builder/model/workbench/WorkbenchSkipTimerDescription.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/rules/InventoryRules.h"
#include "inventory/stacks/InventoryStack.h"
#include "platform/base/Math.h"
#include "rules/resources/ResourceCollection.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

IResource& SkipCurrency(const IEntity* player, const IWorkbenchRecipeDescription& recipe) {
    return PartOf<ResourceCollection>(player, "resources")[recipe.SkipTimer().Resource()];
}

}  // namespace

// LoadInventories appends to _followed and embeds into _rawData, so both must stay declared before
// the inventories.
Workbench::Workbench(const std::string& id, const IWorkbenchDescription& description, const ITsNow& tsNow,
                     const NodePtr& save)
    : IWorkbench(id),
      _description(description),
      _tsNow(tsNow),
      _inputInventories(LoadInventories(save, "input_inventories")),
      _outputInventories(LoadInventories(save, "output_inventories")),
      _lastUpdateTs(_rawData, "last_update", Raw::GetDouble(save, "last_update", 0)),
      _progress(_rawData, "progress", Raw::GetDouble(save, "progress", 0)),
      _recipeId(_rawData, "recipe", ""),
      _isWorking(_rawData, "is_working", Raw::GetBool(save, "is_working", false)) {
    AddProperty("inventories", _outputInventories.get());
    // _recipe and _period are not saved; they are rebuilt here from the saved id.
    SetRecipe(Raw::GetString(save, "recipe", ""));
}

// FuelWorkbench calls this too, so its fuel inventories count in IsEmpty and HasInventories and
// are followed by Attach.
Owned<Inventories> Workbench::LoadInventories(const NodePtr& save, std::string_view key) {
    auto inventories = MakeOwned<Inventories>(nullptr, Raw::TryGetNode(save, key));
    _rawData.Embed(key, *inventories);
    _followed.push_back(inventories.get());
    return inventories;
}

bool Workbench::IsEmpty() const { return std::ranges::all_of(_followed, &Inventories::IsEmpty); }

bool Workbench::HasInventories() const {
    return std::ranges::none_of(_followed,
                                [](const Inventories* it) { return it->InventoryParts().empty(); });
}

void Workbench::Init() {
    _inputInventories->AddInventory(Inventory::Build(nullptr, _description.InputInventory(), 0));
    _outputInventories->AddInventory(Inventory::Build(nullptr, _description.OutputInventory(), 0));
}

void Workbench::Attach() {
    if (std::exchange(_isAttached, true)) return;
    for (Inventories* inventories : _followed) {
        inventories->InventoryChange.Add<&Workbench::OnInventoryChange>(this);
        inventories->InventoryChanged.Add<&Workbench::OnInventoryChanged>(this);
    }
}

void Workbench::Detach() {
    if (!std::exchange(_isAttached, false)) return;
    for (Inventories* inventories : _followed) {
        inventories->InventoryChange.Remove<&Workbench::OnInventoryChange>(this);
        inventories->InventoryChanged.Remove<&Workbench::OnInventoryChanged>(this);
    }
}

template <class Step>
void Workbench::RunDetached(Step step) {
    // The destructor clears the flag even when the step throws.
    struct Scope {
        bool& isProducing;
        ~Scope() { isProducing = false; }
    } scope{_isProducing = true};
    // While attached, a payment would run UpdateRecipe in the middle of a period and could switch
    // the recipe between the price and the award.
    Detach();
    step();
    Attach();
}

void Workbench::Update() {
    // A handler of Started may update again; that would produce the same elapsed time twice.
    if (_isProducing) return;
    // Read once, so time that passes during the step is left for the next update.
    const double now = _tsNow.Now();
    RunDetached([&] { InnerUpdate(now - _lastUpdateTs); });
    _lastUpdateTs = now;
}

void Workbench::OnInventoryChanged(Inventories&) {
    UpdateRecipe();
    CallInventoriesChanged();
}

void Workbench::Call(const Event<IWorkbench&>& event) {
    event.Raise(*this);
    Changed.Raise(*this);
}

// Production

void Workbench::MoveProgress(double seconds) {
    _progress = _progress + seconds;
    // Must be counted before the next line cuts the progress to its remainder: 135 seconds at a
    // period of 60 give 2 periods and leave 15.
    const int periods = CalculatePeriods();
    _progress = std::fmod(Progress(), _period);
    for (int i = 0; i < periods; ++i) {
        // Tested anew for each period, because the one before has filled the output further. The
        // recipe stays chosen, but the remainder and the unproduced periods are dropped.
        if (!CheckRewardFreeSpace()) {
            _progress = 0;
            StopWork();
            break;
        }
        ProducePeriod();
    }
    UpdateRecipe();
}

int Workbench::CalculatePeriods() const {
    return std::min(TruncateToInt(_progress / _period), PayablePeriods(*_recipe));
}

void Workbench::ProducePeriod() {
    PayPrice();
    AwardRecipe();
    CallInventoriesChanged();
}

void Workbench::PayPrice() {
    _inputInventories->RemoveStackAmount(_recipe->Price().first, _recipe->Price().second);
}

void Workbench::AwardRecipe() {
    _recipe->Reward().Award(this);
    if (const auto stack = GetRecipeRewardStack()) _outputInventories->Add(*stack);
}

Owned<IInventoryStack> Workbench::GetRecipeRewardStack() const {
    const auto& [id, amount] = _recipe->RewardStack();
    if (id.empty()) return nullptr;
    auto stack = InventoryStack::Build(id);
    stack->ChangeAmount(amount);
    return stack;
}

bool Workbench::CheckRewardFreeSpace() const {
    const auto stack = GetRecipeRewardStack();
    return !stack || _outputInventories->StackAmountFreeSpace(*stack) >= stack->GetAmount();
}

int Workbench::PayablePeriods(const IWorkbenchRecipeDescription& recipe) const {
    // Rounds down: 7 items at a price of 2 pay for 3 periods. WorkbenchRecipeDescription rejects a
    // price amount of zero.
    return _inputInventories->StackAmount(recipe.Price().first) / recipe.Price().second;
}

// Recipe choice

void Workbench::UpdateRecipe() {
    // A recipe that can still be paid is kept, even when one of higher priority has become
    // payable.
    if (_recipe && !CheckRecipePrice(*_recipe)) Clear();
    if (!_recipe) {
        // By price alone: a recipe whose output has no room is chosen, but not started.
        for (const auto& [id, period] : _description.Recipes()) {
            if (!CheckRecipePrice(References::Instance().WorkbenchRecipes()[id])) continue;
            SetRecipe(id);
            _progress = 0;
            break;
        }
    }
    if (CheckStartWork()) StartWork();
}

void Workbench::SetRecipe(const std::string& id) {
    // An id missing from the description counts as period 0, which leaves _recipe null and the
    // saved id empty.
    _period = CountOf(_description.Recipes(), id, 0);
    _recipe = _period > 0 ? References::Instance().WorkbenchRecipes().Find(id) : nullptr;
    _recipeId = _recipe ? id : "";
}

void Workbench::Clear() {
    SetRecipe("");
    _progress = 0;
    StopWork();
}

void Workbench::StartWork() {
    _isWorking = true;
    CallStarted();
}

void Workbench::StopWork() {
    if (!_isWorking) return;
    _isWorking = false;
    CallStoped();
}

// Skipping

double Workbench::SkipPrice(int periods) const {
    // Prices the time still missing: 3 periods of 60 seconds with 15 done cost as much as 165
    // seconds.
    return _recipe->SkipTimer().Generate(std::max(0.0, static_cast<double>(periods) * _period - _progress));
}

void Workbench::SkipPeriods(IEntity* player, int periods) {
    IResource& currency = SkipCurrency(player, *_recipe);
    // Taken before the step resets the progress that lowers it.
    const double price = SkipPrice(periods);
    RunDetached([&] {
        currency.SetAmount(currency.Amount() - price);
        _progress = 0;
        for (int i = 0; i < periods; ++i) ProducePeriod();
    });
    // Only after the loop, since it may drop the recipe that ProducePeriod dereferences.
    UpdateRecipe();
}

int Workbench::SkipPriceAmount(const IEntity*) const {
    return CheckRecipe() ? TruncateToInt(SkipPrice(1)) : 0;
}

bool Workbench::CheckSkip(const IEntity* player) {
    Update();
    return CheckRecipe() && SkipCurrency(player, *_recipe).Amount() > SkipPrice(1);
}

void Workbench::Skip(IEntity* player) {
    Update();
    // The last period may have finished by itself since the caller's check.
    if (CheckRecipe()) SkipPeriods(player, 1);
}

int Workbench::SkipAllCount() const {
    // With 6 items at a price of 2 and room for 27 at a yield of 3, the result is min(3, 9) = 3.
    // Yields below 1 return early, as they would break the division.
    if (!_recipe || _recipe->RewardStack().second < 1) return 0;
    const auto stack = GetRecipeRewardStack();
    if (!stack || stack->GetAmount() < 1) return 0;
    return std::min(PayablePeriods(*_recipe),
                    _outputInventories->StackAmountFreeSpace(*stack) / stack->GetAmount());
}

int Workbench::SkipAllPriceAmount(const IEntity*) const {
    const int periods = SkipAllCount();
    return periods > 0 ? TruncateToInt(SkipPrice(periods)) : 0;
}

bool Workbench::CheckSkipAll(const IEntity* player) {
    Update();
    const int periods = SkipAllCount();
    return periods > 0 && SkipCurrency(player, *_recipe).Amount() >= SkipPrice(periods);
}

void Workbench::SkipAll(IEntity* player) {
    Update();
    if (const int periods = SkipAllCount(); periods > 0) SkipPeriods(player, periods);
}

}  // namespace game
