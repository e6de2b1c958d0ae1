#pragma once

#include "dialogs/craft/CraftViewModel.h"
#include "dialogs/craft/RuleWatch.h"
#include "platform/ui/VisibleObjects.h"
#include "ui/ControllerBase.h"

#include <utility>

namespace platform {
class Button;
class Image;
class Label;
class LocalizedLabel;
}  // namespace platform

namespace game {

class GameManager;
class Research;

struct ResearchItemContainer {
    void Read(Fields& fields);

    Handle<Image> Background, Selector, Icon, UnknownIcon;
    Handle<SceneObject> UnearnedGo, NewRecipeGo, LockedRecipeGo;
    Handle<Label> NameLabel;
    Handle<LocalizedLabel> NameLocalize;
    Color DefaultTextColor, LockedTextColor;
    Handle<platform::Button> Button;
};

/// One entry of the recipe list. It follows the player's progress, except while it is selected.
class ResearchItemController final : public ControllerBase, public Aliased {
 public:
    void Read(Fields& fields) override { ResearchItemContainer.Read(fields); }
    void Init(GameManager& manager, const RecipeDescription& recipe, RecipeChannel& selection);
    void Dispose() override;

    /// Shows it if it is listed, with the look that fits the state of the research.
    void SelectionClear();
    void SetSelected();
    /// Marks the recipe as new until it is selected.
    void MarkNew();
    /// True once after `MarkNew`.
    bool TakeNews() { return std::exchange(_isNews, false); }
    /// The level that unlocks it; 0 for a recipe that waits for something else.
    int UnlockLevel() const;
    /// Refreshes the "not researched" mark.
    void UpdateItem();
    /// The id of its recipe.
    std::string_view Alias() const override;

    game::ResearchItemContainer ResearchItemContainer;

 private:
    void SetAvailable(bool available);
    void SetResearched(bool researched);
    void SetKnown(bool known);

    void OnClick();
    void OnResearchUnlocked();
    void OnResearchLocked() { SetAvailable(false); }
    void OnFullViewCompleted();
    void OnFullViewIncompleted();
    template <void (ResearchItemController::*Reaction)()>
    void UnlessSelected() {
        if (_selection->Item() != _recipe) (this->*Reaction)();
    }

    GameManager* _manager = nullptr;
    RecipeChannel* _selection = nullptr;
    const RecipeDescription* _recipe = nullptr;
    Research* _research = nullptr;
    bool _isNews = false;
    RequirementWatch _researchRequirement, _listRequirement, _fullViewRequirement;
};

}  // namespace game
