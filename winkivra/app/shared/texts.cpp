/*
 * Looks up texts by number and converts names between encodings. Each lookup tries the language
 * module first and then the English table, so a module may translate only some of the texts.
 * Setting a module replaces the former one whole, and one without entries brings back the English.
 */
#include "winkivra/app/shared/texts.h"

#include <QFile>
#include <QRegularExpression>
#include <span>

#include "platform/text.h"
#include "weapon_api/text_entry.h"

namespace tarmavox {
std::span<TextEntry const> KitTexts();  // made from texts/kit/
}

namespace winkivra {
namespace {

using TextTable = std::map<TextId, QString>;

TextTable gLanguageModule;

QString Unescape(QString const& written) {
    // Splitting at doubled backslashes first keeps an escaped backslash followed by n from
    // becoming a line break.
    QStringList parts = written.split("\\\\");
    for (QString& part : parts) part.replace("\\n", "\n").replace("\\s", " ");
    return parts.join('\\');
}

TextTable EnglishTexts() {
    TextTable texts;
    for (tarmavox::TextEntry const& entry : tarmavox::KitTexts())
        texts.emplace(entry.id, FromWestern(entry.text));
    return texts;
}

TextTable ReadTexts(QString const& lines) {
    static QRegularExpression const entry(R"(^(\d+)\s+k\w+ = (.+)$)");
    TextTable texts;
    for (QString const& line : lines.split('\n')) {
        // Trimming also drops a carriage return. It takes blanks at the end of a text as well,
        // which therefore have to be written as \s. Lines of another form are skipped.
        auto const match = entry.match(line.trimmed());
        if (match.hasMatch()) texts.emplace(match.captured(1).toInt(), Unescape(match.captured(2)));
    }
    return texts;
}

}  // namespace

QString gKivraLoadString(TextId id) {
    static TextTable const english = EnglishTexts();
    if (auto const found = gLanguageModule.find(id); found != gLanguageModule.end()) return found->second;
    auto const found = english.find(id);
    return found == english.end() ? QString() : found->second;
}

QString gKivraLoadString(TextId id, QStringList const& values) {
    static QRegularExpression const mark("%[sd]");
    QStringList const parts = gKivraLoadString(id).split(mark);
    QString text = parts.first();
    // The text is split before values go in, so a %s within a value stays as it is. A missing
    // value counts as empty, and surplus ones are ignored.
    for (qsizetype i = 1; i < parts.size(); ++i) text += values.value(i - 1) + parts[i];
    return text;
}

void SetLanguageModule(QString const& lines) {
    gLanguageModule = ReadTexts(lines);
}

QString FromWestern(std::string_view name) {
    return QString::fromStdString(platform::ToUtf8(name));
}

std::string ToWestern(QString const& name) {
    return platform::FromUtf8(name.toStdString());
}

QString FromPath(std::filesystem::path const& path) {
    return QFile::decodeName(path.c_str());
}

std::filesystem::path ToPath(QString const& name) {
    return QFile::encodeName(name).toStdString();
}

}  // namespace winkivra
