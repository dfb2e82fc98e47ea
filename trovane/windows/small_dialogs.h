// What opens above the main dialog: the pickers, the save dialog, the about box and the messages.
#pragma once

#include <QDialog>
#include <QMessageBox>

#include "trovane/course/race_files.h"

class QListWidget;

namespace trovane {

class FilePickDlg : public QDialog {
public:
    // Nothing when it is cancelled.
    std::optional<FoundFile> Pick();

protected:
    FilePickDlg(QWidget* parent, QString const& title, std::vector<FoundFile> files);

private:
    std::vector<FoundFile> m_files;
    QListWidget* m_fileList;
};

class CCityPickDlg : public FilePickDlg {
public:
    explicit CCityPickDlg(QWidget* parent) : FilePickDlg(parent, "Select City File", ListCities()) {}
};

class CScenarioPickDlg : public FilePickDlg {
public:
    explicit CScenarioPickDlg(QWidget* parent)
        : FilePickDlg(parent, "Select Scenario file", ListScenarios()) {}
};

class CAboutDlg : public QDialog {
public:
    explicit CAboutDlg(QWidget* parent);
};

// A file that may be written: none of the shipped data, and none that the player wants to keep.
std::optional<Path> AskFileToSave(QWidget* parent, Path const& shippedFolder);

void Tell(QWidget* parent, QString const& caption, QString const& text);
// Escape and the close box answer Cancel, whether or not it is among the buttons.
QMessageBox::StandardButton Ask(QWidget* parent, QString const& caption, QString const& text,
                                QMessageBox::StandardButtons buttons, QMessageBox::StandardButton usual);

QString FromFileName(std::string const& name);

}  // namespace trovane
