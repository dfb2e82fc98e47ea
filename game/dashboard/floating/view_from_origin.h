// Things that stand before the camera wherever it is: drawn as if it stood at the origin and looked along z.
#pragma once

#include "game/engine/scene.h"
#include "game/engine/view.h"

namespace tarmavox {

// While one exists, the engine looks from there.
class ViewFromOrigin {
public:
    ViewFromOrigin() : position_(View().cameraPosition), matrix_(View().cameraMatrix) {
        SetCamera({}, Matrix4::Identity());
    }
    ~ViewFromOrigin() { SetCamera(position_, matrix_); }
    ViewFromOrigin(ViewFromOrigin const&) = delete;
    ViewFromOrigin& operator=(ViewFromOrigin const&) = delete;

private:
    Vector3 position_;
    Matrix4 matrix_;
};

// A model that is lent from the mesh cache, alone in the picture.
class FloatingModel {
public:
    FloatingModel() = default;
    ~FloatingModel() { Release(); }
    FloatingModel(FloatingModel const&) = delete;
    FloatingModel& operator=(FloatingModel const&) = delete;

    // False when there is no such model.
    bool Take(std::uint32_t meshId);
    void Release();
    bool IsThere() const { return item_.object != nullptr; }

    void Draw(Vector3 const& position, Matrix4 const& orientation = Matrix4::Identity());

private:
    CellItem item_;
    std::uint32_t meshId_ = 0;
};

}  // namespace tarmavox
