// Works the real dialog with clicks and keys, on folders of its own with the city "Ring.pvx" among the
// shipped.
#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QMessageBox>
#include <QMetaProperty>
#include <QPushButton>
#include <QTest>
#include <QTimer>

#include "game/formats/city_file.h"
#include "tests/base/temporary_folder.h"
#include "tests/trovane/fixtures.h"
#include "trovane/windows/main_dialog.h"
#include "trovane/windows/map_view.h"

namespace trovane {

// A modal dialog holds up the call that opens it, so a test can't work it afterwards. It queues a
// step for each dialog first, and a timer that runs inside the dialog's own event loop carries the
// step out.
class EditorTest : public testing::Test {
protected:
    // The order counts: the environment is set before the QApplication, which reads it when it is
    // built, and the folders and the city are there before the main dialog opens.
    EditorTest() {
        qputenv("QT_QPA_PLATFORM", "offscreen");
        qputenv("QT_LOGGING_RULES", "default.warning=false");  // of what that platform can't do
        qputenv("XDG_CONFIG_HOME", (root / "settings").c_str());
        // Qt keeps references to the count and the arguments, which is why both are members.
        qt_.emplace(argumentCount_, arguments_);
        tarmavox::SetDataRoots(root / "player", root / "data");
        platform::WriteFile(root / "data/cities/Ring.pvx", tarmavox::WriteCityImage(*RingTown()));
        // A timer that is being served doesn't fire again, and dialogs open above dialogs.
        watch_.emplace().callOnTimeout([this] { QTimer::singleShot(0, [this] { WorkOpenDialog(); }); });
        watch_->start(2);
        Open();
    }
    // Fails a test whose announced dialogs didn't all appear.
    ~EditorTest() override { ExpectAllOpened(); }

    // Can be called again for a fresh dialog on the same folders; the old one is dropped without a
    // question.
    void Open() {
        dialog = std::make_unique<CTrovaneDlg>(root / ".", root / "data");
        dialog->show();
        // A fixed size gives each tile exactly three pixels a side, as PlaceOf() expects.
        Map().setFixedSize(kTileSide * kCitySide, kTileSide * kCitySide);
    }

    // --- The dialogs that are to open, in their order ---

    void OnDialog(QString const& title, std::function<void(QWidget&)> work) {
        steps_.push_back({title, work});
    }
    void OnBox(QString const& title, QMessageBox::StandardButton answer = QMessageBox::Ok,
               QString const& partOfText = {}) {
        // The captures are copies, because the step runs after this call has returned.
        OnDialog(title, [=](QWidget& open) {
            auto& box = static_cast<QMessageBox&>(open);
            EXPECT_TRUE(box.text().contains(partOfText)) << qPrintable(box.text());
            // A box without the wanted button is left with Escape.
            if (box.button(answer)) return QTest::mouseClick(box.button(answer), Qt::LeftButton);
            QTest::keyClick(&box, Qt::Key_Escape);
        });
    }
    void OnPicker(QString const& title, QString const& name) {
        OnDialog(title, [=](QWidget& picker) {
            // Typing in the list selects the entry that begins with these letters, so "cheese"
            // finds "cheese.v2".
            QTest::keyClicks(picker.findChild<QListWidget*>(), name);
            QTest::keyClick(&picker, Qt::Key_Return);
        });
    }
    // Without a name it is cancelled.
    void OnSaveDialog(QString const& name) {
        OnDialog("*.scn", [=](QWidget& open) {
            auto* const field = open.findChild<QLineEdit*>("fileNameEdit");
            field->setText(name);
            QTest::keyClick(field, name.isEmpty() ? Qt::Key_Escape : Qt::Key_Return);
        });
    }
    void ExpectAllOpened() {
        // Each step is removed as it is reported, so a second call doesn't repeat it.
        for (; !steps_.empty(); steps_.pop_front())
            ADD_FAILURE() << "No " << qPrintable(steps_.front().title);
    }

    // --- The main dialog ---

    void Press(QString const& text) {
        // The ampersand only marks the shortcut letter. It is removed from a copy of the text, and
        // the button keeps it.
        for (QPushButton* const button : dialog->findChildren<QPushButton*>())
            if (button->text().remove('&') == text) return QTest::mouseClick(button, Qt::LeftButton);
        ADD_FAILURE() << "No button " << qPrintable(text);
    }
    // Finds a field by the label that has it as its buddy. Without such a label the result is
    // null, and the functions below can't work with that.
    QWidget* Field(QString const& text) const {
        for (QLabel* const label : dialog->findChildren<QLabel*>())
            if (label->text().remove('&') == text) return label->buddy();
        return nullptr;
    }
    std::string Shown(QString const& field) const {
        // Qt marks one property of a widget as the one its user edits, such as the text of a line
        // or the value of a spin box, so this reads them all alike.
        QMetaProperty const content = Field(field)->metaObject()->userProperty();
        return content.read(Field(field)).toString().toStdString();
    }
    void Type(QString const& field, QString const& text) {
        QTest::keyClick(Field(field), Qt::Key_A, Qt::ControlModifier);
        QTest::keyClick(Field(field), Qt::Key_Delete);
        // Each letter is sent as text without a key code, so that letters like € arrive too, and
        // the field's own checks see them one at a time.
        for (QChar const letter : text)
            QTest::sendKeyEvent(QTest::Click, Field(field), Qt::Key_unknown, letter, {});
    }
    void Key(QString const& field, Qt::Key key, int times = 1) {
        while (times-- > 0) QTest::keyClick(Field(field), key);
    }
    std::string Labels() const {
        QStringList labels;
        // Every text contains the empty one, so this finds all entries, in their order.
        for (auto* const item : dialog->findChild<QListWidget*>()->findItems({}, Qt::MatchContains))
            labels << item->text();
        return labels.join(", ").toStdString();
    }

    static constexpr int kTileSide = 3;
    // The last pixel of the tile: (12, 10) covers 36 to 38 across and 30 to 32 down, and gives
    // (38, 32).
    static QPoint PlaceOf(Tile tile) { return QPoint(tile.x, tile.y) * kTileSide + QPoint(2, 2); }
    MapView& Map() const { return *static_cast<MapView*>(dialog->findChild<QWidget*>("map")); }
    void Click(Tile tile, Qt::MouseButton button = Qt::LeftButton) {
        QTest::mouseClick(&Map(), button, {}, PlaceOf(tile));
    }
    // Draws the map afresh for each call, so a change shows at once; the mask drops the alpha.
    std::uint32_t ColorOf(Tile tile) const { return Map().grab().toImage().pixel(PlaceOf(tile)) & 0xFFFFFF; }

    void LoadCity(QString const& name = "Ring") {
        OnPicker("Select City File", name);
        Press("Load City File");
    }
    void Load(QString const& name) {
        OnPicker("Select Scenario file", name);
        Press("Load Scenario");
    }
    // Three checkpoints on the ring, the last one a short way from the first. It needs an
    // unmodified dialog, as a question about saving would come before the announced picker.
    void MakeRace() {
        LoadCity();
        Type("Race Title", "Ring");
        for (Tile const tile : {Tile{12, 10}, {30, 15}, {12, 20}}) Click(tile);
    }
    void Save(QString const& name) {
        OnSaveDialog(name);
        Press("Save Scenario");
    }
    Path Saved(char const* name) const { return root / "player/scenarios/movie" / name; }
    // By the question that comes, or doesn't, before a picker.
    bool IsModified() {
        bool asked = false;
        // Takes whatever dialog comes next, so no other step may be waiting. Escape leaves the
        // race as it was, and the reference to the local holds because the press returns after the
        // step.
        OnDialog({}, [&](QWidget& open) {
            asked = open.windowTitle() == "Save Scenario?";
            QTest::keyClick(&open, Qt::Key_Escape);
        });
        Press("Load City File");
        return asked;
    }

    // Declared first and so destroyed last, after the dialog and Qt.
    tarmavox::TemporaryFolder root;

private:
    struct Step {
        QString title;  // empty for any
        std::function<void(QWidget&)> work;
    };

    void WorkOpenDialog() {
        QWidget* const open = QApplication::activeModalWidget();
        // The timer keeps coming back while a dialog is open, so each is marked and worked only
        // once.
        if (!open || open->property("worked").toBool()) return;
        open->setProperty("worked", true);
        if (steps_.empty() || !open->windowTitle().startsWith(steps_.front().title)) {
            ADD_FAILURE() << "Nobody expected " << qPrintable(open->windowTitle());
            // Hiding ends the dialog's event loop; otherwise the press that opened it would never
            // return.
            return open->hide();
        }
        // The step leaves the queue before it runs, because its keys may open another dialog,
        // which takes the next step while this one is still at work.
        Step const step = std::move(steps_.front());
        steps_.pop_front();
        step.work(*open);
    }

    int argumentCount_ = 1;
    char name_[8] = "trovane", *arguments_[2] = {name_, nullptr};
    // Built in the constructor's body, after the environment is set. The timer follows it here so
    // that it goes before Qt does.
    std::optional<QApplication> qt_;
    std::optional<QTimer> watch_;
    std::deque<Step> steps_;

protected:
    std::unique_ptr<CTrovaneDlg> dialog;  // ends before Qt does
};

}  // namespace trovane
