/*
 * Checks the missions and what shows them to the player: their names, numbers and log entries, the
 * radio calls, the overhead map with its markers, and the passenger seats. Missions, campaign, log
 * and map are shared by the whole program, so a test sets or clears what it relies on first. Saved
 * games are imitated by single records that FileWith wraps into a file in memory.
 */
#include "game/citylife/missions/missions.h"

#include <gtest/gtest.h>

#include <set>

#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/missions/radio_calls.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/citylife/records/passenger_seats.h"
#include "game/formats/preferences.h"
#include "tests/citylife/saved_town.h"

namespace tarmavox {
namespace {

using namespace MissionKind;

// Passes the record through the real writer and reader, so the loaders under test get the same
// kind of object as from a saved game.
KIFF FileWith(Tag id, RecordBytes const& record) {
    KiffWriter file({});
    file.Add(id, record.bytes);
    return *KIFF::FromBytes(file.Finish());
}

TEST(MissionsTest, AreNamedNumberedSelectedAndLogged) {
    ResetMissions();
    GameLog().Clear();
    CurrentCampaign() = {
        .kind = CampaignKind::kSingleCity, .cityFile = {}, .levels = {}, .player = {.points = 100}};
    EXPECT_EQ(CreateMission(kTrafficJam), 0);
    EXPECT_EQ(GetSelectedMission(), nullptr) << "a jam is no mission";
    EXPECT_EQ(CreateMission(kRiot), kNoMission);
    // The refused riot has used up no id: the jam has 0, so this one gets 1.
    EXPECT_EQ(CreateMission(kMedevac), 1);
    EXPECT_EQ(CreateMission(kBurningCar), 2);
    EXPECT_EQ(GetMissionById(2)->sequence, 2u) << "jams and burning cars are counted together";
    // Creating these missions has cost 40 of the 100 points the campaign began with.
    EXPECT_EQ(CurrentCampaign().player.points, 60);
    EXPECT_EQ(FindMissionOfKinds(kWithFire), 2);

    EXPECT_EQ(GetSelectedMission()->name, "Medevac 1");
    // Only missions 1 and 2 can be selected, so going back from the first wraps round to the last,
    // and going on from there returns to the first.
    SelectPreviousMission();
    EXPECT_EQ(GetSelectedMission()->name, "Burning Car 2");
    SelectNextMission();
    EXPECT_EQ(GetSelectedMission()->id, 1);

    auto const& log = GameLog().Entries();
    ASSERT_EQ(log.size(), 3u);
    EXPECT_NE(FormatRecord(log[0]).find("Victim Injured"), std::string::npos);
    EXPECT_NE(FormatRecord(log[2]).find("Burning Car 2"), std::string::npos);

    // Ids 0 to 29 fill all thirty places, and the next mission finds none.
    for (int id = 3; id < 30; ++id) EXPECT_EQ(CreateMission(kTrafficJam), id);
    EXPECT_EQ(CreateMission(kTrafficJam), kNoMission);
}

TEST(MissionsTest, ComeBackFromASavedGame) {
    // The record is 60 bytes of general state and thirty missions of 212 bytes: 60 + 30 * 212 =
    // 6420.
    RecordBytes state(6420);
    // Word 48 is the id for the next new mission, and word 28 the sequence number it will get as a
    // jam; both are checked below.
    state.Word(48, 9).Word(28, 5);
    auto const record = [](int number) { return 60 + 212 * number; };
    state.Word(record(0) + 36, 3).Word(record(0) + 76, 1).Word(record(0) + 84, 2);
    state.Word(record(4) + 36, 7).Word(record(4) + 40, 12).Word(record(4) + 44, 13).Word(record(4) + 76, 1);
    state.Word(record(4) + 80, kRiot);
    // The letters fill all 32 bytes and leave no room for an end mark, so the name must be cut to
    // 31.
    for (int letter = 0; letter < 32; ++letter) state.Byte(record(4) + letter, 'a');
    ASSERT_TRUE(LoadMissions(FileWith("MSSN"_tag, state)));
    EXPECT_EQ(GetSelectedMission()->name, std::string(31, 'a'));
    EXPECT_TRUE(GetMissionPlace(7) == (Tile{12, 13}));
    EXPECT_TRUE(IsMissionOfKinds(7, kRiot));
    EXPECT_EQ(CreateMission(kTrafficJam), 9);
    // Places 0 and 4 are taken by the loaded missions, so the new one goes into place 1, the first
    // free one.
    EXPECT_EQ(FindMissionIndex(9), 1);
    EXPECT_EQ(GetMissionById(9)->sequence, 5u);
    EXPECT_FALSE(LoadMissions(FileWith("MSSN"_tag, RecordBytes(20))));
}

TEST(MissionsTest, ARadioCallNamesTheIncidentAndItsDistrict) {
    EXPECT_EQ(GetDistrict({42, 43}), 151);
    EXPECT_EQ(GetDistrict({85, 0}), 146);
    EXPECT_EQ(GetDistrict({128, 5}), kNoPhrase);
    SetCity(*SmallTown());
    std::set<int> const any = {155, 157, 158, 161, 165, 173};
    struct {
        std::uint32_t kind;
        Tile tile;
        std::set<int> incidents, signOffs;
        bool anySignOff;
    } const cases[] = {
        {kFire, kHouse, {129}, {167, 174}, true},        {kFire, {1, 1}, {128}, {167, 174}, true},
        {kBurningCar, {}, {131}, {167, 171, 174}, true}, {kRiot, {}, {142, 143}, {}, true},
        {kRooftopRescue, {}, {144}, {163}, false},       {kBaseLocation, {}, {kNoPhrase}, {kNoPhrase}, false},
    };
    for (auto c : cases) {
        std::set<int> incidents, signOffs;
        // The phrases are drawn at random. With 500 calls every possible phrase should turn up, so
        // the sets can be compared as a whole and a missing phrase is noticed as well as a wrong
        // one.
        for (int call = 0; call < 500; ++call) {
            RadioPhrases const phrases = ChooseRadioPhrases(c.tile, c.kind);
            EXPECT_EQ(phrases.district, 148);
            incidents.insert(phrases.incident);
            signOffs.insert(phrases.signOff);
        }
        if (c.anySignOff) c.signOffs.insert(any.begin(), any.end());
        EXPECT_EQ(incidents, c.incidents) << c.kind;
        EXPECT_EQ(signOffs, c.signOffs) << c.kind;
    }
}

TEST(OverheadMapTest, ItsZoomHasFourLevelsAndIsRemembered) {
    SetMapZoom(3);
    IncreaseMapScale();
    EXPECT_EQ(GetMapZoom(), 3);
    // Three presses lead from 3 to 0, and the fourth must stay there.
    for (int press = 0; press < 4; ++press) DecreaseMapScale();
    EXPECT_EQ(GetMapZoom(), 0);
    LoadMapZoom(FileWith("MAPZ"_tag, RecordBytes(4).Word(0, 2)));
    // The zoom runs from 0 to 3, so 7 is refused and the 2 loaded before it stays in the
    // preferences.
    LoadMapZoom(FileWith("MAPZ"_tag, RecordBytes(4).Word(0, 7)));
    EXPECT_EQ(ByteReader(*Preferences().GetItemData("MAPZ"_tag)).I32Le(), 2);
    // This 1 differs from the 2 in use, so the check after RestoreMapZoom can pass only if the
    // zoom was read from here.
    Preferences().SetItemData("MAPZ"_tag, RecordBytes(4).Word(0, 1).bytes);
    RestoreMapZoom();
    EXPECT_EQ(GetMapZoom(), 1);
}

TEST(OverheadMapTest, ARestartKeepsTheOverlayAsItWasSet) {
    SetMapOverlayFlag(false);
    ClearMapMarkers();
    EXPECT_FALSE(GetMapOverlayFlag());
    SetMapOverlayFlag(true);
}

TEST(OverheadMapTest, OnlyAShownMarkerIsHit) {
    InitMapBuffer();
    for (int id = 0; id < 21; ++id) {
        MapMarker marker{id, 0, {}, {}};
        // Marker 19 gets no rectangle, as if it had not been drawn. The others lie exactly on top
        // of one another, so a hit shows which of them comes first.
        if (id != 19) marker.shownAt = {10, 20, 30, 40};
        AddMapMarker(marker);
    }
    // The rectangle is given as top, left, bottom, right: x from 20 to 40 and y from 10 to 30,
    // edges included. The latest marker that can be hit wins, which is 18, as 19 isn't shown and
    // the twenty-first finds no room.
    EXPECT_EQ(HitTestMapMarkers(40, 10), 18);
    EXPECT_EQ(HitTestMapMarkers(41, 10), -1);
    RemoveMapMarker(18);
    EXPECT_EQ(HitTestMapMarkers(30, 20), 17);
    SetMapMarkersEnabled(false);
    EXPECT_EQ(HitTestMapMarkers(30, 20), -1);
    SetMapMarkersEnabled(true);

    std::vector<std::uint8_t> window(200 * 111, 1);
    CopyMapBuffer(window.data(), 200);
    // The map is 124 wide and 98 high and starts at column 54 of row 13, so it ends with the
    // window's last row: 13 + 98 = 111.
    EXPECT_EQ(std::ranges::count(window, 0), 124 * 98);
    EXPECT_EQ(std::ranges::find(window, 0) - window.begin(), 13 * 200 + 54);
}

TEST(PassengerSeatsTest, WhoStaysMovesUpInTheWindow) {
    PassengerSeats cabin;
    cabin.capacity = 3;
    for (int person = 10; person < 13; ++person)
        EXPECT_TRUE(cabin.AddPassenger({.kind = 1, .person = person}));
    EXPECT_FALSE(cabin.AddPassenger({.kind = 1, .person = 13}));
    cabin.ClearChanged();
    // kFree marks an empty seat and is no person, so removing it must fail and leave the window
    // without a reason to redraw.
    EXPECT_FALSE(cabin.RemovePassenger(PassengerSeat::kFree));
    EXPECT_FALSE(cabin.IsChanged());
    EXPECT_TRUE(cabin.RemovePassenger(10));
    EXPECT_TRUE(cabin.IsChanged());
    EXPECT_EQ(cabin.FreeSeats(), 1);
    // Person 12 keeps seat 2 and only moves up in the display, from slot 2 to slot 1, so a seat's
    // index and its place in the window can differ.
    EXPECT_EQ(cabin.FindPerson(12), 2);
    EXPECT_EQ(cabin.seats[2].displaySlot, 1);
}

}  // namespace
}  // namespace tarmavox
