/*
 * Shows texts one after another as rows of letter models that fly in, stand and fly out. Show
 * starts a text at once when idle and otherwise queues it; Step drives the states and fetches the
 * next text, and Draw only works out where the letters are. Flights are counted in steps, but the
 * standing time in milliseconds. A big character borrows the first letter's model and holds the
 * queue back until it is taken away.
 */
#include "game/dashboard/floating/banner.h"

#include "game/base/banner_text.h"
#include "game/base/random.h"

namespace tarmavox {

namespace {

constexpr int kFirstLetter = 425, kFirstDigit = 451;  // models
constexpr Vector3 kBigCharacterPlace{Fixed(), 5_fx, 30_fx};
constexpr std::uint32_t kStandingMs = 2000;
constexpr int kFlightVariants = 6;
constexpr Angle kTwoTurns = kFullTurn + kFullTurn;

// 0 for characters that have no model.
std::uint32_t ModelOf(char character) {
    char const c = CharToLower(character);
    // 'C' gives 425 + 2 = 427, and '7' below gives 451 + 7 = 458.
    if (IsBannerLetter(c)) return kFirstLetter + (c - 'a');
    if (IsBannerDigit(c)) return kFirstDigit + (c - '0');
    return 0;
}

// From -range to range.
Fixed RandomWithin(int range) {
    // A draw of 0 gives range and one of kMax gives -range. The division comes last, because
    // Next() / kMax alone would be cut to 0 for nearly every draw.
    return Fixed::FromInt(range - 2 * range * GameRandom().Next() / ClassicRandom::kMax);
}

Matrix4 Turned(Vector3 const& angles) {
    // The order of the turns matters: another one would tilt letters differently when more than
    // one angle is set.
    Matrix4 matrix = Matrix4::Identity();
    MatrixRotateY(angles.y, matrix);
    MatrixRotateX(angles.x, matrix);
    MatrixRotateZ(angles.z, matrix);
    return matrix;
}

}  // namespace

void Banner::Show(std::string_view text) {
    if (text.empty()) return;
    if (state_ == State::kIdle)
        Start(text);
    else
        waiting_.emplace_back(text);
}

void Banner::Start(std::string_view text) {
    // There are only kLongestBanner letters to fill; the rest of the text is dropped.
    text = text.substr(0, kLongestBanner);
    variant_ = (variant_ + 1) % kFlightVariants;
    step_ = 0;
    // A longer text before this one would otherwise leave its last letters in the picture.
    for (Letter& letter : letters_) letter.model.Release();
    // Stays idle unless some letter gets a model, so a text without any does not block the queue.
    state_ = State::kIdle;
    // Centres the row with 3 units to a letter: five letters start at 1 - 7 = -6 and stand at -6,
    // -3, 0, 3 and 6.
    Fixed x = Fixed::FromInt(1 - static_cast<int>(3 * text.size()) / 2);
    for (std::size_t i = 0; i < text.size(); ++i, x += 3_fx) {
        std::uint32_t const model = ModelOf(text[i]);
        // Skips the letter but not its place, since x still moves on: a space leaves a gap.
        if (model == 0 || !letters_[i].model.Take(model)) continue;
        letters_[i].home = {x, 5_fx, 30_fx};
        SetFlight(letters_[i]);
        state_ = State::kFlyingIn;
    }
}

void Banner::SetFlight(Letter& letter) {
    Vector3 const above{Fixed(), 20_fx, Fixed()};
    letter.start = letter.home;
    letter.startAngles = {Fixed(), Fixed(), kTwoTurns};
    switch (variant_) {
        case 0:
            letter.start += above;
            return;
        case 1:
            letter.start.z += 200_fx;
            letter.startAngles = {kTwoTurns, Fixed(), Fixed()};
            return;
        case 2:
            letter.start.z = 3_fx;
            letter.startAngles = {kTwoTurns, Fixed(), Fixed()};
            return;
        case 3:
            letter.start -= above;
            return;
        case 4:
            // Neighbours come from opposite sides, as the flag flips with each letter that has a
            // model.
            if (fromBelow_)
                letter.start -= above;
            else
                letter.start += above;
            fromBelow_ = !fromBelow_;
            return;
        default:
            // Every letter gets its own random start, with a depth from 5 to 105 and up to two
            // turns either way about each axis.
            letter.start += {RandomWithin(50), RandomWithin(50), Fixed()};
            letter.start.z = Fixed::FromInt(5 + 100 * GameRandom().Next() / ClassicRandom::kMax);
            letter.startAngles = {RandomWithin(7200), RandomWithin(7200), RandomWithin(7200)};
    }
}

void Banner::ShowBigCharacter(char character) {
    // Cuts off a text in flight, but those in the queue stay and go on once the character is gone.
    for (Letter& letter : letters_) letter.model.Release();
    std::uint32_t const model = ModelOf(character);
    bool const shown = model != 0 && letters_.front().model.Take(model);
    state_ = shown ? State::kBigCharacter : State::kIdle;
}

void Banner::Step(std::uint32_t nowMs) {
    switch (state_) {
        case State::kFlyingIn:
            if (++step_ < kFlightSteps) return;
            state_ = State::kStanding;
            standingSince_ = nowMs;
            return;
        case State::kStanding:
            // The unsigned difference stays right even when the clock wraps round to 0.
            if (nowMs - standingSince_ <= kStandingMs) return;
            state_ = State::kFlyingOut;
            return;
        case State::kFlyingOut:
            // Counts the same 20 steps back down, so letters leave the way they came.
            if (--step_ > 0) return;
            state_ = State::kIdle;
            for (Letter& letter : letters_) letter.model.Release();
            [[fallthrough]];
        case State::kIdle:
            if (waiting_.empty()) return;
            // Start reads the string inside the queue, so it may only be removed afterwards.
            Start(waiting_.front());
            waiting_.pop_front();
            return;
        case State::kBigCharacter:
            return;
    }
}

void Banner::Draw(Fixed share) {
    if (state_ == State::kIdle) return;
    // Holds the camera at the origin until this function returns, then puts it back.
    ViewFromOrigin const view;
    if (state_ == State::kBigCharacter) return letters_.front().model.Draw(kBigCharacterPlace);

    // How much of the way is left to the letters' places.
    Fixed const moving = state_ == State::kFlyingIn ? share : state_ == State::kFlyingOut ? -share : Fixed();
    // At step 5 and half a step gone, flying in leaves 1 - 5.5 / 20 = 0.725 of the way, and flying
    // out 1 - 4.5 / 20 = 0.775. Standing leaves 0.
    Fixed const left = Clamp(1_fx - (Fixed::FromInt(step_) + moving) / kFlightSteps, Fixed(), 1_fx);
    for (Letter& letter : letters_) {
        if (!letter.model.IsThere()) continue;
        letter.model.Draw(letter.home + (letter.start - letter.home) * left,
                          Turned(letter.startAngles * left));
    }
}

}  // namespace tarmavox
