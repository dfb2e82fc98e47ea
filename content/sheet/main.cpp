// Draws models for those who make them, from the finished files:
//     model_sheet DATA_FOLDER OUT.ppm day|night FIRST LAST [COLUMNS [PIXELS]]
//     model_sheet DATA_FOLDER OUT.ppm day|night street
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <map>
#include <string>
#include <string_view>

#include "content/paint/palette.h"
#include "content/sheet/view.h"

namespace {

using namespace content;
using tarmavox::TextureFilePicture;

// Copies the bytes out, because the span only looks into a string that dies here. A file that
// cannot be opened comes back empty, without a message.
std::vector<std::byte> Read(std::string const& path) {
    std::ifstream file(path, std::ios::binary);
    std::string const text(std::istreambuf_iterator<char>(file), {});
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

struct Data {
    bool night;
    std::vector<TextureFilePicture> textures, sky;
    std::map<int, tarmavox::Model> models;
};

Data Load(std::string const& folder, bool night) {
    Data data{night,
              tarmavox::ReadTextureFile(Read(folder + "/bmp/ZOR3D.BMP")).value(),
              tarmavox::ReadTextureFile(Read(folder + (night ? "/bmp/skydark.bmp" : "/bmp/sky.bmp"))).value(),
              {}};
    // Where the sky pictures from number 1 on go among the textures: number 1 to page 2, number 2
    // to page 39, number 11 to page 58. They include the pages that View::Texel switches between
    // for light, so the choice of day or night also recolours the models.
    constexpr std::size_t pages[]{2, 39, 40, 20, 13, 34, 56, 35, 57, 36, 58};
    for (std::size_t page = 0; page < std::size(pages); ++page)
        data.textures[pages[page]] = data.sky[page + 1];
    for (int file = 1; file <= 3; ++file) {
        std::string const group = "ZOR3D" + std::to_string(file);
        auto models = tarmavox::ReadModelGroup(Read(folder + "/geo/" + group + ".MAX"), group).value();
        // The three groups share one map, so an id that comes again in a later file replaces the
        // earlier model.
        for (tarmavox::Model& model : models) data.models[static_cast<int>(model.id)] = std::move(model);
    }
    return data;
}

// Cells fill from left to right, then down. From 10 to 20 in 8 columns there are 10 / 8 + 1 = 2
// rows, and model 20 lands in column 2 of row 1, both counted from 0. An id without a model makes
// at() throw.
Picture Sheet(Data const& data, int first, int last, int columns, int cell) {
    Picture sheet = BlankPicture(columns * cell, ((last - first) / columns + 1) * cell,
                                 Entry(Ramp::Dusk, data.night ? 0 : 2));
    for (int id = first; id <= last; ++id) {
        tarmavox::Model const& model = data.models.at(id);
        // These starting values keep the model's origin in view and the division below away from
        // zero.
        double top = 0, bottom = 0, reach = 1;
        for (auto const& vertex : model.vertices) {
            top = std::max(top, vertex.y.ToDouble());
            bottom = std::min(bottom, vertex.y.ToDouble());
            reach = std::max(reach, std::hypot(vertex.x.ToDouble(), vertex.z.ToDouble()));
        }
        View view(data.textures, cell, cell, sheet.At(0, 0));
        // From 30 degrees above, heights shrink by cos 30, about .87, and a circle on the ground
        // looks 2 * reach * sin 30 = reach tall. A model 10 feet high with a reach of 5 needs 14
        // feet, so a cell of 150 draws it at 142 / 14, about 10 pixels a foot.
        double const height = .9 * (top - bottom) + reach;
        view.LookFrom({0, (top + bottom) / 2, 0, 35, 30, (cell - 8) / std::max(2 * reach, height), true});
        view.Draw(model, 0, 0, 0);
        int const place = id - first;
        for (int y = 0; y < cell; ++y) {
            for (int x = 0; x < cell; ++x)
                sheet.At(place % columns * cell + x, place / columns * cell + y) = view.Result().At(x, y);
        }
    }
    return sheet;
}

// A street with houses on both sides, as a driver sees it.
Picture Street(Data const& data) {
    View view(data.textures, 640, 480, data.night ? kNightHaze : kDayHaze);
    // A pitch below zero looks up: at -2 degrees and a scale of 470 the horizon falls 16 pixels
    // below the middle.
    view.LookFrom({7, 9, -40, 0, -2, 470, false});
    struct Lot {
        int model, tiles;
    };
    constexpr Lot left[]{{181, 1}, {193, 1}, {5, 2}, {192, 1}, {26, 2}, {15, 2}, {10, 3}, {18, 2}};
    constexpr Lot right[]{{187, 1}, {179, 1}, {197, 2}, {191, 1}, {16, 2}, {14, 2}, {25, 2}, {12, 3}};
    constexpr double tile = 64;
    for (int step = 12; step >= 0; --step) view.Draw(data.models.at(step == 3 ? 69 : 59), 0, 0, step * tile);
    for (double const side : {-1., 1.}) {
        double front = 0;
        for (Lot const lot : side < 0 ? left : right) {
            // Lots begin 32 feet to the side and at z = -32, as far as a tile centred on 0
            // reaches. The third on the left, two tiles wide after 128 feet of others, is centred
            // at x = -96, z = 160.
            double const half = lot.tiles * tile / 2;
            view.Draw(data.models.at(359 + lot.tiles), side * (tile / 2 + half), 0, front + half - tile / 2);
            view.Draw(data.models.at(lot.model), side * (tile / 2 + half), 0, front + half - tile / 2);
            front += 2 * half;
        }
    }
    view.Draw(data.models.at(421), 8, 0, 10);
    for (double const x : {-4.3, 4.3}) {
        for (double const z : {-6.8, 8.4}) view.Draw(data.models.at(414), 8 + x, 1.9, 10 + z);
    }
    view.Draw(data.models.at(122), 8, 0, 90);
    view.Draw(data.models.at(300), 8, 0, 170);
    view.Draw(data.models.at(505), -6, 0, 60);
    view.Draw(data.models.at(504), 16, 0, 50);
    view.Draw(data.models.at(127), -8, 4, 130);
    return view.Result();
}

bool Write(Picture const& picture, std::string const& path) {
    std::ofstream out(path, std::ios::binary);
    out << "P6\n" << picture.width << ' ' << picture.height << "\n255\n";
    for (std::uint8_t const texel : picture.texels) {
        Rgb const colour = Palette()[texel];
        for (double const part : {colour.red, colour.green, colour.blue}) out.put(static_cast<char>(part));
    }
    return static_cast<bool>(out);
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> const words(arguments + 1, arguments + count);
    // The comma drops the result of fputs, so main returns 2 here; 1 is left for a picture that
    // could not be written.
    if (words.size() < 4)
        return std::fputs(
                   "usage: model_sheet DATA_FOLDER OUT.ppm day|night FIRST LAST [COLUMNS [PIXELS]] | "
                   "street\n",
                   stderr),
               2;
    Data const data = Load(words[0], words[2] == "night");
    auto const number = [&](std::size_t word, int usual) {
        return words.size() > word ? std::stoi(words[word]) : usual;
    };
    Picture const picture = words[3] == "street"
                                ? Street(data)
                                : Sheet(data, number(3, 0), number(4, 0), number(5, 8), number(6, 150));
    return Write(picture, words[1]) ? 0 : 1;
}
