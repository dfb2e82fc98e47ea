// A small drawer with a depth buffer, for looking at models without the game.
#pragma once

#include <array>
#include <vector>

#include "content/paint/painting.h"
#include "game/engine/models/model_file.h"
#include "game/engine/textures/texture_file.h"

namespace content {

struct Camera {
    double x = 0, y = 0, z = 0;
    double heading = 0, pitch = 0;  // degrees; 0 looks along z
    double scale = 1;               // pixels a foot, or at a distance of one foot
    bool isFlat = true;             // parallel lines stay parallel
};

class View {
public:
    View(std::vector<tarmavox::TextureFilePicture> const& textures, int width, int height,
         std::uint8_t background);

    void LookFrom(Camera const& camera) { camera_ = camera; }
    // Models that are drawn later cover the ground before them.
    void Draw(tarmavox::Model const& model, double x, double y, double z);
    Picture const& Result() const { return picture_; }

private:
    struct Corner {
        double x, y, depth, u, v;
    };
    Corner Project(double x, double y, double z) const;
    void Polygon(std::vector<Corner> const& corners, tarmavox::ModelFace const& face, double normalZ);
    void Plot(int x, int y, double depth, std::uint8_t colour, double closer = 0);
    int Texel(tarmavox::ModelFace const& face, double normalZ, double u, double v) const;

    std::vector<tarmavox::TextureFilePicture> const& textures_;
    Picture picture_;
    std::vector<double> depth_;
    Camera camera_;
};

}  // namespace content
