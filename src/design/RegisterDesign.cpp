#include "design/RegisterDesign.h"

#include "design/Factory.h"
#include "design/References.h"
#include "design/views/ContentViews.h"
#include "design/views/Texts.h"

namespace game {

void RegisterDesign(FactoryBuilder& factory) {
    factory.AddVariant<IText, SimpleText>("simple");
    factory.AddVariant<IText, RandomBotNameText>("random_bot_name");
}

void RegisterDesign(References& design) { design.ContentViews.BuildWith(CreateView); }

}  // namespace game
