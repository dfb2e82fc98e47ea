#include "tests/winkivra_app/kit_fixture.h"

namespace winkivra {
namespace {

using enum CommandId;
using FrameTest = KitTest;

TEST_F(FrameTest, TheMenusFollowTheActiveWindow) {
    struct {
        CommandId command;
        bool inPlace, inMover, inEdit;
    } const cases[] = {
        {kExportCity, true, false, false}, {kExportTile, false, false, true},
        {kCopyAll, false, true, false},    {kUndo, false, false, true},
        {kAllObjects, false, true, true},  {kConstruction, true, true, true},
    };
    EXPECT_EQ(Client().ActiveWindow()->menu, MenuId::kEdit);
    for (MenuId const menu : {MenuId::kPlace, MenuId::kMover, MenuId::kEdit}) {
        Activate(menu);
        for (auto const& c : cases) {
            bool const isThere = menu == MenuId::kPlace   ? c.inPlace
                                 : menu == MenuId::kMover ? c.inMover
                                                          : c.inEdit;
            EXPECT_EQ(Item(c.command) != nullptr, isThere) << int(c.command) << " in " << int(menu);
        }
        EXPECT_TRUE(Item(menu == MenuId::kPlace ? kResidential : kAllObjects)->isChecked());
    }
}

TEST_F(FrameTest, AWorkingSetWithoutANameIsAskedForOne) {
    OnFileDialog(Home() / "kit/mine");
    OnMessage("Object Set saved as: " + FromPath(Home() / "kit/mine.kif"));
    Choose(kSaveWorking);
    OnMessage("Object Set saved as: mine.kif");
    Choose(kSaveWorking);
    EXPECT_EQ(mGetFileType(Home() / "kit/mine.kif"), FileType::kObjectSet);
}

}  // namespace
}  // namespace winkivra
