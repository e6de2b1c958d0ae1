#pragma once

#include "app/start/IStartScenario.h"

#include <filesystem>

namespace game {

/// The file of `--save`: a complete save, or a few changes to a new game plus a "setup" node that is applied
/// through the models. docs/scripts.md describes the format.
class StartScenario final : public IStartScenario {
 public:
    /// Throws std::invalid_argument for an unreadable file and for an unknown key in "setup".
    explicit StartScenario(const std::filesystem::path& file);

    NodePtr Save(const NodePtr& newGame) const override;
    void Prepare(GameManager& manager) const override;
    bool StartsInLocation() const override;
    std::optional<Vector3> TakeStartPosition() const override;

    /// The server time at which a complete save was written, else 0.
    double SavedAt() const;

 private:
    NodePtr _document;
    NodePtr _setup;
};

}  // namespace game
