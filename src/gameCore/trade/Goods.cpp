#include "gameCore/trade/Goods.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

int64_t NetIncome(int64_t total) {
    constexpr float kPerCent = 0.01f;
    return total - ToLong(std::ceil(static_cast<float>(total * GAMECFG::Instance().trade_tax) * kPerCent));
}

int32_t WithinBounds(int64_t number, int32_t least, int32_t most) {
    return static_cast<int32_t>(std::min<int64_t>(std::max<int64_t>(number, least), most));
}

int32_t TypedNumber(InputField& field, int32_t least, int32_t most, int32_t otherwise) {
    const int32_t typed = TryParseInt(field.Text()).value_or(otherwise);
    if (typed > most) field.SetTextSilently(std::to_string(most));
    return WithinBounds(typed, least, most);
}

void ShowSteps(const InputField& field, int32_t number, int32_t least, int32_t most) {
    const Node* stepper = field.GetNode()->Parent();
    stepper->FindDescendant("less")->Require<Button>()->SetInteractable(number > least);
    stepper->FindDescendant("more")->Require<Button>()->SetInteractable(number < most);
}

bool CheckListable(const GameItemGrid& slot) {
    if (slot.tmpl() && slot.tmpl()->putawayBool != 0 && slot.item()->byBind == 0) return true;
    Tip::Show(StringConfig::GetValue("E_Client_205"));
    return false;
}

void ShowGoods(Label& name, IconImage& icon, const config::ItemTmpl* tmpl, int32_t glow, int32_t strengthenLevel) {
    name.SetText(tmpl ? tmpl->name : "");
    if (tmpl) {
        icon.SetIcon("item", tmpl->icon, tmpl->tipsType, 0, glow < 0 ? tmpl->glow : glow, strengthenLevel);
    } else {
        icon.SetIcon("item", IconImage::kDefaultIcon, 0, 0, 0, 0);
    }
}

std::string StackText(int32_t count) {
    return count < 2 ? "" : std::to_string(count);
}

}  // namespace tyrsk
