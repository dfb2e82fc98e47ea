#include "content/cities/cities.h"

#include "content/cities/designs.h"

namespace content {

std::span<CityFile const> CityFiles() {
    static constexpr CityFile kFiles[] = {
        {"cities/zezediza.pvx", MakeZezediza},
    };
    return kFiles;
}

}  // namespace content
