/*
 * Assigns the sorted recipes to the entry views found below this object and moves the highlight as
 * the selection changes. Recipe and view share an index, and the lookups, scrolling and refreshing
 * all rest on that pairing. Init sets up the entries before it selects the first recipe, since
 * setting one up clears its highlight. Entries collect their own news, and ScrollToNews later
 * consumes it to bring the first visible new recipe into view.
 */
#include "dialogs/craft/ResearchItemsController.h"

#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "dialogs/common/Repeater.h"
#include "dialogs/craft/ResearchItemController.h"
#include "inventory/progress/RecipeDescription.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "platform/ui/elements/ScrollList.h"
#include "rules/resources/ExperienceResource.h"
#include "rules/resources/ResourceCollection.h"
#include "world/player/Player.h"

#include <algorithm>
#include <span>

namespace game {

void ResearchItemsController::Read(Fields& fields) {
    fields.Need("scroll", ResearchItemsContainer.Scroll);
    fields.Need("groupTitles", ResearchItemsContainer.GroupTitles);
}

void ResearchItemsController::Init(GameManager& manager, CraftViewModel& viewModel) {
    _subscriptions.Add<&ResearchItemsController::OnRecipeSelected>(viewModel.RecipeSelection.Selected, this);
    _subscriptions.Add<&ResearchItemsController::OnUpdateRequested>(viewModel.UpdateSelection.Selected, this);

    const References& design = manager.References();
    for (const auto& [id, recipe] : design.Recipes()) _recipes.push_back(recipe.get());
    // Stable, so recipes with an equal order keep the sequence in which the design data lists
    // them.
    std::ranges::stable_sort(_recipes, {}, [&](const RecipeDescription* recipe) {
        return design.RecipesView()[recipe->Id()].Order();
    });

    auto& items = ResearchItemsContainer.Items;
    items = ViewsBelow<ResearchItemController>(*Object());
    // Later loops index the views by recipe, so there must not be more recipes than views. The cut
    // comes after the sort and therefore drops the recipes with the highest order.
    _recipes.resize(ClampToViews(_recipes.size(), items.size(), "recipes"));
    for (size_t i = 0; i < items.size(); ++i) {
        if (i < _recipes.size()) {
            items[i]->Init(manager, *_recipes[i], viewModel.RecipeSelection);
        } else {
            // Surplus views are hidden and get no Init, so they have no recipe or research.
            items[i]->Object()->SetActive(false);
        }
    }
    if (!_recipes.empty()) viewModel.RecipeSelection.SetItem(_recipes.front());

    if (manager.Player()->Resources()["research_points"].Amount() > 0) MarkNewest(*manager.Player());

    int group = 0;
    for (const auto& title : ResearchItemsContainer.GroupTitles)
        title->SetTerm("ui_craft_items_group_title_" + std::to_string(++group));
}

/// The level was reached in another scene, whose list had the marks. The craft button still wears its badge.
void ResearchItemsController::MarkNewest(const Player& player) {
    const int level = player.Resources().Get<ExperienceResource>("experience").CurrentLevelIndex() + 1;
    // Limited to the entries that have a recipe, because UnlockLevel reads the research that Init
    // stores.
    const std::span items(ResearchItemsContainer.Items.data(), _recipes.size());
    int newest = 0;
    for (const auto& item : items) {
        // Finds the highest unlock level the player has reached. At level 7 with unlock levels 3,
        // 5, 5 and 9, newest becomes 5, and the second loop marks both entries of level 5.
        if (item->UnlockLevel() <= level) newest = std::max(newest, item->UnlockLevel());
    }
    for (const auto& item : items) {
        if (item->UnlockLevel() == newest) item->MarkNew();
    }
}

void ResearchItemsController::Dispose() {
    _subscriptions.Clear();
    for (const auto& item : ResearchItemsContainer.Items) item->Dispose();
}

void ResearchItemsController::Refresh() {
    for (size_t i = 0; i < _recipes.size(); ++i) ResearchItemsContainer.Items[i]->SelectionClear();
}

void ResearchItemsController::ScrollToNews() {
    const RecipeDescription* first = nullptr;
    for (size_t i = 0; i < _recipes.size(); ++i) {
        ResearchItemController& item = *ResearchItemsContainer.Items[i];
        // TakeNews has to stand first in the condition: it clears the flag of every entry,
        // including hidden ones and those after the first match. Otherwise old news would cause a
        // scroll later.
        if (item.TakeNews() && !first && item.Object()->IsActive()) first = _recipes[i];
    }
    if (first) SetScrollPosition(*first);
}

void ResearchItemsController::SetScrollPosition(const RecipeDescription& recipe) {
    constexpr int Columns = 5;
    int visible = 0, index = 0;
    for (size_t i = 0; i < _recipes.size(); ++i) {
        // Hidden entries are left out, so the index is the position among the visible ones. A
        // recipe that is hidden or not in the list keeps index 0 and scrolls to the top.
        if (!ResearchItemsContainer.Items[i]->Object()->IsActive()) continue;
        if (_recipes[i] == &recipe) index = visible;
        ++visible;
    }
    const int row = index / Columns, lastRow = (visible - 1) / Columns;
    // The position runs from 1 at the top to 0 at the bottom. With 23 visible entries and index
    // 12, row is 2 and lastRow is 4, which gives 0.5. A single row, or no visible entry at all,
    // gives 1 and avoids a division by zero.
    ResearchItemsContainer.Scroll->SetNormalizedPosition(
        {0, lastRow > 0 ? 1 - float(row) / float(lastRow) : 1});
}

ResearchItemController* ResearchItemsController::FindEntry(const RecipeDescription* recipe) const {
    const auto it = std::ranges::find(_recipes, recipe);
    // Null covers both an empty former selection and a recipe that was cut for lack of views.
    return it == _recipes.end() ? nullptr : ResearchItemsContainer.Items[it - _recipes.begin()].Get();
}

void ResearchItemsController::OnRecipeSelected(const RecipeChannel&, const RecipeDescription* const& old,
                                               const RecipeDescription* const& recipe) {
    // The old entry is cleared first, so selecting the same recipe again still ends with its
    // highlight on.
    if (ResearchItemController* entry = FindEntry(old)) entry->SelectionClear();
    if (ResearchItemController* entry = FindEntry(recipe)) entry->SetSelected();
}

void ResearchItemsController::OnUpdateRequested(const RecipeChannel&, const RecipeDescription* const&,
                                                const RecipeDescription* const& recipe) {
    if (ResearchItemController* entry = FindEntry(recipe)) entry->UpdateItem();
}

}  // namespace game
