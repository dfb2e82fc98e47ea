// Shows the city's picture, and hands the mouse to the tools.
#pragma once

#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/shared/texts.h"
#include "winkivra/engine/city_tools.h"

namespace winkivra {

class CityCanvas : public QWidget, private ToolWindow {
public:
    CityCanvas(winkivraMDIClient& client, City& city);

    CityView& View() { return view_; }
    CityTools& Tools() { return tools_; }
    // Repaints what the view has changed, and puts the scroll bars where it stands.
    void houseWindowUpdate();
    // The tool's name, for the status bar, and its cursor.
    void mSetToolText(TextId name, QCursor const& cursor);
    void ShowToolText() const;

    // For the window to lay out.
    QScrollBar* const horizontal = new QScrollBar(Qt::Horizontal);
    QScrollBar* const vertical = new QScrollBar(Qt::Vertical);
    std::function<void()> onClick;

private:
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

    void EndDrag(std::function<void()> const& end);
    void RaiseDust();

    void mKivraSound(int number) override;
    void CenterOn(Tile tile) override;
    std::optional<BridgeKind> BridgeDialog(int length, unsigned allowedKinds) override;
    void EngineerMessage(BridgeReport report) override;

    winkivraMDIClient& client_;
    CityView view_;
    CityTools tools_;
    TextId mToolText{};
    std::unique_ptr<winkivraMDIClient::Busy> dragging_;  // from the press to the release
    QTimer dust_;
};

}  // namespace winkivra
