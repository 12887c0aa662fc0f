#pragma once

#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/items/ItemCell.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "support/engine/Driver.h"

namespace support {

/// Returns the first cell of an open window that shows an item of this template. If none is visible, scrolls through
/// the list from its top.
inline engine::Node* CellOf(Driver& player, int32_t tmplId, const char* view = "BagView") {
    player.Step();
    constexpr int kScrollSteps = 8;
    for (int step = 0; step <= kScrollSteps + 1; ++step) {
        const auto cells = player.Find(view)->AllInChildren<tyrsk::ItemCell>();
        for (auto* cell : cells) {
            const auto slot = cell->Grid();
            if (slot && !slot->IsEmpty() && slot->item()->dw_data_id == tmplId) return cell->GetNode();
        }
        auto* list = cells.empty() ? nullptr : cells.front()->GetNode()->FindInParents<tyrsk::ScrollItemsView>();
        if (!list) break;
        list->SetScrollPosition({0, std::max(0.0f, 1 - static_cast<float>(step) / kScrollSteps)});
        player.Step(2);
    }
    throw DriverError(std::string(view) + " does not show the item " + std::to_string(tmplId));
}

/// Clicks an item and waits for the menu of its tooltip.
inline void InspectItem(Driver& player, int32_t tmplId, const char* view = "BagView") {
    player.Advance(0.2f);  // a tooltip that is closing may still cover the cell
    player.Click(CellOf(player, tmplId, view));
    player.Advance(0.4f);
}

inline void DoubleClickItem(Driver& player, int32_t tmplId, const char* view = "BagView") {
    player.DoubleClick(CellOf(player, tmplId, view));
    player.Advance(0.4f);
}

}  // namespace support
