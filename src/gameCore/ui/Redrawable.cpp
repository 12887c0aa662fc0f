#include "gameCore/ui/Redrawable.h"

#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Engine.h"

namespace tyrsk {
namespace {

struct RedrawQueue : Singleton<RedrawQueue> {
    RedrawQueue() { Engine::Instance().AddHook(Phase::Update, nullptr, &Redrawable::RedrawAll); }

    std::vector<Ref<Redrawable>> due;
};

}  // namespace

COMPONENT(Redrawable, Component) {}

void Redrawable::RedrawSoon() {
    if (!std::exchange(isDue, true)) RedrawQueue::Instance().due.emplace_back(this);
}

void Redrawable::RedrawAll() {
    for (const auto& part : std::exchange(RedrawQueue::Instance().due, {})) {
        if (!part) continue;
        part->isDue = false;
        if (part->IsLive()) Guarded("a redraw", [&] { part->Redraw(); });
    }
}

}  // namespace tyrsk
