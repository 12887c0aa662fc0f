#pragma once

#include "engine/render/DrawList.h"
#include "engine/scene/Math.h"

namespace engine {

/// Converts points from a node's own space to screen pixels. Each vector is (x, y, w) before the division by w, which
/// only a perspective camera needs.
struct ScreenTransform {
    Vec3 xAxis{1, 0, 0};
    Vec3 yAxis{0, 1, 0};
    Vec3 zAxis{0, 0, 0};
    Vec3 origin{0, 0, 1};
    bool perspective = false;

    Vec2 operator()(Vec2 point) const { return Divide(Flat(point)); }
    Vec2 operator()(Vec3 point) const { return Divide(Flat({point.x, point.y}) + zAxis * point.z); }

    /// Fills the four vertices of a quad (DrawList::AddQuads) with a rectangle in the node's x/y plane.
    void WriteQuad(Vertex* quad, const Rect& area, const UvRect& uv, Color32 color) const {
        const float right = area.x + area.width;
        const float top = area.y + area.height;
        quad[0] = {(*this)(Vec2{area.x, area.y}), {uv.left, uv.bottom}, color};
        quad[1] = {(*this)(Vec2{area.x, top}), {uv.left, uv.top}, color};
        quad[2] = {(*this)(Vec2{right, top}), {uv.right, uv.top}, color};
        quad[3] = {(*this)(Vec2{right, area.y}), {uv.right, uv.bottom}, color};
    }

    /// Like the function above, but for a parallelogram, given by its bottom left corner and the two edges that start
    /// there.
    void WriteQuad(Vertex* quad, Vec2 corner, Vec2 across, Vec2 up, const UvRect& uv, Color32 color) const {
        if (perspective) {
            quad[0] = {(*this)(corner), {uv.left, uv.bottom}, color};
            quad[1] = {(*this)(corner + up), {uv.left, uv.top}, color};
            quad[2] = {(*this)(corner + up + across), {uv.right, uv.top}, color};
            quad[3] = {(*this)(corner + across), {uv.right, uv.bottom}, color};
            return;
        }
        const Vec2 x(xAxis), y(yAxis);
        const Vec2 start = Vec2(origin) + x * corner.x + y * corner.y;
        const Vec2 right = x * across.x + y * across.y, top = start + x * up.x + y * up.y;
        const auto [left, bottom, uvRight, uvTop] = uv;
        quad[0] = {start, {left, bottom}, color};
        quad[1] = {top, {left, uvTop}, color};
        quad[2] = {top + right, {uvRight, uvTop}, color};
        quad[3] = {start + right, {uvRight, bottom}, color};
    }

    /// Returns a transform that multiplies points by `factor` first.
    ScreenTransform Scaled(float factor) const {
        return {xAxis * factor, yAxis * factor, zAxis * factor, origin, perspective};
    }

    /// Returns a transform that applies `inner` to points first.
    ScreenTransform operator*(const Mat4& inner) const {
        return {Direction(Vec3(inner[0])), Direction(Vec3(inner[1])), Direction(Vec3(inner[2])),
                origin + Direction(Vec3(inner[3])), perspective};
    }

    Vec3 Direction(const Vec3& v) const { return xAxis * v.x + yAxis * v.y + zAxis * v.z; }

private:
    Vec3 Flat(Vec2 p) const {
        return {origin.x + xAxis.x * p.x + yAxis.x * p.y, origin.y + xAxis.y * p.x + yAxis.y * p.y,
                perspective ? origin.z + xAxis.z * p.x + yAxis.z * p.y : 1};
    }
    Vec2 Divide(Vec3 p) const { return perspective ? Vec2{p.x / p.z, p.y / p.z} : Vec2{p.x, p.y}; }
};

}  // namespace engine
