// What came before is sent as a place and a length, the rest as bytes; both go through the arithmetic coder.
#include "game/formats/lzari.h"

#include <algorithm>
#include <array>
#include <vector>

#include "game/formats/arithmetic_coder.h"

namespace tarmavox {

namespace {

constexpr int kLongestMatch = 60;
constexpr int kShortestMatch = 3;
constexpr int kReach = kCodedPositions - kLongestMatch;  // how far back the packer looks
constexpr std::byte kBlank{' '};                         // what a match finds before the first byte

// A symbol is a literal byte, or the length of a match: kFirstMatch + length - kShortestMatch.
constexpr int kFirstMatch = 256;
static_assert(kCodedSymbols == kFirstMatch + kLongestMatch - kShortestMatch + 1);

struct Match {
    int length = 0, distance = 0;
};

// Finds earlier places with the same bytes. Places whose first three bytes hash alike are chained.
class MatchFinder {
public:
    explicit MatchFinder(std::span<const std::byte> text) : text_(text), newest_(kHashes, -1) {}

    void Add(int place) {
        int& newest = newest_[Hash(place)];
        older_[place % kCodedPositions] = newest;
        newest = place;
    }
    // The longest match, and of those the nearest.
    Match Find(int place) const {
        Match best;
        int const longest = std::min<int>(kLongestMatch, text_.size() - place);
        if (longest < kShortestMatch) return best;
        int steps = kMostSteps;
        for (int other = newest_[Hash(place)]; other >= place - kReach && other >= 0 && steps-- > 0;
             other = older_[other % kCodedPositions]) {
            int length = 0;
            while (length < longest && text_[other + length] == text_[place + length]) ++length;
            if (length > best.length) best = {length, place - other};
            if (length == longest) break;
        }
        return best;
    }

private:
    static constexpr std::size_t kHashes = 1 << 13;
    static constexpr int kMostSteps = 256;  // a longer search costs more than it saves

    std::size_t Hash(int place) const {
        std::size_t hash = 0;
        for (std::size_t i = place; i < std::min<std::size_t>(place + kShortestMatch, text_.size()); ++i)
            hash = hash * 37 + std::to_integer<std::size_t>(text_[i]);
        return hash % kHashes;
    }

    std::span<const std::byte> text_;
    std::vector<int> newest_;
    std::array<int, kCodedPositions> older_;
};

}  // namespace

Bytes LzariCompress(std::span<const std::byte> data) {
    Bytes text(kLongestMatch + data.size(), kBlank);
    std::ranges::copy(data, text.begin() + kLongestMatch);
    MatchFinder finder(text);
    int place = 0;
    while (place < kLongestMatch) finder.Add(place++);

    ByteWriter out;
    out.U32Le(static_cast<std::uint32_t>(data.size()));
    ArithmeticEncoder encoder(out);
    while (place < static_cast<int>(text.size())) {
        Match match = finder.Find(place);
        if (match.length < kShortestMatch) {
            match.length = 1;
            encoder.Symbol(std::to_integer<int>(text[place]));
        } else {
            encoder.Symbol(kFirstMatch + match.length - kShortestMatch);
            encoder.Position(match.distance - 1);
        }
        for (int i = 0; i < match.length; ++i) finder.Add(place++);
    }
    encoder.End();
    return out.Release();
}

std::optional<Bytes> LzariExpand(std::span<const std::byte> packed, std::size_t sizeLimit) {
    ByteReader in(packed);
    std::size_t const size = in.U32Le();
    if (!in.Ok() || size > sizeLimit) return std::nullopt;
    ArithmeticDecoder decoder(in.Take(in.Left()));
    Bytes data;
    while (data.size() < size) {
        int const symbol = decoder.Symbol();
        if (symbol < kFirstMatch) {
            data.push_back(static_cast<std::byte>(symbol));
        } else {
            std::size_t const distance = decoder.Position() + 1;
            std::size_t const end =
                std::min<std::size_t>(data.size() + symbol - kFirstMatch + kShortestMatch, size);
            while (data.size() < end)
                data.push_back(distance > data.size() ? kBlank : data[data.size() - distance]);
        }
        if (decoder.RanOut()) return std::nullopt;
    }
    return data;
}

}  // namespace tarmavox
