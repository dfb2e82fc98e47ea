// How well the computer drivers drive and shoot, by strategy and level.
#pragma once

#include <array>

namespace tarmavox {

struct AISkillRecord {
    int followSpeed;  // mph added to the player's speed when it follows him
    int firingRate;   // seconds between two shots
    int maxDamage;
    // Damage of each weapon; 0 for one that the car doesn't have.
    int trackingMissileDamage, dumbfireMissileDamage, machineGunDamage, mineDamage;
};
using AISkillTable = std::array<AISkillRecord, 5>;  // by skill level

inline constexpr AISkillTable kSpeederSkills{{{10, 0, 140, 0, 0, 0, 0},
                                              {10, 0, 250, 0, 0, 0, 0},
                                              {5, 8, 300, 0, 0, 8, 0},
                                              {0, 5, 450, 50, 0, 16, 30},
                                              {0, 4, 1200, 0, 100, 16, 60}}};
inline constexpr AISkillTable kHunterSkills{{{10, 2, 160, 0, 0, 5, 0},
                                             {5, 4, 270, 0, 25, 5, 0},
                                             {5, 4, 380, 0, 50, 8, 0},
                                             {0, 3, 500, 100, 0, 16, 0},
                                             {-5, 2, 2000, 150, 0, 24, 0}}};
inline constexpr AISkillTable kRogueSkills{{{30, 1, 1000, 0, 0, 4, 0},
                                            {20, 4, 1000, 0, 0, 8, 20},
                                            {20, 4, 1250, 0, 75, 8, 30},
                                            {20, 4, 1500, 50, 0, 16, 50},
                                            {10, 2, 2500, 150, 0, 32, 100}}};
inline constexpr AISkillTable kRacerSkills{{{20, 0, 150, 0, 0, 0, 0},
                                            {15, 0, 300, 0, 0, 0, 0},
                                            {10, 0, 450, 0, 0, 0, 0},
                                            {5, 4, 500, 0, 0, 2, 0},
                                            {0, 4, 1200, 50, 0, 4, 0}}};
inline constexpr AISkillTable kCopSkills{{{20, 10, 180, 0, 0, 4, 0},
                                          {10, 8, 275, 0, 0, 4, 0},
                                          {5, 6, 400, 0, 0, 8, 0},
                                          {0, 4, 575, 0, 50, 8, 0},
                                          {-5, 2, 1250, 50, 0, 12, 0}}};

}  // namespace tarmavox
