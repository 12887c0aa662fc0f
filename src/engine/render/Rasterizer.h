#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/DrawList.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

/// Rasterises draw lists with SDL, and keeps the device's copies of their textures.
class Rasterizer {
public:
    /// Draws into a window that outlives it. Throws when no renderer can be made.
    Rasterizer(SDL_Window* window, bool vsync);
    /// Draws for Capture only and needs no display: with OpenGL ES where there is one, else in software.
    Rasterizer();
    Rasterizer(const Rasterizer&) = delete;
    Rasterizer& operator=(const Rasterizer&) = delete;
    ~Rasterizer();

    void SetVsync(bool enabled);
    void Present(const DrawList& list, Color32 background);
    Bitmap Capture(const DrawList& list, Color32 background, int width, int height);
    void GetOutputSize(int& width, int& height) const;

private:
    struct DeviceTexture {
        std::weak_ptr<const Texture> source;
        SDL_Texture* copy = nullptr;
        Texture::PictureId nextPicture = 0;
    };

    void Paint(const DrawList& list, Color32 background, int width, int height);
    void PaintGroup(const DrawList& list, const DrawList::FadedGroup& group, int width, int height);
    bool FitGroupCanvas(int width, int height);
    void PaintBatch(const DrawList& list, size_t index, int height);
    SDL_Texture* Upload(const TexturePtr& texture);
    void DropDeadTextures();

    SDL_Window* hiddenWindow = nullptr;
    SDL_Surface* softwareSurface = nullptr;
    SDL_Renderer* renderer = nullptr;
    bool vsync = false;
    /// Where a faded group is painted; made on first use.
    SDL_Texture* groupCanvas = nullptr;
    std::unordered_map<const Texture*, DeviceTexture> textures;
    std::vector<Vertex> converted;
};

}  // namespace engine
