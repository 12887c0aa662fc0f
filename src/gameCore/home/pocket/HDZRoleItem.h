#pragma once

#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

class RoleUILoader;

/// A place for one worker in a building. The player assigns and removes the worker here. Its layout is
/// `<Piece name="WorkerPlace">`.
class HDZRoleItem : public Component {
public:
    void SetData(BuildPtr data, int32_t place);
    void PlayAni(const std::string& actName);

private:
    DECLARED(HDZRoleItem);

    void OnClickBtnSelectRole();
    void OnClickBtnCancelWork();
    void OnClickBtnActor();

    Ref<RoleUILoader> roleLoader;
    Ref<Label> textActorName;
    Ref<Node> roleBlock, btnSelectRole, btnCancelWork;
    BuildPtr buildData;
    int32_t index = 0;
};

}  // namespace tyrsk
