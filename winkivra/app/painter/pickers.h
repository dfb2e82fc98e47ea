// The small panes beside the drawing: colours, patterns, and pictures that only show something.
#pragma once

#include "winkivra/app/painter/document/paint_tools.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

// A picture that is asked for whenever it is painted, with a shadow.
class PictureView : public QWidget {
public:
    PictureView(QSize size, std::function<platform::Surface()> picture);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    std::function<platform::Surface()> picture_;
};

// The left button picks the foreground colour, the right one the background.
class cPaletteWindow : public PictureView {
public:
    explicit cPaletteWindow(Easel& easel);
    static QRect CellRect(int cell);

private:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

    Easel& easel_;
};

class cPatternWindow : public PictureView {
public:
    explicit cPatternWindow(Easel& easel);
    static QRect SwatchRect(int position);

private:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

    Easel& easel_;
};

// The pattern in the chosen colours.
PictureView* NewPatternPreview(Easel const& easel);
// The drawing over its backdrop, at full size or at a half or a quarter.
PictureView* NewDrawingView(Canvas const& canvas, int divisor);

}  // namespace winkivra
