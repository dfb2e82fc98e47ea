/*
 * Writes one text centred on a plate, in the menu font, fitted once when it is made.
 */
#include "game/screens/menus/name_plate.h"

#include "game/base/language.h"

namespace tarmavox {
namespace {

constexpr Rect kWriting{165, 422, 336, 447};
constexpr int kFontHeight = 20;

}  // namespace

NamePlate::NamePlate(int textId, Color color) : text_(LocalText(textId)), color_(color), font_(MenuFont()) {
    // Sets the wanted height before FitText adapts the font to the plate.
    font_.SetAttributes(kFontHeight);
    font_.FitText(text_, {kWriting.Width(), kWriting.Height()});
}

void NamePlate::Draw(CBackBuffer& screen) const {
    // Centres the line in height: one of 21 pixels in the 25 of the plate moves down by 2.
    screen.DrawText(text_, kWriting.Moved(0, (kWriting.Height() - font_.LineHeight()) / 2), font_, color_,
                    TextAlign::Center);
}

}  // namespace tarmavox
