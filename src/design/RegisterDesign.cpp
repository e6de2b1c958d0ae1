#include "design/RegisterDesign.h"

#include "design/Factory.h"
#include "design/References.h"
#include "design/views/ChestPaintViews.h"
#include "design/views/ContentViews.h"
#include "design/views/Texts.h"

namespace game {

// Each is defined at the end of the file that holds its classes.
void RegisterTexts(FactoryBuilder& factory);

namespace {

/// The screens read these only when they open, so the check reads them in their place.
void TryParams(const std::string& id, const NodePtr& view) {
    const NodePtr params = Raw::TryGetNode(view, "params");
    if (id == "chest_colors") {
        const ChestPaintViews colors(params);
    } else if (id == "sale_rewards") {
        Raw::GetIdList(params, "action_rewards", "actions");
    } else if (id == "reset_energy_dialog") {
        for (const char* key : {"ads_reward", "ads_max_amount"}) Raw::GetInt(params, key, 0);
    } else if (id.starts_with("emotion_")) {
        Raw::GetInt(params, "emotion_index", 0);
        Raw::GetFloat(params, "time", 0);
    } else {  // the view of an action
        for (const char* key : {"title", "description_1", "description_2"}) Raw::GetTerm(params, key);
    }
}

}  // namespace

void RegisterDesign(FactoryBuilder& factory) { RegisterTexts(factory); }

void RegisterDesign(References& design) {
    design.ContentViews.BuildWith(CreateView);
    design.TryWith("content_view", TryParams);
}

}  // namespace game
