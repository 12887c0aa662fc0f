#include "engine/layout/LayoutLibrary.h"

#include <algorithm>
#include <map>

#include "Zevrin.CoreModule/Format.h"
#include "engine/layout/Expander.h"
#include "engine/layout/SharedMarkup.h"
#include "engine/system/Files.h"

namespace engine {

struct LayoutLibrary::Expansions {
    using Source = std::weak_ptr<const Markup>;
    std::map<Source, std::shared_ptr<const Markup>, std::owner_less<Source>> bySource;
};

LayoutLibrary::LayoutLibrary() : shared(std::make_unique<SharedMarkup>()), expansions(std::make_unique<Expansions>()) {}

LayoutLibrary::~LayoutLibrary() = default;

bool LayoutLibrary::IsSharedRoot(std::string_view elementName) {
    constexpr std::string_view kRoots[] = {"Theme", "Pieces", "Piece", "Additions", "Addition"};
    return std::ranges::count(kRoots, elementName) > 0;
}

void LayoutLibrary::Add(const std::string& file, std::string_view xml) {
    if (!addedFiles.insert(file).second) return;
    expansions->bySource.clear();
    shared->Add(Markup::Parse(file, xml));
}

std::vector<std::string> LayoutLibrary::AddFolder(const std::string& folder) {
    std::vector<std::string> layouts;
    for (const std::string& file : Files::ListBelow(folder)) {
        if (!file.ends_with(".xml")) continue;
        const std::string path = folder + "/" + file;
        const std::string xml = Files::ReadAllText(path);
        if (IsSharedRoot(Markup::Parse(path, xml).kind)) {
            Add(path, xml);
        } else {
            layouts.push_back(path);
        }
    }
    return layouts;
}

std::vector<std::string> LayoutLibrary::UnplacedAdditions() const {
    std::vector<std::string> messages;
    for (const auto& [slot, additions] : shared->additions) {
        if (usedSlots.contains(slot)) continue;
        for (const SharedMarkup::Addition& addition : additions) {
            messages.push_back(
                zevrin::Format("{0}: no layout has the slot {1}", addition.markup.origin.ToString(), slot));
        }
    }
    return messages;
}

Markup LayoutLibrary::Expand(const Markup& source) {
    return Expander(*shared, usedFiles, usedSlots).Expand(source);
}

std::shared_ptr<const Markup> LayoutLibrary::Expanded(const std::shared_ptr<const Markup>& source) {
    auto& cache = expansions->bySource;
    if (const auto known = cache.find(source); known != cache.end()) return known->second;
    std::erase_if(cache, [](const auto& entry) { return entry.first.expired(); });
    return cache.emplace(source, std::make_shared<const Markup>(Expand(*source))).first->second;
}

}  // namespace engine
