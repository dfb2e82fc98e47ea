/*
 * Gets the city's models ready for drawing. InitObjectModels goes through them by number and sets
 * their state and the drawing type and flags of their faces, then hides the garage gates, links
 * the models used far away and sets the flash table. It ends with SetCityLightLevels, which
 * chooses skin colours and light for day or night and relights the objects, and which can also run
 * by itself. The models must be there beforehand, as one that can't be found is a fatal error.
 */
#include "game/world/view/city_models.h"

#include <algorithm>
#include <array>
#include <span>
#include <string>

#include "game/base/fatal.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/engine/lighting.h"
#include "game/engine/models/object.h"
#include "game/engine/textures/texture.h"
#include "game/engine/view.h"
#include "game/world/world_settings.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kModelCount = 531;

struct Range {
    std::uint32_t first, last;
};
bool Has(std::span<Range const> ranges, std::uint32_t id) {
    return std::ranges::any_of(ranges, [&](Range range) { return id >= range.first && id <= range.last; });
}

// What moves is placed by itself, not with its cell.
constexpr Range kMovingModelIds[] = {{118, 127}, {131, 131}, {174, 174}, {278, 282}, {284, 287}, {289, 295},
                                     {298, 303}, {321, 322}, {327, 333}, {343, 355}, {364, 366}, {368, 375},
                                     {380, 380}, {400, 460}, {471, 477}, {479, 479}, {482, 516}, {525, 530}};
// Of those, the ones that turn in every direction: their faces don't keep to an axis.
constexpr Range kNotTurning[] = {{280, 280}, {368, 375}, {511, 513}};
// Ground is drawn before what stands on it.
constexpr Range kGround[] = {{1, 4}, {29, 69}, {138, 139}, {283, 283}, {356, 363}, {398, 399}, {472, 472}};
// These must also be among the moving models, because PrepareFace looks here just for those.
constexpr Range kPlayersCars[] = {{418, 423}, {476, 476}};
constexpr std::uint32_t kFarSeen = 280;

constexpr int kPainted = 0, kPerspective = 13, kAffine = 28, kCarAffine = 29;  // polygon types

// Model 47 becomes 76 + 47 - 46 = 77 when far. 270 to 272 have a row each because they share 269;
// as one range they would get 269 to 271.
struct {
    Range models;
    std::uint32_t far;  // stands for the first; the others follow
} constexpr kFarModels[] = {
    {{296, 297}, 319}, {{44, 45}, 70},    {{46, 49}, 76},    {{50, 53}, 72},    {{54, 58}, 80},
    {{270, 270}, 269}, {{271, 271}, 269}, {{272, 272}, 269}, {{273, 273}, 270}, {{274, 274}, 270},
    {{275, 275}, 271}, {{323, 324}, 325}, {{85, 99}, 304},
};
constexpr Range kAbsentWhenFar[] = {{390, 397}};

// The gate of the garages stands open.
constexpr std::uint32_t kGarages[] = {7, 187, 189, 190};
constexpr TextureId kGate = PageTile(2, 0);

// Each colour some shades darker.
std::array<std::uint8_t, 256> const kSkinByNight = [] {
    std::array<std::uint8_t, 256> colours{};
    for (int colour = 0; colour < 256; ++colour) {
        ShadeRamp const& ramp = *FindShadeRamp(colour);
        constexpr int kSkinTone = 234;  // this ramp runs from bright to dark
        int const last = ramp.first + ramp.length - 1;
        // Keeps five eighths of the distance from the dark end, rounded down: a colour 8 steps
        // from that end moves to 5, and one that is 1 step away becomes the darkest. The ramp at
        // 234 has its dark end last, so it counts back from there.
        int const darker = ramp.first == kSkinTone ? last - (last - colour) * 5 / 8
                                                   : ramp.first + (colour - ramp.first) * 5 / 8;
        colours[colour] = static_cast<std::uint8_t>(darker);
    }
    return colours;
}();

VRObject& ModelOf(std::uint32_t id) {
    VRObject* const model = FindObject(id);
    // FatalAppError must not return, since the next line would follow a null pointer.
    if (!model) FatalAppError(FormatText(LocalText(text::kNoObject), id));
    return *model;
}

// Lamps and trees stand among the cars, not below them.
bool LiesOnGround(VRObject const& model, VRFace const& face) {
    constexpr Fixed kLow = 4_fx;
    bool const isPolygon = !(face.flags & (FaceFlag::kLine | FaceFlag::kPoint));
    // Leaves out walls and other steep faces. Lines and points skip this test, so their height
    // alone decides.
    if (isPolygon && Abs(face.normal.y) < 0.25_fx) return false;
    return std::ranges::any_of(std::span(face.vertices, face.vertexCount),
                               [&](std::uint16_t vertex) { return model.vertices[vertex].y <= kLow; });
}

void PrepareFace(VRObject const& model, VRFace& face, std::uint32_t id) {
    // Has to come before the next test, so that painted faces of moving models get an affine type
    // too: in model 418 from 0 to 13 to 29.
    if (face.polygonType == kPainted) face.polygonType = kPerspective;
    if (Has(kMovingModelIds, id) && face.polygonType == kPerspective)
        face.polygonType = Has(kPlayersCars, id) ? kCarAffine : kAffine;
    if (Has(kGround, id) && LiesOnGround(model, face)) face.flags |= FaceFlag::kFirstLayer;
    if (id == kFarSeen) face.flags |= FaceFlag::kOblique | FaceFlag::kAnyDistance;
    // Model 280 is in kNotTurning, but has kOblique from the line above.
    if (Has(kMovingModelIds, id) && !Has(kNotTurning, id)) face.flags |= FaceFlag::kOblique;
    SetFaceColourFromTexture(face);
}

void SetUpModelParts() {
    for (std::uint32_t const id : kGarages) {
        for (VRFace& face : ModelOf(id).faces) {
            if (face.textureId == kGate) face.Show(false);
        }
    }
}

void LinkAlternateModels() {
    for (auto const& pair : kFarModels) {
        // Addresses of models are kept here, so the models must stay where they are in memory.
        for (std::uint32_t id = pair.models.first; id <= pair.models.last; ++id)
            ModelOf(id).farSubstitute = &ModelOf(pair.far + id - pair.models.first);
    }
    for (Range const range : kAbsentWhenFar) {
        for (std::uint32_t id = range.first; id <= range.last; ++id) ModelOf(id).absentWhenFar = true;
    }
}

}  // namespace

void InitObjectModels() {
    for (std::uint32_t id = 0; id < kModelCount; ++id) {
        VRObject& model = ModelOf(id);
        SetObjectState(model, ObjectState::Show);
        if (Has(kMovingModelIds, id)) SetObjectState(model, ObjectState::OwnMatrix);
        for (VRFace& face : model.faces) PrepareFace(model, face, id);
    }
    SetUpModelParts();
    LinkAlternateModels();
    constexpr TextureId kFlashes = 51;
    // Without textures, or without this one, no flash table is set.
    if (Texture const* const flashes = GameTextures() ? GetTexture(*GameTextures(), kFlashes) : nullptr)
        SetFlashTable({flashes->texels, static_cast<std::size_t>(flashes->width) * flashes->height});
    SetCityLightLevels();
}

void SetCityLightLevels() {
    SetSkinColours(CitySettings().night ? std::span<std::uint8_t const>(kSkinByNight)
                                        : std::span<std::uint8_t const>());
    SetLightLevels(CitySettings().night ? LightLevels{0.1_fx, 0.2_fx, 0.1_fx, 0.3_fx} : LightLevels{});
    // Comes last, so that the faces are lit after the new levels are set. By day the defaults have
    // replaced those of the night.
    ForEachObject([](VRObject& object) { LightObjectFaces(object); });
}

}  // namespace tarmavox
