// 4 x 4 matrices that place objects, the camera and the ground.
#pragma once

#include "game/base/angle.h"
#include "game/base/vector.h"

namespace tarmavox {

// Row-major. Rows 0 to 2 hold the rotation in columns 0 to 2 and the translation in column 3; row 3 is
// (0, 0, 0, 1). Every product of two entries is rounded by itself, so that all machines agree.
struct Matrix4 {
    Fixed m[4][4];

    static constexpr Matrix4 Identity() {
        Matrix4 result;
        for (int i = 0; i < 4; ++i) result.m[i][i] = Fixed::FromInt(1);
        return result;
    }

    constexpr bool operator==(Matrix4 const&) const = default;
    constexpr Vector3 Translation() const { return {m[0][3], m[1][3], m[2][3]}; }
    constexpr void SetTranslation(Vector3 const& v) { m[0][3] = v.x, m[1][3] = v.y, m[2][3] = v.z; }
};

// Each turns what the matrix places about an axis of the outer space, its translation included.
void MatrixRotateX(Angle angle, Matrix4& m);
void MatrixRotateY(Angle angle, Matrix4& m);
void MatrixRotateZ(Angle angle, Matrix4& m);

void MatrixScaleRows(Vector3 const& scale, Matrix4& m);
void MatrixScaleColumns(Vector3 const& scale, Matrix4& m);

// Here for the sake of speed: every vertex of a frame goes through them. The first turns only.
inline Vector3 TransformDirection(Vector3 const& v, Matrix4 const& m) {
    return {m.m[0][0] * v.x + m.m[0][1] * v.y + m.m[0][2] * v.z,
            m.m[1][0] * v.x + m.m[1][1] * v.y + m.m[1][2] * v.z,
            m.m[2][0] * v.x + m.m[2][1] * v.y + m.m[2][2] * v.z};
}
inline Vector3 TransformPoint(Vector3 const& point, Matrix4 const& m) {
    return TransformDirection(point, m) + m.Translation();
}
Matrix4 MatrixMultiply(Matrix4 const& a, Matrix4 const& b);
// The matrix with its origin moved by v along its own axes.
Matrix4 MatrixCopyMoveLocal(Matrix4 const& source, Vector3 const& v);
// All sixteen entries; for a pure rotation this is its inverse.
Matrix4 MatrixTranspose(Matrix4 const& source);

// The rotation by an angle about a unit vector.
Matrix4 FixedMatrixAboutAxis(Angle angle, Vector3 const& axis);
// An orientation with a heading, a pitch and a roll. Its third row is the direction that it looks in.
Matrix4 MakeRotationMatrix(Angle heading, Angle pitch, Angle roll);
// An orientation whose third column is the direction as passed.
Matrix4 FixedMatrixFromDirection(Vector3 const& direction);

}  // namespace tarmavox
