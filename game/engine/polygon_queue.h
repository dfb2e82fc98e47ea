// The polygons of a frame, kept until all are known: what nearer ones cover is left out, the rest is drawn
// back to front.
#pragma once

#include "game/engine/coverage_grid.h"
#include "game/engine/drawers/drawer.h"
#include "game/engine/models/face.h"

namespace tarmavox {

// Paints polygons without the 8-bit picture.
class HardwarePolygons {
public:
    virtual ~HardwarePolygons() = default;
    // A triangle of the ground, or what clipping left of it.
    virtual void DrawCellPolygonsHW(PolygonHeader const& polygon) = 0;
    virtual void DrawFacePolygonsHW(VRFace const& face, PolygonHeader const& polygon) = 0;
};
// Null: the software drawers.
void SetHardwarePolygons(HardwarePolygons* hardware);
HardwarePolygons* GetHardwarePolygons();

// The header and its vertices are copied. `face` is null for the ground.
void EnqueuePolygon(Drawer drawer, PolygonHeader const& polygon, VRFace const* face);
// What is enqueued from now on lies behind all that has been. So a frame can be put together from near to
// far, in groups, and whoever asks is spared the work on what is covered already.
void ContinueBehind();
bool IsCovered(ScreenBox const& box);
bool IsPartlyCovered(ScreenBox const& box);
// Something was left out because it is covered. It counts as a covered polygon.
void NoteSpared();
// Without waiting for others.
void DrawPolygonNow(Drawer drawer, PolygonHeader const& polygon, VRFace const* face);

void ResetPolygonQueue(std::uint32_t nowMs);
void FlushPolygonQueue();

struct QueueCounters {
    int drawn = 0;
    int queued = 0;
};
// Of the last flush.
QueueCounters PolygonQueueCounters();
// While few polygons are found covered, all that are queued are drawn, for two seconds at a time.
bool IsVisibilityPassOn();

}  // namespace tarmavox
