// The editor's one window: it holds the race and its city, and does what its buttons say.
#pragma once

#include <QDialog>

#include "trovane/course/race_files.h"

class QLabel;
class QLineEdit;
class QListWidget;
class QPushButton;

namespace trovane {

class MapView;
class SettingsBox;

class CTrovaneDlg : public QDialog {
public:
    // The game's program lies in the first folder. Nothing is written into the second.
    CTrovaneDlg(Path appFolder, Path shippedFolder);

    // Escape and the close box.
    void reject() override { OnExit(); }

private:
    // main_dialog_layout.cpp
    void OnInitDialog();
    QLayout* MakeRaceColumn();
    QWidget* MakeCourseBox();
    QLayout* MakeLastRow();
    QPushButton* MakeButton(QString const& text, std::function<void()> action);

    // main_dialog.cpp: the race as a whole
    void OnNew();
    void OnLoad();
    void OnLoadCity();
    bool OnSave();
    void OnEnterGame();
    void OnExit();
    enum class Cancel { kNoButton, kButton };
    bool AskToSave(Cancel cancel);
    bool MayLeaveChanges();
    bool SaveScenario(Path const& file);
    void ResetScenario(std::string const& cityName, std::unique_ptr<CityGrids> city, Difficulty difficulty);
    void ShowScenario(Difficulty withoutRacers);
    void UpdateScenarioFromDialog();
    void OnSettingsChange();

    // main_dialog_course.cpp: checkpoints and map
    void AddCheckpointAt(Tile tile);
    void MoveCheckpointTo(Tile tile);
    void OnDeleteCheckpoint();
    void OnSelchangeCheckpointList();
    void OnMouseMove(Tile tile);
    void RebuildCheckpointList();
    void CheckRoute();

    Path const m_appFolder, m_shippedFolder;
    CScenario m_scenario;               // always a race, as it would be saved
    std::unique_ptr<CityGrids> m_city;  // null until one is loaded
    bool m_modified = false;

    QLineEdit* m_cityField = nullptr;
    SettingsBox* m_settings = nullptr;
    QListWidget* m_checkpointList = nullptr;
    MapView* m_map = nullptr;
    QLabel* m_status = nullptr;
};

}  // namespace trovane
