#pragma once

namespace game {

/// A graphics quality level. Only these three instances exist, so compare them by address. GameManager holds
/// the current one.
class GraphicsQuality {
 public:
    static const GraphicsQuality Low, High, Ultra;

    GraphicsQuality(const GraphicsQuality&) = delete;

    const int Level;  ///< as stored in the preferences

    /// Null for an invalid level.
    static const GraphicsQuality* Of(int level);
    /// The level used until the player chooses one.
    static int DefaultLevel(int memoryMegabytes) { return memoryMegabytes < 1601 ? 0 : 2; }

 private:
    constexpr explicit GraphicsQuality(int level) : Level(level) {}
};

}  // namespace game
