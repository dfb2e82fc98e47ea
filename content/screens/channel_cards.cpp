/*
 * Composes the title card of a channel: rays and a road on a canvas, a rendered car put on them,
 * then lettering on the finished picture. Both kinds of card share Scene and end in OnTube, which
 * fits them to the television; the dim one has no lettering. The channel number indexes the shows
 * and the channels alike, so both tables must keep the same order.
 */
#include "content/screens/channel_cards.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "content/models/bodies.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "content/screens/canvas.h"
#include "content/screens/lettering.h"
#include "content/screens/television.h"
#include "content/sheet/view.h"
#include "content/textures/library.h"
#include "content/textures/signs.h"

namespace content {
namespace {

constexpr int kWidth = 441, kHeight = 210;
constexpr int kHeroX = 290, kHeroY = 134;  // its middle
constexpr std::uint8_t kGold = 127;
constexpr double kDim = .28;

struct Show {
    char const *callSign, *firstLine, *secondLine;
    BodyKind hero;
    int body, frontWheel;  // models; the rear wheel follows the front one
};
constexpr Show kShows[]{{"KMIX", "ANYTHING", "GOES", BodyKind::Sedan, 421, 414},
                        {"KYAL", "SPECIAL", "DELIVERY", BodyKind::Van, 422, 416},
                        {"KJAZ", "WHITE KNIGHT", "BLACK COFFEE", BodyKind::Sport, 418, 408},
                        {"KTEC", "HOME BEFORE", "DARK", BodyKind::Compact, 419, 410},
                        {"KROC", "RED MIST", "RACING", BodyKind::Race, 420, 412}};

// The car on its wheels, seen from the front left. What is open shows the card.
Picture Hero(Show const& show) {
    Body const& body = BodyOf(show.hero);
    Model car;
    car.Put(AllModels().Make(show.body), {});
    for (double const side : {-1., 1.}) {
        auto const put = [&](int wheel, double axle, double radius) {
            // Half a width to either side of the middle, drawn in by .7, and raised by its own
            // radius so that it stands on height 0.
            car.Put(AllModels().Make(wheel), {side * (body.HalfWidthAt(axle) - .7), radius, axle});
        };
        put(show.frontWheel, body.frontAxle, body.frontWheel);
        put(show.frontWheel + 1, body.rearAxle, body.rearWheel);
    }
    // Moves the viewpoint back for long or tall cars, whichever asks for more: a length of 30
    // gives 1.25, so 40 becomes 50.
    double const away = std::max((body.Nose() - body.Tail()) / 24, body.cabin[2].height / 7.5);
    // Twice the hero's middle in size, so the middle of the view falls on (290, 134) when it is
    // put at the card's corner. What reaches beyond the card is clipped.
    View view(DayTextures(), 2 * kHeroX, 2 * kHeroY, kOpen);
    view.LookFrom({0, 11 * away, -40 * away, 0, 12.5, 435, false});
    view.Draw(tarmavox::Model(ToEngine(car.TurnedBy(142), 1)), 0, 0, 0);
    return view.Result();
}

// Rays in the channel's colour, the road, and the hero on it.
Picture Scene(Show const& show, Channel const& channel) {
    Canvas canvas(kWidth, kHeight);
    canvas.Cover(channel.ramp, [&channel](int x, int y) {
        double const across = x + .5 - 300, down = y + .5 - 150;
        // Adding 366 keeps the angle positive for fmod. A turn holds exactly 15 periods of 24
        // degrees, half of each darker, so the rays meet without a seam where atan2 jumps from 180
        // to -180.
        double const degrees = std::atan2(down, across) * 180 / std::numbers::pi + 366;
        return channel.shade + .5 - (std::fmod(degrees, 24) < 12 ? 1.8 : 0) - std::hypot(across, down) / 120;
    });
    // Reaches nine pixels over three sides, so that just its upper edge shows.
    canvas.Fill(Plate(-9, 168, kWidth + 9, kHeight + 9, 0), Ramp::Asphalt, [](int x, int y) {
        // Dashes of 36 pixels in every 60, on rows 187 to 189.
        bool const isLine = std::abs(y - 188) < 2 && x % 60 < 36;
        return 5.6 - (y - 168) / 30. + 7 * isLine;
    });
    // After the road and before the car, so the shadow darkens the one and not the other.
    canvas.Cast(Tube(190, 158, 398, 186, 2), {0, 0, 10, .6});
    canvas.Put(Hero(show), 0, 0, Plate(0, 0, kWidth, kHeight, 0));
    return canvas.Finish();
}

// With scan lines, and with open corners where the television's tube is round.
Picture OnTube(Picture card) {
    constexpr int left = 30, top = 28;
    // Moves the television's tube into the card's own coordinates; the offsets have to match the
    // place where the card is shown.
    Shape const tube = Tube(kTube.left - left, kTube.top - top, kTube.right - left, kTube.bottom - top);
    AddScanLines(card, tube, 1);
    for (int y = 0; y < kHeight; ++y)
        for (int x = 0; x < kWidth; ++x)
            if (!tube.Has(x, y)) card.At(x, y) = kOpen;
    return card;
}

}  // namespace

Picture ChannelCard(int channel) {
    Show const& show = kShows[channel];
    Picture card = Scene(show, kChannels[static_cast<std::size_t>(channel)]);
    // From the deepest layer to the top one: two black copies, 3 and 2 pixels down and right, then
    // the gold letters over them. The other order would bury the gold.
    for (int const depth : {3, 2, 0}) {
        std::uint8_t const ink = depth ? kBlack : kGold;
        Write(card, 14 + depth, 12 + depth, show.firstLine, Letters::Menu, 50, ink);
        Write(card, 14 + depth, 50 + depth, show.secondLine, Letters::Menu, 50, ink);
    }
    Write(card, 16, 176, show.callSign, Letters::Menu, 30, kBlack);
    Write(card, 14, 174, show.callSign, Letters::Menu, 30, kWhite);
    return OnTube(std::move(card));
}

Picture DimChannelCard(int channel) {
    Picture card = Scene(kShows[channel], kChannels[static_cast<std::size_t>(channel)]);
    ColourMap const dim = DimMap(kDim);
    // Has to come before OnTube, or the map would also change the entry that marks open pixels.
    for (std::uint8_t& entry : card.texels) entry = dim[entry];
    return OnTube(std::move(card));
}

}  // namespace content
