#include "gameCore/character/family/FaceTool.h"

#include "gameConfigs/tables/HeaderImage.h"

namespace tyrsk {

using config::HeaderImage;

FaceTool::Face FaceTool::RandomFaceValue(int faceScore, int sex) {
    Face face{};
    for (int part = 0; part < int(face.size()); ++part) {
        if (const HeaderImage* drawn = RandomFacePartData(part, faceScore, sex)) face[part] = drawn->resId;
    }
    return face;
}

const HeaderImage* FaceTool::RandomFacePartData(int part, int faceScore, int sex) {
    const std::vector<const HeaderImage*> candidates = SelectFacePartData(part, faceScore, sex);
    int32_t weightBefore = 0;
    for (const HeaderImage* candidate : candidates) weightBefore += candidate->weight;

    const int32_t draw = random.Next(weightBefore);
    for (auto candidate = candidates.rbegin(); candidate != candidates.rend(); ++candidate) {
        weightBefore -= (*candidate)->weight;
        if (weightBefore <= draw) return *candidate;
    }
    return nullptr;
}

std::vector<const HeaderImage*> FaceTool::SelectFacePartData(int part, int faceScore, int sex) {
    constexpr int32_t kAnySex = 0;
    const auto fits = [&](const HeaderImage& record) {
        return record.partId == part && (record.sex == kAnySex || record.sex == sex) &&
               record.minFaceScore <= faceScore && faceScore <= record.maxFaceScore;
    };
    std::vector<const HeaderImage*> candidates;
    HeaderImage::configs().FindAll(fits, candidates);
    return candidates;
}

}  // namespace tyrsk
