/*
 * Asks the user for a file to open or to save and returns nothing when the dialog is cancelled.
 * Opening can add named places to Qt's sidebar for the length of one dialog. Saving repeats its
 * dialog until the name, with its extension checked, is neither a shipped file nor one the user
 * declines to replace.
 */
#include "winkivra/app/shared/file_dialogs.h"

#include <QFileDialog>
#include <QListView>
#include <QStyledItemDelegate>

#include "texts/kit/frame.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/engine/city_document.h"

namespace winkivra {
namespace {

// Qt calls a place by its folder's name, and two folders may have the same.
class PlaceNames : public QStyledItemDelegate {
public:
    PlaceNames(std::vector<NamedPlace> places, QObject* parent)
        : QStyledItemDelegate(parent), places_(std::move(places)) {}

private:
    // Changes only the text shown, after the base class has filled in the option. The role is
    // where Qt's sidebar model keeps an entry's URL, and folders are compared in normal form so
    // that differently written paths still match.
    void initStyleOption(QStyleOptionViewItem* option, QModelIndex const& index) const override {
        constexpr int kUrlRole = Qt::UserRole + 1;
        QStyledItemDelegate::initStyleOption(option, index);
        for (NamedPlace const& place : places_) {
            if (ToPath(index.data(kUrlRole).toUrl().toLocalFile()) == place.folder.lexically_normal())
                option->text = gKivraLoadString(place.name);
        }
    }

    std::vector<NamedPlace> places_;
};

std::optional<platform::Path> Run(QFileDialog& dialog) {
    if (dialog.exec() != QDialog::Accepted || dialog.selectedFiles().isEmpty()) return std::nullopt;
    return ToPath(dialog.selectedFiles().first());
}

}  // namespace

std::optional<platform::Path> mGetOpenFileName(TextId title, TextId filter, platform::Path const& folder,
                                               std::vector<NamedPlace> const& places) {
    QFileDialog dialog(MainWindow(), gKivraLoadString(title), FromPath(folder), gKivraLoadString(filter));
    dialog.setFileMode(QFileDialog::ExistingFile);
    // Read before our places are added, so that the list can be put back after the dialog.
    QList<QUrl> const usual = dialog.sidebarUrls();
    if (!places.empty()) {
        // The desktop's own dialog takes no places.
        dialog.setOption(QFileDialog::DontUseNativeDialog);
        QList<QUrl> urls = usual;
        for (NamedPlace const& place : places) urls.append(QUrl::fromLocalFile(FromPath(place.folder)));
        dialog.setSidebarUrls(urls);
        // The sidebar is found by the name Qt gives it. If there is none, the places keep Qt's own
        // names.
        if (auto* const sidebar = dialog.findChild<QListView*>("sidebar")) {
            // A view doesn't own its delegate, so the sidebar is made its parent as well.
            sidebar->setItemDelegate(new PlaceNames(places, sidebar));
            // Measured after the delegate is set, so that the width fits the names it shows.
            sidebar->setMinimumWidth(sidebar->sizeHintForColumn(0) + 2 * sidebar->frameWidth());
        }
    }
    auto const file = Run(dialog);
    dialog.setSidebarUrls(usual);  // or Qt would keep ours for all its programs
    return file;
}

std::optional<platform::Path> AskFileToSave(TextId title, TextId filter, platform::Path const& proposal,
                                            std::string_view extension) {
    for (platform::Path file = proposal;;) {
        QFileDialog dialog(MainWindow(), gKivraLoadString(title), FromPath(file), gKivraLoadString(filter));
        dialog.setAcceptMode(QFileDialog::AcceptSave);
        // Qt would ask about the name as typed. MayReplace() asks instead, once the extension has
        // been checked.
        dialog.setOption(QFileDialog::DontConfirmOverwrite);
        auto const chosen = Run(dialog);
        if (!chosen) return std::nullopt;
        file = CheckExtension(*chosen, extension);
        if (gKivraApplication->IsShipped(file)) {
            gErrorOut(gKivraLoadString(text::kErrorWritingFile));
            // A shipped file sends the user back to the proposal, while a declined replacement
            // opens the dialog again at the name just chosen.
            file = proposal;
        } else if (MayReplace(file)) {
            return file;
        }
    }
}

std::optional<platform::Path> AskPictureToExport() {
    return AskFileToSave(text::kExportTitle, text::kPictureFilter, gKivraApplication->PlayerFolder(), "bmp");
}

bool MayReplace(platform::Path const& file) {
    std::error_code error;
    // The overload with an error code doesn't throw. A file that can't be looked up counts as
    // absent, and no question is asked.
    return !exists(file, error) ||
           gKivraMessage(gKivraLoadString(text::kAskReplace, {FromPath(file.filename())}), {},
                         QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
}

}  // namespace winkivra
