#pragma once

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/render/DrawList.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
struct SDL_Window;

namespace engine {

/// Draws draw lists with SDL, and keeps the graphics device's copies of their textures.
class Rasterizer {
public:
    /// Draws into `window`, which must outlive this object. Throws when neither Direct3D nor OpenGL is
    /// available.
    Rasterizer(SDL_Window* window, bool vsync);
    /// Supports only Capture, and needs no display. Uses OpenGL if available, otherwise software rendering.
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
        SDL_Texture* half = nullptr;  ///< with half the width and height; null if they are odd
        Texture::PictureId nextPicture = 0;
    };

    void Paint(const DrawList& list, Color32 background, int width, int height);
    void PaintGroup(const DrawList& list, const DrawList::FadedGroup& group, int width, int height);
    bool FitGroupCanvas(int width, int height);
    void PaintBatch(const DrawList& list, size_t index, int height);
    void PaintTriangles(SDL_Texture* texture, BlendMode mode, std::span<const Vertex> corners);
    SDL_Texture* CreateCopy(int width, int height);
    /// Returns null if the graphics device has no memory left.
    const DeviceTexture* Upload(const TexturePtr& texture);
    void DropDeadTextures();

    SDL_Window* hiddenWindow = nullptr;
    SDL_Surface* softwareSurface = nullptr;
    SDL_Renderer* renderer = nullptr;
    bool vsync = false;
    /// Faded groups are drawn into this texture. Created on first use.
    SDL_Texture* groupCanvas = nullptr;
    std::unordered_map<const Texture*, DeviceTexture> textures;
    std::vector<Vertex> triangles;
};

}  // namespace engine
