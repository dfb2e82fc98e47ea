/*
 * Seats and unseats passengers while keeping the occupied count, the display slots and the changed
 * mark in step. AddPassenger and RemovePassenger both end in Renumber, which closes gaps in the
 * display but moves nobody to another seat.
 */
#include "game/citylife/records/passenger_seats.h"

#include <algorithm>

namespace tarmavox {
namespace {

void Renumber(PassengerSeats& cabin) {
    int slot = 0;
    for (PassengerSeat& seat : cabin.seats) {
        // With seats 0, 2 and 5 taken the slots are 0, 1 and 2; once seat 2 empties, seat 5 gets
        // slot 1.
        if (seat.kind != PassengerSeat::kFree && slot < cabin.capacity) seat.displaySlot = slot++;
    }
    cabin.MarkChanged();
}

}  // namespace

int PassengerSeats::FindPerson(int person) const {
    auto const found = std::ranges::find(seats, person, &PassengerSeat::person);
    // Empty seats hold kFree as their person, so a search for it would find one.
    return found == seats.end() || person == PassengerSeat::kFree ? -1
                                                                  : static_cast<int>(found - seats.begin());
}

bool PassengerSeats::AddPassenger(PassengerSeat const& passenger) {
    auto const free = std::ranges::find(seats, PassengerSeat::kFree, &PassengerSeat::kind);
    if (FreeSeats() <= 0 || free == seats.end()) return false;
    *free = passenger;
    ++occupied;
    Renumber(*this);
    return true;
}

bool PassengerSeats::RemovePassenger(int person) {
    int const seat = FindPerson(person);
    if (seat < 0) return false;
    seats[seat] = {};
    --occupied;
    Renumber(*this);
    return true;
}

}  // namespace tarmavox
