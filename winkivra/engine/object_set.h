// An object set: every picture that the kit draws, in three sizes, and the names that a user gave to objects.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/files.h"
#include "winkivra/engine/objects.h"
#include "winkivra/engine/shape.h"

namespace winkivra {

// The picture of city tile t has the number t at the tiny zoom level, 500 + t at the small and 1000 + t at
// the large one.
inline constexpr int kShapeBank = 500;
inline constexpr int kLargeShapes = 2 * kShapeBank;
inline constexpr int kShapeSlots = 1510;

// Called for each step of a long piece of work.
using Progress = std::function<void()>;

class cEditableTileSet {
public:
    cEditableTileSet();

    // By number. An empty shape draws nothing.
    Shape const& mGetTile(int number) const { return shapes_[slotMap_[number]]; }
    Shape const& ObjectShape(int object) const { return mGetTile(kLargeShapes + G_tiles()[object].tile); }
    void SetShape(int number, Shape shape) { shapes_[slotMap_[number]] = std::move(shape); }

    // The width that an object is painted at: that of the database, whatever other files have brought.
    int mGetShapeWidth(int object) const;
    // An object's drawing, and its smaller pictures made from it.
    void mReadShapeFromDib(int object, platform::Surface const& drawing);
    // The object at the bottom of a picture, in its middle.
    void mRenderEditableShapeToDIB(platform::Surface& picture, int object) const;
    // Its middle size on a piece of ground, for lists.
    void mRenderShapeToTile(platform::Surface& picture, int object) const;
    // Takes one object's pictures from another set.
    void mAcquireShape(cEditableTileSet const& other, int object);
    // Makes all smaller pictures anew from the large ones.
    void mBuildSmallMedTiles(Progress const& step = {});

    void mNameATile(int object, std::string_view text);
    void mRevertObjectName(int object) { names_[object].reset(); }
    bool HasOwnName(int object) const { return names_[object].has_value(); }
    std::string mGetLongName(int object) const;
    std::string mGetShortName(int object) const;

    // The file that the set was last read from or written to. The set installed with the kit has none.
    std::string mGetFileNameWithoutPath() const { return file_.filename().string(); }
    platform::Path const& File() const { return file_; }
    void SetFile(platform::Path file) { file_ = std::move(file); }

    // Files. When one can't be read or isn't sound the set stays as it was, and the result is false.
    bool mReadFromFile(platform::Path const& file, Progress const& step = {});  // the kit's own database
    bool mReadFromKIFFFile(platform::Path const& file);
    bool mWriteToKIFFFile(platform::Path const& file);
    bool mReadFromDOSFile(platform::Path const& file, Progress const& step = {});
    std::vector<std::byte> MakeDatabase() const;
    std::vector<std::byte> MakeKIFF() const;  // what is written

private:
    int SlotOf(int object) const { return slotMap_[kLargeShapes + G_tiles()[object].tile]; }
    void BuildSmaller(int slot, platform::Surface const& drawing);

    std::array<Shape, kShapeSlots> shapes_;
    std::array<int, kShapeSlots> slotMap_;  // files may hold shapes in another order
    std::array<std::optional<std::string>, kObjectCount> names_;
    std::array<int, kObjectCount> installedWidths_{};  // 0 in a set that has read no database
    platform::Path file_;
};

}  // namespace winkivra
