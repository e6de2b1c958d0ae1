#pragma once

#include "platform/scene/Routine.h"

namespace platform {

class ScriptRunner;

/// Monkey test: random taps, drags, bound keys and back presses on what is visible. Reproducible with --seed.
Routine RunMonkey(ScriptRunner& runner, double seconds);

}  // namespace platform
