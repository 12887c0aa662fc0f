#include "pack/JsonMerge.h"
#include "pack/PackStep.h"

namespace pack {
namespace {

const PackStep kJsonStep("json", [](const SourceFile& file) {
    return std::vector{TextProduct(file, file.Extension(), MergeJson({&file}))};
});

}  // namespace
}  // namespace pack
