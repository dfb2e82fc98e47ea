// Shows every widget in each of its states, to be used with mouse and keys. The line at the bottom tells what
// the owner heard last. F2 to F8 choose the language, F9 fades, F10 shows the colours, Escape leaves.
#include <cstdio>
#include <fstream>
#include <memory>

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/display/bitmapped_font.h"
#include "game/display/lumetra_palette.h"
#include "game/display/main_window.h"
#include "game/display/modal_loop.h"
#include "game/display/palette_buffer.h"
#include "game/display/screen_buffer.h"
#include "game/display/widgets/animation_window.h"
#include "game/display/widgets/buttons.h"
#include "game/display/widgets/popup_menu.h"
#include "game/display/widgets/text_edit.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"
#include "platform/messages.h"
#include "tests/by_hand/display_gallery/stand_ins.h"

namespace tarmavox {
namespace {

// In the order of the keys: F2 takes the first entry, F8 the seventh.
constexpr int kLanguages[] = {1, 3, 4, 5, 6, 7, 11};
constexpr Color kInk{40, 44, 52}, kPale{200, 196, 184};

// The first four must stay consecutive and in this order, because AddButtons numbers its captions
// from kAskId upwards and Open chooses the box by the same ids.
enum Id : int {
    kAskId = 50,
    kAskTextId,
    kAskModalId,
    kProgressId,  // buttons that open message boxes
    kMenuId = 90,
    kBoxId,
    kStatusId,
    kScreenId,
};

// Opens a menu where it is pressed.
class MenuArea : public TextWindow {
public:
    using TextWindow::TextWindow;
    // The menu hangs under the root of the screen rather than under this area, so the point
    // pressed is turned into screen coordinates first.
    bool OnMouseDown(Point at, MouseButton) override {
        auto& menu = WindowManager().ScreenRoot()->Add<PopupMenuExtra>(WindowToScreen(at), kMenuId, Parent());
        menu.Initialize();
        menu.SetFont(20);
        for (char const* row : {"Add to course", "Remove", "Zoom"}) menu.InsertRow(row);
        return true;
    }
};

// Shows a font made of a bitmap. Its description is written by PrepareData, which must have run
// before this window is made.
class Digits : public GraphicWindow {
public:
    explicit Digits(Rect const& rect) : GraphicWindow(rect, 0), font_(GetPath(DirFonts, "gallery.def")) {}

private:
    void DrawContent(CBackBuffer& target, Rect const& area) override {
        target.FillRect(area, StandardColors::black);
        font_.DrawTextInRect(target, area, "$1250 ", TextAlign::Right);
    }
    BitmappedFont font_;
};

// Holds one or more widgets of each kind and is the parent to which they report. Their ids are
// grouped in tens by kind, so the number in the status line tells which widget spoke.
class GalleryScreen : public GraphicWindow {
public:
    GalleryScreen() : GraphicWindow(Rect{0, 0, 640, 480}, kScreenId) {}

    void Initialize() override {
        // The status line is added before the widgets, since OnChildMessage relies on finding it
        // as soon as one of them reports.
        Label({10, 452, 630, 474}, "Use a widget", kStatusId).SetBackgroundColor(StandardColors::white);
        AddButtons();
        AddSliders();
        AddLists();
        AddTexts();
    }

    // Message boxes that were given this window as their owner report here as well, and Open
    // passes on the answer of the modal one. Open does nothing for ids without a box, so it can be
    // called for whatever was activated.
    bool OnChildMessage(GraphicWindow&, int id, int message, int value) override {
        char line[80];
        std::snprintf(line, sizeof line, "Widget %d told 0x%X with %d", id, message, value);
        if (message == kActivated) Open(id);
        FindChild(kStatusId)->SetText(line);
        return true;
    }

private:
    void DrawContent(CBackBuffer& target, Rect const& area) override { target.FillRect(area, 72); }

    TextWindow& Label(Rect const& rect, std::string_view text, int id = 0) {
        auto& label = Add<TextWindow>(rect, id, text);
        label.SetTextColor(kInk);
        label.SetFont(14);
        return label;
    }

    void AddButtons() {
        // One button for each state: the first is ordinary, the second disabled, the third
        // switched on.
        for (int i = 0; i < 3; ++i) {
            auto& button = Add<SoundButtonWindow>(Point{10 + i * 106, 10}, 1 + i);
            button.SetText(LocalText(20 + i));
            button.SetTextColors(kPale, kWhite);
            if (i == 1) button.Disable();
            if (i == 2) button.SetState(kOn);
        }
        for (int i = 0; i < 4; ++i) {
            auto& check = Add<SoundCheckBoxWindow>(Point{10 + i * 45, 50}, 10 + i);
            // Together with the line below this gives all four pairs: off, on, off and disabled,
            // on and disabled.
            check.SetState(i % 2 ? kOn : kOff);
            if (i >= 2) check.Disable();
        }
        // The group comes first because each radio button is given a pointer to it. One is
        // selected only after all have been added.
        auto& group = Add<ButtonGroup>(19);
        for (int i = 0; i < 4; ++i) {
            auto& radio = Add<SoundRadioButtonWindow>(&group, Point{200 + i * 32, 50}, 20 + i);
            if (i == 3) radio.Disable();
        }
        group.SelectIndex(1);
        char const* const captions[] = {"Message", "Edit", "Modal", "Progress"};
        for (int i = 0; i < 4; ++i) {
            auto& button = Add<SoundButtonWindow>(Point{10 + i * 106, 410}, kAskId + i);
            button.SetText(captions[i]);
            button.SetTextColors(kPale, kWhite);
        }
    }

    void AddSliders() {
        Add<SliderWindow>(Rect{10, 85, 0, 0}, 30, SlideAxis::Horizontal).SetValue(3);
        Add<SliderWindow>(Rect{200, 85, 330, 111}, 31, SlideAxis::Horizontal,
                          SliderLook{.track = "none.bmp"});
        Add<SliderWindow>(Rect{10, 120, 0, 0}, 32, SlideAxis::Vertical).SetValue(6);
        auto& across = Add<SoundScrollBarWindow>(Rect{50, 125, 200, 0}, 33, SlideAxis::Horizontal);
        across.SetMaximum(100);
        across.SetStepCounts(100, 5);
        Add<SoundScrollBarWindow>(Rect{50, 150, 0, 250}, 34, SlideAxis::Vertical).SetValue(4);
    }

    void AddLists() {
        // The font is set before the height is fitted to rows, as it decides how high a row is.
        // The scroll bar comes last, when the height is settled; 30 rows are more than the box can
        // show.
        auto& plain = Add<SoundListBoxWindow>(Rect{80, 150, 205, 250}, 40);
        plain.SetFont(16);
        plain.FitHeightToRows();
        plain.AddScrollBar();
        for (int i = 0; i < 30; ++i) plain.InsertRow(LocalText(170 + i));

        auto& bare = Add<SoundListBoxWindow>(Rect{215, 150, 330, 250}, 41);
        bare.SetBorder(false);
        bare.SetBackgroundColor(kNoFill);
        bare.SetSelectionColor(StandardColors::darkBlue);
        for (char const* row : {"\tEngines", "Four in line", "Eight, thirsty", "\tTires", "Round"})
            bare.InsertRow(row);
    }

    void AddTexts() {
        char const* const text = "A label wraps its words at the right edge of its rectangle.";
        TextAlign const aligns[] = {TextAlign::Left, TextAlign::Center, TextAlign::Right};
        for (int i = 0; i < 3; ++i) {
            // The same text in three alignments: boxes 48 high start at 10, 60 and 110, which
            // leaves 2 points between them. The border shows the edge at which the words wrap.
            auto& label = Label({345, 10 + i * 50, 490, 58 + i * 50}, text);
            label.SetAlign(aligns[i]);
            label.SetBorder(true);
        }
        Label({500, 10, 630, 34}, "Bold", 0).SetFont(22, 0, kBold);
        auto& menuText = Add<MenuTextWindow>(Rect{500, 40, 630, 80}, 0, "Menu text");
        menuText.SetFont(30);
        menuText.SetTextColor({218, 109, 44});

        auto& field = Add<BoneheadTextEditWindow>(Rect{345, 162, 490, 182}, 42, "Typed");
        field.SetFont(16);
        field.SetBackgroundColor(StandardColors::black);
        field.Initialize();
        Add<Digits>(Rect{500, 90, 620, 106});
        Add<AnimationWindow>("gallery_face.bmp", Point{481, 190}, 149, 0).Start(120, Playback::BackAndForth);

        auto& area = Add<MenuArea>(Rect{345, 190, 470, 283}, 43, "Press here and drag for a menu");
        area.SetBackgroundColor(StandardColors::lightGray);
        area.SetBorder(true);
        Label({50, 265, 330, 400}, LocalText(3)).SetFont(18);
    }

    // Boxes are added to the root of the screen, so they lie over the gallery instead of inside
    // it. Those with an owner answer later through OnChildMessage, and this method returns at
    // once. The modal one has no owner and gives its answer to the caller.
    void Open(int buttonId) {
        auto& root = *WindowManager().ScreenRoot();
        char const* const question = "Your engine has left the car. Do you want to go on without it?";
        // Does what all four boxes need, and returns the box so that the caller can go on with
        // RunModal or SetRuler.
        auto const open = [](MessageBoxWindow& box) -> MessageBoxWindow& {
            box.SetTextColor(kInk);
            box.SetButtonTextColors(kPale, kWhite);
            box.Initialize();
            return box;
        };
        Point const at{100, 70};
        MessageBoxLook const animated{.animation = "gallery_face.bmp"};
        if (buttonId == kAskId)
            open(root.Add<MessageBoxWindow>(at, kOk | kCancel, question, kBoxId, this, animated));
        if (buttonId == kAskTextId)
            open(root.Add<MessageBoxWindowEdit>(at, kOk | kCancel, "What is your name?", "", kBoxId, this,
                                                MessageBoxWindowEdit::EditLook{}));
        if (buttonId == kAskModalId) {
            // Waits here until the box is answered. Meanwhile the pump set by Gallery goes on
            // calling Step, so messages and drawing continue.
            int const answer =
                open(root.Add<MessageBoxWindow>(at, kYesNoEnterIsNo, question, kBoxId)).RunModal();
            OnChildMessage(*this, kBoxId, answer, 0);
        }
        if (buttonId == kProgressId)
            open(root.Add<MessageBoxWindow>(at, kAbort, "", kBoxId, this)).SetRuler(25);
    }
};

// Joins the window, the screen and the widgets. Step hands messages to window_, which calls the
// methods of ICommander below; these pass keys and mouse on to the window manager, and from there
// they reach the widgets.
class Gallery : public ICommander {
public:
    Gallery() {
        // The path is found through the data roots, so PrepareData must have run. GamePalette gets
        // the same colours as the screen because the fades work on it.
        screen_.SetPalette(*LoadBitmapPalette(GetPath(DirBitmaps, "button.bmp")));
        GamePalette().colors = screen_.GetPalette();
        window_.SetCommander(this);
        SetMessagePump([this] { return Step(); });
        ShowScreen();
    }

    bool IsOpen() const { return window_.desktopWindow.IsOpen(); }

    // One round: all waiting messages, then the widgets, then the chart over them, then the
    // finished picture. False ends the loop in main, and a modal loop gets the same answer through
    // the pump.
    bool Step() {
        while (auto const message = platform::NextMessage()) window_.HandleMessage(*message);
        WindowManager().Draw();
        if (chart_) chart_->Blt(screen_, {10, 10});
        screen_.Present();
        return running_;
    }

private:
    // Builds all widgets anew, for texts are looked up while widgets are made and would otherwise
    // stay in the old language. What was typed or selected is lost.
    void ShowScreen() {
        root_.DeleteAllChildren();
        root_.Add<GalleryScreen>().Initialize();
    }

    void OnActivate() override {}
    void OnDeactivate() override {}
    void OnKeyDown(int key) override {
        using namespace platform;
        // F2 gives 0 and F8 gives 6; other keys fall outside the range. When SetLanguage refuses,
        // the key goes on to the branches below.
        int const language = key - kKeyF1 - 1;
        if (language >= 0 && language < 7 && SetLanguage(kLanguages[language])) return ShowScreen();
        if (key == kKeyF1 + 8) {
            GamePalette().FadeToBlack(500);
            GamePalette().FadeTo(kBlack, 0, 16);
        } else if (key == kKeyF1 + 9) {
            // The same key shows and hides the chart. Whether the pointer is set is all that Step
            // looks at.
            chart_ = chart_ ? nullptr : std::make_unique<PaletteBuffer>();
        } else if (!WindowManager().OnKeyDown(key, HeldModifiers()) && key == kKeyEscape) {
            // The window manager is asked first, so Escape leaves the gallery only when no widget
            // has used the key itself.
            running_ = false;
        }
    }
    void OnKeyUp(int key) override { WindowManager().OnKeyUp(key, platform::HeldModifiers()); }
    void OnCharacter(std::uint8_t character) override { WindowManager().OnChar(character); }
    void OnMouseDown(Point at, MouseButton button) override { WindowManager().OnMouseDown(at, button); }
    void OnMouseUp(Point at, MouseButton button) override { WindowManager().OnMouseUp(at, button); }
    void OnMouseMove(Point at) override { WindowManager().OnMouseMove(at); }
    void OnCloseRequest() override { running_ = false; }

    // The order of these members matters: the screen is made from the window and the root from the
    // screen, and they are destroyed the other way round.
    CLumetraWindow window_{"Widgets", 640, 480, false};
    ScreenBuffer screen_{window_.desktopWindow, 640, 480};
    ScreenWindow root_{screen_};
    std::unique_ptr<PaletteBuffer> chart_;
    bool running_ = true;
};

// The stand-ins lie in a folder of their own, in the place of the player's.
void PrepareData() {
    // Emptied at each start, so nothing from an earlier run is left. The roots are set before the
    // bitmaps are painted, so that the new folder and the shipped one are already in use when
    // missing ones are looked for.
    auto const folder = std::filesystem::temp_directory_path() / "tarmavox-gallery";
    std::filesystem::remove_all(folder);
    SetDataRoots(folder, platform::ShippedFolder());
    PaintMissingBitmaps(folder);

    std::filesystem::create_directories(folder / "fonts");
    // The digits are painted among the other bitmaps but belong beside the description of their
    // font. Renaming makes no folders, hence the line above.
    std::filesystem::rename(folder / "bmp" / "gallery_digits.bmp", folder / "fonts" / "gallery_digits.bmp");
    std::ofstream description(folder / "fonts" / "gallery.def");
    description << "[Detail 1]\nStartCharacter=36\nFontImageFileName=gallery_digits.bmp\nRectChars=";
    // Left, top, right and bottom of each character, 9 wide and 12 apart: "0,0,9,16", then
    // "12,0,21,16". Character 36 is the dollar sign, so 22 of them reach up to the digit 9, and
    // the digit 1 is number 13, starting at 156. The file is closed when the function returns,
    // before a font reads it.
    for (int i = 0; i < 22; ++i) description << i * 12 << ",0," << i * 12 + 9 << ",16 ";
}

}  // namespace
}  // namespace tarmavox

// The data must be ready before the gallery is made, because its constructor already loads a
// palette and fonts. The loop is empty since Step does all the work of a round.
int main() {
    tarmavox::PrepareData();
    tarmavox::Gallery gallery;
    while (gallery.IsOpen() && gallery.Step()) {
    }
}
