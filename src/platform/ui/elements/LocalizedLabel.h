#pragma once

#include "platform/base/Event.h"
#include "platform/scene/Component.h"

#include <string>
#include <string_view>

namespace platform {

/// Keeps the label on its object at the text of a term, in whatever language the player chooses.
class LocalizedLabel final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    const std::string& Term() const { return _term; }
    /// An empty term leaves the label alone.
    void SetTerm(std::string_view term);

    /// The label has got its text anew: whoever adds to it does so now.
    Event<> Localized;

 private:
    void Localize();

    std::string _term;
};

}  // namespace platform
