#pragma once

#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Painter.h"

namespace engine {

/// Lays out and draws all live canvases in each frame.
class UiRoot : public Singleton<UiRoot>, public Tracked {
public:
    UiRoot();

    /// The live canvases in drawing order.
    const std::vector<Canvas*>& Canvases();
    /// Fits the canvases to the screen and lays out every active box that has changed.
    void LayOut();

private:
    friend class Box;
    friend class Canvas;

    /// Marks a running layout pass. While one exists, other requests for an immediate layout do nothing.
    struct LayoutPass {
        explicit LayoutPass(UiRoot& root) : flag(root.layingOut) { flag = true; }
        ~LayoutPass() { flag = false; }
        bool& flag;
    };

    void Paint(DrawList& list);

    std::vector<Canvas*> canvases;  // in the order of enabling, which decides between canvases of equal order
    std::vector<Canvas*> sorted;
    std::vector<Ref<Box>> dirtyRoots;
    bool layingOut = false;
    Painter painter;
};

}  // namespace engine
