/*
 * Gathers the makers of the screens' bitmaps, each a file name with a function that gives its
 * bytes. A table covers pictures that a function without arguments can draw; the credits' colours,
 * the channel cards and four groups of makers are added around it. ScreenMakers builds the list in
 * a fixed order, and none of the table's pictures is drawn until its maker is called.
 */
#include "content/screens/screens.h"

#include "content/paint/bitmap_file.h"
#include "content/screens/boxes.h"
#include "content/screens/buttons.h"
#include "content/screens/channel_cards.h"
#include "content/screens/cockpits.h"
#include "content/screens/dash_pictures.h"
#include "content/screens/desktop.h"
#include "content/screens/helicopter.h"
#include "content/screens/joystick.h"
#include "content/screens/keyboard.h"
#include "content/screens/menu_screens.h"
#include "content/screens/option_panels.h"
#include "content/screens/play_menu.h"
#include "content/screens/preview.h"
#include "content/screens/station_screen.h"

namespace content {
namespace {

struct Row {
    char const* file;
    // A plain function pointer: a lambda fits only if it captures nothing, so sizes and kinds are
    // written inside the table's lambdas.
    Picture (*draw)();
};

// Some names share one drawing, such as the exit and back buttons, but each gets a maker and a
// bitmap of its own. The array has static storage, which ScreenMakers relies on when it keeps
// references to the rows.
constexpr Row kPictures[] = {
    {"bmp/icon.bmp", WindowIcon},
    {"bmp/pointer.bmp", MousePointer},
    {"bmp/tvMenu1.bmp", MenuScreen},
    {"bmp/exitBtn.bmp", [] { return ButtonStrip(ButtonKind::Pill, 98, 27); }},
    {"bmp/backBtn.bmp", [] { return ButtonStrip(ButtonKind::Pill, 98, 27); }},
    {"bmp/tvMenu2.bmp", StationScreen},
    {"bmp/tvNums.bmp", ChannelNumbers},
    {"bmp/tvBtn.bmp", ChannelKnob},
    {"bmp/upBtn.bmp", [] { return ListKeyStrip(ListKey::Up); }},
    {"bmp/selctBtn.bmp", [] { return ListKeyStrip(ListKey::Select); }},
    {"bmp/downBtn.bmp", [] { return ListKeyStrip(ListKey::Down); }},
    {"bmp/upArrow.bmp", [] { return ListArrow(ListKey::Up); }},
    {"bmp/dArrow.bmp", [] { return ListArrow(ListKey::Down); }},
    {"bmp/line.bmp", ListEdge},
    {"bmp/tvIntro.bmp", IntroScreen},
    {"bmp/testPat.bmp", TestPattern},

    {"bmp/MBox.bmp", MessageBoxFrame},
    {"bmp/MBox6.bmp", MessageBoxFrame},
    {"bmp/button.bmp", [] { return ButtonStrip(ButtonKind::Key, 98, 28); }},
    {"bmp/button6.bmp", [] { return ButtonStrip(ButtonKind::Key, 98, 28); }},
    {"bmp/NetText.bmp", [] { return TypingField(120); }},
    {"bmp/MBoxCht.bmp", [] { return TypingField(270); }},
    {"bmp/SndyMenu.bmp", LevelsWindow},
    {"bmp/radio1.bmp", [] { return RadioStrip(28, 28); }},
    {"bmp/files.bmp", FilesWindow},
    {"bmp/playmenu.bmp", PlayMenuFrame},
    {"bmp/play1.bmp", PlayMenuIcons},

    {"bmp/dash/dmgmask.bmp", DamageMask},
    {"bmp/mirror.bmp", MirrorFrame},
    {"bmp/numfont.bmp", NumberStrip},
    {"bmp/noweap.bmp", EmptyWeaponCell},
    {"weapons/gunico.bmp", GunIcon},
    {"weapons/misslico.bmp", MissileIcon},
    {"weapons/oilico.bmp", OilIcon},
    {"bmp/delicob.bmp", [] { return PackageMarker(12); }},
    {"bmp/delicos.bmp", [] { return PackageMarker(8); }},
    {"bmp/locicob.bmp", [] { return GoalMarker(12); }},
    {"bmp/locicos.bmp", [] { return GoalMarker(8); }},

    {"bmp/render.bmp", RenderPanel},
    {"bmp/rendscrl.bmp", [] { return SliderThumb(16, 24); }},
    {"bmp/sound.bmp", SoundPanel},
    {"bmp/volumeh.bmp", [] { return SliderTrack(170, 29); }},
    {"bmp/volumev.bmp", [] { return SliderTrack(29, 172); }},
    {"bmp/radiotv.bmp", StationDial},
    {"bmp/station.bmp", StationNeedle},
    {"bmp/input.bmp", ControlsPanel},
    {"bmp/menu4.bmp", SummaryPanel},
    {"bmp/keyboard.bmp", KeyboardPicture},
    {"bmp/keylight.bmp", KeyboardLamps},
    {"bmp/nontext.bmp", KeySymbols},
    {"bmp/joystick.bmp", JoystickPicture},
    {"bmp/jbutton.bmp", JoystickButtons},
    {"bmp/jslider.bmp", JoystickSliders},
    {"bmp/jhandle.bmp", StickHandle},
    {"bmp/jhbase.bmp", StickArrows},

    {"bmp/check.bmp", [] { return SwitchStrip(48, 28); }},
    {"bmp/radio.bmp", [] { return RadioStrip(22, 22); }},
    {"bmp/scroll.bmp", ScrollBarStrip},
    {"bmp/sliderbh.bmp", [] { return SliderTrack(220, 26); }},
    {"bmp/sliderbv.bmp", [] { return SliderTrack(26, 200); }},
    {"bmp/sliderth.bmp", [] { return SliderThumb(16, 24); }},
    {"bmp/slidertv.bmp", [] { return SliderThumb(24, 16); }},
    {"bmp/pb1_20.bmp", PopupMenuSkin},
};

// Only its colours count: the credits' texts name two entries, for headings and for names.
tarmavox::Bytes MakeCreditColours() {
    constexpr std::size_t headings = 176, names = 87;
    // A copy, so that the two changes do not reach the palette of other bitmaps.
    std::array<Rgb, 256> colours = Palette();
    colours[headings] = ShadeColour(Ramp::Yellow, 13);
    colours[names] = ShadeColour(Ramp::Concrete, 15);
    // Eight by eight texels are enough to carry the colours, which are passed along with the
    // picture here.
    return MakeBitmap(BlankPicture(8, 8), colours);
}

}  // namespace

std::vector<Maker> ScreenMakers() {
    std::vector<Maker> makers{{"bmp/credit.bmp", MakeCreditColours}};
    // The reference stays valid after the loop, since it names an element of kPictures and not a
    // local.
    for (Row const& row : kPictures) makers.push_back({row.file, [&row] { return MakeBitmap(row.draw()); }});
    for (int channel = 0; channel < 5; ++channel) {
        // Files count from 1 and channels from 0: channel 0 gives chnl_1.bmp and, dimmed,
        // chnl_1d.bmp.
        std::string const name = "bmp/chnl_" + std::to_string(channel + 1);
        // By value, because the counter changes and then ends before the maker runs.
        makers.push_back({name + ".bmp", [channel] { return MakeBitmap(ChannelCard(channel)); }});
        makers.push_back({name + "d.bmp", [channel] { return MakeBitmap(DimChannelCard(channel)); }});
    }
    // The four functions must have one type for this list to compile. Each returned vector lives
    // until its inner loop ends, so its makers can be moved out and not copied.
    for (auto const group : {CockpitMakers, HelicopterPanelMakers, HelicopterPartMakers, PreviewMakers})
        for (Maker& maker : group()) makers.push_back(std::move(maker));
    return makers;
}

}  // namespace content
