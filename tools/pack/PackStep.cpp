#include "pack/PackStep.h"

#include <algorithm>
#include <map>

#include "engine/assets/AssetKind.h"

namespace pack {
namespace {

struct Step {
    PackStep::Run run;
    std::vector<std::string_view> companionPaths;
};

auto& Steps() {
    static std::map<std::string, Step, std::less<>> steps;
    return steps;
}

std::vector<Product> StoreAsItStands(const SourceFile& file) {
    return {TextProduct(file, file.Extension(), file.text)};
}

}  // namespace

PackStep::PackStep(const char* extension, Run run, std::vector<std::string_view> companionPaths) {
    if (!Steps().emplace(extension, Step{run, std::move(companionPaths)}).second) {
        throw zevrin::InvalidOperationError(std::string("two pack steps for .") + extension);
    }
}

PackStep::Run PackStep::Find(std::string_view extension) {
    if (const auto found = Steps().find(extension); found != Steps().end()) return found->second.run;
    return engine::AssetKindBase::Find(extension) ? StoreAsItStands : nullptr;
}

bool PackStep::IsCompanion(std::string_view extension, std::string_view path) {
    const auto step = Steps().find(extension);
    return step != Steps().end() && std::ranges::any_of(step->second.companionPaths, [&](std::string_view start) {
               return path.starts_with(start);
           });
}

Product TextProduct(const SourceFile& file, std::string kind, std::string_view text) {
    return {.name = file.Stem(), .kind = std::move(kind), .bytes{text.begin(), text.end()}};
}

}  // namespace pack
