/*
 * Builds, turns, scales and combines matrices that act on column vectors, as TransformPoint does.
 * The rotate and scale functions change the matrix passed in, while the others return a new one.
 * Those that build an orientation start from an identity or write the last row out, so that row 3
 * stays (0, 0, 0, 1).
 */
#include "game/base/matrix.h"

namespace tarmavox {

namespace {

// Turns two rows against each other: first' = c first + s second, second' = c second - s first.
void TurnRows(Fixed (&first)[4], Fixed (&second)[4], SineCosine turn) {
    // Column 3 is included, so the translation turns along with the axes.
    for (int column = 0; column < 4; ++column) {
        // Both old entries are needed for both results, so they are copied before either is
        // overwritten.
        Fixed const a = first[column], b = second[column];
        first[column] = turn.cosine * a + turn.sine * b;
        second[column] = turn.cosine * b - turn.sine * a;
    }
}

}  // namespace

void MatrixRotateX(Angle angle, Matrix4& m) {
    TurnRows(m.m[1], m.m[2], SinCos(angle));
}
void MatrixRotateY(Angle angle, Matrix4& m) {
    // The rows go in the cycle x, y, z, x, so here z comes first. Swapping them would reverse the
    // turn.
    TurnRows(m.m[2], m.m[0], SinCos(angle));
}
void MatrixRotateZ(Angle angle, Matrix4& m) {
    TurnRows(m.m[0], m.m[1], SinCos(angle));
}

// Scales along the outer axes, whereas MatrixScaleColumns scales along the object's own. Both
// leave the translation alone.
void MatrixScaleRows(Vector3 const& scale, Matrix4& m) {
    Fixed const factors[] = {scale.x, scale.y, scale.z};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) m.m[row][column] *= factors[row];
}

void MatrixScaleColumns(Vector3 const& scale, Matrix4& m) {
    Fixed const factors[] = {scale.x, scale.y, scale.z};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) m.m[row][column] *= factors[column];
}

// The result applies b first and then a. Row 3 isn't computed but taken from the identity, which
// relies on both matrices having the usual last row.
Matrix4 MatrixMultiply(Matrix4 const& a, Matrix4 const& b) {
    Matrix4 result = Matrix4::Identity();
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column) {
            Fixed sum;
            for (int k = 0; k < 4; ++k) sum += a.m[row][k] * b.m[k][column];
            result.m[row][column] = sum;
        }
    return result;
}

Matrix4 MatrixCopyMoveLocal(Matrix4 const& source, Vector3 const& v) {
    Matrix4 result = source;
    // TransformPoint adds the old translation already, so its result replaces that instead of
    // being added to it.
    result.SetTranslation(TransformPoint(v, source));
    return result;
}

// A translation would end up in row 3, where TransformPoint doesn't look.
Matrix4 MatrixTranspose(Matrix4 const& source) {
    Matrix4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) result.m[column][row] = source.m[row][column];
    return result;
}

// About the z axis the first rows are (c, -s, 0) and (s, c, 0): the opposite sense to
// MatrixRotateZ on an identity. The axis must have length 1, or the result also scales.
Matrix4 FixedMatrixAboutAxis(Angle angle, Vector3 const& axis) {
    auto const [s, c] = SinCos(angle);
    Fixed const t = Fixed::FromInt(1) - c;
    auto const& [x, y, z] = axis;
    Matrix4 result = Matrix4::Identity();
    Fixed const rows[3][3] = {{c + x * x * t, x * y * t - z * s, x * z * t + y * s},
                              {x * y * t + z * s, c + y * y * t, y * z * t - x * s},
                              {x * z * t - y * s, y * z * t + x * s, c + z * z * t}};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) result.m[row][column] = rows[row][column];
    return result;
}

Matrix4 MakeRotationMatrix(Angle heading, Angle pitch, Angle roll) {
    auto const [s1, c1] = SinCos(heading);
    auto const [s2, c2] = SinCos(pitch);
    auto const [s3, c3] = SinCos(roll);
    Fixed const zero, one = Fixed::FromInt(1);
    // Each product is rounded, so the brackets are part of the result: grouping the factors
    // otherwise could change the last bits.
    return {{{s1 * (s2 * s3) + c1 * c3, c2 * s3, c1 * (s2 * s3) - s1 * c3, zero},
             {s1 * (s2 * c3) - c1 * s3, c2 * c3, c1 * (s2 * c3) + s1 * s3, zero},
             {s1 * c2, -s2, c1 * c2, zero},
             {zero, zero, zero, one}}};
}

Matrix4 FixedMatrixFromDirection(Vector3 const& direction) {
    // Level and square to the direction: (0, 0, 1) gives (1, 0, 0).
    Vector3 right{direction.z, Fixed(), -direction.x};
    // Straight up or down any side will do.
    if (FixedNormalize(right) == Fixed()) right = {1_fx, Fixed(), Fixed()};
    Vector3 up = FixedCross(right, direction);
    // The direction may not have length 1, and up would inherit its length. The third column keeps
    // it.
    FixedNormalize(up);
    Matrix4 result = Matrix4::Identity();
    Vector3 const columns[] = {right, up, direction};
    for (int column = 0; column < 3; ++column) {
        result.m[0][column] = columns[column].x;
        result.m[1][column] = columns[column].y;
        result.m[2][column] = columns[column].z;
    }
    return result;
}

}  // namespace tarmavox
