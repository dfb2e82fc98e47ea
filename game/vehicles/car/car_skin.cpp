#include "game/vehicles/car/car_skin.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/base/random.h"
#include "game/display/image.h"
#include "game/engine/textures/texture.h"

namespace tarmavox {
namespace {

constexpr int kMaxPixels = 107'000;
constexpr int kDecalMap = 122;  // in the program's data

struct BodyPaint {
    int modelId;
    char const* folder;  // of its skins
    int texture;         // the default paint, in the game's library
    int zoneMap;         // in the program's data
};
constexpr BodyPaint kPaints[] = {
    {418, "sport", 89, 112}, {419, "compact", 87, 113}, {420, "race", 86, 114},
    {421, "sedan", 85, 115}, {422, "van", 82, 116},
};

// A region of the skin belongs to a zone of the car when its code has all of these bits.
constexpr int kZoneBits[] = {5, 4, 6, 10, 8, 9};

struct DecalImages {
    DecalImages() { LoadHotSpotMap(map, kDecalMap); }

    CBackBuffer decals = LoadGameBitmap("damdecal.bmp");
    // Where in that picture the decals lie. 1 is a bullet hole, 2 a burn, 3 a dent; 5 to 7 are the same from
    // heavy hits. Of several with one number the last counts; higher numbers have none.
    HotSpotMap map;
    // What a decal's pixel (row) makes of the paint's pixel (column).
    CBackBuffer blend = LoadGameBitmap("dam8.bmp");
    bool Usable() const { return decals.HasPicture() && blend.Width() >= 256 && blend.Height() >= 256; }
};
DecalImages& Images() {
    static DecalImages images;
    return images;
}

// Another player may have sent the name, so it must not lead out of the folder.
bool IsBareFileName(std::string const& name) {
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
    auto const take = [&](std::uint8_t const* row, int pitch) {
        clean.resize(static_cast<std::size_t>(width) * height);
        for (auto to = clean.begin(); to != clean.end(); row += pitch) to = std::copy_n(row, width, to);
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
        if (width > kMaxPixels / height) return Result::kRefused;
        take(bitmap.Pixels().Row(height - 1), -bitmap.Pixels().Pitch());  // paint begins at the bottom
    }

    RestoreBodyTexture(body);
    bool const isFirst = pixels_.empty();
    bool const sameSize = texture_.width == width && texture_.height == height;
    clean_ = std::move(clean);
    name_ = name;
    if (!keepLook || isFirst || !sameSize) pixels_ = clean_;
    texture_.texels = texture_.canvas = pixels_.data();
    texture_.width = texture_.pitch = width;
    texture_.height = height;

    bodyTexture_ = body.faces.front().texture;
    for (VRFace& face : body.faces)
        if (face.texture && face.texture == bodyTexture_ && face.polygonType != kFlatPolygon)
            SetFaceTexture(face, texture_);
    zones_.clear();
    LoadHotSpotMap(zones_, paint->zoneMap);
    return Result::kOk;
}

void CarSkin::RestoreBodyTexture(VRObject& body) {
    if (!bodyTexture_) return;
    for (VRFace& face : body.faces)
        if (face.texture == &texture_) SetFaceTexture(face, *bodyTexture_);
    bodyTexture_ = nullptr;
}

void CarSkin::ApplyDamage(int intensity, int zone, int decalKind) {
    if (pixels_.empty() || intensity == 0 || !Images().Usable()) return;
    int const kind = intensity > 20 ? decalKind + 4 : decalKind;
    DecalImages const& images = Images();
    auto const decal = std::find_if(images.map.rbegin(), images.map.rend(),
                                    [=](HotSpot const& d) { return d.code == kind; });
    if (decal == images.map.rend()) return;

    // Large regions are hit more often.
    auto const belongs = [bits = kZoneBits[zone]](HotSpot const& region) {
        return (region.code & bits) == bits;
    };
    auto const area = [](HotSpot const& region) {
        Rect const bounds = region.Bounds();
        return (bounds.right - bounds.left) * (bounds.bottom - bounds.top);
    };
    std::int64_t total = 0;
    for (HotSpot const& region : zones_) total += belongs(region) ? area(region) : 0;
    std::int64_t at = GameRandom().Next() * total / (ClassicRandom::kMax + 1);
    auto const region = std::find_if(zones_.begin(), zones_.end(), [&](HotSpot const& candidate) {
        if (!belongs(candidate)) return false;
        at -= area(candidate);
        return at < 0;
    });
    if (region == zones_.end()) return;
    Rect const place = region->Bounds();

    Rect const marks = decal->Bounds();
    int const width =
        std::min({marks.right + 1 - marks.left, texture_.width, images.decals.Width() - marks.left});
    int const height =
        std::min({marks.bottom + 1 - marks.top, texture_.height, images.decals.Height() - marks.top});
    // The mark's middle lies in the region. Regions count from the top of the skin, paint from its bottom.
    int const x0 = place.right - Random(place.right - place.left) - width / 2;
    int const y0 = texture_.height - place.top - Random(place.bottom - place.top) - height / 2;
    BlendDecal(std::clamp(x0, 0, texture_.width - width), std::clamp(y0, 0, texture_.height - height),
               {marks.left, marks.top, marks.left + width, marks.top + height});
}

void CarSkin::BlendDecal(int left, int top, Rect const& decal) {
    DecalImages const& images = Images();
    int const width = decal.right - decal.left;
    for (int y = 0; y < decal.bottom - decal.top; ++y) {
        std::uint8_t const* const mark = images.decals.Pixels().Row(decal.top + y) + decal.left;
        std::uint8_t* const paint = &pixels_[(top + y) * texture_.width + left];
        for (int x = 0; x < width; ++x) paint[x] = images.blend.Pixels().Row(mark[x])[paint[x]];
    }
}

void CarSkin::CopyDamageOf(CarSkin const& other) {
    if (other.clean_ == clean_) std::ranges::copy(other.pixels_, pixels_.begin());
}

void CarSkin::ClearDamage() {
    std::copy(clean_.begin(), clean_.end(), pixels_.begin());
}

void LoadDamageDecal() {
    Images() = DecalImages();
}

}  // namespace tarmavox
