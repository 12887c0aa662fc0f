#include "Frames.h"

#include <algorithm>

#include "Figure.h"
#include "Zevrin.CoreModule/Random.h"
#include "Zevrin.CoreModule/Utf16.h"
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

double FloorMilliseconds(size_t quads) {
    constexpr int kRuns = 1000;
    const std::vector<glm::mat3x2> matrices(quads, glm::mat3x2(1));
    std::vector<Vertex> vertices(4 * quads);
    std::vector<double> times;
    for (int run = 0; run < kRuns; ++run) {
        const double start = bench::Now();
        Vertex* out = vertices.data();
        for (const glm::mat3x2& matrix : matrices) {
            const Vec2 across = matrix[0], up = matrix[1], origin = matrix[2];
            *out++ = {origin, {0, 0}, Color32::White()};
            *out++ = {origin + up, {0, 1}, Color32::White()};
            *out++ = {origin + up + across, {1, 1}, Color32::White()};
            *out++ = {origin + across, {1, 0}, Color32::White()};
        }
        benchmark::DoNotOptimize(out);
        times.push_back((bench::Now() - start) * 1000);
    }
    return bench::Median(times);
}

std::string AnyName() {
    constexpr int kCharacters = 4, kCommonCharacters = 1000;
    std::string name;
    for (int i = 0; i < kCharacters; ++i) zevrin::AppendUtf8(name, U'一' + zevrin::Random::Range(0, kCommonCharacters));
    return name;
}

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values.at(values.size() / 2);
}

}  // namespace bench
