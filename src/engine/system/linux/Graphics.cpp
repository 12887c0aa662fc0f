#include "engine/system/Graphics.h"

#include <SDL_opengl.h>
#include <SDL_video.h>

namespace engine {

uint32_t Graphics::WindowFlags() {
    return SDL_WINDOW_OPENGL;  // Without this flag, SDL would open the window a second time for its OpenGL renderer.
}

float Graphics::WindowScale() {
    return 1;
}

std::string Graphics::AdapterName() {
    const auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const GLubyte* const name = getString ? getString(GL_RENDERER) : nullptr;
    return name ? reinterpret_cast<const char*>(name) : "an unknown adapter";
}

const bool Graphics::kVsyncNeedsFocus = true;
const char* const Graphics::kOffscreenVideo = "offscreen";
const char* const Graphics::kOffscreenRenderer = "opengles2";

}  // namespace engine
