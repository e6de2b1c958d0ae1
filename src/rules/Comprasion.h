#pragma once

#include "design/Model.h"

#include <memory>
#include <string>

namespace game {

/// A stateless comparison of two numbers, built from design data.
class IComprasion : public ITyped {
 public:
    using Creation = std::unique_ptr<IComprasion>(const NodePtr& node);

    virtual bool Check(double first, double second) const = 0;
};

class Comprasion : public IComprasion {
 public:
    explicit Comprasion(const NodePtr& node);
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

}  // namespace game
