/*
 * Chooses a line of advice by the player's level and vocation and the server's time, in a panel
 * that can be folded. Fold, Expand and the periodic refresh all ask TryClose first, so the panel
 * hides itself as soon as one of them finds that the player has outgrown the table. ResetState
 * restores the fold with the same SaveKey that Fold and Expand pass on.
 */
#include "gameCore/quests/guides/GuidePanel.h"

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/PlayerGuide.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk {

using config::PlayerGuide;

COMPONENT(GuidePanel, Component) {
    HANDLER(Fold, Expand, Turn);
}

bool GuidePanel::IsNoGuide() {
    const auto& guides = PlayerGuide::configs();
    // Checks for an empty table first, because the last row is read next. Only that row's lvMax
    // counts, so it has to be the highest: with 60 there, level 60 still has a guide and level 61
    // has none.
    return guides.IsConfigsEmpty() || Cache<RoleRegion>().playerRoleLevel() > guides.At(guides.size() - 1)->lvMax;
}

bool GuidePanel::TryClose() {
    if (!IsNoGuide()) return false;
    SetActive(false);
    return true;
}

void GuidePanel::Fold() {
    if (!TryClose()) SetPanelFolded(GetNode(), SaveKey, true);
}

void GuidePanel::Expand() {
    if (!TryClose()) SetPanelFolded(GetNode(), SaveKey, false);
}

void GuidePanel::ResetState() {
    RestorePanelFold(GetNode(), SaveKey);
}

/// Shows the advice for the player, and updates it every few seconds.
class GuidePanelContent : public Component {
    DECLARED(GuidePanelContent);

    void OnUpdate() override {
        // The wait starts at 0, so the first update fills in the text at once. Later ones follow
        // after refreshGap seconds.
        if (refreshWait <= 0) {
            refreshWait = refreshGap;
            GuidePanel* panel = GetNode()->FindInParents<GuidePanel>();
            if (panel && !panel->TryClose()) SetCurrentPlayerGuide(SelectCurrentPlayerShowGuide());
        }
        refreshWait -= Time::Delta();
    }

    void SetCurrentPlayerGuide(const PlayerGuide* row) { guideContent->SetText(row ? row->text : ""); }

    /// Returns the last row that fits the player and the time.
    static const PlayerGuide* SelectCurrentPlayerShowGuide() {
        const DateTime now = ServerTime::Instance().GetServerTime();
        const int32_t level = Cache<RoleRegion>().playerRoleLevel();
        const PlayerGuide* chosen = nullptr;
        for (const PlayerGuide& row : PlayerGuide::configs()) {
            // Both ends of the level range count, and vocation 0 fits every role.
            const bool forRole = row.lvMin <= level && level <= row.lvMax &&
                                 (row.vocation == 0 || row.vocation == Cache<RoleRegion>().playerRoleProf());
            if (forRole && IsInTime(now.Hour(), now.Minute(), row.timeStart, row.timeEnd)) chosen = &row;
        }
        return chosen;
    }

    /// Whether the time is within the period, including its start and end. Always false for a period across midnight.
    static bool IsInTime(int hh, int mm, const std::vector<int32_t>& timeStart, const std::vector<int32_t>& timeEnd) {
        // A row without a complete start and end never shows.
        if (timeStart.size() < 2 || timeEnd.size() < 2) return false;
        const std::pair time(hh, mm);
        // Pairs compare the hour first and the minute only on a tie. From 9:30 to 11:00, 10:05 is
        // inside although 5 is less than 30. Seconds are ignored, so 11:00:59 is inside too.
        return std::pair(timeStart[0], timeStart[1]) <= time && time <= std::pair(timeEnd[0], timeEnd[1]);
    }

    Ref<Label> guideContent;
    float refreshGap = 5;
    float refreshWait = 0;
};

COMPONENT(GuidePanelContent, Component) {
    FIELD(guideContent, refreshGap);
}

}  // namespace tyrsk
