/*
 * Gives a car body a paint of its own and wears it down with marks. Paint loads the pixels, puts
 * them on the faces that shared the body's texture and has FindRegions note which rectangles of
 * the skin belong to which zone. ApplyDamage picks one of these and blends a decal into pixels_,
 * while clean_ keeps the unmarked paint for ClearDamage. The faces point at texture_, which points
 * into pixels_, so a CarSkin must stay at its address while a body wears it.
 */
#include "game/vehicles/car_skin.h"

#include <algorithm>
#include <optional>

#include "game/base/angle.h"
#include "game/base/directories.h"
#include "game/base/random.h"
#include "game/display/image.h"
#include "game/engine/texture.h"

namespace tarmavox {
namespace {

constexpr int kMaxPixels = 107'000;

struct BodyPaint {
    int modelId;
    char const* folder;  // of its skins
    int texture;         // the default paint, in the game's library
};
constexpr BodyPaint kPaints[] = {
    {418, "sport", 89}, {419, "compact", 87}, {420, "race", 86}, {421, "sedan", 85}, {422, "van", 82},
};

// Right and bottom lie just outside the decal; a right of 0 marks a kind without one.
struct Decal {
    int left, top, right, bottom;
};
// By kind: 1 bullet hole, 2 burn, 3 dent; 5 to 7 the same from heavy hits. The others leave nothing.
constexpr Decal kDecals[8] = {
    {}, {90, 17, 110, 43}, {5, 64, 48, 113},   {5, 129, 57, 184},
    {}, {17, 9, 46, 36},   {76, 69, 125, 112}, {2, 195, 56, 254},
};

struct DecalImages {
    CBackBuffer decals = LoadGameBitmap("damdecal.bmp");
    // What a decal's pixel (row) makes of the paint's pixel (column).
    CBackBuffer blend = LoadGameBitmap("dam8.bmp");
    // Both indices into the blend table are bytes, so it needs 256 rows and 256 columns.
    bool Usable() const { return decals.HasPicture() && blend.Width() >= 256 && blend.Height() >= 256; }
};
DecalImages const& Images() {
    static DecalImages const images;
    return images;
}

// Another player may have sent the name, so it must not lead out of the folder.
bool IsBareFileName(std::string const& name) {
    // Refuses separators, colons and names that are empty or all dots: ".." fails, "red.bmp"
    // passes.
    return name.find_first_of("/\\:") == std::string::npos &&
           name.find_first_not_of('.') != std::string::npos;
}

int Random(int range) {
    return GameRandom().Next() * range / ClassicRandom::kMax;
}

}  // namespace

CarSkin::Result CarSkin::Paint(VRObject& body, int modelId, std::string const& name, bool keepLook) {
    auto const paint = std::find_if(std::begin(kPaints), std::end(kPaints),
                                    [&](BodyPaint const& p) { return p.modelId == modelId; });
    if (paint == std::end(kPaints) || body.faces.empty()) return Result::kRefused;

    int width = 0, height = 0;
    std::vector<std::uint8_t> clean;
    auto const take = [&](std::uint8_t const* rows, int pitch) {
        clean.resize(static_cast<std::size_t>(width) * height);
        for (int y = 0; y < height; ++y) std::copy_n(rows + y * pitch, width, clean.begin() + y * width);
    };
    if (name.empty()) {
        Texture const* const texture = GameTextures() ? GetTexture(*GameTextures(), paint->texture) : nullptr;
        if (!texture) return Result::kNotFound;
        width = texture->width, height = texture->height;
        take(texture->texels, texture->pitch);
    } else {
        if (!IsBareFileName(name)) return Result::kRefused;
        CBackBuffer const bitmap(GetPath(DirSkins, std::string(paint->folder) + "\\" + name));
        if (!bitmap.HasPicture()) return Result::kNotFound;
        width = bitmap.Width(), height = bitmap.Height();
        // Divides, as width * height might overflow: 400 by 300 is refused, since 107000 / 300 is
        // 356.
        if (width > kMaxPixels / height) return Result::kRefused;
        take(bitmap.Pixels().Row(0), bitmap.Pixels().Pitch());
    }

    // The checks are over by now, so a refused paint leaves the old one whole. The body's own
    // texture must be back before it is read below, or the skin would take itself for what it
    // covers.
    Remove(body);
    bool const isFirst = pixels_.empty();
    bool const sameSize = texture_.width == width && texture_.height == height;
    clean_ = std::move(clean);
    name_ = name;
    // The worn pixels can stay only if they exist and fit the new size; clean_ is new either way.
    if (!keepLook || isFirst || !sameSize) pixels_ = clean_;
    texture_.texels = texture_.canvas = pixels_.data();
    texture_.width = texture_.pitch = width;
    texture_.height = height;

    bodyTexture_ = body.faces.front().texture;
    for (VRFace& face : body.faces)
        if (face.texture && face.texture == bodyTexture_ && face.polygonType != kFlatPolygon)
            SetFaceTexture(face, texture_);
    FindRegions(body);
    return Result::kOk;
}

void CarSkin::Remove(VRObject& body) {
    if (!bodyTexture_) return;
    for (VRFace& face : body.faces)
        if (face.texture == &texture_) SetFaceTexture(face, *bodyTexture_);
    bodyTexture_ = nullptr;
}

// The faces of the body tell which part of the skin lies on which side of the car.
void CarSkin::FindRegions(VRObject const& body) {
    regions_.clear();
    for (VRFace const& face : body.faces) {
        if (face.texture != &texture_ || !face.texturePoints || face.vertexCount == 0) continue;
        // Starts inside out, so that the first corner sets all four sides.
        Region region{0, texture_.width, texture_.height, 0, 0};
        for (int i = 0; i < face.vertexCount; ++i) {
            int const u = std::clamp(face.texturePoints[i].u.Floor(), 0, texture_.width);
            int const v = std::clamp(face.texturePoints[i].v.Floor(), 0, texture_.height);
            region.left = std::min(region.left, u), region.right = std::max(region.right, u);
            region.top = std::min(region.top, v), region.bottom = std::max(region.bottom, v);
            Vector3 const& corner = body.vertices[face.vertices[i]];
            // Each corner marks the 600-wide sector of its direction, so a face across a border
            // can count for both zones; 1300 gives 2 % kZoneCount.
            region.zones |= 1u << FixedAtan2(corner.x, corner.z).Floor() / 600 % kZoneCount;
        }
        if (region.Area() > 0) regions_.push_back(region);
    }
}

void CarSkin::ApplyDamage(int intensity, int zone, int decalKind) {
    if (pixels_.empty() || intensity == 0 || !Images().Usable()) return;
    int const kind = intensity > 20 ? decalKind + 4 : decalKind;
    if (kind < 0 || kind >= static_cast<int>(std::size(kDecals)) || kDecals[kind].right == 0) return;

    // Large regions are hit more often.
    int total = 0;
    for (Region const& region : regions_) total += region.zones >> zone & 1 ? region.Area() : 0;
    if (total == 0) return;
    // A draw of 16384 from a total of 3000 gives 1500; areas of 1000 and 2000 then leave 500 and
    // -1500, so the second is hit. It takes 64 bits, as the product can exceed an int.
    int at = static_cast<int>(std::int64_t{GameRandom().Next()} * total / 32768);
    auto const region = std::find_if(regions_.begin(), regions_.end(), [&](Region const& candidate) {
        if (!(candidate.zones >> zone & 1)) return false;
        at -= candidate.Area();
        return at < 0;
    });

    Decal const& decal = kDecals[kind];
    DecalImages const& images = Images();
    int const width =
        std::min({decal.right - decal.left, texture_.width, images.decals.Width() - decal.left});
    int const height =
        std::min({decal.bottom - decal.top, texture_.height, images.decals.Height() - decal.top});
    // Moved back where needed to fit the skin: a decal 20 wide on a skin of 256 starts at 236 at
    // most, though it may reach beyond its region.
    int const left = std::min(region->left + Random(region->right - region->left), texture_.width - width);
    int const top = std::min(region->top + Random(region->bottom - region->top), texture_.height - height);
    for (int y = 0; y < height; ++y) {
        std::uint8_t const* const marks = images.decals.Pixels().Row(decal.top + y) + decal.left;
        std::uint8_t* const paint = &pixels_[(top + y) * texture_.width + left];
        for (int x = 0; x < width; ++x) paint[x] = images.blend.Pixels().Row(marks[x])[paint[x]];
    }
}

void CarSkin::ClearDamage() {
    // Copied in place, so the pointers in texture_ stay valid. After a Paint with keepLook this
    // brings out the new paint.
    std::copy(clean_.begin(), clean_.end(), pixels_.begin());
}

}  // namespace tarmavox
