// The paint of one car: a texture of its own over the body, and the damage that hits leave on it.
#pragma once

#include <string>
#include <vector>

#include "game/engine/object.h"
#include "game/vehicles/car_parts.h"

namespace tarmavox {

class CarSkin {
public:
    enum class Result { kOk, kRefused, kNotFound };

    // Paints a body with a bitmap of its skin folder, or, without a name, with its default paint. While
    // `keepLook` holds, the new paint only shows after the next repair.
    Result Paint(VRObject& body, int modelId, std::string const& name, bool keepLook);
    // Gives the body its own texture back.
    void Remove(VRObject& body);

    // Leaves one mark on a zone. The intensity is the percentage of the zone's strength that the hit took.
    void ApplyDamage(int intensity, int zone, int decalKind);
    void ClearDamage();

    // The name of the bitmap; empty for the default paint.
    std::string const& Name() const { return name_; }

private:
    // A part of the skin that covers a side of the car.
    struct Region {
        unsigned zones = 0;  // bit z: it can be seen from zone z
        int left = 0, top = 0, right = 0, bottom = 0;
        int Area() const { return (right - left) * (bottom - top); }
    };
    void FindRegions(VRObject const& body);

    std::string name_;
    Texture texture_;
    std::vector<std::uint8_t> pixels_, clean_;
    Texture const* bodyTexture_ = nullptr;  // what the skin covers
    std::vector<Region> regions_;
};

}  // namespace tarmavox
