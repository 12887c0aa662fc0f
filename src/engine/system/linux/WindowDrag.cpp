#include "engine/system/WindowDrag.h"

namespace engine {

WindowDrag::WindowDrag(std::function<void()>) {}
WindowDrag::~WindowDrag() = default;

}  // namespace engine
