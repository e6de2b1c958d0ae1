#pragma once

#include "design/Description.h"

#include <memory>
#include <stdexcept>

namespace game {

class AmountContainer;
class PriceContainer;
class RequirementContainer;
class RewardContainer;

/// A table of the design data. This folder knows the classes of the tables by name only, so each one is built
/// by the folder that it belongs to.
template <class T>
class ReferenceTable {
 public:
    /// A table that is not built yet is an error: tables are built one after the other and may read only
    /// those before them.
    const Descriptions<T>& operator()() const {
        if (!_table) throw std::logic_error("the design data has no table of " + TypeName<T>() + " yet");
        return *_table;
    }
    void Set(Descriptions<T> table) { _table = std::make_shared<const Descriptions<T>>(std::move(table)); }

 private:
    std::shared_ptr<const Descriptions<T>> _table;
};

/// The design data of the game as its tables, built once and only read afterwards. Loading it anew makes a
/// new object, so hold on to descriptions only as long as the models that were made from them.
///
///     references.Requirements()["night"].Requirement().Check(player);
class References {
 public:
    ReferenceTable<AmountContainer> Amounts;
    ReferenceTable<PriceContainer> Prices;
    ReferenceTable<RewardContainer> Rewards;
    ReferenceTable<RequirementContainer> Requirements;
};

}  // namespace game
