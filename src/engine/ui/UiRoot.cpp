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
    sorted_.clear();
    for (Canvas* canvas : canvases_) {  // not stable_sort, which allocates in every frame
        sorted_.insert(std::ranges::upper_bound(sorted_, canvas->TotalOrder(), {}, &Canvas::TotalOrder), canvas);
    }
    return sorted_;
}

void UiRoot::LayOut() {
    if (layingOut_) return;
    const LayoutPass layoutPass(*this);
    for (size_t i = 0; i < canvases_.size(); ++i) canvases_[i]->CoverScreen();

    // A tree stays queued during its layout, so that its own changes do not queue it again.
    for (size_t i = 0; i < dirtyRoots_.size(); ++i) {
        Box* top = dirtyRoots_[i].Get();
        if (top && top->IsLive() && !top->ParentBox()) Guarded("layout", [top] { top->LayOutRoot(); });
    }
    std::erase_if(dirtyRoots_, [](const Ref<Box>& top) {
        if (top) top->queued_ = top->dirty_ && top->IsLive() && !top->ParentBox();
        return !top || !top->queued_;
    });
}

void UiRoot::Paint(DrawList& list) {
    LayOut();
    for (Canvas* canvas : Canvases()) painter_.PaintCanvas(list, canvas->GetNode(), canvas->Scale());
}

}  // namespace engine
