#pragma once

#include "app/ManagerBase.h"

namespace game {

/// Handles real-money purchases.
class PaymentsManager : public ManagerBase {};

}  // namespace game
