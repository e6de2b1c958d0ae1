#pragma once

namespace game {

/// An outside account service. `Local` is the game's own record.
enum class TypeSocial { GameCenter, Facebook, Vk, Twitter, GPGS, Local, None };

}  // namespace game
