#pragma once

#include "design/Description.h"
#include "rules/IPrice.h"

#include <utility>
#include <vector>

namespace game {

/// One upgrade step of a foundation or wall: an entry of "builder_grades".
class GradeDescription : public Description {
 public:
    GradeDescription(const std::string& id, const NodePtr& node);

    int Health() const { return _health; }
    /// For walls: the level (grade index + 1) that a foundation on either side must have.
    int FoundationLevelRequirement() const { return _foundationLevelRequirement; }
    /// Of building the first grade, or of upgrading to a later one.
    const IPrice& Price() const { return *_price; }
    /// Only displayed: no operation pays it.
    const IPrice& RepairPrice() const { return *_repairPrice; }
    /// The tools that can break it in a siege, each with its wear per strike.
    const std::vector<std::pair<std::string, int>>& DestructTools() const { return _destructTools; }

 private:
    int _health;
    int _foundationLevelRequirement;
    std::unique_ptr<const IPrice> _price;
    std::unique_ptr<const IPrice> _repairPrice;
    std::vector<std::pair<std::string, int>> _destructTools;
};

/// A kind of foundation or wall: an entry of "builder_foundaments" or "builder_walls".
class IGradeableBuildingDescription : public Description {
 public:
    using Description::Description;
    /// Lowest first.
    virtual const std::vector<const GradeDescription*>& Grades() const = 0;
    /// An index outside the list throws std::out_of_range.
    const GradeDescription& GradeAt(int index) const;
};

class GradeableBuildingDescription : public IGradeableBuildingDescription {
 public:
    GradeableBuildingDescription(const std::string& id, const NodePtr& node);
    const std::vector<const GradeDescription*>& Grades() const override { return _grades; }

 private:
    std::vector<const GradeDescription*> _grades;
};

}  // namespace game
