#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The base of every window, and of pages that follow the server by themselves. One message may bring a hundred
/// changes, so whoever hears of one asks for a redraw, and each frame runs one once it has read its messages.
class Redrawable : public Component {
public:
    /// Each frame does this after its updates, before lists and rows settle.
    static void RedrawAll();

protected:
    /// Has Redraw run once in this frame, unless the component is hidden by then. What a button acts on must not wait
    /// for that: note it at once.
    void RedrawSoon();
    /// Shows what is true now.
    virtual void Redraw() {}

private:
    bool isDue = false;
};

}  // namespace tyrsk
