/*
 * Fills a box with the description and icon of one buff and keeps its remaining time current. Show
 * stores the buff and draws it at once, and the update of each frame then rewrites the text until
 * the time runs out.
 */
#include "gameCore/world/player/hud/BuffDetailView.h"

#include <string>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"

namespace tyrsk {
namespace {

std::string DurationText(int seconds) {
    std::string text;
    // Goes from the largest unit to the smallest, passing on the remainder. Units that come to
    // zero are left out: 3605 seconds give 1小时5秒.
    for (const auto& [length, unit] : {std::pair{Countdown::DAY_SECONDS, "天"},
                                       {Countdown::HOUR_SECONDS, "小时"},
                                       {Countdown::MINUTE_SECONDS, "分钟"}}) {
        if (seconds >= length) AppendFormat(text, "{0}{1}", seconds / length, unit);
        seconds %= length;
    }
    return Format("{0}{1}秒", text, seconds);
}

}  // namespace

COMPONENT(BuffDetailView, GameConfirmBox) {
    FIELD(buffDesc, buffIcon);
}

void BuffDetailView::Show(std::shared_ptr<GameBuffData> buff) {
    data = std::move(buff);
    Open();
    buffIcon->SetIconId(data->tmpl->icon);
    RefreshCountdown();
}

void BuffDetailView::RefreshCountdown() {
    if (!data) return;
    // A buff without a total time is permanent, so its finish time must not close the box.
    const bool permanent = data->totalTime <= 0;
    const int left = ToInt(data->finishTime - Time::Real());
    if (!permanent && left < 0) return Close();
    buffDesc->SetText(Format("{0}\n<color=green>剩余时间:</color>{1}", data->tmpl->lookTest,
                             permanent ? "永久" : DurationText(left)));
}

}  // namespace tyrsk
