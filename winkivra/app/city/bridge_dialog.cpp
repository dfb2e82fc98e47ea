/*
 * Shows a modal choice of bridges, with one column of picture and button for each kind whose bit
 * is set in the caller's mask. A table indexed by BridgeKind gives both the button's text and the
 * tiles of the picture, so its rows must keep the order of that enum. Each picture is composed
 * once from city tiles and then only scaled when painted. A kind's button stores the result and
 * accepts the dialog; Execute returns what was stored.
 */
#include "winkivra/app/city/bridge_dialog.h"

#include "texts/kit/city.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/pictures.h"

namespace winkivra {
namespace {

// In unscaled pixels; the widget is 128 by 112.
constexpr int kPreviewWidth = 64, kPreviewHeight = 56, kPreviewZoom = 2;
constexpr int kWaterTile = 270;

// A tile's code, and where it stands from the preview's far end.
struct Piece {
    int code, x, y;
};

std::vector<Piece> InRow(std::initializer_list<int> codes) {
    std::vector<Piece> pieces;
    // Each piece stands 8 pixels left of and 4 below the one before, so five codes end at (-32,
    // 16). Listing them from the far end lets nearer pieces cover farther ones.
    for (int i = 0; int const code : codes) pieces.push_back({code, -8 * i, 4 * i}), ++i;
    return pieces;
}

struct Kind {
    TextId name;
    std::vector<Piece> pieces;
};

// By BridgeKind.
Kind const kKinds[] = {
    {text::kRaisedWires, InRow({20, 92, 92, 92, 17})},
    {text::kRailBridge, InRow({91, 90, 91, 90, 91})},
    {text::kCauseway, InRow({88, 87, 88, 87, 88})},
    {text::kRaisingBridge, InRow({88, 86, 89, 86, 88})},
    {text::kSuspension, InRow({85, 84, 83, 82, 81})},
    {text::kHiway,
     {{73, 0, 0},
      {73, 8, 4},
      {73, -8, 4},
      {73, 0, 8},
      {73, -16, 8},
      {73, -8, 12},
      {73, -24, 12},
      {73, -16, 16}}},
    {text::kReinforced, {{106, -8, 0}, {107, -24, 8}, {106, -40, 16}}},
};

platform::Surface DrawPreview(BridgeKind kind) {
    platform::Surface picture(kPreviewWidth, kPreviewHeight);
    platform::Fill(picture, picture.Bounds(), kTransparent);
    ShapeDrawer const drawer(picture, picture.Bounds());
    for (Piece const& piece : kKinds[kind].pieces) {
        auto const put = [&](int code) {
            Shape const& shape = gKivraApplication->mWorkingSet.mGetTile(kShapeBank * kSmallView + code);
            // Subtracting the height makes y the shape's bottom edge, so tall and flat shapes
            // stand on one base line. The piece at (-32, 16) gets x = 8 and its bottom at 52 of
            // the 56 rows.
            drawer.Draw(shape, kPreviewWidth / 2 + 8 + piece.x, kPreviewHeight - 20 + piece.y - shape.height);
        };
        // Water goes first, so that the bridge piece covers it. The reinforced kind is drawn
        // without any.
        if (kind != kReinforced) put(kWaterTile);
        put(piece.code);
    }
    return picture;
}

class Preview : public QWidget {
public:
    explicit Preview(BridgeKind kind) : picture_(DrawPreview(kind)) {
        setFixedSize(QSize(kPreviewWidth, kPreviewHeight) * kPreviewZoom);
    }

private:
    void paintEvent(QPaintEvent*) override {
        QPainter painter(this);
        DrawPicture(painter, {}, picture_, kPreviewZoom, Backing::kSeeThrough);
    }

    platform::Surface picture_;
};

}  // namespace

CBridgeDlg::CBridgeDlg(unsigned allowedKinds) : QDialog(MainWindow()) {
    setWindowTitle(gKivraLoadString(text::kSelectBridge));
    auto* const grid = new QGridLayout(this);
    grid->setSizeConstraint(QLayout::SetFixedSize);
    int column = 0;
    for (int number = 0; number <= kReinforced; ++number) {
        // Bit n stands for kind n. A mask of 5 offers kinds 0 and 2, placed in columns 0 and 1
        // because column only advances for kinds that are shown.
        if (!(allowedKinds >> number & 1)) continue;
        auto const kind = static_cast<BridgeKind>(number);
        auto* const button = new QPushButton(gKivraLoadString(kKinds[kind].name));
        connect(button, &QPushButton::clicked, this, [this, kind] {
            // The only place that sets the result, so leaving by Cancel or Escape returns nothing.
            result_ = kind;
            accept();
        });
        auto* const preview = new Preview(kind);
        gKivraApplication->mClient->RepaintWithColors(preview);
        grid->addWidget(preview, 0, column, Qt::AlignHCenter);
        grid->addWidget(button, 1, column++);
    }
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Cancel);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
    buttons->setMinimumWidth(32 *
                             fontMetrics().averageCharWidth());  // room for the title above a single kind
    // The span must be at least one, even if the mask allowed no kind and column is still 0.
    grid->addWidget(buttons, 2, 0, 1, std::max(column, 1));
}

std::optional<BridgeKind> CBridgeDlg::Execute() {
    exec();
    return result_;
}

}  // namespace winkivra
