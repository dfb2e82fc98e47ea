#include "content/screens/screens.h"

#include "content/paint/bitmap_file.h"
#include "content/screens/buttons.h"
#include "content/screens/television.h"

namespace content {
namespace {

struct Row {
    char const* file;
    Picture (*draw)();
};

constexpr Row kPictures[] = {
    {"bmp/tvMenu1.bmp", MenuScreen},
    {"bmp/exitBtn.bmp", [] { return ButtonStrip(ButtonKind::Pill, 98, 27); }},
    {"bmp/backBtn.bmp", [] { return ButtonStrip(ButtonKind::Pill, 98, 27); }},
};

}  // namespace

std::vector<Maker> ScreenMakers() {
    std::vector<Maker> makers;
    for (Row const& row : kPictures) makers.push_back({row.file, [&row] { return MakeBitmap(row.draw()); }});
    return makers;
}

}  // namespace content
