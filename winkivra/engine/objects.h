// The 184 objects that a user can paint, rename, copy and place, and their groups.
#pragma once

#include <array>
#include <string>

namespace winkivra {

struct EditableObject {
    int tile = 0;  // its number among the city's pictures; up to 255 it is the code that stands in the city
    int zone = 0;  // the kind that it brings along
    std::string name;
};
inline constexpr int kObjectCount = 184;
std::array<EditableObject, kObjectCount> const& G_tiles();

struct ObjectGroup {
    int first, count;
};
enum ObjectGroupNumber {
    kGroupResidential,
    kGroupCommercial,
    kGroupIndustrial,
    kGroupSpecial,
    kGroupPower,
    kGroupConstruction,
    kGroupTransportMilitary,
    kGroupMisc,
    kGroupAnimated1,
    kGroupAnimated2,
    kGroupAll,
};
inline constexpr ObjectGroup G_zones[] = {{0, 24},   {24, 28},  {52, 18},         {70, 26},
                                          {96, 10},  {106, 16}, {122, 20},        {142, 12},
                                          {154, 18}, {172, 12}, {0, kObjectCount}};

// The first object with that picture, whatever the zoom level it is numbered for; -1 when there is none.
int mShapeNumToEditableNum(int shapeNumber);

}  // namespace winkivra
