/*
 * Keeps nested contexts as a stack behind one global pointer, so they must be destroyed in reverse
 * order of construction.
 */
#include "design/GameContext.h"

namespace game {
namespace {
GameContext* current = nullptr;
}

GameContext::GameContext() : _previous(current) { current = this; }
GameContext::~GameContext() { current = _previous; }

GameContext& GameContext::Current() {
    if (!current) throw std::logic_error("there is no game yet");
    return *current;
}

}  // namespace game
