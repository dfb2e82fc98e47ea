/*
 * Mounts, selects, fires and removes weapons on a real car, with a host that offers two simple
 * weapons. The fixture is itself that host: it enters both weapons in the catalogue, gives the car
 * an ammunition slot for each, and hands out the weapon systems when asked. The car finds weapon,
 * catalogue item and ammunition through their ids, so these have to agree. At the end each weapon
 * context must have been destroyed.
 */
#include "tests/stand_ins/quiet_floors.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

// A weapon library of one weapon, which counts the contexts that are still alive.
class TestWeapon : public IWeaponSystem {
public:
    // The ids differ only in their last word: the gun gets 100 with ammunition 101, the oil 200
    // with ammunition 201, so the two never meet.
    TestWeapon(char const* typeName, std::uint32_t number) : typeName(typeName) {
        id.words[5] = number;
        ammoId.words[5] = number + 1;
    }
    void Destroy() override {}
    void Update(double) override {}
    // Returns what is left: 2 rounds become 1, and 0 stays 0 rather than going below.
    int Fire(IWeaponContext*, int, int ammunition) override { return ammunition > 0 ? ammunition - 1 : 0; }
    void AutoFire(IWeaponContext*) override {}
    IWeaponContext* CreateContext() override { return new Context(*this); }
    char const* GetName() override { return typeName; }
    UniqueId const* GetAmmoTypeId() override { return &ammoId; }
    UniqueId const* GetWeaponTypeId() override { return &id; }
    char const* GetIconPath() override { return "icon"; }
    int GetSoundId() override { return 0; }
    void SetMountCount(int count) override { mountCount = count; }
    int GetMountCount() override { return mountCount; }
    void Reset() override {}
    char const* GetTypeName() override { return typeName; }

    char const* typeName;
    UniqueId id{{77, 0, 0, 0, 0, 0}}, ammoId{{77, 0, 0, 0, 0, 0}};
    int mountCount = 0;
    // Raised by the constructor of Context and lowered by its Destroy, so it shows contexts that
    // were never given back.
    int contexts = 0;

private:
    class Context final : public IWeaponContext {
    public:
        explicit Context(TestWeapon& weapon) : weapon_(weapon) { ++weapon.contexts; }
        void Destroy() override {
            // Counted before the delete, because weapon_ is gone afterwards.
            --weapon_.contexts;
            delete this;
        }
        IWeaponSystem* GetWeapon() override { return &weapon_; }
        void Reserved(double, double, double) override {}
        void SetDirection(double, double, double) override {}
        void GetDirection(double*, double*, double*) override {}
        void SetPosition(double, double, double) override {}
        void GetPosition(double*, double*, double*) override {}
        void SetOrientation(double, double, double) override {}
        void GetOrientation(double*, double*, double*) override {}
        void SetLinked(int flag) override { linked_ = flag; }
        int IsLinked() override { return linked_; }

    private:
        TestWeapon& weapon_;
        int linked_ = 0;
    };
};

class VehicleWeaponsTest : public ProvingGround, public QuietWeaponHost {
protected:
    VehicleWeaponsTest() {
        // Being static, it is set once, before the first fixture puts itself in the hook, and so
        // keeps the host that was there before.
        static IVehicleWeaponHost* const silence = Above().weapons;
        silence_ = silence;
        Above().weapons = this;
        for (auto const& [weapon, kind] : {std::pair(&gun, kAnyFrontMount), std::pair(&oil, kRearMount)}) {
            ItemRecord item;
            item.category = kWeaponItem;
            item.kind = kind;
            item.description = "Fires. Look for packs.";
            Catalogue().AddItem(weapon->id, item);
        }
        Build();
        PutCar({40, kRoadRow}, 0, 0);  // 3 places in front, 2 for missiles, 3 at the rear
        // Tests rely on this order: slot 0 feeds the gun, slot 1 the oil.
        car->ammoSlots.push_back({0, 100, 100, gun.ammoId});
        car->ammoSlots.push_back({0, 10, 10, oil.ammoId});
    }
    ~VehicleWeaponsTest() override {
        // The base class would destroy the car too late: its contexts refer to gun and oil, which
        // are members of this class, and must be gone before the count is checked.
        car.reset();
        EXPECT_EQ(gun.contexts + oil.contexts, 0) << "every context is given back";
        Above().weapons = silence_;
    }
    std::span<IWeaponSystem* const> LoadedWeaponSystems() override { return systems; }

    TestWeapon gun{"Machine Gun", 100}, oil{"Oil Slick", 200};
    std::vector<IWeaponSystem*> systems{&gun, &oil};
    IVehicleWeaponHost* silence_;
};

// Six guns are offered to five places, 3 in front and 2 for missiles, so the sixth is not mounted.
// All five make one weapon with a mountedCount of 5.
TEST_F(VehicleWeaponsTest, GunsFillTheFrontThenTheMissilesPlaces) {
    for (int i = 0; i < 6; ++i) car->AddWeaponById(gun.id);
    EXPECT_EQ(car->Mounts().size(), 5u);
    EXPECT_EQ(car->FindFreeWeaponMount(-1, kAnyFrontMount), -1);
    EXPECT_EQ(car->FindFreeWeaponMount(-1, kMissileMount), -1);
    // Place 2 is asked for but lies in front; the rear begins at 3 + 2 = 5.
    EXPECT_EQ(car->FindFreeWeaponMount(2, kRearMount), 5) << "a gun's place is none for oil";
    ASSERT_EQ(car->GetWeaponCount(), 1);
    EXPECT_EQ(car->GetWeapon(0)->mountedCount, 5);
}

TEST_F(VehicleWeaponsTest, EveryMountBringsItsOwnSupply) {
    car->AddWeaponById(gun.id);
    car->AddWeaponById(gun.id);
    AmmoSlot& ammo = car->ammoSlots[0];
    EXPECT_EQ(ammo.maximum, 200);
    // Two guns allow 200 rounds. When one is dismounted the limit falls to 100, and the 180 rounds
    // are cut down to it.
    ammo.count = 180;
    car->DismountWeapon(1);
    EXPECT_EQ(ammo.maximum, 100);
    EXPECT_EQ(ammo.count, 100);
    // Place 0 is taken, so the new gun replaces the old one and the number of mounts stays at 1.
    car->AddWeaponById(gun.id, 0);
    EXPECT_EQ(car->GetWeapon(0)->mountedCount, 1) << "a weapon in the place of another";
}

TEST_F(VehicleWeaponsTest, WeaponsAreChosenAndFired) {
    car->AddWeaponById(gun.id);
    car->AddWeaponById(gun.id);
    car->AddWeaponById(oil.id);
    car->ammoSlots[1].count = 2;
    car->SelectWeapon(4);
    EXPECT_EQ(car->GetCurrentWeapon()->system, &oil);
    car->SelectWeapon(2);
    EXPECT_EQ(car->GetCurrentWeapon()->system, &oil) << "there is no smoke screen";
    // Three shots at two rounds: the last one finds nothing and leaves the count at 0.
    for (int i = 0; i < 3; ++i) car->FireCurrentWeapon();
    EXPECT_EQ(car->GetCurrentAmmo(), 0);
    // Oil is the last of the two weapons, so the choice goes round to the gun.
    car->SelectNextWeapon();
    EXPECT_EQ(car->GetCurrentWeapon()->system, &gun);
    EXPECT_EQ(gun.mountCount, 2);
    car->ToggleWeaponsLinked();
    EXPECT_TRUE(car->GetCurrentWeapon()->context->IsLinked());

    // The weapons are removed while the oil is chosen, so the choice must not outlive them; the
    // next gun mounted is then chosen by itself.
    car->SelectNextWeapon();
    car->RemoveAllWeapons();
    EXPECT_EQ(car->GetCurrentWeapon(), nullptr);
    car->AddWeaponById(gun.id);
    EXPECT_EQ(car->GetCurrentWeapon()->system, &gun);
}

TEST_F(VehicleWeaponsTest, WhoFiresInVainReadsWhereTheAmmunitionLies) {
    struct Reader : QuietDashboard {
        void ShowMessageText(int, std::string const& text) override { lines.push_back(text); }
        std::vector<std::string> lines;
    } reader;
    // The hook is put back before the test ends, since the reader lives only inside it.
    auto* const before = std::exchange(Above().dashboard, &reader);
    car->ShowMissingAmmo();
    car->AddWeaponById(gun.id);
    car->ShowMissingAmmo();
    // Three calls leave two lines: with a round in the slot there is nothing to tell. The second
    // line is the last sentence of the weapon's catalogue description.
    car->ammoSlots[0].count = 1;
    car->ShowMissingAmmo();
    Above().dashboard = before;
    EXPECT_EQ(reader.lines, (std::vector<std::string>{"No weapon selected", "Look for packs."}));
}

}  // namespace
}  // namespace tarmavox
