#include "Frames.h"

#include <algorithm>

#include "engine/render/Display.h"
#include "engine/scene/Engine.h"
#include "support/engine/Driver.h"

namespace bench {

using namespace engine;

const DrawList& Frames::Run() {
    Engine::Instance().Step(support::Driver::kFrame);
    return Draw();
}

const DrawList& Frames::Draw() {
    const DrawList& list = Display::Instance().BuildFrame();
    for (const DrawList::Batch& batch : list.Batches()) {
        if (!batch.texture) continue;
        batch.texture->ReadFrom(nextPictures[batch.texture], [this](const PixelRect&, const Bitmap& rows) {
            pictureBytes += double(rows.Pixels().size_bytes());
        });
    }
    return list;
}

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values.at(values.size() / 2);
}

}  // namespace bench
