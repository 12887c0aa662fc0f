#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The base class of windows, and of pages that update themselves. One server message may cause a hundred changes, so a
/// listener calls RedrawSoon, and Redraw runs only once in that frame.
class Redrawable : public Component {
public:
    /// Runs all pending redraws. Called every frame after all OnUpdate calls and before the layout is calculated.
    static void RedrawAll();

protected:
    /// Makes the next RedrawAll call Redraw once, unless the component is hidden by then. Do not delay data that a
    /// button uses until Redraw: store it at once.
    void RedrawSoon();
    /// Updates the component to the current data.
    virtual void Redraw() {}

private:
    bool isDue = false;
};

}  // namespace tyrsk
