// Subways, pipes and tunnels. They lie on the underground's own ground, and bring none along.
#include <cmath>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

constexpr int kSubways = 319, kTunnel = 352, kStation = 353;
// Fifteen pieces, two crossings with a subway, and the pipe under a building.
constexpr int kDryPipes = 334, kWetPipes = 450;

// The same figure several times, each a row higher: it becomes a body with a lit top.
void Stack(TilePainting& painting, Piece piece, double halfWidth, int rows, int side, Shader const& top) {
    for (int row = 0; row <= rows; ++row) {
        auto const shader = [&](Sample const& at) {
            return !IsOnStrips(piece.sides, halfWidth, at) ? kNoPaint : row < rows ? side : top(at);
        };
        painting.Floor(shader, piece.slope, static_cast<double>(row) / (3 << painting.Zoom()));
    }
}

void LaySubway(TilePainting& painting, Piece piece) {
    int const zoom = painting.Zoom();
    Stack(painting, piece, .26, zoom, kRed + 2, [&](Sample const& at) {
        bool const isRail = !IsOnStrips(piece.sides, .06, at) && IsOnStrips(piece.sides, .13, at);
        return zoom == 2 && isRail ? kRed + 10 : kRed + 6;
    });
}

// The pipes under buildings are thin and dull, so that the mains stand out among them.
enum class Pipe { kMain, kBranch };

void LayPipe(TilePainting& painting, Piece piece, Pipe pipe, bool isWet) {
    int const zoom = painting.Zoom();
    bool const isMain = pipe == Pipe::kMain;
    double const onePixel = .26 / (1 << zoom);
    Stack(painting, piece, std::max(isMain ? .13 : 0, onePixel), isMain ? zoom : 0,
          isWet ? kBlue + 3 : kGrey + 7, [&](Sample const& at) {
              if (!isWet) return kGrey + (isMain ? 13 : 7);
              return (isMain ? kFountain : kSea).At(static_cast<int>(8 * (at.x + at.y)));
          });
}

void PaintPipes(winkivra::cEditableTileSet& set, int zoom, int number, bool isWet) {
    for (Piece const piece : kPieces) {
        TilePainting painting(zoom);
        LayPipe(painting, piece, Pipe::kMain, isWet);
        painting.StoreIn(set, number++);
    }
    for (int const subway : {kAlongY, kAlongX}) {
        TilePainting painting(zoom);
        LaySubway(painting, {subway});
        LayPipe(painting, {kAllSides - subway}, Pipe::kMain, isWet);
        painting.StoreIn(set, number++);
    }
    TilePainting painting(zoom);
    LayPipe(painting, {kAllSides}, Pipe::kBranch, isWet);
    painting.StoreIn(set, number);
}

}  // namespace

void PaintUnderground(winkivra::cEditableTileSet& set, int zoom) {
    int number = kSubways;
    for (Piece const piece : kPieces) {
        TilePainting painting(zoom);
        LaySubway(painting, piece);
        painting.StoreIn(set, number++);
    }
    PaintPipes(set, zoom, kDryPipes, false);
    PaintPipes(set, zoom, kWetPipes, true);

    // One picture serves tunnels of both directions.
    TilePainting tunnel(zoom);
    tunnel.Box({.15, .15}, {.85, .85, .2}, {kYellow + 8, kYellow + 5, kYellow + 3});
    if (zoom > 0) tunnel.Box({.3, .3, .2}, {.7, .7, .2}, {kGrey + 4, kNoPaint, kNoPaint});
    tunnel.StoreIn(set, kTunnel);

    TilePainting station(zoom);
    LaySubway(station, {kAllSides});
    station.Box({.2, .2}, {.8, .8, .5}, {kConcrete + 14, kConcrete + 11, kConcrete + 7});
    station.StoreIn(set, kStation);
}

}  // namespace content
