// The main dialog's controls, in the order of the eye and of the Tab key.
#include <QBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>

#include "trovane/windows/main_dialog.h"
#include "trovane/windows/map_view.h"
#include "trovane/windows/settings_box.h"
#include "trovane/windows/small_dialogs.h"

namespace trovane {

void CTrovaneDlg::OnInitDialog() {
    setWindowTitle("Tarmavox Race Course Editor");
    // Given the dialog as its parent, the grid becomes the dialog's layout. What the three makers
    // return has no parent yet and passes to the dialog when it is added.
    auto* const grid = new QGridLayout(this);
    grid->addLayout(MakeRaceColumn(), 0, 0);
    grid->addWidget(MakeCourseBox(), 0, 1);
    grid->addLayout(MakeLastRow(), 1, 0, 1, 2);
    // All spare width goes to the course box, so a larger window means a larger map, not wider
    // fields.
    grid->setColumnStretch(1, 1);
    resize(sizeHint());  // left to itself, Qt stops at two thirds of the screen
}

QLayout* CTrovaneDlg::MakeRaceColumn() {
    auto* const cityBox = new QGroupBox("Load City File");
    m_cityField = new QLineEdit;
    m_cityField->setReadOnly(true);
    // The name changes only by loading a city, so Tab passes over the field.
    m_cityField->setFocusPolicy(Qt::NoFocus);
    auto* const cityRow = new QHBoxLayout(cityBox);
    cityRow->addWidget(new QLabel("City File"));
    cityRow->addWidget(m_cityField);
    cityRow->addWidget(MakeButton("Load &City File", [this] { OnLoadCity(); }));

    m_settings = new SettingsBox;
    // SettingsBox calls onChange without testing it, and an empty std::function throws, so it is
    // set before the user can reach a field.
    m_settings->onChange = [this] { OnSettingsChange(); };

    auto* const buttons = new QHBoxLayout;
    buttons->addWidget(MakeButton("&New", [this] { OnNew(); }));
    buttons->addWidget(MakeButton("&Save Scenario", [this] { OnSave(); }));
    buttons->addWidget(MakeButton("&Load Scenario", [this] { OnLoad(); }));

    auto* const column = new QVBoxLayout;
    column->addWidget(cityBox);
    column->addWidget(m_settings);
    column->addLayout(buttons);
    // The stretch takes the spare height, which keeps the boxes and buttons together at the top.
    column->addStretch(1);
    return column;
}

QWidget* CTrovaneDlg::MakeCourseBox() {
    m_checkpointList = new QListWidget;
    m_checkpointList->setUniformItemSizes(true);
    m_checkpointList->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Expanding);  // as wide as its button
    // The signal brings the new row along, but the slot takes no argument, and Qt drops it. The
    // slot asks the list itself, so it can also be called directly.
    connect(m_checkpointList, &QListWidget::currentRowChanged, this, &CTrovaneDlg::OnSelchangeCheckpointList);
    auto* const listLabel = new QLabel("Chec&kpoints");
    // With the buddy set, the label's shortcut, Alt+K, moves the focus to the list.
    listLabel->setBuddy(m_checkpointList);

    m_map = new MapView;
    m_map->setObjectName("map");
    // The map calls these three without testing them, so each must be set. The left button appends
    // a checkpoint and the right one moves the selected checkpoint.
    m_map->onLeftButton = [this](Tile tile) { AddCheckpointAt(tile); };
    m_map->onRightButton = [this](Tile tile) { MoveCheckpointTo(tile); };
    m_map->onMove = [this](Tile tile) { OnMouseMove(tile); };
    m_status = new QLabel;
    m_status->setObjectName("status");
    m_status->setAlignment(Qt::AlignCenter);
    m_status->setFrameStyle(QFrame::Panel | QFrame::Sunken);

    auto* const listColumn = new QVBoxLayout;
    listColumn->addWidget(listLabel);
    listColumn->addWidget(m_checkpointList);

    auto* const box = new QGroupBox("Click on city map to set checkpoints");
    auto* const grid = new QGridLayout(box);
    grid->addLayout(listColumn, 0, 0);
    grid->addWidget(MakeButton("&Delete Checkpoint", [this] { OnDeleteCheckpoint(); }), 1, 0);
    grid->addWidget(m_map, 0, 1);
    grid->addWidget(m_status, 1, 1);
    grid->setColumnStretch(1, 1);
    // The first row takes the spare height for the list and the map, while the button and the
    // status line below keep theirs.
    grid->setRowStretch(0, 1);
    return box;
}

QLayout* CTrovaneDlg::MakeLastRow() {
    auto* const row = new QHBoxLayout;
    row->addStretch();
    row->addWidget(MakeButton("&Enter Tarmavox", [this] { OnEnterGame(); }));
    row->addWidget(MakeButton("E&xit", [this] { OnExit(); }));
    // The box is modal: exec returns when it is closed, and the temporary dialog goes with it.
    row->addWidget(MakeButton("&About Race Course Editor", [this] { CAboutDlg(this).exec(); }));
    return row;
}

QPushButton* CTrovaneDlg::MakeButton(QString const& text, std::function<void()> action) {
    auto* const button = new QPushButton(text);
    button->setAutoDefault(false);  // Return in a field presses nothing
    // With the dialog as context the connection ends when the dialog does, so an action that holds
    // its pointer can't run afterwards.
    connect(button, &QPushButton::clicked, this, std::move(action));
    return button;
}

}  // namespace trovane
