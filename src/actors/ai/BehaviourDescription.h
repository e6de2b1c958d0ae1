#pragma once

#include "design/Description.h"

namespace game {

/// The design data of a behaviour. It has no id: it stands inside an avatar, inside another behaviour or in a
/// `BehaviourContainer`, which gives it a name.
class IBehaviourDescription : public TypedDescription {
 public:
    using Creation = std::unique_ptr<IBehaviourDescription>(const NodePtr& node);
    explicit IBehaviourDescription(const NodePtr& node) : TypedDescription("", node) {}
};

/// Enough for a kind without settings, and the base of all others.
class BehaviourDescription : public IBehaviourDescription {
 public:
    using IBehaviourDescription::IBehaviourDescription;
};

/// A behaviour with a name, which many creatures may share.
class BehaviourContainer : public Description {
 public:
    BehaviourContainer(const std::string& id, const NodePtr& node)
        : Description(id, node), _behaviour(BuildTypedDescription<IBehaviourDescription>(node)) {}
    const IBehaviourDescription& Behaviour() const { return *_behaviour; }

 private:
    std::unique_ptr<const IBehaviourDescription> _behaviour;
};

}  // namespace game
