// What the player's command line and settings say about the world. The application fills it in.
#pragma once

namespace tarmavox {

struct WorldSettings {
    bool simpleCells = false;  // one model per cell, and no ground
    int groundBlock = 1;       // bare ground is kept in squares of up to 1 to 4 tiles a side
    bool growingView = false;  // more ground is drawn the higher the camera stands
    bool sparesFuel = false;   // hits cost the city's helicopters no fuel, unless they destroy them
    int activityLevel = 2;     // 1 to 4: how fast the city's fires spread and its own vehicles go
    bool night = false;
};

inline WorldSettings& CitySettings() {
    static WorldSettings settings;
    return settings;
}

}  // namespace tarmavox
