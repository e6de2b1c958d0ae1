#pragma once

#include "design/Model.h"

#include <memory>

namespace game {

class GradeableBuilding;

/// The foundation that a furniture piece needs under each of its cells.
class IFoundamentChecker : public ITyped {
 public:
    using Creation = std::unique_ptr<IFoundamentChecker>(const NodePtr& node);
    /// `foundament` is null on bare ground.
    virtual bool Check(const GradeableBuilding* foundament) const = 0;
};

class FoundamentChecker : public IFoundamentChecker {
 public:
    explicit FoundamentChecker(const NodePtr& node);
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

}  // namespace game
