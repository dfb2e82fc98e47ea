// The dealings of garage, car lot and factory.
#include <deque>

#include "game/career/car_file.h"
#include "game/career/car_service.h"
#include "game/career/career_file.h"
#include "game/career/player.h"
#include "game/display/modal_loop.h"
#include "game/events/game_modes.h"
#include "game/screens/factory/car_design.h"
#include "game/screens/garage/car_lot_window.h"
#include "game/screens/garage/price_button.h"
#include "game/screens/garage/services.h"
#include "game/screens/garage/shop_window.h"
#include "platform/keys.h"
#include "tests/screens/program.h"
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {
namespace {

namespace fs = std::filesystem;

// Ids of a weapon and its ammunition that the fixture adds to the catalogue.
constexpr UniqueId kGun{{8, 8, 8, 8, 8, 1}}, kRounds{{8, 8, 8, 8, 8, 2}};
constexpr int kYesKey = platform::kKeyEnter, kNoKey = platform::kKeyEscape;

// The engine in this row of the catalogue: row 1 costs $300, row 2 costs $900.
UniqueId Engine(int row) {
    return Catalogue().FindByIndex(kEngineItem, row);
}

// Gives each test empty car folders, a catalogue with a $500 gun and its $3 rounds, a simple car
// and $1000. Boxes that wait for the player run their own loop, so a test queues its keys in the
// answers before the call that opens one.
class GarageTest : public ProgramTest {
protected:
    GarageTest() {
        Catalogue().BuildCatalog();
        ItemRecord gun, rounds;
        gun.price = 500, gun.category = kWeaponItem, gun.kind = kAnyFrontMount, gun.relatedId = kRounds;
        rounds.price = 3, rounds.category = kAmmoItem;
        Catalogue().AddItem(kGun, gun);
        Catalogue().AddItem(kRounds, rounds);
        Above().weapons = &weapons_;
        for (fs::path const& folder : {Data() / "player", Data() / "games"}) fs::remove_all(folder);
        ModeStack() = {GameMode::CarFactory};
        // A compact with the middle engine at $300 and standard tires at $240.
        SetFrame(car, Catalogue().FindByIndex(kBodyItem, 0));
        AddItem(car, Engine(1));
        AddItem(car, Catalogue().FindByIndex(kTiresItem, 0));
        FillTank(car);
        car.name = car.plate = "MINE";
        Player().SetCash(1000);
        // Boxes get these keys, one after the other. Then the program ends.
        SetMessagePump([this] {
            // False ends the waiting loop as if the program were closed, so a test with too few
            // answers doesn't hang.
            if (answers.empty()) return false;
            WindowManager().Draw();  // a field takes letters once it has been seen
            int const key = answers.front();
            answers.pop_front();
            // Codes from 'A' (65) on are typed as characters, lower ones such as Enter (13) are
            // pressed as keys. Digits can therefore not be typed this way.
            key >= 'A' ? WindowManager().OnChar(static_cast<std::uint8_t>(key))
                       : WindowManager().OnKeyDown(key, 0);
            return true;
        });
    }
    ~GarageTest() override {
        // The pump holds a pointer to this fixture and the weapon host is one of its members, so
        // both must be unhooked before the fixture goes.
        SetMessagePump(nullptr);
        ModeStack().clear();
        Player().Reset();
        Above().weapons = before_;
    }

    // Puts a copy of the car up for sale under another plate and returns its file.
    fs::path Offer(std::string const& plate) {
        CCarConfig offer = car;
        offer.plate = plate;
        return WriteCarFile(offer).value();
    }
    // The same, but moved to the folder of the cars that come with the game.
    fs::path Ship(std::string const& plate) {
        fs::path const own = Offer(plate), shipped = Data() / "games/new cars" / own.filename();
        fs::create_directories(shipped.parent_path());
        fs::rename(own, shipped);
        return shipped;
    }
    static int Cash() { return Player().GetCash(); }

    CCarConfig car;
    std::deque<int> answers;

private:
    // A maximum of 100 rounds makes a quarter 25.
    struct : QuietWeaponHost {
        int GetAmmoMaximum(UniqueId const&) const override { return 100; }
    } weapons_;
    // Set before the constructor's body runs, so it still holds the host that the body replaces.
    IVehicleWeaponHost* before_ = Above().weapons;
};

// --- Parts and services ---

TEST_F(GarageTest, AnEngineIsTradedInLessItsRepairsAndOnlyAfterYes) {
    car.engine.damage = car.engine.maximum * 40 / 100;
    answers = {kNoKey};
    EXPECT_FALSE(BuyItem(car, Engine(2)));
    EXPECT_EQ(car.engine.id, Engine(1));
    EXPECT_EQ(Cash(), 1000);

    answers = {kYesKey};
    EXPECT_TRUE(BuyItem(car, Engine(2)));
    EXPECT_EQ(car.engine.id, Engine(2));
    // The old engine brings its $300 less $133 for repairs, which is 167; the new one costs 900.
    EXPECT_EQ(Cash(), 1000 + 167 - 900);
}

TEST_F(GarageTest, TheBatterysChargeAddsNothingToTheCarsPrice) {
    int const before = car.value;
    CCarConfig::Ammo& battery = car.AddAmmoEntry(kBatteryPackId);
    // Counted like other ammunition, 100 units at $10 would raise the value by 1000.
    battery.capacity = battery.count = 100;
    ItemRecord pack;
    pack.price = 10, pack.category = kAmmoItem;
    Catalogue().AddItem(kBatteryPackId, pack);
    car.UpdateValue();
    EXPECT_EQ(car.value, before);
}

TEST_F(GarageTest, WhatTheCarHasIsSoldToItAgainOnlyWhenItIsDestroyed) {
    UniqueId const armor = Catalogue().FindByIndex(kArmorItem, 50);
    ASSERT_TRUE(BuyItem(car, armor));
    EXPECT_FALSE(CanBuySelected(car, armor));
    EXPECT_FALSE(CanBuySelected(car, Engine(1)));
    // Every side of the armor has to be destroyed. What is destroyed can be replaced, but it
    // brings nothing and can't be sold.
    car.armor.damage.fill(car.armor.maximum);
    car.engine.damage = car.engine.maximum;
    EXPECT_TRUE(CanBuySelected(car, armor));
    EXPECT_TRUE(CanBuySelected(car, Engine(1)));
    EXPECT_EQ(GetTradeInValue(car, Engine(1)), 0);
    EXPECT_FALSE(CanSellCurrent(car, Engine(1)));
}

TEST_F(GarageTest, AWeaponTakesTheFirstFreeMountUntilNoneIsLeft) {
    Player().SetCash(5000);
    ASSERT_TRUE(BuyItem(car, kGun) && BuyItem(car, kGun));
    SellItem(car, kGun);
    ASSERT_TRUE(BuyItem(car, kGun) && BuyItem(car, kGun));
    EXPECT_FALSE(BuyItem(car, kGun));
    std::vector<int> mounts;
    for (auto const& weapon : car.weapons) mounts.push_back(weapon.mount);
    // The first two guns took mounts 0 and 1. The sale freed 0, which the next one got before 2,
    // and the fifth purchase found no mount.
    EXPECT_EQ(mounts, (std::vector{1, 0, 2}));
    // Four guns bought and one sold at its full price: 5000 - 2000 + 500.
    EXPECT_EQ(Cash(), 3500);
}

TEST_F(GarageTest, GasCostsWhatThePumpShows) {
    // Free is what the tank lacks. Filling up leaves nothing free at any level, while one turn of
    // the pump adds 50 at most, for $10. A full tank costs nothing.
    struct {
        void (*serve)(CCarConfig&);
        int free, charged, stillFree;
    } const cases[] = {{FillUp, 73, 15, 0},
                       {FillUp, 7, 1, 0},
                       {PumpGas, 100, 10, 50},
                       {PumpGas, 49, 8, 0},
                       {PumpGas, 0, 0, 0}};
    for (auto const& c : cases) {
        Player().SetCash(100);
        car.gas = car.tankSize - c.free;
        c.serve(car);
        EXPECT_EQ(100 - Cash(), c.charged) << c.free;
        EXPECT_EQ(car.tankSize - car.gas, c.stillFree) << c.free;
    }
}

TEST_F(GarageTest, AmmunitionIsTradedByQuartersOrWhatIsLeftOfOne) {
    // Ten rounds are missing, less than a quarter, so 10 * 3 = $30 is paid. A sale takes 25 rounds
    // for $75, or the last 10 for $30.
    CCarConfig::Ammo ammo{kRounds, 100, 90};
    BuyAmmoStep(ammo);
    EXPECT_EQ(ammo.count, 100);
    EXPECT_EQ(Cash(), 970);
    SellAmmoStep(ammo);
    EXPECT_EQ(ammo.count, 75);
    ammo.count = 10;
    SellAmmoStep(ammo);
    EXPECT_EQ(Cash(), 970 + 75 + 30);
}

TEST_F(GarageTest, NoServiceIsDoneUnlessTheMoneyReaches) {
    car.engine.damage = car.engine.maximum * 40 / 100;  // $133
    car.tires.damage = car.tires.maximum;               // $266, more than new ones
    CCarConfig::Ammo const& ammo = car.AddAmmoEntry(kRounds);
    // One dollar short of the tires. Nothing is done in part: no round is filled in and the cash
    // stays whole.
    Player().SetCash(265);
    EXPECT_FALSE(BuyFullService(car));
    EXPECT_FALSE(RepairChecked(car, RepairChoice().set(kTiresRow)));
    BuyRefill(car, ammo);
    EXPECT_EQ(ammo.count, 0);
    EXPECT_EQ(Cash(), 265);

    // The armor is undamaged and adds nothing, so 265 - 133 = 132 remains. The tires were not
    // chosen and stay as they are.
    EXPECT_TRUE(RepairChecked(car, RepairChoice().set(kEngineRow).set(kArmorRow)));
    EXPECT_EQ(Cash(), 132);
    EXPECT_EQ(car.engine.damage, 0);
    EXPECT_EQ(car.tires.damage, car.tires.maximum);
}

TEST_F(GarageTest, AnEmptyShopSellsNothing) {
    car.frame.id = {};  // no engine fits
    auto& shop = Open<BuySellWindow>(owner, car, PartSlot::kEngine, UniqueId());
    for (int const button : {31, 32})
        EXPECT_FALSE(static_cast<ButtonWindow*>(shop.FindChild(button))->IsEnabled());
}

TEST_F(GarageTest, ThePriceOnAButtonCannotBePressed) {
    SaveStrip(Data() / "bmp/fsButn.bmp", 3, 174, 28);
    Open<FormattedTextButtonWindow>(Point{0, 0}, 9, "fsButn.bmp");
    // Column 102 is the last that can be pressed. A press that begins on the button but is
    // released over the price doesn't count either.
    Click({103, 10});
    WindowManager().OnMouseDown({50, 10}, MouseButton::Left);
    WindowManager().OnMouseUp({120, 10}, MouseButton::Left);
    EXPECT_TRUE(program.heard.Take().empty());
    Click({102, 10});
    EXPECT_EQ(program.heard.Take().size(), 1u);
}

// --- The lot ---

TEST_F(GarageTest, TheLotLeavesOutFilesThatHoldNoCar) {
    // One good car stands among three bad files: one cut short, one that holds a career under a
    // car's name, and one whose frame is a gun.
    Offer("GOOD");
    fs::path const cut = Offer("CUT");
    fs::resize_file(cut, fs::file_size(cut) - 20);
    ASSERT_TRUE(WriteCareerFile({}, GetSavePath(DirNewCars, "CAREER.car")));
    // Copied before the frame is spoilt, because the lot shows the player's own car in row 0.
    CCarConfig const mine = car;
    car.frame.id = kGun;
    Offer("NOFRAME");
    CarLot const lot(mine);
    ASSERT_EQ(lot.Rows().size(), 2u);
    EXPECT_EQ(lot.Rows()[1].car.plate, "GOOD");
}

TEST_F(GarageTest, ARowIsItsCarThoughAllHaveOnePlate) {
    for (char const* const name : {"in the garage", "second", "third"}) {
        car.name = name;
        Player().Channel().AddCar(car);
    }
    car.name = "mended";
    // The lot works the value out anew, so the stale 1 shows as 740.
    car.value = 1;  // as it was before its repairs
    Offer("NEW");
    CarLot lot(car);
    EXPECT_EQ(lot.Rows()[0].car.value, 740);
    // The rows are the mended car, which replaces the one in the garage, then second, third and
    // the offer. Without row 1 the offer moves up to row 2 and is bought there; it stays on the
    // lot for sale.
    EXPECT_TRUE(lot.DeleteCar(1));
    ASSERT_TRUE(lot.BuyCar(2, "BOUGHT"));
    EXPECT_EQ(Cash(), 1000);
    EXPECT_TRUE(lot.Rows().back().IsForSale());
    lot.CommitOwnedCars(2);

    std::vector<std::string> names;
    for (CCarConfig const& owned : Player().Channel().Cars()) names.push_back(owned.name);
    EXPECT_EQ(names, (std::vector<std::string>{"BOUGHT", "mended", "third"}));
    EXPECT_EQ(Player().Channel().SelectedCarIndex(), 2);
}

TEST_F(GarageTest, OnlyTheFileThatACarCameFromIsDeletedAndNeverAShippedOne) {
    // The file A.car holds the plate OTHER, so deleting by plate would hit the wrong file. The
    // shipped car has the player's plate, yet it neither clashes nor can be deleted.
    fs::path const shipped = Ship("MINE"), other = Offer("OTHER"), renamed = GetSavePath(DirNewCars, "A.car");
    fs::copy_file(other, renamed);
    CarLot lot(car);  // the player's own, A, MINE, OTHER
    EXPECT_FALSE(lot.HasPlateClash(2));
    EXPECT_FALSE(lot.DeleteCar(2));
    EXPECT_TRUE(lot.DeleteCar(1));
    EXPECT_TRUE(fs::exists(shipped) && fs::exists(other));
    EXPECT_FALSE(fs::exists(renamed));
}

TEST_F(GarageTest, ACarForSaleWithThePlayersPlateGetsAFreeOneOrStaysAsItWas) {
    fs::path const clashing = Offer("MINE");
    Offer("b");
    // The program ends while the new plate is still being typed, so the old file must stay and no
    // new one may appear.
    answers = {'X'};  // and the program ends
    Open<CarLotWindow>(owner, car).Close();
    EXPECT_TRUE(fs::exists(clashing));
    EXPECT_FALSE(HasCarFile("X"));

    // B is refused because b is taken, whatever the case, and C with a backslash because it can't
    // name a file. The plain C is accepted and becomes the car's name as well.
    answers = {kYesKey, 'B', kYesKey, 'C', '\\', kYesKey, 'C', kYesKey};
    Open<CarLotWindow>(owner, car).Close();
    EXPECT_TRUE(answers.empty());
    EXPECT_FALSE(fs::exists(clashing));
    EXPECT_EQ(ReadCarFile(GetPath(DirNewCars, "C.car")).value().name, "C");
    EXPECT_EQ(ListFiles(DirNewCars, "*.car").size(), 2u);
}

// --- The factory ---

TEST_F(GarageTest, ACarCountsAsSavedOnlyWhenItsFileWasWritten) {
    fs::path const shipped = Ship("SHIPPED");
    auto const original = platform::ReadFile(shipped);
    CarDesign design;
    ASSERT_TRUE(design.Load(shipped));
    design.BuySelectedItem(kGun);
    // A refused question leaves the design unsaved and still marked as changed. After two times
    // yes the car with its gun is in a file of its own, and the shipped one keeps every byte.
    answers = {kNoKey};
    EXPECT_FALSE(design.Save());
    EXPECT_TRUE(design.IsChanged());

    answers = {kYesKey, kYesKey};
    EXPECT_TRUE(design.Save());
    EXPECT_FALSE(design.IsChanged());
    EXPECT_EQ(ReadCarFile(design.File()).value().weapons.size(), 1u);
    EXPECT_EQ(platform::ReadFile(shipped), original);
}

TEST_F(GarageTest, LoadingRefusesADamagedFileAndReplacesAPlateThatIsAPath) {
    CarDesign design;
    std::string const plate = design.Car().plate;
    fs::path const file = Offer("ODD");
    // A load that fails must leave the design as it was, with its old plate and no file.
    fs::resize_file(file, 100);
    EXPECT_FALSE(design.Load(file));
    EXPECT_EQ(design.Car().plate, plate);
    EXPECT_TRUE(design.File().empty());

    for (char const* const bad : {"../../x", "c:x", "..", "a\\b"}) {
        car.plate = bad;
        EXPECT_FALSE(WriteCarFile(car)) << bad;
        // Saving refuses these plates, since the plate becomes the file name. The record is
        // therefore written directly, to show that loading gives such a car a new plate of seven
        // characters that can name a file.
        KiffWriter out({"TMSC"_tag, "TCAR"_tag, 100});
        WriteCarRecord(car, out);
        ASSERT_TRUE(out.Save(file) && design.Load(file));
        EXPECT_EQ(design.Car().plate.size(), 7u);
        EXPECT_TRUE(CanPlateNameFile(design.Car().plate)) << bad;
    }
}

TEST_F(GarageTest, SkinsComeInTurnAndANewCarHasNone) {
    fs::create_directories(GetSavePath(DirSkins, "compact"));
    for (char const* const skin : {"compact/a.bmp", "compact/b.bmp"})
        SaveStrip(GetSavePath(DirSkins, skin), 1, 8, 8);
    CarDesign design;
    // After the last skin comes the bare car, then the first skin again.
    for (char const* const skin : {"a.bmp", "b.bmp", "", "a.bmp"}) {
        design.NextSkin();
        EXPECT_EQ(design.Car().skin, skin);
    }
    EXPECT_TRUE(design.IsChanged());
    design.ResetCar(1);
    EXPECT_EQ(design.Car().skin, "");
    EXPECT_EQ(design.Frame(), 1);
}

}  // namespace
}  // namespace tarmavox
