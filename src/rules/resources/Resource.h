#pragma once

#include "design/Saved.h"
#include "rules/IResource.h"

namespace game {

/// Base of every kind. A kind reads its settings from its design node and its state from its save node, and
/// mirrors that state in a live node of its own.
class Resource : public IResource {
 public:
    Resource(const std::string& id, const NodePtr& design);

    const std::string& Id() const override { return _id; }
    const std::string& Type() const override { return _type; }
    const LiveNode& Node() const override { return _node; }

 protected:
    void CallAmountChanged(double old, double value);
    void CallChanged() { Changed.Raise(*this); }
    /// The server clock.
    static double Now();

 private:
    std::string _id;
    std::string _type;
    LiveNode _node{2};
};

}  // namespace game
