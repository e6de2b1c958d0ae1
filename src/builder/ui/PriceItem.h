#pragma once

#include "design/Namespace.h"
#include "platform/base/Vector.h"
#include "platform/scene/Component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game {

class GameManager;
class GradeDescription;

/// One entry of a grade's price: the item's icon and the amount.
class PriceItem final : public Component {
 public:
    void Read(Fields& fields) override;
    /// The amount is white when the player carries that much. Hides itself when the price has no such entry.
    void Show(const GameManager& manager, const GradeDescription& grade, size_t index, Color missingColor);
    SceneObject* CostPanel() const { return Object(); }

 private:
    // The resource's icon and amount.
    Handle<Image> ResourseIcon;
    Handle<Label> ResourseAmount;
};

}  // namespace game
