#include "gameCore/ui/LoadByName.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Tasks.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

bool IsPlainWord(std::string_view name) {
    return !name.empty() && std::ranges::all_of(name, IsWordCharacter);
}

void LoadLayoutByName(const std::string& name, const Tracked* owner,
                      std::function<void(const LayoutTemplate&)> loaded) {
    std::string archive = Format("ui/{0}", name);
    std::ranges::transform(archive, archive.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    const auto prepare = [owner, loaded = std::move(loaded)](const AssetRequest* request) {
        auto layout = request ? request->As<LayoutTemplate>() : nullptr;
        if (!layout) return;
        layout->Prepare();
        // Instantiating a large window takes long, so do it in a frame of its own.
        CallAfter(owner, 0, [loaded, layout = std::move(layout)] { loaded(*layout); });
    };
    ABManager::UIInstance().Load(archive, name, ABLoadType::ObjectTemplate, owner, prepare);
}

void ReportMissingRootComponent(const LayoutTemplate& layout, const char* component) {
    Logger::Error("{0}: the root has no {1}", layout.File(), component);
}

}  // namespace tyrsk
