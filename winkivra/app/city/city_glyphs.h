// The pictures on the buttons of Dirar & Arazi, which its cursors show again beside their arrow.
#pragma once

#include "winkivra/app/shared/glyphs.h"

namespace winkivra::glyph {

void Bulldozer(QPainter& p);
void WaterDrop(QPainter& p);
void Zones(QPainter& p);
void Road(QPainter& p);
void Rails(QPainter& p);
void PowerLine(QPainter& p);
void TurnLeft(QPainter& p);
void TurnRight(QPainter& p);
void ZoomOut(QPainter& p);
void ZoomIn(QPainter& p);
void CrossHair(QPainter& p);
void Underground(QPainter& p);
void Offices(QPainter& p);
void Infrastructure(QPainter& p);
void Sign(QPainter& p);
void ZoneLayer(QPainter& p);

void House(QPainter& p);
void Factory(QPainter& p);
void Trees(QPainter& p);
void Tap(QPainter& p);
void Crane(QPainter& p);

// A cursor: the picture alone, or smaller behind an arrow whose tip is the hot spot.
struct Cursor {
    void (*picture)(QPainter&);
    QPoint hotSpot = {};
    bool hasArrow = true;

    QCursor Make() const;
};

}  // namespace winkivra::glyph
