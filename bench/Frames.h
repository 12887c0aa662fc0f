#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/DrawList.h"

namespace bench {

/// Runs a client's frames as the main loop does, for a renderer that takes every picture and keeps none.
class Frames {
public:
    /// Steps the engine and draws.
    const engine::DrawList& Run();
    /// Builds the draw list and hands over its new pictures.
    const engine::DrawList& Draw();

    /// All that has been handed over.
    double PictureMegabytes() const { return pictureBytes / (1024 * 1024); }

private:
    std::map<std::weak_ptr<const engine::Texture>, engine::Texture::PictureId, std::owner_less<>> nextPictures;
    double pictureBytes = 0;
};

/// The least that a frame of so many quads could cost: one flat loop that writes them from an array of 2×3 matrices.
double FloorMilliseconds(size_t quads);

/// A name as players have them: its characters are any of those in common use.
std::string AnyName();

double Median(std::vector<double> values);

}  // namespace bench
