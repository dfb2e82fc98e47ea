// The lines in which the game tells the driver what happens. New ones come in at the bottom.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/dashboard/writing/outlined_text.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {

class MessageLines {
public:
    // "\c" at the start centres the text, and "\n" begins another line: both as two characters.
    void Add(int style, std::string_view text);
    void Clear() { lines_.assign(lines_.size(), {}); }
    // How many there are. The newest stay.
    void SetCount(int count) { lines_.resize(count); }
    // The lines leave one by one when nothing new has come for a while.
    void Age(std::uint32_t nowMs);
    // The quiet time begins anew.
    void Touch(std::uint32_t nowMs) { lastChange_ = nowMs; }
    // The next line stays twice as long: what stands there when a scenario starts must be read.
    void StayLonger() { extraMs_ = kQuietMs; }

    void Draw(CBackBuffer& target);

    // 0 is the newest.
    std::string const& Text(int line) const { return lines_[line].text; }

private:
    static constexpr std::uint32_t kQuietMs = 4000;

    struct Line {
        std::string text;
        int style = kPlainMessage;
        OutlinedText picture{};
    };
    void Push(int style, std::string text);

    std::vector<Line> lines_{4};
    std::uint32_t lastChange_ = 0, extraMs_ = 0;
};

}  // namespace tarmavox
