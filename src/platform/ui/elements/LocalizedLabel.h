#pragma once

#include "platform/base/Event.h"
#include "platform/scene/Component.h"

#include <string>
#include <string_view>

namespace platform {

/// Sets the Label on its object to the translation of a term, again whenever the language changes.
class LocalizedLabel final : public Component {
 public:
    void Read(Fields& fields) override;
    void OnCreate() override;

    const std::string& Term() const { return _term; }
    /// An empty term leaves the label alone.
    void SetTerm(std::string_view term);

    /// Raised after each translation, for code that decorates the text.
    Event<> Localized;

 private:
    void Localize();

    std::string _term;
};

}  // namespace platform
