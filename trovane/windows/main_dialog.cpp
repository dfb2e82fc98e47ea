/*
 * Starts, loads, saves and leaves the race being edited, and guards its unsaved changes. Loading
 * and launching the game first go through MayLeaveChanges, which may lead by way of AskToSave to
 * OnSave. A new race is put together in ResetScenario or OnLoad, and both hand it to ShowScenario,
 * which fills the fields, the list and the map and clears m_modified. Later edits of the settings
 * arrive through OnSettingsChange, which sets that flag again.
 */
#include "trovane/windows/main_dialog.h"

#include <QLabel>
#include <QLineEdit>
#include <QProcess>

#include "trovane/windows/settings_box.h"
#include "trovane/windows/small_dialogs.h"

namespace trovane {

CTrovaneDlg::CTrovaneDlg(Path appFolder, Path shippedFolder)
    : QDialog(nullptr, Qt::Window),
      m_appFolder(std::move(appFolder)),
      m_shippedFolder(std::move(shippedFolder)) {
    // The controls must exist first, since ResetScenario writes into the fields, the list, the map
    // and the status line.
    OnInitDialog();
    ResetScenario({}, nullptr, Difficulty::kEasy);
}

void CTrovaneDlg::OnNew() {
    // Once a city is loaded the question comes even if nothing has changed, and it can be
    // cancelled. Without a city the race is reset unasked.
    if (!m_city || AskToSave(Cancel::kButton)) ResetScenario({}, nullptr, Difficulty::kEasy);
}

void CTrovaneDlg::OnLoad() {
    if (!MayLeaveChanges()) return;
    auto const file = CScenarioPickDlg(this).Pick();
    if (!file) return;
    auto scenario = LoadScenario(file->path);
    if (!scenario)
        return Tell(this, "Load Failed", "Can not read the scenario " + FromFileName(file->name) + '.');
    auto const cityFile = FindCity(scenario->m_city);
    auto city = cityFile ? LoadCity(cityFile->path) : nullptr;
    if (!city) {
        constexpr std::size_t kLongestShownName = 255;
        return Tell(
            this, "Load Failed",
            QString("Can not read the city \"%1\", which the scenario %2 needs.")
                .arg(FromFileName(scenario->m_city.substr(0, kLongestShownName)), FromFileName(file->name)));
    }
    // Race and city are replaced only after both files have been read, so a failed load leaves the
    // current race as it was.
    m_scenario = std::move(*scenario);
    // The race takes the name of the file that was found, so the city field shows what was really
    // read.
    m_scenario.m_city = cityFile->name;
    m_city = std::move(city);
    ShowScenario(m_settings->Settings().difficulty);
}

void CTrovaneDlg::OnLoadCity() {
    if (!MayLeaveChanges()) return;
    auto const file = CCityPickDlg(this).Pick();
    if (!file) return;
    auto city = LoadCity(file->path);
    if (!city) return Tell(this, "Load Failed", "Can not read the city " + FromFileName(file->name) + '.');
    ResetScenario(file->name, std::move(city), m_settings->Settings().difficulty);
}

// Whether the race is on the disk now.
bool CTrovaneDlg::OnSave() {
    if (m_scenario.m_name.empty() || m_scenario.m_name == RaceSettings::kUntitled) {
        Tell(this, "Race Untitled",
             "Before Saving, you need to give this race a name. Enter a name in the \"Race Title\" field.");
        return false;
    }
    if (m_scenario.m_checkpoints.empty()) {
        Tell(this, "No Checkpoints", "Before Saving, you need to give this race some checkpoints.");
        return false;
    }
    auto const file = AskFileToSave(this, m_shippedFolder);
    // When no file is chosen the result is false, which also stops whatever AskToSave was asked
    // for.
    return file && SaveScenario(*file);
}

bool CTrovaneDlg::SaveScenario(Path const& file) {
    if (!m_scenario.Save(file)) {
        Tell(this, "Save Failed", "Can not write " + FromFileName(file) + ". The race is not saved.");
        return false;
    }
    // The race is on the disk from here on. A namesake only brings a warning and doesn't turn the
    // result into a failure.
    m_modified = false;
    if (auto const namesake = FindNamesake(m_scenario.m_name, file))
        Tell(this, "Same Title",
             "The race is saved, but " + FromFileName(*namesake) +
                 " has the same title. Tarmavox lists only one of the two.");
    return true;
}

void CTrovaneDlg::OnEnterGame() {
    if (!MayLeaveChanges()) return;
    if (!QProcess::startDetached(FromFileName(m_appFolder / "tarmavox"), {}, FromFileName(m_appFolder)))
        Tell(this, "Tarmavox Launch Failed",
             "Can not launch Tarmavox. Exit the race editor and enter Tarmavox.");
}

void CTrovaneDlg::OnExit() {
    // The base class is called by name because reject() leads back here: calling the dialog's own
    // would never end.
    if (MayLeaveChanges()) QDialog::reject();
}

// Whether what asked may go on.
bool CTrovaneDlg::AskToSave(Cancel cancel) {
    auto buttons = QMessageBox::Yes | QMessageBox::No;
    buttons.setFlag(QMessageBox::Cancel, cancel == Cancel::kButton);
    auto const answer =
        Ask(this, "Save Scenario?", "Do you want to save the current scenario?", buttons, QMessageBox::Yes);
    // A Yes counts only if the save succeeds. When it fails or is given up, the caller stops and
    // the race stays open.
    return answer == QMessageBox::No || (answer == QMessageBox::Yes && OnSave());
}

bool CTrovaneDlg::MayLeaveChanges() {
    return !m_modified || AskToSave(Cancel::kNoButton);
}

void CTrovaneDlg::ResetScenario(std::string const& cityName, std::unique_ptr<CityGrids> city,
                                Difficulty difficulty) {
    m_scenario = {};
    m_scenario.m_name = RaceSettings::kUntitled;
    m_scenario.m_city = cityName;
    m_city = std::move(city);
    ShowScenario(difficulty);
}

// For a scenario that has just come: it is cut down to what the fields can say, and counts as unchanged.
void CTrovaneDlg::ShowScenario(Difficulty withoutRacers) {
    m_cityField->setText(FromFileName(m_scenario.m_city));
    m_cityField->setCursorPosition(0);
    m_settings->Show(RaceSettings::From(m_scenario, withoutRacers));
    m_status->clear();
    // SettingsBox reports no change while it is being filled, so its fields are read back here,
    // before the list and the route make use of the laps.
    UpdateScenarioFromDialog();
    RebuildCheckpointList();
    CheckRoute();
    m_modified = false;
}

void CTrovaneDlg::UpdateScenarioFromDialog() {
    m_settings->Settings().ApplyTo(m_scenario);
}

void CTrovaneDlg::OnSettingsChange() {
    bool const hadOneLap = m_scenario.m_laps == 1;
    UpdateScenarioFromDialog();
    m_modified = true;
    // Only the step between one lap and several matters here. With 3 checkpoints, one lap has 2
    // legs, while 2 laps or 5 have 3 legs, the last one leading back to the start.
    if (hadOneLap == (m_scenario.m_laps == 1)) return;
    RebuildCheckpointList();
    CheckRoute();
}

}  // namespace trovane
