#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/items/ItemCell.h"
#include "support/engine/Driver.h"

namespace support {

/// The first cell of an open window that shows an item of that template.
inline engine::Node* CellOf(Driver& player, int32_t tmplId, const char* view = "BagView") {
    player.Step();
    for (auto* cell : player.Find(view)->AllInChildren<tyrsk::ItemCell>()) {
        if (const auto slot = cell->Grid(); slot && slot->tmpl() && slot->tmpl()->id == tmplId) return cell->GetNode();
    }
    throw DriverError(std::string(view) + " does not show the item " + std::to_string(tmplId));
}

/// Clicks that cell and waits for the tooltip's menu.
inline void InspectItem(Driver& player, int32_t tmplId, const char* view = "BagView") {
    player.Advance(0.2f);  // A tooltip that is about to hide may still cover the cell.
    player.Click(CellOf(player, tmplId, view));
    player.Advance(0.4f);
}

inline void DoubleClickItem(Driver& player, int32_t tmplId, const char* view = "BagView") {
    engine::Node* cell = CellOf(player, tmplId, view);
    player.Click(cell);
    player.Click(cell);
    player.Advance(0.4f);
}

}  // namespace support
