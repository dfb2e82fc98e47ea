// Drives through a city as nobody should, the same each time, and counts what must not happen:
//   rough_drives CITY [BODY [PLACE [NUMBER]]]
// CITY is a file; BODY is the number of a car from 0 to 4, or `rivals` for hunters that are after a standing
// player, or `ramps` for all ways up and down to highways, or `brushes` for walls that are touched at a flat
// angle, or `well` for drives that must stay as they are, written down step by step. PLACE is one of those
// below, NUMBER a single drive, which is then written down step by step. Each fault has a line with the body,
// the place and the number of its drive.
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/base/angle.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/land/surface.h"
#include "platform/keys.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/by_hand/rough_drives/judge.h"
#include "tests/stand_ins/stock_car.h"
#include "tests/vehicles/traffic_school.h"

namespace {

using namespace tarmavox;

constexpr int kDrives = 240;  // for each place and body

// A car that hits the world is hurt at once, and repaired before the next step.
class Server : public QuietServer {
public:
    void PostEvent(ServerEvent const& event) override {
        if (event.kind != EventKind::kVehicleHit) return;
        damage += VehicleHit::From(event).damage.amount;
        ReceiveVehicleHit(event);
    }
    IDriver* FindPlayer(int driverId) override {
        return PlayerDriver() && PlayerDriver()->driverId == driverId ? PlayerDriver() : nullptr;
    }
    int damage = 0;
};

struct ClosedGarage : QuietCareer {
    bool MayEnterGarage() const override { return false; }
};

constexpr int kUp = 1, kDown = 2, kLeft = 4, kRight = 8, kShift = 16, kCtrl = 32;

int Among(ClassicRandom& dice, int count) {
    return (dice.Next() << 15 | dice.Next()) % count;
}

class RoughDrive {
public:
    RoughDrive(int body, bool talks) : talks_(talks) {
        GameRandom().Seed(1);
        CreateNewCar(CarFactory(), PlayerDriverFactory());
        car_ = dynamic_cast<CCar*>(PlayerVehicle());
        FitOut(*car_, body);
        controls_.SetBindings(DefaultDrivingBindings());
        SetPlayerControls(controls_);
        car_->SetEngineRunning(true);
    }
    ~RoughDrive() {
        Hold(0);
        DestroyVehicle(car_);
    }
    CCar& Car() { return *car_; }

    // On whatever carries a car there, at that height or below it.
    bool Start(double x, double z, double height, int heading, int mph) {
        double const floor = FloorBelow(x, z, height);
        Vector3 const place{Fixed::FromDouble(x), Fixed::FromDouble(floor), Fixed::FromDouble(z)};
        if (!IsOnMap(WorldToTile(place)) || IsInsideHill(place) || !IsFree(place, heading)) return false;
        car_->SetPosition(place);
        car_->heading = WrapTenths(heading);
        judge_.emplace(place);
        Step(0);
        if (IsOver() || Abs(car_->Position().y - place.y) > 4_fx ||
            IsInsideHouse(car_->Position() + Vector3{Fixed(), 3_fx, Fixed()}))
            return false;
        faults.clear();
        car_->speed = mph;
        car_->GetDriver()->throttle = mph * 100.0 / car_->topSpeed;
        judge_.emplace(car_->Position());
        return true;
    }
    void Drive(int keys, int steps) {
        for (int i = 0; i < steps && !IsOver(); ++i) Step(keys);
    }
    void ChangeGear() {
        for (int i = 0; i < 40 && car_->speed != 0 && !IsOver(); ++i) Step(kDown);
        car_->SelectGear();
    }
    void Hop() {
        car_->HandleRollover(false);
        hops_ = car_->airborne;
    }
    // As it may come down from a jump.
    void Tip(int pitch, int roll) {
        car_->SetPosition(car_->Position() + Vector3{Fixed(), 9_fx, Fixed()});
        car_->pitch = pitch, car_->roll = roll;
        car_->airborne = hops_ = true;
    }
    // Another car drives into this one.
    void Ram(int direction, int mph) {
        auto const [s, c] = SinCos(Fixed::FromInt(WrapTenths(direction)));
        DamageRecord hit;
        hit.damageClass = DamageClass::kWeapon;
        hit.amount = mph / 2;
        hit.cause = DamageCause::kCollision;
        hit.victim = hit.attacker = car_->GetDriver()->driverId;
        hit.push = {s.ToDouble(), 0.0, c.ToDouble()};
        hit.impact = {-hit.push.x, 0.0, -hit.push.z};
        car_->ReportDamage(hit);
    }
    // Whoever brakes stands still in the end.
    void ComeToRest() {
        constexpr int kToBrake = 80, kToWatch = 20;
        Drive(kDown, kToBrake);
        Vector3 const start = car_->Position();
        Fixed way;
        int tilt = 0;
        for (int i = 0; i < kToWatch && !IsOver(); ++i) {
            Vector3 const place = car_->Position();
            int const pitch = car_->pitch, roll = car_->roll;
            Step(kDown);
            way += FixedDistance(car_->Position(), place);
            tilt += std::abs(ShortWay(car_->pitch - pitch)) + std::abs(ShortWay(car_->roll - roll));
        }
        bool const stands = car_->speed == 0 && !car_->airborne && !IsOver();
        if (stands && (way - FixedDistance(car_->Position(), start) > 4_fx || tilt > 600))
            Note(Fault::kShakes);
    }
    // What anyone would try for ten seconds: the pedals, the other gear, onto the wheels again, the wheel.
    void GetAway() {
        Vector3 const stuck = car_->Position();
        auto const isFree = [&] {
            return IsOver() || (!car_->airborne && FixedDistance(car_->Position(), stuck) > 20_fx);
        };
        for (int const keys : {kUp, kUp, kUp | kLeft, kUp | kRight}) {
            for (int i = 0; i < 50; ++i) {
                Step(keys);
                if (isFree()) return;
            }
            Hop();
            ChangeGear();
        }
        Note(Fault::kHeld);
    }
    bool IsOver() const {
        return !car_->IsAlive() || !IsOnMap(car_->GetTile()) || car_->surface == Surface::kDeepWater;
    }

    std::map<Fault, std::string> faults;
    int steps = 0;

private:
    // Nothing stands where the car will.
    static bool IsFree(Vector3 const& place, int heading) {
        constexpr int kLength = 10, kWidth = 4, kStep = 2;  // to each side of its middle
        auto const [s, c] = SinCos(Fixed::FromInt(WrapTenths(heading)));
        for (int ahead = -kLength; ahead <= kLength; ahead += kStep)
            for (int aside = -kWidth; aside <= kWidth; aside += kStep)
                if (IsInsideHouse(place + Vector3{s * ahead + c * aside, 3_fx, c * ahead - s * aside}))
                    return false;
        return true;
    }
    void Hold(int keys) {
        constexpr int kKeys[] = {platform::kKeyUp,    platform::kKeyDown,  platform::kKeyLeft,
                                 platform::kKeyRight, platform::kKeyShift, platform::kKeyControl};
        for (int i = 0; i < 6; ++i) {
            bool const now = keys >> i & 1, before = held_ >> i & 1;
            if (now && !before) Keyboard().Press(kKeys[i]), controls_.KeyDown(kKeys[i], Keyboard());
            if (!now && before) Keyboard().Release(kKeys[i]), controls_.KeyUp(kKeys[i], Keyboard());
        }
        held_ = keys;
    }
    void Step(int keys) {
        Hold(keys);
        for (IWeaponTargetInterface* const part :
             {static_cast<IWeaponTargetInterface*>(car_), static_cast<IWeaponTargetInterface*>(&car_->engine),
              static_cast<IWeaponTargetInterface*>(&car_->frame),
              static_cast<IWeaponTargetInterface*>(&car_->tires)})
            part->SetDamage(0);
        car_->fuel = car_->tankSize;
        PlayerDriver()->Drive();
        controls_.EndStep();
        ++steps;
        hops_ = hops_ && (car_->airborne || car_->wheels[0].inAir || car_->wheels[2].inAir);
        auto const fault = judge_->Watch(car_->Position(), hops_);
        if (fault && !IsOver()) Note(*fault);
        if (talks_) Talk(keys, fault);
    }
    void Note(Fault fault) {
        char place[64];
        Vector3 const at = car_->Position();
        std::snprintf(place, sizeof place, "at %.2f, %.2f, %.1f high, thrown %.0f",
                      (at.x.ToDouble() + 8192) / 64, (8192 - at.z.ToDouble()) / 64, at.y.ToDouble(),
                      judge_->Height());
        faults.emplace(fault, place);
    }
    void Talk(int keys, std::optional<Fault> fault) {
        Vector3 const at = car_->Position();
        Tile const tile = car_->GetTile();
        char wheels[5] = "----";
        for (int i = 0; i < 4; ++i)
            if (car_->wheels[i].inAir) wheels[i] = '^';
        std::printf(
            "%4d keys %2d  %8.3f %8.3f  %6.1f over %6.1f  %3d mph  heading %4d %4d %4d %s surface %2d code "
            "%3d %s\n",
            steps, keys, (at.x.ToDouble() + 8192) / 64, (8192 - at.z.ToDouble()) / 64, at.y.ToDouble(),
            (at.y - GetTerrainHeight(at.x, at.z)).ToDouble(), car_->speed, car_->heading, car_->pitch,
            car_->roll, wheels, static_cast<int>(car_->surface),
            IsOnMap(tile) ? City().BuildMap[tile.x][tile.y] : 0,
            fault ? kFaultNames[static_cast<int>(*fault)] : "");
    }

    CCar* car_ = nullptr;
    InputMap controls_;
    std::optional<Judge> judge_;
    int held_ = 0;
    bool talks_, hops_ = false;
};

// Where rough drives begin, and how they go.
struct Place {
    char const* name;
    bool (*isThere)(Tile tile, int code);
    // False: nothing can begin there.
    bool (*drive)(RoughDrive& drive, Tile tile, ClassicRandom& dice);
};

bool HasStreetBeside(Tile tile) {
    for (Tile const step : kDirectionSteps)
        if (Tile const next = tile + step;
            IsOnMap(next) && IsBetween(City().BuildMap[next.x][next.y], 29, 43))
            return true;
    return false;
}

double GroundAt(Tile tile) {
    GroundPoint const centre = TileCentre(tile);
    return GetTerrainHeight(centre.x, centre.z).ToDouble();
}

// Seventy feet away from the middle, toward it.
bool DriveAt(RoughDrive& drive, Tile tile, ClassicRandom& dice) {
    GroundPoint const centre = TileCentre(tile);
    int const from = 450 * Among(dice, 8) + Among(dice, 200) - 100;
    auto const [s, c] = SinCos(Fixed::FromInt(WrapTenths(from)));
    double const aside = Among(dice, 50) - 25;
    double const x = centre.x.ToDouble() + 70 * s.ToDouble() + aside * c.ToDouble();
    double const z = centre.z.ToDouble() + 70 * c.ToDouble() - aside * s.ToDouble();
    if (!drive.Start(x, z, GroundAt(tile) + 12, from + 1800, 15 + Among(dice, 4) * 15)) return false;
    drive.Drive(kUp, 30 + Among(dice, 40));
    return true;
}

// Anything for a while.
void DriveByDice(RoughDrive& drive, ClassicRandom& dice, int moves) {
    constexpr int kWays[] = {kUp,
                             kUp,
                             kUp,
                             kUp | kLeft,
                             kUp | kRight,
                             kUp | kCtrl,
                             kUp | kLeft | kCtrl,
                             kUp | kRight | kCtrl,
                             kUp | kLeft | kShift,
                             kUp | kRight | kShift,
                             kDown,
                             kDown | kLeft | kShift,
                             kLeft,
                             kRight,
                             0};
    for (int move = 0; move < moves && !drive.IsOver(); ++move) {
        int const choice = Among(dice, 20);
        if (choice == 0) drive.ChangeGear();
        if (choice == 1) drive.Hop();
        drive.Drive(kWays[Among(dice, std::size(kWays))], 5 + Among(dice, 30));
    }
}

constexpr Place kPlaces[] = {
    {"ramp", [](Tile, int code) { return IsHighwayRamp(code); }, DriveAt},
    {"sloped street", [](Tile, int code) { return IsSlopedRoad(code); }, DriveAt},
    {"house front", [](Tile tile, int code) { return IsBuilding(code) && HasStreetBeside(tile); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         // From the street along the house, and sideways into it.
         GroundPoint const centre = TileCentre(tile);
         int const side = 900 * Among(dice, 4), turn = Among(dice, 2);
         auto const [s, c] = SinCos(Fixed::FromInt(side));
         double const away = 40 + Among(dice, 20), along = (Among(dice, 40) + 10) * (turn ? 1 : -1);
         double const x = centre.x.ToDouble() + away * s.ToDouble() + along * c.ToDouble();
         double const z = centre.z.ToDouble() + away * c.ToDouble() - along * s.ToDouble();
         int const heading = side + (turn ? 2700 : 900) + Among(dice, 400) - 200;
         bool const backward = Among(dice, 3) == 0;
         if (!drive.Start(x, z, GroundAt(tile) + 12, backward ? heading + 1800 : heading,
                          backward ? 0 : 15 + Among(dice, 50)))
             return false;
         if (backward) drive.ChangeGear();
         // Backward it goes to the other side.
         int const toward = kUp | kCtrl | (turn ? kLeft : kRight);
         for (int i = 0; i < 3; ++i) drive.Drive(toward, 12 + Among(dice, 20)), drive.Drive(kUp, 4);
         return true;
     }},
    {"tunnel",
     [](Tile tile, int code) { return !IsTunnelMouth(code) && CellAt(tile).flags & CellFlag::kTunnel; },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         bool const alongY = CellAt(tile).flags & (CellFlag::kTunnelAlongY | CellFlag::kTunnelAlongYHigh |
                                                   CellFlag::kTunnelAlongYLow | CellFlag::kTunnelAlongYBoth);
         Tile const back = alongY ? Tile{0, -1} : Tile{-1, 0};
         Tile mouth = tile;
         while (IsOnMap(mouth) && !IsTunnelMouth(City().BuildMap[mouth.x][mouth.y])) mouth = mouth + back;
         if (!IsOnMap(mouth)) return false;
         GroundPoint const centre = TileCentre(mouth);
         double const ahead = 30;
         double const x = centre.x.ToDouble() - (alongY ? 0 : ahead),
                      z = centre.z.ToDouble() + (alongY ? ahead : 0);
         if (!drive.Start(x, z, CellAt(mouth).baseHeight + 6, alongY ? 1800 : 900, 20 + Among(dice, 40)))
             return false;
         drive.Drive(kUp, 10 + Among(dice, 20));
         for (int i = 0; i < 4; ++i) {
             if (Among(dice, 5) == 0) drive.ChangeGear();
             drive.Drive(kUp | kCtrl | (Among(dice, 2) ? kLeft : kRight), 10 + Among(dice, 25));
         }
         return true;
     }},
    {"deck", [](Tile, int code) { return IsBridge(code) || IsHighwayDeck(code) || IsHighwaySlope(code); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         GroundPoint const centre = TileCentre(tile);
         double const x = centre.x.ToDouble() + Among(dice, 50) - 25,
                      z = centre.z.ToDouble() + Among(dice, 50) - 25;
         bool const backward = Among(dice, 2), rammed = Among(dice, 2);
         if (!drive.Start(x, z, 4000, Among(dice, 3600), backward ? 0 : Among(dice, 60))) return false;
         if (backward) drive.ChangeGear();
         if (rammed) drive.Ram(Among(dice, 3600), 40 + Among(dice, 80));
         drive.Drive(kUp, 10 + Among(dice, 40));
         DriveByDice(drive, dice, 3);
         return true;
     }},
    {"below a deck", [](Tile, int code) { return IsHighwayDeck(code) || IsHighwaySlope(code); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         GroundPoint const centre = TileCentre(tile);
         double const x = centre.x.ToDouble() + Among(dice, 50) - 25,
                      z = centre.z.ToDouble() + Among(dice, 50) - 25;
         if (!drive.Start(x, z, GroundAt(tile) + 8, Among(dice, 3600), 0)) return false;
         if (Among(dice, 2)) drive.Car().roll = Among(dice, 2) ? 900 : 2700;
         drive.Drive(0, 5);
         drive.Hop();
         drive.Drive(kUp, 60);
         return true;
     }},
    {"on its tail", [](Tile, int code) { return IsBetween(code, 29, 43); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         GroundPoint const centre = TileCentre(tile);
         if (!drive.Start(centre.x.ToDouble(), centre.z.ToDouble(), GroundAt(tile) + 8, Among(dice, 3600), 0))
             return false;
         int const lean = WrapTenths((600 + Among(dice, 600)) * (Among(dice, 2) ? 1 : -1));
         Among(dice, 2) ? drive.Tip(lean, 0) : drive.Tip(0, lean);
         drive.Drive(0, 10);
         return true;
     }},
    {"yard", [](Tile, int code) { return IsBuilding(code) || IsBetween(code, 1, 28); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         GroundPoint const centre = TileCentre(tile);
         double const x = centre.x.ToDouble() + Among(dice, 60) - 30,
                      z = centre.z.ToDouble() + Among(dice, 60) - 30;
         if (!drive.Start(x, z, GroundAt(tile) + 8, Among(dice, 3600), 0)) return false;
         DriveByDice(drive, dice, 6);
         return true;
     }},
    {"street", [](Tile, int code) { return IsRoadTile(code); },
     [](RoughDrive& drive, Tile tile, ClassicRandom& dice) {
         GroundPoint const centre = TileCentre(tile);
         if (!drive.Start(centre.x.ToDouble(), centre.z.ToDouble(), GroundAt(tile) + 8, Among(dice, 3600),
                          20))
             return false;
         DriveByDice(drive, dice, 30);
         return true;
     }},
};

std::vector<Tile> TilesOf(Place const& place) {
    std::vector<Tile> tiles;
    for (int x = 2; x < kCitySide - 2; ++x)
        for (int y = 2; y < kCitySide - 2; ++y)
            if (place.isThere({x, y}, City().BuildMap[x][y])) tiles.push_back({x, y});
    return tiles;
}

void DriveRoughly(int body, std::string const& onlyPlace, int onlyNumber) {
    static Server server;
    static ClosedGarage career;
    Above().server = &server;
    Above().career = &career;
    for (Place const& place : kPlaces) {
        if (!onlyPlace.empty() && onlyPlace != place.name) continue;
        std::vector<Tile> const tiles = TilesOf(place);
        if (tiles.empty()) continue;
        std::map<Fault, int> counts;
        int steps = 0, drives = 0;
        for (int number = 0; number < kDrives; ++number) {
            if (onlyNumber >= 0 && number != onlyNumber) continue;
            ClassicRandom dice(1000 * (&place - kPlaces) + number);
            for (int attempt = 0; attempt < 20; ++attempt) {
                RoughDrive drive(body, onlyNumber >= 0);
                bool const driven =
                    place.drive(drive, tiles[Among(dice, static_cast<int>(tiles.size()))], dice);
                if (driven) drive.ComeToRest();
                if (driven && !drive.IsOver()) drive.GetAway();
                steps += drive.steps;
                if (!driven) continue;
                ++drives;
                for (auto const& [fault, where] : drive.faults) {
                    ++counts[fault];
                    std::printf("  body %d, %s %d: %s %s\n", body, place.name, number,
                                kFaultNames[static_cast<int>(fault)], where.c_str());
                }
                break;
            }
        }
        std::printf("%d %-14s %4d drives %7d steps", body, place.name, drives, steps);
        for (std::size_t fault = 0; fault < kFaultNames.size(); ++fault)
            std::printf("  %s %d", kFaultNames[fault], counts[static_cast<Fault>(fault)]);
        std::puts("");
    }
}

// What must stay as it is: straight along streets, slopes, bridges and highways, and off their ends.
void DriveWell() {
    for (int x = 2; x < kCitySide - 2; ++x) {
        for (int y = 2; y < kCitySide - 2; ++y) {
            int const code = City().BuildMap[x][y];
            if (!IsRoadTile(code) || IsHighwayRamp(code) || (x * 7 + y * 3) % 5 != 0) continue;
            int const heading = 900 * ((x + y) % 4);
            auto const [s, c] = SinCos(Fixed::FromInt(heading));
            auto const isRoad = [&](Tile tile) {
                return IsOnMap(tile) && IsRoadTile(City().BuildMap[tile.x][tile.y]) &&
                       !IsHighwayRamp(City().BuildMap[tile.x][tile.y]);
            };
            Tile const ahead{s.Floor(), -c.Floor()};
            if (!isRoad(Tile{x, y} + ahead) || !isRoad(Tile{x, y} + ahead + ahead)) continue;
            GroundPoint const centre = TileCentre({x, y});
            int const mph = 20 + 35 * ((x + 2 * y) % 4), body = (x + y / 2) % 5;
            RoughDrive drive(body, false);
            if (!drive.Start(centre.x.ToDouble() + 12 * c.ToDouble(), centre.z.ToDouble() - 12 * s.ToDouble(),
                             GroundAt({x, y}) + 60, heading, mph))
                continue;
            std::printf("code %d on %d, %d heading %d at %d mph, body %d:", code, x, y, heading, mph, body);
            for (int i = 0; i < 60 && isRoad(drive.Car().GetTile() + ahead); ++i) {
                drive.Drive(kUp, 1);
                Vector3 const at = drive.Car().Position();
                std::printf(" %.2f,%.2f,%.2f,%d,%d", at.x.ToDouble(), at.y.ToDouble(), at.z.ToDouble(),
                            drive.Car().pitch, drive.Car().speed);
            }
            std::puts("");
        }
    }
}

// The side of a ramp's tile with that property, as a step to the next tile.
template <typename Is>
Tile SideOf(Is is) {
    for (Tile const side : {Tile{1, 0}, Tile{-1, 0}, Tile{0, 1}, Tile{0, -1}})
        if (is(side)) return side;
    return {};
}

// Up and down every ramp between a street and a highway, round its steep corner, with the keys that steer.
void DriveRamp(Tile tile, int& drives, int& arrived) {
    constexpr double kHalf = 32, kInside = 20;
    double const x = TileCentre(tile).x.ToDouble(), z = TileCentre(tile).z.ToDouble();
    double const base = CellAt(tile).baseHeight;
    auto const heightAt = [&](Tile side, double way) {
        return FloorBelow(x + way * side.x, z - way * side.y, base + 60) - base;
    };
    Tile const deck = SideOf([&](Tile side) { return heightAt(side, kHalf - 1) > 24; });
    Tile const street = SideOf([&](Tile side) {
        return side.x * deck.x + side.y * deck.y == 0 &&
               heightAt(side, kInside) < heightAt({-side.x, -side.y}, kInside);
    });
    for (int i = 0; i < 2 * 3 * 5; ++i) {
        bool const up = i % 2;
        int const mph = 15 << (i / 2 % 3), body = i / 6;
        Tile const from = up ? street : deck, to = up ? deck : street;
        RoughDrive drive(body, false);
        CCar& car = drive.Car();
        int const heading = FixedAtan2(Fixed::FromInt(-from.x), Fixed::FromInt(from.y)).Floor();
        if (!drive.Start(x + 50 * from.x, z - 50 * from.y, base + (up ? 8 : 60), heading, mph)) continue;
        bool there = false;
        for (int step = 0; step < 300 && !there && !drive.IsOver(); ++step) {
            double const carX = car.Position().x.ToDouble() - x, carZ = car.Position().z.ToDouble() - z;
            double const past = kHalf + carX * to.x - carZ * to.y,
                         before = kHalf + carX * from.x - carZ * from.y;
            // First round the corner, then straight on.
            double const turn = std::atan2(2 * kHalf - before, std::max(0.0, 2 * kHalf - past)) + 0.5;
            bool const round = turn < 1.6;
            double const toward = round ? kHalf - kHalf * std::cos(turn) : 70;
            double const aside = round ? kHalf - kHalf * std::sin(turn) : 0;
            double const aimX = to.x * toward + from.x * aside, aimZ = -to.y * toward - from.y * aside;
            int const wanted =
                FixedAtan2(Fixed::FromDouble(aimX - carX), Fixed::FromDouble(aimZ - carZ)).Floor();
            int const off = ShortWay(wanted - car.heading);
            car.GetDriver()->throttle = mph * 100.0 / car.topSpeed;
            drive.Drive(off > 40 ? kRight : off < -40 ? kLeft : 0, 1);
            double const height = car.Position().y.ToDouble() - base;
            there = past > 2 * kHalf + 4 && (up ? height > 28 : height < 6);
        }
        ++drives, arrived += there;
        if (!there)
            std::printf("  %d, %d %s at %d mph, body %d: stopped\n", tile.x, tile.y, up ? "up" : "down", mph,
                        body);
    }
}

void DriveRamps() {
    int drives = 0, arrived = 0;
    for (int x = 2; x < kCitySide - 2; ++x)
        for (int y = 2; y < kCitySide - 2; ++y)
            if (IsHighwayRamp(City().BuildMap[x][y])) DriveRamp({x, y}, drives, arrived);
    std::printf("%d drives on ramps, %d arrive\n", drives, arrived);
}

// A wall to brush: a point at its foot, the way along it and the way out of it.
struct Wall {
    double x, z, height;
    Tile along, out;

    bool IsRight() const { return out.x * along.y > out.y * along.x; }
};

// The front of a house on the middle of its tile, if it is straight there.
std::optional<Wall> FrontOf(Tile house, Tile street) {
    Tile const along{street.y, -street.x};
    double const x = TileCentre(house).x.ToDouble(), z = TileCentre(house).z.ToDouble();
    auto const reach = [&](int aside) {
        for (double out = 40; out > 0; out -= 0.5)
            if (IsInsideHouse({Fixed::FromDouble(x + out * street.x + aside * along.x),
                               Fixed::FromDouble(GroundAt(house) + 3),
                               Fixed::FromDouble(z - out * street.y - aside * along.y)}))
                return out;
        return 0.0;
    };
    double const out = reach(0);
    if (out < 10 || std::abs(reach(-10) - out) > 1 || std::abs(reach(10) - out) > 1) return std::nullopt;
    return Wall{x + out * street.x, z - out * street.y, GroundAt(house), along, street};
}

int HeadingOf(Tile way) {
    return FixedAtan2(Fixed::FromInt(way.x), Fixed::FromInt(-way.y)).Floor();
}

// What became of a car that touched a wall at a flat angle, with its driver's foot down.
struct Brush {
    double way[2];  // feet along the wall, one and two seconds later
    int mph[2], damage[2];
    int turn[2];  // tenths of a degree away from the wall's own direction
};

std::optional<Brush> Touch(RoughDrive& drive, Server& server, Wall const& wall, int keys) {
    constexpr int kLongest = 60;
    Vector3 place;
    server.damage = 0;
    for (int i = 0; i < kLongest && server.damage == 0; ++i) {
        place = drive.Car().Position();
        drive.Drive(kUp, 1);
    }
    if (server.damage == 0 || drive.IsOver()) return std::nullopt;
    Brush brush;
    for (int second = 0; second < 2; ++second) {
        drive.Drive(keys, kStepsPerSecond);
        Vector3 const way = drive.Car().Position() - place;
        brush.way[second] = way.x.ToDouble() * wall.along.x - way.z.ToDouble() * wall.along.y;
        brush.mph[second] = drive.Car().speed;
        brush.damage[second] = server.damage;
        brush.turn[second] = std::abs(ShortWay(drive.Car().heading - HeadingOf(wall.along)));
    }
    return brush;
}

void Report(char const* what, int body, std::vector<Brush> const& brushes) {
    if (brushes.empty()) return;
    std::printf("%d %-12s %4zu brushes", body, what, brushes.size());
    for (int second = 0; second < 2; ++second) {
        std::vector<double> ways;
        double mph = 0, damage = 0, turn = 0;
        for (Brush const& brush : brushes) {
            ways.push_back(brush.way[second]);
            mph += brush.mph[second], damage += brush.damage[second];
            turn += brush.turn[second] / 10.0;
        }
        std::ranges::sort(ways);
        std::printf(
            "  after %d s: half %5.1f feet on, %3d behind, %4.1f mph, %5.1f damage, %2.0f degrees off",
            second + 1, ways[ways.size() / 2], int(std::ranges::lower_bound(ways, 0.0) - ways.begin()),
            mph / ways.size(), damage / ways.size(), turn / ways.size());
    }
    std::puts("");
}

std::vector<Wall> HouseFronts() {
    std::vector<Wall> fronts;
    for (int x = 2; x < kCitySide - 2; ++x)
        for (int y = 2; y < kCitySide - 2; ++y)
            for (Tile const side : kDirectionSteps)
                if (Tile const street = Tile{x, y} + side;
                    IsBuilding(City().BuildMap[x][y]) &&
                    IsBetween(City().BuildMap[street.x][street.y], 29, 43))
                    if (auto const front = FrontOf({x, y}, side)) fronts.push_back(*front);
    return fronts;
}

// The right wall of each tunnel that is long enough, at its mouth.
std::vector<Wall> TunnelWalls() {
    constexpr int kLongEnough = 4, kHalfWidth = 30;
    std::vector<Wall> walls;
    for (int x = 2; x < kCitySide - 2; ++x)
        for (int y = 2; y < kCitySide - 2; ++y)
            for (Tile const in : kDirectionSteps) {
                if (!IsTunnelMouth(City().BuildMap[x][y])) continue;
                Tile tile = Tile{x, y} + in;
                int length = 0;
                while (IsOnMap(tile) && !IsTunnelMouth(CodeAt(tile)) &&
                       CellAt(tile).flags & CellFlag::kTunnel)
                    tile = tile + in, ++length;
                if (length < kLongEnough) continue;
                Tile const out{in.y, -in.x};
                walls.push_back({TileCentre({x, y}).x.ToDouble() - kHalfWidth * out.x,
                                 TileCentre({x, y}).z.ToDouble() + kHalfWidth * out.y,
                                 double(CellAt(Tile{x, y}).baseHeight), in, out});
            }
    return walls;
}

// From the street, or from before a tunnel's mouth, so that a front corner touches the wall.
std::optional<Brush> BrushWall(RoughDrive& drive, Server& server, Wall const& wall, bool isTunnel,
                               bool steers, int angle, int mph) {
    constexpr double kHalfWidth = 7, kFront = 14, kGap = 3, kBeforeMouth = 62;
    double const s = std::sin(angle / 573.0), away = kHalfWidth + kFront * s + kGap;
    double const back = isTunnel ? kBeforeMouth : kFront + kGap / s;
    int const heading = HeadingOf(wall.along);
    int const toward = wall.IsRight() ? heading + angle : heading - angle;
    if (!drive.Start(wall.x + away * wall.out.x - back * wall.along.x,
                     wall.z - away * wall.out.y + back * wall.along.y, wall.height + 12,
                     isTunnel ? heading : toward, mph))
        return std::nullopt;
    for (int i = 0; isTunnel && i < 80 && drive.Car().surface != Surface::kTunnel; ++i) drive.Drive(kUp, 1);
    drive.Car().heading = WrapTenths(toward);
    int const keys = !steers ? kUp : wall.IsRight() ? kUp | kRight : kUp | kLeft;
    auto const brush = Touch(drive, server, wall, keys);
    if (brush && !steers && brush->way[0] < 0)
        std::printf("  %.2f, %.2f, heading %d at %d mph: thrown back\n", (wall.x + 8192) / 64,
                    (8192 - wall.z) / 64, WrapTenths(toward), mph);
    return brush;
}

// Straight on, and with the wheel held toward the wall.
void BrushWalls(Server& server, bool steers) {
    constexpr std::size_t kBrushes = 100;
    for (bool const isTunnel : {false, true}) {
        std::vector<Wall> const walls = isTunnel ? TunnelWalls() : HouseFronts();
        for (int body = 0; body < 5 && !walls.empty(); ++body) {
            ClassicRandom dice(body);
            std::vector<Brush> brushes;
            for (std::size_t tries = 0; tries < 10 * kBrushes && brushes.size() < kBrushes; ++tries) {
                Wall wall = walls[Among(dice, static_cast<int>(walls.size()))];
                if (!isTunnel && Among(dice, 2)) wall.along = {-wall.along.x, -wall.along.y};
                int const angle = 50 + Among(dice, 200), mph = 30 + Among(dice, 70);
                RoughDrive drive(body, false);
                if (auto const brush = BrushWall(drive, server, wall, isTunnel, steers, angle, mph))
                    brushes.push_back(*brush);
            }
            Report(isTunnel ? steers ? "tunnel, held" : "tunnel"
                   : steers ? "front, held"
                            : "house front",
                   body, brushes);
        }
    }
}

// A hunter for a player who stands still, three minutes each.
class Hunt : public TrafficSchool {
public:
    void Run(int number) {
        constexpr int kSteps = 180 * kStepsPerSecond;
        ClassicRandom dice(number);
        GameRandom().Seed(number);
        Vector3 place;
        int search = 0;  // not every city has highways
        do
            place = {Fixed::FromInt(256 + Among(dice, 7680) - 8192), Fixed(),
                     Fixed::FromInt(8192 - 256 - Among(dice, 7680))};
        while (!CanStand(place, ++search < 10'000 ? number : 0));
        Tile const stand = WorldToTile(place);
        Tile begin;
        int tries = 0;
        do begin = {stand.x + Among(dice, 17) - 8, stand.y + Among(dice, 17) - 8};
        while (++tries < 500 && (!IsOnMap(begin) || !IsBetween(City().BuildMap[begin.x][begin.y], 29, 43)));
        if (tries == 500) return;
        IVehicle& player = PutPlayer(stand);
        player.SetPosition(place);
        CAIDriver& hunter = Put(StrategyType::kHunter, begin);
        IVehicle& car = *hunter.GetVehicle();
        Fixed lastHeight;
        int hanging = 0, quiet = 0, hung = 0, longest = 0;
        std::size_t shots = 0;
        bool near = false;
        Drive(kSteps, [&] {
            hanging = car.IsAlive() && car.airborne && car.Position().y == lastHeight ? hanging + 1 : 0;
            lastHeight = car.Position().y;
            hung += hanging > 10;
            Tile const apart = car.GetTile() + Tile{-stand.x, -stand.y};
            bool const isNear = std::abs(apart.x) <= 4 && std::abs(apart.y) <= 4;
            near |= isNear;
            quiet = isNear && car.IsAlive() && weapons.shots.size() == shots ? quiet + 1 : 0;
            shots = weapons.shots.size();
            longest = std::max(longest, quiet);
        });
        ++hunts_, hangs_ += hung > 20, circles_ += longest >= 60 * kStepsPerSecond, away_ += !near;
        if (hung > 20 || longest >= 60 * kStepsPerSecond || !near)
            std::printf(
                "  rival %d: player on %d, %d (code %d), hunter from %d, %d: hung %d steps, %d steps without "
                "a shot, now at %d, %d\n",
                number, stand.x, stand.y, City().BuildMap[stand.x][stand.y], begin.x, begin.y, hung, longest,
                car.GetTile().x, car.GetTile().y);
        DestroyComputerCars();
        DestroyVehicle(&player);
        weapons.shots.clear();
    }
    void Report() const {
        std::printf("%d hunts: %d hang, %d circle a minute without a shot, %d never come near\n", hunts_,
                    hangs_, circles_, away_);
    }

private:
    // On a street, below a highway, or between houses.
    static bool CanStand(Vector3& place, int number) {
        Tile const tile = WorldToTile(place);
        int const code = City().BuildMap[tile.x][tile.y];
        bool const isRight = number % 4 == 0   ? IsBetween(code, 29, 43)
                             : number % 4 == 1 ? IsHighwayDeck(code)
                                               : IsBuilding(code);
        if (City().BitsMap[tile.x][tile.y] & kTileWater || !isRight) return false;
        place.y = GetTerrainHeight(place.x, place.z);
        return !IsInsideHouse(place + Vector3{Fixed(), 3_fx, Fixed()});
    }
    int hunts_ = 0, hangs_ = 0, circles_ = 0, away_ = 0;
};

}  // namespace

int main(int count, char** words) {
    auto const city = count > 1 ? LoadCity(words[1]) : nullptr;
    if (!city) return std::puts("rough_drives CITY [BODY [PLACE [NUMBER]]]"), 2;
    CityFlight flight(Hour::kDay);
    flight.Enter(*city);
    Catalogue().BuildCatalog();
    std::string const body = count > 2 ? words[2] : "";
    int const number = count > 4 ? std::atoi(words[4]) : -1;
    if (body == "rivals") {
        static Hunt hunt;
        Course().Build();
        for (int i = 0; i < 100; ++i)
            if (count < 4 || std::atoi(words[3]) == i) hunt.Run(i);
        hunt.Report();
    } else if (body == "well" || body == "ramps" || body == "brushes") {
        static Server server;
        Above().server = &server;
        body == "well"    ? DriveWell()
        : body == "ramps" ? DriveRamps()
                          : (BrushWalls(server, false), BrushWalls(server, true));
    } else {
        for (int i = 0; i < 5; ++i)
            if (body.empty() || std::atoi(body.c_str()) == i)
                DriveRoughly(i, count > 3 ? words[3] : "", number);
    }
    std::fflush(stdout), std::_Exit(0);
}
