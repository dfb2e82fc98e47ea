/*
 * Holds the picture to be pasted, and mirrors or turns it so that each change builds on the last.
 * Take recolours its black on the way in.
 */
#include "winkivra/app/painter/document/paste_buffer.h"

#include <algorithm>

namespace winkivra {

void PasteBuffer::Take(platform::Surface picture) {
    mPasteDib = std::move(picture);
    mDoMask();
}

// The system's black becomes that of the picker.
void PasteBuffer::mDoMask() {
    constexpr std::uint8_t kSystemBlack = 0, kBlack = 244;
    std::replace(mPasteDib.Row(0), mPasteDib.Row(mPasteDib.Height()), kSystemBlack, kBlack);
}

void PasteBuffer::mFlipHorz() {
    for (int y = 0; y < mPasteDib.Height(); ++y) std::reverse(mPasteDib.Row(y), mPasteDib.Row(y + 1));
}

void PasteBuffer::mFlipVert() {
    // Stops at half the height, or each pair of rows would be swapped back. The middle row of an
    // odd height stays.
    for (int y = 0; y < mPasteDib.Height() / 2; ++y)
        std::swap_ranges(mPasteDib.Row(y), mPasteDib.Row(y + 1), mPasteDib.Row(mPasteDib.Height() - 1 - y));
}

void PasteBuffer::mRotate() {
    // A picture of 3 x 2 becomes 2 x 3, and its upper right pixel (2, 0) goes to (0, 0).
    platform::Surface turned(mPasteDib.Height(), mPasteDib.Width());
    for (int y = 0; y < mPasteDib.Height(); ++y) {
        for (int x = 0; x < mPasteDib.Width(); ++x)
            turned.Row(mPasteDib.Width() - 1 - x)[y] = mPasteDib.Row(y)[x];
    }
    mPasteDib = std::move(turned);
}

}  // namespace winkivra
