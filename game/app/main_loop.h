// What the program does over and over: it hands out the player's messages and, when none waits, lets the game
// do one frame.
#pragma once

namespace tarmavox {

class CGameCommander;
struct GameDisplay;

class MainLoop {
public:
    MainLoop(GameDisplay& display, CGameCommander& commander);
    ~MainLoop();

    // Returns when the game is to end.
    void Run();

private:
    // One message or one frame; boxes and loading screens that wait run it, too. False when the game is to
    // end.
    bool Step();
    void IdleStep();

    GameDisplay& display_;
    CGameCommander& commander_;
    bool running_ = true;
};

// The next frame shows the screen coming up from black.
void RequestFadeIn();
// Until it has faded in; the main menu a moment longer. What an impatient player gives it then was meant for
// the screen before.
bool IsScreenSettling();

}  // namespace tarmavox
