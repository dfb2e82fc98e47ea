#include "content/settings.h"

#include <array>

#include "game/formats/preferences.h"

namespace content {

namespace {

constexpr std::uint32_t kProgramRecord = 0x2FFFFFF;
constexpr std::int32_t kFullDetail = 2;  // its first word; only then the sky is drawn, too

}  // namespace

tarmavox::Bytes MakeFirstSettings() {
    tarmavox::PreferenceManager settings;
    settings.SetWords(kProgramRecord, std::array{kFullDetail});
    return settings.ToBytes();
}

}  // namespace content
