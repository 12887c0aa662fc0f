#pragma once

#include "engine/ui/Arranger.h"

namespace engine {

/// Places its items in cells of equal size, row by row from the top left.
class Grid final : public Arranger {
public:
    /// A width of 0 divides the grid's width among the columns. A height of 0 means the height of the tallest item.
    Vec2 Cell() const { return cell_; }
    void SetCell(Vec2 cell) { ChangeLayout(cell_, cell); }
    Vec2 Gap() const { return gap_; }
    void SetGap(Vec2 gap) { ChangeLayout(gap_, gap); }
    /// 0 means as many as fit.
    int Columns() const { return columns_; }
    void SetColumns(int columns) { ChangeLayout(columns_, columns); }
    /// The horizontal alignment of the cells when the grid is wider than they are together.
    Align Justify() const { return justify_; }
    void SetJustify(Align justify) { ChangeLayout(justify_, justify); }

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

    Vec2 cell_{0};
    Vec2 gap_{0};
    int columns_ = 0;
    Align justify_ = Align::Start;
};

}  // namespace engine
