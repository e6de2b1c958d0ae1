#pragma once

#include "rules/randoms/RandomModel.h"

namespace game {

/// Declares one of the player's random generators and its kind.
class RandomModelsDescription : public TypedDescription {
 public:
    using TypedDescription::TypedDescription;
};

/// The player's random generators: the property "randoms".
class RandomModels : public IModel, public ILiveModel, protected Table<RandomModel> {
 public:
    RandomModels(const Descriptions<RandomModelsDescription>& descriptions, const NodePtr& save);

    /// Throws for an unknown id.
    using Table::operator[];
    using Table::Contains;
    using Table::Size;

    /// {id: seed}
    const LiveNode& Node() const override { return _node; }

    /// A generator advanced its seed; the mirror holds it already.
    Event<> Changed;

 private:
    void OnRandomChanged(RandomModel& random);

    LiveNode _node;
};

}  // namespace game
