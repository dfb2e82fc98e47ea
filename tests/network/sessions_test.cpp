// A whole game without a picture as the host of made-up guests, and as the guest of a made-up host.
#include <gtest/gtest.h>

#include <list>
#include <random>

#include "game/app/drive/game_step.h"
#include "game/app/wiring.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/citylife/city_life.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/wreck_event.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/fire/ruins.h"
#include "game/events/game_modes.h"
#include "game/events/thread_codes.h"
#include "game/formats/lzari.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "game/net/session/session_city.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/cells.h"
#include "game/world/city_world.h"
#include "game/world/course/course.h"
#include "game/world/course/package_events.h"
#include "tests/base/temporary_folder.h"
#include "tests/net/written_bytes.h"
#include "tests/network/peer.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

using enum EventKind;
using Kind = NetworkEvent::Kind;
using Word = std::uint32_t;

struct Dashboard : QuietDashboard {
    void ShowMessageText(int, std::string const& text) override { lines.push_back(text); }
    int Count(std::string const& line) const { return static_cast<int>(std::ranges::count(lines, line)); }
    std::vector<std::string> lines;
};

ServerEvent From(Word player, ServerEvent event) {
    event.origin = event.sender = player;
    return event;
}

ServerEvent DrivingAt(int player, Tile tile) {
    auto const [x, z] = TileCentre(tile);
    return VehiclePositionEvent{.driverId = player, .position = {x, 0_fx, z}}.ToEvent();
}

std::vector<Tile> PackageTiles() {
    std::vector<Tile> tiles;
    for (CoursePickup const& package : Course().Pickups()) tiles.push_back(package.tile);
    return tiles;
}

// Of every code and kind, cut short, overlong, and with extreme words; most of them in the name of `player`,
// so that they get past the first check.
ConnBuf DamagedMessage(std::mt19937& chance, Word player) {
    auto const word = [&]() -> Word {
        Word const any = chance();
        Word const words[] = {0,   1,        player,    player * 10'000 + any % 4, 0x7FFFFFFF, 0x80000000,
                              ~0u, any % 24, any % 512, any % 2000 << 16,          any};
        return words[chance() % std::size(words)];
    };
    ConnBuf message{static_cast<MessageCode>(chance() % 4 ? 2 : chance() % 8)};
    if (message.code == MessageCode::kEvents) {
        ServerEvent record{player, word(), static_cast<EventKind>(chance() % 34)};
        std::ranges::generate(record.data, word);
        if (chance() % 2) record.data[0] = player;
        if (record.kind == kVehicleHit && chance() % 2)
            if (IDriver const* const victim =
                    FindDriver(chance() % 2 ? GameServer().LocalPlayerId() : static_cast<int>(player))) {
                record.data[0] = static_cast<Word>(victim->driverId);
                record.data[1] = chance() % 2 ? 18 : chance() % 3 | chance() % 9 << 16;
                record.data[3] = static_cast<Word>(victim->lifeclock);
            }
        if (record.kind == kVehiclePosition && chance() % 2) {
            record.data[1] = chance() % 3 | chance() % 21 << 16;
            for (int const at : {2, 3, 4}) record.data[at] = chance() % (4000 << 16);
        }
        if (record.kind == kPlayerDropped) record.data[1] |= 0x100;  // that would only end the test early
        message = PackEvents({&record, 1});
    } else {
        ByteWriter out;
        if (message.code == MessageCode::kFile)
            out.U32Le(chance() % 9 | chance() % 3 << 8 | chance() % 3 << 16);
        for (int i = 0; i < 12; ++i) out.U32Le(word());
        message.payload = out.Release();
    }
    if (chance() % 8 == 0) message.payload.resize(1 + chance() % (chance() % 8 ? 52 : 3000), std::byte{'%'});
    return message;
}

class SessionTest : public testing::TestWithParam<Transport> {
protected:
    void SetUp() override {
        if (!IsOffline()) GTEST_SKIP() << kNotOffline;
        GameRandom().Seed(3);
        SetDataRoots(folder / "player", folder / "shipped");
        server.InitSession();
        server.RegisterHandler(kStopSound, [this](ServerEvent const& event) { lastMark = event.data[1]; });
        WireGame(dashboard);
        StartCityLife();
        EnterCity(WriteCity("shipped/cities/Sample.pvx", WriteCityImage(*SampleCity())));
        server.SetLocalPlayerName("Kim");
        Player().CreateCareer("Kim", GameKind::kNetworkGame);
    }
    void TearDown() override {
        if (!IsOffline()) return;
        server.EndNetworkSession();
        server.ResetGameState();
        DestroyVehicle(PlayerVehicle());
        server.HandleMessages();
        Course().RemoveAllPickups();
        ProcessThreadCodes([](auto const&) {});
        EndCityLife();
        Above() = QuietFloors();
    }

    std::filesystem::path WriteCity(char const* name, Bytes const& bytes) {
        return folder.Make(name, {reinterpret_cast<char const*>(bytes.data()), bytes.size()});
    }
    void EnterCity(std::filesystem::path const& file) {
        AboveCity().SetCityFileName(file);
        server.SetSessionCity(file.filename().string(), *ComputeFileSignature(file));
        ClearCityLife();
        ASSERT_TRUE(LoadCityWorld());
        PopulateCity();
        Course().Build();
        PlacePlayerAtStart();
    }

    // Pictures, without a step of the world.
    bool Until(auto done) {
        auto const frame = [this] {
            server.HandleMessages();
            ProcessThreadCodes([this](ThreadMessage const& message) { codes.push_back(message.code); });
            for (Peer& peer : peers) peer.Listen();
        };
        return Await(frame, done);
    }
    // Until all that a peer has said has been handled.
    void Settle(Peer& peer) {
        peer.Say(From(peer.id, {.kind = kStopSound, .data = {0, ++marks}}));
        ASSERT_TRUE(Until([&] { return lastMark == marks; }));
        server.HandleMessages();
    }
    // Ten thousand damaged messages, with steps of the world between them.
    void Batter(Peer& peer, Word player) {
        std::mt19937 chance(GetParam() == Transport::kTcp ? 1 : 2);
        for (int round = 0; round < 500 && !HasFatalFailure(); ++round) {
            for (int i = 0; i < 20; ++i) peer.Say(DamagedMessage(chance, player));
            Settle(peer);
            StepSharedWorld();
            StepCityLife();
            if (!PlayerVehicle()->IsAlive()) PlayerVehicle()->Respawn();
            for (Peer& any : peers) any.Forget();
            dashboard.lines.clear();
        }
    }

    CGameServer& server = GameServer();
    TemporaryFolder folder;
    TestModels models;
    Dashboard dashboard;
    std::list<Peer> peers;
    std::vector<ThreadCode> codes;
    Word marks = 0, lastMark = 0;
};

auto const kBoth = testing::Values(Transport::kTcp, Transport::kService);
std::string NameOf(testing::TestParamInfo<Transport> const& one) {
    return one.param == Transport::kTcp ? "Tcp" : "Service";
}

// --- As the host ---

class HostTest : public SessionTest {
protected:
    struct Guest {
        Peer& peer;
        Word id;
    };

    void Host() {
        server.SetStartingMoney(5000);
        server.SetBounty(250);
        server.SetPackageDensity(1);
        ASSERT_TRUE(GetParam() == Transport::kTcp ? server.HostTcpGame() : server.HostDirectPlayGame(8));
        if (GetParam() == Transport::kService) session = OpenSession();
        self = static_cast<Word>(server.LocalPlayerId());
    }
    Guest Join(std::string const& name) {
        Peer& peer = peers.emplace_back();
        EXPECT_TRUE(peer.Join(session) && Until([&] { return peer.Count(kIdentifyPlayer) > 0; }));
        Word const id = peer.id =
            std::ranges::find(peer.records, kIdentifyPlayer, &ServerEvent::kind)->data[1];
        peer.Say(PlayerNameMessage{static_cast<int>(id), name, TextEnd::kEndOfMessage}.ToMessage());
        Settle(peer);
        return {peer, id};
    }
    // Until the guest has all that the host has said.
    void Reach(Guest const& guest) {
        std::string const word = std::to_string(++marks);
        server.SendChat(word);
        ASSERT_TRUE(Until([&] {
            auto const chats = guest.peer.Messages(MessageCode::kChat);
            return !chats.empty() && ChatMessage::From(chats.back())->line == "Kim says " + word;
        }));
    }

    std::optional<platform::FoundSession> session;
    Word self = 0;
};
INSTANTIATE_TEST_SUITE_P(Both, HostTest, kBoth, NameOf);

TEST_P(HostTest, ANewcomerLearnsWhoPlaysThenTheGameThenHisIdThenThePackages) {
    Host();
    Guest const ann = Join("Ann");
    ann.peer.Say(From(ann.id, BodyReport{static_cast<int>(ann.id), 422}.ToEvent()));
    Settle(ann.peer);
    Reach(ann);
    Course().AddPickupAt({20, 10});
    Guest const bob = Join("Bob");
    Reach(bob);

    std::vector<int> told;  // codes, and the kinds of records as hundreds
    for (NetworkEvent const& event : bob.peer.heard)
        told.push_back(event.message.code == MessageCode::kEvents
                           ? 100 + static_cast<int>(UnpackEvents(event.message).at(0).kind)
                           : static_cast<int>(event.message.code));
    told.resize(11);
    EXPECT_EQ(told, (std::vector{3, 119, 120, 3, 119, 120, 5, 103, 109, 108, 3}));
    EXPECT_EQ(self, GetParam() == Transport::kTcp ? 0u : 1u);
    EXPECT_EQ(bob.peer.records[2], From(self, BodyReport{static_cast<int>(self + 1), 422}.ToEvent()));
    EXPECT_EQ(PlayerNameMessage::From(bob.peer.heard[3].message)->name, "Ann");
    SessionInfo const info{*ComputeFileSignature(folder / "shipped/cities/Sample.pvx"), 5000, 250,
                           "Sample.pvx"};
    EXPECT_EQ(bob.peer.heard[6].message.payload, info.ToMessage().payload);
    EXPECT_EQ(dashboard.Count("Player Joining"), 2);
}

TEST_P(HostTest, AFullGameRefusesOneMoreAndPlaysOn) {
    Host();
    std::size_t const places = GetParam() == Transport::kTcp ? 8 : 7;
    std::vector<Guest> guests;
    while (guests.size() < places) guests.push_back(Join("Guest"));
    Peer& late = peers.emplace_back();
    EXPECT_TRUE(!late.Join(session) || Until([&] { return late.Count(Kind::kHostLost) == 1; }));
    EXPECT_EQ(NetworkDriverFactory().Live().size(), places);

    for (Guest const& guest : guests)
        guest.peer.Say(VehiclePositionEvent{static_cast<int>(guest.id)}.ToEvent());
    EXPECT_TRUE(Until([&] {
        return std::ranges::all_of(guests, [&](Guest const& g) {
            return g.peer.Count(kVehiclePosition) == static_cast<int>(places);
        });
    }));
}

TEST_P(HostTest, WhatAGuestHasNoRightToSayIsNeitherDoneNorPassedOn) {
    Host();
    Guest const ann = Join("Ann"), bob = Join("Bob");
    Reach(bob);
    bob.peer.Forget();
    ann.peer.Say(From(ann.id, PlayerNotice{kPlayerDropped, static_cast<int>(bob.id)}.ToEvent()));
    ann.peer.Say(From(ann.id, {.kind = kKill, .data = {0, bob.id, self}}));
    ann.peer.Say(PlayerNameMessage{static_cast<int>(bob.id), "Fool", TextEnd::kZero}.ToMessage());
    ann.peer.Say(PlayerInfoRequest{static_cast<int>(bob.id), static_cast<int>(self)}.ToMessage());
    ann.peer.Say(SessionInfo{{}, 1, 1, "a.pvx"}.ToMessage());
    ann.peer.Say(ServerEvent{ann.id, bob.id, kDeliveryReport, {ann.id, 5, 6}});
    Settle(ann.peer);
    Reach(bob);
    std::erase_if(bob.peer.records, [](ServerEvent const& record) { return record.kind == kStopSound; });
    EXPECT_EQ(bob.peer.records, (std::vector{ServerEvent{ann.id, self, kDeliveryNotice, {ann.id, 5, 6}}}));
    EXPECT_TRUE(bob.peer.Messages(MessageCode::kPlayerName).empty());
    EXPECT_EQ(server.GetPlayerName(static_cast<int>(bob.id)), "Bob");
    EXPECT_EQ(server.GetBounty(), 250);
    EXPECT_EQ(PlayerDriver()->GetAuxValue(), 0);
}

TEST_P(HostTest, AGuestsHitKillsInHisNameAndHisDeathPaysTheBounty) {
    Host();
    Guest const ann = Join("Ann");
    int const cash = Player().GetCash();
    ann.peer.Say(From(ann.id, {.kind = kKill, .data = {0, ann.id, self}}));
    Settle(ann.peer);
    EXPECT_EQ(PlayerDriver()->GetAuxValue(), 1);
    EXPECT_EQ(Player().GetCash(), cash + 250);

    auto const life = static_cast<Word>(PlayerDriver()->lifeclock);
    ann.peer.Say(From(ann.id, {.kind = kVehicleHit, .data = {self, 2, 2'000'000'000, life}}));
    ASSERT_TRUE(Until([&] { return ann.peer.Count(kKill) == 2; }));
    EXPECT_EQ(ann.peer.records.back(), From(self, {.kind = kKill, .data = {0, self, ann.id, 0}}));

    DamageRecord const shot{.amount = 5,
                            .victim = static_cast<int>(ann.id),
                            .attacker = static_cast<int>(self),
                            .impact = {},
                            .push = {}};
    PlayerVehicle()->ReportDamage(shot);
    ASSERT_TRUE(Until([&] { return ann.peer.Count(kVehicleHit) == 2; }));
    EXPECT_EQ(ann.peer.records.back().data[3], 0u) << "the life that was hit, and nothing else";
}

TEST_P(HostTest, ALifeEndsOnce) {
    Host();
    Guest const ann = Join("Ann");
    int const id = static_cast<int>(ann.id), cash = Player().GetCash();
    auto const dieHundredTimes = [&](auto lifeclock) {
        for (int death = 0; death < 100; ++death) {
            ann.peer.Say(VehiclePositionEvent{.driverId = id, .lifeclock = lifeclock(death)}.ToEvent());
            ann.peer.Say(From(ann.id, {.kind = kKill, .data = {0, ann.id, self}}));
        }
        Settle(ann.peer);
    };
    dieHundredTimes([](int) { return 1; });
    EXPECT_EQ(Player().GetCash(), cash + 250);
    dieHundredTimes([](int death) { return 2 + death; });
    EXPECT_LT(Player().GetCash(), cash + 10 * 250) << "nor does anybody live a hundred lives in a moment";
}

TEST_P(HostTest, OneLifeLeavesOneWreckAndNobodyLivesAHundredLivesInAMoment) {
    Host();
    Guest const ann = Join("Ann");
    int const id = static_cast<int>(ann.id);
    Vector3 const place{-4000_fx, 200_fx, 4000_fx};
    auto const say = [&](Life life, int lifeclock) {
        ann.peer.Say(VehiclePositionEvent{
            .driverId = id, .lifeclock = lifeclock, .state = {.life = life}, .position = place}
                         .ToEvent());
        Settle(ann.peer);
        StepSharedWorld();
    };
    auto const countWrecks = [&] {
        int wrecks = 0;
        for (int serial = 0; serial < CountDebrisSerials(); ++serial)
            if (DebrisObject const* const any = FindDebris(serial)) wrecks += any->Wreck().driverId == id;
        return wrecks;
    };
    for (int step = 0; step < 20; ++step) say(step % 2 ? Life::kDead : Life::kDriving, step / 2);
    EXPECT_EQ(countWrecks(), 1);
    platform::SleepMs(PlayerLimits::kWrecks.pauseMs);
    for (int step = 0; step < 20; ++step) say(step % 2 ? Life::kDead : Life::kDriving, 100);
    EXPECT_EQ(countWrecks(), 2);
    platform::SleepMs(PlayerLimits::kWrecks.pauseMs);
    for (int step = 0; step < 20; ++step) say(step % 2 ? Life::kDead : Life::kDriving, 100);
    EXPECT_EQ(countWrecks(), 2);
    say(Life::kDriving, 101);
    say(Life::kDead, 101);
    EXPECT_EQ(countWrecks(), 3) << "of whoever really comes back";
}

TEST_P(HostTest, WhoTakesAThingIsNearIt) {
    Host();
    Guest const ann = Join("Ann");
    Tile const near{20, 10}, far{40, 10};
    for (Tile const tile : {near, far}) Course().AddPickupAt(tile);
    std::vector<AmmoPack> packs;
    for (Tile const tile : {near, far}) {
        packs.push_back({TileCentre(tile), BuiltInPickUps().front().id, 150});
        ASSERT_TRUE(Ammo().SpawnAmmoPack(packs.back()));
    }
    int const id = static_cast<int>(ann.id);
    ann.peer.Say(DrivingAt(id, near));
    for (Tile const tile : {near, far})
        ann.peer.Say(From(ann.id, PackageVisit{id, tile}.ToEvent(kPickupRequest)));
    for (AmmoPack const& pack : packs)
        ann.peer.Say(From(ann.id, PackEvent{pack, id}.ToEvent(kAmmoPackClaim)));
    Settle(ann.peer);
    server.HandleMessages();
    EXPECT_EQ(PackageTiles(), std::vector{far});
    EXPECT_EQ(Ammo().Packs(), std::vector{packs[1]});

    // Whoever says that he is everywhere doesn't empty the roads.
    for (int x = 0; x < 100; ++x) Course().AddPickupAt({x, 50});
    for (int x = 0; x < 100; ++x) {
        ann.peer.Say(DrivingAt(id, {x, 50}));
        for (int times = 0; times < 5; ++times)
            ann.peer.Say(From(ann.id, PackageVisit{id, {x, 50}}.ToEvent(kPickupRequest)));
    }
    Settle(ann.peer);
    server.HandleMessages();
    EXPECT_GT(PackageTiles().size(), 60u);
    EXPECT_LT(PackageTiles().size(), 80u) << "but he who has been kept by his line gets his";
}

// His car touches all packs of a heap at once, and on a slow line he hears late that they are his.
TEST_P(HostTest, WhoeverClaimsAHeapOfPacksAgainAndAgainGetsTheNextOnesToo) {
    Host();
    Guest const ann = Join("Ann");
    int const id = static_cast<int>(ann.id);
    Tile const tile{20, 10};
    ann.peer.Say(DrivingAt(id, tile));
    auto const [x, z] = TileCentre(tile);
    for (int heap = 0; heap < 3; ++heap) {
        std::vector<AmmoPack> packs;
        for (int i = 0; i < 4; ++i) {
            packs.push_back({{x + Fixed::FromInt(4 * i), z}, BuiltInPickUps().front().id, 150});
            ASSERT_TRUE(Ammo().SpawnAmmoPack(packs.back()));
        }
        for (int step = 0; step < 20; ++step)
            for (AmmoPack const& pack : packs)
                ann.peer.Say(From(ann.id, PackEvent{pack, id}.ToEvent(kAmmoPackClaim)));
        Settle(ann.peer);
        EXPECT_TRUE(Ammo().Packs().empty());
    }
}

TEST_P(HostTest, OfTwoWhoWantAPackageTheFirstGetsIt) {
    Host();
    Guest const ann = Join("Ann");
    Course().AddPickupAt({20, 10});
    ann.peer.Say(DrivingAt(static_cast<int>(ann.id), {20, 10}));
    ann.peer.Say(From(ann.id, {.kind = kPickupRequest, .data = {ann.id, 20, 10}}));
    Settle(ann.peer);
    server.PostEvent({.kind = kPickupRequest, .data = {self, 20, 10}});
    server.HandleMessages();
    Reach(ann);
    EXPECT_EQ(std::ranges::find(ann.peer.records, kPickupGranted, &ServerEvent::kind)->data[0], ann.id);
    EXPECT_TRUE(Course().Pickups().empty());
    EXPECT_EQ(PlayerDriver()->GetPackageCount(), 0);
}

TEST_P(HostTest, WhatIsGrantedToAGuestWhoLeavesIsGoneFromAllRoads) {
    Host();
    Guest const ann = Join("Ann"), bob = Join("Bob");
    Course().AddPickupAt({20, 10});
    int const id = static_cast<int>(ann.id);
    ann.peer.Say(DrivingAt(id, {20, 10}));
    Settle(ann.peer);
    server.PostEvent(PackageVisit{id, {20, 10}}.ToEvent(kPickupRequest));
    server.PostEvent(PlayerNotice{kPlayerDropped, id}.ToEvent());
    server.HandleMessages();
    server.HandleMessages();
    Reach(bob);
    EXPECT_GT(bob.peer.Count(kPickupGranted), 0);
    EXPECT_TRUE(Course().Pickups().empty());
}

TEST_P(HostTest, EveryStepTellsWhereTheOwnCarIs) {
    Host();
    Guest const ann = Join("Ann");
    server.SetPackageDensity(0);
    for (int step = 1; step <= 5; ++step) {
        StepSharedWorld();
        ASSERT_TRUE(Until([&] { return ann.peer.Count(kVehiclePosition) == step; }));
    }
}

TEST_P(HostTest, NobodyStartsInsideAnotherPlayersCar) {
    Host();
    Guest const ann = Join("Ann");
    auto const drawStart = [&] { return GameRandom().Seed(5), server.GetStartTile(); };
    Tile const taken = drawStart();
    auto const [x, z] = TileCentre(taken);
    ann.peer.Say(
        VehiclePositionEvent{.driverId = static_cast<int>(ann.id), .position = {x, 0_fx, z}}.ToEvent());
    Settle(ann.peer);
    server.FindPlayer(static_cast<int>(ann.id))->Drive();
    server.FindVehicle(static_cast<int>(ann.id))
        ->UnlinkFromCell();  // the last resort doesn't look into cells
    EXPECT_NE(drawStart(), taken);
}

TEST_P(HostTest, WhoArrivesInsideAnotherPlayersCarStartsElsewhere) {
    Host();
    Guest const ann = Join("Ann");
    Vector3 const place = PlayerVehicle()->Position();
    ann.peer.Say(VehiclePositionEvent{.driverId = static_cast<int>(ann.id), .position = place}.ToEvent());
    Settle(ann.peer);
    for (int step = 0; step < 3; ++step) StepSharedWorld();
    EXPECT_GT(FixedDistance(PlayerVehicle()->Position(), place), 30_fx);
    ASSERT_TRUE(Until([&] { return ann.peer.Count(kVehiclePosition) > 0; }));
    for (ServerEvent const& record : ann.peer.records) {
        if (record.kind != kVehiclePosition || record.data[0] == ann.id) continue;
        EXPECT_GT(FixedDistance(VehiclePositionEvent::From(record)->position, place), 30_fx)
            << "he isn't even seen there";
    }
    EXPECT_EQ(ann.peer.Count(kVehicleHit), 0);
}

TEST_P(HostTest, WhoeverDrivesUpToANewcomerMovesNobody) {
    Host();
    Guest const ann = Join("Ann");
    Vector3 const place = PlayerVehicle()->Position();
    for (Fixed const distance : {200_fx, 100_fx, 20_fx}) {
        Vector3 const hers = place + Vector3{distance, 0_fx, 0_fx};
        ann.peer.Say(VehiclePositionEvent{.driverId = static_cast<int>(ann.id), .position = hers}.ToEvent());
        Settle(ann.peer);
        StepSharedWorld();
        EXPECT_LT(FixedDistance(PlayerVehicle()->Position(), place), 20_fx) << distance.Floor();
    }
}

TEST_P(HostTest, WhoHasJustComeBackStaysWhenAnotherArrives) {
    Host();
    Guest const ann = Join("Ann");
    server.SetPackageDensity(0);
    for (int step = 0; step < 3; ++step) StepSharedWorld();
    Vector3 const place = PlayerVehicle()->Position();
    ann.peer.Say(VehiclePositionEvent{.driverId = static_cast<int>(ann.id), .position = place}.ToEvent());
    Settle(ann.peer);
    for (int step = 0; step < 3; ++step) StepSharedWorld();
    EXPECT_LT(FixedDistance(PlayerVehicle()->Position(), place), 60_fx);
}

TEST_P(HostTest, AWreckLiesWhereTheProgramOfItsPlayerSays) {
    Host();
    Guest const ann = Join("Ann");
    Vector3 const place{-4000_fx, 200_fx, 4000_fx}, hers{-3900_fx, 200_fx, 4010_fx};
    WreckOf const own{static_cast<int>(self), 1}, annsSecond{static_cast<int>(ann.id), 2};
    for (WreckOf const& wreck : {own, annsSecond})
        Above().cityLife->Throw(
            {.objectType = 290, .lifeMs = 0, .position = place, .velocity = {}, .wreck = wreck});
    auto const placeOf = [](WreckOf const& wreck) {
        for (int serial = 0; serial < CountDebrisSerials(); ++serial)
            if (DebrisObject const* const any = FindDebris(serial); any && any->Wreck() == wreck)
                return any->Position();
        return Vector3();
    };
    ann.peer.Say(From(ann.id, WreckEvent{own, hers, 0}.ToEvent()));
    ann.peer.Say(From(ann.id, WreckEvent{annsSecond, hers, 0}.ToEvent()));
    Settle(ann.peer);
    EXPECT_EQ(placeOf(own), place);
    EXPECT_EQ(placeOf(annsSecond), hers);

    for (int step = 0; step < 400; ++step) UpdateDebris();
    ASSERT_TRUE(Until([&] { return ann.peer.Count(kWreckAtRest) > 1; }));
    auto const told = WreckEvent::From(ann.peer.records.back());
    EXPECT_EQ(told->wreck, own);
    EXPECT_EQ(told->position, placeOf(own));
}

TEST_P(HostTest, WhoLeavesIsToldOfOnceAndTakesHisCarAndMissilesAlong) {
    Host();
    Guest const ann = Join("Ann"), bob = Join("Bob");
    int const missile = static_cast<int>(ann.id * 10'000 + 7);
    ann.peer.Say(From(
        ann.id, {.kind = kObjectCreated, .data = {0, kMissileLauncher.trace, static_cast<Word>(missile)}}));
    Settle(ann.peer);
    ASSERT_TRUE(WorldObjects().Find(missile));
    ann.peer.link.reset();
    ASSERT_TRUE(Until([&] { return bob.peer.Count(kPlayerDropped) > 0; }));
    Reach(bob);
    EXPECT_EQ(bob.peer.Count(kPlayerDropped), 1);
    EXPECT_EQ(dashboard.Count("Ann Leaving"), 1);
    EXPECT_FALSE(server.FindVehicle(static_cast<int>(ann.id)));
    EXPECT_FALSE(WorldObjects().Find(missile));

    server.EndNetworkSession();
    EXPECT_TRUE(NetworkDriverFactory().Live().empty());
    EXPECT_TRUE(Until([&] { return bob.peer.Count(Kind::kHostLost) == 1; }));
}

TEST_P(HostTest, WhoMakesMoreThanAnyPlayerCanIsThrownOutWithAllOfIt) {
    Host();
    Guest const ann = Join("Ann"), bob = Join("Bob");
    std::vector<ServerEvent> records;
    for (Word number = 0; number < 5000; ++number)
        records.push_back(
            From(bob.id, ObjectCreatedEvent{ObjectIdOf(static_cast<int>(bob.id), static_cast<int>(number)),
                                            kOilSlick.trace}
                             .ToEvent()));
    bob.peer.Say(PackEvents(records));
    ASSERT_TRUE(
        Until([&] { return ann.peer.Count(kPlayerDropped) > 0 && bob.peer.Count(Kind::kHostLost) > 0; }));
    EXPECT_EQ(ann.peer.Count(kPlayerDropped), 1);
    EXPECT_EQ(WorldObjects().Count(), 0);
    EXPECT_TRUE(server.FindVehicle(static_cast<int>(ann.id)));
}

TEST_P(HostTest, WhoComesAgainAndAgainHasToWait) {
    Host();
    Guest const ann = Join("Ann");
    for (int visit = 0; visit < 25; ++visit) {
        Peer& bob = peers.emplace_back();
        ASSERT_TRUE(bob.Join(session) && Until([&] { return bob.Count(kStartPlay) > 0; }));
        bob.Say(ChatMessage{"Me again"}.ToMessage());
        ASSERT_TRUE(
            Until([&] { return dashboard.Count("Me again") > visit || bob.Count(Kind::kHostLost) > 0; }));
        bob.link.reset();
        ASSERT_TRUE(Until([&] { return NetworkDriverFactory().Live().size() == 1; }));
    }
    EXPECT_EQ(dashboard.Count("Player Joining"), 20);
    EXPECT_EQ(dashboard.Count("Me again"), 19);
    Reach(ann);
}

TEST_P(HostTest, PacksThatNobodyTakesAreLimitedAndGoWithWhoScatteredThem) {
    Host();
    Guest const ann = Join("Ann"), bob = Join("Bob");
    std::vector<ServerEvent> records;
    for (int number = 0; number < 800; ++number) {
        Fixed const x = -4000_fx + Fixed::FromInt(number);
        PackEvent const pack{{{x, 4000_fx}, BuiltInPickUps().front().id, 150}};
        records.push_back(From(bob.id, pack.ToEvent(kAmmoPackPlaced)));
    }
    bob.peer.Say(PackEvents(records));
    Settle(bob.peer);
    EXPECT_EQ(Ammo().Packs().size(), 500u);
    Reach(ann);
    EXPECT_EQ(ann.peer.Count(kAmmoPackPlaced) - ann.peer.Count(kAmmoPackRemoved), 500);
    bob.peer.link.reset();
    EXPECT_TRUE(Until([&] { return ann.peer.Count(kAmmoPackRemoved) == 800; }));
    EXPECT_TRUE(Ammo().Packs().empty());
}

TEST_P(HostTest, WhoHasSaidNothingYetIsSeenByNobody) {
    Host();
    Peer& mute = peers.emplace_back();
    ASSERT_TRUE(mute.Join(session) && Until([&] { return mute.Count(kStartPlay) > 0; }));
    EXPECT_EQ(dashboard.Count("Player Joining"), 0);
    EXPECT_TRUE(NetworkDriverFactory().Live().empty());
}

TEST_P(HostTest, ACrowdOfCallersIsWelcomedOneAfterTheOther) {
    Host();
    constexpr int kCallers = 16;
    for (int i = 0; i < kCallers; ++i) ASSERT_TRUE(peers.emplace_back().Join(session));
    auto const countWelcomes = [&] {
        return std::ranges::count_if(peers, [](Peer const& peer) { return peer.Count(kIdentifyPlayer) > 0; });
    };
    ASSERT_TRUE(Until([&] { return countWelcomes() > 0; }));
    EXPECT_LT(countWelcomes(), kCallers);
    EXPECT_TRUE(Until([&] { return countWelcomes() == kCallers; }));
}

TEST_P(HostTest, ANameOrALineCommandsNoTerminal) {
    Host();
    Guest const ann = Join("\x1b[31mAnn\a");
    EXPECT_EQ(server.GetPlayerName(static_cast<int>(ann.id)), "[31mAnn");
    ann.peer.Say(ChatMessage{"Hi\a\x7f\x81\x8d\x8f\x90\x9d there"}.ToMessage());
    EXPECT_TRUE(Until([&] { return dashboard.Count("Hi there") == 1; }));
    for (int i = 0; i < 100; ++i) ann.peer.Say(ChatMessage{"Buy paint"}.ToMessage());
    Settle(ann.peer);
    EXPECT_LT(dashboard.Count("Buy paint"), 30);
}

TEST_P(HostTest, ANewcomerIsToldOfTheOilOnTheRoad) {
    Host();
    Guest const ann = Join("Ann");
    int const slick = ObjectIdOf(static_cast<int>(ann.id), 7);
    Vector3 const place{-4000_fx, 30_fx, 4000_fx};
    ann.peer.Say(From(ann.id, ObjectCreatedEvent{slick, kOilSlick.trace}.ToEvent()));
    ann.peer.Say(From(ann.id, ObjectStateEvent{slick, place, {1_fx, 0_fx, 0_fx}}.ToEvent()));
    Settle(ann.peer);
    Reach(ann);
    Guest const bob = Join("Bob");
    CommFileMessage packs{CommFileMessage::Kind::kCanIReceive, 1};
    packs.descriptor.fileKind = TransferDescriptor::kCityStartPack;
    for (int i = 0; i < 2; ++i) bob.peer.Say(packs.ToMessage());
    ASSERT_TRUE(Until([&] { return bob.peer.Count(kObjectState) > 0; }));
    Reach(bob);
    ASSERT_EQ(bob.peer.Count(kObjectCreated), 1) << "once is enough";
    ServerEvent const created = *std::ranges::find(bob.peer.records, kObjectCreated, &ServerEvent::kind);
    EXPECT_EQ(created.origin, ann.id);
    EXPECT_EQ(ObjectCreatedEvent::From(created)->id, slick);
    ServerEvent const state = *std::ranges::find(bob.peer.records, kObjectState, &ServerEvent::kind);
    EXPECT_EQ(ObjectStateEvent::From(state)->position, place);
}

TEST_P(HostTest, ANewcomerIsToldWhatFellAndWhatBurnsAndAllWhatIsNext) {
    constexpr Tile kOld{11, 11}, kNext{21, 11}, kBurning{31, 11}, kLit{11, 31};
    Ruin(kOld);
    Host();
    Guest const ann = Join("Ann");
    ASSERT_TRUE(IgniteBuilding(kBurning, -1));
    CommFileMessage packs{CommFileMessage::Kind::kCanIReceive, 1};
    packs.descriptor.fileKind = TransferDescriptor::kCityStartPack;
    ann.peer.Say(packs.ToMessage());
    ASSERT_TRUE(Until([&] { return ann.peer.Count(kFire) > 0; }));
    StepSharedWorld();
    Ruin(kNext);
    CatchFire(kLit, -1);
    for (int step = 0; step < 3; ++step) StepSharedWorld();
    Reach(ann);
    std::vector<Tile> fallen, lit;
    for (ServerEvent const& record : ann.peer.records) {
        if (record.kind == kDemolition) fallen.push_back(DemolitionEvent::From(record)->tile);
        if (record.kind == kFire) lit.push_back(FireEvent::From(record)->tile);
    }
    EXPECT_EQ(fallen, (std::vector{kOld, kNext}));
    EXPECT_EQ(lit, (std::vector{kBurning, kBurning, kLit})) << "as a newcomer, and as one of all";
}

TEST_P(HostTest, WithThePortTakenHeStaysAlone) {
    ASSERT_TRUE(peers.emplace_back().Host(GetParam()));
    EXPECT_FALSE(GetParam() == Transport::kTcp ? server.HostTcpGame() : server.HostDirectPlayGame(8));
    EXPECT_TRUE(server.IsSinglePlayerGame());
}

TEST_P(HostTest, GameAfterGameLeavesNoCarBehind) {
    for (int game = 0; game < 100 && !HasFailure(); ++game) {
        Host();
        Guest const ann = Join("Ann");
        StepSharedWorld();
        EXPECT_EQ(server.GetPlayerName(static_cast<int>(ann.id)), "Ann");
        if (game % 2) ann.peer.link.reset();
        server.EndNetworkSession();
        peers.clear();
        EXPECT_TRUE(NetworkDriverFactory().Live().empty());
    }
}

TEST_P(HostTest, HeSurvivesDamagedMessages) {
    Host();
    Guest const ann = Join("Ann");
    Batter(ann.peer, ann.id);
    EXPECT_TRUE(server.FindVehicle(static_cast<int>(ann.id))) << "the link stays";
    Reach(Join("Bob"));
}

// --- As a guest ---

class GuestTest : public SessionTest, protected ICommFileOwner {
protected:
    void SendFileMessage(ConnectionId, ConnBuf const& message) override { host.Say(message); }
    CommFileTransfer::Stream PrepareOutgoingFile(ConnectionId, Word kind) override {
        return std::make_shared<Bytes const>(kind == 0 ? packedCity : Bytes(2));
    }
    ConnectionId GetLocalId() override { return hostId; }
    Word NowMs() const override { return 0; }

    void Connect() {
        host.link.reset();
        host.id = hostId;
        host.Forget();
        codes.clear();
        files.ClearAll();
        served = 0;
        ASSERT_TRUE(host.Host(GetParam()));
        ASSERT_TRUE(GetParam() == Transport::kTcp ? server.JoinTcpGame("127.0.0.1")
                                                  : server.JoinDirectPlayGame("") && server.ListSessions() &&
                                                        server.JoinSelectedSession(0));
        ASSERT_TRUE(Until([&] { return !host.heard.empty(); }));
        self = host.heard[0].peer;
    }
    void Welcome(SessionInfo const& info) {
        host.Say(PlayerNameMessage{static_cast<int>(hostId), "Host", TextEnd::kZero}.ToMessage());
        host.Say(info.ToMessage());
        Tell(PlayerNotice{kIdentifyPlayer, static_cast<int>(self)}.ToEvent());
        Tell({.kind = kStartPlay});
        ASSERT_TRUE(NextCode());
    }
    void Tell(ServerEvent const& record) { host.Say(From(hostId, record)); }
    std::optional<ThreadCode> NextCode() {
        std::size_t const before = codes.size();
        bool const came = Until([&] {
            for (; served < host.heard.size(); ++served)
                if (host.heard[served].message.code == MessageCode::kFile)
                    files.Dispatch(host.heard[served].message);
            files.TakeEnded();
            return codes.size() > before;
        });
        return came ? std::optional(codes.back()) : std::nullopt;
    }
    void EnterSessionCity() {
        EnterCity(server.Guest()->FindSessionCity().value());
        server.Guest()->RequestCityInfo();
        ASSERT_EQ(NextCode(), ThreadCode::CityReceived);
    }
    void JoinInOwnCity() {
        Connect();
        Welcome({*ComputeFileSignature(folder / "shipped/cities/Sample.pvx"), 5000, 250, "Sample.pvx"});
        EnterSessionCity();
    }

    Peer& host = peers.emplace_back();
    Word const hostId = GetParam() == Transport::kTcp ? 0 : 1;
    Word self = 0;
    CommFile files{*this};
    std::size_t served = 0;
    Bytes packedCity;
};
INSTANTIATE_TEST_SUITE_P(Both, GuestTest, kBoth, NameOf);

TEST_P(GuestTest, HeFetchesTheCityKeepsHisOwnOfThatNameAndHasTheHostsPackages) {
    auto city = SampleCity();
    LayRoad(*city, {70, 70}, {90, 70});
    auto const hostsFile = WriteCity("host/Sample.pvx", WriteCityImage(*city));
    packedCity = *PackCity(hostsFile);
    SessionInfo const info{*ComputeFileSignature(hostsFile), 5000, 250, "Sample.pvx"};
    Connect();
    Welcome(info);
    for (int const x : {71, 72, 73, 72}) Tell(PackagePlaced{{x, 70}}.ToEvent());
    ASSERT_FALSE(server.Guest()->FindSessionCity());
    server.Guest()->RequestSessionCity();
    Tell({.kind = kPickupGranted, .data = {hostId, 71, 70}});
    ASSERT_EQ(NextCode(), ThreadCode::CityRequested);
    EnterSessionCity();

    EXPECT_EQ(PackageTiles(), (std::vector<Tile>{{72, 70}, {73, 70}}));
    EXPECT_EQ(Player().GetCash(), 5000);
    EXPECT_EQ(server.LocalPlayerId(), static_cast<int>(self));
    EXPECT_EQ(server.LocalPlayerName(), "Kim");
    EXPECT_STREQ(FindDriver(static_cast<int>(hostId))->GetName(), "Host");
    EXPECT_EQ(host.Messages(MessageCode::kPlayerName).at(0).payload,
              Written(self == 1 ? "01000000 'Kim" : "02000000 'Kim"));
    ASSERT_GT(host.Count(kVehicleModel), 0);
    for (ServerEvent const& record : host.records) EXPECT_EQ(record.data[0], self);
    EXPECT_EQ(platform::ReadFile(*FindCityFile(info.cityName, info.citySignature)),
              platform::ReadFile(hostsFile));
    EXPECT_EQ(GetPath(DirCities, "Sample.pvx"), folder / "shipped/cities/Sample.pvx");
}

TEST_P(GuestTest, AnythingButTheAnnouncedCityFailsTheJoinAndLeavesNoFile) {
    Bytes const city = WriteCityImage(*FlatCity()), noCity = Written("'FORM 00000004 'USER");
    auto const packed = [](Bytes const& bytes, std::size_t length) {
        ByteWriter out;
        out.U32Le(static_cast<Word>(length));
        out.Put(bytes);
        return LzariCompress(out.Data());
    };
    struct {
        char const* name;
        Bytes sent;
        FileSignature signature;
    } const cases[] = {
        {"../up.pvx", packed(city, city.size()), ComputeSignature(city)},
        {"long.pvx", packed(city, city.size() + 1), ComputeSignature(city)},
        {"other.pvx", packed(city, city.size()), {1, 2, 3}},
        {"game.pvx", packed(noCity, noCity.size()), ComputeSignature(noCity)},
        {"noise.pvx", Written("ffffff7f 0102030405"), {}},
    };
    for (auto const& c : cases) {
        packedCity = c.sent;
        Connect();
        Welcome({c.signature, 0, 0, c.name});
        if (server.Guest()) server.Guest()->RequestSessionCity(), NextCode();
        EXPECT_EQ(codes.back(), ThreadCode::JoinFailed) << c.name;
        EXPECT_TRUE(server.IsSinglePlayerGame());
    }
    for (FoundFile const& file : ListFiles(DirCities, "*.*")) EXPECT_EQ(file.name, "Sample.pvx");
}

TEST_P(GuestTest, BuildingsBurnAndFallWhereTheyDoAtTheHosts) {
    constexpr Tile kOld{11, 11}, kNext{21, 11}, kBurning{31, 11};
    Connect();
    Welcome({*ComputeFileSignature(folder / "shipped/cities/Sample.pvx"), 5000, 250, "Sample.pvx"});
    EnterCity(server.Guest()->FindSessionCity().value());
    server.Guest()->RequestCityInfo();
    Tell(DemolitionEvent{kOld}.ToEvent());
    Tell(FireEvent{kBurning}.ToEvent());
    ASSERT_EQ(NextCode(), ThreadCode::CityReceived);
    EXPECT_EQ(CodeAt(kOld), 0);
    EXPECT_TRUE(CellAt(kBurning).flags & CellFlag::kBurning);
    CatchFire(kNext, -1);
    EXPECT_FALSE(CellAt(kNext).flags & CellFlag::kBurning) << "the host would have said so";

    constexpr int kHalfHour = 36'000;  // a building of four storeys takes half of it
    for (int step = 0; step < kHalfHour && CountFlames() > 0; ++step) UpdateFires();
    EXPECT_EQ(CountFlames(), 0);
    EXPECT_NE(CodeAt(kBurning), 0) << "only the host's fires bring it down";
    Tell(DemolitionEvent{kNext}.ToEvent());
    Settle(host);
    EXPECT_EQ(CodeAt(kNext), 0);
}

TEST_P(GuestTest, HisOwnRecordsComeBackAndCountOnce) {
    JoinInOwnCity();
    PostKillEvent(KillKind::kSelfDestruction, static_cast<int>(self), 0);
    ASSERT_TRUE(Until([&] { return host.Count(kKill) == 1; }));
    ServerEvent echo = *std::ranges::find(host.records, kKill, &ServerEvent::kind);
    echo.sender = hostId;
    host.Say(echo);
    Settle(host);
    EXPECT_EQ(PlayerDriver()->GetAuxValue(), -1);

    // The host's answer to his request keeps him as its origin.
    Tell(PackagePlaced{{20, 10}}.ToEvent());
    host.Say(ServerEvent{self, hostId, kPickupGranted, {self, 20, 10}});
    Settle(host);
    EXPECT_EQ(PlayerDriver()->GetPackageCount(), 1);
    EXPECT_EQ(host.Count(kKill), 1);
}

TEST_P(GuestTest, HeKeepsNinePlayersAndWithoutHisHostPlaysOnAlone) {
    for (bool const thrownOut : {false, true}) {
        JoinInOwnCity();
        for (int id = 10; id < 30; ++id) host.Say(PlayerNameMessage{id, "Many", TextEnd::kZero}.ToMessage());
        Settle(host);
        EXPECT_EQ(NetworkDriverFactory().Live().size(), 8u);
        IVehicle const* const car = PlayerVehicle();
        codes.clear();
        thrownOut ? Tell(PlayerNotice{kPlayerDropped, static_cast<int>(self)}.ToEvent()) : host.link.reset();
        ASSERT_TRUE(Until([&] { return server.IsSinglePlayerGame(); }));
        StepSharedWorld();
        Until([] { return true; });
        EXPECT_EQ(codes, std::vector{ThreadCode::ConnectionLost});
        EXPECT_EQ(server.FindVehicle(0), car);
        EXPECT_TRUE(NetworkDriverFactory().Live().empty());
    }
}

TEST_P(GuestTest, JoinAfterJoinLeavesNoCarBehind) {
    JoinInOwnCity();
    for (int game = 0; game < 100 && !HasFailure(); ++game) {
        server.EndNetworkSession();
        EXPECT_TRUE(NetworkDriverFactory().Live().empty());
        ASSERT_TRUE(
            Until([&] { return host.Count(Kind::kPeerLeft) + host.Count(Kind::kConnectionFailed) > 0; }));
        host.Forget();
        ASSERT_TRUE(GetParam() == Transport::kTcp ? server.JoinTcpGame("127.0.0.1")
                                                  : server.JoinSelectedSession(0));
        ASSERT_TRUE(Until([&] { return !host.heard.empty(); }));
        self = host.heard[0].peer;
        Welcome({{}, 0, 0, "Sample.pvx"});
        EXPECT_TRUE(Until([&] { return host.Count(kVehicleModel) > 0; }));
        EXPECT_EQ(server.LocalPlayerId(), static_cast<int>(self));
        EXPECT_EQ(NetworkDriverFactory().Live().size(), 1u);
    }
}

TEST_P(GuestTest, OfTwoWhoArriveAtOnceTheOneGivesWayOfWhomTheHostHearsLater) {
    constexpr int kOther = 7;
    for (bool const isFirst : {true, false}) {
        JoinInOwnCity();
        host.Say(PlayerNameMessage{kOther, "Ann", TextEnd::kZero}.ToMessage());
        StepSharedWorld();
        Vector3 const place = PlayerVehicle()->Position();
        int const own = static_cast<int>(self);
        for (int const id : {isFirst ? own : kOther, isFirst ? kOther : own})
            Tell(VehiclePositionEvent{.driverId = id, .position = place}.ToEvent());
        Settle(host);
        for (int step = 0; step < 3; ++step) StepSharedWorld();
        EXPECT_EQ(FixedDistance(PlayerVehicle()->Position(), place) < 60_fx, isFirst);
        server.EndNetworkSession();
    }
}

TEST_P(GuestTest, WhoHasLeftOrWasNeverThereWasntFirst) {
    constexpr int kOther = 7;
    for (bool const wasThere : {true, false}) {
        JoinInOwnCity();
        int const own = static_cast<int>(self);
        auto const introduce = [&] {
            host.Say(PlayerNameMessage{kOther, "Ann", TextEnd::kZero}.ToMessage());
        };
        if (wasThere) introduce();
        Tell(DrivingAt(kOther, {20, 10}));
        Tell(PlayerNotice{kPlayerDropped, kOther}.ToEvent());
        Settle(host);
        StepSharedWorld();
        Vector3 const place = PlayerVehicle()->Position();
        Tell(VehiclePositionEvent{.driverId = own, .position = place}.ToEvent());
        introduce();
        Tell(VehiclePositionEvent{.driverId = kOther, .position = place}.ToEvent());
        Settle(host);
        for (int step = 0; step < 3; ++step) StepSharedWorld();
        EXPECT_LT(FixedDistance(PlayerVehicle()->Position(), place), 60_fx) << wasThere;
        server.EndNetworkSession();
    }
}

TEST_P(GuestTest, HeAsksForNoMoreStrangersThanCanPlay) {
    JoinInOwnCity();
    ModeStack().push_back(GameMode::Driving);
    for (int id = 100; id < 1100; ++id) Tell(DriverStateEvent{.driverId = id}.ToEvent());
    Settle(host);
    StepSharedWorld();
    ModeStack().pop_back();
    server.SendChat("That's all");
    ASSERT_TRUE(Until([&] { return !host.Messages(MessageCode::kChat).empty(); }));
    EXPECT_LE(host.Messages(MessageCode::kPlayerInfoRequest).size(), 8u);
}

TEST_P(GuestTest, HeAsksOnceWhoAStrangerOnTheRoadIs) {
    JoinInOwnCity();
    ModeStack().push_back(GameMode::Driving);
    for (int const steering : {0, 100}) Tell(DriverStateEvent{.driverId = 7, .steering = steering}.ToEvent());
    Settle(host);
    for (int step = 0; step < 3; ++step) StepSharedWorld();
    ModeStack().pop_back();
    server.SendChat("That's all");
    ASSERT_TRUE(Until([&] { return !host.Messages(MessageCode::kChat).empty(); }));
    auto const requests = host.Messages(MessageCode::kPlayerInfoRequest);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(PlayerInfoRequest::From(requests[0])->playerId, 7);
}

TEST_P(GuestTest, HeSurvivesDamagedMessages) {
    JoinInOwnCity();
    Batter(host, hostId);
    EXPECT_EQ(server.Role(), NetworkRole::kGuest);
    EXPECT_EQ(server.FindVehicle(static_cast<int>(self)), PlayerVehicle());
}

}  // namespace
}  // namespace tarmavox
