/*
 * Makes waves, shapes them, lays them together and writes them as a file. Curves such as Line and
 * Glide give a pitch for each sample; Tone, Square and Harmonic add that pitch up to a place in
 * the period, and envelopes are multiplied on top. Lengths follow from the operators: a product is
 * as long as the shorter wave, a sum as long as the longer one. Mix places finished sounds in
 * time, and Seamless and WholeTurns fit them to a loop.
 */
#include "content/sound/wave.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/sound/fourier.h"

namespace content::sound {
namespace {

constexpr double kTurn = 2 * std::numbers::pi;

// Calls draw(place in the wave, 0 to 1) for each sample.
template <class Draw>
Wave AlongWaves(Wave const& pitch, double turn, Draw draw) {
    Wave out(pitch.size());
    for (std::size_t i = 0; i < out.size(); ++i) {
        // Adding up steps keeps the wave unbroken when the pitch changes, where time * pitch would
        // jump. 441 Hz moves 0.02 of a turn a sample.
        turn += pitch[i] / kRate;
        // Keeps the place from 0 up to 1, which SquareAt relies on and which saves precision in
        // long sounds.
        turn -= std::floor(turn);
        out[i] = static_cast<float>(draw(turn));
    }
    return out;
}

float SineAt(double turn) {
    return std::sin(static_cast<float>(turn * kTurn));
}
float SquareAt(double turn) {
    return turn < 0.5 ? 1.0f : -1.0f;
}

}  // namespace

float Wave::Peak() const {
    float peak = 0;
    for (float const sample : *this) peak = std::max(peak, std::abs(sample));
    return peak;
}

Wave& Wave::operator*=(double factor) {
    for (float& sample : *this) sample *= static_cast<float>(factor);
    return *this;
}

Wave& Wave::operator*=(Wave const& other) {
    // Cutting first keeps other[i] in range; a short envelope therefore also shortens the sound.
    resize(std::min(size(), other.size()));
    for (std::size_t i = 0; i < size(); ++i) (*this)[i] *= other[i];
    return *this;
}

Wave& Wave::operator+=(Wave const& other) {
    resize(std::max(size(), other.size()));
    AddAt(*this, 0, other);
    return *this;
}

int Length(double seconds) {
    // At least one sample, so that code which reads the last sample or divides by the size has
    // something to work on.
    return std::max(1, static_cast<int>(std::lround(seconds * kRate)));
}

Wave Steady(int length, double value) {
    return Wave(static_cast<std::size_t>(length), static_cast<float>(value));
}

Wave Line(int length, Corners const& corners) {
    // Filled with the last value, so the loop can stop at the last corner. There must be at least
    // one corner.
    Wave out = Steady(length, corners.back().value);
    std::size_t next = 0;
    for (int i = 0; i < length; ++i) {
        double const second = static_cast<double>(i) / kRate;
        while (next < corners.size() && corners[next].second <= second) ++next;
        if (next == corners.size()) break;
        Corner const& to = corners[next];
        Corner const& from = corners[next > 0 ? next - 1 : 0];
        // Before the first corner its value is held. Afterwards from.second <= second < to.second,
        // so the divisor is above zero even when two corners share a moment. Halfway from 0 to 0.8
        // gives 0.4.
        double const part = next > 0 ? (second - from.second) / (to.second - from.second) : 0;
        out[i] = static_cast<float>(from.value + (to.value - from.value) * part);
    }
    return out;
}

Wave Shaped(Wave sound, Corners const& envelope) {
    int const length = static_cast<int>(sound.size());
    return std::move(sound) * Line(length, envelope);
}

Wave Fade(int length, double halfLife) {
    Wave out(static_cast<std::size_t>(length));
    // The loss for one sample: with a half-life of 0.1 s, 2205 of these multiply to one half.
    double const factor = std::pow(0.5, 1 / (halfLife * kRate));
    double const last = std::pow(factor, length - 1);
    double strength = 1;
    for (float& sample : out) {
        // Taking off the last strength makes the end exactly zero, without a click, and the
        // division brings the start back to 1. The tiny addend prevents 0 / 0 when the length is
        // 1.
        sample = static_cast<float>((strength - last) / (1 - last + 1e-9));
        strength *= factor;
    }
    return out;
}

Wave Glide(int length, double start, double end, double halfLife) {
    return Fade(length, halfLife) * (start - end) + Steady(length, end);
}

Random Dice(std::string_view name) {
    std::uint32_t seed = 2166136261u;
    // A hash written out here, since std::hash may differ between libraries and would change the
    // noise. The cast gives the same result whether char is signed or not.
    for (char const c : name) seed = (seed ^ static_cast<unsigned char>(c)) * 16777619u;
    return Random(seed);
}

Wave Noise(int length, std::string_view name) {
    // The dice start afresh in each call: the same name repeats the same noise, and layers that
    // should differ need different names.
    Random dice = Dice(name);
    Wave out(static_cast<std::size_t>(length));
    for (float& sample : out) sample = static_cast<float>(dice.Bell(0.3));
    return out;
}

Wave Tone(Wave const& pitch, double turn) {
    return AlongWaves(pitch, turn, SineAt);
}
Wave Tone(double pitch, int length, double turn) {
    return Tone(Steady(length, pitch), turn);
}
Wave Square(Wave const& pitch) {
    return AlongWaves(pitch, 0, SquareAt);
}
Wave Square(double pitch, int length) {
    return Square(Steady(length, pitch));
}

Spectrum FallingSpectrum(int overtones, double power) {
    Spectrum spectrum;
    for (int k = 1; k <= overtones; ++k) spectrum.push_back(static_cast<float>(std::pow(k, -power)));
    return spectrum;
}

Wave Harmonic(Wave const& pitch, std::vector<Spectrum> const& spectra) {
    // The highest pitch of the whole sound sets the limit, a little below half the rate: at 440
    // Hz, 10363 / 440 leaves 23 overtones. The pitch must not be empty.
    int const room = static_cast<int>(0.47 * kRate / *std::ranges::max_element(pitch));
    // Counted from the first spectrum, so the others must hold at least as many values.
    std::size_t const keep =
        std::max<std::size_t>(1, std::min<std::size_t>(spectra[0].size(), std::max(room, 1)));
    // At least 16 points for one wave of the highest overtone, so that straight lines between
    // points are close enough. 23 overtones need 368 and get 512.
    std::size_t size = 256;
    while (size < 16 * keep) size *= 2;

    // One value more than a period, so that reading needs no wrap. Two periods come out of each transform.
    std::vector<Wave> periods(spectra.size(), Wave(size + 1));
    std::vector<Complex> bins(size);
    for (std::size_t row = 0; row < spectra.size(); row += 2) {
        // The transform leaves its result in here, so the bins are cleared for the next pair.
        std::ranges::fill(bins, Complex());
        for (std::size_t k = 1; k <= keep; ++k) {
            float const a = spectra[row][k - 1] / 2;
            float const b = row + 1 < spectra.size() ? spectra[row + 1][k - 1] / 2 : 0;
            // Mirrored bins of opposite sign add up to sines: strength a lands in the real part
            // and b in the imaginary part, which is how one transform draws two periods. Half of
            // each strength sits in each bin.
            bins[k] = {b, -a};
            bins[size - k] = {-b, a};
        }
        TransformBack(bins);
        for (std::size_t i = 0; i <= size; ++i) {
            periods[row][i] = bins[i % size].re;
            if (row + 1 < spectra.size()) periods[row + 1][i] = bins[i % size].im;
        }
    }

    Wave out(pitch.size());
    double turn = 0;
    // Three spectra over 101 samples give 2 / 100 a sample, so the last sample reaches the last
    // spectrum. A single spectrum gives step 0.
    double const rowStep = static_cast<double>(spectra.size() - 1) / std::max<double>(pitch.size() - 1, 1);
    for (std::size_t i = 0; i < out.size(); ++i) {
        turn += pitch[i] / kRate;
        turn -= std::floor(turn);
        double const place = turn * static_cast<double>(size), row = static_cast<double>(i) * rowStep;
        auto const left = static_cast<std::size_t>(place), above = static_cast<std::size_t>(row);
        auto const part = static_cast<float>(place - static_cast<double>(left));
        auto const blend = static_cast<float>(row - static_cast<double>(above));
        auto const read = [&](Wave const& period) {
            return period[left] + (period[left + 1] - period[left]) * part;
        };
        float const old = read(periods[above]);
        // On the last row there is no next one, so it blends with itself.
        out[i] = old + (read(periods[std::min(above + 1, periods.size() - 1)]) - old) * blend;
    }
    return out;
}

void AddAt(Wave& out, int start, Wave const& sound) {
    // Clips at both ends: with start -10 the first ten samples are skipped and sound[10] lands on
    // out[0].
    int const end = std::min(static_cast<int>(out.size()), start + static_cast<int>(sound.size()));
    for (int i = std::max(start, 0); i < end; ++i) out[i] += sound[i - start];
}

Wave Mix(std::vector<Layer> const& layers) {
    std::size_t length = 0;
    auto const start = [](Layer const& layer) { return static_cast<int>(std::lround(layer.at * kRate)); };
    // The latest end counts, which needn't belong to the last layer.
    for (Layer const& layer : layers) length = std::max(length, start(layer) + layer.sound.size());
    Wave out(length);
    for (Layer const& layer : layers) AddAt(out, start(layer), layer.sound);
    return out;
}

Wave Seamless(Wave const& sound, int length) {
    Wave out(static_cast<std::size_t>(length));
    // In a loop of 22050 samples, sample 22060 is added to sample 10; a very long tail goes round
    // several times.
    for (std::size_t i = 0; i < sound.size(); ++i) out[i % out.size()] += sound[i];
    return out;
}

Wave WholeTurns(Wave pitch) {
    double turns = 0;
    for (float const hertz : pitch) turns += hertz / kRate;
    // 100.4 turns are scaled by 100 / 100.4 to exactly 100, a change of 0.4 percent. The shorter
    // the loop, the larger the bend can be.
    return std::move(pitch) * (std::round(turns) / turns);
}

float ReadAt(Wave const& sound, double place) {
    auto const left = static_cast<std::size_t>(std::max(place, 0.0));
    // Without a right neighbour the last sample is held, so reading past the end is allowed, but
    // the sound must not be empty.
    if (left + 1 >= sound.size()) return sound.back();
    return sound[left] +
           (sound[left + 1] - sound[left]) * static_cast<float>(place - static_cast<double>(left));
}

tarmavox::Bytes WaveFileBytes(Wave const& sound, int rate) {
    tarmavox::ByteWriter out;
    std::uint32_t const dataSize = static_cast<std::uint32_t>(2 * sound.size());
    out.Tag(tarmavox::MakeTag("RIFF"));
    // The bytes that follow this field: 4 for the WAVE tag, 24 for the format chunk and 8 for the
    // data heading, then the samples.
    out.U32Le(36 + dataSize);
    out.Tag(tarmavox::MakeTag("WAVE"));
    out.Tag(tarmavox::MakeTag("fmt "));
    out.U32Le(16);
    out.U16Le(1);  // plain samples
    out.U16Le(1);  // channels
    out.U32Le(static_cast<std::uint32_t>(rate));
    // Bytes a second, which is 44100 at a rate of 22050; it has to change along with channels or
    // sample size.
    out.U32Le(static_cast<std::uint32_t>(2 * rate));
    out.U16Le(2);   // bytes a sample
    out.U16Le(16);  // bits a sample
    out.Tag(tarmavox::MakeTag("data"));
    out.U32Le(dataSize);
    // Clamped before scaling, since a louder sample would wrap round to the opposite sign. -1
    // becomes -32767, stored as 32769.
    for (float const sample : sound)
        out.U16Le(static_cast<std::uint16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
    return out.Release();
}

}  // namespace content::sound
