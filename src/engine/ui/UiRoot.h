#pragma once

#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Painter.h"

namespace engine {

/// The interface's share of the frame: it knows the live canvases, settles their layout and draws them.
class UiRoot : public Singleton<UiRoot>, public Tracked {
public:
    UiRoot();

    /// The live canvases, in the order in which they are drawn.
    const std::vector<Canvas*>& Canvases();
    /// Fits the canvases to the screen and settles every active box that has changed.
    void LayOut();

private:
    friend class Box;
    friend class Canvas;

    /// While one lives, a request to lay out at once is left to the pass that is under way.
    struct Settling {
        explicit Settling(UiRoot& root) : flag(root.settling_) { flag = true; }
        ~Settling() { flag = false; }
        bool& flag;
    };

    void Paint(DrawList& list);

    std::vector<Canvas*> canvases_;  // in the order enabled, which breaks ties
    std::vector<Canvas*> sorted_;
    std::vector<Ref<Box>> unsettled_;
    bool settling_ = false;
    Painter painter_;
};

}  // namespace engine
