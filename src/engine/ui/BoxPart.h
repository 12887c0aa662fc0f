#pragma once

#include "engine/ui/Box.h"

namespace engine {

class Painter;

/// Base class of components that give their node's box an appearance, content or behaviour.
class BoxPart : public Component {
public:
    /// Returns the node's box. Adds one if it is missing.
    Box* GetBox() const;

    /// The size of this part's content, without the padding.
    virtual float PreferredWidth() const { return 0; }
    virtual float PreferredHeight([[maybe_unused]] float width) const { return 0; }

    /// Called before the node is drawn. Changes to the painter's state apply to the node and its subtree.
    virtual void BeginPaint(Painter&) {}
    /// Paint draws below the children, PaintOver above them.
    virtual void Paint(Painter&) {}
    virtual void PaintOver(Painter&) {}

    /// Returns false to hide the node and its subtree from the pointer at this local point.
    virtual bool AdmitsPointer([[maybe_unused]] Vec2 point) const { return true; }

protected:
    /// Call this when the preferred size may have changed.
    void MarkSizeDirty() { GetBox()->MarkLayoutDirty(); }

private:
    mutable Ref<Box> box;
};

}  // namespace engine
