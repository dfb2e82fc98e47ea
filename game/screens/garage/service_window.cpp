/*
 * Runs a panel that shows one of three service pages and turns clicks into work on the car. SetTab
 * throws the children away and builds those of the new page, then Refresh paints the figures and
 * sets the buttons. Clicks on the list and the check boxes only store a choice in ammoRow_ or
 * checked_; the other keys carry out a service and tell the owner. The figures on the panel don't
 * follow by themselves after a service: they are painted again by Refresh. Both choices live
 * outside the children, so they survive a change of page.
 */
#include "game/screens/garage/service_window.h"

#include "game/base/language.h"
#include "game/career/car_service.h"
#include "game/catalogue/item_catalogue.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "texts/game/garage.h"

namespace tarmavox {
namespace {

constexpr Point kMiddle{329, 153};
constexpr int kWidth = 192, kHeight = 290;
constexpr Rect kTabStrip{4, 3, 108, 39}, kAmmoList{17, 50, 184, 197};
constexpr Color kReadOut{234, 234, 234};

struct Page {
    char const* bitmap;
    int someText, allText;
};
// Indexed by Tab, so the order has to be that of the enum.
constexpr Page kPages[] = {{"tab1.bmp", text::kRepair, text::kRepairAll},
                           {"tab2.bmp", text::kPump, text::kFillUp},
                           {"tab3.bmp", text::kFill, text::kFillAll}};

struct RepairLine {
    int textId;
    int top;  // of its values
};
// Indexed by RepairRow. The heading stands 21 above the values and the check box 3 above them, so
// moving a row takes a change of its top alone.
constexpr RepairLine kRepairLines[kRepairRows] = {{text::kTiresHeading, 66},
                                                  {text::kEngineHeading, 119},
                                                  {text::kFrameRepair, 171},
                                                  {text::kArmorRepair, 224}};

// The text of a row is a name, a line feed and a count, which stands in a column of its own.
class AmmoList : public ListBoxWindow {
public:
    using ListBoxWindow::ListBoxWindow;

protected:
    // Every row needs its line feed. Without one, split + 1 wraps round to 0 and the whole text
    // would be drawn in the count's column as well.
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override {
        std::string_view const row = GetRowText(index);
        std::size_t const split = row.find('\n');
        target.DrawText(row.substr(0, split),
                        {area.left + TextIndent(), area.top, area.left + kCountLeft, area.bottom}, nameFont_,
                        RowColor(index));
        target.DrawText(row.substr(split + 1),
                        {area.left + kCountLeft, area.top, area.left + kCountRight, area.bottom}, Font(),
                        RowColor(index), TextAlign::Right);
    }
    // Starts from the list's own font again and lets each name shrink it further, so one size
    // serves all rows. Starting afresh lets the letters grow back when a long name has gone.
    void OnRowsChanged() override {
        ListBoxWindow::OnRowsChanged();
        nameFont_ = Font();
        for (int index = 0; index < GetRowCount(); ++index) {
            std::string_view const row = GetRowText(index);
            nameFont_.FitText(row.substr(0, row.find('\n')), {kCountLeft - TextIndent(), RowHeight()});
        }
    }

private:
    static constexpr int kCountLeft = 118, kCountRight = 148;
    MFont nameFont_;  // as large as the longest name allows
};

}  // namespace

// The base class begins at the size of the screen. The size is set before SetTab, because
// SetBackground makes its black substitute as large as the window is at that moment.
ServiceWindow::ServiceWindow(CCarConfig& car)
    : PaintedWindow(kPages[kRepairs].bitmap, {0, 0}, kId), car_(car) {
    SetSize(kWidth, kHeight);
    CenterAt(kMiddle);
    SetTab(kRepairs);
}

// The list is a child too, so its pointer is cleared as soon as the children are deleted. Refresh
// comes last, since it looks up the page's keys and check boxes by id and uses what it finds
// without a test.
void ServiceWindow::SetTab(Tab tab) {
    DeleteAllChildren();
    ammoList_ = nullptr;
    tab_ = tab;
    SetBackground(kPages[tab].bitmap);
    AddKey({8, 254}, kSomeId, kPages[tab].someText);
    AddKey({100, 254}, kAllId, kPages[tab].allText);
    if (tab == kRepairs) {
        for (int row = 0; row < kRepairRows; ++row)
            Add<SoundCheckBoxWindow>(Point{13, kRepairLines[row].top - 3}, kFirstCheckId + row, "check1.bmp");
    } else if (tab == kAmmunition) {
        AddKey({100, 225}, kBuyId, text::kBuy);
        AddKey({8, 225}, kSellId, text::kSell);
        AddAmmoList();
    }
    Refresh();
}

void ServiceWindow::AddAmmoList() {
    ammoList_ = &Add<AmmoList>(kAmmoList, kAmmoListId);
    ammoList_->SetTextIndent(4);
    ammoList_->SetFont(16);
    ammoList_->SetBorder(false);
    ammoList_->SetBackgroundColor(kNoFill);
    ammoList_->SetSelectionColor(kNoFill);
    ammoList_->SetTextColors({206, 200, 194}, kWhite);
    ammoList_->AddScrollBar(kGarageScrollBar);
}

// The wipe has to come first, or new figures would be painted over the old ones.
void ServiceWindow::Refresh() {
    Wipe();
    if (tab_ == kRepairs) DrawRepairValues();
    if (tab_ == kGas) DrawGasValues();
    if (tab_ == kAmmunition) FillAmmoList();
    UpdateServiceButtons();
}

void ServiceWindow::DrawRepairValues() {
    for (int row = 0; row < kRepairRows; ++row) {
        auto const [textId, top] = kRepairLines[row];
        // The boxes take their state from checked_, which is how the marks disappear after a
        // repair has cleared it.
        static_cast<ButtonWindow*>(FindChild(kFirstCheckId + row))->SetState(checked_[row] ? kOn : kOff);
        Write(LocalText(textId), {15, top - 21, 180, top - 3}, {18, kBlack});
        // A car without armor gets a note in place of a percentage and a price.
        if (row == kArmorRow && !car_.armor.id) {
            Write(LocalText(text::kNoArmor), {54, top, 180, top + 16}, {16, kReadOut});
            continue;
        }
        Write('%' + std::to_string(GetDamagePercent(car_, static_cast<RepairRow>(row))),
              {54, top, 110, top + 16}, {16, kReadOut});
        // A choice of this row alone gives its price, by the same sum that the keys use for
        // several rows.
        Write(Dollars(GetRepairPrice(car_, RepairChoice().set(row))), {110, top, 180, top + 16},
              {16, kReadOut});
    }
}

void ServiceWindow::DrawGasValues() {
    auto const label = [&](int textId, int top, int height) {
        Write(LocalText(textId), {54, top, 144, top + height}, {height, kBlack, TextAlign::Center});
    };
    auto const value = [&](std::string const& number, int top) {
        Write(number, {75, top, 123, top + 13}, {14, kReadOut, TextAlign::Center});
    };
    // Tank and gas are counted in tenths of a gallon: 200 with 137 in it leaves 63, shown as 6.3.
    // An overfull tank counts as 0, which keeps a minus sign out of both halves of the number.
    int const tenths = std::max(car_.tankSize - car_.gas, 0);
    label(text::kGasoline, 87, 16);
    label(text::kGasPrice, 118, 14);
    label(text::kPerGallon, 132, 14);
    value(std::to_string(kGallonPrice) + ".00", 147);
    label(text::kGallons, 166, 14);
    value(std::to_string(tenths / 10) + '.' + std::to_string(tenths % 10), 182);
    label(text::kTotalCost, 203, 14);
    value(std::to_string(GetFillUpPrice(car_)) + ".00", 219);
}

// The row is remembered before the list is emptied, because OnChildMessage overwrites ammoRow_
// whenever the list reports a row.
void ServiceWindow::FillAmmoList() {
    int const selected = ammoRow_;
    ammoList_->Clear();
    for (UniqueId const& id : AmmoOfWeapons(car_)) {
        CCarConfig::Ammo const* const ammo = FindAmmo(car_, id);
        // The item is there without a test, since AmmoOfWeapons leaves out what the catalogue
        // doesn't know. A kind of which the car has no entry is listed with 0.
        ammoList_->InsertRow(Catalogue().FindItem(id)->name + '\n' + std::to_string(ammo ? ammo->count : 0));
    }
    ammoList_->Select(selected);
}

// Rows are counted in the order of AmmoOfWeapons, the same in which FillAmmoList inserts them. The
// result is null when the row lies past the end, as after a weapon has gone, or when the car has
// no entry for that kind. It points into the car's own list, so it is fetched anew for each use.
CCarConfig::Ammo* ServiceWindow::SelectedAmmo() {
    auto const kinds = AmmoOfWeapons(car_);
    int const row = std::max(ammoRow_, 0);
    return row < std::ssize(kinds) ? FindAmmo(car_, kinds[row]) : nullptr;
}

void ServiceWindow::Enable(ChildId button, bool enabled) {
    SetEnabled(*static_cast<ButtonWindow*>(FindChild(button)), enabled);
}

// Has to run after each change of choice, car or cash, since the services rely on disabled keys to
// keep out senseless orders.
void ServiceWindow::UpdateServiceButtons() {
    if (tab_ == kRepairs) {
        Enable(kSomeId, IsAffordable(GetRepairPrice(car_, checked_)));
        Enable(kAllId, IsAffordable(GetRepairPrice(car_, kAllRepairs)));
    } else if (tab_ == kGas) {
        Enable(kSomeId, CanPumpGas(car_));
        Enable(kAllId, CanFillUp(car_));
    } else {
        CCarConfig::Ammo const* const ammo = SelectedAmmo();
        // The order of the tests matters: ammo may be null and is looked at only after its own
        // test. A refill builds on canBuy, so it is ruled out too where not even a step can be
        // bought.
        bool const canBuy = NeedsAmmo(car_) && ammo && CanBuyAmmoStep(*ammo),
                   canFill = canBuy && IsAffordable(GetAmmoRefillPrice(*ammo));
        Enable(kBuyId, canBuy);
        Enable(kSomeId, canFill);
        Enable(kAllId, canFill && IsAffordable(GetAmmoRepairPrice(car_)));
        Enable(kSellId, ammo && ammo->count > 0);
    }
}

// It is paid for as a whole or not done at all. The choice is a copy, so the answer about frame
// and armor is still right after checked_ has been cleared.
bool ServiceWindow::Repair(RepairChoice choice) {
    if (!RepairChecked(car_, choice)) return false;
    checked_.reset();
    PlaySound(Sound::kRepair);
    return choice[kFrameRow] || choice[kArmorRow];
}

void ServiceWindow::TradeAmmo(int button) {
    // Filling up all kinds needs no selected row, so it is settled before the test for one.
    if (button == kAllId) return BuyAllRefills(car_);
    CCarConfig::Ammo* const ammo = SelectedAmmo();
    if (!ammo) return;
    if (button == kSomeId) BuyRefill(car_, *ammo);
    if (button == kBuyId) BuyAmmoStep(*ammo);
    if (button == kSellId) SellAmmoStep(*ammo);
}

// Relies on the order of ChildId: the four keys come before the list, and the check boxes after
// it. With the list at 5 and the first box at 6, sender 8 sets checked_[2], the frame. A new key
// therefore belongs before kAmmoListId.
bool ServiceWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    if (message != kActivated) return false;
    if (senderId >= kAmmoListId) {
        if (senderId == kAmmoListId)
            ammoRow_ = value;
        else
            checked_[senderId - kFirstCheckId] = value == kOn;
        UpdateServiceButtons();
        return true;
    }
    bool dentsGone = false;
    if (tab_ == kRepairs) dentsGone = Repair(senderId == kAllId ? kAllRepairs : checked_);
    if (tab_ == kGas) senderId == kAllId ? FillUp(car_) : PumpGas(car_);
    if (tab_ == kAmmunition) TradeAmmo(senderId);
    Tell(kActivated, dentsGone);
    return true;
}

bool ServiceWindow::OnMouseDown(Point at, MouseButton) {
    if (!kTabStrip.Contains(at)) return true;
    // The strip is 104 wide and split into three equal parts: x = 38 gives 34 * 3 / 104 = 0, x =
    // 39 gives 105 / 104 = 1, and x = 107 gives 309 / 104 = 2.
    auto const tab = static_cast<Tab>((at.x - kTabStrip.left) * std::ssize(kPages) / kTabStrip.Width());
    if (tab != tab_) SetTab(tab);
    return true;
}

}  // namespace tarmavox
