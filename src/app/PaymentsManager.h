#pragma once

#include "app/ManagerBase.h"

namespace game {

/// Sells what costs real money.
class PaymentsManager : public ManagerBase {};

}  // namespace game
