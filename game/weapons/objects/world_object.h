// What a weapon has put into the world: a missile, an oil slick, a mine, a tracer, a pack of ammunition.
#pragma once

#include "game/engine/scene.h"
#include "weapon_api/plain_object.h"

namespace tarmavox {

class CTarmavoxObjectInterface final : public PlainObject {
public:
    // The id is the same in every player's program. What isn't in the map of world objects needs none.
    explicit CTarmavoxObjectInterface(int modelType, int id = -1);
    ~CTarmavoxObjectInterface() override;
    CTarmavoxObjectInterface(CTarmavoxObjectInterface const&) = delete;
    CTarmavoxObjectInterface& operator=(CTarmavoxObjectInterface const&) = delete;

    void SetPosition(double x, double y, double z) override;
    void SetDirection(double x, double y, double z) override;
    void Destroy() override;
    void SendState() override;
    void FollowGround() override;
    // A hidden object is in no cell.
    void SetVisible(int flag) override;

    int Id() const { return id_; }
    int ModelType() const { return modelType_; }
    Vector3 const& Position() const { return item_.position; }
    // Its position is the object's to change.
    CellItem& Item() { return item_; }

private:
    // Turns the model to the direction.
    void Place();

    int modelType_, id_;
    CellItem item_;
    bool inCell_ = false;
};

}  // namespace tarmavox
