#pragma once

#include <array>

#include "engine/ui/UiMesh.h"
#include "gameBase/Prelude.h"

/// Each function adds one quad of one colour. The order of corners is bottom left, top left, top right, bottom right.
namespace tyrsk::VertexTools {

void AddQuad(UiMesh& mesh, const Rect& area, const Color& color, const UvRect& uv);
void AddQuad(UiMesh& mesh, Vec2 min, Vec2 max, const Color& color, Vec2 uvMin, Vec2 uvMax);
void AddQuad(UiMesh& mesh, const std::array<Vec2, 4>& positions, const Color& color, const std::array<Vec2, 4>& uvs);
/// Adds a quad with its centre at `origin`, turned anticlockwise by `rotation` degrees.
void AddQuad(UiMesh& mesh, Vec2 origin, Vec2 halfSize, const Color& color, Vec2 uvMin, Vec2 uvMax, float rotation);

}  // namespace tyrsk::VertexTools
