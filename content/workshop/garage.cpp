// The station's workshop, where cars are repaired and fitted out.
#include "content/textures/signs.h"
#include "content/workshop/furniture.h"
#include "content/workshop/goods.h"
#include "content/workshop/studio.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

// Boxes are left, top, right, bottom in pixels of the garage screen. kServicePanel gives
// ServicePage its size, 425 - 233 = 192 by 298 - 8 = 290; the name plate is cut from the finished
// screen as a picture of its own.
constexpr Box kGauge{75, 141, 203, 157}, kServicePanel{233, 8, 425, 298}, kNamePlate{452, 19, 622, 61};
constexpr int kKeyWidth = 88, kKeyHeight = 28;

// AddMonitors paints this shape and GarageScreen lays the scan lines over it, so both take it from
// here to stay in register. Channel 0 spans columns 30 to 94, channel 4 spans 354 to 418.
Shape MonitorTube(int channel) {
    return Tube(30 + 81 * channel, 329, 94 + 81 * channel, 375, 5);
}

// Every channel is watching.
void AddMonitors(Canvas& canvas) {
    AddHousing(canvas, {14, 380, 432, 388}, 3, Ramp::Earth, 8);
    for (int channel = 0; channel < 5; ++channel) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(channel)];
        int const left = 24 + 81 * channel;
        AddHousing(canvas, {left, 323, left + 76, 381}, 9);
        canvas.Add(MonitorTube(channel), {ramp, shade - 2, 6, 3, 2, 0, true});
        // Column left + 38 and row 352 are the middle of the tube: for channel 0, 62 lies halfway
        // between 30 and 94. The last argument runs from -2 to 2.
        canvas.Face(left + 38, 352, 16, channel - 2);
    }
}

// The front looks towards -z, so the drawers at -5.5 stand out half a unit from the body at -5.
// The wheels have their axles at y = 1.3 and a radius of 1.3, and so touch the floor.
Solid ToolChest() {
    Material const paint = Enamel(Ramp::Red, 8);
    Solid chest;
    chest.Block({-13, 2, -5}, {13, 15, 5}, .7, paint);
    chest.Block({-13.4, 14.6, -5.4}, {13.4, 15.4, 5.4}, .3, kRubber);
    for (double const x : {-6.2, 6.2}) {
        for (double const y : {3., 7., 11.}) {
            chest.Block({x - 5.7, y, -5.5}, {x + 5.7, y + 3.3, -4}, .3, paint);
            chest.Block({x - 3, y + 1.6, -6.1}, {x + 3, y + 2.3, -5}, .3, kChrome);
        }
        chest.Rod({1.7 * x, 1.3, -4.6}, {1.7 * x, 1.3, -3.4}, 1.3, kRubber);
    }
    return chest;
}

void AddStock(Canvas& canvas) {
    Solid drums, wheels = SetOfWheels(Tread::Standard);
    drums.Put(Drum(Enamel(Ramp::Teal, 9)), {-5, 0, 3});
    drums.Put(Drum(Enamel(Ramp::Yellow, 11)), {3, 0, 0});
    // Photograph scales each solid to its own frame and sets it on the frame's lower edge, so
    // sizes don't compare between these four.
    Photograph(canvas, drums, {16, 394, 106, 472}, {8, 16});
    Photograph(canvas, wheels, {108, 408, 204, 472}, {20, 16});
    Photograph(canvas, DraftEngine(Grade::Better), {208, 398, 300, 472}, {40, 18});
    Photograph(canvas, ToolChest(), {308, 394, 430, 474}, {14, 14});
}

// What it is on yellow, what it costs on cream.
void AddPricePlate(Canvas& canvas, Box box, int priceLeft, ButtonLook look) {
    AddButton(canvas, ButtonKind::Plate, box, look);
    // priceLeft is a column of the canvas, not a distance from box.left. For the name plate the
    // hollow runs from 551 to 618 and from 23 to 57.
    AddHollow(canvas, {priceLeft, box.top + 4, box.right - 4, box.bottom - 4}, 3, Ramp::Concrete, 13.5);
}

Canvas Workshop() {
    Canvas canvas = Room(Ramp::Teal, 420);
    canvas.Bars(0, 302, 640, 3);
    AddTurntable(canvas, -36, 25, 104);
    AddHousing(canvas, {50, 135, 216, 163}, 6);
    AddReadOut(canvas, kGauge);
    canvas.Fill(Plate(57, 142, 66, 156, 1.5), Ramp::Red, 7);
    canvas.Fill(Plate(59, 144, 64, 148, 0), Ramp::Concrete, 14);
    canvas.Fill(Capsule(68, 145, 68, 153, .8), Ramp::Asphalt, 2);
    AddHousing(canvas, {30, 160, 219, 298});
    AddHollow(canvas, {38, 164, 211, 283}, 5, Ramp::Night, .6);
    for (double const x : {42, 207}) AddScrew(canvas, x, 289);
    AddMonitors(canvas);
    AddStock(canvas);
    AddHousing(canvas, {229, 4, 429, 302}, 11, Ramp::Concrete, 11.8);
    AddHousing(canvas, {444, 80, 652, 378}, 10);
    AddHollow(canvas, {450, 85, 648, 372}, 4, Ramp::Night);
    canvas.Cast(Plate(kNamePlate.left, kNamePlate.top, kNamePlate.right, kNamePlate.bottom, 6));
    AddPricePlate(canvas, kNamePlate, 551, ButtonLook::Normal);
    return canvas;
}

// Scan lines and blacking out work on a Picture, so they have to follow Finish().
Picture GarageScreen() {
    Picture picture = Workshop().Finish();
    for (int channel = 0; channel < 5; ++channel) AddScanLines(picture, MonitorTube(channel));
    BlackOut(picture, kGauge);
    return picture;
}

Picture GaugeLamp() {
    Canvas canvas(6, 16);
    canvas.Add(Plate(.3, 1, 5.2, 15, 1.5), {Ramp::Grass, 10, 2, 3, 1.2});
    return canvas.Finish();
}

Picture InUseKnob() {
    Canvas canvas(13, 13);
    canvas.Fill(Disc(6.5, 6.5, 6.5), Ramp::Asphalt, 0);
    canvas.Add(Disc(6.5, 6.5, 5.4), {Ramp::Fire, 10.5, 4, 4, 1});
    return canvas.CutOut();
}

// --- The service panel ---

enum Page { kRepairs, kGas, kAmmunition };

// Tab numbers are the values of Page and also index ramps, so all of them must keep one order.
// Tabs are 33 wide at a step of 35: the first spans 4.5 to 37.5, the second begins at 39.5.
void AddTabs(Canvas& canvas, Page page) {
    constexpr Ramp ramps[]{Ramp::Red, Ramp::Yellow, Ramp::Grass};
    for (int tab = 0; tab < 3; ++tab) {
        bool const open = tab == page;
        double const x = 21 + 35 * tab;
        Shape const key = Plate(x - 16.5, 3, x + 16.5, 39, 5);
        if (open) canvas.Cast(key, {1, 2, 4});
        canvas.Add(key, {ramps[tab], open ? 8.6 : 4.4, 4, 3, .6, 0, !open});
        auto const ink = [&](Shape const& shape) { canvas.Fill(shape, Ramp::Concrete, open ? 15 : 10); };
        if (tab == kRepairs) {
            ink(Without(Disc(x + 4.5, 16, 6.5), Capsule(x + 5, 15.5, x + 12, 8.5, 2.6)));
            ink(Capsule(x - 8, 29, x + 1, 20, 2.4));
        } else if (tab == kGas) {
            ink(Without(Plate(x - 9, 11, x + 4, 31, 2), Plate(x - 6.5, 14, x + 1.5, 20, 0)));
            ink(Capsule(x + 8, 17, x + 8, 27, 1.1));
            ink(Capsule(x + 4, 27, x + 8, 27, 1.1));
            ink(Capsule(x + 6, 13, x + 8, 17, 1.1));
        } else {
            for (double const at : {x - 7.5, x, x + 7.5})
                ink(Polygon({{at - 2.5, 31}, {at - 2.5, 17}, {at, 10}, {at + 2.5, 17}, {at + 2.5, 31}}));
        }
    }
    for (int slot = 0; slot < 4; ++slot)
        AddHollow(canvas, {120, 9 + 7 * slot, 184, 12 + 7 * slot}, 1.5, Ramp::Concrete, 5);
}

// Each page gives the fields that the game writes into.
std::vector<Box> AddRepairRows(Canvas& canvas) {
    std::vector<Box> fields;
    // top is the middle of a plate 48 high and also the upper edge of its field, so the field lies
    // in the lower half.
    for (int const top : {66, 119, 171, 224}) {
        canvas.Add(Plate(5, top - 24, 188, top + 24, 5), {Ramp::Concrete, 12.8, 3, 2, .4});
        fields.push_back({52, top, 181, top + 16});
    }
    return fields;
}

std::vector<Box> AddPump(Canvas& canvas) {
    for (int step = 0; step < 40; ++step) {
        // The sine runs through half a wave in 40 steps, as 40 * .0785 is about pi: the hose
        // starts at (146, 128), sags to about (160, 242) and ends near (175, 148), where the
        // nozzle begins.
        auto const hose = [](int at) {
            return std::pair{146 + at * .72, 128 + 104 * std::sin(at * .0785) + at * .5};
        };
        canvas.Fill(
            Capsule(hose(step).first, hose(step).second, hose(step + 1).first, hose(step + 1).second, 2.6),
            Ramp::Asphalt, 2);
    }
    canvas.Add(Capsule(175, 148, 173, 126, 4.4), {Ramp::Glass, 10, 4, 4});
    canvas.Add(Capsule(173, 126, 158, 112, 2.2), {Ramp::Glass, 10, 2, 4});
    canvas.Cast(Disc(99, 62, 19));
    canvas.Add(Disc(99, 62, 19), {Ramp::Red, 7.5, 5, 3});
    canvas.Add(Disc(99, 62, 14), {Ramp::Concrete, 14, 4, 2});
    canvas.Fill(Disc(99, 66, 6), Ramp::Fire, 8);
    // The triangle's base meets the edge of the disc: 3 above its centre the half width is sqrt(36
    // - 9) = 5.2, hence 93.8 and 104.2.
    canvas.Fill(Polygon({{93.8, 63}, {99, 51}, {104.2, 63}}), Ramp::Fire, 8);
    // Painted after the hose and the sign, so that it covers the start of the one and the foot of
    // the other.
    AddHousing(canvas, {42, 78, 156, 246}, 16, Ramp::Red, 7.5);
    canvas.Add(Plate(52, 85, 146, 105, 7), {Ramp::Yellow, 12, 3, 2});
    canvas.Add(Plate(50, 113, 148, 239, 6), {Ramp::Concrete, 13.6, 3, 2, .4, 0, true});
    canvas.Add(Plate(36, 242, 162, 250, 3), {Ramp::Asphalt, 4, 3, 3});
    return {{75, 148, 123, 160}, {75, 183, 123, 195}, {75, 220, 123, 232}};
}

Picture ServicePage(Page page) {
    auto const [left, top, right, bottom] = kServicePanel;
    Canvas canvas(right - left, bottom - top);
    // Reaches 4 beyond the canvas, so its rounded edge is cut off. Placed at kServicePanel it
    // coincides with the housing from (229, 4) to (429, 302) in Workshop, which has the same ramp
    // and shade.
    canvas.Add(Plate(-4, -4, canvas.Width() + 4, canvas.Height() + 4, 11), {Ramp::Concrete, 11.8, 7, 3.2});
    AddTabs(canvas, page);
    if (page == kAmmunition) AddHollow(canvas, {10, 46, 188, 202}, 5, Ramp::Night, .6);
    if (page == kAmmunition) AddHazardStripes(canvas, Plate(10, 209, 188, 217, 2));
    // Only the chosen helper runs, and it paints before it returns its fields. The hollows must
    // come after it, or its plates would cover them. The ammunition page has no fields, so both
    // loops below do nothing.
    auto const fields = page == kRepairs ? AddRepairRows(canvas)
                        : page == kGas   ? AddPump(canvas)
                                         : std::vector<Box>();
    for (Box const field : fields)
        AddHollow(canvas, {field.left - 2, field.top - 2, field.right + 2, field.bottom + 2});
    Picture picture = canvas.Finish();
    // Blacks out the field alone; the 2 pixels that the hollow adds around it stay.
    for (Box const field : fields) BlackOut(picture, field);
    return picture;
}

Picture FullServiceStrip() {
    return Strip(174, kKeyHeight, 3, [](Canvas& canvas, int look) {
        AddPricePlate(canvas, canvas.Whole(), 104, static_cast<ButtonLook>(look));
    });
}

}  // namespace

// carName paints the whole garage again and cuts the plate from it, so it matches that part of the
// screen.
std::vector<Maker> GarageMakers() {
    return {WorkshopBitmap("garage", GarageScreen),
            WorkshopBitmap("carName", [] { return PartOf(GarageScreen(), kNamePlate); }),
            WorkshopBitmap("Gasgge", GaugeLamp),
            WorkshopBitmap("inUse", InUseKnob),
            WorkshopBitmap("fsButn", FullServiceStrip),
            WorkshopBitmap("garButn", [] { return ButtonStrip(ButtonKind::Key, kKeyWidth, kKeyHeight); }),
            WorkshopBitmap("lotButn", [] { return ButtonStrip(ButtonKind::Key, 128, kKeyHeight); }),
            WorkshopBitmap("garage_s", ScrollBarStrip),
            WorkshopBitmap("check1", [] { return SwitchStrip(34, 22); }),
            WorkshopBitmap("tab1", [] { return ServicePage(kRepairs); }),
            WorkshopBitmap("tab2", [] { return ServicePage(kGas); }),
            WorkshopBitmap("tab3", [] { return ServicePage(kAmmunition); })};
}

}  // namespace content
