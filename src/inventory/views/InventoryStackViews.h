#pragma once

#include "design/Table.h"

#include <string>
#include <vector>

namespace game {

/// How an item looks, reads and sounds, under its id. Texts are localisation terms.
class InventoryStackView {
 public:
    InventoryStackView(std::string id, const NodePtr& node);

    const std::string& Id() const { return _id; }
    const std::string& Sprite() const { return _sprite; }
    const std::string& Name() const { return _name; }
    /// The first line of the tooltip.
    const std::string& Description() const { return _description; }
    const std::string& FullDescription() const { return _fullDescription; }
    /// The notice when it is used up as a weapon; empty for the common one.
    const std::string& BrokenNotify() const { return _brokenNotify; }
    /// The body-part variant that its wearer shows.
    int Bodypart() const { return _bodypart; }
    /// It can be placed in the builder.
    bool IsBuilderItem() const { return _isBuilderItem; }

    /// The button that the inventory screen offers: "use", "build" or "equip"; empty for none.
    const std::string& UseBehaviour() const { return _useBehaviour; }
    const std::string& UseBehaviourButtonText() const { return _useBehaviourButtonText; }
    const std::string& SoundUse() const { return _soundUse; }
    const std::vector<std::string>& SoundCraftComplete() const { return _soundCraftComplete; }

    /// The further lines of the tooltip, as keys of its formatters.
    const std::vector<std::string>& TooltipTypes() const { return _tooltipTypes; }

 private:
    std::string _id;
    std::string _sprite;
    std::string _name, _description, _fullDescription, _brokenNotify;
    int _bodypart;
    bool _isBuilderItem;
    std::string _useBehaviour, _useBehaviourButtonText;
    std::string _soundUse;
    std::vector<std::string> _soundCraftComplete;
    std::vector<std::string> _tooltipTypes;
};

class InventoryStackViews : public Table<const InventoryStackView> {
 public:
    explicit InventoryStackViews(const NodePtr& node);
};

}  // namespace game
