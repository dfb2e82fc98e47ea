/*
 * Brings the parts of a city that depend on other parts, or on a fixed width, into order. ReadCity
 * calls TidyLabels and ComputeGraphMax after the sections are in. RefreshMiscInfo changes MiscInfo
 * in place.
 */
#include "game/formats/city_values.h"

#include <algorithm>

namespace tarmavox {
namespace {

enum class Width { kSignedWord, kByte };

// The values narrower than 32 bits, by first and last place.
struct {
    // Both ends belong to the run, so {28, 28} is a single value. Places named neither here nor in
    // RefreshMiscInfo keep all 32 bits.
    int first, last;
    Width width;
} constexpr kNarrowValues[] = {
    {1, 3, Width::kSignedWord},       {7, 8, Width::kSignedWord},       {22, 23, Width::kSignedWord},
    {24, 27, Width::kByte},           {28, 28, Width::kSignedWord},     {124, 379, Width::kSignedWord},
    {388, 437, Width::kSignedWord},   {454, 478, Width::kSignedWord},   {913, 913, Width::kSignedWord},
    {915, 945, Width::kByte},         {1002, 1017, Width::kSignedWord}, {1031, 1031, Width::kSignedWord},
    {1037, 1037, Width::kSignedWord}, {1041, 1043, Width::kSignedWord}, {1058, 1058, Width::kSignedWord},
    {1063, 1064, Width::kByte},       {1067, 1069, Width::kSignedWord},
};

}  // namespace

void TidyLabels(CityGrids& city) {
    constexpr std::uint8_t kLongestLabel = 23;
    for (CityLabel& label : city.LabelArray) {
        // The length must be cut before it picks the place of the zero: 23 gives index 24, the
        // last of the 25 bytes.
        label[0] = std::min(label[0], kLongestLabel);
        label[label[0] + 1] = 0;
    }
}

void ComputeGraphMax(CityGrids& city) {
    // All of these are above zero, so even a graph of zeros gets a scale: graph 10 gets 150.
    constexpr std::int32_t kLeast[16] = {1, 1, 1, 1, 1, 1, 1, 1, 100, 100, 150, 90, 15, 1, 1, 15};
    for (std::size_t i = 0; i < city.GraphMax.size(); ++i) {
        city.GraphMax[i] = std::max(kLeast[i], std::ranges::max(city.GraphData[i]));
    }
    // The first four share one scale.
    std::fill_n(city.GraphMax.begin() + 1, 3, city.GraphMax[0]);
}

void RefreshMiscInfo(CityGrids& city) {
    auto const narrow = [&](int place, Width width) {
        std::uint32_t& value = city.MiscInfo[place];
        // A word is extended by its sign, so 0x1FFFF becomes 0xFFFFFFFF; as a byte it becomes
        // 0xFF.
        value = width == Width::kByte ? value & 0xFF
                                      : static_cast<std::uint32_t>(static_cast<std::int16_t>(value));
    };
    for (auto const& run : kNarrowValues) {
        for (int place = run.first; place <= run.last; ++place) narrow(place, run.width);
    }
    // Groups of three from 91 to 123, of which the third value stays at 32 bits.
    for (int industry = 91; industry < 124; industry += 3) {
        narrow(industry, Width::kSignedWord);
        narrow(industry + 1, Width::kSignedWord);
    }
    for (int neighbour = 438; neighbour < 454; neighbour += 4) narrow(neighbour, Width::kSignedWord);
    // Nine groups of six, from 946 to 999: two words, then four bytes.
    for (int news = 946; news < 1000; news += 6) {
        for (int i = 0; i < 6; ++i) narrow(news + i, i < 2 ? Width::kSignedWord : Width::kByte);
    }
    city.MiscInfo[kMiscFormat] = kCityFormat;
    // Replaces whatever stood there by the second value of graph 1.
    city.MiscInfo[29] = static_cast<std::uint32_t>(city.GraphData[1][1]);
    city.MiscInfo[1028] = 0;
    city.MiscInfo[1029] = 0;
}

}  // namespace tarmavox
