#include "engine/ui/UiRoot.h"

#include <algorithm>

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/render/Display.h"
#include "engine/scene/Engine.h"

namespace engine {

UiRoot::UiRoot() {
    // The first pass runs before the late updates, because lists fill their viewports there and need the sizes of this
    // frame.
    for (const Phase phase : {Phase::Contacts, Phase::UiLayout}) {
        Engine::Instance().AddHook(phase, this, [this] { LayOut(); });
    }
    Display::Instance().SetInterfacePainter([this](DrawList& list) { Paint(list); });
}

const std::vector<Canvas*>& UiRoot::Canvases() {
    sorted.clear();
    for (Canvas* canvas : canvases) {  // not stable_sort, which allocates in every frame
        sorted.insert(std::ranges::upper_bound(sorted, canvas->TotalOrder(), {}, &Canvas::TotalOrder), canvas);
    }
    return sorted;
}

void UiRoot::LayOut() {
    if (layingOut) return;
    const LayoutPass layoutPass(*this);
    for (size_t i = 0; i < canvases.size(); ++i) canvases[i]->CoverScreen();

    // A tree stays queued during its layout, so that its own changes do not queue it again.
    for (size_t i = 0; i < dirtyRoots.size(); ++i) {
        Box* top = dirtyRoots[i].Get();
        if (top && top->IsLive() && !top->ParentBox()) Guarded("layout", [top] { top->LayOutRoot(); });
    }
    std::erase_if(dirtyRoots, [](const Ref<Box>& top) {
        if (top) top->queued = top->dirty && top->IsLive() && !top->ParentBox();
        return !top || !top->queued;
    });
}

void UiRoot::Paint(DrawList& list) {
    LayOut();
    for (Canvas* canvas : Canvases()) painter.PaintCanvas(list, canvas->GetNode(), canvas->Scale());
}

}  // namespace engine
