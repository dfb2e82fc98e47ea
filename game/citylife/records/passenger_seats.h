// The seats of a helicopter, as its passenger window shows them.
#pragma once

#include <array>
#include <cstdint>

namespace tarmavox {

struct PassengerSeat {
    static constexpr std::int32_t kFree = -1;

    std::int32_t kind = kFree;
    std::int32_t picture = 0;
    std::int32_t detail = 0;
    std::int32_t person = kFree;
    std::int32_t displaySlot = 0;
};

struct PassengerSeats {
    bool changed = false;  // since the dashboard last looked
    std::int32_t capacity = 0;
    std::int32_t occupied = 0;
    std::int32_t columns = 0;  // in which the window shows them
    std::array<PassengerSeat, 16> seats;

    bool IsChanged() const { return changed; }
    void MarkChanged() { changed = true; }
    void ClearChanged() { changed = false; }

    int FreeSeats() const { return capacity - occupied; }
    // The number of the seat, or -1.
    int FindPerson(int person) const;
    // Both give everybody the lowest display slots, in the order of their seats.
    bool AddPassenger(PassengerSeat const& passenger);
    bool RemovePassenger(int person);
};

}  // namespace tarmavox
