// What the shop sells, as things to photograph.
#pragma once

#include "content/workshop/solid.h"

namespace content {

// Each frame has its own family of engines. Within one the dearer is larger and has finer metal.
enum class Grade { Plain, Better, Best };
Solid AirCooledEngine(Grade grade);
Solid BoreEngine(Grade grade);
Solid CamshaftEngine(Grade grade);
Solid DraftEngine(Grade grade);
Solid RelayEngine(Grade grade);

enum class Tread { Standard, OffRoad, Solid, Slick, Spikes };
// Around the origin, with its cap to the front. Its radius is 10.
Solid Wheel(Tread tread);
// One that stands and two that lie.
Solid SetOfWheels(Tread tread);

Solid Armor(Grade grade);
Solid Airfoil();
Solid ShieldGenerator();
Solid Radar();
Solid Hopper();
Solid RadarDetector();

Solid MachineGun();
Solid MissileLauncher();
Solid OilSlick();

// Around the origin, with its axle along z.
Solid Gear(double radius, int teeth, Material material);
// Upright on the origin.
Solid Coil(double radius, double height, double turns, double wire, Material material);
Solid Drum(Material paint);

}  // namespace content
