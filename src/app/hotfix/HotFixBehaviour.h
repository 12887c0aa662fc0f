#pragma once

#include "app/hotfix/HotFixHost.h"

namespace tyrsk {

/// Lets a class of the hot-fix module work like a component on a node.
class HotFixBehaviour : public HotFixHost<Component> {
private:
    void OnEnable() override { GetHotFixScriptObject()->InvokeScriptOnEnable(); }
    void OnDisable() override { GetHotFixScriptObject()->InvokeScriptOnDisable(); }
};

}  // namespace tyrsk
