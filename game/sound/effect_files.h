// The files of the game's numbered sounds, in the sound folder.
#pragma once

#include <array>
#include <string_view>

namespace tarmavox {

inline constexpr int kEffectCount = 110;

// The place is the number. An empty name is a number without a sound.
// clang-format off
inline constexpr std::array<std::string_view, kEffectCount> kEffectFiles = {
    // 0: blasts, surfaces, cars, weapons
    "explode.wav", "brdgdrv.wav", "wtrdrv.wav", "tunnel.wav", "offroad.wav",
    "hdturn.wav", "hdbrake.wav", "carpeel.wav", "turn.wav", "smkhiss.wav",
    "kaching.wav", "psiren.wav", "psirendn.wav", "carhop.wav", "enghum.wav",
    "hover.wav", "radar.wav", "rdrlock.wav", "repair.wav", "armor.wav",
    // 20
    "oil.wav", "minedep.wav", "minexpl.wav", "machgun.wav", "rico1.wav",
    "rico2.wav", "rico3.wav", "bullet1.wav", "bullet2.wav", "bullet3.wav",
    "missile.wav", "rcktfly.wav", "rckexpl.wav", "pickup.wav", "",
    "flat.wav", "flatdrv.wav", "gearshft.wav", "carsink.wav", "train.wav",
    // 40
    "trnhrn.wav", "rrcrs.wav", "", "", "", "", "", "", "", "",
    "", "wpnswap.wav", "no_weap.wav", "no_ammo.wav", "lwbttry.wav",
    "lowgas.wav", "chkpoint.wav", "ammo.wav", "special.wav", "tireland0.wav",
    // 60: landings and crashes
    "tireland1.wav", "carland0.wav", "carland1.wav", "carland2.wav", "carland3.wav",
    "carland4.wav", "carlndhd0.wav", "carlndhd1.wav", "crash_1.wav", "crash_2.wav",
    "crash_3.wav", "crash_4.wav", "crash_5.wav", "sideswp1.wav", "trnwrck.wav",
    "death.wav", "aideath.wav", "garding.wav", "romenu.wav", "menusel.wav",
    // 80: the city, and what stands in its streets: hit, and landing again
    "bootleg.wav", "bldexpl.wav", "splash.wav", "cesslp1.wav", "dive1.wav",
    "rmailhit.wav", "rmailland.wav", "dumphit.wav", "dumpland.wav", "consthit.wav",
    "constland.wav", "conehit.wav", "coneland.wav", "cowhit.wav", "cowland.wav",
    "standhit.wav", "standland.wav", "smailhit.wav", "smailland.wav", "newshit.wav",
    // 100
    "newsland.wav", "phonehit.wav", "phoneland.wav", "trashhit.wav", "trashland.wav",
    "rackhit.wav", "rackland.wav", "benchhit.wav", "benchland.wav", "carhit.wav",
};
// clang-format on

}  // namespace tarmavox
