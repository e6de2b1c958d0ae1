#pragma once

#include "rules/IAmount.h"
#include "rules/Rule.h"

#include <memory>
#include <string>

namespace game {

/// Base of every kind. A kind reads its keys in its constructor and is immutable afterwards.
class Amount : public IAmount {
 public:
    explicit Amount(const NodePtr& node) : _type(RawNodeExtension::GetString(node, "type", "")) {}
    const std::string& Type() const override { return _type; }

 private:
    std::string _type;
};

/// An entry of "amounts", referenced by "external" amounts.
class AmountContainer : public Description {
 public:
    AmountContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _amount(BuildTypedDescription<IAmount>(node)) {}
    const IAmount& Amount() const { return *_amount; }

 private:
    std::unique_ptr<const IAmount> _amount;
};

}  // namespace game
