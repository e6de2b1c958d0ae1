/*
 * Turns design data into grades and into the ordered grade lists of foundations and walls. A
 * foundation or wall does not hold its grades itself: it names them by id and keeps pointers to
 * the entries in References. GradeAt is the checked way into that list.
 */
#include "builder/model/GradeDescription.h"

#include "design/References.h"
#include "rules/Rule.h"

#include <algorithm>

namespace game {

GradeDescription::GradeDescription(const std::string& id, const NodePtr& node)
    : Description(id, node),
      _health(Raw::GetInt(node, "health", 0)),
      _foundationLevelRequirement(Raw::GetInt(node, "foundation_level_requirement", 0)),
      _price(BuildRule<IPrice>(node, "price")),
      _repairPrice(BuildRule<IPrice>(node, "repair_price")) {
    for (const JsonValue& entry : Raw::GetObjectList(node, "destruct_tools")) {
        // Each entry is a pair: ["axe", 2] is stored as the tool "axe" with a wear of 2.
        const ListPtr pair = entry.AsList();
        const std::string tool = Raw::GetString(pair, 0, "");
        if (std::ranges::any_of(_destructTools, [&](const auto& it) { return it.first == tool; })) {
            throw std::invalid_argument("\"destruct_tools\" lists \"" + tool + "\" twice");
        }
        _destructTools.emplace_back(tool, Raw::GetInt(pair, 1, 0));
    }
}

const GradeDescription& IGradeableBuildingDescription::GradeAt(int index) const {
    // With three grades, 0 to 2 pass, while -1 and 3 throw.
    if (index >= 0 && index < std::ssize(Grades())) return *Grades()[index];
    throw std::out_of_range("\"" + Id() + "\" has no grade " + std::to_string(index));
}

GradeableBuildingDescription::GradeableBuildingDescription(const std::string& id, const NodePtr& node)
    : IGradeableBuildingDescription(id, node) {
    for (const std::string& grade : Raw::GetIdList(node, "grades", "builder_grades")) {
        // Only the address is kept, so the grade entries must exist before this description is
        // built and must outlive it.
        _grades.push_back(&References::Instance().Grades()[grade]);
    }
}

}  // namespace game
