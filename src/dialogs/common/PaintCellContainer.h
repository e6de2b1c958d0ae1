#pragma once

#include "design/views/ChestPaintViews.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game {

class GameManager;

/// One paint that a chest colour or a vehicle pattern costs: its icon, and carried against needed.
class PaintCellContainer final : public Component {
 public:
    static constexpr std::string_view CountStr1 = "<color=#e02f1d>{0}</color>/{1}";  ///< not enough
    static constexpr std::string_view CountStr2 = "{0}/{1}";

    void Read(Fields& fields) override;
    void SetCount(int count, int max);

    /// Fills the cells below `list` with the paints and what the player carries of them; hides the rest.
    static void ShowPaints(const GameManager& manager, const SceneObject& list, const PaintList& paints);

 private:
    Handle<Image> Icon;
    Handle<Label> CountLabel;
};

}  // namespace game
