/*
 * Shows one recipe in the list and keeps its look in step with discovery, list membership,
 * research and the full view requirement. Init binds the entry to a recipe and attaches the
 * watches, whose reactions go through UnlessSelected so that they don't disturb a selected entry.
 * SelectionClear rebuilds the normal look from the current state and so also catches up when the
 * selection moves on. A click only writes to the selection channel; the owning list answers by
 * calling SetSelected and SelectionClear.
 */
#include "dialogs/craft/ResearchItemController.h"

#include "app/ClickSound.h"
#include "app/GameManager.h"
#include "app/dialogs/DialogHelpers.h"
#include "design/References.h"
#include "inventory/progress/RecipeDescription.h"
#include "inventory/progress/Research.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/scene/Fields.h"
#include "platform/ui/elements/Button.h"
#include "platform/ui/elements/Image.h"
#include "platform/ui/elements/Label.h"
#include "platform/ui/elements/LocalizedLabel.h"
#include "rules/requirements/ResourceRequirements.h"
#include "ui/extensions/UiExtension.h"
#include "world/player/Player.h"

namespace game {
namespace {

// Opacity of the background and icon while the research requirement is unmet.
constexpr float LockedAlpha = 0.5f;

}  // namespace

void ResearchItemContainer::Read(Fields& fields) {
    fields.Need("background", Background);
    fields.Need("selector", Selector);
    fields.Need("icon", Icon);
    fields.Need("unknownIcon", UnknownIcon);
    fields.Need("unearned", UnearnedGo);
    fields.Need("newRecipe", NewRecipeGo);
    fields.Need("lockedRecipe", LockedRecipeGo);
    // The same field serves twice: as a label for colour and visibility, and as a localized label
    // for the term.
    fields.Need("nameLabel", NameLabel);
    fields.Need("nameLabel", NameLocalize);
    fields.Need("defaultTextColor", DefaultTextColor);
    fields.Need("lockedTextColor", LockedTextColor);
    fields.Need("button", Button);
}

void ResearchItemController::Init(GameManager& manager, const RecipeDescription& recipe,
                                  RecipeChannel& selection) {
    Player& player = *manager.Player();
    const RecipeViewDescription& view = manager.References().RecipesView()[recipe.Id()];
    _manager = &manager;
    _recipe = &recipe;
    _selection = &selection;
    _research = &player.Researches().ResearchDictionary()[view.Research()];
    _subscriptions.Add<&ResearchItemController::UnlessSelected<&ResearchItemController::SelectionClear>>(
        _research->OnClear, this);

    ShowSprite(manager, *ResearchItemContainer.Icon, view.StackViewDescription().Sprite());
    ResearchItemContainer.NameLocalize->SetTerm(view.StackViewDescription().Name());
    _subscriptions.Add<&ResearchItemController::OnClick>(ResearchItemContainer.Button->Clicked, this);

    _researchRequirement
        .Attach<&ResearchItemController::UnlessSelected<&ResearchItemController::OnResearchUnlocked>,
                &ResearchItemController::UnlessSelected<&ResearchItemController::OnResearchLocked>>(
            player, _research->Description().Requirement(), this);
    _listRequirement.Attach<&ResearchItemController::UnlessSelected<&ResearchItemController::SelectionClear>,
                            &ResearchItemController::UnlessSelected<&ResearchItemController::SelectionClear>>(
        player, view.Requirement(), this);
    _fullViewRequirement
        .Attach<&ResearchItemController::UnlessSelected<&ResearchItemController::OnFullViewCompleted>,
                &ResearchItemController::UnlessSelected<&ResearchItemController::OnFullViewIncompleted>>(
            player, view.FullViewRequirement(), this);

    // Reads the list watch, so it has to follow the Attach calls above.
    SelectionClear();
    // An undiscovered entry is hidden by SelectionClear, which has to run again on discovery to
    // show it. A research that is already discovered needs no such subscription.
    if (!_research->Discovered())
        _subscriptions.Add<&ResearchItemController::SelectionClear>(_research->OnDiscover, this);
    const bool isKnown = _fullViewRequirement.Check();
    SetKnown(isKnown);
    if (isKnown && !_researchRequirement.Check()) ResearchItemContainer.LockedRecipeGo->SetActive(true);
}

std::string_view ResearchItemController::Alias() const {
    // Empty until Init has run, which is the lasting state of surplus views that the list gives no
    // recipe.
    return _recipe ? std::string_view(_recipe->Id()) : std::string_view();
}

// The list also calls this on surplus views that never had an Init, so nothing here may rely on
// the recipe or the research.
void ResearchItemController::Dispose() {
    _subscriptions.Clear();
    _researchRequirement.Detach();
    _listRequirement.Detach();
    _fullViewRequirement.Detach();
}

// The badge and the flag end separately: SetSelected removes the badge, while TakeNews consumes
// the flag for scrolling.
void ResearchItemController::MarkNew() {
    ResearchItemContainer.NewRecipeGo->SetActive(true);
    _isNews = true;
}

int ResearchItemController::UnlockLevel() const {
    // The pointer form of the cast gives null for another kind of requirement, which becomes level
    // 0.
    const auto* level = dynamic_cast<const LevelRequirement*>(&_research->Description().Requirement());
    return level ? level->Level() : 0;
}

void ResearchItemController::SelectionClear() {
    Object()->SetActive(_research->Discovered() && _listRequirement.Check());
    // Three looks follow: dimmed while the requirement is unmet, full with the unearned mark once
    // it is met, and full without the mark once the research is bought.
    if (_research->Description().Requirement().Check(_manager->Player())) {
        SetResearched(_research->IsBought());
    } else {
        SetAvailable(false);
    }
}

// Leaves the icon's opacity alone, so a selected entry whose research is locked has a full
// background but still a dimmed icon.
void ResearchItemController::SetSelected() {
    const auto& parts = ResearchItemContainer;
    parts.Selector->SetEnabled(true);
    UiExtension::SetAlpha(*parts.Background, 1);
    parts.NameLabel->SetColor(parts.DefaultTextColor);
    parts.NameLabel->SetEnabled(true);
    parts.NewRecipeGo->SetActive(false);
}

void ResearchItemController::UpdateItem() {
    // Touches nothing but the mark, so it can refresh a selected entry without removing its
    // highlight.
    ResearchItemContainer.UnearnedGo->SetActive(!_research->IsBought());
}

void ResearchItemController::SetAvailable(bool available) {
    const auto& parts = ResearchItemContainer;
    // Every change of availability also removes the highlight, which is why the watch reactions
    // skip the selected entry.
    parts.Selector->SetEnabled(false);
    UiExtension::SetAlpha(*parts.Background, available ? 1 : LockedAlpha);
    UiExtension::SetAlpha(*parts.Icon, available ? 1 : LockedAlpha);
    parts.NameLabel->SetColor(available ? parts.DefaultTextColor : parts.LockedTextColor);
}

void ResearchItemController::SetResearched(bool researched) {
    // Available means that the requirement is met, not that the research is bought, so this holds
    // for both values of the argument.
    SetAvailable(true);
    ResearchItemContainer.LockedRecipeGo->SetActive(false);
    ResearchItemContainer.UnearnedGo->SetActive(!researched);
}

void ResearchItemController::SetKnown(bool known) {
    const auto& parts = ResearchItemContainer;
    parts.UnknownIcon->SetEnabled(!known);
    parts.NameLabel->SetEnabled(known);
    parts.Icon->SetEnabled(known);
    parts.Button->SetInteractable(known);
}

void ResearchItemController::OnClick() {
    PlayClickSound(*_manager);
    _selection->SetItem(_recipe);
}

void ResearchItemController::OnResearchUnlocked() {
    MarkNew();
    SetResearched(false);
}

void ResearchItemController::OnFullViewCompleted() {
    // The lock goes on first because SelectionClear takes it off again through SetResearched if
    // the research requirement is already met. In the reverse order it would stay on.
    ResearchItemContainer.LockedRecipeGo->SetActive(true);
    SetKnown(true);
    SelectionClear();
}

/// On purpose it does not become unknown again: the player has seen the recipe.
void ResearchItemController::OnFullViewIncompleted() {
    SetKnown(true);
    SetAvailable(false);
}

}  // namespace game
