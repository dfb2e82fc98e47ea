// Draws models for those who make them: model_sheet DATA_FOLDER OUT.ppm day|night FIRST LAST [COLUMNS]
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string_view>

#include "content/paint/palette.h"
#include "content/sheet/view.h"

namespace {

using namespace content;

std::vector<std::byte> Read(std::string const& path) {
    std::ifstream file(path, std::ios::binary);
    std::string const text(std::istreambuf_iterator<char>(file), {});
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

std::vector<tarmavox::TextureFilePicture> Textures(std::string const& data, bool night) {
    auto textures = tarmavox::ReadTextureFile(Read(data + "/bmp/ZOR3D.BMP")).value();
    auto sky = tarmavox::ReadTextureFile(Read(data + (night ? "/bmp/skydark.bmp" : "/bmp/sky.bmp"))).value();
    constexpr std::size_t pages[]{2, 39, 40, 20, 13, 34, 56, 35, 57, 36, 58};
    for (std::size_t page = 0; page < std::size(pages); ++page) textures[pages[page]] = sky[page + 1];
    return textures;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 6) return std::fputs("usage: model_sheet DATA_FOLDER OUT.ppm day|night FIRST LAST [COLUMNS]\n", stderr), 2;
    std::string const data = arguments[1];
    bool const night = std::string_view(arguments[3]) == "night";
    int const first = std::atoi(arguments[4]), last = std::atoi(arguments[5]), columns = count > 6 ? std::atoi(arguments[6]) : 8;
    auto const textures = Textures(data, night);
    constexpr int cell = 150;
    int const rows = (last - first) / columns + 1;
    Picture sheet = BlankPicture(columns * cell, rows * cell, Entry(Ramp::Dusk, night ? 0 : 2));
    for (int file = 1; file <= 3; ++file) {
        std::string const group = "ZOR3D" + std::to_string(file);
        auto const models = tarmavox::ReadModelGroup(Read(data + "/geo/" + group + ".MAX"), group).value();
        for (tarmavox::Model const& model : models) {
            int const place = static_cast<int>(model.id) - first;
            if (place < 0 || place > last - first) continue;
            double top = 0, reach = 1;
            for (auto const& vertex : model.vertices) {
                top = std::max(top, vertex.y.ToDouble());
                reach = std::max(reach, std::hypot(vertex.x.ToDouble(), vertex.z.ToDouble()));
            }
            View view(textures, cell, cell, sheet.At(0, 0));
            view.LookFrom({0, top / 2, 0, 35, 30, (cell - 8) / std::max(2 * reach, .9 * top + reach), true});
            view.Draw(model, 0, 0, 0);
            for (int y = 0; y < cell; ++y) {
                for (int x = 0; x < cell; ++x) sheet.At(place % columns * cell + x, place / columns * cell + y) = view.Result().At(x, y);
            }
        }
    }
    std::ofstream out(arguments[2], std::ios::binary);
    out << "P6\n" << sheet.width << ' ' << sheet.height << "\n255\n";
    for (std::uint8_t const texel : sheet.texels) {
        Rgb const colour = Palette()[texel];
        for (double const part : {colour.red, colour.green, colour.blue}) out.put(static_cast<char>(part));
    }
    return out ? 0 : 1;
}
