#include "game/screens/menus/name_plate.h"

#include "game/base/language.h"

namespace tarmavox {
namespace {

constexpr Rect kPlate{165, 422, 336, 447};
constexpr int kFontHeight = 20;

}  // namespace

NamePlate::NamePlate(int textId, Color color) : text_(LocalText(textId)), color_(color), font_(MenuFont()) {
    font_.SetAttributes(kFontHeight);
    font_.FitText(text_, {kPlate.Width(), kPlate.Height()});
}

void NamePlate::Draw(CBackBuffer& screen) const {
    screen.DrawText(text_, kPlate.Moved(0, (kPlate.Height() - font_.LineHeight()) / 2), font_, color_,
                    TextAlign::Center);
}

}  // namespace tarmavox
