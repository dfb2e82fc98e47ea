// The music of the menus. It goes on from one menu to the next.
#pragma once

namespace tarmavox {

void PlayMenuMusic();
void StopMenuMusic();

}  // namespace tarmavox
