// The main dialog's checkpoints: set, moved and deleted, and shown in the list and on the map.
#include <QLabel>
#include <QListWidget>

#include "trovane/course/city_map.h"
#include "trovane/windows/main_dialog.h"
#include "trovane/windows/map_view.h"

namespace trovane {

void CTrovaneDlg::AddCheckpointAt(Tile tile) {
    if (!m_city || !TakesCheckpoint(*m_city, tile)) return;
    m_scenario.m_checkpoints.push_back(tile);
    m_modified = true;
    RebuildCheckpointList();
    CheckRoute();
}

void CTrovaneDlg::MoveCheckpointTo(Tile tile) {
    int const selected = m_checkpointList->currentRow();
    // A selected row means that there is a checkpoint, and checkpoints come only with a city, so
    // m_city isn't null here. The test for -1 must stand first, as the row is used as an index.
    if (selected < 0 || !TakesCheckpoint(*m_city, tile) || m_scenario.m_checkpoints[selected] == tile) return;
    m_scenario.m_checkpoints[selected] = tile;
    m_modified = true;
    // Labels depend on place, count and laps but not on the tile, so the list and its selection
    // can stay.
    m_map->ShowCheckpoints(m_scenario.m_checkpoints, selected);
    CheckRoute();
}

void CTrovaneDlg::OnDeleteCheckpoint() {
    int const selected = m_checkpointList->currentRow();
    if (selected < 0) return;
    m_scenario.m_checkpoints.erase(m_scenario.m_checkpoints.begin() + selected);
    m_modified = true;
    RebuildCheckpointList();
    CheckRoute();
}

void CTrovaneDlg::OnSelchangeCheckpointList() {
    m_map->ShowCheckpoints(m_scenario.m_checkpoints, m_checkpointList->currentRow());
}

void CTrovaneDlg::OnMouseMove(Tile tile) {
    // When the mouse leaves the map the tile is (-1, -1), so DescribeTile is asked about tiles
    // beyond the map too.
    if (m_city) m_status->setText(QString::fromStdString(DescribeTile(*m_city, tile)));
}

// The start is selected afterwards.
void CTrovaneDlg::RebuildCheckpointList() {
    // Clearing and filling would change the current row and redraw the map midway, so the handler
    // is called once by hand at the end.
    QSignalBlocker const whileItIsHalfMade(m_checkpointList);
    m_checkpointList->clear();
    int const count = static_cast<int>(m_scenario.m_checkpoints.size());
    for (int index = 0; index < count; ++index)
        m_checkpointList->addItem(QString::fromStdString(CheckpointLabel(index, count, m_scenario.m_laps)));
    // In an empty list the current row stays -1, and the map then highlights nothing.
    m_checkpointList->setCurrentRow(0);
    OnSelchangeCheckpointList();
}

void CTrovaneDlg::CheckRoute() {
    if (!m_city) return m_map->ShowTitlePicture();
    m_map->ShowCity(*m_city, MarkRoute(*m_city, m_scenario.m_checkpoints, m_scenario.m_laps));
}

}  // namespace trovane
