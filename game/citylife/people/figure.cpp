/*
 * Runs the single walker. UpdatePeople makes him when there is none and then steps him with the
 * position of the player's car, or takes him out of the city when there is no car. A step moves
 * him along his heading, brings him back near the car if he is lost, pushes him aside if the car
 * is close, and refuses ground that isn't walkable; then it sets his height and his picture. The
 * debug command changes the shared habits, which the next step reads.
 */
#include "game/citylife/people/figure.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <optional>
#include <utility>

#include "game/base/directories.h"
#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/mover.h"
#include "game/citylife/view_edge.h"
#include "game/display/movie_image.h"
#include "game/engine/view.h"
#include "game/formats/kiff.h"
#include "game/formats/tile_codes.h"
#include "game/formats/tweaks.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kModel = 424;
constexpr int kKeepsWithin = 320;  // of the car
constexpr Fixed kPavement = 24_fx, kWalkBeforeChoosing = 64_fx;

struct {
    bool moves = true;
    int speed = 8;        // units per second
    int exclusion = 225;  // the square of the distance at which he jumps aside
} habits;

// The controls of "Figure Parms". They would steer the making of persons.
std::array<std::int32_t, 11> parms{0, 0, 2000, 200, 60, 4, 0, 0, 0, -10, 0};

// Along the street, if he is on one.
Angle ChooseHeading(Tile tile) {
    // One roll serves both cases: 0 and 1 make way 0, 2 and 3 make it a half turn, so he may go
    // either way along a street.
    Angle const any = kQuarterTurn * Roll(4), way = any < kHalfTurn ? 0_fx : kHalfTurn;
    switch (CodeAt(tile)) {
        case 29:
        case 32:
        case 34:
        case 67:
        case 69:
            return way;
        case 30:
        case 31:
        case 33:
        case 68:
        case 70:
            return way + 900_fx;
        case 35:
        case 37:
            return way + 1350_fx;
        case 36:
        case 38:
            return way + 450_fx;
        default:
            return any;
    }
}

// The place itself; a street's pavement; or the next tile, row by row, on which one can walk.
Vector3 FindFooting(Vector3 const& place) {
    Tile tile = WorldToTile(place);
    int const code = CodeAt(tile);
    if (IsWalkable(tile) && !IsBetween(code, 29, 38) && !IsBetween(code, 67, 70)) return place;
    // Goes through x first and wraps at the map's edge. The limit on tries ends the search in a
    // city without walkable land; Step then refuses the place. On a walkable street tile the loop
    // doesn't run, and he is just moved from the middle to the pavement.
    for (int tries = 0; tries < kCitySide * kCitySide && !IsWalkable(tile); ++tries) {
        tile.x = (tile.x + 1) % kCitySide;
        if (tile.x == 0) tile.y = (tile.y + 1) % kCitySide;
    }
    return {TileCentre(tile).x + kPavement, place.y, TileCentre(tile).z + kPavement};
}

class Figure {
public:
    Figure() : clip_(GetPath(DirRoot, "x/ups/gotpack.smk")) {
        item.SetModel(kModel);
        item.flags = MoverFlag::kDrawable;
    }

    void Step(Vector3 const& car) {
        Vector3 const from = item.position;
        // True on the first step, before he has any heading. At speed 0 it stays true, so he
        // chooses again at each step.
        if (velocity_ == Vector3()) Turn(item.GetTile());
        Vector3 to = from;
        if (habits.moves) {
            to += velocity_ * kStepSeconds;
            walked_ += kStepSeconds * habits.speed;
        }

        Vector3 const away{to.x - car.x, 0_fx, to.z - car.z};
        std::int64_t const dx = away.x.Floor(), dz = away.z.Floor(), squared = dx * dx + dz * dz;
        // A figure that has left the city counts as lost too, which is how he returns once there
        // is a car again.
        bool const isLost = squared > kKeepsWithin * kKeepsWithin || !item.IsInCity();
        if (isLost) {
            auto const [sine, cosine] = SinCos(RollAngle());
            // A random point on the circle of 320 units around the car, moved to where he can
            // stand.
            to = FindFooting(car + Vector3{sine * kKeepsWithin, 0_fx, cosine * kKeepsWithin});
        } else if (squared > 0 && squared < habits.exclusion) {
            // The push grows as the car gets closer. With the car 10 units away squared is 100,
            // the factor 225 / 100 = 2.25, and he is moved 22.5 units further, to 32.5. The test
            // for squared > 0 prevents a division by zero.
            to += away * (Fixed::FromInt(habits.exclusion) / static_cast<int>(squared));
        }

        bool const isBarred = !IsWalkable(WorldToTile(to));
        // He stays where he was and chooses a new heading. If he was lost, the next step tries
        // another point around the car.
        if (isBarred) to = from;
        if (isBarred || WorldToTile(to) != item.GetTile() || walked_ > kWalkBeforeChoosing)
            Turn(WorldToTile(to));
        to.y = GetTerrainHeight(to.x, to.z);
        // After a jump Appear marks him as suddenly there; MoveTo would make it look like a walk.
        isLost ? item.Appear(to) : item.MoveTo(to);
        Animate();
    }

    Mover item;

private:
    void Turn(Tile tile) {
        auto const [sine, cosine] = SinCos(ChooseHeading(tile));
        // The speed is built into the velocity here, so a changed speed moves him differently only
        // from his next turn on.
        velocity_ = {sine * habits.speed, 0_fx, cosine * habits.speed};
        walked_ = 0_fx;
    }

    // The clip shows him walking to the right.
    void Animate() {
        if (!clip_.GetTexture() || !item.object || item.object->faces.empty()) return;
        VRFace& face = item.object->faces.front();
        bool const isNew = face.texture != clip_.GetTexture();
        // The clip rests while he is out of view or stopped, but a new texture gets its first
        // frame in either case.
        if (isNew || (habits.moves && IsPointInView(item.position, 16_fx))) clip_.UpdateFrame();
        SetFaceTexture(face, *clip_.GetTexture());
        // When he heads left as the camera sees it, exchanging the u of the face's two points
        // mirrors the picture.
        if (TransformDirection(velocity_, View().cameraMatrix).x < 0_fx && face.vertexCount == 2)
            std::swap(face.texturePoints[0].u, face.texturePoints[1].u);
    }

    VRBmpSmackerBuffer clip_;
    Vector3 velocity_;
    Fixed walked_;  // since he last chose his way
};

std::optional<Figure> figure;

void CreateFigures() {
    SeedRandom16(platform::Milliseconds());
    figure.emplace();
}

}  // namespace

void RegisterFigureParms() {
    std::vector<TweakVariable> controls;
    for (std::int32_t& parm : parms) controls.push_back(&parm);
    RegisterTweakGroup("Figure Parms", std::move(controls));
}

void FigureInitHook() {
    // Static, so that the address handed over stays good after the hook returns.
    static debug_people_command command;
    DebugWindow::AddCommand(&command);
}

void UpdatePeople() {
    if (!figure) CreateFigures();
    if (IVehicle const* const car = PlayerVehicle())
        figure->Step(car->Position());
    else
        figure->item.Leave();
}

void PeopleRestartHook() {
    if (figure) figure->item.Leave();
}

void ShutdownPeople() {
    // Destroying the figure also runs ~Mover, which unlinks him from his cell if he is still in
    // the city.
    figure.reset();
}

void LoadPeople(KIFF const& saved) {
    constexpr std::size_t kChunkSize = 74;
    auto const chunk = saved.Find("STAT"_tag);
    if (!chunk || chunk->size() < kChunkSize) return;
    constexpr struct {
        int control;
        std::size_t offset;
    } kWords[] = {{0, 10}, {1, 18}, {6, 22}, {7, 26}, {8, 14}, {10, 34}};
    // Each word is a control's index in parms and a byte offset in the chunk: control 10 comes
    // from bytes 34 to 37. The size check above covers the furthest of them, and a chunk that is
    // too short changes none.
    for (auto const& word : kWords) parms[word.control] = ByteReader(chunk->subspan(word.offset)).I32Le();
}

void MoveFarthestFigureTo(GroundPoint point) {
    // If the point is more than 320 units from the car, the next Step takes him away again.
    if (figure) figure->item.Appear({point.x, GetTerrainHeight(point.x, point.z), point.z});
}

bool IsWalkable(Tile tile) {
    // This answer must come first, since the tile is used as an index into TerrainMap below.
    if (!IsOnMap(tile)) return true;
    int const code = CodeAt(tile);
    return !IsWaterTerrain(City().TerrainMap[tile.x][tile.y]) &&
           (code <= 43 || IsBetween(code, 63, 68) || IsHighwayRamp(code));
}

CellItem const* GetFigureItem() {
    return figure && figure->item.IsInCity() ? &figure->item : nullptr;
}

void debug_people_command::Run(std::string const& line) {
    std::vector<std::string> words;
    if (SplitWords(line, words) < 2) return;
    if (words[1] == "move" || words[1] == "stop") habits.moves = words[1] == "move";
    if (words.size() < 3) return;
    // Text that isn't a number reads as 0. The exclusion is a squared distance: "people exclusion
    // 400" makes him jump aside within 20 units.
    int const number =
        static_cast<int>(std::clamp(std::strtol(words[2].c_str(), nullptr, 10), -32767L, 32767L));
    if (words[1] == "speed") habits.speed = number;
    if (words[1] == "exclusion") habits.exclusion = number;
}

}  // namespace tarmavox
