// What one hears in the garage in place of the radio.
#pragma once

namespace tarmavox {

void PlayGarageSound();
// Nothing waits for it.
void FadeGarageSound();
// To be called often, also after the garage has closed.
void UpdateGarageSound();

}  // namespace tarmavox
