// Puts values into texts from the text files, where translators and not the compiler write the marks.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace tarmavox {

// What a mark like %d, %.2f or %s stands for. The value and not the mark decides how it is read, so a wrong
// mark may look odd but does no harm.
class TextValue {
public:
    template <class Number>
    requires std::is_arithmetic_v<Number> TextValue(Number value) : value_(Widest<Number>(value)) {}
    TextValue(std::string_view text) : value_(text) {}
    TextValue(char const* text) : value_(text) {}
    TextValue(std::string const& text) : value_(text) {}

    std::string Format(std::string_view mark) const;

private:
    template <class Number>
    using Widest = std::conditional_t<std::is_integral_v<Number>, long long, double>;

    std::variant<long long, double, std::string_view> value_;
};

// The text with its marks replaced by the values, in order. "%%" gives a percent sign.
std::string FormatText(std::string_view text, std::initializer_list<TextValue> values);

template <class... Values>
std::string FormatText(std::string_view text, Values const&... values) {
    return FormatText(text, std::initializer_list<TextValue>{values...});
}

// Minutes and seconds, as on a clock: "01:30". What is below zero is zero.
std::string ClockText(double seconds);

// The marks of a text in order.
std::vector<std::string_view> TextMarks(std::string_view text);

}  // namespace tarmavox
