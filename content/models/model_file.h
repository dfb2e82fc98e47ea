// Writes models in the form that the 3D engine loads: a directory of sections, an object group, a palette.
#pragma once

#include <string_view>
#include <vector>

#include "content/models/model.h"
#include "game/base/bytes.h"

namespace content {

struct NumberedModel {
    std::uint32_t id;
    Model model;
};
// `colours` is the palette section: 768 bytes, or none.
tarmavox::Bytes WriteModelFile(std::string_view group, std::vector<NumberedModel> const& models,
                               std::span<const std::byte> colours = {});

}  // namespace content
