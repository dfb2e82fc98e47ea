// Shows the city's picture, and hands the mouse to the tools.
#pragma once

#include <deque>
#include <QEventLoop>

#include "winkivra/app/shared/texts.h"
#include "winkivra/engine/city_tools.h"

namespace winkivra {

class winkivraMDIClient;

class CityCanvas : public QWidget, private ToolWindow {
public:
    CityCanvas(winkivraMDIClient& client, City& city);

    CityView& View() { return view_; }
    CityTools& Tools() { return tools_; }
    // Repaints what the view has changed, and puts the scroll bars where it stands.
    void houseWindowUpdate() override;
    // The tool's name, for the status bar, and its cursor.
    void mSetToolText(TextId name, QCursor const& cursor);
    void ShowToolText() const;

    // For the window to lay out.
    QScrollBar* const horizontal = new QScrollBar(Qt::Horizontal);
    QScrollBar* const vertical = new QScrollBar(Qt::Vertical);
    std::function<void()> onClick;

private:
    // The mouse's events wait in a row, since a tool takes its time and asks for the next one itself.
    struct Input {
        enum Kind { kPress, kRightPress, kDrag, kRelease, kLost } kind;
        platform::Point at = {};
        Qt::KeyboardModifiers keys = {};
    };

    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void EvScroll(QScrollBar& bar, int action);
    void ResetThumbs();

    void Queue(Input const& input);
    Input TakeInput();
    void RunTools();

    MouseEvent WaitForMouseEvent() override;
    bool isShiftDown() const override { return keys_ & Qt::ShiftModifier; }
    bool isCmdDown() const override { return keys_ & Qt::AltModifier; }
    void mKivraSound(int number) override;
    void YieldToWindows(int milliseconds) override;
    void CenterOn(Tile tile) override;
    std::optional<BridgeKind> BridgeDialog(int length, unsigned allowedKinds) override;
    void EngineerMessage(BridgeReport report) override;

    winkivraMDIClient& client_;
    CityView view_;
    CityTools tools_;
    TextId mToolText{};
    std::deque<Input> inputs_;
    QEventLoop waitForInput_;
    Qt::KeyboardModifiers keys_;
    bool mButtonDown = false;
    bool mTracking = false;  // a tool is at work, or about to be
};

}  // namespace winkivra
