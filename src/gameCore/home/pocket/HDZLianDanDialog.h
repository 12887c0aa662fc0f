#pragma once

#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

/// Shows the name, description and upgrade button of one building, and updates them while it is shown. A subclass adds
/// the plant of a field.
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
