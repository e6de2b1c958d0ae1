/*
 * Produces the tooltip lines for items, with one formatter per type key. The weapon formatter
 * reads only the design, while the armour and speed formatters compare the player's current stats
 * with those the item would give. That comparison goes through EquipPreview, which needs a current
 * player with a character. The numbers are then put into a translated text.
 */
#include "actors/views/TextFormatters.h"

#include "actors/equip/EquipBehaviours.h"
#include "actors/weapons/WeaponDescription.h"
#include "design/Factory.h"
#include "design/GameContext.h"
#include "design/References.h"
#include "inventory/IInventoryStack.h"
#include "inventory/items/ItemDescription.h"
#include "inventory/views/InventoryStackViews.h"
#include "platform/base/Math.h"
#include "platform/base/text/FillText.h"
#include "platform/services/Localisation.h"
#include "rules/Rule.h"
#include "rules/resources/ResourceCollection.h"

#include <cmath>

namespace game {
namespace {

// Translates first and fills afterwards, so the placeholders are those of the translated text.
template <class... Values>
std::string FillTerm(std::string_view term, const Values&... values) {
    return FillText(Localisation::Instance().Translate(term), values...);
}

/// The player's character as it is, and as it would be with the item equipped.
class EquipPreview {
 public:
    // The initialisers depend on the order of the members: _character must be bound before the
    // stats are taken from it and the changes are computed for it. _stats refers to the live
    // collection, while _changed holds the result from construction, so a preview should be
    // short-lived.
    explicit EquipPreview(const IInventoryStack& stack)
        : _character(PartOf<IEntity>(GameContext::Current().Player(), "character")),
          _stats(PartOf<ResourceCollection>(&_character, "stats")),
          _changed(BehaviourOf(stack).GetStats(&_character)) {}

    bool Changes(std::string_view stat) const { return _changed.contains(stat); }
    double Before(std::string_view stat) const { return _stats[stat].Amount(); }
    // A stat that the item leaves alone keeps its current amount, so the difference between After
    // and Before is 0 for it.
    double After(std::string_view stat) const {
        const auto changed = _changed.find(stat);
        return changed == _changed.end() ? Before(stat) : changed->second;
    }

 private:
    // Static, because it runs while the members are still being initialised. An item with another
    // kind of equip behaviour has no stats to compare, and ends in an exception instead of an
    // empty line.
    static const StatesEquipBehaviour& BehaviourOf(const IInventoryStack& stack) {
        const auto& item = GameContext::Current().Design().Items().Get<EquipItemDescription>(stack.Id());
        const auto* behaviour = dynamic_cast<const StatesEquipBehaviour*>(&item.EquipBehaviour());
        if (behaviour) return *behaviour;
        throw std::invalid_argument("\"" + stack.Id() + "\" changes no stats for a tooltip to show");
    }

    IEntity& _character;
    ResourceCollection& _stats;
    // The transparent comparator lets a string_view be looked up without building a string.
    std::map<std::string, float, std::less<>> _changed;
};

/// Truncates with a tolerance: item stats are floats, so a gain of 9 may be 8.999999.
int TruncateGain(double gain) { return TruncateToInt(std::round(gain * 1000) / 1000); }

class EmptyTextFormatterInventoryStackView : public TextFormatterInventoryStackViewBase {
 public:
    using TextFormatterInventoryStackViewBase::TextFormatterInventoryStackViewBase;
    // Lets a view name a type without adding any text to the tooltip.
    std::string FormatText() const override { return ""; }
};

/// Damage, and attacks per second.
class WeaponTextFormatterInventoryStackView : public TextFormatterInventoryStackViewBase {
 public:
    using TextFormatterInventoryStackViewBase::TextFormatterInventoryStackViewBase;
    std::string FormatText() const override {
        const WeaponDescription& weapon = GameContext::Current().Design().Weapons()[_stack.Id()];
        const float speed = weapon.SpeedModifier();
        // Both phases of an attack are divided by the weapon's speed, so the rate grows in
        // proportion to it: phases of 0.5 and 0.3 seconds give 1.25 attacks per second at speed 1
        // and 2.5 at speed 2. The attacker's own speed is not included.
        const float rate = 1 / (weapon.AttackDamageTime() / speed + weapon.AttackEndingTime() / speed);
        // The rate is rounded to two decimals: 1.42857 becomes 142.857, then 143, then 1.43.
        return FillTerm("inventory_stack_view_tooltip_param_weapon", weapon.Damage(),
                        std::round(rate * 100) / 100);
    }
};

/// The armour that the player would gain by putting the item on.
class ArmorTextFormatterInventoryStackView : public TextFormatterInventoryStackViewBase {
 public:
    using TextFormatterInventoryStackViewBase::TextFormatterInventoryStackViewBase;
    std::string FormatText() const override {
        const EquipPreview preview(_stack);
        // Without this check, After would fall back to the current armour and the tooltip would
        // show a gain of 0.
        if (!preview.Changes("armor"))
            throw std::invalid_argument("\"" + _stack.Id() + "\" has no \"armor\" for its tooltip");
        // A gain of 8.999999 is first rounded to 9.000 and shown as 9, while 8.7 stays 8.7 and is
        // cut to 8.
        return FillTerm("inventory_stack_view_tooltip_param_armor",
                        TruncateGain(preview.After("armor") - preview.Before("armor")));
    }
};

/// The speed that the wearer would gain.
class SpeedTextFormatterInventoryStackView : public TextFormatterInventoryStackViewBase {
 public:
    using TextFormatterInventoryStackViewBase::TextFormatterInventoryStackViewBase;
    std::string FormatText() const override {
        const EquipPreview preview(_stack);
        // The effective speed is the product of two stats, so a change to either one counts.
        // Unlike armour, an item that changes neither is accepted and shows 0.
        const double before = preview.Before("move_speed") * preview.Before("move_speed_modifier");
        const double after = preview.After("move_speed") * preview.After("move_speed_modifier");
        // Speeds are shown in tenths: going from 4 to 5 gives 50 - 40, a gain of 10.
        return FillTerm("inventory_stack_view_tooltip_param_speed", TruncateGain(after * 10 - before * 10));
    }
};

}  // namespace

// Looks the view up by item id on each call, in the design of the current context.
const InventoryStackView& TextFormatterInventoryStackViewBase::View() const {
    return GameContext::Current().Design().InventoryStackViews()[_stack.Id()];
}

// These keys are the names that an item's view lists as its tooltip types, so renaming one means
// changing the design data as well.
void RegisterTextFormatters(FactoryBuilder& factory) {
    factory.AddVariant<TextFormatterInventoryStackViewBase, EmptyTextFormatterInventoryStackView>("empty");
    factory.AddVariant<TextFormatterInventoryStackViewBase, WeaponTextFormatterInventoryStackView>("weapon");
    factory.AddVariant<TextFormatterInventoryStackViewBase, ArmorTextFormatterInventoryStackView>("armor");
    factory.AddVariant<TextFormatterInventoryStackViewBase, SpeedTextFormatterInventoryStackView>("speed");
}

}  // namespace game
