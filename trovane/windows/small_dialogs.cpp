/*
 * Runs the modal dialogs that open over another window: a pick list, an about box, a save prompt
 * and message boxes. The save prompt is a loop: the name from Qt's file dialog is first turned
 * into the path that will really be written, that path is tested, and a refusal leads back to the
 * file dialog. Warnings and questions share one message box class, whose handling of Escape
 * decides what a question returns. File names pass between bytes and QString through QFile's own
 * encoding, one way for saving and the other for display.
 */
#include "trovane/windows/small_dialogs.h"

#include <QBoxLayout>
#include <QDialogButtonBox>
#include <QFileDialog>
#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QPushButton>

#include "trovane/windows/pictures.h"

namespace trovane {
namespace {

// Qt's own takes Escape for No, and a player who pressed it twice would lose his race.
class MessageBox : public QMessageBox {
public:
    MessageBox(QWidget* parent, Icon icon, QString const& caption, QString const& text,
               StandardButtons buttons)
        : QMessageBox(icon, caption, text, buttons, parent) {
        setTextFormat(Qt::PlainText);  // it may hold a stranger's words
    }

private:
    void keyPressEvent(QKeyEvent* event) override {
        // reject() closes the box without marking a button as clicked. Ask relies on that: it
        // reads a null clickedButton() as Cancel.
        event->matches(QKeySequence::Cancel) ? reject() : QMessageBox::keyPressEvent(event);
    }
    // Goes past QMessageBox's handler, which would record its escape button as the answer.
    // QDialog's only rejects, so the close box ends like Escape.
    void closeEvent(QCloseEvent* event) override { QDialog::closeEvent(event); }
};

bool MayWrite(QWidget* parent, Path const& file, Path const& shippedFolder) {
    // Tested before the question below, so nobody is asked about replacing a file that would be
    // refused anyway.
    if (LiesIn(shippedFolder, file)) {
        Tell(parent, "Save Failed", "This folder holds the game's own data. Save the race in another one.");
        return false;
    }
    // With an error code exists() doesn't throw. If the look-up fails it returns false, and the
    // file counts as new.
    std::error_code error;
    return !exists(file, error) ||
           Ask(parent, "Replace Scenario?",
               FromFileName(file.filename()) + " already exists.\nDo you want to replace it?",
               QMessageBox::Yes | QMessageBox::No, QMessageBox::No) == QMessageBox::Yes;
}

}  // namespace

FilePickDlg::FilePickDlg(QWidget* parent, QString const& title, std::vector<FoundFile> files)
    : QDialog(parent), m_files(std::move(files)), m_fileList(new QListWidget) {
    setWindowTitle(title);
    // Row i of the list is m_files[i]. Pick depends on this, so the list must not be sorted or
    // filtered on its own.
    for (FoundFile const& file : m_files) m_fileList->addItem(FromFileName(file.name));
    m_fileList->setCurrentRow(0);
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    buttons->button(QDialogButtonBox::Ok)->setEnabled(!m_files.empty());

    auto* const column = new QVBoxLayout(this);
    column->addWidget(m_fileList);
    column->addWidget(buttons);
    resize(QSize(18, 20) * fontMetrics().height());

    connect(m_fileList, &QListWidget::itemDoubleClicked, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
}

std::optional<FoundFile> FilePickDlg::Pick() {
    // The row is -1 when nothing is current, as in an empty list, and must not become an index.
    if (exec() != Accepted || m_fileList->currentRow() < 0) return std::nullopt;
    return m_files[m_fileList->currentRow()];
}

CAboutDlg::CAboutDlg(QWidget* parent) : QDialog(parent) {
    setWindowTitle("About Mordalin");
    auto* const icon = new QLabel;
    icon->setPixmap(ProgramIcon().pixmap({48, 48}, devicePixelRatioF()));
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok, Qt::Vertical);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);

    auto* const row = new QHBoxLayout(this);
    row->setSizeConstraint(QLayout::SetFixedSize);
    row->setSpacing(fontMetrics().height());
    row->addWidget(icon);
    row->addWidget(new QLabel("Mordalin Version 1.0\nYour streets, your race, tonight on KMIX."));
    row->addWidget(buttons);
}

std::optional<Path> AskFileToSave(QWidget* parent, Path const& shippedFolder) {
    // The folder outlives each round, so a new dialog opens where the last one left off.
    for (Path folder = MakeSaveFolder();;) {
        QFileDialog dialog(parent, "*.scn", FromFileName(folder), "Scenario file (*.scn)");
        dialog.setAcceptMode(QFileDialog::AcceptSave);
        dialog.setOption(QFileDialog::DontConfirmOverwrite);  // it doesn't know the name that is written
        if (dialog.exec() != QDialog::Accepted || dialog.selectedFiles().isEmpty()) return std::nullopt;
        Path const file = ScenarioFileFor(QFile::encodeName(dialog.selectedFiles().first()).toStdString());
        if (MayWrite(parent, file, shippedFolder)) return file;
        // After a declined replacement the next round starts in the folder just chosen. A shipped
        // folder isn't taken over, since saving there would only be refused again.
        if (!LiesIn(shippedFolder, file)) folder = file.parent_path();
    }
}

void Tell(QWidget* parent, QString const& caption, QString const& text) {
    MessageBox(parent, QMessageBox::Warning, caption, text, QMessageBox::Ok).exec();
}

QMessageBox::StandardButton Ask(QWidget* parent, QString const& caption, QString const& text,
                                QMessageBox::StandardButtons buttons, QMessageBox::StandardButton usual) {
    MessageBox box(parent, QMessageBox::Question, caption, text, buttons);
    box.setDefaultButton(usual);
    box.exec();
    return box.clickedButton() ? box.standardButton(box.clickedButton()) : QMessageBox::Cancel;
}

QString FromFileName(std::string const& name) {
    return QFile::decodeName(name.c_str());
}

}  // namespace trovane
