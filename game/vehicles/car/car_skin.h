// The paint of one car: a texture of its own over the body, and the damage that hits leave on it.
#pragma once

#include <string>
#include <vector>

#include "game/display/hot_spots.h"
#include "game/engine/models/object.h"

namespace tarmavox {

class CarSkin {
public:
    enum class Result { kOk, kRefused, kNotFound };

    // Paints a body with a bitmap of its skin folder, or, without a name, with its default paint. While
    // `keepLook` holds, the new paint only shows after the next repair.
    Result Paint(VRObject& body, int modelId, std::string const& name, bool keepLook);
    void RestoreBodyTexture(VRObject& body);

    // Leaves one mark on a zone. The intensity is the percentage of the zone's strength that the hit took.
    void ApplyDamage(int intensity, int zone, int decalKind);
    void ClearDamage();
    // Nothing happens when the other has another paint.
    void CopyDamageOf(CarSkin const& other);

    // The name of the bitmap; empty for the default paint.
    std::string const& Name() const { return name_; }

private:
    void BlendDecal(int left, int top, Rect const& decal);

    std::string name_;
    Texture texture_;
    std::vector<std::uint8_t> pixels_, clean_;
    Texture const* bodyTexture_ = nullptr;  // what the skin covers
    HotSpotMap zones_;                      // which parts of the skin lie on which sides of the car
};

// Reads the pictures of the marks again, for whoever draws them.
void LoadDamageDecal();

}  // namespace tarmavox
