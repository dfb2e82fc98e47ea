// What the kit says. Each section of texts/kit/english.txt has its own header, with its texts in `text::`.
#pragma once

#include "winkivra/app/shared/qt.h"

namespace tarmavox::text {}

namespace winkivra {

namespace text = tarmavox::text;

using TextId = int;  // 0 is no text

// Empty when there is no such text.
QString gKivraLoadString(TextId id);
// With its marks, %s or %d, replaced by the values in order.
QString gKivraLoadString(TextId id, QStringList const& values);

// From now on these texts stand in for the English ones.
void SetLanguageModule(QString const& lines);

// Names in cities and object sets are in the Western code page.
QString FromWestern(std::string_view name);
std::string ToWestern(QString const& name);

QString FromPath(std::filesystem::path const& path);
std::filesystem::path ToPath(QString const& name);

}  // namespace winkivra
