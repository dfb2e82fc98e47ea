// The world moves in steps, the screen shows more pictures than there are steps: this places the camera and
// everything that moves between its last two steps, for one picture. The simulation knows nothing of it.
#pragma once

#include <vector>

#include "game/engine/scene.h"

namespace tarmavox {

class SmoothMotion {
public:
    // After each step of the world.
    void NoteStep();
    // After a jump of the whole picture: nothing glides into the next step.
    void Forget();

    // Draws one picture. `share` is the part of a step that has gone by since the last one, 0 to 1.0.
    template <class Draw>
    void DrawBetween(Fixed share, Draw draw) {
        MoveBetween(share);
        draw();
        MoveBack();
    }

private:
    struct Pose {
        CellItem* item;
        Vector3 position;
        Matrix4 orientation;
        bool appeared;
    };
    struct Camera {
        Vector3 position;
        Matrix4 matrix;  // from the world, its position included
        bool isInCockpit;
    };
    struct Motion {
        Pose from, to;
    };
    static Camera CameraNow();

    template <class Visit>
    void ForEachMover(Visit visit);
    void FindMotions();
    void MoveBetween(Fixed share);
    void MoveBack();

    // Of all things around the camera, by address.
    std::vector<Pose> before_, now_;
    // Of those that the last step has moved; thousands may lie still. What is found in a cell is looked up
    // here, never the other way: a thing may be gone by the next picture.
    std::vector<Motion> motions_;
    std::vector<Pose> moved_;
    std::vector<CityCell const*> cells_;
    Camera cameraBefore_, cameraNow_;
};

}  // namespace tarmavox
