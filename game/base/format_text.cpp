/*
 * Replaces printf-like marks in a text with values whose own type, not the mark, picks the
 * conversion. FormatText and TextMarks both walk the text with FirstMark and cut off what they
 * have read; FormatText hands each mark to TextValue::Format, which rebuilds it for Print. A
 * TextValue only views its string, so that string must outlive the call.
 */
#include "game/base/format_text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace tarmavox {

namespace {

constexpr std::string_view kFlagsAndWidths = "-+0123456789.";
constexpr std::string_view kKinds = "duxcsf%";

// The first mark of the text, or an empty one at its end.
std::string_view FirstMark(std::string_view text) {
    // A % that starts no mark stays plain text: in "100% sure" the blank after it is no kind, so
    // the search goes on.
    for (std::size_t at = text.find('%'); at != text.npos; at = text.find('%', at + 1)) {
        std::size_t kind = text.find_first_not_of(kFlagsAndWidths, at + 1);
        if (kind != text.npos && text[kind] == 'l') ++kind;
        if (kind < text.size() && kKinds.find(text[kind]) != kKinds.npos)
            return text.substr(at, kind + 1 - at);
    }
    // The empty view has to point at the end of the text, because FormatText takes everything
    // before it as plain text.
    return text.substr(text.size());
}

template <class Value>
std::string Print(std::string const& format, Value value) {
    std::string text(std::snprintf(nullptr, 0, format.c_str(), value), '\0');
    // The extra one is for the terminator, which lands on the string's own.
    std::snprintf(text.data(), text.size() + 1, format.c_str(), value);
    return text;
}

}  // namespace

std::string TextValue::Format(std::string_view mark) const {
    char const kind = mark.back();
    std::string const start(mark.substr(0, mark.find_first_not_of(kFlagsAndWidths, 1)));
    if (auto const* text = std::get_if<std::string_view>(&value_))
        return Print(start + 's', std::string(*text).c_str());
    auto const* real = std::get_if<double>(&value_);
    long long const whole = real ? std::llrint(*real) : std::get<long long>(value_);
    if (kind == 'f') return Print(start + 'f', real ? *real : static_cast<double>(whole));
    if (kind == 'c') return Print(start + 'c', static_cast<int>(whole));
    // "%02d" with 5 becomes "%02lld" and gives "05". The kinds u and s end up here too, as signed
    // decimals.
    return Print(start + (kind == 'x' ? "llx" : "lld"), whole);
}

std::string FormatText(std::string_view text, std::initializer_list<TextValue> values) {
    std::string result;
    auto value = values.begin();
    while (true) {
        std::string_view const mark = FirstMark(text);
        result += text.substr(0, mark.data() - text.data());
        if (mark.empty()) return result;
        // "%%" uses up no value. A mark beyond the last value vanishes, and values left over are
        // ignored.
        if (mark.back() == '%') {
            result += '%';
        } else if (value != values.end()) {
            result += (value++)->Format(mark);
        }
        text.remove_prefix(mark.data() + mark.size() - text.data());
    }
}

std::string ClockText(double seconds) {
    // Fractions are cut off: 90.9 gives "01:30". Minutes may grow past two digits, so 6000 gives
    // "100:00".
    int const whole = static_cast<int>(std::max(seconds, 0.0));
    return FormatText("%02d:%02d", whole / 60, whole % 60);
}

std::vector<std::string_view> TextMarks(std::string_view text) {
    std::vector<std::string_view> marks;
    for (std::string_view mark = FirstMark(text); !mark.empty(); mark = FirstMark(text)) {
        marks.push_back(mark);
        text.remove_prefix(mark.data() + mark.size() - text.data());
    }
    return marks;
}

}  // namespace tarmavox
