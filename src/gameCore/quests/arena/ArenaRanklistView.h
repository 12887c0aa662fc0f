#pragma once

#include <vector>

#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class CustomListView;

/// Opens with the rank list as its parameter, and shows the ranks that have a monthly reward.
class ArenaRanklistView : public GameView {
public:
    static void Show(const std::vector<jjc::tagJJCTargetRoleInfo>& ranks);

private:
    DECLARED(ArenaRanklistView);

    bool OnBeforeOpen(const Any& param) override;

    Ref<CustomListView> mRankList;
};

}  // namespace tyrsk
