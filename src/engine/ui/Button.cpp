#include "engine/ui/Button.h"

#include <cctype>
#include <utility>

#include "engine/scene/Declare.h"
#include "engine/ui/PointerRouter.h"

namespace engine {

COMPONENT(Button, Control) {
    FIELD(onClick, quick, suggested);
}

void Button::OnPointerClick(const PointerEvent&) {
    if (TakeClick()) onClick();
}

void Button::OnCaptionChanged(std::string caption) {
    std::erase_if(caption, [](unsigned char c) { return std::isdigit(c) || std::ispunct(c); });
    if (std::exchange(meaning, caption) != caption) OnLookChanged();
}

void Button::OnLookChanged() {
    if (!isRow) PointerRouter::Instance().MarkNew(GetNode());
}

}  // namespace engine
