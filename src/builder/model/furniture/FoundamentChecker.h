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

class NoFoundamentChecker : public FoundamentChecker {
 public:
    using FoundamentChecker::FoundamentChecker;
    bool Check(const GradeableBuilding* foundament) const override { return foundament == nullptr; }
};

class MinFoundamentChecker : public FoundamentChecker {
 public:
    explicit MinFoundamentChecker(const NodePtr& node);
    /// The lowest grade has level 1.
    int MinimumLevelRequirement() const { return _minimumLevelRequirement; }
    bool Check(const GradeableBuilding* foundament) const override;

 private:
    int _minimumLevelRequirement;
};

class AnyFoundamentChecker : public FoundamentChecker {
 public:
    using FoundamentChecker::FoundamentChecker;
    bool Check(const GradeableBuilding*) const override { return true; }
};

}  // namespace game
