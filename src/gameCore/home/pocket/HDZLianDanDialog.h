#pragma once

#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

/// The name, description and upgrade of one building, which it follows while it is shown. A field's dialog adds to it.
class HDZLianDanDialog : public Component, public BuildUpdateListener {
public:
    void Init(BuildPtr data);
    void Close() { SetActive(false); }

protected:
    virtual void Refresh();

    BuildPtr buildData;

private:
    DECLARED(HDZLianDanDialog);

    void OnCreate() override;
    void OnUpdated(const BuildPtr& data, bool add) override;
    void OnRemoved(const BuildPtr& data) override;
    void OnClickBtnLevelup() { DataPool::Instance().RequestBuildLevelUp(buildData); }

    Ref<Label> textTitle, textDesc;
    Ref<Node> btnLevelup;
};

}  // namespace tyrsk
