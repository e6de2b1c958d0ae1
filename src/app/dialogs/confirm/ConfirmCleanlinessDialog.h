#pragma once

#include "app/dialogs/notices/YesNowNotifyDialog.h"

namespace platform {
class Image;
}

namespace game {

class ActionDescription;
class CharacterModel;

/// Asks before an action that costs an item, such as a flask of water for a wash.
class ConfirmCleanlinessDialog : public YesNowNotifyDialog {
 public:
    static constexpr std::string_view NotEnoughStr = "<color=#c83223>{0}</color>/{1}";
    static constexpr std::string_view EnoughStr = "<color=#FFFFFF>{0}</color>/{1}";

    void Read(Fields& fields) override;
    /// Shows owned against needed, and allows confirming only with enough. Throws unless the action's price
    /// is one of items.
    virtual void SetAmount(const CharacterModel& character, const ActionDescription& actionDescription,
                           const std::string& stackId);
    void ShowConfirmButton(bool show);

 private:
    Handle<Label> ProgressText;
};

/// The same question, with the item's icon and with texts from the content view of the action's id.
class SupplyTerminalDialog final : public ConfirmCleanlinessDialog {
 public:
    void Read(Fields& fields) override;
    void SetAmount(const CharacterModel& character, const ActionDescription& actionDescription,
                   const std::string& stackId) override;

 private:
    Handle<Image> ResourseIcon;  // resource icon
    Handle<Label> Title, Text1, Text2;
};

}  // namespace game
