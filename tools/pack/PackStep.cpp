#include "pack/PackStep.h"

#include <map>

#include "engine/assets/AssetKind.h"

namespace pack {
namespace {

struct Step {
    PackStep::Run run;
    std::string_view companionPath;
};

auto& Steps() {
    static std::map<std::string, Step, std::less<>> steps;
    return steps;
}

std::vector<Product> StoreAsItStands(const SourceFile& file) {
    return {TextProduct(file, file.Extension(), file.text)};
}

}  // namespace

PackStep::PackStep(const char* extension, Run run, const char* companionPath) {
    if (!Steps().emplace(extension, Step{run, companionPath}).second) {
        throw zevrin::InvalidOperationError(std::string("two pack steps for .") + extension);
    }
}

PackStep::Run PackStep::Find(std::string_view extension) {
    if (const auto found = Steps().find(extension); found != Steps().end()) return found->second.run;
    return engine::AssetKindBase::Find(extension) ? StoreAsItStands : nullptr;
}

std::string_view PackStep::CompanionOf(std::string_view extension) {
    const auto found = Steps().find(extension);
    return found != Steps().end() ? found->second.companionPath : "";
}

Product TextProduct(const SourceFile& file, std::string kind, std::string_view text) {
    return {.name = file.Stem(), .kind = std::move(kind), .bytes{text.begin(), text.end()}};
}

}  // namespace pack
