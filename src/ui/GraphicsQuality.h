#pragma once

namespace game {

/// What the pictures of the game may cost. There are these three and no others: compare them by address. The
/// game manager holds the present one, and everything whose cost depends on the device follows it.
class GraphicsQuality {
 public:
    static const GraphicsQuality Low, High, Ultra;

    GraphicsQuality(const GraphicsQuality&) = delete;

    const int Level;  ///< as the device remembers it

    /// None for a number that is no level.
    static const GraphicsQuality* Of(int level);
    /// For a device on which nobody has chosen yet.
    static int DefaultLevel(int memoryMegabytes) { return memoryMegabytes < 1601 ? 0 : 2; }

 private:
    constexpr explicit GraphicsQuality(int level) : Level(level) {}
};

}  // namespace game
