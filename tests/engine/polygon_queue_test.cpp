/*
 * Queues flat polygons on a 640 x 480 picture, flushes them and checks pixels and counters. Within
 * a group a later polygon lies over the earlier ones, while ContinueBehind begins a group that
 * lies behind those before it. Before drawing, a search drops polygons that are covered
 * completely; it rests for a while when it finds none, and the tests steer that through the time
 * they pass to ResetPolygonQueue.
 */
#include "game/engine/polygon_queue.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "game/engine/view.h"

namespace tarmavox {
namespace {

constexpr int kWidth = 640, kHeight = 480;

class PolygonQueueTest : public testing::Test {
protected:
    void SetUp() override {
        InitRenderView();
        SetViewport({.width = kWidth, .height = kHeight, .rowPitch = kWidth, .rows = kHeight});
        SetFrameBuffer(picture_.data());
        // The clock goes on from test to test. A jump of 10,000 is longer than the rest of 2,000,
        // so an earlier test can't leave the search switched off.
        now_ += 10'000;
        ResetPolygonQueue(now_);
    }

    static void Enqueue(std::vector<ScreenVertex> const& corners, int colour, int type = kFlatPolygon) {
        EnqueuePolygon(DrawerFor(type, DrawerBand::Near, Textures::On),
                       {.vertices = corners, .texture = nullptr, .value = colour}, nullptr);
    }
    // Corners run clockwise from the top left. The right and bottom borders aren't painted: from 0
    // to 1 is a single pixel, and the full width and height fill the picture exactly.
    static std::vector<ScreenVertex> Rectangle(int left, int top, int right, int bottom) {
        auto const at = [](int x, int y) { return ScreenVertex{x * kPixel, y * kPixel, 10_fx, {}, {}}; };
        return {at(left, top), at(right, top), at(right, bottom), at(left, bottom)};
    }

    static inline std::uint32_t now_ = 0;
    std::vector<std::uint8_t> picture_ = std::vector<std::uint8_t>(kWidth * kHeight);
};

TEST_F(PolygonQueueTest, WhatNearerPolygonsCoverIsntDrawn) {
    for (int i = 0; i < 5; ++i) Enqueue(Rectangle(100 + i, 100, 500, 400), i);
    // This comes last and is therefore nearest. It covers the five before it, so one of six
    // polygons is drawn.
    Enqueue(Rectangle(0, 0, kWidth, kHeight), 7);
    FlushPolygonQueue();
    EXPECT_EQ(PolygonQueueCounters().drawn, 1);
    EXPECT_EQ(PolygonQueueCounters().queued, 6);
    EXPECT_EQ(picture_, std::vector<std::uint8_t>(kWidth * kHeight, 7));
    EXPECT_TRUE(IsVisibilityPassOn());
}

TEST_F(PolygonQueueTest, TheSearchRestsForTwoSecondsWhenItFindsNothing) {
    Enqueue(Rectangle(0, 0, 10, 10), 1);
    FlushPolygonQueue();
    EXPECT_FALSE(IsVisibilityPassOn());
    ResetPolygonQueue(now_ + 2000);
    EXPECT_FALSE(IsVisibilityPassOn());
    ResetPolygonQueue(now_ + 2001);
    EXPECT_TRUE(IsVisibilityPassOn());
    FlushPolygonQueue();
    EXPECT_TRUE(IsVisibilityPassOn()) << "an empty frame says nothing";
}

TEST_F(PolygonQueueTest, AViewThatDoesWithoutTheSearchSaysNothingAboutIt) {
    // This applies to the view alone. The covered polygon is drawn as well, and as nothing was
    // searched, the queue doesn't conclude that searching is useless.
    SetVisibilityPass(false);
    Enqueue(Rectangle(0, 0, 10, 10), 1);
    Enqueue(Rectangle(0, 0, kWidth, kHeight), 7);
    FlushPolygonQueue();
    EXPECT_EQ(PolygonQueueCounters().drawn, 2);
    EXPECT_TRUE(IsVisibilityPassOn());
}

TEST_F(PolygonQueueTest, AFullQueueIsDrawnInParts) {
    // More than the queue holds. The last rectangle begins at 39,999 % 600 = 399 with colour 200,
    // and it must still lie on top although earlier parts have already been painted.
    for (int i = 0; i < 40'000; ++i) Enqueue(Rectangle(i % 600, 10, i % 600 + 20, 20), i % 200 + 1);
    Enqueue(Rectangle(0, 100, 1, 101), 201);
    FlushPolygonQueue();
    EXPECT_EQ(picture_[100 * kWidth], 201);
    EXPECT_EQ(picture_[10 * kWidth + 39'999 % 600], 39'999 % 200 + 1);
}

TEST_F(PolygonQueueTest, ALaterGroupLiesBehindAndMayAskWhatIsCovered) {
    Enqueue(Rectangle(0, 0, 100, 100), 1);
    Enqueue(Rectangle(0, 0, 5, 5), 2);
    ContinueBehind();
    // What lies outside the screen doesn't count, so the part from -50 to 0 does no harm. In the
    // next line one column beyond 100 is enough to make the area uncovered.
    EXPECT_TRUE(IsCovered({-50 * kPixel, 20 * kPixel, 60 * kPixel, 60 * kPixel}));
    EXPECT_FALSE(IsCovered({20 * kPixel, 20 * kPixel, 101 * kPixel, 60 * kPixel}));
    Enqueue(Rectangle(0, 0, 200, 200), 3);
    FlushPolygonQueue();
    EXPECT_EQ(picture_[2 * kWidth + 2], 2);
    EXPECT_EQ(picture_[50 * kWidth + 50], 1);
    EXPECT_EQ(picture_[150 * kWidth + 150], 3);
    EXPECT_FALSE(IsCovered({20 * kPixel, 20 * kPixel, 60 * kPixel, 60 * kPixel})) << "the frame is over";
}

// Convex, clockwise, with its corners anywhere between pixels, and cut to the view like all polygons.
std::vector<ScreenVertex> RandomPolygon(std::mt19937& random) {
    auto const number = [&](double least, double greatest) {
        return std::uniform_real_distribution<double>(least, greatest)(random);
    };
    double const x = number(0, kWidth), y = number(0, kHeight), wide = number(1, 400), high = number(1, 400);
    double const turn = number(0, 6);
    int const corners = std::uniform_int_distribution<int>(3, 7)(random);
    std::vector<ScreenVertex> polygon;
    // The corners go round an ellipse. As y grows downwards, a growing angle runs clockwise.
    for (int i = 0; i < corners; ++i) {
        double const angle = turn + i * 2 * 3.14159265 / corners;
        polygon.push_back({static_cast<std::int32_t>((x + wide * std::cos(angle)) * kPixel),
                           static_cast<std::int32_t>((y + high * std::sin(angle)) * kPixel),
                           10_fx,
                           {},
                           {}});
    }
    bool const inside = std::ranges::all_of(polygon, [](ScreenVertex const& v) {
        return v.x >= 0 && v.y >= 0 && v.x <= kWidth * kPixel && v.y <= kHeight * kPixel;
    });
    // A polygon that leaves the view is thrown away whole. The generator has moved on, so the next
    // attempt gets other numbers, and the same seed still gives the same series.
    return inside ? polygon : RandomPolygon(random);
}

TEST_F(PolygonQueueTest, ThePictureIsTheSameWithAndWithoutTheSearch) {
    for (unsigned seed = 0; seed < 40; ++seed) {
        std::vector<std::uint8_t> pictures[2];
        for (bool const searching : {true, false}) {
            std::ranges::fill(picture_, 0);
            now_ += 5000;
            ResetPolygonQueue(now_);
            if (!searching) {
                // Nothing covers this rectangle, so the search finds nothing and is still resting
                // in the next frame, 1 later. Colour 0 leaves the cleared picture as it was.
                Enqueue(Rectangle(0, 0, 10, 10), 0);
                FlushPolygonQueue();
                ResetPolygonQueue(now_ + 1);
            }
            ASSERT_EQ(IsVisibilityPassOn(), searching);
            std::mt19937 random(seed);
            for (int i = 1; i < 250; ++i) Enqueue(RandomPolygon(random), i);
            FlushPolygonQueue();
            // With the search on, at least one polygon must have been dropped, or the comparison
            // of the pictures would prove nothing.
            EXPECT_EQ(PolygonQueueCounters().drawn < PolygonQueueCounters().queued, searching);
            pictures[searching] = picture_;
        }
        EXPECT_TRUE(pictures[0] == pictures[1]) << seed;
    }
}

}  // namespace
}  // namespace tarmavox
