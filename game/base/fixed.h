// Fixed-point numbers: every coordinate, distance, speed, time and angle of the game.
#pragma once

#include <compare>
#include <cstdint>

namespace tarmavox {

// A signed 16.16 fixed-point number. Sums wrap in 32 bits; products round toward minus infinity.
class Fixed {
public:
    constexpr Fixed() = default;
    static constexpr Fixed FromRaw(std::int32_t raw) { return Fixed(raw); }
    static constexpr Fixed FromInt(int whole) {
        return Fixed(static_cast<std::int32_t>(static_cast<std::uint32_t>(whole) << 16));
    }
    // The nearest value toward zero. For constants and for what is computed in floating point.
    static constexpr Fixed FromDouble(double value) {
        return Fixed(static_cast<std::int32_t>(value * 65536.0));
    }

    constexpr std::int32_t Raw() const { return raw_; }
    // The whole part, rounded toward minus infinity.
    constexpr int Floor() const { return raw_ >> 16; }
    constexpr double ToDouble() const { return raw_ / 65536.0; }

    constexpr auto operator<=>(Fixed const&) const = default;

    friend constexpr Fixed operator+(Fixed a, Fixed b) {
        return Wrapped(std::uint32_t(a.raw_) + std::uint32_t(b.raw_));
    }
    friend constexpr Fixed operator-(Fixed a, Fixed b) {
        return Wrapped(std::uint32_t(a.raw_) - std::uint32_t(b.raw_));
    }
    friend constexpr Fixed operator-(Fixed a) { return Wrapped(0u - std::uint32_t(a.raw_)); }
    friend constexpr Fixed operator*(Fixed a, Fixed b) {
        return Fixed(static_cast<std::int32_t>((std::int64_t{a.raw_} * b.raw_) >> 16));
    }
    // Truncates toward zero. Dividing by zero gives the dividend back; a quotient that doesn't fit
    // becomes the largest number of its sign.
    friend constexpr Fixed operator/(Fixed a, Fixed b) {
        if (b.raw_ == 0) return a;
        std::int64_t const quotient = std::int64_t{a.raw_} * 65536 / b.raw_;
        if (quotient > INT32_MAX) return Fixed(INT32_MAX);
        if (quotient < INT32_MIN) return Fixed(INT32_MIN);
        return Fixed(static_cast<std::int32_t>(quotient));
    }
    friend constexpr Fixed operator*(Fixed a, int n) {
        return Wrapped(std::uint32_t(a.raw_) * std::uint32_t(n));
    }
    friend constexpr Fixed operator*(int n, Fixed a) { return a * n; }
    friend constexpr Fixed operator/(Fixed a, int n) {
        return n == 0 ? a : Fixed(static_cast<std::int32_t>(std::int64_t{a.raw_} / n));
    }
    constexpr Fixed& operator+=(Fixed b) { return *this = *this + b; }
    constexpr Fixed& operator-=(Fixed b) { return *this = *this - b; }
    constexpr Fixed& operator*=(Fixed b) { return *this = *this * b; }
    constexpr Fixed& operator/=(Fixed b) { return *this = *this / b; }

private:
    constexpr explicit Fixed(std::int32_t raw) : raw_(raw) {}
    static constexpr Fixed Wrapped(std::uint32_t raw) { return Fixed(static_cast<std::int32_t>(raw)); }

    std::int32_t raw_ = 0;
};

constexpr Fixed Abs(Fixed a) {
    return a < Fixed() ? -a : a;
}
constexpr Fixed Min(Fixed a, Fixed b) {
    return b < a ? b : a;
}
constexpr Fixed Max(Fixed a, Fixed b) {
    return a < b ? b : a;
}
constexpr Fixed Clamp(Fixed a, Fixed low, Fixed high) {
    return Min(Max(a, low), high);
}

// 12.5_fx and 3_fx
constexpr Fixed operator""_fx(long double value) {
    return Fixed::FromDouble(static_cast<double>(value));
}
constexpr Fixed operator""_fx(unsigned long long whole) {
    return Fixed::FromInt(static_cast<int>(whole));
}

}  // namespace tarmavox
