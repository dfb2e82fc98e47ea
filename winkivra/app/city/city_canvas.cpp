/*
 * Turns mouse, wheel and scroll bar input into calls on the view and the tools, and repaints what
 * they changed. Handlers act on view_ or tools_ first and then call houseWindowUpdate, which sends
 * the view's changed area to Qt; paintEvent later copies the view's picture to the screen. A
 * left-button drag lasts as long as dragging_ holds an object, and every way of ending it goes
 * through EndDrag. The tools call back through the ToolWindow overrides for sounds, scrolling and
 * questions about bridges.
 */
#include "winkivra/app/city/city_canvas.h"

#include "game/base/debug.h"
#include "texts/kit/city.h"
#include "winkivra/app/city/bridge_dialog.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/pictures.h"
#include "winkivra/engine/scrolling.h"

namespace winkivra {
namespace {

ToolKeys KeysOf(QMouseEvent const& event) {
    Qt::KeyboardModifiers const held = event.modifiers();
    return {bool(held & Qt::ControlModifier), bool(held & Qt::ShiftModifier), bool(held & Qt::AltModifier)};
}

}  // namespace

// The tools keep working on this view, so view_ has to stay declared before tools_ in the class.
CityCanvas::CityCanvas(winkivraMDIClient& client, City& city)
    : client_(client), view_(city, gKivraApplication->mWorkingSet, 640, 480), tools_(city, view_, *this) {
    setObjectName("city");
    // Qt doesn't clear the background for an opaque widget, so paintEvent has to cover each part
    // it is asked for.
    setAttribute(Qt::WA_OpaquePaintEvent);
    // Moves must arrive with no button held too, or the tool's cursor couldn't follow the mouse.
    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    setMinimumSize(240, 160);
    constexpr int kDustFrameMs = 95;
    dust_.setInterval(kDustFrameMs);
    dust_.setTimerType(Qt::PreciseTimer);
    connect(&dust_, &QTimer::timeout, this, [this] { RaiseDust(); });
    for (QScrollBar* const bar : {horizontal, vertical}) {
        bar->setRange(0, kThumbRange);
        // Without tracking, a dragged thumb scrolls the city once, when it is let go.
        bar->setTracking(false);
        connect(bar, &QScrollBar::actionTriggered, this, [this, bar](int action) { EvScroll(*bar, action); });
    }
}

// The changed area is in the picture's pixels and is enlarged for the widget: at scale 2, a 30 by
// 40 area at (10, 20) repaints 60 by 80 at (20, 40). The dust timer is also started here, so
// whichever handler let a tool raise dust needs no code for it.
void CityCanvas::houseWindowUpdate() {
    if (tools_.IsDusty() && !dust_.isActive()) dust_.start();
    QRect const changed = ToQt(view_.TakeChanged());
    update(QRect(changed.topLeft() * view_.Scale(), changed.size() * view_.Scale()));
    ResetThumbs();
}

void CityCanvas::ResetThumbs() {
    platform::Point const thumbs = Thumbs(view_);
    // A thumb that the user holds is left alone, or it would jump away from the mouse.
    if (!horizontal->isSliderDown()) horizontal->setValue(thumbs.x);
    if (!vertical->isSliderDown()) vertical->setValue(thumbs.y);
}

void CityCanvas::mSetToolText(TextId name, QCursor const& cursor) {
    mToolText = name;
    setCursor(cursor);
    if (isVisible()) ShowToolText();
}

void CityCanvas::ShowToolText() const {
    SetStatusText(gKivraLoadString(mToolText));
}

void CityCanvas::paintEvent(QPaintEvent* event) {
    QPainter painter(this);
    for (QRect const& part : event->region())
        DrawPicture(painter, {}, view_.Picture(), view_.Scale(), Backing::kOpaque, part);
}

// The order matters: the view needs its new size before it draws, and the repaint needs the drawn
// picture.
void CityCanvas::resizeEvent(QResizeEvent*) {
    view_.SetViewSize(width(), height());
    view_.DrawHouse();
    houseWindowUpdate();
}

void CityCanvas::EvScroll(QScrollBar& bar, int action) {
    bool const isAcross = &bar == horizontal;
    // With a half of 160, an arrow scrolls by 80 and a click beside the thumb by 320. The sign is
    // positive towards the left or top.
    int const half = isAcross ? view_.WINCENTERX : view_.WINCENTERY;
    auto const scroll = [&](int by) { ScrollTheWorld(view_, isAcross ? by : 0, isAcross ? 0 : by); };
    switch (action) {
        case QScrollBar::SliderSingleStepSub:
            scroll(half / 2);
            break;
        case QScrollBar::SliderSingleStepAdd:
            scroll(-half / 2);
            break;
        case QScrollBar::SliderPageStepSub:
            scroll(half * 2);
            break;
        case QScrollBar::SliderPageStepAdd:
            scroll(-half * 2);
            break;
        default:
            // Qt sends the action before it updates value(), so the new place has to be read from
            // sliderPosition().
            isAcross ? ThumbTheWorld(view_, bar.sliderPosition(), {})
                     : ThumbTheWorld(view_, {}, bar.sliderPosition());
    }
    houseWindowUpdate();
}

void CityCanvas::wheelEvent(QWheelEvent* event) {
    if (dragging_) return;
    // At scale 2 a wheel turn of 120 scrolls by 60 picture pixels. Shift swaps the axes, so that
    // an upright wheel scrolls across.
    QPoint const turned = event->angleDelta() / view_.Scale();
    QPoint const by = event->modifiers() & Qt::ShiftModifier ? turned.transposed() : turned;
    ScrollTheWorld(view_, by.x(), by.y());
    // The land has moved under a mouse that stood still, so no move event will put the cursor
    // right.
    tools_.MaintainCursor(FromQt(event->position().toPoint()));
    houseWindowUpdate();
}

bool CityCanvas::event(QEvent* event) {
    QEvent::Type const type = event->type();
    bool const losesMouse =
        type == QEvent::WindowDeactivate || type == QEvent::FocusOut || type == QEvent::Hide;
    // The release may never arrive once the window has lost the mouse, so the drag is given up
    // here. The event still goes on to QWidget.
    if (losesMouse && dragging_) EndDrag([this] { tools_.GiveUp(); });
    return QWidget::event(event);
}

void CityCanvas::mousePressEvent(QMouseEvent* event) {
    if (client_.IsBusy()) return;
    if (onClick) onClick();
    if (event->button() == Qt::RightButton) tools_.Center(FromQt(event->pos()));
    if (event->button() == Qt::LeftButton) {
        dragging_ = std::make_unique<winkivraMDIClient::Busy>(client_);
        tools_.WallWand(FromQt(event->pos()), KeysOf(*event));
    }
    houseWindowUpdate();
}

void CityCanvas::mouseMoveEvent(QMouseEvent* event) {
    // A move without the left button means that the release was missed; the tool gives up instead
    // of building.
    if (dragging_ && !(event->buttons() & Qt::LeftButton)) return EndDrag([this] { tools_.GiveUp(); });
    if (dragging_) {
        tools_.Drag(FromQt(event->pos()), KeysOf(*event));
    } else {
        if (client_.IsBusy() || client_.ActiveWindow()->menu != MenuId::kPlace) return;
        ShowToolText();
        tools_.MaintainCursor(FromQt(event->pos()));
    }
    houseWindowUpdate();
}

void CityCanvas::mouseReleaseEvent(QMouseEvent* event) {
    if (!dragging_ || event->button() != Qt::LeftButton) return;
    EndDrag([this, at = FromQt(event->pos()), keys = KeysOf(*event)] { tools_.Release(at, keys); });
}

// What the tool builds may still ask for a kind of bridge: the drag is over, but no command runs yet.
void CityCanvas::EndDrag(std::function<void()> const& end) {
    // Emptying dragging_ before end() runs matters: a dialog opened by the tool takes the focus,
    // and event() would otherwise give up the same drag a second time. The local object lives on
    // until this method returns.
    auto const busy = std::move(dragging_);
    end();
    houseWindowUpdate();
    tarmavox::DebugPrintf("Tools: done");
}

void CityCanvas::RaiseDust() {
    // The timer stops when the tools report no more dust, but this last step is still repainted.
    if (!tools_.RaiseDust()) dust_.stop();
    houseWindowUpdate();
}

void CityCanvas::leaveEvent(QEvent*) {
    if (dragging_) return;
    tools_.KillCursor();
    houseWindowUpdate();
}

void CityCanvas::mKivraSound(int number) {
    gKivraApplication->mKivraSound(number);
}

// Scrolls by the distance from the tile to the middle: with a middle of 320, a tile at 800 and
// scale 2, that is 320 - 400 = -80.
void CityCanvas::CenterOn(Tile tile) {
    platform::Point const at = view_.TileToPoint(tile);
    ScrollTheWorld(view_, view_.WINCENTERX - at.x / view_.Scale(), view_.WINCENTERY - at.y / view_.Scale());
}

std::optional<BridgeKind> CityCanvas::BridgeDialog(int, unsigned allowedKinds) {
    return CBridgeDlg(allowedKinds).Execute();
}

void CityCanvas::EngineerMessage(BridgeReport report) {
    gKivraMessage(gKivraLoadString(text::kEngineersReport) + gKivraLoadString(report));
}

}  // namespace winkivra
