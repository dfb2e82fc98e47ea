// The world as weapons know it: contact tests, objects and their events.
#include <limits>
#include <list>

#include "game/weapons/objects/weapon_events.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"
#include "tests/weapons/range.h"

namespace tarmavox {
namespace {

constexpr auto kCar = EventKind::kVehicleHit, kThing = EventKind::kDynamicObjectDamaged,
               kGround = EventKind::kStaticObjectDamaged;
using Kinds = std::vector<EventKind>;

// Puts a probe at chosen places and lists what the host says it meets, as kinds in the order of
// the records. HitTest serves what flies and BlastTest what lies in wait, and both read position,
// owner, age and blast radius from the probe, so a test sets these first.
class ContactTest : public Range {
protected:
    // The cells point into the list of things, so each thing must be unlinked before the list is
    // destroyed.
    ~ContactTest() override {
        for (CellItem& thing : things) UnlinkObjectFromCell(WorldToTile(thing.position), thing);
    }

    static RealVector Over(Tile tile, double height) {
        auto const [x, z] = TileCentre(tile);
        return ToReal({x, GetTerrainHeight(x, z), z}) + kUpward * height;
    }
    // Sets the position before linking, because the cell is chosen from it, and the destructor
    // computes the same cell again to unlink the thing. The owner -1 stands for no driver.
    void PutThing(RealVector const& at, std::uint16_t flags) {
        CellItem& thing = things.emplace_back();
        thing.flags = flags;
        thing.owner = -1;
        thing.radius = 10_fx;
        thing.position = ToFixed(at);
        LinkObjectToCell(WorldToTile(thing.position), thing);
    }
    // Only the first count records belong to the latest test.
    Kinds KindsOf(int count) const {
        Kinds kinds;
        for (HitRecord const& hit : std::span(hits, count)) kinds.push_back(static_cast<EventKind>(hit.kind));
        return kinds;
    }
    Kinds Hit(RealVector const& at) {
        SetPositionOf(probe, at);
        return KindsOf(host.HitTest(&probe, &hits));
    }
    Kinds Blast(RealVector const& at) {
        SetPositionOf(probe, at);
        return KindsOf(host.BlastTest(&probe, &hits));
    }

    PlainObject probe;
    HitRecord* hits = nullptr;
    // A list keeps its elements in place as it grows; in a vector the cells' links would be left
    // dangling.
    std::list<CellItem> things;
};

TEST_F(ContactTest, AnObjectSparesItsOwnerForASecondAndWrecksForEver) {
    probe.SetOwner(IdOf(player));
    probe.SetAge(0.5);
    EXPECT_EQ(Hit(Over({44, 40}, 5)), Kinds{});
    // The half second of grace is for the owner alone; the rival's car is hit at the same age.
    EXPECT_EQ(Hit(Over({42, 40}, 5)), Kinds{kCar});
    // The grace ends at exactly one second, not after it.
    probe.SetAge(1);
    ASSERT_EQ(Hit(Over({44, 40}, 5)), Kinds{kCar});
    EXPECT_EQ(hits[0].targetDriver, IdOf(player));
    // For a car the offset is a direction; for a building it is the place of the probe, as a later
    // test checks.
    EXPECT_EQ(RealVector::Of(hits[0].offset), kUpward);
    player->life = Life::kDead;
    EXPECT_EQ(Hit(Over({44, 40}, 5)), Kinds{});
}

TEST_F(ContactTest, WhatWasTouchedComesFirstAndTheBlastReachesTheOthers) {
    Put(*rival, {45, 40});
    PutThing(Over({44, 40}, 80), MoverFlag::kTrain);
    probe.SetOwner(-1);
    probe.SetBlastRadius(100);
    // The thing is 5 away and within its radius of 10, so it is touched and comes first. The cars
    // are further off and are there only because the blast reaches them. From 65 the thing is 15
    // away, nothing is touched, and the blast doesn't start.
    EXPECT_EQ(Hit(Over({44, 40}, 75)), (Kinds{kThing, kCar, kCar}));
    EXPECT_EQ(Hit(Over({44, 40}, 65)), Kinds{}) << "without a touch there is no blast";
    EXPECT_EQ(Blast(Over({44, 40}, 75)), Kinds{}) << "a train doesn't slide on oil";
}

TEST_F(ContactTest, BystandersShieldNeitherCarsNorBuildings) {
    Put(*rival, kHouse + Tile{-1, -1});
    // There are more things than free records. The car and the building must keep theirs, which
    // leaves six of the eight for things.
    for (int i = 0; i < 12; ++i) PutThing(Over(kHouse, 100 + i), 0);
    PutThing(Over(kHouse, 6), MoverFlag::kAmmoPack);
    probe.SetBlastRadius(100);
    ASSERT_EQ(Hit(Over(kHouse, 5)), (Kinds{kCar, kGround, kThing, kThing, kThing, kThing, kThing, kThing}));
    EXPECT_EQ(RealVector::Of(hits[1].offset), Over(kHouse, 5));

    hits[0].points = hits[1].points = 300;
    // The two records come from one impact, but each report acts on its own target: the car's
    // leaves the building standing, although the points are enough to fell it.
    host.ReportHit(&hits[0]);
    EXPECT_EQ(City().BuildMap[kHouse.x][kHouse.y], 112);
    EXPECT_EQ(server.Of(EventKind::kVehicleHit).size(), 1u);
    host.ReportHit(&hits[1]);
    EXPECT_EQ(City().BuildMap[kHouse.x][kHouse.y], 0);
}

TEST_F(ContactTest, WhatLiesStillIsSetOffByCarsAndLooseThingsButNotByTheGround) {
    probe.SetOwner(-1);
    EXPECT_EQ(Blast(Over({60, 40}, -5)), Kinds{});
    EXPECT_EQ(Blast(Over({42, 40}, 2)), Kinds{kCar});
    // This thing stays in the cell for the last check too, which finds one thing and not two:
    // kBlastable counts only without kUntouchable.
    PutThing(Over({60, 40}, 0), MoverFlag::kBlastable | MoverFlag::kUntouchable);
    EXPECT_EQ(Blast(Over({60, 40}, 2)), Kinds{});
    PutThing(Over({60, 40}, 0), MoverFlag::kBlastable);
    EXPECT_EQ(Blast(Over({60, 40}, 2)), Kinds{kThing});
}

TEST_F(ContactTest, NumbersThatAreNoneOrTooLargeDoNoHarm) {
    constexpr double kInfinity = std::numeric_limits<double>::infinity();
    ITarmavoxObjectInterface& object = *host.CreateObject(174);
    // -40000 is an ordinary double but beyond the 32767 that a position may reach. NaN would fail
    // the comparisons below as well, since it is neither smaller than nor near anything.
    for (double const wild : {std::nan(""), kInfinity, -kInfinity, 1e300, -40000.}) {
        object.SetPosition(wild, wild, wild);
        object.SetDirection(wild, wild, wild);
        object.SetRadius(wild);
        object.SetBlastRadius(wild);
        object.FollowGround();
        object.SendState();
        EXPECT_LE(std::abs(PositionOf(object).y), 32767);
        EXPECT_LE(host.HitTest(&object, &hits), kMostHits);
        EXPECT_TRUE(std::isfinite(host.GetGroundHeight(wild, wild, wild)));
        double sine, cosine;
        host.SinCosDegrees(wild, &sine, &cosine);
        EXPECT_NEAR(sine * sine + cosine * cosine, 1, 0.01);
        host.ShowFlash(wild, wild, wild, wild, wild, wild);
    }
}

using WorldObjectsTest = Range;

TEST_F(WorldObjectsTest, TheWorldIsARing) {
    ITarmavoxObjectInterface& object = *host.CreateObject(174);
    // The ring is 16384 feet round: 4096.5 - 16384 = -12287.5 and -4097 + 16384 = 12287. The edges
    // 4096 and -4096 themselves stay as they are.
    object.SetPosition(4096.5, 10, -4097);
    EXPECT_EQ(PositionOf(object), (RealVector{-12287.5, 10, 12287}));
    object.SetPosition(4096, 10, -4096);
    EXPECT_EQ(PositionOf(object), (RealVector{4096, 10, -4096}));
    double const radius = RadiusOf(object);
    // A negative radius is ignored, and the old one stays.
    object.SetRadius(-2);
    EXPECT_EQ(RadiusOf(object), radius);
    object.Destroy();
    EXPECT_EQ(WorldObjects().Count(), 0);
}

TEST_F(WorldObjectsTest, ADriverHasFiveHundredObjectsAtOnceAndNoMore) {
    constexpr int kNoModel = 9999;
    ITarmavoxObjectInterface* last = nullptr;
    for (int i = 0; i < 500; ++i) ASSERT_TRUE(last = host.CreateObject(kNoModel));
    EXPECT_EQ(host.CreateObject(kNoModel), nullptr);
    // The other 499 objects keep their numbers all the while, so the search for a free one has to
    // step over them.
    for (int i = 0; i < 10'000; ++i) {  // round all the numbers that his objects may have
        last->Destroy();
        ASSERT_TRUE(last = host.CreateObject(kNoModel));
    }
}

TEST_F(WorldObjectsTest, OnlyItsMakersEventsAreAboutAnObject) {
    // Sends an event through its posted form and back with the given origin. From gives nothing if
    // that driver may not speak of the object.
    auto const by = [](std::uint32_t origin, auto const& what) {
        ServerEvent event = what.ToEvent();
        event.origin = origin;
        return std::decay_t<decltype(what)>::From(event).has_value();
    };
    // Driver 7 has the numbers from 7 * 10000 to 79'999, so the neighbours on both sides belong to
    // others.
    for (auto const& [id, counts] :
         {std::pair{69'999, false}, {70'000, true}, {79'999, true}, {80'000, false}, {-1, false}}) {
        EXPECT_EQ(by(7, ObjectCreatedEvent{id, 174}), counts) << id;
        EXPECT_EQ(by(7, ObjectStateEvent{id, {}, {}}), counts) << id;
        EXPECT_EQ(by(7, ObjectRemovedEvent{id}), counts) << id;
    }
    EXPECT_FALSE(by(7, ObjectCreatedEvent{70'000, 285})) << "no weapon leaves a car";
    EXPECT_TRUE(by(7, DemolitionEvent{{127, 0}}));
    EXPECT_FALSE(by(7, DemolitionEvent{{128, 0}}));
}

TEST_F(WorldObjectsTest, ACopyFollowsItsEventsButWhatAWeaponHoldsStays) {
    Vector3 const place = player->Position();
    CTarmavoxObjectInterface& own = *WorldObjects().Create(472, 3);
    int const ownId = own.Id();
    WorldObjects().RegisterWorldObject({70'000, 472});
    WorldObjects().RegisterWorldObject({70'001, 406});
    // The own object ignores the state because a weapon here steers it, and 70'002 was never
    // registered, so no object appears for it.
    for (int const id : {ownId, 70'000, 70'001, 70'002})
        WorldObjects().Follow({id, place, {1_fx, 0_fx, 0_fx}});
    host.ShowFlash(place.x.ToDouble(), place.y.ToDouble(), place.z.ToDouble(), 1, 0, 0);
    WorldObjects().Step();
    EXPECT_EQ(own.Position(), Vector3());
    EXPECT_EQ(WorldObjects().CountAt(player->GetTile()), 1) << "bullets and tracers are no hazard";
    // The own object and the two copies; the flash isn't counted.
    EXPECT_EQ(WorldObjects().Count(), 3);

    for (int const id : {ownId, 70'000, 70'001}) WorldObjects().Follow(ObjectRemovedEvent{id});
    ASSERT_EQ(WorldObjects().Count(), 1);
    // Only whoever holds the object can end it. The removal event that follows finds nothing and
    // must do no harm.
    host.DestroyObject(&own);
    WorldObjects().Follow(ObjectRemovedEvent{ownId});
    EXPECT_EQ(WorldObjects().Count(), 0);
}

TEST_F(WorldObjectsTest, AnItemWithoutTextsGetsSomeAndKeepsItsFirstEntry) {
    UniqueId const id{{1, 2, 3, 4, 5, 6}}, none;
    ItemDesc const bare{.price = 7}, other{.name = "Other"};
    EXPECT_EQ(host.RegisterItem(&id, &bare, &none), 1);
    // The 0 says that the identity was taken, and the name \"Other\" must not fill the gap that
    // the first entry left.
    EXPECT_EQ(host.RegisterItem(&id, &other, &none), 0);
    EXPECT_EQ(Catalogue().FindItem(id)->name, "*unnamed item*");
    EXPECT_EQ(Catalogue().FindItem(id)->description, "*no description*");
}

}  // namespace
}  // namespace tarmavox
