#pragma once

#include "design/Namespace.h"

#include <memory>
#include <string>

namespace game {

class IPrice;

/// The icon and the number of a price tag.
class IPriceInfo {
 public:
    using Creation = std::unique_ptr<IPriceInfo>(const IPrice& price);

    /// Throws for a kind of price that the shop cannot show.
    static std::unique_ptr<IPriceInfo> Build(const IPrice& price);
    virtual ~IPriceInfo() = default;

    /// Empty for none.
    virtual std::string SpriteId() const = 0;
    virtual double Amount() const = 0;
};

}  // namespace game
