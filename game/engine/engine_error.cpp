/*
 * Keeps one error code for the whole program; a new one replaces it.
 */
#include "game/engine/engine_error.h"

namespace tarmavox {

namespace {
EngineError lastError = EngineError::None;
}

EngineError LastEngineError() {
    return lastError;
}
void SetEngineError(EngineError error) {
    lastError = error;
}

}  // namespace tarmavox
