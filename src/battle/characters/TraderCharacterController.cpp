/*
 * Drives the trader's temper from two hit events: hits on the trader, and hits on the player. The
 * aggression level lives in the model and is only read or reset here, while the hit counter lives
 * in this object. CheckUse and AttackTag both derive from the level, so trade closes and the tag
 * turns hostile at the same moment.
 */
#include "battle/characters/TraderCharacterController.h"

#include "actors/CharacterModel.h"
#include "actors/CharacterModelView.h"
#include "actors/avatars/AvatarViewDescription.h"
#include "app/GameManager.h"
#include "battle/BattleController.h"
#include "battle/animation/CharacterGenerationController.h"
#include "battle/characters/BotCharacterController.h"
#include "inventory/trade/PlayerTraderModel.h"
#include "world/player/Player.h"

namespace game {

namespace {
// Aggression levels.
constexpr int LastWarning = 3, Hostile = 4;
// Added for each hit on a hostile trader, so two such hits cost the player six.
constexpr int RevengeHits = 3;
}  // namespace

void TraderCharacterController::OnInit() {
    UpdateBodyparts();
    _subscriptions.Add<&TraderCharacterController::OnHit>(Model().OnHit, this);
    _subscriptions.Add<&TraderCharacterController::OnHitPlayer>(_battleController->Character().OnHit, this);
    InitAggression();
}

void TraderCharacterController::UpdateBodyparts() {
    std::vector<int> parts;
    for (const std::string_view tag : BodypartTags) parts.push_back(ModelView().GetBodypartId(tag));
    _battleController->CharacterGeneration()->GenerateBody({CharacterContainer->MeshRenderer.Get()}, parts,
                                                           true, true);
}

void TraderCharacterController::InitAggression() {
    const int level = Model().AggressionLevel();
    // Levels 0 to 2 are forgiven entirely, 3 to 5 become the last warning, and higher ones stay as
    // they are.
    if (level < LastWarning) {
        Model().SetAggressionLevel(0);
    } else if (level <= Hostile + 1) {
        ResetAgression();
    }
}

void TraderCharacterController::ResetAgression() { Model().SetAggressionLevel(LastWarning); }

void TraderCharacterController::OnHit() {
    const int level = Model().AggressionLevel();
    if (level == Hostile) _hitCounter += RevengeHits;
    const std::vector<std::string>& phrases = AvatarView().Phrases();
    // Level 1 takes the first phrase and level 4 the fourth. A list that is too short for the
    // level leaves the trader silent instead of being read past its end.
    if (level < 1 || level > Hostile || level > std::ssize(phrases)) return;
    OnTalk(phrases[static_cast<size_t>(level - 1)], level == 1 ? NotifyHudType::Neutral : NotifyHudType::Bad);
}

void TraderCharacterController::OnHitPlayer() {
    // The counter moves only while hostile: from 3 it goes to 2, 1 and 0, and the third hit
    // restores level 3.
    if (Model().AggressionLevel() == Hostile && --_hitCounter <= 0) ResetAgression();
}

bool TraderCharacterController::CheckUse() const {
    return !IsDead() && _manager->Player()->PlayerTraderModel().CheckRecipes() &&
           Model().AggressionLevel() < Hostile;
}

const std::string& TraderCharacterController::AttackTag() const {
    // Static because the method returns a reference, which must outlive the call.
    static const std::string Enemy = "enemy";
    return Model().AggressionLevel() < Hostile ? AvatarView().AttackControllerTag() : Enemy;
}

}  // namespace game
