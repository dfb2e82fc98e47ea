#include "winkivra/app/painter/document/paste_buffer.h"

#include <algorithm>

namespace winkivra {

// The system's black becomes that of the picker.
void PasteBuffer::Take(platform::Surface picture) {
    constexpr std::uint8_t kSystemBlack = 0, kBlack = 244;
    picture_ = std::move(picture);
    std::replace(picture_.Row(0), picture_.Row(picture_.Height()), kSystemBlack, kBlack);
}

void PasteBuffer::mFlipHorz() {
    for (int y = 0; y < picture_.Height(); ++y) std::reverse(picture_.Row(y), picture_.Row(y + 1));
}

void PasteBuffer::mFlipVert() {
    for (int y = 0; y < picture_.Height() / 2; ++y)
        std::swap_ranges(picture_.Row(y), picture_.Row(y + 1), picture_.Row(picture_.Height() - 1 - y));
}

void PasteBuffer::mRotate() {
    platform::Surface turned(picture_.Height(), picture_.Width());
    for (int y = 0; y < picture_.Height(); ++y) {
        for (int x = 0; x < picture_.Width(); ++x)
            turned.Row(picture_.Width() - 1 - x)[y] = picture_.Row(y)[x];
    }
    picture_ = std::move(turned);
}

}  // namespace winkivra
