#pragma once

#include "platform/ui/PointerEvents.h"
#include "shop/ui/ShopWidgets.h"
#include "shop/ui/rewards/RewardInfo.h"

#include <optional>

namespace game {

struct ShopPackDialogItemContainer {
    Handle<Image> Icon;
    Handle<Label> Count;
    Handle<GraphicStateControl> FrameControl;  ///< 0 plain, 1 framed
};

/// A cell that shows one reward, with a tooltip while it is pressed. Template: "shop/parts/RewardCell".
class ShopPackDialogItemController final : public ControllerBase, public PressHandler {
 public:
    using Cells = std::vector<Handle<ShopPackDialogItemController>>;

    /// Shows as many cells as there are entries.
    static void FillRow(const Cells& cells, GameManager& manager,
                        const std::vector<SingleRewardInfo>& entries, TooltipController* tooltip);
    /// The same in rows of four; empty cells complete the last row.
    static void FillGrid(const Cells& cells, GameManager& manager,
                         const std::vector<SingleRewardInfo>& entries, TooltipController* tooltip,
                         const std::vector<std::string>& framedIds);

    void Read(Fields& fields) override;
    void Init(GameManager& manager, const SingleRewardInfo& info, TooltipController* tooltip);
    void Init(GameManager& manager, const SingleRewardResultInfo& result, TooltipController* tooltip);
    void SetFramed(bool framed) { _container.FrameControl->SetState(framed); }
    /// Leaves an empty cell.
    void TurnOff();
    void Dispose() override { TurnOff(); }

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;

 private:
    ShopPackDialogItemContainer _container;
    std::optional<SingleRewardInfo> _info;
    Handle<TooltipController> _tooltip;
};

}  // namespace game
