/*
 * Pins the fixed-point arithmetic to exact raw values: rounding, division, angles, vectors and
 * matrices. A raw value of 65536 is one, and angles are in tenths of a degree, so 900 is a quarter
 * turn.
 */
#include <gtest/gtest.h>

#include "game/base/matrix.h"

namespace tarmavox {
namespace {

TEST(FixedTest, ProductsRoundDownAndQuotientsRoundTowardZero) {
    // The smallest negative step, -1/65536, shows the rounding: its product with a half goes down
    // to raw -1, its quotient by two goes up to 0.
    Fixed const least = Fixed::FromRaw(-1);
    EXPECT_EQ((least * Fixed::FromRaw(1)).Raw(), -1);
    EXPECT_EQ((least * 0.5_fx).Raw(), -1);
    EXPECT_EQ((least / 2_fx).Raw(), 0);
    // Dividing by zero returns the dividend, and a quotient too large for the type stops at the
    // largest value.
    EXPECT_EQ(7_fx / Fixed(), 7_fx);
    EXPECT_EQ((30000_fx / Fixed::FromRaw(1)).Raw(), INT32_MAX);
}

TEST(AngleTest, SineAndCosineOfEachQuarter) {
    // Angles are first rounded down to whole tenths: 450.9 counts as 450, and -0.5 as -1, whose
    // sine is -114.
    struct {
        Fixed angle;
        int sine, cosine;
    } const cases[] = {
        {900_fx, 65536, 0},       {1800_fx, 0, -65536},      {2700_fx, -65536, 0},
        {3600_fx, 0, 65536},      {-0.5_fx, -114, 65536},    {450.9_fx, 46341, 46341},
        {1000_fx, 64540, -11380}, {2000_fx, -22415, -61584}, {3300_fx, -32768, 56756},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(SinCos(c.angle).sine.Raw(), c.sine) << c.angle.ToDouble();
        EXPECT_EQ(SinCos(c.angle).cosine.Raw(), c.cosine) << c.angle.ToDouble();
    }
}

TEST(AngleTest, HeadingsAndWrapping) {
    EXPECT_EQ(FixedAtan2(1_fx, 0_fx), 900_fx);
    EXPECT_EQ(FixedAtan2(0_fx, -1_fx), 1800_fx);
    EXPECT_EQ(FixedAtan2(-1_fx, 0_fx), 2700_fx);
    EXPECT_EQ(FixedAtan2(0_fx, 0_fx), 0_fx);
    // The result lies from -1800 up to, but not including, 1800, so a half turn comes out
    // negative: 1800 - 3600 = -1800.
    struct {
        int from, to;
    } const cases[] = {{1800, -1800}, {-1, -1},       {3600, 0},    {7200, 0},
                       {5400, -1800}, {-1800, -1800}, {-1900, 1700}};
    for (auto const& c : cases) EXPECT_EQ(WrapAngle(Fixed::FromInt(c.from)), Fixed::FromInt(c.to)) << c.from;
}

TEST(VectorTest, LengthsAndCrossProduct) {
    EXPECT_EQ(FixedLength({3_fx, 4_fx, 0_fx}), 5_fx);
    // The fast length is an estimate: 4.75 where the exact one is 5.
    EXPECT_EQ(FixedFastLength({3_fx, 4_fx, 0_fx}), 4.75_fx);
    Vector3 zero, down{0_fx, 0_fx, 2_fx};
    // Normalizing changes the vector in place and returns its former length, which is 0 for a zero
    // vector.
    EXPECT_EQ(FixedNormalize(zero), 0_fx);
    EXPECT_EQ(FixedNormalize(down), 2_fx);
    EXPECT_EQ(down, (Vector3{0_fx, 0_fx, 1_fx}));
    // X cross Y is minus Z here, the opposite of the usual right-handed result.
    EXPECT_EQ(FixedCross({1_fx, 0_fx, 0_fx}, {0_fx, 1_fx, 0_fx}), (Vector3{0_fx, 0_fx, -1_fx}));
}

TEST(MatrixTest, AQuarterTurnAboutYMovesZToMinusX) {
    Matrix4 m = Matrix4::Identity();
    m.SetTranslation({0_fx, 5_fx, 2_fx});
    // The turn also applies to the translation already in the matrix, so z = 2 becomes x = -2.
    MatrixRotateY(900_fx, m);
    EXPECT_EQ(m.m[0][2], -1_fx);
    EXPECT_EQ(m.m[2][0], 1_fx);
    EXPECT_EQ(m.Translation(), (Vector3{-2_fx, 5_fx, 0_fx}));
    EXPECT_EQ(MatrixMultiply(MatrixTranspose(FixedMatrixAboutAxis(300_fx, {0_fx, 1_fx, 0_fx})), m).m[3][3],
              1_fx);
}

TEST(MatrixTest, MovingLocallyFollowsTheMatrixsOwnAxes) {
    Matrix4 m = Matrix4::Identity();
    MatrixRotateY(900_fx, m);
    EXPECT_EQ(MatrixCopyMoveLocal(m, {0_fx, 0_fx, 3_fx}).Translation(), (Vector3{-3_fx, 0_fx, 0_fx}));
}

}  // namespace
}  // namespace tarmavox
