#pragma once

#include "dialogs/craft/CraftViewModel.h"
#include "ui/ControllerBase.h"

namespace platform {
class LocalizedLabel;
class ScrollList;
}  // namespace platform

namespace game {

class GameManager;
class Player;
class ResearchItemController;

struct ResearchItemsContainer {
    Handle<ScrollList> Scroll;
    /// The entry views below the list, in hierarchy order.
    std::vector<Handle<ResearchItemController>> Items;
    std::vector<Handle<LocalizedLabel>> GroupTitles;
};

/// The scrolling grid of all recipes, sorted by their order. The template divides it into titled groups.
class ResearchItemsController final : public ControllerBase {
 public:
    void Read(Fields& fields) override;
    /// Selects the first recipe.
    void Init(GameManager& manager, CraftViewModel& viewModel);
    void Dispose() override;

    /// For what the entries do not observe, such as furniture that was destroyed in a chest.
    void Refresh();
    /// To the first recipe that has become new since the last time: most levels unlock some further down.
    void ScrollToNews();
    void SetScrollPosition(const RecipeDescription& recipe);

    game::ResearchItemsContainer ResearchItemsContainer;

 private:
    void MarkNewest(const Player& player);
    ResearchItemController* FindEntry(const RecipeDescription* recipe) const;
    void OnRecipeSelected(const RecipeChannel&, const RecipeDescription* const& old,
                          const RecipeDescription* const& recipe);
    void OnUpdateRequested(const RecipeChannel&, const RecipeDescription* const&,
                           const RecipeDescription* const& recipe);

    std::vector<const RecipeDescription*> _recipes;  // recipe i is shown by Items[i]
};

}  // namespace game
