#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/DrawList.h"

namespace bench {

/// Runs and draws a client's frames as the main loop does. In place of a renderer, it reads the new pictures of every
/// texture and discards them.
class Frames {
public:
    /// Updates the engine by one frame, and draws it.
    const engine::DrawList& Run();
    /// Builds the draw list and reads its new pictures.
    const engine::DrawList& Draw();

    /// The size of all pictures that a renderer would have received so far.
    double PictureMegabytes() const { return pictureBytes / (1024 * 1024); }

private:
    std::map<std::weak_ptr<const engine::Texture>, engine::Texture::PictureId, std::owner_less<>> nextPictures;
    double pictureBytes = 0;
};

/// The shortest possible time for a frame with this number of quads: a simple loop writes them from an array of 2×3
/// matrices.
double FloorMilliseconds(size_t quads);

/// A random name of four common characters.
std::string AnyName();

double Median(std::vector<double> values);

}  // namespace bench
