// The Western code page (1252), in which the game and its files keep texts.
#include "platform/code_page.h"

#include <algorithm>
#include <iterator>

#include "platform/text.h"

namespace platform {

namespace {

// The page is Latin-1 but for these 32 characters. Five of them have no meaning and stay as they are.
constexpr int kFirstSpecial = 0x80;
// Indexed by the byte less 0x80. The five without meaning hold their own number, so they survive
// the way there and back.
constexpr char32_t kSpecial[32] = {
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178,
};

// Looks through the special characters first, as most of them lie far above 0xFF: 0x20AC stands at
// index 0 and gives 0x80. What the page doesn't have becomes a question mark.
char ToByte(char32_t character) {
    auto const special = std::ranges::find(kSpecial, character);
    if (special != std::end(kSpecial)) return static_cast<char>(kFirstSpecial + (special - kSpecial));
    return character < 0x100 ? static_cast<char>(character) : '?';
}

}  // namespace

char32_t UnicodeOf(std::uint8_t character) {
    bool const special = character >= kFirstSpecial && character < kFirstSpecial + std::size(kSpecial);
    return special ? kSpecial[character - kFirstSpecial] : character;
}

std::string ToUtf8(std::string_view text) {
    std::string utf8;
    for (char const c : text) {
        char32_t const u = UnicodeOf(static_cast<std::uint8_t>(c));
        if (u < 0x80) {
            utf8 += static_cast<char>(u);
            continue;
        }
        // The page has nothing above 0xFFFF, so three bytes are enough. Byte 0x80 is 0x20AC and
        // gives E2 82 AC; byte 0xE9 stays below 0x800 and gives C3 A9.
        if (u >= 0x800) utf8 += static_cast<char>(0xE0 | u >> 12);
        utf8 += static_cast<char>(u >= 0x800 ? 0x80 | (u >> 6 & 0x3F) : 0xC0 | u >> 6);
        utf8 += static_cast<char>(0x80 | (u & 0x3F));
    }
    return utf8;
}

std::string FromUtf8(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i < text.size();) {
        auto const first = static_cast<std::uint8_t>(text[i++]);
        int const following = first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
        // The mask keeps the first byte's share of the character: 5, 4 or 3 bits for 1, 2 or 3
        // bytes to follow. A following byte without a first one becomes a question mark.
        char32_t character = following ? first & (0x3F >> following) : first < 0x80 ? first : U'?';
        for (int k = 0; k < following; ++k) {
            bool const continues = i < text.size() && (text[i] & 0xC0) == 0x80;
            if (!continues) {
                // The byte that breaks the sequence isn't used up; the next round begins with it.
                character = U'?';
                break;
            }
            character = character << 6 | (text[i++] & 0x3F);
        }
        bytes += ToByte(character);
    }
    return bytes;
}

}  // namespace platform
