// Box-shaped models for the tests, in place of the game's own.
#pragma once

#include <vector>

#include "game/engine/models/object.h"

namespace tarmavox {

// A box that stands on the ground, centred on its cell.
inline Model BoxModel(std::uint32_t id, int width, int height) {
    Model model;
    model.id = id;
    Fixed const half = Fixed::FromInt(width) / 2, top = Fixed::FromInt(height);
    model.radius = Max(half * 3 / 2, top);
    for (Fixed const y : {0_fx, top}) {
        model.vertices.insert(model.vertices.end(),
                              {{-half, y, -half}, {-half, y, half}, {half, y, half}, {half, y, -half}});
    }
    auto const face = [&](std::initializer_list<int> corners) {
        ModelFace& added = model.faces.emplace_back();
        for (int const corner : corners) added.corners.push_back({static_cast<std::uint16_t>(corner), {}});
    };
    face({4, 5, 6, 7});
    face({0, 4, 7, 3});
    face({3, 7, 6, 2});
    face({2, 6, 5, 1});
    face({1, 5, 4, 0});
    return model;
}

// Stands in for the models of a city: every id from 0 on, thin plates for roads and towers for buildings.
class TestModels {
public:
    TestModels() {
        for (std::uint32_t id = 0; id < 530; ++id) {
            bool const road = (id >= 29 && id < 100) || id == 296 || id == 297 || id == 335 || id >= 356;
            Add(BoxModel(id, 64, road ? 1 : 60));
        }
    }
    void Add(Model const& model) { objects_.push_back(CreateObject(model)); }

private:
    std::vector<ObjectPtr> objects_;
};

}  // namespace tarmavox
