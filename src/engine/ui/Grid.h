#pragma once

#include "engine/ui/Arranger.h"

namespace engine {

/// Places its items in cells of equal size, row by row from the top left.
class Grid final : public Arranger {
public:
    /// A width of 0 divides the grid's width among the columns. A height of 0 means the height of the tallest item.
    Vec2 Cell() const { return cell; }
    void SetCell(Vec2 cell) { ChangeLayout(this->cell, cell); }
    Vec2 Gap() const { return gap; }
    void SetGap(Vec2 gap) { ChangeLayout(this->gap, gap); }
    /// 0 means as many as fit.
    int Columns() const { return columns; }
    void SetColumns(int columns) { ChangeLayout(this->columns, columns); }
    /// The horizontal alignment of the cells when the grid is wider than they are together.
    Align Justify() const { return justify; }
    void SetJustify(Align justify) { ChangeLayout(this->justify, justify); }

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;
    void Arrange(const Rect& area) override;

private:
    struct Plan {
        int columns;
        Vec2 cell;
    };

    float NaturalCellWidth(const std::vector<Box*>& items) const;
    Plan PlanFor(const std::vector<Box*>& items, float width) const;

    Vec2 cell{0};
    Vec2 gap{0};
    int columns = 0;
    Align justify = Align::Start;
};

}  // namespace engine
