#include "engine/ui/Grid.h"

#include <algorithm>

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"

namespace engine {
namespace {

/// Tolerance, so that a rounding error does not drop a column that fits exactly.
constexpr float kSlack = 0.01f;

float Span(int cells, float cell, float gap) {
    return cells > 0 ? float(cells) * (cell + gap) - gap : 0;
}

}  // namespace

COMPONENT(Grid, BoxPart) {
    PROPERTY(cell, Cell, SetCell);
    PROPERTY(gap, Gap, SetGap);
    PROPERTY(columns, Columns, SetColumns);
    PROPERTY(justify, Justify, SetJustify);
}

float Grid::NaturalCellWidth(const std::vector<Box*>& items) const {
    if (cell.x > 0) return cell.x;
    float width = 0;
    for (const Box* item : items) width = std::max(width, item->PreferredWidth() + item->Margin().Total().x);
    return width;
}

Grid::Plan Grid::PlanFor(const std::vector<Box*>& items, float width) const {
    Plan plan{columns, cell};
    if (columns <= 0) {
        const float pitch = std::max(1.0f, NaturalCellWidth(items) + gap.x);
        plan.columns = std::max(1, ToInt((width + gap.x + kSlack) / pitch));
    }
    if (cell.x <= 0) plan.cell.x = std::max(0.0f, (width + gap.x) / float(plan.columns) - gap.x);
    if (cell.y <= 0) {
        for (const Box* item : items) {
            const Vec2 margin = item->Margin().Total();
            plan.cell.y = std::max(plan.cell.y, item->PreferredHeight(plan.cell.x - margin.x) + margin.y);
        }
    }
    return plan;
}

float Grid::PreferredWidth() const {
    const std::vector<Box*> items = Items();
    return Span(columns > 0 ? columns : int(items.size()), NaturalCellWidth(items), gap.x);
}

float Grid::PreferredHeight(float width) const {
    const std::vector<Box*> items = Items();
    const auto [columns, cell] = PlanFor(items, width);
    return Span((int(items.size()) + columns - 1) / columns, cell.y, gap.y);
}

void Grid::Arrange(const Rect& area) {
    const std::vector<Box*> items = Items();
    const auto [columns, cell] = PlanFor(items, area.width);
    const float left =
        area.x + AlignmentOffset(justify, area.width - Span(std::min(columns, int(items.size())), cell.x, gap.x));
    for (int i = 0; i < int(items.size()); ++i) {
        const Vec2 fromTopLeft = Vec2(i % columns, i / columns) * (cell + gap);
        Place(items[size_t(i)], {left + fromTopLeft.x, area.Max().y - fromTopLeft.y - cell.y, cell.x, cell.y});
    }
}

}  // namespace engine
