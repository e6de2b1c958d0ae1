#pragma once

#include "design/Namespace.h"
#include "platform/base/Selection.h"

#include <string>

namespace game {

class RecipeDescription;

using RecipeChannel = Selection<const RecipeDescription*>;

/// The channels between the recipe list, the description panel and the craft dialog that owns all three.
struct CraftViewModel {
    RecipeChannel RecipeSelection;
    /// A recipe whose entry has to refresh its "not researched" mark.
    RecipeChannel UpdateSelection;
    /// A message for the dialog's fading label.
    Selection<std::string> Notify;
    /// The recipe has just been crafted.
    Event<const RecipeDescription&> AnimateSelection;
};

}  // namespace game
