/*
 * Keeps the total experience and the level derived from it, and awards the rewards of completed
 * levels. A write changes only the experience; the caller then passes the recounted index to
 * LevelUp. The level is not saved but recounted on load, and the levels below it count as already
 * awarded.
 */
#include "rules/resources/ExperienceResource.h"

#include "rules/IAmount.h"
#include "rules/IReward.h"
#include "rules/Rule.h"

#include <algorithm>

namespace game {
namespace {

// A level without a reward gets one of type "empty", so Reward() has an object to return for each
// level.
std::unique_ptr<const IReward> BuildReward(const NodePtr& level) {
    return AtPlace("reward", [&] {
        const NodePtr reward = RawNodeExtension::TryGetNode(level, "reward");
        const std::string type = RawNodeExtension::GetString(reward, "type", "empty");
        return FactoryManager::Factory().Build<IReward>(type, reward);
    });
}

std::deque<ExperienceLevelDescription> BuildLevels(const NodePtr& design) {
    std::deque<ExperienceLevelDescription> levels;
    for (const NodePtr& node : RawNodeExtension::GetNodeList(design, "levels")) {
        const std::string id = std::to_string(levels.size());
        AtPlace("levels[" + id + "]", [&] { levels.emplace_back(id, node); });
    }
    // The experience cap is read from the last level but one.
    if (levels.size() < 2) throw JsonError("\"levels\" needs at least two of them");
    return levels;
}

}  // namespace

ExperienceLevelDescription::ExperienceLevelDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _experienceAmount(RawNodeExtension::GetInt(node, "experience", 0)),
      _reward(BuildReward(node)) {}
ExperienceLevelDescription::~ExperienceLevelDescription() = default;

// The order of the members matters: the cap needs the levels, and the recount needs both levels
// and experience. With thresholds 100, 300 and 600 the cap is 300, so a saved 5000 loads as 300.
ExperienceResource::ExperienceResource(const std::string& id, const NodePtr& design, const NodePtr& save)
    : Resource(id, design),
      _levels(BuildLevels(design)),
      _maxExperience(_levels[_levels.size() - 2].ExperienceAmount()),
      _modifier(BuildRule<IAmount>(design, "modifier")),
      // Clamped: the save may come from a longer level table.
      _experience(Node(), "experience",
                  std::min(RawNodeExtension::GetDouble(save, "experience", 0), _maxExperience)),
      _currentLevelIndex(RecountLevelIndex()),
      _awardedLevels(_currentLevelIndex) {}
ExperienceResource::~ExperienceResource() = default;

void ExperienceResource::SetAmount(double value) {
    const double old = _experience;
    _experience = std::min(value, _maxExperience);
    if (_experience != old) CallAmountChanged(old, _experience);
}

// Finds the first level whose threshold is above the experience. With thresholds 100, 300 and 600,
// 99 gives 0 and 100 gives 1. The result is -1 if no threshold is above it.
int ExperienceResource::RecountLevelIndex() const {
    const auto level = std::ranges::find_if(
        _levels, [&](const ExperienceLevelDescription& it) { return _experience < it.ExperienceAmount(); });
    return level == _levels.end() ? -1 : static_cast<int>(level - _levels.begin());
}

void ExperienceResource::LevelUp(IEntity& entity, int newIndex) {
    const int old = _currentLevelIndex;
    while (_awardedLevels < newIndex) {
        // Counted before its reward is given, which may be experience and so re-enter for the next levels.
        const int level = _awardedLevels++;
        try {
            _levels.at(level).Reward().Award(&entity);
        } catch (...) {
            // If a nested call has moved the count further, it stays, or the levels that call
            // awarded would be awarded again.
            if (_awardedLevels == level + 1) _awardedLevels = level;  // the next gain tries it again
            throw;
        }
    }
    if (_currentLevelIndex != old) return;  // a nested call has raised the events
    // Both are set before the events, so handlers already read the new level.
    _awardedLevels = _currentLevelIndex = newIndex;
    LevelChanged.Raise(*this, old, newIndex);
    CallChanged();
}

}  // namespace game
