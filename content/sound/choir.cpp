/*
 * Makes a choir sing a spoken word: the speech gives the shape of the mouth, saw waves give the
 * notes. Both are cut into overlapping pieces, taken apart into frequencies and blurred to their
 * outline. Each piece of the choir is then scaled by the ratio of the two outlines, turned back
 * into sound and added up. Word and note differ in length, so a row of speech is looked up for
 * each row of the note.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "content/sound/fourier.h"
#include "content/sound/instruments.h"
#include "content/sound/speaker.h"
#include "content/sound/speech.h"

namespace content::sound {
namespace {

// A sound is cut into short overlapping pieces, each with its strength at every frequency.
constexpr int kWindow = 512, kHop = 128, kBins = kWindow / 2 + 1;

using Strengths = std::array<float, kBins>;
// Strengths stop at the middle bin, since the spectrum of a real sound mirrors itself; the bins
// are kept whole for the way back.
struct Piece {
    std::vector<Complex> bins = std::vector<Complex>(kWindow);
    Strengths strengths{};
};

float Window(int i) {
    return static_cast<float>(0.5 - 0.5 * std::cos(2 * std::numbers::pi * i / (kWindow - 1)));
}

std::vector<Piece> Cut(Wave const& sound) {
    int const length = static_cast<int>(sound.size());
    std::vector<Piece> pieces(static_cast<std::size_t>(length / kHop + 1));
    for (std::size_t p = 0; p < pieces.size(); ++p) {
        // Piece p is centred on sample 128 p: the first starts at -256, and what lies outside the
        // sound stays zero. An empty sound still gives one piece.
        int const start = static_cast<int>(p) * kHop - kWindow / 2;
        for (int i = 0; i < kWindow; ++i)
            if (start + i >= 0 && start + i < length) pieces[p].bins[i].re = sound[start + i] * Window(i);
        Transform(pieces[p].bins);
        for (int i = 0; i < kBins; ++i)
            pieces[p].strengths[i] = std::hypot(pieces[p].bins[i].re, pieces[p].bins[i].im);
    }
    return pieces;
}

// Blurs away the single overtones, so that only the shape of the mouth is left.
Strengths Blurred(Strengths const& strengths) {
    // The nine weights fall from 0.2 in the middle to the sides and add up to 1, so the level is
    // kept except at the ends of the spectrum.
    constexpr int kReach = 4;
    Strengths out{};
    for (int i = 0; i < kBins; ++i)
        for (int j = -kReach; j <= kReach; ++j)
            if (i + j >= 0 && i + j < kBins)
                out[i] += strengths[i + j] *
                          static_cast<float>((1 + std::cos(std::numbers::pi * j / (kReach + 1))) /
                                             (2 * (kReach + 1)));
    return out;
}

// The loudest place of the word: its open vowel.
int FindVowel(std::vector<Strengths> const& mouth) {
    std::vector<float> loud;
    for (Strengths const& row : mouth) {
        float sum = 0;
        for (float const strength : row) sum += strength;
        loud.push_back(sum);
    }
    int best = 0;
    float most = 0;
    // Five neighbouring rows are summed, so a single loud click doesn't win over a held vowel.
    // Silence leaves row 0.
    for (int i = 0; i < static_cast<int>(loud.size()); ++i) {
        float sum = 0;
        for (int j = std::max(i - 2, 0); j <= std::min(i + 2, static_cast<int>(loud.size()) - 1); ++j)
            sum += loud[j];
        if (sum > most) most = sum, best = i;
    }
    return best;
}

}  // namespace

// The word's beginning and end keep their pace; the open vowel between them is held as long as the note.
Wave Sing(std::string const& word, Wave const& pitch, double strength) {
    std::vector<Strengths> mouth;
    for (Piece const& piece : Cut(Speak(word, {"en-us+f2", 150, 50, 0, 1})))
        mouth.push_back(Blurred(piece.strengths));

    int const length = static_cast<int>(pitch.size()), rows = length / kHop + 1;
    int vowel = FindVowel(mouth);
    // The ending gets at most half the note. With 60 rows of speech, the vowel at 20 and a note of
    // 100 rows, ending is 39: rows 0 to 19 follow the speech, 20 to 60 hold the vowel, 61 to 99
    // play speech rows 21 to 59.
    int const ending = std::min(static_cast<int>(mouth.size()) - vowel - 1, rows / 2);
    vowel = std::min(vowel, std::max(2, rows - ending));
    auto const mouthAt = [&](int row) -> Strengths const& {
        int const fromEnd = rows - row;
        int const at = row < vowel ? row : fromEnd <= ending ? vowel + 1 + ending - fromEnd : vowel;
        return mouth[static_cast<std::size_t>(std::min(at, static_cast<int>(mouth.size()) - 1))];
    };

    Wave choir = Saws(pitch * 0.5, 0.7, {9000, 9000}, 1, 0.008) + Saws(pitch, 0.7, {9000, 9000}, 1, 0.008);
    choir.resize(pitch.size());
    choir += Noise(length, word) * 0.5;  // for the consonants
    std::vector<Piece> pieces = Cut(choir);

    // The extra window is room for the last pieces to run over the end; the resize below cuts it
    // off.
    Wave out(pitch.size() + kWindow);
    for (int row = 0; row < std::min(rows, static_cast<int>(pieces.size())); ++row) {
        Piece& piece = pieces[row];
        Strengths const own = Blurred(piece.strengths), &wanted = mouthAt(row);
        for (int i = 0; i < kWindow; ++i) {
            // Both mirrored halves need the same gain, or the sound wouldn't come back real: bin
            // 500 uses 12. The small addend in the gain keeps silent bins from dividing by zero.
            int const bin = std::min(i, kWindow - i);
            float const gain = wanted[bin] / (own[bin] + 1e-3f);
            piece.bins[i] = {piece.bins[i].re * gain, piece.bins[i].im * gain};
        }
        TransformBack(piece.bins);
        for (int i = 0; i < kWindow; ++i) {
            int const at = row * kHop - kWindow / 2 + i;
            if (at >= 0) out[at] += piece.bins[i].re * Window(i);
        }
    }
    out.resize(pitch.size());
    double const end = out.Seconds();
    return Shaped(out * (strength / (out.Peak() + 1e-9)), {{0, 1}, {end - 0.03, 1}, {end, 0}});
}

}  // namespace content::sound
