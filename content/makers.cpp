/*
 * Puts together the list of data files and the functions that produce their bytes. Fixed rows come
 * first, then rows drawn from the tables of languages, skins and cities, and last the lists that
 * other parts of the builder supply. Rows of the first kinds hold functions that run later, when
 * the files are built, so what those functions refer to must outlive this call.
 */
#include "content/makers.h"

#include "content/cars_for_sale.h"
#include "content/cities/cities.h"
#include "content/episodes/episodes.h"
#include "content/help.h"
#include "content/kit/kit_files.h"
#include "content/models/city.h"
#include "content/movies/figures.h"
#include "content/movies/loading.h"
#include "content/paint/bitmap_file.h"
#include "content/screens/keyboard.h"
#include "content/screens/screens.h"
#include "content/settings.h"
#include "content/sound/sound_files.h"
#include "content/textures/damage.h"
#include "content/textures/library.h"
#include "content/textures/skins.h"
#include "content/tweaks.h"
#include "content/workshop/workshop.h"
#include "game/base/language_names.h"

namespace content {

std::vector<Maker> Makers() {
    // These rows give no recipe, so their files are made anew at every build. A maker takes no
    // arguments; where a function needs one, a lambda supplies it.
    std::vector<Maker> makers{
        {"bmp/ZOR3D.BMP", MakeTextureLibrary},
        {"bmp/TILED1.BMP", MakeGroundPage},
        {"bmp/sky.bmp", [] { return MakeSkyFile(Hour::Day); }},
        {"bmp/skydark.bmp", [] { return MakeSkyFile(Hour::Night); }},
        {"geo/ZOR3D1.MAX", [] { return MakeModelFile(1); }},
        {"geo/ZOR3D2.MAX", [] { return MakeModelFile(2); }},
        {"geo/ZOR3D3.MAX", [] { return MakeModelFile(3); }},
        {"bmp/damdecal.bmp", MakeDecals},
        {"bmp/dam8.bmp", MakeBlendTable},
        {"resources/112.dat", [] { return MakeDamageZones(BodyKind::Sport); }},
        {"resources/113.dat", [] { return MakeDamageZones(BodyKind::Compact); }},
        {"resources/114.dat", [] { return MakeDamageZones(BodyKind::Race); }},
        {"resources/115.dat", [] { return MakeDamageZones(BodyKind::Sedan); }},
        {"resources/116.dat", [] { return MakeDamageZones(BodyKind::Van); }},
        {"resources/122.dat", MakeDecalMap},
        {"resources/201.dat", MakeKeyMap},
        {"resources/301.dat", [] { return MakeNumberPadMap(NumberPad::Digits); }},
        {"resources/401.dat", [] { return MakeNumberPadMap(NumberPad::Arrows); }},
        {"smk/tire.smk", [] { return MakeFilmFile(LoadingFilm()); }},
        {"x/ups/wave.smk", [] { return MakeFilmFile(WavingFigure()); }},
        {"x/ups/gotpack.smk", [] { return MakeFilmFile(WalkingFigure()); }},
        {"tarmavox.cfg", MakeFirstSettings},
        {"tweak/zor3d.twk", MakeTweakFile},
    };
    for (auto const& language : tarmavox::kLanguageNames) {
        // The lambda refers to the table's row, not to a copy, and runs long after this loop has
        // ended.
        makers.push_back({"help/" + std::string(language.name) + "/tarmavox.hlp",
                          [&language] { return MakeHelp(language.name); }});
    }
    for (SkinFile const& skin : SkinFiles()) {
        // The skin is painted when the maker runs, not while the list is put together. As above,
        // the row of the skin table must still exist then.
        makers.push_back({std::string(skin.file),
                          [&skin] { return MakeBitmap(PaintSkin(skin.kind, skin.paint).Finish(1, 0, .6)); }});
    }
    makers.push_back({"kit/tiles.db", MakeTilesDatabase});
    makers.push_back({"kit/default.pvx", MakeBlankCity});
    makers.push_back({"kit/sversion.inf", MakeKitNotes});
    for (CityFile const& city : CityFiles()) makers.push_back({city.file, city.make});
    // The groups share one signature, which a new one must have too. Their rows are moved out of
    // the lists that they return, which saves copying names and functions.
    for (auto const group :
         {sound::SoundMakers, ScreenMakers, CarMakers, GarageMakers, ShopMakers, CarLotMakers, FactoryMakers,
          CarPlanMakers, ExtraScreenMakers, episodes::EpisodeMakers})
        for (Maker& maker : group()) makers.push_back(std::move(maker));
    return makers;
}

}  // namespace content
