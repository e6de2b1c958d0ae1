#include "app/RegisterApp.h"

#include "app/AudioViews.h"
#include "app/DayNightTimeManager.h"
#include "app/GameManager.h"
#include "app/ModalDialogsManager.h"
#include "app/SoundManager.h"
#include "app/network/RequestManager.h"
#include "design/References.h"
#include "platform/scene/Template.h"

namespace game {

void RegisterApp(ComponentTypes& types) {
    types.Add<DayNightTimeManager>("DayNightTimeManager");
    types.Add<GameManager>("GameManager");
    types.Add<ModalDialogsManager>("ModalDialogsManager");
    types.Add<RequestManager>("RequestManager");
    types.Add<SoundManager>("SoundManager");
}

void RegisterApp(References& design) { design.AudioViews.BuildWith(CreateView); }

}  // namespace game
