/*
 * Reads a text file of [group] headings and name=value lines into memory when built; changes stay
 * there until Write() puts the whole of it back. The number and switch methods rest on the string
 * ones and keep to one fixed group. Lines of other kinds are skipped on reading, so they are gone
 * after the next Write().
 */
#include "winkivra/app/frame/preferences.h"

namespace winkivra {
namespace {

constexpr char kOwnGroup[] = "KIVRA";

}  // namespace

KitPreferences::KitPreferences(platform::Path file) : file_(std::move(file)) {
    auto const bytes = platform::ReadFile(file_).value_or(std::vector<std::byte>());
    QString group;
    for (QString const& written : QString::fromUtf8(bytes).split('\n')) {
        QString const line = written.trimmed();
        if (line.startsWith('[') && line.endsWith(']')) {
            group = line.sliced(1, line.size() - 2);
        } else if (line.contains('=')) {
            // Only the first "=" divides: "a=b=c" gives the name "a" and the value "b=c". A
            // repeated name keeps its last value, and lines before the first heading go into a
            // group with an empty name.
            mSetIniString(group, line.section('=', 0, 0).trimmed(), line.section('=', 1).trimmed());
        }
    }
}

bool KitPreferences::Write() const {
    QString text;
    for (auto const& [group, values] : groups_) {
        text += '[' + group + "]\n";
        for (auto const& [name, value] : values) text += name + '=' + value + '\n';
        text += '\n';
    }
    std::string const bytes = text.toStdString();
    return platform::WriteFile(file_, std::as_bytes(std::span(bytes)));
}

QString KitPreferences::mGetIniString(QString const& group, QString const& name) const {
    auto const values = groups_.find(group);
    return values != groups_.end() && values->second.contains(name) ? values->second.at(name) : QString();
}

void KitPreferences::mSetIniString(QString const& group, QString const& name, QString const& value) {
    groups_[group][name] = value;
}

int KitPreferences::mGetIniValue(QString const& name, int otherwise) const {
    bool isNumber = false;
    // A missing value comes back as an empty string, which is no number either, so both cases give
    // the caller's default.
    int const value = mGetIniString(kOwnGroup, name).toInt(&isNumber);
    return isNumber ? value : otherwise;
}

void KitPreferences::mSetIniValue(QString const& name, int value) {
    mSetIniString(kOwnGroup, name, QString::number(value));
}

}  // namespace winkivra
