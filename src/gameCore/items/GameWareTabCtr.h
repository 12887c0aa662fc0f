#pragma once

#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The categories of items, as in ItemTmpl::hangUpPickUpType. The tabs filter by them.
enum class BagItemTabType : int32_t { All, DanYao, CaiLiao, ZhuangBei, FuLu, ZhenFa, GongFa, LingShou, ZhongZi, QiTa };

class GameWareTab : public Component {
public:
    void Init(int32_t tabIndex, Callback<int32_t> callback);
    void SetSelect(bool selected) { selectShow->SetActive(selected); }

    int32_t itemType = 0;  // a BagItemTabType, or another filter of the window

private:
    DECLARED(GameWareTab);

    void OnClickThis() { clickEvent(index); }

    Ref<Node> selectShow;
    int32_t index = 0;
    Callback<int32_t> clickEvent;
};

/// The category tabs beside a grid of items: `<ItemTabs>`.
class GameWareTabCtr : public Component {
public:
    /// `callback` receives the `itemType` of the clicked tab.
    void Init(Callback<int32_t> callback);
    void OnClickTab(int32_t index);
    void SetSelect(int32_t index);

private:
    DECLARED(GameWareTabCtr);

    std::vector<Ref<GameWareTab>> tabs;
    Callback<int32_t> clickEvent;
};

}  // namespace tyrsk
