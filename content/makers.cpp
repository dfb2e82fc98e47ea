#include "content/makers.h"

#include "content/models/city.h"
#include "content/textures/library.h"

namespace content {

std::vector<Maker> Makers() {
    return {
        {"bmp/ZOR3D.BMP", MakeTextureLibrary},
        {"bmp/TILED1.BMP", MakeGroundPage},
        {"bmp/sky.bmp", [] { return MakeSkyFile(Hour::Day); }},
        {"bmp/skydark.bmp", [] { return MakeSkyFile(Hour::Night); }},
        {"geo/ZOR3D1.MAX", [] { return MakeModelFile(1); }},
        {"geo/ZOR3D2.MAX", [] { return MakeModelFile(2); }},
        {"geo/ZOR3D3.MAX", [] { return MakeModelFile(3); }},
    };
}

}  // namespace content
