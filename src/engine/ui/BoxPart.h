#pragma once

#include "engine/ui/Box.h"

namespace engine {

class Painter;

/// A component that gives its node's box looks, content or behaviour.
class BoxPart : public Component {
public:
    /// The node's box, which is added if it is missing.
    Box* GetBox() const;

    /// The size of the content that this part gives the box, without the padding.
    virtual float PreferredWidth() const { return 0; }
    virtual float PreferredHeight([[maybe_unused]] float width) const { return 0; }

    /// Before anything of the node is drawn. What it changes in the painter holds for the node and all beneath it.
    virtual void BeginPaint(Painter&) {}
    /// Under the children, and over them.
    virtual void Paint(Painter&) {}
    virtual void PaintOver(Painter&) {}

    /// False keeps the pointer at this local point from the node and all beneath it.
    virtual bool AdmitsPointer([[maybe_unused]] Vec2 point) const { return true; }

protected:
    /// Says that the preferred size may have changed.
    void MarkSizeDirty() { GetBox()->MarkLayoutDirty(); }

private:
    mutable Ref<Box> box_;
};

}  // namespace engine
