#include "game/engine/polygon_queue.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <utility>

#include "game/engine/coverage_grid.h"
#include "game/engine/textures/small_textures.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

struct QueuedPolygon {
    Drawer drawer = nullptr;
    PolygonHeader polygon;
    VRFace const* face = nullptr;
    bool visible = false;
};

// Room for the densest city at the greatest view distance. A fuller group is drawn in parts; a fuller frame
// loses what is farthest.
constexpr int kMaxPolygons = 30'000;
constexpr int kMaxVertices = 120'000;

// While more of the polygons are seen than this, all are drawn.
constexpr double kWorthwhile = 0.75;
constexpr std::uint32_t kRestMs = 2000;

// Everything begins as zero, so that the program file doesn't carry it.
struct PolygonQueue {
    std::array<QueuedPolygon, kMaxPolygons> polygons;
    std::array<ScreenVertex, kMaxVertices> vertices;
    int polygonCount = 0, vertexCount = 0;
    int groupStart = 0;  // what is queued before it lies in front
    int spared = 0;

    CoverageGrid coverage;
    bool visibilityPassRests = false;
    std::uint32_t restingSinceMs = 0;
    std::uint32_t nowMs = 0;

    QueueCounters counters;
    HardwarePolygons* hardware = nullptr;

    std::span<QueuedPolygon> Queued() { return std::span(polygons).first(polygonCount); }
} queue;

void Empty() {
    queue.polygonCount = queue.vertexCount = queue.groupStart = queue.spared = 0;
}

void ChooseSizeOfTexture(QueuedPolygon& queued) {
    if (!ShowsTexture(queued.drawer)) return;
    std::span<ScreenVertex const> const corners = queued.polygon.vertices;
    FitTexture(queued.polygon,
               std::span(queue.vertices).subspan(corners.data() - queue.vertices.data(), corners.size()),
               queued.face && LiesOnItsSide(queued.face->polygonType));
}

ScreenBox SeenPartOf(ScreenBox const& box) {
    DrawView const& view = View().draw;
    return {std::max(box.left, 0), std::max(box.top, 0), std::min(box.right, view.viewWidth * kPixel),
            std::min(box.bottom, view.viewHeight * kPixel)};
}

}  // namespace

void SetHardwarePolygons(HardwarePolygons* hardware) {
    queue.hardware = hardware;
}
HardwarePolygons* GetHardwarePolygons() {
    return queue.hardware;
}

void EnqueuePolygon(Drawer drawer, PolygonHeader const& polygon, VRFace const* face) {
    int const count = static_cast<int>(polygon.vertices.size());
    if (count > kMaxVertices) return;
    if (queue.polygonCount == kMaxPolygons || queue.vertexCount + count > kMaxVertices) {
        if (queue.groupStart > 0) return;
        FlushPolygonQueue();
        Empty();
    }
    ScreenVertex* const vertices = &queue.vertices[queue.vertexCount];
    std::ranges::copy(polygon.vertices, vertices);
    queue.polygons[queue.polygonCount] = {
        drawer,
        {{vertices, polygon.vertices.size()}, polygon.texture, polygon.value, polygon.keyed},
        face,
        true};
    queue.vertexCount += count;
    ++queue.polygonCount;
}

// Turns the last group round, so that the whole queue runs from near to far, and finds what is covered of it.
void ContinueBehind() {
    auto const group = queue.Queued().subspan(std::exchange(queue.groupStart, queue.polygonCount));
    std::ranges::reverse(group);
    if (!View().visibilityPass) return;
    // Also while the search rests the grid is kept: it spares the work on what comes behind.
    for (QueuedPolygon& queued : group) {
        Coverage const coverage = CoverageOf(queued.drawer, queued.polygon);
        if (coverage == Coverage::Always) continue;
        bool const isSeen =
            queue.coverage.TestPolygonCoverage(queued.polygon.vertices, coverage == Coverage::Hides);
        queued.visible = isSeen || queue.visibilityPassRests;
    }
}

bool IsCovered(ScreenBox const& box) {
    return queue.coverage.Covers(SeenPartOf(box));
}
bool IsPartlyCovered(ScreenBox const& box) {
    return queue.coverage.CoversPartOf(SeenPartOf(box));
}

void NoteSpared() {
    ++queue.spared;
}

void DrawPolygonNow(Drawer drawer, PolygonHeader const& polygon, VRFace const* face) {
    if (!queue.hardware)
        drawer(View().draw, polygon);
    else if (face)
        queue.hardware->DrawFacePolygonsHW(*face, polygon);
    else
        queue.hardware->DrawCellPolygonsHW(polygon);
}

void ResetPolygonQueue(std::uint32_t nowMs) {
    Empty();
    queue.coverage.ClearCoverageGrid();
    queue.nowMs = nowMs;
    if (nowMs - queue.restingSinceMs > kRestMs) queue.visibilityPassRests = false;
}

void FlushPolygonQueue() {
    ContinueBehind();
    queue.coverage.ClearCoverageGrid();
    int drawn = 0;
    for (QueuedPolygon& queued : queue.Queued() | std::views::reverse) {
        if (!queued.visible) continue;
        if (!queue.hardware) ChooseSizeOfTexture(queued);
        DrawPolygonNow(queued.drawer, queued.polygon, queued.face);
        ++drawn;
    }
    queue.counters = {drawn, queue.polygonCount + queue.spared};
    bool const searched = View().visibilityPass && !queue.visibilityPassRests;
    if (searched && drawn > kWorthwhile * queue.counters.queued) {
        queue.visibilityPassRests = true;
        queue.restingSinceMs = queue.nowMs;
    }
}

QueueCounters PolygonQueueCounters() {
    return queue.counters;
}
bool IsVisibilityPassOn() {
    return !queue.visibilityPassRests;
}

}  // namespace tarmavox
