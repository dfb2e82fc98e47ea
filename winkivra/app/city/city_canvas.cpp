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

CityCanvas::CityCanvas(winkivraMDIClient& client, City& city)
    : client_(client), view_(city, gKivraApplication->mWorkingSet, 640, 480), tools_(city, view_, *this) {
    setObjectName("city");
    setAttribute(Qt::WA_OpaquePaintEvent);
    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    setMinimumSize(240, 160);
    for (QScrollBar* const bar : {horizontal, vertical}) {
        bar->setRange(0, kThumbRange);
        bar->setTracking(false);
        connect(bar, &QScrollBar::actionTriggered, this, [this, bar](int action) { EvScroll(*bar, action); });
    }
}

void CityCanvas::houseWindowUpdate() {
    QRect const changed = ToQt(view_.TakeChanged());
    update(QRect(changed.topLeft() * view_.Scale(), changed.size() * view_.Scale()));
    ResetThumbs();
}

void CityCanvas::ResetThumbs() {
    platform::Point const thumbs = Thumbs(view_);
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

void CityCanvas::resizeEvent(QResizeEvent*) {
    view_.SetViewSize(width(), height());
    view_.DrawHouse();
    houseWindowUpdate();
}

void CityCanvas::EvScroll(QScrollBar& bar, int action) {
    bool const isAcross = &bar == horizontal;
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
            isAcross ? ThumbTheWorld(view_, bar.sliderPosition(), {})
                     : ThumbTheWorld(view_, {}, bar.sliderPosition());
    }
    houseWindowUpdate();
}

void CityCanvas::wheelEvent(QWheelEvent* event) {
    if (mTracking) return;
    QPoint const turned = event->angleDelta() / view_.Scale();
    QPoint const by = event->modifiers() & Qt::ShiftModifier ? turned.transposed() : turned;
    ScrollTheWorld(view_, by.x(), by.y());
    tools_.MaintainCursor(FromQt(event->position().toPoint()));
    houseWindowUpdate();
}

bool CityCanvas::event(QEvent* event) {
    QEvent::Type const type = event->type();
    bool const losesMouse =
        type == QEvent::WindowDeactivate || type == QEvent::FocusOut || type == QEvent::Hide;
    if (losesMouse && mButtonDown) Queue({Input::kLost});
    return QWidget::event(event);
}

void CityCanvas::mousePressEvent(QMouseEvent* event) {
    if (mButtonDown || (client_.IsBusy() && !mTracking)) return;
    if (onClick) onClick();
    if (event->button() == Qt::LeftButton) Queue({Input::kPress, FromQt(event->pos()), event->modifiers()});
    if (event->button() == Qt::RightButton) Queue({Input::kRightPress, FromQt(event->pos())});
}

void CityCanvas::mouseMoveEvent(QMouseEvent* event) {
    if (mButtonDown) {
        bool const isHeld = event->buttons() & Qt::LeftButton;
        return Queue({isHeld ? Input::kDrag : Input::kLost, FromQt(event->pos()), event->modifiers()});
    }
    if (mTracking || client_.ActiveWindow()->menu != MenuId::kPlace) return;
    ShowToolText();
    tools_.MaintainCursor(FromQt(event->pos()));
    houseWindowUpdate();
}

void CityCanvas::mouseReleaseEvent(QMouseEvent* event) {
    if (mButtonDown && event->button() == Qt::LeftButton)
        Queue({Input::kRelease, FromQt(event->pos()), event->modifiers()});
}

void CityCanvas::leaveEvent(QEvent*) {
    if (mTracking) return;
    tools_.KillCursor();
    houseWindowUpdate();
}

// The tools start when Qt is done with the event: they may stay for a whole drag.
void CityCanvas::Queue(Input const& input) {
    mButtonDown = input.kind == Input::kPress || input.kind == Input::kDrag;
    inputs_.push_back(input);
    waitForInput_.quit();
    if (!std::exchange(mTracking, true))
        QMetaObject::invokeMethod(
            this, [this] { RunTools(); }, Qt::QueuedConnection);
}

CityCanvas::Input CityCanvas::TakeInput() {
    Input const input = inputs_.front();
    inputs_.pop_front();
    keys_ = input.keys;
    return input;
}

void CityCanvas::RunTools() {
    winkivraMDIClient::Busy const busy(client_);
    while (!inputs_.empty()) {
        Input const input = TakeInput();
        if (input.kind == Input::kPress) tools_.WallWand(input.at, keys_ & Qt::ControlModifier);
        if (input.kind == Input::kRightPress) tools_.Center(input.at);
        if (input.kind == Input::kDrag && rect().contains(ToQt(input.at))) tools_.DragOn(input.at);
    }
    mTracking = false;
    houseWindowUpdate();
    if (!mButtonDown) tarmavox::DebugPrintf("Tools: done");
}

ToolWindow::MouseEvent CityCanvas::WaitForMouseEvent() {
    if (inputs_.empty() && mButtonDown) waitForInput_.exec();
    if (inputs_.empty()) return {.at = {}, .isLost = true};
    Input const input = TakeInput();
    return {input.at, input.kind == Input::kDrag, input.kind == Input::kLost};
}

void CityCanvas::YieldToWindows(int milliseconds) {
    QEventLoop pause;
    QTimer::singleShot(milliseconds, Qt::PreciseTimer, &pause, &QEventLoop::quit);
    pause.exec();
}

void CityCanvas::mKivraSound(int number) {
    gKivraApplication->mKivraSound(number);
}

void CityCanvas::CenterOn(Tile tile) {
    platform::Point const at = view_.TileToPoint(tile);
    ScrollTheWorld(view_, view_.WINCENTERX - at.x / view_.Scale(), view_.WINCENTERY - at.y / view_.Scale());
}

std::optional<BridgeKind> CityCanvas::BridgeDialog(int, unsigned allowedKinds) {
    mButtonDown = false;  // the dialog gets the release
    return CBridgeDlg(allowedKinds).Execute();
}

void CityCanvas::EngineerMessage(BridgeReport report) {
    mButtonDown = false;
    gKivraMessage(gKivraLoadString(text::kEngineersReport) + gKivraLoadString(report));
}

}  // namespace winkivra
