// The weapon libraries: how they are found and skipped, what they show of themselves, and how they take a
// host that is not as they expect. How they shoot is tested in tests/weapon_scenes.
#include <cstdio>
#include <sstream>

#include "game/base/language.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "platform/library.h"
#include "tests/base/temporary_folder.h"
#include "tests/weapons/range.h"

namespace tarmavox {
namespace {

platform::Path const kReal = REAL_LIBRARIES, kUseless = USELESS_LIBRARIES;
using Names = std::vector<std::string>;

Names Libraries() {
    Names names;
    for (platform::FolderEntry const& entry : platform::ListFolder(kReal, "*.so"))
        names.push_back(entry.name);
    return names;
}

Names LoadedNames() {
    Names names;
    for (IWeaponSystem* const system : LoadedWeaponSystems()) names.emplace_back(system->GetTypeName());
    return names;
}

// Runs the command in a shell and gives its output line by line. The pipe is read to its end
// before pclose, since a command blocked on a full pipe would never exit. An exit code other than
// 0 fails the test. Empty output gives an empty list, and a final line break adds no empty line.
Names LinesOf(std::string const& command) {
    std::string output;
    std::FILE* const pipe = popen(command.c_str(), "r");
    // c is an int so that EOF stays distinct from the byte 0xFF.
    for (int c; (c = std::fgetc(pipe)) != EOF;) output += static_cast<char>(c);
    EXPECT_EQ(pclose(pipe), 0) << command;
    Names lines;
    std::istringstream in(output);
    for (std::string line; std::getline(in, line);) lines.push_back(line);
    return lines;
}

using LoaderTest = Range;

// Zed.SO is a working library, so its odd extension must be accepted. Glissel_D.So is a copy of a
// working one too and must be passed over for its name alone, and glissel.so.old for its ending.
// The text and the three useless libraries must not stop the others from loading.
TEST_F(LoaderTest, LibrariesLoadByTheirNamesAndUselessOnesAreSkipped) {
    TemporaryFolder const folder;
    folder.Make("a_text.so", "This is no library.");
    for (char const* const name : {"answers_null.so", "needs_what_is_missing.so", "lacks_the_export.so"})
        copy_file(kUseless / name, folder / name);
    copy_file(kReal / "guns.so", folder / "Zed.SO");
    copy_file(kReal / "missile.so", folder / "missile.so");
    copy_file(kReal / "glissel.so", folder / "Glissel_D.So");
    copy_file(kReal / "glissel.so", folder / "glissel.so.old");
    LoadWeaponPlugins(folder / "");
    // In byte order Zed would come before missile, as 'Z' is 0x5A and 'm' 0x6D. The expected order
    // is the one that ignores case. The assertion also guards the index 1 used below.
    ASSERT_EQ(LoadedNames(), (Names{"Missile Launcher", "Machine Gun"}));
    EXPECT_STREQ(LoadedWeaponSystems()[1]->GetName(), "Machine Gun") << "whatever its file is called";
    // The picture is looked for beside the library it belongs to. None is put there, so this
    // checks the path and not the file.
    EXPECT_EQ(LoadedWeaponSystems()[1]->GetIconPath(), folder / "gunico.bmp");
}

// A folder that doesn't exist counts as one without libraries. The battery in the first slot must
// therefore come from the game itself.
TEST_F(LoaderTest, WithoutAnyLibraryCarsHaveTheirBattery) {
    LoadWeaponPlugins(kUseless / "no such folder");
    EXPECT_EQ(LoadedNames(), Names{});
    Ammo().CreateAmmoSlots(*player);
    ASSERT_FALSE(player->ammoSlots.empty());
    EXPECT_EQ(player->ammoSlots[0].ammoTypeId, kBatteryPackId);
    EXPECT_EQ(player->ammoSlots[0].maximum, 100);
}

// Follows one chain for each weapon: its type id leads to its item, the item's relatedId to its
// ammunition. The oil item costs 300, its ammunition 2 a unit, and a car takes at most 50.
// KindOfItem must reach the same ammunition from the fixed PackItem.
TEST_F(LoaderTest, WeaponsAndTheirAmmunitionEnterTheCatalogue) {
    LoadWeaponPlugins(kReal);
    struct {
        std::string name;
        int price, mount, ammoPrice, maximum;
        PackItem packs;  // scenarios name them without asking the libraries
    } const cases[] = {{"Oil Slick", 300, kRearMount, 2, 50, PackItem::kOil},
                       {"Machine Gun", 4000, kAnyFrontMount, 1, 200, PackItem::kMachineGunAmmo},
                       {"Missile Launcher", 6000, kMissileMount, 300, 16, PackItem::kMissiles}};
    for (auto const& c : cases) {
        SCOPED_TRACE(c.name);
        auto const system = std::ranges::find(LoadedWeaponSystems(), c.name, &IWeaponSystem::GetTypeName);
        ASSERT_NE(system, LoadedWeaponSystems().end());
        ItemRecord const& item = *Catalogue().FindItem(*(*system)->GetWeaponTypeId());
        EXPECT_EQ(item.category, kWeaponItem);
        EXPECT_EQ(item.price, c.price);
        EXPECT_EQ(item.kind, c.mount);
        // Asserted, since the next line follows the id to an item and reads its price without a
        // check.
        ASSERT_EQ(item.relatedId, *(*system)->GetAmmoTypeId());
        EXPECT_EQ(Catalogue().FindItem(item.relatedId)->price, c.ammoPrice);
        EXPECT_EQ(Ammo().GetAmmoMaximum(item.relatedId), c.maximum);
        EXPECT_EQ(KindOfItem(c.packs), item.relatedId);
    }
}

// nm -D lists the dynamic symbols of the file, so nothing has to be loaded and no Range is needed.
// -C restores the C++ names, in which a namespace of the game can be found as plain text. Symbols
// of the system's libraries may be needed.
TEST(LibraryTest, EachExportsItsFactoryAloneAndNeedsNothingOfTheGame) {
    for (std::string const& name : Libraries()) {
        std::string const file = " '" + (kReal / name).string() + "'";
        EXPECT_EQ(LinesOf("nm -D --defined-only -j" + file), Names{"WeaponFactory"}) << name;
        for (std::string const& needed : LinesOf("nm -DC --undefined-only -j" + file)) {
            EXPECT_EQ(needed.find("tarmavox"), std::string::npos) << name << " needs " << needed;
            EXPECT_EQ(needed.find("platform"), std::string::npos) << name << " needs " << needed;
        }
    }
}

// The real host with three answers replaced. The tests change the fields between calls, and as
// they stand at first the libraries accept this host.
struct OddHost : CWeaponTarmavoxInterface {
    double GetInterfaceVersion() override { return version; }
    int GetLanguageStringId(int id) override { return LocalizeStringId(id, language); }
    ITarmavoxObjectInterface* CreateObject(int) override {
        // The qualified name calls the base class directly; a plain call would come back here
        // without end. The id the weapon asks for is ignored.
        return isFull ? nullptr : CWeaponTarmavoxInterface::CreateObject(kNoModel);
    }

    static constexpr int kNoModel = 9999;  // and so of no size
    double version = kWeaponInterfaceVersion;
    int language = 1;
    bool isFull = false;
};

// Gets weapons straight from their libraries, past the loader, so that they can be given a host of
// the test's own. Weapon lets go of its object through Destroy rather than delete, which leaves
// freeing it to the library that made it.
class OddHostTest : public Range {
protected:
    using Weapon = std::unique_ptr<IWeaponSystem, decltype([](IWeaponSystem* system) { system->Destroy(); })>;

    // Gives an empty Weapon when the factory refuses the host. An empty one calls no Destroy.
    Weapon Make(std::string const& name) {
        libraries.push_back(platform::Library::Open(kReal / name).value());
        return Weapon(libraries.back().Find<WeaponFactoryFunction>("WeaponFactory")(&odd));
    }

    OddHost odd;
    // Keeps the code of the weapons loaded. Weapons are locals of the test bodies, so they are
    // gone before the fixture closes these.
    std::vector<platform::Library> libraries;
};

TEST_F(OddHostTest, AHostOfAnotherVersionIsRefused) {
    for (double const version : {1.0, 1.2}) {
        odd.version = version;
        for (std::string const& name : Libraries()) EXPECT_FALSE(Make(name)) << name;
    }
}

TEST_F(OddHostTest, AWeaponSpeaksTheGamesLanguagesAndMarksItsEnglishInOthers) {
    // The bytes are of a single-byte code page, where D6 is Ö; the escape ends at the l, which is
    // no hex digit. Language 44 gets the English text with its mark, language 1 the same text
    // without it.
    for (auto const& [language, name] :
         {std::pair{4, "\xD6lspur"}, {44, "Oil Slick (!)"}, {1, "Oil Slick"}}) {
        odd.language = language;
        EXPECT_STREQ(Make("glissel.so")->GetName(), name);
    }
}

// Each weapon fires into a full world first and then, still the same object, into one with room.
// What Fire returns goes into the next call, so 50 stays 50 while no object can be made and falls
// once one can. The 21 updates of 0.0501 add up to 1.0521.
TEST_F(OddHostTest, ObjectsOfNoSizeAreFiredLikeOthersAndAFullWorldCostsNoAmmunition) {
    for (char const* const name : {"glissel.so", "missile.so"}) {
        Weapon const weapon = Make(name);
        WeaponContextPtr const context(weapon->CreateContext());
        weapon->SetMountCount(1);
        context->SetDirection(1, 0, 0);
        for (bool const isFull : {true, false}) {
            odd.isFull = isFull;
            int left = 50;
            for (int step = 0; step < 21; ++step) {
                context->SetPosition(-4000 + step, 500, 4000);
                left = weapon->Fire(context.get(), 0, left);
                weapon->Update(0.0501);
            }
            EXPECT_EQ(left == 50, isFull) << name;
        }
        weapon->Reset();
    }
}

// Every hit goes to all players.
TEST_F(OddHostTest, HoweverMuchOilACarStandsOnItIsHitOnceAStep) {
    constexpr int kSlicks = 50, kNobodyHere = 9;
    Weapon const weapon = Make("glissel.so");
    WeaponContextPtr const context(weapon->CreateContext());
    weapon->SetMountCount(1);
    RealVector const place = ToReal(player->Position());
    context->SetPosition(place.x, place.y, place.z);
    for (int i = 0; i < kSlicks; ++i) weapon->Fire(context.get(), kNobodyHere, 1);
    for (int step = 1; step <= 3; ++step) {
        weapon->Update(0.0501);
        auto const hits = server.Of(EventKind::kVehicleHit);
        // The events are not cleared between steps, so the count equals the step. Fifty slicks
        // that each reported a hit would give 50 at once; here one hit carries the amount of them
        // all.
        ASSERT_EQ(std::ssize(hits), step);
        EXPECT_EQ(VehicleHit::From(hits.back()).damage.amount, kSlicks);
    }
    weapon->Reset();
}

TEST_F(OddHostTest, WhoeverLaysCanAfterCanOfOilStillLaunchesMissiles) {
    Weapon const oil = Make("glissel.so"), missiles = Make("missile.so");
    WeaponContextPtr const nozzle(oil->CreateContext()), launcher(missiles->CreateContext());
    for (auto const& [weapon, context] : {std::pair{&oil, &nozzle}, {&missiles, &launcher}}) {
        (*weapon)->SetMountCount(1);
        (*context)->SetPosition(-4000, 500, 4000);
        (*context)->SetDirection(1, 0, 0);
    }
    // Far more cans than the world is to hold at once. An oil weapon that kept them all would
    // leave no room for the missile at the end.
    for (int units = 0; units < 1000; ++units) {
        // Nothing left of one unit means that the can was really laid.
        ASSERT_EQ(oil->Fire(nozzle.get(), 0, 1), 0) << units;
        for (ServerEvent const& removed : server.Of(EventKind::kObjectRemoved))
            WorldObjects().Find(static_cast<int>(removed.data[0]))->Destroy();
        // Without this the next round would look up objects that are already destroyed.
        server.events.clear();
    }
    EXPECT_EQ(missiles->Fire(launcher.get(), 0, 1), 0);
    missiles->Reset();
    oil->Reset();
}

}  // namespace
}  // namespace tarmavox
