// What the kit remembers from one run to the next: groups of named values in one text file.
#pragma once

#include "platform/files.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

class KitPreferences {
public:
    // A file that can't be read is like an empty one.
    explicit KitPreferences(platform::Path file);
    bool Write() const;

    QString mGetIniString(QString const& group, QString const& name) const;
    void mSetIniString(QString const& group, QString const& name, QString const& value);

    // The kit's own switches and numbers.
    int mGetIniValue(QString const& name, int otherwise) const;
    void mSetIniValue(QString const& name, int value);
    bool mGetIniPreference(QString const& name, bool otherwise = false) const {
        return mGetIniValue(name, otherwise) != 0;
    }
    void mSetIniPreference(QString const& name, bool isOn) { mSetIniValue(name, isOn); }

private:
    struct AnyCase {
        bool operator()(QString const& a, QString const& b) const {
            return a.compare(b, Qt::CaseInsensitive) < 0;
        }
    };

    platform::Path file_;
    std::map<QString, std::map<QString, QString, AnyCase>, AnyCase> groups_;
};

}  // namespace winkivra
