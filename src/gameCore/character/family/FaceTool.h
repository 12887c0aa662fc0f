#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "Zevrin.CoreModule/Random.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/data/RoleRecord.h"

namespace config {
struct HeaderImage;
}

namespace tyrsk {

/// Creates random faces from the table HeaderImage, by the weights of its records. `sex` is 1 for a man and 2 for a
/// woman.
class FaceTool : public Singleton<FaceTool> {
public:
    /// The `resId` of each head part, or 0 when no record fits.
    using Face = std::array<int32_t, HeadPartAssembly::HeadPartsCount>;

    Face RandomFaceValue(int faceScore, int sex);
    /// Null when no record fits.
    const config::HeaderImage* RandomFacePartData(int part, int faceScore, int sex);
    static std::vector<const config::HeaderImage*> SelectFacePartData(int part, int faceScore, int sex);

private:
    Random random;
};

}  // namespace tyrsk
