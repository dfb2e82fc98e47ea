/*
 * Keeps a picture of the cabin's seats, slides the window over it, and lets a passenger be dragged
 * out. Read repaints the seats when the cabin reports a change; Draw moves a running slide on by
 * the clock, so it goes smoothly between steps. A drag remembers the person rather than the seat,
 * and lasts until the mouse is released, LetGo is called or the person is gone from the cabin.
 */
#include "game/dashboard/helicopter/passenger_window.h"

#include "game/citylife/people/population.h"
#include "game/citylife/records/vehicle_records.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

constexpr int kShutRows = 43, kOpenRows = 115;
constexpr std::uint32_t kSlideMs = 500;
constexpr Rect kOpenHandle{173, 4, 186, 14}, kShutHandle{173, 14, 186, 26}, kEmptyCell{144, 82, 171, 115};
constexpr int kColumns = 5, kCells = 15;  // a sixteenth would lie below the picture
constexpr int kIconWidth = 27, kIconHeight = 33, kMayLeaveFrame = 2;

// Five cells make a row: cell 7 is in column 2 of row 1, at 78, 45.
Point CornerOf(int cell) {
    return {32 * (cell % kColumns) + 14, 35 * (cell / kColumns) + 10};
}

bool IsShown(PassengerSeat const& seat) {
    return seat.kind >= 0 && seat.displaySlot >= 0 && seat.displaySlot < kCells;
}

PassengerSeats& Cabin() {
    return CurrentVehicleRecord().seats;
}

}  // namespace

PassengerWindow::PassengerWindow(Point at)
    : InstrumentWindow("seatwin2.bmp", at), emptyCell_(kIconWidth, kIconHeight), bottom_(at.y + kShutRows) {
    // The blank cell is cut out of the picture before any seat is painted over it; ClearSeats
    // needs it later.
    image_.Blt(emptyCell_, {0, 0}, kEmptyCell);
    ShowRows(kShutRows);
}

// The top moves up as rows are added, so the lower edge stays put: with bottom_ at 480, 79 rows
// begin at 401.
void PassengerWindow::ShowRows(int rows) {
    SetSize(Width(), rows);
    MoveTo({GetRect().left, bottom_ - rows});
}

void PassengerWindow::Slide(int direction) {
    // A request during a slide or at its goal is dropped, so the start time isn't set again
    // halfway.
    if (direction_ != 0 || Height() == (direction > 0 ? kOpenRows : kShutRows)) return;
    direction_ = direction;
    slideBeganMs_ = platform::Milliseconds();
}

void PassengerWindow::ToggleSlide() {
    Height() == kShutRows ? SlideOpen() : SlideShut();
}

void PassengerWindow::Draw(CBackBuffer& target, Point origin) {
    if (direction_ != 0) {
        std::uint32_t const elapsedMs = platform::Milliseconds() - slideBeganMs_;
        // After 250 of 500 ms, way is 250 * 72 / 500 = 36, which makes 79 rows in either
        // direction. It's capped at 72, so a late picture still ends exactly at the full or shut
        // height, which Slide and ToggleSlide compare with.
        int const way = GaugeLevel(elapsedMs, kSlideMs, kOpenRows - kShutRows);
        ShowRows(direction_ > 0 ? kShutRows + way : kOpenRows - way);
        if (elapsedMs >= kSlideMs) direction_ = 0;
    }
    InstrumentWindow::Draw(target, origin);
}

void PassengerWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    image_.Blt(target, {area.left, area.top}, {0, 0, Width(), Height()});
    int const number = Cabin().FindPerson(dragged_);
    if (number < 0) return;
    PassengerSeat const& seat = Cabin().seats[number];
    // The dragged icon is centred on the pointer and goes straight to the target, not into image_,
    // so it leaves no trail. Its frame tells whether letting go could put the passenger out at
    // present.
    DrawIcon(target, {area.left + pointer_.x - kIconWidth / 2, area.top + pointer_.y - kIconHeight / 2},
             seat.kind, CanEjectPassenger(dragged_) ? kMayLeaveFrame : seat.picture);
}

void PassengerWindow::DrawIcon(CBackBuffer& target, Point at, int kind, int frame) const {
    // Columns are shifted by one, so the last valid kind is two below their number: a sheet of 10
    // columns takes kinds up to 8. Others draw nothing.
    if (kind < PassengerSeat::kFree || kind >= icons_.Width() / kIconWidth - 1) return;
    if (frame < 0 || frame >= icons_.Height() / kIconHeight) return;
    icons_.Blt(target, at,
               Rect::Sized(kIconWidth * (kind + 1), kIconHeight * frame, kIconWidth, kIconHeight));
}

void PassengerWindow::Read(unsigned step) {
    if (dragged_ != PassengerSeat::kFree && Cabin().FindPerson(dragged_) < 0) LetGo();
    if (step == 0 || (step % 4 == 0 && Cabin().IsChanged())) DrawSeats();
}

void PassengerWindow::ClearSeats() {
    for (int cell = 0; cell < kCells; ++cell) emptyCell_.Blt(image_, CornerOf(cell));
}

void PassengerWindow::DrawSeats() {
    ClearSeats();
    // Free seats are laid down first and people painted over them, which makes the seat of a
    // dragged person look free.
    for (int cell = 0; cell < std::min(Cabin().capacity, kCells); ++cell)
        DrawIcon(image_, CornerOf(cell), PassengerSeat::kFree, 0);
    for (PassengerSeat const& seat : Cabin().seats) {
        bool const isDragged = dragged_ != PassengerSeat::kFree && seat.person == dragged_;
        if (IsShown(seat) && !isDragged)
            DrawIcon(image_, CornerOf(seat.displaySlot), seat.kind, seat.picture);
    }
    Cabin().ClearChanged();
}

bool PassengerWindow::OnMouseDown(Point at, MouseButton) {
    // The capture means that a drag is under way, and another press mustn't change who is dragged.
    if (WindowManager().HasCapture(*this)) return true;
    if (kOpenHandle.Contains(at)) SlideOpen();
    if (kShutHandle.Contains(at)) SlideShut();
    auto const seat = std::ranges::find_if(Cabin().seats, [at](PassengerSeat const& seat) {
        if (!IsShown(seat)) return false;
        Point const corner = CornerOf(seat.displaySlot);
        return Rect::Sized(corner.x, corner.y, kIconWidth, kIconHeight).Contains(at);
    });
    if (seat == Cabin().seats.end() || !WindowManager().SetCapture(*this)) return true;
    pointer_ = at;
    dragged_ = seat->person;
    DrawSeats();
    return true;
}

bool PassengerWindow::OnMouseUp(Point at, MouseButton) {
    // The visible rows count, not the whole picture: with the panel shut, a release below row 43
    // is already outside.
    if (dragged_ != PassengerSeat::kFree && !Rect{0, 0, Width(), Height()}.Contains(at))
        EjectPassenger(dragged_);
    LetGo();
    return true;
}

bool PassengerWindow::OnMouseMove(Point at) {
    pointer_ = at;
    return true;
}

void PassengerWindow::LetGo() {
    InstrumentWindow::LetGo();
    dragged_ = PassengerSeat::kFree;
    // The person whose icon was left out during the drag has to reappear in the seat.
    DrawSeats();
}

}  // namespace tarmavox
