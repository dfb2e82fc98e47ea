// The words in which episodes are written. Each channel's file tells six of them; production.cpp turns one
// into the events and groups of a scenario.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/formats/scenario.h"

namespace content::episodes {

using tarmavox::Tile;

constexpr int Time(int minutes, int seconds) {
    return 60 * minutes + seconds;
}

inline constexpr char kZezediza[] = "zezediza.pvx", kMowerdale[] = "mowerdale.pvx",
                      kFiveBars[] = "fivebars.pvx", kIslaReplay[] = "islareplay.pvx",
                      kSlipRoad[] = "sliproad.pvx", kUpperStatic[] = "upperstatic.pvx",
                      kPortAntenna[] = "portantenna.pvx";

// --- The player's car and money ---

// In the order of the stock cars.
enum Body { kOwnCar, kCompact, kRaceCar, kSedan, kSport, kVan };

struct Terms {
    Body car = kOwnCar;
    bool kept = false;  // by a winner; the car lot is open then
    std::optional<int> money = {};
    bool isBudget = false;

    // Added to the channel's money.
    Terms Plus(int dollars) const { return {car, kept, dollars, false}; }
    // Stands in for that money, and a winner keeps what is left.
    Terms Budget(int dollars) const { return {car, kept, dollars, true}; }
};
inline Terms Gives(Body car) {
    return {car, true};
}
inline Terms Lends(Body car) {
    return {car, false};
}

// --- The computer's cars ---

enum Driver { kCop, kHunter, kRacer, kRogue, kSpeeder, kCourier, kBoss, kAlly };

// Without a place they start anywhere. Hunters and bosses cruise at 40, speeders and couriers at 45, allies
// at 25; the police allow 50 in streets and 80 on highways.
class Cars {
public:
    Cars(int count, Driver driver, int skill);

    Cars& At(Tile tile);
    Cars& In(Body body);
    Cars& Mph(int speed);
    // Of racers: they keep ahead as long as the highest allows. One who starts at full throttle must not
    // catch them on the first straight, or they turn him off the road.
    Cars& Mph(int lowest, int highest);
    Cars& WhoAllow(int speed) { return Mph(speed); }
    Cars& Leash(int tiles);  // how far they stray
    Cars& Back();            // after a wreck
    Cars& After(int seconds);
    Cars& For(Tile building);  // which a rogue blows up

    tarmavox::ScenarioAIGroup group;
};

// --- On the road ---

// As the game numbers them: small packs, then weapons and parts.
enum Item {
    kBullets = 1,
    kMissiles = 3,
    kOil = 4,
    kWrench = 6,
    kGas = 8,
    kArmour = 10,
    kBattery = 12,
    kGun = 13,
    kLauncher = 14,
    kOilSlick = 17,
    kShield = 18,
    kHopper = 20,
    kAirfoil = 21,
};

using Things = std::vector<tarmavox::ScenarioPackage>;
Things Lying(Item item, std::vector<Tile> const& tiles);
// Paid at once, and the message line says how much.
Things Cash(int dollars, std::vector<Tile> const& tiles);
// Without a time limit. No address is near the start or a place of the goal: there a wrecked player comes
// back, with all that he carries.
Things Parcel(Tile from, Tile to, int dollars);
// With three seconds for each tile as the crow flies; then it goes off in the car, and another lies there.
Things Bomb(Tile from, Tile to);

// --- What happens ---

// Wrecks, deliveries and earnings count from the start. In a goal only a single one has a label: what asks
// for several, or for money, is put into words by the game, which counts down.
class Event {
public:
    Event(tarmavox::ScenarioEvent::Trigger trigger, std::vector<int> arguments, std::string label);

    Event& EveryTime();
    Event& Times(int count);
    Event& Adds(int seconds);
    Event& Pays(int dollars);
    Event& Says(std::string line);
    Event& Banner(std::string word);
    Event& Sounds(std::string file);

    tarmavox::ScenarioEvent event;
};
Event Enter(Tile corner, Tile otherCorner, std::string label = {});
// A tile with its eight neighbours.
Event Go(Tile tile, std::string label);
// Done as soon as what lies on that tile has been taken, and to be done again when it lies there again.
Event Fetch(Tile tile, std::string label);
// Within four tiles.
Event Near(Tile tile);
Event Wreck(int count, Driver driver, std::string label = {});
Event Deliver(int count, std::string label = {});
Event Earn(int dollars, std::string label = {});
Event RogueArrives();

// Decides nothing, and brings cars, time or money.
struct Then {
    Event when;
    std::vector<Cars> cars = {};
    std::vector<Things> road = {};
};

// A way to lose by any of some events, with the sentence that warns of it in the briefing.
struct Loss {
    std::string warning;
    std::vector<Event> when;
    std::string lastWord;  // of the host
    // What he calls while there is still time to turn round, where it is lost by driving somewhere.
    std::string call = {};
    // When he calls it. For a place: in an area that all ways there lead through, gardens too. It ends a tile
    // before the streets that pass by, where corners are cut.
    std::vector<Event> callAt = {};
};

// It starts on its first gate. Rivals get in the way; only the clock wins against the player.
struct Race {
    int laps = 0;
    std::vector<Tile> gates = {};
    int secondsPerGate = 0;
};

// Whose closing films an episode has.
inline constexpr char kKyalFilms[] = "zippy", kKjazFilms[] = "galahad", kKtecFilms[] = "granny",
                      kKrocFilms[] = "racer";

struct Episode {
    std::string title;  // with its number, for episodes are listed in the order of their names
    std::string city;
    Tile start = {};  // the car looks north there, or west where no road leads north
    int clock = 0;    // seconds
    int award = 0;    // dollars
    int par = 60;     // mph that are enough to win
    Terms terms = {};
    std::string films = {};  // only KMIX says: it has none of its own
    std::string briefing;    // it goes on with the ways to lose, and the clock
    // Places first, in their order: the map marks the next. Then what may be done at any time.
    std::vector<Event> goal = {};
    Race race = {};
    std::vector<Things> road = {};
    int streetParcels = 0;  // on every hundred tiles
    std::vector<Cars> cars = {};
    std::vector<Then> then = {};
    std::vector<Loss> lost = {};
    bool blasts = false;    // at the start, and when it is lost
    std::string win, lose;  // the host's last word, when the goal is reached and when the clock has run out
};

struct Channel {
    std::string callSign;
    std::string folder;
    std::string winHost, loseHost;
    std::vector<Episode> episodes;
};
Channel Kmix();
Channel Kyal();
Channel Kjaz();
Channel Ktec();
Channel Kroc();

}  // namespace content::episodes
