#pragma once

#include "design/Description.h"
#include "rules/resources/Resource.h"

#include <cstdint>
#include <deque>

namespace game {

class IAmount;
class IEntity;
class IReward;

class ExperienceLevelDescription : public Description {
 public:
    ExperienceLevelDescription(const std::string& id, const NodePtr& node);
    ~ExperienceLevelDescription() override;

    /// The total experience that completes the level.
    int32_t ExperienceAmount() const { return _experienceAmount; }
    /// Awarded for completing it.
    const IReward& Reward() const { return *_reward; }

 private:
    int32_t _experienceAmount;
    std::unique_ptr<const IReward> _reward;
};

/// The player's experience and level. Writing experience does not change the level: the writer calls LevelUp
/// when the recounted level differs.
class ExperienceResource : public Resource {
 public:
    ExperienceResource(const std::string& id, const NodePtr& design, const NodePtr& save);
    ~ExperienceResource() override;

    double Amount() override { return _experience; }
    /// Capped at the start of the last level.
    void SetAmount(double value) override;

    const std::deque<ExperienceLevelDescription>& Levels() const { return _levels; }
    /// The multiplier for gained experience.
    const IAmount& Modifier() const { return *_modifier; }

    /// Zero-based; the UI shows one more.
    int CurrentLevelIndex() const { return _currentLevelIndex; }
    /// The level index for the current experience.
    int RecountLevelIndex() const;
    /// Awards the passed levels to the entity, lowest first.
    void LevelUp(IEntity& entity, int newIndex);

    /// With the old and the new level index.
    Event<ExperienceResource&, int, int> LevelChanged;

 private:
    std::deque<ExperienceLevelDescription> _levels;
    double _maxExperience;
    std::unique_ptr<const IAmount> _modifier;
    Saved<double> _experience;
    int _currentLevelIndex;
    int _awardedLevels;  // ahead of the index while LevelUp runs
};

}  // namespace game
