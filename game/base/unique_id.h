// New names for records that players exchange.
#pragma once

#include "weapon_api/unique_id.h"

namespace tarmavox {

// An id that no other call, on any machine, has given.
UniqueId MakeUniqueId();

}  // namespace tarmavox
